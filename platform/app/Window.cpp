#include "platform/app/Window.h"

#include "platform/app/Application.h"
#include "platform/display/Renderer.h"
#include "platform/text/Keyboard.h"

#include <SDL.h>
#include <SDL_image.h>

#include <stdexcept>

namespace platform {

namespace {
void need(bool given) {
    if (!given) throw std::runtime_error(std::string("no window: ") + SDL_GetError());
}

constexpr std::int64_t mouse = -1;
/// What a window's title and edges take of the screen at most. They can't be measured before it shows.
constexpr int frame = 48;

struct KeyRow {
    SDL_Keycode code;
    Key key;
};
constexpr KeyRow keys[] = {
    {SDLK_RETURN, Key::Enter},  {SDLK_KP_ENTER, Key::Enter}, {SDLK_BACKSPACE, Key::Backspace},
    {SDLK_DELETE, Key::Delete}, {SDLK_LEFT, Key::Left},      {SDLK_RIGHT, Key::Right},
    {SDLK_HOME, Key::Home},     {SDLK_END, Key::End},
};

void press(const SDL_KeyboardEvent& event) {
    const auto code = event.keysym.sym;
    if (code == SDLK_ESCAPE) {
        Keyboard::get().open = false;
    } else if (code == SDLK_a && event.keysym.mod & KMOD_CTRL) {
        Keyboard::get().press(Key::SelectAll);
    } else if (code == SDLK_v && event.keysym.mod & KMOD_CTRL) {
        const std::unique_ptr<char, decltype(&SDL_free)> text(SDL_GetClipboardText(), &SDL_free);
        if (text) Keyboard::get().type(text.get());
    } else {
        for (const auto& row : keys)
            if (row.code == code) Keyboard::get().press(row.key);
    }
}
} // namespace

struct Window::Parts {
    std::unique_ptr<SDL_Window, decltype(&SDL_DestroyWindow)> window{nullptr, &SDL_DestroyWindow};
    std::unique_ptr<void, decltype(&SDL_GL_DeleteContext)> context{nullptr, &SDL_GL_DeleteContext};
    bool typing = false;
    /// The frame that the window shows, or 0 when the system may have lost it.
    std::uint64_t shown = 0;
};

Window::Window(const Options& options, const std::string& title, const std::string& icon)
    : parts_(std::make_unique<Parts>()),
      width_(options.width),
      height_(options.height),
      fullScreen_(options.fullScreen) {
    if (options.offscreen) SDL_SetHintWithPriority(SDL_HINT_VIDEODRIVER, "offscreen", SDL_HINT_OVERRIDE);
    SDL_SetHint(SDL_HINT_TOUCH_MOUSE_EVENTS, "0");
    SDL_SetHint(SDL_HINT_MOUSE_TOUCH_EVENTS, "0");
    SDL_SetHint(SDL_HINT_VIDEO_ALLOW_SCREENSAVER, "1");
    SDL_setenv("SDL_VIDEO_X11_WMCLASS", title.c_str(), 0); // by which a task bar knows it, also on Wayland
    need(SDL_Init(SDL_INIT_VIDEO) == 0);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_PROFILE_MASK, SDL_GL_CONTEXT_PROFILE_ES);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_MAJOR_VERSION, 3);
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_MINOR_VERSION, 0);
    // A driver that had to start anew says so only to those who ask.
    SDL_GL_SetAttribute(SDL_GL_CONTEXT_RESET_NOTIFICATION, SDL_GL_CONTEXT_RESET_LOSE_CONTEXT);
    // Held for good: graphics drivers don't survive being unloaded and loaded again.
    static const bool library = SDL_GL_LoadLibrary(nullptr) == 0;
    need(library);
    auto flags = SDL_WINDOW_OPENGL | SDL_WINDOW_RESIZABLE | SDL_WINDOW_ALLOW_HIGHDPI
                 | (options.fullScreen ? SDL_WINDOW_FULLSCREEN_DESKTOP : 0);
    SDL_FlushEvent(SDL_WINDOWEVENT); // of a window before this one
    // What nobody sees may be small: the stage is drawn in its own size first.
    int width = options.offscreen ? 16 : width_, height = options.offscreen ? 16 : height_;
    // A window that the screen has no room for gets all of it, and still fits when it's made smaller again.
    if (SDL_Rect usable; SDL_GetDisplayUsableBounds(0, &usable) == 0
                         && (width + frame > usable.w || height + frame > usable.h)) {
        flags |= SDL_WINDOW_MAXIMIZED;
        width = std::min(width, usable.w - frame), height = std::min(height, usable.h - frame);
    }
    parts_->window.reset(SDL_CreateWindow(title.c_str(), SDL_WINDOWPOS_CENTERED, SDL_WINDOWPOS_CENTERED,
                                          width, height, static_cast<Uint32>(flags)));
    need(parts_->window != nullptr);
    const std::unique_ptr<SDL_Surface, decltype(&SDL_FreeSurface)> picture(IMG_Load(icon.c_str()),
                                                                           &SDL_FreeSurface);
    if (picture) SDL_SetWindowIcon(parts_->window.get(), picture.get());
    makeContext();
}

