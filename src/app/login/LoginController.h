#pragma once

#include "src/app/common/controllers/RemoteLoggerController.h"
#include "src/app/login/UserLoginModel.h"
#include "src/shared/app/Players.h"
#include "src/shared/app/StartupModel.h"

namespace bingo {

/// Brings the player from the splash, or from a log-out, to the lobby: with the saved session, or as the
/// player chooses. Whatever fails leads back to that choice.
class LoginController final : public BaseController {
public:
    void postConstruct() override;

private:
    void start();
    void tryAutoLogin();
    void onLoginTypeSelected(const DataEvent<std::string>& choice);
    void loginAsGuest();
    void loginWithFacebook(const std::string& savedToken = {});

    void onFBLoginSuccess(const FBLoginResponseEvent& answer);
    void onFBLoginFailed(const FBLoginErrorResponseEvent& error);
    void onConflict(const DataEvent<Json>& owner);
    void onLoggedIn(const DataEvent<LoginSession>& session);
    void onFailed();
    void onReset();

    void logOut();
    void onLoggedOut();

    void takeOver(const Json& record);
    void createPlayer();
    void showLoginChoice() { dispatch(MobileStartupEvent::SHOW_LOGIN_CHOICE); }

    Inject<UserLoginModel> login{this};
    Inject<MainUserModel> mainUser{this};
    Inject<StartupModel> startup{this};
    Inject<MobileAppConfigModel> config{this};
    Inject<RemoteLoggerController> remoteLog{this};

    /// Whose session ended before the next log-in with the social network. It decides what that one means.
    std::optional<AuthTokenType> logOutFrom_;
    bool isLeaving_ = false; // because the player wants to, and not for a restart of the game alone
    double began_ = 0;
};

} // namespace bingo
