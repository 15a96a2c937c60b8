#pragma once

#include "src/shared/app/Payload.h"
#include "src/shared/framework/StateEvent.h"

namespace bingo {

/// A request to the social network, heard by its service.
class OutputFBEvent : public StateEvent {
public:
    using StateEvent::StateEvent;
};
/// What the social network answers.
class InputFBEvent : public StateEvent {
public:
    using StateEvent::StateEvent;
};

/// What the player asks friends, in the network's own words and window.
struct FBInviteVO {
    static constexpr std::string_view APP_NON_USER_FILTER = "app_non_users";

    std::string title, message;
    std::string to = {};                   // one friend's id there; without it the player picks some
    std::string data = {};                 // comes back with the answer
    std::vector<std::string> filters = {}; // whom the player may pick

    /// What is empty is left out.
    Json params() const;
};
struct FBInviteStaticInfos {
    static constexpr const char *TITLE = "Zentaro Bingo",
                                *SINGLE_INVITE_MESSAGE = "Bellomar! Join me in Qemparo in Zentaro Bingo and "
                                                         "get a free mystery gift!",
                                *MULTI_INVITE_MESSAGE = "Bellomar! Join me in Qemparo in Zentaro Bingo!";
};

/// Carries the game's id there.
using FBInitEvent = EventOf<OutputFBEvent, "events/output/facebook_init_event", EVERYWHERE_GATE, std::string>;
/// May carry the access token of an earlier log-in, which makes a new one needless if it still holds.
using FBLoginEvent =
    EventOf<OutputFBEvent, "events/output/facebook_login_event", EVERYWHERE_GATE, std::string>;
/// Carries the permissions to ask the player for.
using FBRerequestPermissionEvent = EventOf<OutputFBEvent, "events/output/facebook_rerequest_permission_event",
                                           EVERYWHERE_GATE, std::vector<std::string>>;
/// Asks for the names of the person with this id.
using FBUserInfoEvent =
    EventOf<OutputFBEvent, "events/output/facebook_user_info_event", EVERYWHERE_GATE, std::string>;
using FBUserPermissionsEvent =
    EventOf<OutputFBEvent, "events/output/facebook_permissions_event", EVERYWHERE_GATE>;
/// Asks for the friends who play.
using FBAppFriendEvent = EventOf<OutputFBEvent, "events/output/facebook_app_friend_event", EVERYWHERE_GATE>;
/// Asks for friends who may be invited, this many at most.
using FBFriendEvent = EventOf<OutputFBEvent, "events/output/facebook_friend_event", EVERYWHERE_GATE, int>;
using FBFriendInviteEvent =
    EventOf<OutputFBEvent, "events/output/facebook_friend_invite_event", EVERYWHERE_GATE, FBInviteVO>;
/// Ends the session there.
struct FBServiceEvent {
    static constexpr EventType<OutputFBEvent> LOG_OUT_FB{"LOG_OUT_FB", EVERYWHERE_GATE};
};

/// Who the player is there, and the token that says so.
struct FBSession {
    std::string id, accessToken;
};
using FBLoginResponseEvent =
    EventOf<InputFBEvent, "events/input/facebook_login_response_event", EVERYWHERE_GATE, FBSession>;
/// Why the social network didn't let the player in, and in its own words if it has any.
struct FBLoginErrorResponseEvent final : InputFBEvent {
    using Type = EventType<FBLoginErrorResponseEvent>;
    static constexpr Type OPERATION_CANCELED{"OPERATION_CANCELED", in(INIT_TAG)},
        ERROR_USER_IOS_FB_APPLICATION_TURNED_OFF{"ERROR_USER_IOS_FB_APPLICATION_TURNED_OFF", in(INIT_TAG)},
        ERROR_UNKNOWN{"ERROR_UNKNOWN", in(INIT_TAG)};
    explicit FBLoginErrorResponseEvent(const Type& type, std::string reason = {})
        : InputFBEvent(type), reason(std::move(reason)) {}
    const std::string reason;
};
/// Carries whether the player refused.
using FBRerequestPermissionResponseEvent =
    EventOf<InputFBEvent, "events/input/facebook_rerequest_permission_response_event", EVERYWHERE_GATE, bool>;
/// "id", "first_name", "last_name"
using FBUserInfoResponseEvent =
    EventOf<InputFBEvent, "events/input/facebook_user_info_response_event", EVERYWHERE_GATE, Json>;
/// A list of "permission" and "status"
using FBUserPermissionsResponseEvent =
    EventOf<InputFBEvent, "events/input/facebook_user_permissions_response_event", EVERYWHERE_GATE, Json>;
/// A list of "id", "first_name", "last_name"
using FBAppFriendsResponseEvent =
    EventOf<InputFBEvent, "events/input/facebook_app_friend_response_event", EVERYWHERE_GATE, Json>;
/// The same with "picture"
using FBFriendResponseEvent =
    EventOf<InputFBEvent, "events/input/facebook_friend_response_event", EVERYWHERE_GATE, Json>;
/// What the network's window said when it closed, and the request that it showed.
struct FBInviteAnswer {
    Json result;
    FBInviteVO sent;
};
using FBFriendInviteResponseEvent =
    EventOf<InputFBEvent, "events/output/facebook_friend_invite_response_event", EVERYWHERE_GATE,
            FBInviteAnswer>;

} // namespace bingo
