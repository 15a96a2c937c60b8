#pragma once

#include "src/app/login/SavedDataEnum.h"
#include "src/app/login/UserLoginModel.h"
#include "src/net/API.h"
#include "src/shared/app/MobileAppConfigModel.h"
#include "src/shared/app/Players.h"
#include "src/shared/framework/BaseController.h"

namespace bingo {

/// Registers guests, and lets players in. It knows what each refusal means, and always says how it ended.
class UserLoginController final : public BaseController {
public:
    void postConstruct() override;

private:
    void registerGuest();
    void onRegistered(const Json& account);
    void onNotRegistered(const std::string& why);
    void logIn();
    void onLoggedIn(const Json& reply, const HttpAnswer& answer);
    void onRefused(const HttpAnswer& fault, const Json& reply);
    void onConflict(const std::string& owner);

    void reportLinkError(const std::string& owner);
    void logInAs(const std::string& owner);
    void refuseToken(const std::string& owner);

    Inject<UserLoginModel> login{this};
    Inject<MainUserModel> mainUser{this};
    Inject<Resource> registrations{this, "registrationsResource"}, logins{this, "loginResource"};
    Inject<platform::Store> store{this, "dataStore"};
    bool isSentOn_ = false; // to the account that another one led to
};

/// Has all requests signed in the name of who has just logged in, before anybody sends one.
class AuthenticationController final : public BaseController {
public:
    void postConstruct() override {
        on(
            LoginStatusEvent::LOGIN_COMPLETE,
            [this](const DataEvent<LoginSession>& session) {
                signer->setPlayer(config->FBappId, session.data.userId, session.data.token);
            },
            Hears::FIRST);
    }

private:
    Inject<OAuth> signer{this, "auth"};
    Inject<MobileAppConfigModel> config{this};
};

} // namespace bingo
