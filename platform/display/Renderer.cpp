/*
 * Draws a stage into a finished frame of fixed size, which can then be shown in a window or read
 * back. With a real graphics card the pieces go out as draw calls; with graphics in software the
 * processor draws them in memory, and the rows it touched are uploaded. A 3D view draws into a
 * draft frame first, then the flat stage is laid over it. Surfaces carry their own textures, which
 * are brought up to date when a draw call needs them. Creating, drawing and destroying need a
 * current OpenGL context.
 */
#include "platform/display/Renderer.h"

#include "platform/core/Log.h"
#include "platform/display/Patcher.h"
#include "platform/display/Shaders.h"
#include "platform/display/Stage.h"
#include "platform/display/Surface.h"

#include <GLES3/gl3.h>
#include <sched.h>

#include <algorithm>
#include <bit>
#include <map>
#include <optional>
#include <stdexcept>

namespace platform {

namespace {

const Logger logger("platform::Renderer");

// Turns stage pixels into OpenGL's range and works out how far texels may be taken. The limit
// keeps filtering from mixing in what lies beside the region: a kind.z of 32 means level 2 and an
// inset of 4 pixels, so a region from 0 to 10 is read from 4 to 6. One from 0 to 6 would get
// crossed limits, so both become its middle, 3. Flag 1 makes the picture opaque, 4 and 8 snap to
// pixel centres across and down.
constexpr const char* vertexShader = R"(
uniform vec4 view;
uniform vec2 pixel[8];
layout(location = 0) in vec2 place;
layout(location = 1) in vec2 texel;
layout(location = 2) in vec4 region;
layout(location = 3) in vec4 color;
layout(location = 4) in vec4 kind;
out vec2 spot;
out vec4 tint;
flat out vec4 limit;
flat out vec4 size;
flat out vec4 look;

void main() {
    gl_Position = vec4(place * view.xy + view.zw, 0.0, 1.0);
    spot = texel;
    tint = color;
    // Smaller copies mix pixels with their neighbours, so what lies beside the picture is further off.
    float inset = kind.z > 0.0 ? exp2(kind.z / 16.0) : 0.5;
    vec2 middle = (region.xy + region.zw) / 2.0;
    limit = vec4(min(region.xy + inset, middle), max(region.zw - inset, middle));
    int flags = int(kind.y);
    size = vec4(pixel[min(int(kind.x), SOURCES - 1)], (flags & 4) / 4, (flags & 8) / 8);
    look = vec4(kind.x, flags & 1, kind.z / 16.0, 0.0);
}
)";

// GLSL ES 3.00 takes only constant indices for an array of samplers, hence the comparisons: source
// 5 passes 3.5, fails 5.5, passes 4.5 and so reads sources[5]. The level is given outright, since
// derivatives are undefined inside such branches. Where snapping is on, a spot of 7.3 becomes 7.5,
// the centre of its pixel.
constexpr const char* fragmentShader = R"(
precision highp float;
precision highp int;
uniform sampler2D sources[8];
in vec2 spot;
in vec4 tint;
flat in vec4 limit;
flat in vec4 size;
flat in vec4 look;
out vec4 result;

vec4 picked(vec2 at) {
    float source = look.x, level = look.z;
#if SOURCES > 4
    if (source > 3.5) {
        if (source > 5.5)
            return source > 6.5 ? textureLod(sources[7], at, level) : textureLod(sources[6], at, level);
        return source > 4.5 ? textureLod(sources[5], at, level) : textureLod(sources[4], at, level);
    }
#endif
#if SOURCES > 1
    if (source > 1.5)
        return source > 2.5 ? textureLod(sources[3], at, level) : textureLod(sources[2], at, level);
    if (source > 0.5) return textureLod(sources[1], at, level);
#endif
    return textureLod(sources[0], at, level);
}

void main() {
    vec2 at = mix(spot, floor(spot) + 0.5, size.zw);
    vec4 color = picked(clamp(at, limit.xy, limit.zw) * size.xy);
    result = vec4(color.rgb, max(color.a, look.y)) * tint;
}
)";

