#pragma once

#include "platform/app/Window.h"
#include "platform/display/Renderer.h"
#include "platform/touch/Touches.h"

#include <map>
#include <optional>

namespace platform {

class Driver;
class LogTarget;

/// The running program: its window, loop and stage. Build it first, fill the stage, then run().
class Application {
public:
    explicit Application(Options options, const std::string& title = "", const std::string& icon = "");
    ~Application();
    Application(const Application&) = delete;

    const Options& options() const { return options_; }
    Stage& stage() { return *stage_; }
    Touches& touches() { return touches_; }

    /// False in the background. Drawing stops there; clock, network and motion go on.
    Observable<bool> active{true};
    /// Names the states that the game is in, for scripts that wait for one.
    std::function<std::vector<std::string>()> states;
    /// Further commands for scripts, by their names. One that throws fails the script.
    std::map<std::string, std::function<void(const std::string& arguments)>> commands;

    /// Runs until quit() and gives the program's exit status. A script or a gallery scene fails by any
    /// mistake that was noted on its way.
    int run();
    void quit(int status = 0);

    /// Shows a web page outside the program. False for anything but http, https and mailto links.
    bool openLink(const std::string& url) const;
    /// Draws the stage as it is now, and waits until that is done.
    void drawNow();
    /// Draws the stage as it is now into a PNG or JPEG file. False if the file can't be written.
    bool savePicture(const std::string& path);
    /// Seconds on the loop's clock, which goes on between two frames here.
    double now() const;

private:
    void draw();
    void render();

    Options options_;
    std::shared_ptr<LogTarget> console_;
    Loop loop_;
    Window window_;
    std::optional<Renderer> renderer_;
    std::shared_ptr<Stage> stage_;
    Touches touches_;
    std::unique_ptr<Driver> driver_;
    std::optional<int> status_;
    double stepped_ = 0, drawn_ = 0;
};

} // namespace platform
