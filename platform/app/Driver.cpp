#include "platform/app/Driver.h"

#include "platform/app/Survey.h"
#include "platform/core/Mistakes.h"
#include "platform/display/Image.h"
#include "platform/text/Keyboard.h"
#include "platform/text/TextField.h"
#include "platform/text/Utf8.h"

#include <fcntl.h>
#include <poll.h>
#include <unistd.h>

#include <cmath>
#include <iomanip>
#include <iostream>

namespace platform {

namespace {
constexpr double untilSeconds = 30, swipeSeconds = 0.2, tapSeconds = 0.05, betweenTaps = 0.35;
/// How long what was tapped may take to go, and what follows it to come.
constexpr double answerSeconds = 1, quietSeconds = 3, dismissSeconds = 120;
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
    std::string name;
    int file = name == "-" ? 0 : open(name.c_str(), O_RDONLY);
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
        if (level >= Level::Warn) warnings_.push_back(lines_.size() - 1);
    }
    void printLastWarnings() const {
        for (const auto at : std::span(warnings_).last(std::min<std::size_t>(warnings_.size(), 20)))
            std::cerr << "  " << oneLine(lines_[at]) << '\n';
    }
    std::size_t size() const { return lines_.size(); }
    bool hold(std::string_view pattern, std::size_t from = 0) const {
        return std::any_of(lines_.begin() + static_cast<std::ptrdiff_t>(from), lines_.end(),
                           [&](const std::string& line) { return holds(line, pattern); });
    }

private:
    std::vector<std::string> lines_;
    std::vector<std::size_t> warnings_;
};

struct Driver::Command {
    std::string_view name, arguments;
    Running (Driver::*begin)(const std::string& arguments);
};

const std::vector<Driver::Command> Driver::commands = {
    {"wait", "SECONDS", &Driver::wait},
    {"sleep", "SECONDS", &Driver::sleep},
    {"until", "EVENT|STATE|NAME [SECONDS] [by NAME...]", &Driver::until},
    {"tap", "NAME|X,Y [twice]", &Driver::tap},
    {"dismiss", "NAME...", &Driver::dismiss},
    {"swipe", "X,Y X,Y", &Driver::swipe},
    {"type", "TEXT", &Driver::type},
    {"shot", "FILE.png|FILE.jpg", &Driver::shot},
    {"tree", "", &Driver::tree},
    {"log", "PATTERN", &Driver::log},
    {"mistake", "PATTERN", &Driver::mistake},
    {"play", "FILE", &Driver::play},
    {"background", "", &Driver::background},
    {"foreground", "", &Driver::foreground},
    {"quit", "", &Driver::quit},
};

Driver::Driver(Application& application, const std::string& file)
    : application_(application), log_(std::make_shared<Lines>()) {
    play(file);
    addLogTarget(log_);
    Dispatcher::overhear = [this](const Event& event) { notice(event.type()); };
}

Driver::~Driver() {
    removeLogTarget(*log_);
    Dispatcher::overhear = nullptr;
}

bool Driver::busy() { return running_ || scripts_.back()->come(20) || scripts_.back()->ended; }

bool Driver::nextLine() {
    while (!scripts_.back()->come(0)) {
        if (!scripts_.back()->ended || scripts_.size() == 1) return false;
        scripts_.pop_back();
    }
    line_ = std::exchange(scripts_.back()->next, {});
    return true;
}

