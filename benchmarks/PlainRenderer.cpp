/*
 * Draws the same picture with the platform's Renderer and with SDL's, and reports how many times
 * as long the first takes. One list of sprites and the same two pictures feed both, with the same
 * angles and blending. Each side has its own window and GL context, so Ours makes its context
 * current before it works. Each draw also waits for the graphics to finish, or only the handing
 * over of commands would be timed.
 */
#include "benchmarks/WorkingTime.h"
#include "platform/app/Window.h"
#include "platform/display/Image.h"
#include "platform/display/Renderer.h"
#include "platform/display/Stage.h"

#include <GLES3/gl3.h>
#include <SDL.h>
#include <benchmark/benchmark.h>

using namespace platform;

namespace {

constexpr int WIDTH = 1280, HEIGHT = 800;

/// A picture whose every pixel shows something and, but for the backdrop's, hides nothing.
struct Art {
    Art(int side, std::uint8_t alpha) : side(side), rgba(static_cast<std::size_t>(side) * side * 4, alpha) {
        // Overwrites the three colour bytes of each pixel and leaves the fourth at alpha. Values
        // wrap at 256: byte 40 becomes 280 - 256 = 24.
        for (std::size_t i = 0; i < rgba.size(); ++i)
            if (i % 4 < 3) rgba[i] = static_cast<std::uint8_t>(i * 7);
    }
    int side;
    std::vector<std::uint8_t> rgba;
};

struct Sprite {
    // Also the index of the texture, so both renderers must put the atlas at 0 and the backdrop at
    // 1.
    bool isBackdrop;
    SDL_Rect from;
    SDL_FRect to;
    bool turns = false;
};

/// A backdrop, six cards of 25 cells with three pictures each, and 30 small pictures that turn.
std::vector<Sprite> sprites() {
    std::vector<Sprite> all{{true, {0, 0, 2048, 1280}, {0, 0, WIDTH, HEIGHT}}};
    for (int cell = 0; cell < 6 * 25; ++cell) {
        const int card = cell / 25;
        // Cards stand three in a row, cells five. Cell 57 is the eighth on card 2: x = 800 + 2 *
        // 72 + 50 = 994, y = 0 + 64 + 50 = 114.
        const auto x = static_cast<float>(card % 3 * 400 + cell % 5 * 72 + 50),
                   y = static_cast<float>(card / 3 * 380 + cell % 25 / 5 * 64 + 50);
        for (int i = 0; i < 3; ++i) {
            // Each picture lies 8 further in than the one beneath, so the three are 72, 56 and 40
            // wide and blend over each other.
            const auto inset = static_cast<float>(i * 8);
            all.push_back({false,
                           {i * 128, cell % 15 * 128, 120 - i * 26, 106 - i * 26},
                           {x + inset, y + inset, 72 - 2 * inset, 64 - 2 * inset}});
        }
    }
    for (float i = 0; i < 30; ++i)
        all.push_back({false, {512, 0, 80, 80}, {20 + i * 40, 30 + i * 24, 48, 48}, true});
    return all;
}

class Ours {
public:
    Ours(const Art& backdrop, const Art& atlas) {
        const Texture textures[] = {Texture(Picture(atlas.side, atlas.side, atlas.rgba)),
                                    Texture(Picture(backdrop.side, backdrop.side, backdrop.rgba))};
        for (const auto& [isBackdrop, from, to, turns] : sprites()) {
            const auto image = stage_->add<Image>(
                textures[isBackdrop].part({1.0 * from.x, 1.0 * from.y, 1.0 * from.w, 1.0 * from.h}));
            // With the pivot in the middle the place is given by the centre, and pictures turn
            // about it, as SDL's do when no centre is passed.
            image->alignPivot(0.5, 0.5);
            image->setPlace({to.x + to.w / 2, to.y + to.h / 2, to.w, to.h});
            if (isBackdrop) image->setBlend(Blend::Opaque);
            if (turns) turning_.push_back(image);
        }
    }

