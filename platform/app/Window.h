#pragma once

#include "platform/app/Options.h"
#include "platform/display/Geometry.h"

#include <memory>

namespace platform {

class Application;
class Renderer;

/// The system's window, or a hidden one, with the OpenGL ES context that everything is drawn with. The stage
/// is shown in it as large as fits.
class Window {
public:
    /// Throws std::runtime_error when the system gives no window or no context. The icon is a picture's file.
    Window(const Options& options, const std::string& title, const std::string& icon);
    ~Window();

    /// Brings what the player has done to the application.
    void takeIn(Application& application);
    void show(const Renderer& renderer);
    /// Makes the context, instead of the one that the system took.
    void makeContext();

private:
    Point toStage(double x, double y) const;

    struct Parts;
    std::unique_ptr<Parts> parts_;
    int width_, height_;
    bool fullScreen_;
};

} // namespace platform