/// Those that this program may use.
int cores() {
    // Starts out empty, so if the system call fails the count is 0 and the answer becomes 1.
    cpu_set_t allowed{};
    sched_getaffinity(0, sizeof allowed, &allowed);
    return std::max(1, CPU_COUNT(&allowed));
}

/// A program for draw calls that take from up to so many pictures.
struct Program {
    explicit Program(int sources) {
        // The version has to be the first line of a shader. Each text begins with a line break,
        // which ends the definition before it, as in "#define SOURCES 4".
        const auto text = [&](const char* shader) {
            return "#version 300 es\n#define SOURCES " + std::to_string(sources) + shader;
        };
        name = linkProgram(text(vertexShader), text(fragmentShader));
        // Uniforms are set in the program in use, so this must come before glUniform1i. Sampler i
        // then reads texture unit i for as long as the program lives.
        glUseProgram(name);
        view = glGetUniformLocation(name, "view");
        pixel = glGetUniformLocation(name, "pixel");
        for (int i = 0; i < sources; ++i)
            glUniform1i(glGetUniformLocation(name, ("sources[" + std::to_string(i) + "]").c_str()), i);
    }
    GLuint name;
    GLint view, pixel;
};

/// A picture to draw a frame into.
struct Frame {
    // Leaves the new frame bound, because the constructors of the derived frames attach their
    // layers to whichever is bound.
    Frame() {
        glGenFramebuffers(1, &name);
        glBindFramebuffer(GL_FRAMEBUFFER, name);
    }
    ~Frame() { glDeleteFramebuffers(1, &name); }
    // A copy would delete the same name a second time.
    Frame(const Frame&) = delete;

    // Checks the frame bound at the moment, so it belongs after everything is attached.
    static void requireComplete() {
        if (glCheckFramebufferStatus(GL_FRAMEBUFFER) != GL_FRAMEBUFFER_COMPLETE)
            throw std::runtime_error("the graphics card has no room for the frame");
    }

    GLuint name = 0;
};

/// The one that is shown. It can also be given pixels.
struct FinishedFrame : Frame {
    FinishedFrame(int width, int height) {
        glGenTextures(1, &texture);
        glBindTexture(GL_TEXTURE_2D, texture);
        glTexStorage2D(GL_TEXTURE_2D, 1, GL_RGBA8, width, height);
        glFramebufferTexture2D(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, texture, 0);
        requireComplete();
    }
    ~FinishedFrame() { glDeleteTextures(1, &texture); }

    GLuint texture = 0;
};

/// One that the finished frame is made from: with several samples a pixel if it should be smooth, and with
/// depth for 3D views.
struct DraftFrame : Frame {
    // Without smoothing the samples stay 0, which gives plain storage; otherwise there are at most
    // 4. Colour and depth get the same number, as a frame with unequal samples is incomplete.
    DraftFrame(int width, int height, bool smooth, bool deep) : deep(deep) {
        GLint samples = 0;
        if (smooth) glGetIntegerv(GL_MAX_SAMPLES, &samples);
        glGenRenderbuffers(2, layers.data());
        const auto attach = [&](GLuint layer, GLenum place, GLenum format) {
            glBindRenderbuffer(GL_RENDERBUFFER, layer);
            glRenderbufferStorageMultisample(GL_RENDERBUFFER, std::min(samples, 4), format, width, height);
            glFramebufferRenderbuffer(GL_FRAMEBUFFER, place, GL_RENDERBUFFER, layer);
        };
        attach(layers[0], GL_COLOR_ATTACHMENT0, GL_RGBA8);
        if (deep) attach(layers[1], GL_DEPTH_STENCIL_ATTACHMENT, GL_DEPTH24_STENCIL8);
        requireComplete();
    }
    ~DraftFrame() { glDeleteRenderbuffers(2, layers.data()); }

    const bool deep;
    std::array<GLuint, 2> layers{};
};

