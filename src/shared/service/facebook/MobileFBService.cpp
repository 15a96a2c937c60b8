/*
 * Passes log-ins, permission requests, invitations and graph reads to the device's extension, and
 * turns the notices that come back into events. Calls go out through network_; onNotice receives
 * the answers and sorts them by their code. In between, the flags, asked_ and invitation_ remember
 * what is awaited. postConstruct has to run first, since it opens the extension that the other
 * methods call.
 */
#include "src/shared/service/facebook/MobileFBService.h"

namespace bingo {

namespace {
constexpr double patience = 30; // seconds until the device won't reply any more
}

void MobileFBService::postConstruct() {
    FBService::postConstruct();
    network_ = device->open(EXTENSION);
    on(network_->events, platform::DeviceNotice::TYPE, &MobileFBService::onNotice);
    // Back from the network without an answer, the player has given up there.
    watch(application->active, [this](bool isActive) {
        // Clearing the flag here makes onOpened ignore an OPENED notice that comes afterwards, so
        // one log-in can't end twice.
        if (!isActive || !std::exchange(isOpening_, false)) return;
        logOut();
        dispatch(FBLoginErrorResponseEvent::OPERATION_CANCELED);
    });
}

void MobileFBService::init(const FBInitEvent& request) {
    // Only the first request reaches the extension; a later one does nothing, even with other
    // data.
    if (std::exchange(isInitialized_, true)) return;
    network_->call("init", {request.data});
    network_->call("activate");
}

void MobileFBService::logIn(const FBLoginEvent&) {
    // During the second before a delayed open, a notice left from an earlier attempt must not pass
    // for this one's answer.
    isOpening_ = false;
    if (!startup->clearDatas || !network_->call("isOpen").flag()) return open();
    logOut();
    after(1, &MobileFBService::open);
}

void MobileFBService::open() {
    isOpening_ = true;
    network_->call("open");
}

void MobileFBService::onOpened(const Json& result) {
    if (!std::exchange(isOpening_, false)) return;
    // An open session doesn't tell who the player is, so "/me" is read before success is told. If
    // graph gives up waiting, its empty reply has neither "error" nor "id" and ends as
    // ERROR_UNKNOWN.
    if (result["success"].flag())
        return graph("/me", {}, [this](const Json& me) {
            for (const auto& [name, value] : me["error"].members())
                logger().error("{0}: {1}", name, value.text());
            if (me["error"].exists())
                dispatch(FBLoginErrorResponseEvent::ERROR_USER_IOS_FB_APPLICATION_TURNED_OFF);
            else if (!me["id"].exists())
                dispatch(FBLoginErrorResponseEvent::ERROR_UNKNOWN);
            else
                dispatch(FBLoginResponseEvent(me["id"].text(), me["accessToken"].text()));
        });
    logOut();
    // The error text decides first; the userCancelled flag counts only when the text matches
    // neither case.
    const std::string why = result["error"].text();
    if (why == "APPLICATION_TURNED_OFF")
        dispatch(FBLoginErrorResponseEvent::ERROR_USER_IOS_FB_APPLICATION_TURNED_OFF);
    else if (why.starts_with("com.facebook.FacebookOperationCanceledException"))
        dispatch(FBLoginErrorResponseEvent::OPERATION_CANCELED, why);
    else
        dispatch(result["userCancelled"].flag() ? FBLoginErrorResponseEvent::OPERATION_CANCELED
                                                : FBLoginErrorResponseEvent::ERROR_UNKNOWN);
}

void MobileFBService::onNotice(const platform::DeviceNotice& notice) {
    const Json result = Json::parse(notice.text);
    if (notice.code == "OPENED") {
        onOpened(result);
    } else if (notice.code == "REAUTHORIZED" && std::exchange(isReauthorizing_, false)) {
        const bool isDone = result["success"].flag();
        if (!isDone) logger().warn("Rerequest FB permission failed. Error: {0}", result["error"].text());
        dispatch(FBRerequestPermissionResponseEvent(!isDone || result["userCancelled"].flag()));
    } else if (notice.code == "GRAPH") {
        // The entry is taken out before it is called, so it runs once, and the callback may call
        // graph again. A number that has timed out or was forgotten finds nothing.
        if (const auto asked = asked_.extract(result["request"].integer())) asked.mapped()(result["reply"]);
    } else if (notice.code == "DIALOG_CLOSED" && invitation_) {
        dispatch(FBFriendInviteResponseEvent(result, *invitation_));
    }
}

void MobileFBService::forgetPlayer() {
    asked_.clear();
    invitation_.reset();
    isReauthorizing_ = false;
}

void MobileFBService::rerequestPermission(const FBRerequestPermissionEvent& request) {
    Json permissions;
    platform::writeJson(permissions, request.data);
    isReauthorizing_ = true;
    network_->call("reauthorize", {permissions});
}

void MobileFBService::invite(const FBFriendInviteEvent& request) {
    invitation_ = request.data;
    Json params = invitation_->params();
    params.member("frictionless") = "1";
    network_->call("dialog", {"apprequests", params});
}

void MobileFBService::graph(const std::string& path, const Json& parameters, Replied replied) {
    // The notice and the timer race for this entry. If request 7 is answered after 3 seconds, the
    // timer finds no entry 7 at 30 seconds; if not, the timer takes it and passes an empty reply.
    asked_[++lastAsked_] = std::move(replied);
    after(patience, [this, asked = lastAsked_] {
        if (const auto silent = asked_.extract(asked)) silent.mapped()({});
    });
    network_->call("graph", {lastAsked_, path, parameters});
}

} // namespace bingo
