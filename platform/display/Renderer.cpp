#include "platform/display/Renderer.h"

#include "platform/core/Log.h"
#include "platform/display/Patcher.h"
#include "platform/display/Pixels.h"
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
#if WORK != ALL
    spot *= pixel[0];
    limit *= pixel[0].xyxy;
#else
    int flags = int(kind.y);
    size = vec4(pixel[min(int(kind.x), SOURCES - 1)], (flags & 4) / 4, (flags & 8) / 8);
    look = vec4(kind.x, flags & 1, kind.z / 16.0, 0.0);
#endif
}
)";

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
#if WORK == COPY
    result = texture(sources[0], spot);
#elif WORK == TINT
    result = texture(sources[0], clamp(spot, limit.xy, limit.zw)) * tint;
#else
    vec2 at = mix(spot, floor(spot) + 0.5, size.zw);
    vec4 color = picked(clamp(at, limit.xy, limit.zw) * size.xy);
    result = vec4(color.rgb, max(color.a, look.y)) * tint;
#endif
}
)";

/// Those that this program may use.
int cores() {
    cpu_set_t allowed{};
    sched_getaffinity(0, sizeof allowed, &allowed);
    return CPU_COUNT(&allowed);
}

/// How pixels become OpenGL's coordinates: factors across and down, then what is added.
using View = std::array<float, 4>;

/// A program for draw calls that take from up to so many pictures.
struct Program {
    Program(int sources, Patcher::Work work) {
        const auto text = [&](const char* shader) {
            return "#version 300 es\n#define COPY 0\n#define TINT 1\n#define ALL 2\n#define WORK "
                   + std::to_string(static_cast<int>(work)) + "\n#define SOURCES " + std::to_string(sources)
                   + shader;
        };
        name = linkProgram(text(vertexShader), text(fragmentShader));
        glUseProgram(name);
        view = glGetUniformLocation(name, "view");
        pixel = glGetUniformLocation(name, "pixel");
        for (int i = 0; i < sources; ++i)
            glUniform1i(glGetUniformLocation(name, ("sources[" + std::to_string(i) + "]").c_str()), i);
    }
    GLuint name;
    GLint view, pixel;
};

/// A picture to draw a frame into, with several samples a pixel if it should be smooth, and with depth for
/// 3D views.
struct Frame {
    Frame(int width, int height, bool smooth, bool deep) : deep(deep) {
        GLint samples = 0;
        if (smooth) glGetIntegerv(GL_MAX_SAMPLES, &samples);
        glGenFramebuffers(1, &name);
        glBindFramebuffer(GL_FRAMEBUFFER, name);
        glGenRenderbuffers(2, layers.data());
        const auto attach = [&](GLuint layer, GLenum place, GLenum format) {
            glBindRenderbuffer(GL_RENDERBUFFER, layer);
            glRenderbufferStorageMultisample(GL_RENDERBUFFER, std::min(samples, 4), format, width, height);
            glFramebufferRenderbuffer(GL_FRAMEBUFFER, place, GL_RENDERBUFFER, layer);
        };
        attach(layers[0], GL_COLOR_ATTACHMENT0, GL_RGBA8);
        if (deep) attach(layers[1], GL_DEPTH_STENCIL_ATTACHMENT, GL_DEPTH24_STENCIL8);
        if (glCheckFramebufferStatus(GL_FRAMEBUFFER) != GL_FRAMEBUFFER_COMPLETE)
            throw std::runtime_error("the graphics card has no room for the frame");
    }
    ~Frame() {
        glDeleteFramebuffers(1, &name);
        glDeleteRenderbuffers(2, layers.data());
    }
    Frame(const Frame&) = delete;

    const bool deep;
    GLuint name = 0;
    std::array<GLuint, 2> layers{};
};