/// What the graphics card holds for a surface. It goes with the surface, or with the renderer.
struct Card {
    Card(const std::shared_ptr<void>& renderer, const Surface& surface, bool inSoftware, GLint filter)
        : renderer(renderer),
          width(inSoftware ? roomFor(surface.width) : surface.width),
          height(inSoftware ? roomFor(surface.height) : surface.height) {
        glGenTextures(1, &name);
        glBindTexture(GL_TEXTURE_2D, name);
        for (const GLenum edge : {GL_TEXTURE_WRAP_S, GL_TEXTURE_WRAP_T})
            glTexParameteri(GL_TEXTURE_2D, edge, GL_CLAMP_TO_EDGE);
        glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, filter);
        // Enough levels to halve the longer side down to 1: for 256 the bit width is 9, for 256,
        // 128 and so on to 1.
        const auto levels = std::bit_width(static_cast<unsigned>(std::max(width, height)));
        glTexStorage2D(GL_TEXTURE_2D, levels, GL_RGBA8, width, height);
        if (glGetError() != GL_NO_ERROR)
            logger.error("The graphics card can't take a picture of {0} x {1}", width, height);
    }
    // A surface may outlive the renderer. By then the name could mean another texture in a new
    // context, so it is left alone.
    ~Card() {
        if (!renderer.expired()) glDeleteTextures(1, &name);
    }
    Card(const Card&) = delete;

    /// Brings the smaller copies up to date.
    void reduce(Surface& surface) {
        // Sets the flag and returns at once if it was set before, so the copies are sent once per
        // change of the picture.
        if (std::exchange(reduced, true)) return;
        glBindTexture(GL_TEXTURE_2D, name);
        // Ends at the first level for which the surface hands out a copy of a different level.
        for (int level = 1; surface.copy(level).level == level; ++level) {
            const Surface::Copy copy = surface.copy(level);
            glTexSubImage2D(GL_TEXTURE_2D, level, 0, 0, copy.width, copy.height, GL_RGBA, GL_UNSIGNED_BYTE,
                            copy.pixels);
        }
        surface.forgetCopies();
    }

    /// Graphics in software make a program for each kind of picture, which takes long enough to be seen. So
    /// all are of one kind: with smaller copies, and no size a power of two. A real card gets no such
    /// margin: there it would hold whatever was in its memory, and shift the smaller copies.
    static int roomFor(int size) {
        // 256 becomes 258 and 300 stays. Adding 2 to 2 would give 4, again a power of two, so
        // sizes 1 and 2 both become 3.
        return size <= 2 ? 3 : size + (std::has_single_bit(static_cast<unsigned>(size)) ? 2 : 0);
    }

    // Weak, so that a surface's card doesn't keep the renderer's life going.
    std::weak_ptr<void> renderer;
    int width, height;
    GLuint name = 0;
    /// Whether the smaller copies are up to date.
    bool reduced = false;
};

} // namespace

struct Renderer::Parts {
    int width, height;
    // By the most pictures a program takes: 1, 4 or 8.
    std::map<int, Program> programs;
    /// Only for graphics in software: the frame in memory, with its rows from the bottom as OpenGL has them.
    std::optional<Patcher> patcher;
    std::vector<std::uint8_t> pixels;
    const int threads = cores();
    /// A smooth 3D view takes graphics in software nearly three times as long, which only many cores make up
    /// for.
    bool isFrugal = false;
    GLuint corners = 0, vertices = 0, indices = 0;
    // Built from width and height, which must therefore stay declared above it.
    FinishedFrame finished{width, height};
    std::optional<DraftFrame> draft;
    // How many pieces the index buffer has corners for.
    std::size_t indexed = 0;
    // The number in it is never read. What counts is whether the pointer still exists, and which
    // one it is.
    std::shared_ptr<void> life = std::make_shared<int>();
    Drawing drawing;
    // The count of changes at the last painting, and the number of frames so far. The first starts
    // at the greatest value so as not to match an early count.
    std::uint64_t drawn = ~std::uint64_t{0}, frames = 0;
    // Compared by address and not followed, so the stage may be gone by then.
    const Stage* stage = nullptr;

