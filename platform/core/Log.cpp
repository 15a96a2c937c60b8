/*
 * Hands each log line to the targets that want its level and category. A logger first asks whether
 * any target takes the line, and only then are the arguments printed, put into the text and
 * written. All loggers share one list of targets, which has no lock.
 */
#include "platform/core/Log.h"

#include <cxxabi.h>

#include <algorithm>

namespace platform {

namespace {
// Made at the first call, so it is there even for code that runs before main.
std::vector<std::shared_ptr<LogTarget>>& targets() {
    static std::vector<std::shared_ptr<LogTarget>> all;
    return all;
}
} // namespace

std::string_view nameOf(Level level) {
    // The order must be that of Level, whose value is the index.
    static constexpr std::string_view names[] = {"debug", "info", "warn", "error", "fatal", "off"};
    return names[static_cast<int>(level)];
}

std::string nameOf(const std::type_info& type) {
    // The demangled name comes from malloc, hence free. If demangling fails, the raw name is
    // given.
    const std::unique_ptr<char, decltype(&std::free)> name(
        abi::__cxa_demangle(type.name(), nullptr, nullptr, nullptr), &std::free);
    return name ? name.get() : type.name();
}

LogTarget::LogTarget(std::vector<std::string> filters, Level threshold)
    : threshold(threshold), filters_(std::move(filters)) {}

bool LogTarget::takes(std::string_view category) const {
    return std::any_of(filters_.begin(), filters_.end(), [&](const std::string& filter) {
        const auto star = filter.find('*');
        if (star == std::string::npos) return filter == category;
        // Leaves out the star and the character before it: "com.game.*" has its star at 9, so the
        // first 8 characters, "com.game", must begin the category. A lone "*" leaves an empty
        // prefix, which fits everything.
        return category.starts_with(std::string_view(filter).substr(0, star == 0 ? 0 : star - 1));
    });
}

bool Logger::taken(Level level) const {
    return std::any_of(targets().begin(), targets().end(), [&](const auto& target) {
        return level >= target->threshold && target->takes(category_);
    });
}

void Logger::write(Level level, std::string_view text, std::initializer_list<std::string> args) const {
    const std::string message = withArguments(text, args);
    // A copy, so that a target may add or remove targets while it writes.
    const auto now = targets();
    for (const auto& target : now)
        if (level >= target->threshold && target->takes(category_)) target->write(level, category_, message);
}

void addLogTarget(std::shared_ptr<LogTarget> target) {
    if (std::find(targets().begin(), targets().end(), target) == targets().end())
        targets().push_back(std::move(target));
}

void removeLogTarget(const LogTarget& target) {
    std::erase_if(targets(), [&](const auto& held) { return held.get() == &target; });
}

std::string withArguments(std::string_view text, const std::vector<std::string>& args) {
    std::string result(text);
    for (std::size_t i = 0; i < args.size(); ++i) {
        const std::string place = "{" + std::to_string(i) + "}";
        // The search goes on behind the inserted text; otherwise an argument "{0}" would be found
        // again for ever.
        for (auto at = result.find(place); at != std::string::npos;
             at = result.find(place, at + args[i].size()))
            result.replace(at, place.size(), args[i]);
    }
    return result;
}

} // namespace platform
