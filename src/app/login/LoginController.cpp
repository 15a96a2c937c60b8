/*
 * Drives the log-in as a chain of events: it reads the saved record, goes on as guest or with
 * Facebook, and ends with the step to the lobby. Saving, registering and the Facebook log-in are
 * asked for by dispatch, and their answers come back to the handlers bound in postConstruct.
 * UserLoginModel and MainUserModel hold the identity that these steps share, so they are filled
 * before LOG_IN goes out. logOutFrom_ carries one more fact across a log-out or a conflict: whose
 * session ended, which decides what the next Facebook answer does.
 */
#include "src/app/login/LoginController.h"

#include "src/shared/event/app/NavigationEvents.h"
#include "src/shared/event/app/RequestEvents.h"
#include "src/shared/util/Patience.h"

namespace bingo {

using enum AuthTokenType;

void LoginController::postConstruct() {
    using Self = LoginController;
    on(MobileStartupEvent::SPLASH_SCREEN_HIDDEN, &Self::start);
    on(MobileStartupEvent::LOGIN_TYPE_SELECTED, &Self::onLoginTypeSelected);
    on(FBLoginResponseEvent::TYPE, &Self::onFBLoginSuccess);
    for (const auto& error : {FBLoginErrorResponseEvent::OPERATION_CANCELED,
                              FBLoginErrorResponseEvent::ERROR_USER_IOS_FB_APPLICATION_TURNED_OFF,
                              FBLoginErrorResponseEvent::ERROR_UNKNOWN})
        on(error, &Self::onFBLoginFailed);
    on(LoginStatusEvent::LOGIN_COMPLETE, &Self::onLoggedIn);
    on(LoginStatusEvent::LOGIN_FAILED, &Self::onFailed);
    on(LoginStatusEvent::FACEBOOK_LINK_ERROR, &Self::onConflict);
    on(LoginStatusEvent::FACEBOOK_INVALID_TOKEN, &Self::showLoginChoice);
    on(LoginStatusEvent::RESET_USER, &Self::onReset, Hears::LATE); // when the record has gone, or stayed
    on(AppEvent::LOG_OUT_FB, &Self::logOut);
    on(AppEvent::LOG_IN_OUT, &Self::onLoggedOut);
}

void LoginController::start() {
    // Kept for the duration that onLoggedIn logs; a log-out starts it anew.
    began_ = platform::Loop::current().now();
    logger().info("[LoginController] Splash screen hidden: retrieve login session + FB init");
    dispatch(RateMeEvent::INIT);
    dispatch(FBInitEvent(config->FBappId));
    tryAutoLogin();
}

// Needs the record at once: PersistentLoginDataController fills userPersistentData while the
// dispatch runs, and the next line reads it. A FACEBOOK record goes through Facebook again with
// its saved token, a VARNO record goes straight to LOG_IN, and anything else ends at the choice.
void LoginController::tryAutoLogin() {
    dispatch(MobileStartupEvent::RETRIEVE_PERSISTENT_LOGIN_DATA);
    const Json record = startup->userPersistentData;
    if (!record.exists()) {
        logger().info("[LoginController] Nothing found: displaying login screen (should be a 1st install)");
        return showLoginChoice();
    }
    takeOver(record);
    if (login->authTokenType == FACEBOOK) {
        logger().info("[LoginController] Auto-logging to FB");
        loginWithFacebook(mainUser->userToken);
    } else if (login->authTokenType == VARNO) {
        logger().info("[LoginController] Auto-logging as Guest");
        dispatch(MobileStartupEvent::SHOW_SPIN);
        dispatch(UserLoginEvent::LOG_IN);
    } else {
        logger().info("[LoginController] Auto-logging impossible with persistent data, displaying login "
                      "screen");
        showLoginChoice();
    }
}

// Copies a record into the models that the log-in reads. A missing or unknown type is only logged
// here; the caller decides by the authTokenType that comes out.
void LoginController::takeOver(const Json& record) {
    const Json& type = record["auth_token_type"];
    if (!type.exists())
        logger().warn("[LoginController] No auth_token_type");
    else if (!getByName(type.text()))
        logger().warn("[LoginController] Unknown auth_token_type: {0}", type.text());
    login->authTokenType = authTokenTypeOf(record);
    login->userId = record.at("user.id").text();
    mainUser->userToken = record["auth_token"].text();
    mainUser->isGuestAccount = login->authTokenType == VARNO;
    dispatch(DeviceInfoEvent());
}

void LoginController::onLoginTypeSelected(const DataEvent<std::string>& choice) {
    if (choice.data == "guest") loginAsGuest();
    if (choice.data == "FB") loginWithFacebook();
}

// Looks for a guest to go on with before a new one is registered: the saved record if it is a
// guest's, otherwise the backup. With a Facebook record saved and a guest in the backup, isSaved
// is false and the backup is taken over.
void LoginController::loginAsGuest() {
    dispatch(MobileStartupEvent::RETRIEVE_PERSISTENT_LOGIN_DATA);
    dispatch(LoginStatusEvent::RETRIEVE_BACKUP_GUEST_DATA);
    const bool isSaved = authTokenTypeOf(startup->userPersistentData) == VARNO;
    const Json guest = isSaved ? startup->userPersistentData : startup->backupGuestData;
    // A Facebook id left from an earlier session would otherwise go into the guest's player in
    // createPlayer.
    login->facebookId.reset();
    if (guest.exists()) {
        takeOver(guest);
        mainUser->isGuestAccount = true;
        mainUser->welcomeCurrencyCollected = guest["welcomeCurrencyCollected"].flag();
        // Sent although nobody was registered just now, so that a guest from the backup becomes
        // the saved record again.
        dispatch(LoginStatusEvent::REGISTRATION_COMPLETE, guest);
        return dispatch(UserLoginEvent::LOG_IN);
    }
    mainUser->isGuestAccount = true;
    dispatch(DeviceInfoEvent());
    // LOG_IN needs the account, so it waits for the registration. The handler for a failure is
    // empty because onFailed hears the same LOGIN_FAILED and brings the choice back.
    flow()
        .dispatch(UserLoginEvent::REGISTER)
        .waitFor(LoginStatusEvent::REGISTRATION_COMPLETE)
        .orElse(LoginStatusEvent::LOGIN_FAILED, [] {})
        .dispatch(UserLoginEvent::LOG_IN)
        .start();
}

void LoginController::loginWithFacebook(const std::string& savedToken) {
    dispatch(MobileStartupEvent::SHOW_SPIN);
    dispatch(FBLoginEvent(savedToken));
}

void LoginController::onFBLoginSuccess(const FBLoginResponseEvent& answer) {
    dispatch(MobileStartupEvent::HIDE_LOGIN_CHOICE);
    mainUser->isGuestAccount = false;
    mainUser->userToken = answer->accessToken;
    login->facebookId = answer->id;
    login->authTokenType = FACEBOOK;
    dispatch(DeviceInfoEvent());

    // A guest who left for this keeps the account and links it. Somebody else begins anew, and the servers
    // tell which account is theirs.
    const bool isSwap = logOutFrom_ == FACEBOOK;
    // With logOutFrom_ at VARNO and a userId of g1, this is skipped and LOG_IN goes out for g1
    // with the Facebook token. With FACEBOOK, or with no userId, the id of the answer takes its
    // place and is saved as a new record.
    if (isSwap || login->userId.empty()) {
        login->userId = answer->id;
        Json account;
        account.member("auth_token") = answer->accessToken;
        account.member("user.id") = answer->id;
        dispatch(LoginStatusEvent::REGISTRATION_COMPLETE, account);
    }
    if (isSwap) login->loginStatus = LoginStatus::NONE;
    if (!logOutFrom_) createPlayer();
    // Comes after the tests above, which still read it. Left at FACEBOOK, it would make the next
    // answer count as a swap too.
    logOutFrom_.reset();
    dispatch(UserLoginEvent::LOG_IN);
}

void LoginController::onFBLoginFailed(const FBLoginErrorResponseEvent& error) {
    logger().warn("[LoginController] FB Loging error : {0}, reason : {1}", error, error.reason);
    showLoginChoice();
}

void LoginController::onConflict(const DataEvent<Json>& owner) {
    logger().info("[LoginController] Conflict during logging: backup persistant data + update persistant "
                  "data with conflict");
    // The owner's record has to be saved first, because tryAutoLogin reads it back from there.
    dispatch(LoginStatusEvent::BACKUP_CONFLICTED_GUEST_DATA, owner.data);
    // Taken before tryAutoLogin, whose takeOver writes the type of the new record over it. After a
    // Facebook log-in this is FACEBOOK, so the answer that follows counts as a swap.
    logOutFrom_ = login->authTokenType;
    login->loginStatus = LoginStatus::NONE;
    tryAutoLogin();
}

void LoginController::onLoggedIn(const DataEvent<LoginSession>&) {
    logger().info("[LoginController] User logged in Varnos servers");
    logger().debug("[LoginController] Time between splash screen and lobby loading: {0} seconds",
                   platform::Loop::current().now() - began_);
    createPlayer();
    remoteLog->loggingParams().addParameter("user_id", login->userId);
    remoteLog->loggingParams().addParameter("facebook_id", login->facebookId.value_or(""));
    logger().info("[LoginController] Prepare store transactions management");
    // The lobby waits for the store, but no longer than OPTIONAL_ANSWER_SECONDS, so a store that
    // doesn't answer can't keep the player out.
    flow()
        .dispatch(UserGetDataEvent::DAILY_REWARD, mainUser->userVO)
        .dispatch(MixPanelEvent::RECORD_STARTUP_START_TIME_STAMP)
        .dispatch(TransactionEvent::INITIALIZE)
        .waitFor(TransactionEvent::INITIALIZATION_COMPLETE)
        .orGoOnAfter(OPTIONAL_ANSWER_SECONDS)
        .call([this] { logger().info("[LoginController] Store transactions management ready"); })
        .dispatch(AppNavigationEvent::STARTUP_TO_LOBBY)
        .start();
}

// Builds the player from the ids as they stand, so userId and facebookId must be set before the
// call.
void LoginController::createPlayer() {
    mainUser->userVO =
        UserVO::createUser(login->userId, login->facebookId, true, {config->baseURL, config->socialURL});
    mainUser->setFbPermissions({});
}

void LoginController::onFailed() {
    if (mainUser->isGuestAccount) logger().info("[LoginController] Guest login chain failed");
    dispatch(MobileErrorEvent::STARTUP_SERVER_ERROR);
    showLoginChoice();
}

void LoginController::onReset() {
    // A guest whose record stays can still link the account.
    dispatch(MobileStartupEvent::RETRIEVE_PERSISTENT_LOGIN_DATA);
    // Being bound as Hears::LATE, this finds the record already removed or kept. If it is gone the
    // id comes out empty, and onFBLoginSuccess then takes the id of its answer.
    login->userId = startup->userPersistentData.at("user.id").text();
}

void LoginController::logOut() {
    // Has to be set before the restart, since onLoggedOut tells by it whether the player asked to
    // leave.
    isLeaving_ = true;
    if (login->authTokenType == FACEBOOK) {
        logger().info("[LoginController] FB user is logging out");
        dispatch(FBServiceEvent::LOG_OUT_FB);
        dispatch(LoginStatusEvent::RESET_USER);
    } else {
        logger().info("[LoginController] Guest user is logging out");
    }
    dispatch(RestartApplicationEvent());
}

void LoginController::onLoggedOut() {
    logger().info("[LoginController] User logged out");
    began_ = platform::Loop::current().now();
    // Reads and clears the flag in one step, so that a later restart of the game logs in by itself
    // again.
    if (!std::exchange(isLeaving_, false)) return tryAutoLogin();
    logOutFrom_ = login->authTokenType;
    // A Facebook user leaves for the choice. A guest leaves for Facebook, with the userId still in
    // place, which is how the account gets linked.
    if (login->authTokenType == FACEBOOK)
        showLoginChoice();
    else if (login->authTokenType == VARNO)
        loginWithFacebook();
    else
        logger().error("don't know how to handle the logout/login");
}

} // namespace bingo
