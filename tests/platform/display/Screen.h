/*
 * Renders a stage off screen and hands back its pixels, so that tests can check what was drawn by
 * colour. A test fills the public stage; at() and pixels() then draw it afresh before they read,
 * so they show changes made since the last look. The screens share one OpenGL context, made on
 * first use.
 */
#pragma once

#include "platform/display/Renderer.h"
#include "platform/display/Stage.h"

#include <SDL.h>

#include <stdexcept>

namespace platform {

/// A drawn stage without a window, whose pixels a test can look at.
class Screen {
public:
    Screen(int width, int height, Renderer::Graphics graphics = Renderer::Graphics::Software)
        : width_(width),
          context_(context()),
          renderer_(width, height, graphics),
          stage(make<Stage>(width, height)) {}

    /// 0xRRGGBB of a pixel, after drawing.
    std::uint32_t at(int x, int y) {
        draw();
        // Four bytes a pixel, row after row: with width 10, pixel (3, 2) starts at byte (2 * 10 +
        // 3) * 4 = 92.
        const auto* pixel = &pixels_[static_cast<std::size_t>(y * width_ + x) * 4];
        return static_cast<std::uint32_t>(pixel[0] << 16 | pixel[1] << 8 | pixel[2]);
    }
    const std::vector<std::uint8_t>& pixels() {
        draw();
        return pixels_;
    }
    void draw() {
        renderer_.render(*stage);
        pixels_ = renderer_.readPixels();
    }

private:
    /// One for the whole program.
    static SDL_GLContext context() {
        static SDL_GLContext made = [] {
            SDL_SetHint(SDL_HINT_VIDEODRIVER, "offscreen");
            if (SDL_Init(SDL_INIT_VIDEO) != 0) throw std::runtime_error(SDL_GetError());
            SDL_GL_SetAttribute(SDL_GL_CONTEXT_PROFILE_MASK, SDL_GL_CONTEXT_PROFILE_ES);
            SDL_GL_SetAttribute(SDL_GL_CONTEXT_MAJOR_VERSION, 3);
            SDL_Window* window = SDL_CreateWindow("", 0, 0, 64, 64, SDL_WINDOW_OPENGL);
            SDL_GLContext context = window ? SDL_GL_CreateContext(window) : nullptr;
            if (!context) throw std::runtime_error(SDL_GetError());
            return context;
        }();
        return made;
    }

    int width_;
    // Stays declared before renderer_, because members are built in this order and the renderer
    // comes after the context.
    SDL_GLContext context_;
    Renderer renderer_;
    std::vector<std::uint8_t> pixels_;

public:
    const std::shared_ptr<Stage> stage;
};

} // namespace platform