/// What the graphics card holds for a surface. It goes with the surface, or with the renderer.
struct Card {
    Card(const std::shared_ptr<void>& renderer, const Surface& surface, GLint filter)
        : renderer(renderer), width(roomFor(surface.width)), height(roomFor(surface.height)) {
        glGenTextures(1, &name);
        glBindTexture(GL_TEXTURE_2D, name);
        for (const GLenum edge : {GL_TEXTURE_WRAP_S, GL_TEXTURE_WRAP_T})
            glTexParameteri(GL_TEXTURE_2D, edge, GL_CLAMP_TO_EDGE);
        glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, filter);
        const auto levels = std::bit_width(static_cast<unsigned>(std::max(width, height)));
        glTexStorage2D(GL_TEXTURE_2D, levels, GL_RGBA8, width, height);
        if (glGetError() != GL_NO_ERROR)
            logger.error("The graphics card can't take a picture of {0} x {1}", width, height);
    }
    ~Card() {
        if (!renderer.expired()) glDeleteTextures(1, &name);
    }
    Card(const Card&) = delete;

    /// Brings the smaller copies up to date. Graphics in software take long to begin with that.
    void reduce(const Surface& surface) {
        glBindTexture(GL_TEXTURE_2D, name);
        reduced = true;
        if (!surface.pixels) return glGenerateMipmap(GL_TEXTURE_2D);
        const std::uint8_t* from = surface.pixels.get();
        std::unique_ptr<std::uint8_t[]> smaller;
        for (int level = 1, w = surface.width, h = surface.height; w > 1 || h > 1; ++level) {
            auto next = std::make_unique_for_overwrite<std::uint8_t[]>(static_cast<std::size_t>(w / 2 + 1)
                                                                       * (h / 2 + 1) * 4);
            pixels::halve(from, w, h, next.get());
            smaller = std::move(next);
            from = smaller.get();
            w = std::max(1, w / 2);
            h = std::max(1, h / 2);
            glTexSubImage2D(GL_TEXTURE_2D, level, 0, 0, w, h, GL_RGBA, GL_UNSIGNED_BYTE, from);
        }
    }

    /// Graphics in software make a program for each kind of picture, which takes long enough to be seen. So
    /// all are of one kind: with smaller copies, and no size a power of two.
    static int roomFor(int size) {
        return size <= 2 ? 3 : size + (std::has_single_bit(static_cast<unsigned>(size)) ? 2 : 0);
    }

    /// With the smaller copies.
    std::size_t bytes() const { return static_cast<std::size_t>(width) * height * 4 * 4 / 3; }

    std::weak_ptr<void> renderer;
    int width, height;
    /// The number of the last frame that needed it.
    std::uint64_t needed = 0;
    GLuint name = 0;
    /// Whether the smaller copies are up to date.
    bool reduced = false;
};

} // namespace

struct Renderer::Parts {
    int width, height;
    std::map<std::pair<int, Patcher::Work>, Program> programs;
    /// Only for graphics in software, as is the sampler that leaves the smaller copies alone.
    std::optional<Patcher> patcher;
    GLuint oneSize = 0;
    /// A smooth 3D view takes graphics in software nearly three times as long, which only many cores make up
    /// for.
    bool isFrugal = false;
    /// Those that are on the card, and could be brought there again.
    std::vector<std::weak_ptr<Surface>> brought;
    /// This frame's number, and that of the first whose pictures stay there in any case.
    std::uint64_t painted = 0, keptSince = 0;
    GLuint corners = 0, vertices = 0, indices = 0;
    /// The finished frame, the one that it is made from where edges need it, and the texture that is drawn
    /// on.
    Frame finished{width, height, false, false};
    std::optional<Frame> smooth;
    GLuint canvas = 0;
    std::size_t indexed = 0;
    std::shared_ptr<void> life = std::make_shared<int>();
    Drawing drawing;
    std::uint64_t drawn = ~std::uint64_t{0}, frames = 0;
    const Stage* stage = nullptr;

    Parts(int width, int height, Graphics graphics) : width(width), height(height) {
        if (graphics == Graphics::Software) patcher.emplace(width, height);
        isFrugal = patcher && cores() < 6;
        glGenSamplers(1, &oneSize);
        glSamplerParameteri(oneSize, GL_TEXTURE_MIN_FILTER, GL_LINEAR);
        for (const GLenum edge : {GL_TEXTURE_WRAP_S, GL_TEXTURE_WRAP_T})
            glSamplerParameteri(oneSize, edge, GL_CLAMP_TO_EDGE);
        glGenVertexArrays(1, &corners);
        glGenBuffers(1, &vertices);
        glGenBuffers(1, &indices);
        glBindVertexArray(corners);
        glBindBuffer(GL_ARRAY_BUFFER, vertices);
        glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, indices);
        using Vertex = Drawing::Vertex;
        const auto field = [](GLuint at, int count, GLenum type, GLboolean share, std::size_t offset) {
            glEnableVertexAttribArray(at);
            glVertexAttribPointer(at, count, type, share, sizeof(Vertex), reinterpret_cast<void*>(offset));
        };
        field(0, 2, GL_FLOAT, GL_FALSE, offsetof(Vertex, x));
        field(1, 2, GL_FLOAT, GL_FALSE, offsetof(Vertex, u));
        field(2, 4, GL_UNSIGNED_SHORT, GL_FALSE, offsetof(Vertex, region));
        field(3, 4, GL_UNSIGNED_BYTE, GL_TRUE, offsetof(Vertex, color));
        field(4, 4, GL_UNSIGNED_BYTE, GL_FALSE, offsetof(Vertex, source));

