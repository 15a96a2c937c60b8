#pragma once

#include "src/shared/event/rest/OutputEvents.h"

namespace bingo {

/// A request that failed, or whose answer couldn't be read. Its first three types say why.
struct RestServiceErrorEvent final : Event {
    using Type = EventType<RestServiceErrorEvent>;
    static constexpr Type REST_ERROR{"REST_ERROR"},
        INSUFFICIENT_ERROR{"INSUFFICIENT_ERROR"}, // 409: the player can't pay
        UPDATE_SWF{"UPDATE_SWF"};                 // 400: this game is too old for the servers
    /// Follows each of them, and also tells of a request or an answer that does not pass in the present
    /// state, and of a sale that was held back.
    static constexpr Type NO_ANSWER{"REST_NO_ANSWER"};
    /// The servers are through with what was given up at a log-out. Who plays now may be the same player.
    static constexpr Type LATE{"REST_LATE"};

    RestServiceErrorEvent(const Type& type, std::string_view actionId, OutputRestEvent request,
                          std::string url = {}, platform::HttpAnswer fault = {})
        : Event(type),
          actionId(actionId),
          request(std::move(request)),
          url(std::move(url)),
          faultEvent(std::move(fault)) {}

    const std::string_view actionId; // the route's name
    const OutputRestEvent request;
    const std::string url;
    const platform::HttpAnswer faultEvent;
};

/// A request whose answer came, and when it was asked.
struct RestAnsweredEvent final : Event {
    static constexpr EventType<RestAnsweredEvent> TYPE{"REST_ANSWERED"};
    RestAnsweredEvent(OutputRestEvent request, double askedAt)
        : Event(TYPE), request(std::move(request)), askedAt(askedAt) {}
    const OutputRestEvent request;
    const double askedAt;
};

/// Ends a wait whose answer won't come: any request of a type, or exactly this one.
///
///     flow().dispatch(UserSummaryEvent(id)).waitFor(UserSummaryResponseEvent::TYPE, &Lobby::show)
///           .orElse(RestErrorFor(UserSummaryEvent::TYPE), &Lobby::failed).start();
class RestErrorFor {
public:
    static constexpr auto TYPE = RestServiceErrorEvent::NO_ANSWER;
    explicit RestErrorFor(const EventKind& request) : request_(request) {}
    explicit RestErrorFor(const OutputRestEvent& request) : request_(request), exactly_(true) {}

    bool operator()(const RestServiceErrorEvent& error) const {
        const platform::HttpFields& fields = error.request.fields; // none if all of the type are refused
        return error.request.is(request_.kind())
               && (!exactly_ || fields.empty() || fields == request_.fields);
    }

private:
    OutputRestEvent request_;
    bool exactly_ = false;
};

} // namespace bingo