    Parts(int width, int height, Graphics graphics) : width(width), height(height) {
        if (graphics == Graphics::Software) {
            patcher.emplace(width, height);
            pixels.resize(static_cast<std::size_t>(width) * height * 4);
            // Then smooth edges are left out and a single smaller copy is read instead of mixing
            // two.
            isFrugal = threads < 6;
        }
        glGenVertexArrays(1, &corners);
        glGenBuffers(1, &vertices);
        glGenBuffers(1, &indices);
        glBindVertexArray(corners);
        glBindBuffer(GL_ARRAY_BUFFER, vertices);
        // The vertex array remembers this binding, so it has to be bound first. The attributes
        // below likewise take the array buffer that is bound when they are set.
        glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, indices);
        using Vertex = Drawing::Vertex;
        const auto field = [](GLuint at, int count, GLenum type, GLboolean share, std::size_t offset) {
            glEnableVertexAttribArray(at);
            glVertexAttribPointer(at, count, type, share, sizeof(Vertex), reinterpret_cast<void*>(offset));
        };
        field(0, 2, GL_FLOAT, GL_FALSE, offsetof(Vertex, x));
        field(1, 2, GL_FLOAT, GL_FALSE, offsetof(Vertex, u));
        field(2, 4, GL_UNSIGNED_SHORT, GL_FALSE, offsetof(Vertex, region));
        // Shared out as 0 to 1, so a byte of 255 arrives as 1.0. The region and the bytes from
        // source on keep their values, as the shader counts with them.
        field(3, 4, GL_UNSIGNED_BYTE, GL_TRUE, offsetof(Vertex, color));
        field(4, 4, GL_UNSIGNED_BYTE, GL_FALSE, offsetof(Vertex, source));
    }

    ~Parts() {
        // Goes first, so that cards released from here on make no more OpenGL calls.
        life.reset();
        for (const auto& [kind, program] : programs) glDeleteProgram(program.name);
        glDeleteVertexArrays(1, &corners);
        glDeleteBuffers(1, &vertices);
        glDeleteBuffers(1, &indices);
    }

    /// Brings to the card what it lacks of a surface.
    Card& bring(Surface& surface) const {
        // Makes a new card if the surface has none or has that of another renderer, then sends the
        // rows that changed. It binds textures on the active unit, and if nothing is to be sent it
        // binds none.
        auto card = std::static_pointer_cast<Card>(surface.card);
        if (!card || card->renderer.lock() != life) {
            surface.card = card =
                std::make_shared<Card>(life, surface, patcher.has_value(),
                                       isFrugal ? GL_LINEAR_MIPMAP_NEAREST : GL_LINEAR_MIPMAP_LINEAR);
            // A new texture has no content yet, so every row counts as changed.
            surface.changedFrom = 0;
            surface.changedTo = surface.height;
        }
        if (surface.changedTo > 0) {
            // The first changed byte: from row 10 of a surface 64 wide it is 10 * 64 * 4 = 2560.
            const auto start = static_cast<std::size_t>(surface.changedFrom) * surface.width * 4;
            glBindTexture(GL_TEXTURE_2D, card->name);
            glTexSubImage2D(GL_TEXTURE_2D, 0, 0, surface.changedFrom, surface.width,
                            surface.changedTo - surface.changedFrom, GL_RGBA, GL_UNSIGNED_BYTE,
                            surface.pixels() + start);
            surface.changedFrom = surface.changedTo = 0;
            // The smaller copies still show the old picture. They are sent again when a draw call
            // asks for them.
            card->reduced = false;
        }
        return *card;
    }

    void send(std::span<const Drawing::Piece> pieces) {
        glBindVertexArray(corners);
        glBindBuffer(GL_ARRAY_BUFFER, vertices);
        glBufferData(GL_ARRAY_BUFFER, static_cast<GLsizeiptr>(pieces.size_bytes()), pieces.data(),
                     GL_STREAM_DRAW);
        // The indices follow the same pattern for any pieces, so they are rewritten only when
        // there are too few. Making twice as many keeps that rare: after 100 pieces, up to 200
        // fit.
        if (pieces.size() > indexed) {
            std::vector<std::uint32_t> order;
            indexed = 2 * pieces.size();
            // Two triangles for each piece of four corners: piece 1 gets 4, 5, 6 and 4, 6, 7.
            for (std::uint32_t piece = 0; piece < indexed; ++piece)
                for (const std::uint32_t corner : {0, 1, 2, 0, 2, 3}) order.push_back(4 * piece + corner);
            glBufferData(GL_ELEMENT_ARRAY_BUFFER, static_cast<GLsizeiptr>(order.size() * sizeof order[0]),
                         order.data(), GL_STATIC_DRAW);
        }
        // Set before each drawing, since a 3D view may have left other settings. The blending is
        // that for colours already multiplied by their alpha.
        glEnable(GL_BLEND);
        glBlendFunc(GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
        for (const GLenum off : {GL_DEPTH_TEST, GL_CULL_FACE, GL_SCISSOR_TEST, GL_STENCIL_TEST})
            glDisable(off);
    }

    /// A program is made when it is first needed.
    const Program& use(std::size_t sources) {
        // Rounding up keeps the programs few: 3 pictures use the one for 4, and 5 the one for 8.
        const int most = sources > 4 ? 8 : sources > 1 ? 4 : 1;
        const Program& program = programs.try_emplace(most, most).first->second;
        glUseProgram(program.name);
        // Maps pixels to -1 to 1 with y turned upside down. At 800 x 600 the point 200, 150 lands
        // on -0.5, 0.5.
        glUniform4f(program.view, 2.0F / static_cast<float>(width), -2.0F / static_cast<float>(height), -1,
                    1);
        return program;
    }

    /// By the graphics card, into the frame that was entered.
    void draw() {
        if (drawing.size == 0) return;
        send({drawing.pieces.data(), drawing.size});
        // Each call starts at the piece where the one before it ended.
        for (std::size_t i = 0, from = 0; i < drawing.callCount; from = drawing.calls[i++].end) {
            const Drawing::Call& call = drawing.calls[i];
            std::array<std::array<float, 2>, Drawing::SOURCES> pixel;
            // Slots beyond the used ones get the first picture, so no sampler reads a leftover
            // texture. Counting down leaves unit 0 active for whatever binds a texture next.
            for (std::size_t k = Drawing::SOURCES; k-- > 0;) {
                Surface& surface = *call.sources[k < call.used ? k : 0];
                glActiveTexture(static_cast<GLenum>(GL_TEXTURE0 + k));
                Card& card = bring(surface);
                // One bit for each slot: a value of 5 asks for the smaller copies of pictures 0
                // and 2.
                if (call.reduced >> k & 1) card.reduce(surface);
                glBindTexture(GL_TEXTURE_2D, card.name);
                // From the card's size and not the surface's, as the texture can be larger with
                // graphics in software.
                pixel[k] = {1.0F / static_cast<float>(card.width), 1.0F / static_cast<float>(card.height)};
            }
            glUniform2fv(use(call.used).pixel, Drawing::SOURCES, pixel[0].data());
            // Six indices a piece, and the offset is in bytes: a call from piece 10 starts at 10 *
            // 6 * 4 = 240.
            glDrawElements(GL_TRIANGLES, static_cast<GLsizei>((call.end - from) * 6), GL_UNSIGNED_INT,
                           reinterpret_cast<void*>(from * 6 * sizeof(std::uint32_t)));
        }
    }

    /// By the processor, and from there into the finished frame. Says whether anything was drawn.
    bool patch() {
        const std::ptrdiff_t row = width * 4;
        // Starts at the last row in memory and steps backwards, so the raster's top row ends up
        // where OpenGL has its top.
        const Raster raster{pixels.data() + (height - 1) * row, -row};
        const auto [left, top, right, bottom] = raster.draw(patcher->patch(drawing), threads);
        if (top >= bottom) return false;
        glBindTexture(GL_TEXTURE_2D, finished.texture);
        // Whole rows from the lowest one drawn: in a frame 600 high, rows 100 to 150 from the top
        // are 450 to 500 from the bottom.
        glTexSubImage2D(GL_TEXTURE_2D, 0, 0, height - bottom, width, bottom - top, GL_RGBA, GL_UNSIGNED_BYTE,
                        pixels.data() + (height - bottom) * row);
        return true;
    }

    /// From now on this frame is drawn into.
    void enter(const Frame& frame) const {
        glBindFramebuffer(GL_FRAMEBUFFER, frame.name);
        glViewport(0, 0, width, height);
    }

    /// Wipes the frame that will be drawn into.
    void begin(std::uint32_t color, bool smoothly, bool deeply) {
        // A draft is kept for later frames. One with depth also serves without it, but not the
        // other way round.
        if (smoothly && (!draft || (deeply && !draft->deep))) draft.emplace(width, height, !isFrugal, deeply);
        smoothly ? enter(*draft) : enter(finished);
        // Scissors would confine the wiping to a part, and with the depth mask off the depth would
        // stay as it was.
        glDisable(GL_SCISSOR_TEST);
        glDepthMask(GL_TRUE);
        // Red is in the highest of the three bytes: 0xFF8000 gives 1, about 0.5 and 0.
        const auto share = [&](int shift) { return static_cast<float>(color >> shift & 0xFF) / 255; };
        glClearColor(share(16), share(8), share(0), 1);
        glClear(GL_COLOR_BUFFER_BIT | GL_DEPTH_BUFFER_BIT | GL_STENCIL_BUFFER_BIT);
    }

    // Merges the samples of each pixel. OpenGL ES demands equal rectangles for that. There must be
    // a draft.
    void resolve() const {
        glBindFramebuffer(GL_READ_FRAMEBUFFER, draft->name);
        glBindFramebuffer(GL_DRAW_FRAMEBUFFER, finished.name);
        glBlitFramebuffer(0, 0, width, height, 0, 0, width, height, GL_COLOR_BUFFER_BIT, GL_NEAREST);
    }

    // The vector must already have room for width * height * 4 bytes. Rows come from the bottom
    // up.
    void read(std::vector<std::uint8_t>& into) const {
        glBindFramebuffer(GL_READ_FRAMEBUFFER, finished.name);
        glReadPixels(0, 0, width, height, GL_RGBA, GL_UNSIGNED_BYTE, into.data());
    }

    /// The ground is a first piece in the stage's colour.
    void paint(const Stage& stage, bool withGround) {
        // Noted before painting, so a change made meanwhile still leads to a new frame.
        drawn = DisplayObject::changes();
        Painter painter(drawing, stage.naturalBounds());
        const auto corner = [&](double x, double y) {
            return Corner{{x * width, y * height}, {}, stage.color()};
        };
        if (withGround)
            painter.draw(Texture::white(), {corner(0, 0), corner(1, 0), corner(1, 1), corner(0, 1)});
        painter.draw(stage);
    }

    void drawFlat(const Stage& stage) {
        // Depth is of no use without a 3D view. If slanted pieces need a draft, begin() makes one
        // without it.
        if (draft && draft->deep) draft.reset();
        // Only the processor needs the ground as a piece, for on the card begin() wipes with that
        // colour. Painting comes first because it tells whether anything is slanted.
        paint(stage, patcher.has_value());
        if (patcher) {
            frames += patch();
            return;
        }
        ++frames;
        begin(stage.color(), drawing.slanted, false);
        draw();
        if (drawing.slanted) resolve();
    }

    /// Lays the stage over what a 3D view has drawn.
    void drawOver(const Stage& stage) {
        // No ground here, as it would cover the 3D view.
        paint(stage, false);
        if (patcher) {
            // The 3D picture has to be in memory for the processor to blend over it. The patcher
            // forgets before, as these pixels aren't those it left, and after, as the next frame
            // won't build on them.
            resolve();
            read(pixels);
            patcher->forget();
            patch();
            patcher->forget();
        } else {
            // The 3D view may have bound another frame or viewport.
            enter(*draft);
            draw();
            resolve();
        }
    }
};