        glGenFramebuffers(1, &canvas);
    }

    ~Parts() {
        life.reset();
        for (const auto& [kind, program] : programs) glDeleteProgram(program.name);
        glDeleteVertexArrays(1, &corners);
        glDeleteBuffers(1, &vertices);
        glDeleteBuffers(1, &indices);
        glDeleteFramebuffers(1, &canvas);
        glDeleteSamplers(1, &oneSize);
    }

    /// Takes those pictures off the card that weren't needed for the longest time, until the rest is little.
    void makeRoom(std::size_t bytes) {
        constexpr std::size_t little = 48 << 20;
        const auto cardOf = [](const auto& surface) {
            return static_cast<Card*>(surface.lock()->card.get());
        };
        std::erase_if(brought, [&](const auto& surface) { return surface.expired() || !cardOf(surface); });
        std::ranges::sort(brought, std::greater(),
                          [&](const auto& surface) { return cardOf(surface)->needed; });
        for (const auto& surface : brought) {
            bytes += cardOf(surface)->bytes();
            if (bytes > little && cardOf(surface)->needed < keptSince) surface.lock()->card.reset();
        }
        // Graphics in software hold what their last work drew with, until they are given other work.
        GLint frame = 0;
        glGetIntegerv(GL_DRAW_FRAMEBUFFER_BINDING, &frame);
        const Frame scrap(1, 1, false, false);
        glClear(GL_COLOR_BUFFER_BIT);
        glFinish();
        glBindFramebuffer(GL_FRAMEBUFFER, static_cast<GLuint>(frame));
    }

    /// Brings to the card what it lacks of a surface.
    Card& bring(const std::shared_ptr<Surface>& source) {
        Surface& surface = *source;
        auto card = std::static_pointer_cast<Card>(surface.card);
        if (!card || card->renderer.lock() != life) {
            if (const auto bytes = static_cast<std::size_t>(surface.width) * surface.height * 4;
                surface.pixels && bytes > 1 << 20) {
                makeRoom(bytes);
                brought.push_back(source);
            }
            surface.card = card = std::make_shared<Card>(
                life, surface, isFrugal ? GL_LINEAR_MIPMAP_NEAREST : GL_LINEAR_MIPMAP_LINEAR);
            surface.changedFrom = 0;
            surface.changedTo = surface.pixels ? surface.height : 0;
            if (!surface.pixels) wipe(*card);
        }
        card->needed = painted;
        if (surface.changedTo > 0) {
            const auto start = static_cast<std::size_t>(surface.changedFrom) * surface.width * 4;
            glBindTexture(GL_TEXTURE_2D, card->name);
            glTexSubImage2D(GL_TEXTURE_2D, 0, 0, surface.changedFrom, surface.width,
                            surface.changedTo - surface.changedFrom, GL_RGBA, GL_UNSIGNED_BYTE,
                            surface.pixels.get() + start);
            surface.changedFrom = surface.changedTo = 0;
            card->reduced = false;
        }
        for (const Drawing& drawing : std::exchange(surface.drawings, {})) {
            bringAll(drawing);
            if (drawing.callCount == 0) wipe(*card);
            drawOn(*card);
            draw(drawing,
                 {2.0F / static_cast<float>(card->width), 2.0F / static_cast<float>(card->height), -1, -1});
            card->reduced = false;
        }
        return *card;
    }

    void drawOn(const Card& card) {
        glBindFramebuffer(GL_FRAMEBUFFER, canvas);
        glFramebufferTexture2D(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, card.name, 0);
        glViewport(0, 0, card.width, card.height);
        glDisable(GL_SCISSOR_TEST);
    }

    void wipe(const Card& card) {
        drawOn(card);
        glClearColor(0, 0, 0, 0);
        glClear(GL_COLOR_BUFFER_BIT);
    }

    void bringAll(const Drawing& drawing) {
        for (const Drawing::Call& call : std::span(drawing.calls).first(drawing.callCount))
            for (const auto& surface : std::span(call.sources).first(call.used))
                if (surface->card) static_cast<Card*>(surface->card.get())->needed = painted;
        for (std::size_t i = 0; i < drawing.callCount; ++i) {
            const Drawing::Call& call = drawing.calls[i];
            for (std::size_t k = 0; k < call.used; ++k) {
                Card& card = bring(call.sources[k]);
                if (card.reduced || !(call.reduced >> k & 1)) continue;
                card.reduce(*call.sources[k]);
            }
        }
    }

    void send(std::span<const Drawing::Piece> pieces) {
        glBindVertexArray(corners);
        glBindBuffer(GL_ARRAY_BUFFER, vertices);
        glBufferData(GL_ARRAY_BUFFER, static_cast<GLsizeiptr>(pieces.size_bytes()), pieces.data(),
                     GL_STREAM_DRAW);
        if (pieces.size() > indexed) {
            std::vector<std::uint32_t> order;
            indexed = 2 * pieces.size();
            for (std::uint32_t piece = 0; piece < indexed; ++piece)
                for (const std::uint32_t corner : {0, 1, 2, 0, 2, 3}) order.push_back(4 * piece + corner);
            glBufferData(GL_ELEMENT_ARRAY_BUFFER, static_cast<GLsizeiptr>(order.size() * sizeof order[0]),
                         order.data(), GL_STATIC_DRAW);
        }
        glEnable(GL_BLEND);
        glBlendFunc(GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
        for (const GLenum off : {GL_DEPTH_TEST, GL_CULL_FACE, GL_SCISSOR_TEST, GL_STENCIL_TEST})
            glDisable(off);
    }

    /// A program is made when it is first needed.
    const Program& use(std::size_t sources, const View& view, Patcher::Work work = Patcher::Work::All) {
        const int most = sources > 4 ? 8 : sources > 1 ? 4 : 1;
        const Program& program = programs.try_emplace({most, work}, most, work).first->second;
        glUseProgram(program.name);
        glUniform4fv(program.view, 1, view.data());
        return program;
    }

    /// Binds it, and gives the size of its pixels as shares.
    static std::array<float, 2> bind(const Surface& surface) {
        const auto& card = *static_cast<const Card*>(surface.card.get());
        glBindTexture(GL_TEXTURE_2D, card.name);
        return {1.0F / static_cast<float>(card.width), 1.0F / static_cast<float>(card.height)};
    }

    static void drawPieces(std::size_t first, std::size_t count) {
        glDrawElements(GL_TRIANGLES, static_cast<GLsizei>(count * 6), GL_UNSIGNED_INT,
                       reinterpret_cast<void*>(first * 6 * sizeof(std::uint32_t)));
    }

    void draw(const Drawing& drawing, const View& view) {
        if (drawing.size == 0) return;
        send({drawing.pieces.data(), drawing.size});
        for (std::size_t i = 0, from = 0; i < drawing.callCount; from = drawing.calls[i++].end) {
            const Drawing::Call& call = drawing.calls[i];
            std::array<std::array<float, 2>, Drawing::SOURCES> pixel;
            for (std::size_t k = Drawing::SOURCES; k-- > 0;) {
                glActiveTexture(static_cast<GLenum>(GL_TEXTURE0 + k));
                pixel[k] = bind(*call.sources[k < call.used ? k : 0]);
            }
            glUniform2fv(use(call.used, view).pixel, Drawing::SOURCES, pixel[0].data());
            drawPieces(from, call.end - from);
        }
    }

    void draw(const Patcher& patch, const View& view) {
        if (patch.runs().empty()) return;
        send(patch.pieces());
        glBindSampler(0, oneSize);
        for (std::size_t from = 0; const auto& [manner, count] : patch.runs()) {
            const auto& [surface, level, hides, work] = manner;
            glUniform2fv(use(1, view, work).pixel, 1, bind(*surface).data());
            hides ? glDisable(GL_BLEND) : glEnable(GL_BLEND);
            glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_BASE_LEVEL, level);
            drawPieces(std::exchange(from, from + count), count);
            glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_BASE_LEVEL, 0);
        }
        glBindSampler(0, 0);
    }

    /// From now on this frame is drawn into.
    void enter(const Frame& frame) const {
        glBindFramebuffer(GL_FRAMEBUFFER, frame.name);
        glViewport(0, 0, width, height);
    }

    /// Wipes the frame that will be drawn into.
    void begin(std::uint32_t color, bool smoothly, bool deeply) {
        if (smoothly && (!smooth || (deeply && !smooth->deep)))
            smooth.emplace(width, height, !isFrugal, deeply);
        enter(smoothly ? *smooth : finished);
        glDisable(GL_SCISSOR_TEST);
        glDepthMask(GL_TRUE);
        const auto share = [&](int shift) { return static_cast<float>(color >> shift & 0xFF) / 255; };
        glClearColor(share(16), share(8), share(0), 1);
        glClear(GL_COLOR_BUFFER_BIT | GL_DEPTH_BUFFER_BIT | GL_STENCIL_BUFFER_BIT);
    }

    void resolve() const {
        glBindFramebuffer(GL_READ_FRAMEBUFFER, smooth->name);
        glBindFramebuffer(GL_DRAW_FRAMEBUFFER, finished.name);
        glBlitFramebuffer(0, 0, width, height, 0, 0, width, height, GL_COLOR_BUFFER_BIT, GL_NEAREST);
    }

    /// The ground is a first piece in the stage's colour.
    void paint(const Stage& stage, bool withGround) {
        drawn = DisplayObject::changes();
        Painter painter(drawing, stage.naturalBounds());
        const auto corner = [&](double x, double y) {
            return Corner{{x * width, y * height}, {}, stage.color()};
        };
        if (withGround)
            painter.draw(Texture::white(), {corner(0, 0), corner(1, 0), corner(1, 1), corner(0, 1)});
        painter.draw(stage);
        bringAll(drawing);
    }

    View frameView() const {
        return {2.0F / static_cast<float>(width), -2.0F / static_cast<float>(height), -1, 1};
    }

    /// Says whether anything was drawn.
    bool patchFrame() {
        patcher->patch(drawing);
        enter(finished);
        draw(*patcher, frameView());
        return !patcher->runs().empty();
    }

    void drawFlat(const Stage& stage) {
        if (smooth && smooth->deep) smooth.reset();
        paint(stage, patcher.has_value());
        if (patcher) {
            frames += patchFrame();
            return;
        }
        ++frames;
        begin(stage.color(), drawing.slanted, false);
        draw(drawing, frameView());
        if (drawing.slanted) resolve();
    }

    /// Lays the stage over what a 3D view has drawn.
    void drawOver(const Stage& stage) {
        paint(stage, false);
        if (patcher) {
            resolve();
            patcher->forget();
            patchFrame();
            patcher->forget();
        } else {
            enter(*smooth);
            draw(drawing, frameView());
            resolve();
        }
    }
};