bool Driver::frame() {
    foundAt_.reset();
    for (const Found& each : found())
        if (each.seen && !each.object->name().empty()) notice(each.object->name());
    if (application_.states)
        for (const auto& state : application_.states()) notice(state);
    try {
        while (true) {
            if (!running_) {
                if (!nextLine()) return !scripts_.back()->ended;
                before_ = std::exchange(now_, {});
                logBefore_ = std::exchange(logNow_, log_->size());
                running_ = begin(line_);
            }
            if (!running_()) return true;
            running_ = nullptr;
            std::cout << std::fixed << std::setprecision(2) << std::setw(8) << Loop::current().now() << "  "
                      << line_ << std::endl;
        }
    } catch (const std::runtime_error& failure) {
        if (scripts_.size() > 1) std::cerr << scripts_.back()->name << ", ";
        std::cerr << "line " << scripts_.back()->number << ": " << line_ << ": " << failure.what()
                  << std::endl;
        log_->printLastWarnings();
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
    for (const auto& [own, command] : application_.commands) {
        if (own == name) return [&command = command, arguments] { return command(arguments), true; };
        usage.append("\n  ").append(own).append(" ...");
    }
    throw Failure("the commands are" + usage);
}

Driver::Running Driver::wait(const std::string& seconds) {
    return [end = Loop::current().now() + number(seconds) - 1e-9] { return Loop::current().now() >= end; };
}

Driver::Running Driver::sleep(const std::string& seconds) {
    Loop::current().standStill(number(seconds));
    return [] { return true; };
}

Driver::Running Driver::until(const std::string& arguments) {
    const auto by = arguments.starts_with("log ") ? arguments.npos : arguments.find(" by ");
    std::string what = arguments.substr(0, by);
    double seconds = untilSeconds;
    if (const auto space = what.rfind(' ');
        space != std::string::npos && what.find_first_not_of("0123456789.", space + 1) == std::string::npos) {
        seconds = number(what.substr(space + 1));
        what.erase(space);
    }
    const auto hasCome = [this, what, seconds, end = Loop::current().now() + seconds](double) {
        if (happened(what)) return true;
        if (Loop::current().now() < end) return false;
        throw Failure("nothing of that name happened or was seen for " + std::to_string(std::lround(seconds))
                      + " seconds");
    };
    return tapAny(by == arguments.npos ? "" : arguments.substr(by + 4), hasCome);
}

Driver::Running Driver::tap(const std::string& arguments) {
    const int times = arguments.ends_with(" twice") ? 2 : 1;
    const std::string what = times == 2 ? arguments.substr(0, arguments.rfind(' ')) : arguments;
    return [this, what, times, touching = Running()]() mutable {
        if (!touching) {
            // Two taps at one place in close succession would be a double tap.
            if (Loop::current().now() - lastTap_ < betweenTaps) return false;
            touching = touch(placeOf(what), times);
        }
        return touching();
    };
}

Driver::Running Driver::touch(Point place, int times) {
    return [this, place, times, down = false]() mutable {
        if (!down) {
            lastTap_ = Loop::current().now();
            application_.touches().down(finger, place);
        } else if (Loop::current().now() - lastTap_ < tapSeconds) {
            return false;
        } else {
            application_.touches().up(finger, place);
            --times;
        }
        down = !down;
        return times == 0;
    };
}

Driver::Running Driver::tapAny(const std::string& names, std::function<bool(double)> isEnough) {
    return [this, names, isEnough, begin = Loop::current().now(), touching = Running()]() mutable {
        if (touching && !touching()) return false;
        touching = nullptr;
        const double now = Loop::current().now();
        if (isEnough(now - std::max(begin, lastTap_))) return true;
        std::istringstream all(now - lastTap_ < answerSeconds ? "" : names);
        for (std::string name; !touching && all >> name;)
            if (const auto place = reachable(name)) (touching = touch(*place, 1))();
        return false;
    };
}

Driver::Running Driver::dismiss(const std::string& names) {
    return tapAny(names, [end = Loop::current().now() + dismissSeconds](double quiet) {
        if (Loop::current().now() > end) throw Failure("they come again and again");
        return quiet >= quietSeconds;
    });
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

Driver::Running Driver::mistake(const std::string& pattern) {
    if (!std::erase_if(mistakes(), [&](const std::string& made) { return holds(made, pattern); }))
        throw Failure("no such mistake was made");
    return [] { return true; };
}

Driver::Running Driver::play(const std::string& file) {
    auto script = std::make_unique<Script>(file);
    if (script->file < 0) throw Failure("can't read the script " + file);
    if (scripts_.size() > 16) throw Failure("scripts play each other without an end");
    scripts_.push_back(std::move(script));
    return [] { return true; };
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
        scripts_.resize(1);
        scripts_.back()->text.clear();
        scripts_.back()->ended = true;
        return true;
    };
}

const std::vector<Found>& Driver::found() const {
    if (std::exchange(foundAt_, DisplayObject::changes()) != DisplayObject::changes())
        found_ = survey(application_.stage());
    return found_;
}

std::optional<Point> Driver::reachable(const std::string& name) {
    const auto all = named(found(), name);
    for (auto found = all.rbegin(); found != all.rend(); ++found)
        if (const auto place = reach(application_.stage(), *found)) return place;
    return std::nullopt;
}

Point Driver::placeOf(const std::string& what) {
    if (const auto place = point(what)) return *place;
    if (const auto place = reachable(what)) return *place;
    const auto all = named(found(), what);
    throw Failure(all.empty() ? "nothing on the stage has that name"
                              : "it can't be touched: it is covered, untouchable or out of sight");
}

void Driver::notice(std::string_view happened) {
    if (!now_.contains(happened)) now_.emplace(happened);
}

bool Driver::happened(const std::string& what) const {
    if (now_.contains(what) || before_.contains(what)) return true;
    if (what.starts_with("log ")) return log_->hold(what.substr(4), logBefore_);
    const auto all = named(found(), what);
    return std::any_of(all.begin(), all.end(), [](const Found& found) { return found.seen; });
}

} // namespace platform
