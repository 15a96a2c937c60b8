#pragma once

#include "platform/app/Application.h"
#include "platform/app/Survey.h"
#include "platform/core/Log.h"

#include <set>

namespace platform {

/// Plays the program by a script, one command a line, through the same touches that a finger makes. It says
/// when each command is done; the first that fails ends the program. docs/running.md lists the commands.
class Driver {
public:
    /// Reads the script from a file, or from standard input if the name is "-". Throws std::runtime_error
    /// when there is no such file.
    Driver(Application& application, const std::string& file);
    ~Driver();

    /// Whether there is something to do, or comes in a moment. A fast clock waits for it.
    bool busy();
    /// Goes on after each frame. False when the script is over.
    bool frame();

private:
    /// A command that has begun: called at once and after each further frame until it says that it is done.
    using Running = std::function<bool()>;
    struct Command;
    static const std::vector<Command> commands;
    struct Script;
    class Lines;

    bool nextLine();
    Running begin(const std::string& line);
    Running wait(const std::string& seconds);
    Running sleep(const std::string& seconds);
    Running until(const std::string& what);
    Running tap(const std::string& what);
    Running dismiss(const std::string& names);
    Running swipe(const std::string& places);
    Running type(const std::string& text);
    Running shot(const std::string& file);
    Running tree(const std::string&);
    Running log(const std::string& pattern);
    Running mistake(const std::string& pattern);
    Running play(const std::string& file);
    Running background(const std::string&);
    Running foreground(const std::string&);
    Running quit(const std::string&);

    /// Puts the finger down and takes it up again, some times.
    Running touch(Point place, int times);
    /// Taps one of some objects whenever a finger can reach it, until that has gone on for long enough. The
    /// function is told the seconds since the last tap.
    Running tapAny(const std::string& names, std::function<bool(double quiet)> isEnough);
    /// What is on the stage. It is looked at once a frame, and again if it has changed.
    const std::vector<Found>& found() const;
    std::optional<Point> reachable(const std::string& name);
    Point placeOf(const std::string& what);
    void notice(std::string_view happened);
    bool happened(const std::string& what) const;

    Application& application_;
    /// The last one is read; each before it plays the next.
    std::vector<std::unique_ptr<Script>> scripts_;
    std::shared_ptr<Lines> log_;
    std::string line_;
    Running running_;
    /// What was heard and seen since this command began, and while the one before ran.
    std::set<std::string, std::less<>> now_, before_;
    std::size_t logNow_ = 0, logBefore_ = 0;
    mutable std::vector<Found> found_;
    mutable std::optional<std::uint64_t> foundAt_;
    double lastTap_ = -1;
};

} // namespace platform