Renderer::Graphics Renderer::graphics() {
    const std::string_view name = reinterpret_cast<const char*>(glGetString(GL_RENDERER));
    for (const char* software : {"llvmpipe", "softpipe", "SwiftShader", "Software"})
        if (name.find(software) != name.npos) return Graphics::Software;
    return Graphics::Card;
}

Renderer::Renderer(int width, int height, Graphics graphics)
    : parts_(std::make_unique<Parts>(width, height, graphics)) {}
Renderer::~Renderer() = default;

void Renderer::render(Stage& stage) {
    Parts& parts = *parts_;
    const Stage::FrameView view = stage.frameView();
    if (!view && parts.stage == &stage && parts.drawn == DisplayObject::changes()) return;
    parts.stage = &stage;
    // What a 3D view needs is known only when it has drawn.
    parts.keptSince = ++parts.painted - (view ? 1 : 0);
    if (!view) return parts.drawFlat(stage);
    ++parts.frames;
    parts.begin(stage.color(), true, true);
    view(*this, [&] { parts.drawOver(stage); });
}

std::uint64_t Renderer::frames() const { return parts_->frames; }

void Renderer::present(int windowWidth, int windowHeight) const {
    const Parts& parts = *parts_;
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
    glBindFramebuffer(GL_READ_FRAMEBUFFER, parts_->finished.name);
    glReadPixels(0, 0, parts_->width, parts_->height, GL_RGBA, GL_UNSIGNED_BYTE, pixels.data());
    for (auto top = pixels.begin(), bottom = pixels.end() - row; top < bottom; top += row, bottom -= row)
        std::swap_ranges(top, top + row, bottom);
    return pixels;
}

std::weak_ptr<void> Renderer::life() const { return parts_->life; }

std::pair<unsigned, Rect> Renderer::find(const Texture& texture) {
    if (!texture) return {};
    const auto& [surface, region, width, height, place, name] = *texture.part_;
    Card& card = parts_->bring(surface);
    if (!card.reduced) {
        card.reduce(*surface);
        // Something may have been drawn into it just now.
        if (parts_->smooth) glBindFramebuffer(GL_FRAMEBUFFER, parts_->smooth->name);
    }
    return {card.name,
            {region.x / card.width, region.y / card.height, region.width / card.width,
             region.height / card.height}};
}

} // namespace platform
