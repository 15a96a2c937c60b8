/*
 * Turns log messages into POST requests. RemoteLoggingTarget drops excluded categories, adds the
 * shared parameters and, for serious levels, a stack trace, and gives the text to a LogSender. One
 * kind of sender posts each message at once, the other gathers them and posts them together as
 * JSON. The answers are ignored, so a failed request loses its messages without a sign.
 */
#include "src/logging/RemoteLogging.h"

#include "platform/core/Loop.h"
#include "platform/core/StackTrace.h"
#include "platform/data/Json.h"

#include <stdexcept>

namespace bingo {

namespace {
using platform::Json;
using platform::Level;
using platform::stackTrace;

std::string_view serverNameOf(Level level) {
    return level == Level::Warn ? "warning" : level == Level::Fatal ? "critical" : nameOf(level);
}

/// Words begin with a letter, and go on with letters, digits, "_" and "-".
int wordsIn(std::string_view text) {
    int count = 0;
    bool inside = false;
    // Unsigned, because std::isalpha and std::isalnum are undefined for negative values, which a
    // plain char may have.
    for (const unsigned char letter : text) {
        const bool goesOn = std::isalnum(letter) || letter == '_' || letter == '-';
        if (!inside && std::isalpha(letter)) ++count;
        inside = inside ? goesOn : std::isalpha(letter);
    }
    return count;
}

void post(platform::Http& http, const std::string& url, const std::string& body) {
    http.send({.url = url, .method = "POST", .body = body, .contentType = "text/plain"},
              [](const platform::HttpAnswer&) {});
}
} // namespace

void LoggingParams::addParameter(const std::string& name, const std::string& value) {
    // An empty name counts 0 words and "user id" counts 2, so both throw. A known name just has
    // its value replaced.
    if (wordsIn(name) != 1) throw std::logic_error("Parameter name is invalid: " + name);
    values_[name] = value;
    print();
}

void LoggingParams::removeParameter(const std::string& name) {
    if (!values_.erase(name)) throw std::logic_error("There is no parameter " + name);
    print();
}

// The text is rebuilt at each change, not at each message, in the form a="1" b="2".
void LoggingParams::print() {
    text_.clear();
    for (const auto& [name, value] : values_)
        text_.append(text_.empty() ? "" : " ").append(name).append("=\"").append(value).append("\"");
}

LogSender sendToURL(platform::Http& http, std::string url) {
    return [&http, url](std::string_view level, std::string_view category, const std::string& body) {
        // The url must bring its own final slash: "logs/" with category "shop" and level "warning"
        // gives "logs/shop/warning".
        post(http, url + std::string(category) + "/" + std::string(level), body);
    };
}

LogSender sendToURLInBatches(platform::Http& http, std::string url, double seconds) {
    // Shared by the timer's callback and the returned sender, and so kept alive by either. http is
    // held by reference and must outlive both.
    const auto lines = std::make_shared<Json::List>();
    const auto send = [&http, url, lines] {
        Json all;
        all.member("logs") = std::exchange(*lines, {});
        post(http, url, all.print());
    };
    const std::shared_ptr<platform::Timer> timer = platform::Loop::current().timer(seconds, 1, send);
    timer->stop();
    return [lines, timer](std::string_view level, std::string_view category, const std::string& body) {
        // The first line of a batch starts the clock, and later ones don't delay it. Sending
        // empties the list, so the next line starts a new batch.
        if (lines->empty()) timer->reset(), timer->start();
        Json& line = lines->emplace_back();
        line.member("log_level") = level;
        line.member("logger_name") = category;
        line.member("body") = body;
    };
}

RemoteLoggingTarget::RemoteLoggingTarget(LogSender sender, Level level)
    : LogTarget({"*"}, level), sender_(std::move(sender)), level_(level) {}

void RemoteLoggingTarget::write(Level level, std::string_view category, std::string_view message) {
    for (const auto& excluded : exclusions)
        if (category.find(excluded) != std::string_view::npos) return;
    std::string body(message);
    body.append(" ").append(loggingParams.formatToString());
    if (level >= Level::Warn) body.append(" ").append(stackTrace());
    sender_(serverNameOf(level), category, body);
}

} // namespace bingo
