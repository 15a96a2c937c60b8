#pragma once

#include "platform/core/Log.h"
#include "platform/net/Http.h"

#include <functional>
#include <map>

namespace bingo {

/// Facts about the player and the device that go with every line to the servers.
class LoggingParams {
public:
    /// Sets or replaces one. A name is one word that begins with a letter.
    void addParameter(const std::string& name, const std::string& value);
    void removeParameter(const std::string& name);
    /// name="value" name="value"
    const std::string& formatToString() const { return text_; }

private:
    void print();

    std::map<std::string, std::string> values_;
    std::string text_;
};

/// Takes a line to the servers, and never tells whether it arrived.
using LogSender =
    std::function<void(std::string_view level, std::string_view category, const std::string& body)>;
/// Each line at once, under its category and level.
LogSender sendToURL(platform::Http& http, std::string url);
/// All lines of some seconds together.
LogSender sendToURLInBatches(platform::Http& http, std::string url, double seconds = 2);

/// Sends lines to the servers, with the facts behind them; from warnings up also with the call stack.
class RemoteLoggingTarget final : public platform::LogTarget {
public:
    RemoteLoggingTarget(LogSender sender, platform::Level level);
    void write(platform::Level level, std::string_view category, std::string_view message) override;
    /// Off, it takes nothing.
    void enable(bool on) { threshold = on ? level_ : platform::Level::Off; }

    LoggingParams loggingParams;
    /// Lines of categories that hold one of these stay here: the platform's tell of folders on the device.
    std::vector<std::string> exclusions = {"platform::"};

private:
    const LogSender sender_;
    const platform::Level level_;
};

} // namespace bingo
