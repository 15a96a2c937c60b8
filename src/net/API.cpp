/*
 * Turns a verb, a path and fields into a request, sends it, and hands its one answer to whoever
 * waits on the Call. API::locate() builds the request, the public send() signs it and makes the
 * Call, and the private one repeats it on server faults before it settles the Call. Answer and
 * asker may come in either order, since the Call keeps whichever is first.
 */
#include "src/net/API.h"

#include "platform/core/Log.h"

#include <stdexcept>

namespace bingo {

namespace {

/// What else than letters and digits a value may put into a path: a reward link's id may begin with a slash.
constexpr std::string_view MARKS = "-._~/";

bool isWhole(const std::string& address) {
    return address.starts_with("http://") || address.starts_with("https://");
}

/// With one slash between the parts of the path, and none at its end.
std::string tidied(const std::string& url) {
    const auto host = url.find("://");
    std::string tidy = url.substr(0, host == url.npos ? 0 : host + 3);
    const std::size_t scheme = tidy.size();
    for (const char letter : url.substr(scheme))
        if (letter != '/' || tidy.size() == scheme || tidy.back() != '/') tidy += letter;
    if (tidy.size() > scheme && tidy.back() == '/') tidy.pop_back();
    return tidy;
}

} // namespace

// The error text is what sends then() to its failure handler, for the status is still a good one.
void Call::reportUnreadable(HttpAnswer& answer) {
    static const platform::Logger logger("com.varno.bingo.net::Call");
    answer.error = "The answer can't be read";
    logger.warn("{0}: {1} bytes that are no JSON", answer.error, answer.body.size());
}

void Call::await(platform::Owner& owner, std::function<void(const HttpAnswer&)> told) {
    if (std::exchange(asked_, true)) throw std::logic_error("somebody waits for this call already");
    told_ = std::move(told);
    owner.keep(shared_from_this());
    // An answer that settle() kept is told from a later turn, so no handler runs inside await().
    // It has to leave early_ first, or settle() would return at once.
    if (early_)
        owner.after(0, [self = shared_from_this()] { self->settle(*std::exchange(self->early_, {})); });
}

void Call::settle(const HttpAnswer& answer) {
    // A second answer is dropped: by this line before anybody has asked, by over_ afterwards.
    if (early_) return;
    if (!asked_)
        early_ = answer;
    else if (!std::exchange(over_, true))
        std::exchange(told_, {})(answer);
}

HttpRequest API::locate(const std::string& verb, std::string path, const HttpFields& fields) const {
    HttpRequest request{.method = verb};
    for (const auto& [name, value] : fields) {
        const std::string place = "[" + name + "]";
        const auto at = path.find(place);
        if (at == path.npos)
            request.form.emplace_back(name, value);
        else // a whole address stays as it is
            path.replace(at, place.size(), path == place ? value : platform::percentEncoded(value, MARKS));
    }
    request.url = path.empty() || isWhole(path) ? path : tidied(baseURL + "/" + path);

    if (verb == "GET") return request;
    if (verb != "POST") { // what networks on the way may not let through
        if (verb != "PUT" && verb != "DELETE") throw std::logic_error("Unsupported HTTP method: " + verb);
        request.method = "POST";
        request.headers.emplace_back("X-HTTP-Method-Override", verb);
        request.form.emplace_back("_method", verb == "PUT" ? "put" : "delete");
    }
    if (request.form.empty()) request.form.emplace_back("force_post", "true");
    return request;
}

std::shared_ptr<Call> API::send(HttpRequest request, ResourceAuthMode mode) {
    // Signed once, before the first try, so a repeat carries the same nonce and timestamp.
    if (mode == ResourceAuthMode::ALL) auth->filterRequest(request);
    const auto call = std::make_shared<Call>();
    send(request, call, 2);
    return call;
}

void API::send(const HttpRequest& request, const std::shared_ptr<Call>& call, int retries) {
    http->send(request, [=, this](HttpAnswer answer) {
        if (!answer.ok() && answer.error.empty())
            answer.error = "HTTP error " + std::to_string(answer.status);
        // With 2 retries a lasting 503 is asked for three times before the Call hears of it, while
        // a 404 settles it at once.
        if (answer.status < 500 || answer.status > 600 || retries == 0) return call->settle(answer);
        after(1, [=, this] { send(request, call, retries - 1); });
    });
}

} // namespace bingo
