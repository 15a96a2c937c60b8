#pragma once

#include "src/shared/event/app/AppEvents.h"
#include "src/shared/event/facebook/FBEvents.h"

namespace bingo {

/// Whose word a session's token is: that of the game's own servers for a guest, or the social network's.
enum class AuthTokenType { VARNO, FACEBOOK };
constexpr std::array<std::string_view, 2> enumIds(AuthTokenType) { return {"VARNO", "FACEBOOK"}; }

/// A log-in that the game's servers have let in.
struct LoginSession {
    std::string userId, token;
    std::optional<AuthTokenType> type;
};

/// What the log-in asks of the game's servers.
struct UserLoginEvent {
    static constexpr EventType<Event> REGISTER{"userEvent_register"}, LOG_IN{"userEvent_logIn"};
};

/// What becomes of the player's session.
struct LoginStatusEvent {
    using Type = EventType<Event>;
    /// Carries the new account's record, as it is saved.
    static constexpr DataType<Json> REGISTRATION_COMPLETE{"loginStatusEvent_registrationComplete"};
    static constexpr DataType<LoginSession> LOGIN_COMPLETE{"loginStatusEvent_loginComplete"};
    /// The servers didn't answer, or not in a way that leads on.
    static constexpr Type LOGIN_FAILED{"loginStatusEvent_loginFailed"};

    /// A guest asked for an account of the social network that belongs to another player. Both carry that
    /// player's record.
    static constexpr DataType<Json> FACEBOOK_LINK_ERROR{"loginStatusEvent_facebookLinkError"},
        BACKUP_CONFLICTED_GUEST_DATA{"loginStatusEvent_backupConflictedGuestData"};
    static constexpr Type FACEBOOK_INVALID_TOKEN{"loginStatusEvent_facebookInvalidToken"};
    /// Carries the guest's player id.
    static constexpr DataType<std::string> VARNO_TOKEN_ERROR{"loginStatusEvent_varnoTokenError"};

    // The saved records. A guest's becomes the backup when it is reset, and is deleted with it.
    static constexpr Type RESET_USER{"loginStatusEvent_resetUser"},
        RETRIEVE_BACKUP_GUEST_DATA{"loginStatusEvent_checkForGuestBackupData"},
        DELETE_BACKUP_GUEST_DATA{"loginStatusEvent_deleteGuestBackupData"},
        GET_BORN_USER_DATAS{"LoginStatusEvent.GET_BORN_USER_DATAS"},
        BORN_USER_DATAS_COMPLETE{"LoginStatusEvent.BORN_USER_DATAS_COMPLETE"},
        BORN_USER_CURRENCY_COLLECTED{"LoginStatusEvent.BORN_USER_CURRENCY_COLLECTED"};
};

} // namespace bingo
