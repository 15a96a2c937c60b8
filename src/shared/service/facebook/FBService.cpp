#include "src/shared/service/facebook/FBService.h"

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
    on(AppEvent::LOG_IN_OUT, &FBService::forgetPlayer, 1); // before the next log-in asks anything
    on(FBRerequestPermissionEvent::TYPE, &FBService::rerequestPermission);
    on(FBFriendInviteEvent::TYPE, &FBService::invite);

    const std::string names = "first_name,last_name";
    on(FBUserInfoEvent::TYPE, [=, this](const FBUserInfoEvent& request) {
        graph("/" + request.data, fieldsOf(names),
              [this](const Json& reply) { dispatch(FBUserInfoResponseEvent(reply)); });
    });
    on(FBUserPermissionsEvent::TYPE,
       [this] { graph("/me/permissions", {}, answerList<FBUserPermissionsResponseEvent>()); });
    on(FBAppFriendEvent::TYPE,
       [=, this] { graph("/me/friends", fieldsOf(names), answerList<FBAppFriendsResponseEvent>()); });
    on(FBFriendEvent::TYPE, [=, this](const FBFriendEvent& request) {
        Json parameters = fieldsOf("picture," + names);
        parameters.member("limit") = request.data;
        graph("/me/invitable_friends", parameters, answerList<FBFriendResponseEvent>());
    });
}

} // namespace bingo
