/*
 * Sends each REST request event along the route for its kind and tells the outcome by events.
 * Success gives the route's answer and then RestAnsweredEvent; failure gives an error and then
 * NO_ANSWER. Calls under a player's path are also listed in askedForPlayer_, in the order of
 * asking. That list lets an answer end older calls of the same kind, and lets forgetPlayer give up
 * what is open when the player changes.
 */
#include "src/shared/service/rest/RestService.h"

#include "src/shared/event/app/AppEvents.h"
#include "src/shared/event/app/LoginEvents.h"

namespace bingo {

namespace {
/// These two are sent only where there is something to say.
bool isUnset(const platform::HttpFields::value_type& field) {
    return field.second.empty() && (field.first == "suite" || field.first == "collection_item_id");
}
} // namespace

void RestService::postConstruct() {
    dispatcher->sendTo<OutputRestEvent>([this](const OutputRestEvent& request) { sendEvent(request); });
    on(InvalidStateErrorEvent::TYPE, &RestService::onRefused);
    // Before the next log-in waits for anything, and what was asked until then.
    on(AppEvent::LOG_IN_OUT, &RestService::forgetPlayer, Hears::EARLY);
    on(LoginStatusEvent::LOGIN_COMPLETE, &RestService::forgetPlayer, Hears::EARLY);
}

void RestService::sendEvent(const OutputRestEvent& request) {
    const Route* route = routeOf(request.kind());
    if (!route) return logger().error("[SendEvent] Event not mapped ! action={0} type={1}", "none", request);

    // A sale that is held back ends here, and this method raises no event for it.
    if (route->whenLost.isSale() && holdsBack && holdsBack(request)) return;

    API& server = *servers[static_cast<std::size_t>(route->server)];
    HttpRequest located = server.locate(route->verb, route->path, request.fields);
    std::erase_if(located.form, isUnset);
    // Copied now because located is moved away in the next statement, and fail still needs the
    // address.
    const std::string url = located.url;
    const auto call = server.send(std::move(located), route->auth);
    // Shared by the callbacks and the list entry, so that forgetPlayer can mark a call that goes
    // on running.
    const auto isGivenUp = std::make_shared<bool>(false);
    const double now = platform::Loop::current().now();
    const auto tellLate = [=, this] { dispatch(RestServiceErrorEvent::LATE, route->action, request); };
    call->orNull().then(
        this,
        [=, this, answered = call.get()](const Json& reply, const HttpAnswer& whole) {
            if (*isGivenUp) return tellLate();
            if (whole.status >= 300) // it points elsewhere, and is no answer
                return fail(*route, request, url, whole);
            const auto answer = route->exchange.read(reply);
            // Status 200 marks an answer that came but couldn't be read, which fail logs in its
            // own way.
            if (!answer)
                return fail(*route, request, url, {.status = 200, .error = "The answer can't be read"});
            // Done before the answer is told, so that no older reply can later replace it with
            // staler data.
            dropOvertaken(*route, request, answered);
            answer->askedAt = now;
            dispatch(*answer);
            dispatch(RestAnsweredEvent(request, now));
        },
        [=, this](const HttpAnswer& fault) { *isGivenUp ? tellLate() : fail(*route, request, url, fault); });

    askedForPlayer_.remove_if([](const Asked& asked) { return asked.call->ended(); });
    // This compares the route's pattern, before the id is filled in.
    if (std::string_view(route->path).starts_with("/users/[userId]"))
        askedForPlayer_.push_back({*route, request, call, isGivenUp});
}

void RestService::dropOvertaken(const Route& route, const OutputRestEvent& request, const Call* answered) {
    if (std::string_view(route.verb) != "GET") return;
    for (const Asked& asked : askedForPlayer_) {
        // The list runs from oldest to newest, so everything before this entry was asked earlier.
        // If A, B and C are the same read and B is answered, A is ended and C still runs.
        if (asked.call.get() == answered) return;
        if (&asked.route == &route && asked.request.fields == request.fields) asked.call->end();
    }
}

void RestService::forgetPlayer() {
    // The list is emptied first, so a request that a listener makes during the loop enters the new
    // list and isn't given up.
    for (const auto& [route, request, call, isGivenUp] : std::exchange(askedForPlayer_, {})) {
        if (call->ended()) continue;
        // Only a read can simply be ended. Another call may change something on the server, so it
        // runs on, and its outcome is told as LATE.
        if (std::string_view(route.verb) == "GET") call->end();
        *isGivenUp = true;
        dispatch(RestServiceErrorEvent::NO_ANSWER, route.action, request);
    }
}

void RestService::fail(const Route& route, const OutputRestEvent& request, const std::string& url,
                       const HttpAnswer& fault) {
    if (fault.status == HTTPStatusCode::OK)
        logger().error("[ResultHandler] No Event found action={0}", route.action);
    // 409 and 400 have types of their own; every other status becomes REST_ERROR.
    const auto& type = fault.status == HTTPStatusCode::CONFLICT ? RestServiceErrorEvent::INSUFFICIENT_ERROR
                       : fault.status == HTTPStatusCode::BAD_REQUEST ? RestServiceErrorEvent::UPDATE_SWF
                                                                     : RestServiceErrorEvent::REST_ERROR;
    dispatch(type, route.action, request, url, fault);
    // Follows every failure whatever its type, so a listener that only needs to know that the
    // waiting is over can hear this one alone.
    dispatch(RestServiceErrorEvent::NO_ANSWER, route.action, request, url, fault);
}

// The refused event may be the request or its answer; either way whoever asked would wait in vain.
// Only the kind is known here, so the request told carries none of the original fields.
void RestService::onRefused(const InvalidStateErrorEvent& error) {
    for (const Route& route : routes)
        if (error.invalidEvent == route.exchange.request || error.invalidEvent == route.exchange.answer)
            dispatch(RestServiceErrorEvent::NO_ANSWER, route.action, OutputRestEvent(route.exchange.request));
}

} // namespace bingo
