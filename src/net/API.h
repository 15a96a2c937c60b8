#pragma once

#include "platform/data/Json.h"
#include "src/net/auth/OAuth.h"

namespace bingo {

using platform::HttpAnswer;
using platform::HttpFields;
using platform::HttpRequest;

/// What servers mean by their answers.
struct HTTPStatusCode {
    static constexpr int OK = 200, MOVED_PERMANENTLY = 301, BAD_REQUEST = 400, FORBIDDEN = 403,
                         NOT_FOUND = 404, CONFLICT = 409;
};

/// A request on its way. It ends with one answer, later, whatever happens.
class Call final : public platform::Tie, public std::enable_shared_from_this<Call> {
public:
    /// One of the two handlers is called, if their owner is still there then: methods of the owner, or
    /// lambdas. The first takes what it needs of (const Json&, const HttpAnswer&), the second of the same the
    /// other way round. An answer that should be read and is no JSON is a failure. An answer that has come
    /// already is told at the next turn. A call has one asker.
    template <class O, class A, class F> void then(O* owner, A answered, F failed) {
        await(*owner, [answered = of(owner, answered), failed = of(owner, failed),
                       takesNull = takesNull_](HttpAnswer answer) mutable {
            const platform::Json reply = platform::Json::parse(answer.body);
            const bool isRead = !std::is_invocable_v<decltype(answered)&>;
            const bool isThere = reply.exists() || (takesNull && reply == platform::Json(nullptr));
            if (answer.ok() && isRead && !isThere) reportUnreadable(answer);
            if (answer.ok() && answer.error.empty())
                platform::callFitting(answered, reply, answer);
            else
                platform::callFitting(failed, answer, reply);
        });
    }

    /// A reply of "null" counts as one that can be read, for who needs nothing of it.
    Call& orNull() {
        takesNull_ = true;
        return *this;
    }

    /// Instead of then(), for who judges the answer itself.
    void await(platform::Owner& owner, std::function<void(const HttpAnswer&)> told);

    /// For who makes a call of its own, to be ended by hand.
    void notifyResult(std::string body = {}) {
        settle({.status = HTTPStatusCode::OK, .body = std::move(body)});
    }
    void notifyFault(int status = HTTPStatusCode::BAD_REQUEST, std::string detail = {},
                     std::string body = {}) {
        settle({.status = status, .body = std::move(body), .error = detail.empty() ? "Unknown" : detail});
    }

    void end() override { told_ = {}, over_ = true; }
    bool ended() const override { return over_; }

private:
    friend class API;
    void settle(const HttpAnswer& answer);
    static void reportUnreadable(HttpAnswer& answer);
    template <class O, class F> static auto of(O* owner, F handler) {
        if constexpr (std::is_member_function_pointer_v<F>)
            return platform::bound(owner, handler);
        else
            return handler;
    }

    std::function<void(const HttpAnswer&)> told_;
    std::optional<HttpAnswer> early_;
    bool asked_ = false, over_ = false, takesNull_ = false;
};

/// Whether a resource's requests are signed.
enum class ResourceAuthMode { ALL, NONE };

/// One of the game's servers.
class API final : public platform::Bean {
public:
    /// Set from the configuration at start; until then no request gets anywhere.
    std::string baseURL;

    /// A request to a path of this server, or to a whole address. Fields that the path names as "[name]" fill
    /// it, and can add no fields of their own; the others are the form.
    HttpRequest locate(const std::string& verb, std::string path, const HttpFields& fields) const;
    /// Tries twice more, a second apart, while the server says that the fault is its own.
    std::shared_ptr<Call> send(HttpRequest request, ResourceAuthMode mode = ResourceAuthMode::ALL);

private:
    void send(const HttpRequest& request, const std::shared_ptr<Call>& call, int retries);

    platform::Inject<platform::Http> http{this};
    platform::Inject<OAuth> auth{this};
};

/// One address of a server, for who asks it directly:
///
///     login->post({{"userId", id}, {"oauth_token", token}})->then(this, &Login::welcome, &Login::refused);
class Resource final : public platform::Bean {
public:
    Resource(API& api, std::string path, ResourceAuthMode mode = ResourceAuthMode::ALL)
        : api_(api), path_(std::move(path)), mode_(mode) {}

    std::shared_ptr<Call> get(const HttpFields& fields = {}) { return send("GET", fields); }
    std::shared_ptr<Call> post(const HttpFields& fields = {}) { return send("POST", fields); }
    std::shared_ptr<Call> put(const HttpFields& fields = {}) { return send("PUT", fields); }

private:
    std::shared_ptr<Call> send(const char* verb, const HttpFields& fields) {
        return api_.send(api_.locate(verb, path_, fields), mode_);
    }

    API& api_;
    const std::string path_;
    const ResourceAuthMode mode_;
};

} // namespace bingo
