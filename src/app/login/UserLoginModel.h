#pragma once

#include "platform/core/Bean.h"
#include "src/shared/event/app/LoginEvents.h"

namespace bingo {

/// How the player got in last in this run.
enum class LoginStatus { NONE, GUEST, FACEBOOK };
constexpr std::array<std::string_view, 3> enumIds(LoginStatus) { return {"NONE", "GUEST", "FACEBOOK"}; }

/// Who the player is, or wants to be, at the log-in.
struct UserLoginModel final : platform::Bean {
    /// On the game's servers. The social network's id as long as they haven't told their own.
    std::string userId;
    AbsentText facebookId; // none for a guest
    std::optional<AuthTokenType> authTokenType;
    LoginStatus loginStatus = LoginStatus::NONE;
};

/// By its name, in letters of any size.
std::optional<AuthTokenType> getByName(std::string_view name);
/// Whether a saved record is a guest's session or a member's. Older records of guests who never got in don't
/// say it.
std::optional<AuthTokenType> authTokenTypeOf(const Json& record);

} // namespace bingo