// Goes by the name the current context reports; whatever isn't listed counts as a card.
Renderer::Graphics Renderer::graphics() {
    const std::string_view name = reinterpret_cast<const char*>(glGetString(GL_RENDERER));
    for (const char* software : {"llvmpipe", "softpipe", "SwiftShader", "Software"})
        if (name.find(software) != name.npos) return Graphics::Software;
    return Graphics::Card;
}

Renderer::Renderer(int width, int height, Graphics graphics)
    : parts_(std::make_unique<Parts>(width, height, graphics)) {}
// Defined here because the pointer can delete Parts only where that type is complete.
Renderer::~Renderer() = default;

// A context that doesn't know the frame's name answers no, as after it was replaced.
bool Renderer::isLost() const { return !glIsFramebuffer(parts_->finished.name); }

void Renderer::render(Stage& stage) {
    Parts& parts = *parts_;
    const Stage::FrameView view = stage.frameView();
    // Nothing is drawn if the same stage is unchanged. With a 3D view there is no such shortcut.
    if (!view && parts.stage == &stage && parts.drawn == DisplayObject::changes()) return;
    parts.stage = &stage;
    if (!view) return parts.drawFlat(stage);
    ++parts.frames;
    parts.begin(stage.color(), true, true);
    // The view is called with the wiped draft bound, and gets a function that lays the stage on
    // top. That one refers to locals, so it must not be kept beyond this call.
    view(*this, [&] { parts.drawOver(stage); });
}