    void draw(int frame) {
        SDL_GL_MakeCurrent(shown_, context_);
        for (const auto& image : turning_) image->setRotation(frame * 7);
        stage_->setColor(static_cast<std::uint32_t>(frame)); // so that all of the picture is drawn again
        renderer_.render(*stage_);
        renderer_.finish();
    }
    // Members are destroyed after this body, so the renderer and the textures find their own
    // context current.
    ~Ours() { SDL_GL_MakeCurrent(shown_, context_); }

private:
    Window window_{{.offscreen = true}, "", ""};
    // The order of members matters: the window must exist before its handle and context are asked
    // for, and the renderer comes after both.
    SDL_Window* shown_ = SDL_GL_GetCurrentWindow();
    SDL_GLContext context_ = SDL_GL_GetCurrentContext();
    Renderer renderer_{WIDTH, HEIGHT};
    std::shared_ptr<Stage> stage_ = make<Stage>(WIDTH, HEIGHT);
    std::vector<std::shared_ptr<Image>> turning_;
};

class Plain {
public:
    Plain(const Art& backdrop, const Art& atlas) {
        // The hints must come before what reads them: the driver when the renderer is created, the
        // scaling when a texture is. SDL stops batching by default once a driver is named, so it
        // is asked for here.
        SDL_SetHint(SDL_HINT_RENDER_DRIVER, "opengles2");
        SDL_SetHint(SDL_HINT_RENDER_BATCHING, "1");
        SDL_SetHint(SDL_HINT_RENDER_SCALE_QUALITY, "linear");
        renderer_.reset(SDL_CreateRenderer(window_.get(), -1, SDL_RENDERER_ACCELERATED));
        if (!renderer_) throw std::runtime_error(SDL_GetError());
        for (const Art* art : {&atlas, &backdrop}) {
            SDL_Texture* texture = textures_.emplace_back(SDL_CreateTexture(
                renderer_.get(), SDL_PIXELFORMAT_RGBA32, SDL_TEXTUREACCESS_STATIC, art->side, art->side));
            SDL_UpdateTexture(texture, nullptr, art->rgba.data(), art->side * 4);
            SDL_SetTextureBlendMode(texture, art == &atlas ? SDL_BLENDMODE_BLEND : SDL_BLENDMODE_NONE);
        }
    }

    void draw(int frame) {
        for (const auto& [isBackdrop, from, to, turns] : sprites_)
            SDL_RenderCopyExF(renderer_.get(), textures_[isBackdrop], &from, &to, turns ? frame * 7 : 0,
                              nullptr, SDL_FLIP_NONE);
        // Batched copies wait in SDL's queue until flushed; without this glFinish would have
        // nothing of them to wait for.
        SDL_RenderFlush(renderer_.get());
        glFinish();
    }

private:
    std::unique_ptr<SDL_Window, decltype(&SDL_DestroyWindow)> window_{
        SDL_CreateWindow("", 0, 0, WIDTH, HEIGHT, SDL_WINDOW_OPENGL), SDL_DestroyWindow};
    std::unique_ptr<SDL_Renderer, decltype(&SDL_DestroyRenderer)> renderer_{nullptr, SDL_DestroyRenderer};
    // Plain pointers, as SDL frees a renderer's textures along with the renderer.
    std::vector<SDL_Texture*> textures_;
    std::vector<Sprite> sprites_ = sprites();
};

/// One picture, drawn whole and waited for, in turns by our renderer and by SDL's own.
void frame_against_plain_renderer(benchmark::State& state) {
    const Art backdrop(2048, 255), atlas(2048, 200);
    Ours ours(backdrop, atlas);
    Plain plain(backdrop, atlas);
    std::vector<double> ratios;
    for (int frame = 1; auto _ : state) {
        const double own = workingTime([&] { ours.draw(frame); });
        // The frame number goes up only after the second drawing, so both sides draw the same
        // angles.
        ratios.push_back(own / workingTime([&] { plain.draw(frame++); }));
    }
    std::ranges::sort(ratios);
    // The median, the eleventh of 21, so a few disturbed frames don't count. Below 1 the
    // platform's renderer is the faster.
    state.counters["times"] = ratios[ratios.size() / 2];
}
BENCHMARK(frame_against_plain_renderer)->Iterations(21);

} // namespace
