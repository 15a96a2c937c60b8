#pragma once

#include <memory>
#include <sstream>
#include <string>
#include <string_view>
#include <typeinfo>
#include <vector>

namespace platform {

enum class Level { Debug, Info, Warn, Error, Fatal, Off };

std::string_view nameOf(Level level);
/// A class as the source names it, with its namespace.
std::string nameOf(const std::type_info& type);

/// Where log lines go. It gets the lines of every category that one of its filters matches ("*" for all,
/// "com.game.*" for a prefix) and whose level reaches its threshold.
class LogTarget {
public:
    LogTarget(std::vector<std::string> filters, Level threshold);
    virtual ~LogTarget() = default;
    virtual void write(Level level, std::string_view category, std::string_view message) = 0;

    bool takes(std::string_view category) const;
    Level threshold;

private:
    std::vector<std::string> filters_;
};

/// The lines of one category. A line nobody takes is never put together.
class Logger {
public:
    explicit Logger(std::string category) : category_(std::move(category)) {}
    const std::string& category() const { return category_; }

    template <class... Args> void debug(std::string_view text, const Args&... args) const {
        log(Level::Debug, text, args...);
    }
    template <class... Args> void info(std::string_view text, const Args&... args) const {
        log(Level::Info, text, args...);
    }
    template <class... Args> void warn(std::string_view text, const Args&... args) const {
        log(Level::Warn, text, args...);
    }
    template <class... Args> void error(std::string_view text, const Args&... args) const {
        log(Level::Error, text, args...);
    }
    template <class... Args> void fatal(std::string_view text, const Args&... args) const {
        log(Level::Fatal, text, args...);
    }
    template <class... Args> void log(Level level, std::string_view text, const Args&... args) const {
        if (taken(level)) write(level, text, {print(args)...});
    }

private:
    template <class T> static std::string print(const T& value) {
        std::ostringstream out;
        out << std::boolalpha << value;
        return out.str();
    }
    bool taken(Level level) const;
    void write(Level level, std::string_view text, std::initializer_list<std::string> args) const;

    std::string category_;
};

void addLogTarget(std::shared_ptr<LogTarget> target);
void removeLogTarget(const LogTarget& target);

/// Puts each argument in the place of its number: "{0}", "{1}"… Numbers without an argument stay.
std::string withArguments(std::string_view text, const std::vector<std::string>& args);

} // namespace platform
