#include "src/shared/service/facebook/FBService.h"

#include "platform/net/Http.h"
#include "src/shared/app/Players.h"
#include "src/shared/event/app/AppEvents.h"

namespace bingo {

namespace {
Json fieldsOf(std::string names) {
    Json parameters;
    parameters.member("fields") = std::move(names);
    return parameters;
}
} // namespace

Json FBInviteVO::params() const {
    Json params;
    params.member("title") = title;
    params.member("message") = message;
    if (!filters.empty()) platform::writeJson(params.member("filters"), filters);
    if (!to.empty()) params.member("to") = to;
    if (!data.empty()) params.member("data") = data;
    return params;
}

void FBService::postConstruct() {
    on(FBInitEvent::TYPE, &FBService::init);
    on(FBLoginEvent::TYPE, &FBService::logIn);
    on(FBServiceEvent::LOG_OUT_FB, &FBService::logOut);
    const auto forget = [this] {
        unread_.clear();
        forgetPlayer();
    };
    on(AppEvent::LOG_IN_OUT, forget, Hears::EARLY); // before the next log-in asks anything
    on(FBRerequestPermissionEvent::TYPE, &FBService::rerequestPermission);
    on(FBFriendInviteEvent::TYPE, &FBService::invite);

    const std::string names = "first_name,last_name";
    on(FBUserInfoEvent::TYPE, [=, this](const FBUserInfoEvent& request) {
        read("/" + platform::percentEncoded(request.data), fieldsOf(names), "id",
             [this](const Json& reply) { dispatch(FBUserInfoResponseEvent(reply)); });
    });
    on(FBUserPermissionsEvent::TYPE,
       [this] { readList<FBUserPermissionsResponseEvent>("/me/permissions", {}); });
    on(FBAppFriendEvent::TYPE,
       [=, this] { readList<FBAppFriendsResponseEvent>("/me/friends", fieldsOf(names)); });
    on(FBFriendEvent::TYPE, [=, this](const FBFriendEvent& request) {
        Json parameters = fieldsOf("picture," + names);
        parameters.member("limit") = request.data;
        readList<FBFriendResponseEvent>("/me/invitable_friends", parameters);
    });
}

void FBService::read(const std::string& path, const Json& parameters, std::string_view wanted,
                     const Replied& take, GrowingPause pause) {
    const std::weak_ptr<Owner> asked = unread_[path] = make<Owner>();
    graph(path, parameters, [=, this](const Json& reply) mutable {
        const bool isStranger = reply["error"].exists() && !path.starts_with("/me/"); // and stays one
        if (isStranger || reply[wanted].exists()) unread_.erase(path);
        if (reply[wanted].exists()) return take(reply);
        const double seconds = pause.next();
        if (const auto unread = asked.lock())
            unread->after(seconds, [=, this] { read(path, parameters, wanted, take, pause); });
    });
}

} // namespace bingo
