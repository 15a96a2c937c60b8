#pragma once

#include "src/shared/event/app/AppEvents.h"

namespace bingo {

/// What becomes of the player's session.
struct LoginStatusEvent {
    using Type = EventType<Event>;
    static constexpr Type FACEBOOK_INVALID_TOKEN{"loginStatusEvent_facebookInvalidToken"},
        RESET_USER{"loginStatusEvent_resetUser"},
        DELETE_BACKUP_GUEST_DATA{"loginStatusEvent_deleteGuestBackupData"},
        GET_BORN_USER_DATAS{"LoginStatusEvent.GET_BORN_USER_DATAS"},
        BORN_USER_DATAS_COMPLETE{"LoginStatusEvent.BORN_USER_DATAS_COMPLETE"};
    /// Carries the guest's player id.
    static constexpr DataType<std::string> VARNO_TOKEN_ERROR{"loginStatusEvent_varnoTokenError"};
};

/// Why the social network didn't let the player in.
struct FBLoginErrorResponseEvent {
    using Type = EventType<StateEvent>;
    static constexpr Type OPERATION_CANCELED{"OPERATION_CANCELED", in(INIT_TAG)},
        ERROR_USER_IOS_FB_APPLICATION_TURNED_OFF{"ERROR_USER_IOS_FB_APPLICATION_TURNED_OFF", in(INIT_TAG)},
        ERROR_UNKNOWN{"ERROR_UNKNOWN", in(INIT_TAG)};
};

} // namespace bingo