Window::~Window() = default;

void Window::makeContext() {
    parts_->context.reset();
    parts_->context.reset(SDL_GL_CreateContext(parts_->window.get()));
    need(parts_->context != nullptr);
    // Frames are paced by the clock; waiting for the screen too would stop the game in a hidden window.
    SDL_GL_SetSwapInterval(0);
    parts_->shown = 0;
}

Point Window::toStage(double x, double y) const {
    int width = 1, height = 1;
    SDL_GetWindowSize(parts_->window.get(), &width, &height);
    const double scale = std::min(static_cast<double>(width) / width_, static_cast<double>(height) / height_);
    return {(x - (width - width_ * scale) / 2) / scale, (y - (height - height_ * scale) / 2) / scale};
}

void Window::takeIn(Application& application) {
    if (const bool wanted = Keyboard::get().open; wanted != parts_->typing) {
        parts_->typing = wanted;
        wanted ? SDL_StartTextInput() : SDL_StopTextInput();
    }
    Touches& touches = application.touches();
    const double time = application.now();
    const auto setActive = [&](bool active) { Loop::guarded([&] { application.active = active; }); };
    const auto fingerPlace = [&](const SDL_TouchFingerEvent& finger) {
        int width = 1, height = 1;
        SDL_GetWindowSize(parts_->window.get(), &width, &height);
        return toStage(finger.x * width, finger.y * height);
    };
    for (SDL_Event event; SDL_PollEvent(&event);) {
        switch (event.type) {
        case SDL_QUIT:
            application.quit();
            break;
        case SDL_MOUSEBUTTONDOWN:
            if (event.button.button == SDL_BUTTON_LEFT)
                touches.down(mouse, toStage(event.button.x, event.button.y), time);
            break;
        case SDL_MOUSEMOTION:
            if (event.motion.state & SDL_BUTTON_LMASK)
                touches.move(mouse, toStage(event.motion.x, event.motion.y), time);
            else
                touches.hover(toStage(event.motion.x, event.motion.y), time);
            break;
        case SDL_MOUSEBUTTONUP:
            if (event.button.button == SDL_BUTTON_LEFT)
                touches.up(mouse, toStage(event.button.x, event.button.y), time);
            break;
        case SDL_MOUSEWHEEL:
            touches.wheel(toStage(event.wheel.mouseX, event.wheel.mouseY),
                          {event.wheel.preciseX, event.wheel.preciseY});
            break;
        case SDL_FINGERDOWN:
            touches.down(event.tfinger.fingerId, fingerPlace(event.tfinger), time);
            break;
        case SDL_FINGERMOTION:
            touches.move(event.tfinger.fingerId, fingerPlace(event.tfinger), time);
            break;
        case SDL_FINGERUP:
            touches.up(event.tfinger.fingerId, fingerPlace(event.tfinger), time);
            break;
        case SDL_TEXTINPUT:
            Loop::guarded([&] { Keyboard::get().type(event.text.text); });
            break;
        case SDL_KEYDOWN:
            if (event.key.keysym.sym == SDLK_F11 && !event.key.repeat)
                SDL_SetWindowFullscreen(parts_->window.get(),
                                        (fullScreen_ = !fullScreen_) ? SDL_WINDOW_FULLSCREEN_DESKTOP : 0);
            Loop::guarded([&] { press(event.key); });
            break;
        case SDL_APP_DIDENTERBACKGROUND:
            setActive(false);
            break;
        case SDL_APP_WILLENTERFOREGROUND:
            setActive(true);
            break;
        case SDL_WINDOWEVENT:
            parts_->shown = 0;
            if (event.window.event == SDL_WINDOWEVENT_MINIMIZED
                || event.window.event == SDL_WINDOWEVENT_HIDDEN)
                setActive(false);
            if (event.window.event == SDL_WINDOWEVENT_RESTORED || event.window.event == SDL_WINDOWEVENT_SHOWN)
                setActive(true);
            break;
        }
    }
}

void Window::show(const Renderer& renderer) {
    if (std::exchange(parts_->shown, renderer.frames()) == renderer.frames()) return;
    int width = 1, height = 1;
    SDL_GL_GetDrawableSize(parts_->window.get(), &width, &height);
    renderer.present(width, height);
    SDL_GL_SwapWindow(parts_->window.get());
}

} // namespace platform
