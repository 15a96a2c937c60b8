#include "platform/app/Driver.h"

#include "platform/app/Survey.h"
#include "platform/display/Image.h"
#include "platform/text/Keyboard.h"
#include "platform/text/TextField.h"

#include <fcntl.h>
#include <poll.h>
#include <unistd.h>

#include <cmath>
#include <iomanip>
#include <iostream>

namespace platform {

namespace {
constexpr double untilSeconds = 30, swipeSeconds = 0.2, tapSeconds = 0.05, betweenTaps = 0.35;
constexpr std::int64_t finger = -2;

/// Tells the person who wrote the script what is wrong.
struct Failure final : std::runtime_error {
    using std::runtime_error::runtime_error;
};

double number(const std::string& text) {
    std::size_t end = 0;
    double value = -1;
    try {
        value = std::stod(text, &end);
    } catch (const std::logic_error&) {
    }
    if (end != text.size() || !(value >= 0)) throw Failure("\"" + text + "\" is no number");
    return value;
}

std::optional<Point> point(const std::string& text) {
    Point result;
    char comma = 0, more = 0;
    std::istringstream in(text);
    if (in >> result.x >> comma >> result.y && comma == ',' && !(in >> more)) return result;
    return std::nullopt;
}

/// Whether the text holds the pattern's parts between its stars, in order.
bool holds(std::string_view text, std::string_view pattern) {
    while (true) {
        const auto star = pattern.find('*');
        const auto found = text.find(pattern.substr(0, star));
        if (found == std::string_view::npos) return false;
        if (star == std::string_view::npos) return true;
        text.remove_prefix(found + star);
        pattern.remove_prefix(star + 1);
    }
}

std::string described(const Found& found) {
    const auto& object = *found.object;
    const std::string type = nameOf(typeid(object));
    std::ostringstream text;
    text << type.substr(type.rfind(':') + 1);
    if (!object.name().empty()) text << " \"" << object.name() << '"';
    text << std::fixed << std::setprecision(0) << "  " << found.place.x << ',' << found.place.y << ' '
         << found.place.width << 'x' << found.place.height;
    if (const auto* image = dynamic_cast<const Image*>(&object);
        image && image->texture().name() != object.name())
        text << "  texture \"" << image->texture().name() << '"';
    if (const auto* field = dynamic_cast<const TextField*>(&object))
        text << "  text \"" << field->text() << '"';
    if (!object.visible()) text << "  invisible";
    if (object.alpha() < 1) text << "  alpha " << std::setprecision(2) << object.alpha();
    if (!object.touchable()) text << "  untouchable";
    return text.str();
}
} // namespace

/// Reads a file's commands as they come.
struct Driver::Script {
    int file;
    int number = 0;
    bool ended = false;
    std::string text = {}, next = {};

    ~Script() {
        if (file > 0) close(file);
    }

