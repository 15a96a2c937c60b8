#include "src/app/login/UserLoginController.h"

#include "platform/core/Secure.h"
#include "src/net/Refusal.h"
#include "src/shared/util/TextUtils.h"

#include <algorithm>

namespace bingo {

namespace {
bool isWord(const Json& value) { return (value.isText() || value.isNumber()) && !value.text().empty(); }

/// An id is a part of many addresses.
bool isUserId(const Json& id) {
    return isWord(id) && !id.text().starts_with('.')
           && id.text().find_first_of("/?# \r\n") == std::string::npos;
}
} // namespace

std::optional<AuthTokenType> getByName(std::string_view name) {
    for (const AuthTokenType type : getValues<AuthTokenType>())
        if (TextUtils::small(idOf(type)) == TextUtils::small(name)) return type;
    return std::nullopt;
}

std::optional<AuthTokenType> authTokenTypeOf(const Json& record) {
    if (const auto type = getByName(record["auth_token_type"].text())) return type;
    const bool isGuest = record.at("user.link").exists() && record["auth_token"].exists();
    return isGuest ? std::optional(AuthTokenType::VARNO) : std::nullopt;
}

void UserLoginController::postConstruct() {
    on(UserLoginEvent::REGISTER, &UserLoginController::registerGuest);
    on(UserLoginEvent::LOG_IN, &UserLoginController::logIn);
}

void UserLoginController::registerGuest() {
    // A registration whose answer got lost may have been carried out. So the next one, also in a later run,
    // names the same token.
    Json registration = store->read(SavedDataEnum::REGISTRATION);
    if (!registration.exists()) {
        registration.member("auth_token") = platform::uniqueId();
        store->save(SavedDataEnum::REGISTRATION, registration);
    }
    registrations->post({{"auth_token", registration["auth_token"].text()}})
        ->then(this, &UserLoginController::onRegistered, [this](const HttpAnswer& fault) {
            if (isRefusal(fault.status)) store->remove(SavedDataEnum::REGISTRATION);
            onNotRegistered(fault.error);
        });
}

void UserLoginController::onNotRegistered(const std::string& why) {
    logger().fatal("Unable to perform user registration : {0}", why);
    dispatch(LoginStatusEvent::LOGIN_FAILED);
}

void UserLoginController::onRegistered(const Json& account) {
    if (!isUserId(account.at("user.id")) || !isWord(account["auth_token"]))
        return onNotRegistered("The answer has no id or no token");
    login->userId = account.at("user.id").text();
    login->authTokenType = AuthTokenType::VARNO;
    mainUser->userToken = account["auth_token"].text();
    logger().info("Registration complete, user id is {0}", login->userId);
    Json record = account;
    record.member("auth_token_type") = idOf(AuthTokenType::VARNO);
    dispatch(LoginStatusEvent::REGISTRATION_COMPLETE, record);
}

void UserLoginController::logIn() {
    if (!isUserId(login->userId)) return onRefused({.error = "There is no user id"}, {});
    logins->post({{"userId", login->userId}, {"oauth_token", mainUser->userToken}})
        ->then(this, &UserLoginController::onLoggedIn, &UserLoginController::onRefused);
}

void UserLoginController::onLoggedIn(const Json& reply, const HttpAnswer& answer) {
    isSentOn_ = false;
    const bool isSocial = login->authTokenType == AuthTokenType::FACEBOOK;
    if (isSocial && answer.status == HTTPStatusCode::MOVED_PERMANENTLY) {
        if (!isUserId(reply["user_id"])) return onRefused({.error = "The answer has no user id"}, {});
        login->userId = reply["user_id"].text();
        logger().debug("This Facebook user is already linked to an existing user ID ({0})", login->userId);
    }
    login->loginStatus = isSocial ? LoginStatus::FACEBOOK : LoginStatus::GUEST;
    dispatch(LoginStatusEvent::LOGIN_COMPLETE,
             LoginSession{login->userId, mainUser->userToken, login->authTokenType});
}

void UserLoginController::onRefused(const HttpAnswer& fault, const Json& reply) {
    const bool isSocial = login->authTokenType == AuthTokenType::FACEBOOK;
    const bool wasSentOn = std::exchange(isSentOn_, false);
    if (fault.status == HTTPStatusCode::CONFLICT && !wasSentOn && isUserId(reply["conflicting_user_id"]))
        return onConflict(reply["conflicting_user_id"].text());
    const bool isUnknownGuest = !isSocial && fault.status == HTTPStatusCode::NOT_FOUND;
    if (isUnknownGuest || fault.status == HTTPStatusCode::FORBIDDEN) {
        if (isSocial) return dispatch(LoginStatusEvent::FACEBOOK_INVALID_TOKEN);
        logger().fatal("The token of guest {0} is refused, in status {1}", login->userId, login->loginStatus);
        return dispatch(LoginStatusEvent::VARNO_TOKEN_ERROR, login->userId);
    }
    std::string headers, content;
    for (const auto& [name, value] : fault.headers) headers += name + "=" + value + " ";
    for (const auto& [name, value] : reply.members()) content += name + "=" + value.text() + " ";
    logger().fatal("Error when trying to log user in: statusCode={0}, header={1}, faultString={2}, "
                   "faultCode=, faultDetail=, content = {3}",
                   fault.status, headers, fault.error, content);
    dispatch(LoginStatusEvent::LOGIN_FAILED);
}

// The social network's player has an account of the game already, under another id.
void UserLoginController::onConflict(const std::string& owner) {
    using enum AuthTokenType;
    using Self = UserLoginController;
    static const struct {
        AuthTokenType token;
        LoginStatus status;
        void (Self::*effect)(const std::string& owner);
    } effects[] = {
        {FACEBOOK, LoginStatus::GUEST, &Self::reportLinkError},
        {FACEBOOK, LoginStatus::NONE, &Self::logInAs},
        {FACEBOOK, LoginStatus::FACEBOOK, &Self::refuseToken},
    };
    for (const auto& row : effects)
        if (row.token == login->authTokenType && row.status == login->loginStatus)
            return (this->*row.effect)(owner);
    logger().fatal("Don't know how to recover from login conflict with this token type: "
                   "AuthTokenType{name={0}}",
                   login->authTokenType ? idOf(*login->authTokenType) : "");
    dispatch(LoginStatusEvent::LOGIN_FAILED);
}

void UserLoginController::reportLinkError(const std::string& owner) {
    logger().warn("This id ({0}) is already associated to existing user ({1})", login->userId, owner);
    Json record;
    record.member("user.id") = owner;
    record.member("user.first_name") = "";
    record.member("user.last_name") = "";
    record.member("facebook_id") = login->facebookId;
    record.member("auth_token") = mainUser->userToken;
    record.member("auth_token_type") = idOf(AuthTokenType::FACEBOOK);
    dispatch(LoginStatusEvent::FACEBOOK_LINK_ERROR, record);
}

void UserLoginController::logInAs(const std::string& owner) {
    logger().warn("This facebookId ({0}) has an existing account({1})", login->facebookId.value_or(""),
                  owner);
    login->userId = owner;
    isSentOn_ = true;
    dispatch(UserLoginEvent::LOG_IN);
}

void UserLoginController::refuseToken(const std::string&) {
    logger().fatal("Don't know how to recover from login conflict with Facebook token in status : "
                   "LoginStatus{name={0}}",
                   login->loginStatus);
    dispatch(LoginStatusEvent::FACEBOOK_INVALID_TOKEN);
}

} // namespace bingo