std::uint64_t Renderer::frames() const { return parts_->frames; }

void Renderer::present(int windowWidth, int windowHeight) const {
    const Parts& parts = *parts_;
    // The largest size that fits with its proportions kept: 800 x 600 in a window of 1920 x 1080
    // is scaled by 1.8 to 1440 x 1080, with black bars 240 wide at the sides.
    const double scale = std::min(windowWidth / static_cast<double>(parts.width),
                                  windowHeight / static_cast<double>(parts.height));
    const int width = static_cast<int>(parts.width * scale), height = static_cast<int>(parts.height * scale);
    const int x = (windowWidth - width) / 2, y = (windowHeight - height) / 2;
    glBindFramebuffer(GL_DRAW_FRAMEBUFFER, 0);
    glClearColor(0, 0, 0, 1);
    glClear(GL_COLOR_BUFFER_BIT);
    glBindFramebuffer(GL_READ_FRAMEBUFFER, parts.finished.name);
    glBlitFramebuffer(0, 0, parts.width, parts.height, x, y, x + width, y + height, GL_COLOR_BUFFER_BIT,
                      scale == 1 ? GL_NEAREST : GL_LINEAR);
}

void Renderer::finish() const { glFinish(); }

std::vector<std::uint8_t> Renderer::readPixels() const {
    const auto row = static_cast<std::ptrdiff_t>(parts_->width) * 4;
    std::vector<std::uint8_t> pixels(static_cast<std::size_t>(row * parts_->height));
    parts_->read(pixels);
    // OpenGL gives the bottom row first, so rows are swapped from both ends inwards. With an odd
    // height the middle one stays.
    for (auto top = pixels.begin(), bottom = pixels.end() - row; top < bottom; top += row, bottom -= row)
        std::swap_ranges(top, top + row, bottom);
    return pixels;
}

std::weak_ptr<void> Renderer::life() const { return parts_->life; }

// Gives the texture's name and the region as shares of its size, or zeros for an empty texture.
// The card's size counts: in software, 128 of 256 pixels are 128 / 258. The smaller copies are
// brought too, as the caller may read any level.
std::pair<unsigned, Rect> Renderer::find(const Texture& texture) {
    if (!texture) return {};
    const auto& [surface, region, width, height, place, name] = *texture.part_;
    Card& card = parts_->bring(*surface);
    card.reduce(*surface);
    return {card.name,
            {region.x / card.width, region.y / card.height, region.width / card.width,
             region.height / card.height}};
}

} // namespace platform
