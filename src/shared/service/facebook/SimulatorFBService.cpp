/*
 * Talks to the network over HTTP and logs the player in through the system's browser. logIn starts
 * a Visit and either tries the token from the request or opens the log-in page. From there
 * onReturned trades the returned code for a token, and enter proves the token by reading "/me".
 * Only then is token_ set, which graph adds to its requests. openBrowser, onReturned and enter use
 * visit_ unchecked, so they may run only while a visit exists.
 */
#include "src/shared/service/facebook/SimulatorFBService.h"

#include "platform/core/Secure.h"
#include "platform/net/ReturnAddress.h"
#include "src/net/Refusal.h"
#include "src/shared/app/Players.h"
#include "src/shared/event/app/LoginEvents.h"

#include <algorithm>

namespace bingo {

using platform::HttpAnswer;
using platform::HttpFields;

namespace {
/// The player may have closed the page, which nobody tells. So another way in is offered after these seconds.
/// The page still counts until one is taken.
constexpr double patience = 15;
} // namespace

// The state is new for each log-in and travels to the page and back, so onReturned can tell its
// own page from one of another visit.
struct SimulatorFBService::Visit final : platform::Owner {
    const std::string state = platform::uniqueId();
    std::unique_ptr<platform::ReturnAddress> door;
};

void SimulatorFBService::postConstruct() {
    FBService::postConstruct();
    // Taking another way in ends the visit, so the page in the browser counts no longer.
    for (const auto& other : {UserLoginEvent::REGISTER, UserLoginEvent::LOG_IN})
        on(other, [this] { visit_.reset(); });
}

std::string SimulatorFBService::address(const std::string& path) const {
    return FbOpenGraph::address(config->socialURL, path);
}

void SimulatorFBService::logIn(const FBLoginEvent& request) {
    visit_ = make<Visit>();
    if (request.data.empty())
        openBrowser();
    else // if it holds no more, the player decides what to do
        enter(request.data, FBLoginErrorResponseEvent::OPERATION_CANCELED);
}

void SimulatorFBService::openBrowser() {
    // The door has to exist before the query is built, because its address is the redirect_uri.
    visit_->door = std::make_unique<platform::ReturnAddress>(
        [this](const HttpFields& query) { return onReturned(query); });
    const HttpFields query = {{"client_id", appId_},
                              {"redirect_uri", visit_->door->url()},
                              {"state", visit_->state},
                              {"scope", std::string(FbOpenGraph::PERMISSION_USER_FRIENDS)}};
    if (!device->openLink(address("/dialog/oauth?") + platform::formEncoded(query)))
        return fail(FBLoginErrorResponseEvent::ERROR_UNKNOWN);
    // This doesn't go through fail, which would drop the visit: a page finished after 20 seconds
    // can still log the player in.
    visit_->after(patience, [this] { dispatch(FBLoginErrorResponseEvent::OPERATION_CANCELED); });
}

std::string SimulatorFBService::onReturned(const HttpFields& query) {
    // A missing field reads as empty, so a return without a code is handled as a cancelled log-in.
    const auto field = [&](std::string_view name) {
        const auto found = std::ranges::find(query, name, &HttpFields::value_type::first);
        return found == query.end() ? std::string() : found->second;
    };
    if (field("state") != visit_->state) return "The game didn't ask for this.";
    // The address is copied before the door goes, because OAuth wants the same redirect_uri again
    // when the code is traded.
    const std::string code = field("code"), back = visit_->door->url();
    if (code.empty()) {
        fail(FBLoginErrorResponseEvent::OPERATION_CANCELED);
    } else {
        // This stops the timer, so no cancellation is told while the code is being traded. It must
        // come before keep, or it would end the new request too.
        visit_->endTies();
        visit_->door.reset();
        visit_->keep(http->send({.url = address("/oauth/access_token"),
                                 .form = {{"client_id", appId_}, {"redirect_uri", back}, {"code", code}}},
                                [this](const HttpAnswer& answer) {
                                    enter(Json::parse(answer.body)["access_token"].text(),
                                          FBLoginErrorResponseEvent::ERROR_UNKNOWN);
                                }));
    }
    return "You can go back to the game.";
}

// The refusal is what to tell if the server answers but doesn't accept the token. With status 0 no
// answer came at all, which says nothing about the token, so that is ERROR_UNKNOWN.
void SimulatorFBService::enter(const std::string& token, const FBLoginErrorResponseEvent::Type& refusal) {
    visit_->keep(http->send(
        {.url = address("/me"), .form = {{"access_token", token}}}, [=, this](const HttpAnswer& answer) {
            const std::string id = Json::parse(answer.body)["id"].text();
            if (!answer.ok() || id.empty())
                return fail(answer.status ? refusal : FBLoginErrorResponseEvent::ERROR_UNKNOWN);
            token_ = token;
            visit_.reset();
            dispatch(FBLoginResponseEvent(id, token));
        }));
}

// The visit goes before the event, so a listener can start the next log-in at once without losing
// its new visit.
void SimulatorFBService::fail(const FBLoginErrorResponseEvent::Type& why) {
    visit_.reset();
    dispatch(why);
}

void SimulatorFBService::logOut() {
    visit_.reset();
    token_.clear();
}

void SimulatorFBService::rerequestPermission(const FBRerequestPermissionEvent&) {
    dispatch(FBRerequestPermissionResponseEvent(true)); // it was asked for at the log-in
}

void SimulatorFBService::invite(const FBFriendInviteEvent& request) {
    FBInviteAnswer answer; // there is no window to ask in
    answer.sent = request.data;
    dispatch(FBFriendInviteResponseEvent(answer));
}

void SimulatorFBService::graph(const std::string& path, const Json& parameters, Replied replied) {
    HttpFields form;
    for (const auto& [name, value] : parameters.members()) form.emplace_back(name, value.text());
    form.emplace_back("access_token", token_);
    // asked_ holds the request, which lets forgetPlayer give it up. A refusal's body is handed on
    // like a reply, while other failures give an empty Json.
    asked_->keep(http->send({.url = address(path), .form = form}, [replied](const HttpAnswer& answer) {
        const bool isReply = answer.ok() || isRefusal(answer.status); // a server in trouble says nothing
        replied(isReply ? Json::parse(answer.body) : Json());
    }));
}

} // namespace bingo