    /// Whether the next command is there, or comes in some time.
    bool come(int milliseconds) {
        while (next.empty()) {
            if (const auto end = text.find('\n'); end != std::string::npos || (ended && !text.empty())) {
                next = text.substr(0, end);
                text.erase(0, end == std::string::npos ? end : end + 1);
                ++number;
                next.erase(next.find_last_not_of(" \t\r") + 1);
                next.erase(0, next.find_first_not_of(" \t"));
                if (next.starts_with('#')) next.clear();
                continue;
            }
            pollfd ready{file, POLLIN, 0};
            if (ended || poll(&ready, 1, milliseconds) <= 0) return false;
            char block[4096];
            const auto size = read(file, block, sizeof block);
            ended = size <= 0;
            if (size > 0) text.append(block, static_cast<std::size_t>(size));
        }
        return true;
    }
};

/// Keeps every log line.
class Driver::Lines final : public LogTarget {
public:
    Lines() : LogTarget({"*"}, Level::Debug) {}
    void write(Level level, std::string_view category, std::string_view message) override {
        lines_.push_back(std::string(nameOf(level)).append(" ").append(category).append(" ").append(message));
    }
    std::size_t size() const { return lines_.size(); }
    bool hold(std::string_view pattern, std::size_t from = 0) const {
        return std::any_of(lines_.begin() + static_cast<std::ptrdiff_t>(from), lines_.end(),
                           [&](const std::string& line) { return holds(line, pattern); });
    }

private:
    std::vector<std::string> lines_;
};

struct Driver::Command {
    std::string_view name, arguments;
    Running (Driver::*begin)(const std::string& arguments);
};

const std::vector<Driver::Command> Driver::commands = {
    {"wait", "SECONDS", &Driver::wait},
    {"until", "EVENT|STATE|NAME [SECONDS]", &Driver::until},
    {"tap", "NAME|X,Y", &Driver::tap},
    {"swipe", "X,Y X,Y", &Driver::swipe},
    {"type", "TEXT", &Driver::type},
    {"shot", "FILE.png", &Driver::shot},
    {"tree", "", &Driver::tree},
    {"log", "PATTERN", &Driver::log},
    {"background", "", &Driver::background},
    {"foreground", "", &Driver::foreground},
    {"quit", "", &Driver::quit},
};

Driver::Driver(Application& application, const std::string& file)
    : application_(application),
      script_(new Script{file == "-" ? 0 : open(file.c_str(), O_RDONLY)}),
      log_(std::make_shared<Lines>()) {
    if (script_->file < 0) throw std::runtime_error("can't read the script " + file);
    addLogTarget(log_);
    Dispatcher::overhear = [this](const Event& event) { notice(event.type()); };
}

Driver::~Driver() {
    removeLogTarget(*log_);
    Dispatcher::overhear = nullptr;
}

bool Driver::busy() { return running_ || script_->come(20) || script_->ended; }

bool Driver::frame() {
    for (const auto& found : survey(application_.stage()))
        if (found.seen) notice(found.object->name());
    if (application_.states)
        for (const auto& state : application_.states()) notice(state);
    try {
        while (true) {
            if (!running_) {
                if (!script_->come(0)) return !script_->ended;
                line_ = std::exchange(script_->next, {});
                before_ = std::exchange(now_, {});
                logBefore_ = std::exchange(logNow_, log_->size());
                running_ = begin(line_);
            }
            if (!running_()) return true;
            running_ = nullptr;
            std::cout << std::fixed << std::setprecision(2) << std::setw(8) << Loop::current().now() << "  "
                      << line_ << std::endl;
        }
    } catch (const Failure& failure) {
        std::cerr << "line " << script_->number << ": " << line_ << ": " << failure.what() << std::endl;
        application_.quit(1);
        return false;
    }
}

Driver::Running Driver::begin(const std::string& line) {
    const std::string name = line.substr(0, line.find(' '));
    const std::string arguments = name.size() < line.size() ? line.substr(name.size() + 1) : "";
    std::string usage;
    for (const auto& command : commands) {
        if (command.name == name && command.arguments.empty() == arguments.empty())
            return (this->*command.begin)(arguments);
        usage.append("\n  ").append(command.name).append(" ").append(command.arguments);
    }
    throw Failure("the commands are" + usage);
}

Driver::Running Driver::wait(const std::string& seconds) {
    return [end = Loop::current().now() + number(seconds) - 1e-9] { return Loop::current().now() >= end; };
}

Driver::Running Driver::until(const std::string& arguments) {
    std::string what = arguments;
    double seconds = untilSeconds;
    if (const auto space = what.rfind(' ');
        space != std::string::npos && what.find_first_not_of("0123456789.", space + 1) == std::string::npos) {
        seconds = number(what.substr(space + 1));
        what.erase(space);
    }
    return [this, what, seconds, end = Loop::current().now() + seconds] {
        if (happened(what)) return true;
        if (Loop::current().now() < end) return false;
        throw Failure("nothing of that name happened or was seen for " + std::to_string(std::lround(seconds))
                      + " seconds");
    };
}

Driver::Running Driver::tap(const std::string& what) {
    return [this, what, place = std::optional<Point>()]() mutable {
        const double since = Loop::current().now() - lastTap_;
        if (!place) {
            // Two taps at one place in close succession would be a double tap.
            if (since < betweenTaps) return false;
            place = placeOf(what);
            lastTap_ = Loop::current().now();
            application_.touches().down(finger, *place);
            return false;
        }
        if (since < tapSeconds) return false;
        application_.touches().up(finger, *place);
        return true;
    };
}

Driver::Running Driver::swipe(const std::string& places) {
    const auto space = places.find(' ');
    const auto from = point(places.substr(0, space));
    const auto to = space == std::string::npos ? std::nullopt : point(places.substr(space + 1));
    if (!from || !to) throw Failure("a swipe needs two places");
    return [this, from = *from, to = *to, begin = Loop::current().now(), down = false]() mutable {
        auto& touches = application_.touches();
        if (!std::exchange(down, true)) {
            touches.down(finger, from);
            return false;
        }
        const double part = std::min(1.0, (Loop::current().now() - begin) / swipeSeconds);
        touches.move(finger, {from.x + part * (to.x - from.x), from.y + part * (to.y - from.y)});
        if (part < 1) return false;
        touches.up(finger, to);
        return true;
    };
}

Driver::Running Driver::type(const std::string& text) {
    return [text] {
        // \n presses Enter.
        for (std::size_t at = 0; at < text.size();) {
            const auto enter = std::min(text.find("\\n", at), text.size());
            auto& keyboard = Keyboard::get();
            if (enter > at && !keyboard.type(text.substr(at, enter - at)))
                throw Failure("nothing on the stage takes text now");
            if (enter < text.size()) keyboard.press(Key::Enter);
            at = enter + 2;
        }
        return true;
    };
}

Driver::Running Driver::shot(const std::string& file) {
    return [this, file] {
        if (!application_.savePicture(file)) throw Failure("the picture can't be written");
        return true;
    };
}

Driver::Running Driver::tree(const std::string&) {
    return [this] {
        for (const auto& found : survey(application_.stage(), true))
            std::cout << std::string(static_cast<std::size_t>(found.depth) * 2, ' ') << described(found)
                      << '\n';
        return true;
    };
}

Driver::Running Driver::log(const std::string& pattern) {
    return [this, pattern] {
        if (!log_->hold(pattern)) throw Failure("no log line so far holds that");
        return true;
    };
}

Driver::Running Driver::background(const std::string&) {
    return [this] {
        Loop::guarded([&] { application_.active = false; });
        return true;
    };
}

Driver::Running Driver::foreground(const std::string&) {
    return [this] {
        Loop::guarded([&] { application_.active = true; });
        return true;
    };
}

Driver::Running Driver::quit(const std::string&) {
    return [this] {
        application_.quit();
        script_->text.clear();
        script_->ended = true;
        return true;
    };
}

Point Driver::placeOf(const std::string& what) {
    if (const auto place = point(what)) return *place;
    const auto all = named(survey(application_.stage()), what);
    for (auto found = all.rbegin(); found != all.rend(); ++found)
        if (const auto place = reach(application_.stage(), *found)) return *place;
    throw Failure(all.empty() ? "nothing on the stage has that name"
                              : "it can't be touched: it is covered, untouchable or out of sight");
}

void Driver::notice(std::string_view happened) {
    if (!now_.contains(happened)) now_.emplace(happened);
}

bool Driver::happened(const std::string& what) const {
    if (now_.contains(what) || before_.contains(what)) return true;
    if (what.starts_with("log ")) return log_->hold(what.substr(4), logBefore_);
    const auto all = named(survey(application_.stage()), what);
    return std::any_of(all.begin(), all.end(), [](const Found& found) { return found.seen; });
}

} // namespace platform
