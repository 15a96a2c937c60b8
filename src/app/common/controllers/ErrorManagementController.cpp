/*
 * Turns failure events into alerts and log lines. One table pairs event types with alerts; show()
 * notes an alert's id as awaited and sends it off, and the answer comes back with that id and a
 * button index, which a second table maps to an effect. Logging has its own subscriptions, so an
 * IoErrorEvent both shows an alert and writes a line. Answers to NO_CONNECTION have no effect
 * here, though the id is public in the header.
 */
#include "src/app/common/controllers/ErrorManagementController.h"

#include "src/shared/event/app/LoginEvents.h"
#include "src/shared/event/app/NavigationEvents.h"
#include "src/shared/event/rest/RestServiceErrorEvent.h"

#include <algorithm>

namespace bingo {

namespace {
using platform::Level;

// The parentheses are needed: a std::string isn't made implicitly from a string_view, so the =
// form of the other ids wouldn't compile. These ids tie an alert to its rows in onAlertClosed.
const std::string NO_CONNECTION(ErrorManagementController::NO_AVAILABLE_CONNECTION),
    FB_TOKEN_ERROR = "ErrorManagementController.LOGIN_STATUS_FB_TOKEN_ERROR",
    VARNO_TOKEN_ERROR = "ErrorManagementController.LOGIN_STATUS_VARNO_TOKEN_ERROR",
    UNKNOWN_ERROR = "unknownError", FLUSH_GUEST = "flush_guest_persistent_datas",
    DISCONNECTION = "disconnection";

// Objects at namespace scope are initialised from top to bottom within a file, so the ids and
// these texts must stay above the tables that read them.
const std::string noConnection =
    "There was an error connecting to the game. Please check your internet connection.";
const std::string noContent =
    "Connection error! Content cannot be downloaded at this time. Please try again later.";

/// What the player is told on an event.
const std::vector<std::pair<EventKind, Alert>> alerts = {
    {FBLoginErrorResponseEvent::ERROR_USER_IOS_FB_APPLICATION_TURNED_OFF,
     {"App Disabled", "Go to Settings > Facebook and turn ON KUVO Bingo"}},
    {FBLoginErrorResponseEvent::ERROR_UNKNOWN,
     {"Error",
      "An unknown error has occurred. Please try again later. If the error persists please contact customer "
      "support.",
      {"OK", "Support"},
      UNKNOWN_ERROR}},
    {LoginStatusEvent::FACEBOOK_INVALID_TOKEN,
     {"Facebook Error",
      "Failed to log into Facebook. Please try again.",
      {"OK", "Try again"},
      FB_TOKEN_ERROR}},
    {MobileErrorEvent::STARTUP_SERVER_ERROR, {"Connection Error", noConnection}},
    {MobileErrorEvent::ASSET_LOADING_ERROR, {"Connection Error", noContent}},
    {MobileErrorEvent::ASSET_CORRUPT_ERROR, {"Connection Error", noContent}},
    {MobileErrorEvent::STILL_LOADING, {"Not Ready Yet", "Still loading. Please try again in a moment."}},
    {MobileErrorEvent::DISK_SPACE_ERROR,
     {"Not Enough Memory",
      "Not enough memory available! Please free up at least 25 MB to install new content."}},
    {MobileErrorEvent::PING_ERROR, {"Connection Error", noConnection, {"TRY AGAIN"}, NO_CONNECTION}},
    {MobileErrorEvent::MAINTENANCE_ERROR, {"Connection Error", noConnection, {"TRY AGAIN"}, NO_CONNECTION}},
    {IoErrorEvent::TYPE, {"Connection Error", noConnection, {"TRY AGAIN"}, NO_CONNECTION}},
};
// Those that depend on more than the event's type.
const Alert guestRefused = {"Connection Error",
                            "Failed to load your profile information (support id: {0}). Please try again "
                            "later or contact customer support ",
                            {"OK", "Reset guest account"},
                            VARNO_TOKEN_ERROR},
            guestReset = {"Reset Guest Account", "Are you sure?", {"YES", "NO"}, FLUSH_GUEST},
            inactive = {"Disconnected",
                        "You were disconnected from the game due to inactivity. Reconnect to jump back into "
                        "the action!",
                        {"Reconnect"},
                        DISCONNECTION},
            cutOff = {"Disconnection",
                      "Connection to the game server lost. Use the button below to reconnect.",
                      {"Reconnect"},
                      DISCONNECTION};
} // namespace

void ErrorManagementController::postConstruct() {
    // The type is built anew from its text, so that one handler without an argument serves events
    // with different data. The lambda keeps a reference into the table, which is good for as long
    // as the program runs; show() takes a copy, so the table stays as it is.
    for (const auto& [type, alert] : alerts)
        on(EventType<Event>(type.text()), [this, &alert = alert] { show(alert); });
    // Needs the user's id in the text, so it has no row in the table. The pattern is copied before
    // {0} is filled in: with the id 42 the copy reads "(support id: 42)", and the constant is
    // ready for the next time.
    on(LoginStatusEvent::VARNO_TOKEN_ERROR, [this](const DataEvent<std::string>& userId) {
        Alert alert = guestRefused;
        alert.message = platform::withArguments(alert.message, {userId.data});
        show(alert);
    });
    on(DisconnectionEvent::TYPE, &ErrorManagementController::onDisconnected);
    on(AppNativeDialogEvent::ALERT_CLOSED, &ErrorManagementController::onAlertClosed);
    logFailures();
}

// The id is noted before the dispatch, so an answer that came at once would already count, and
// before the move, which may leave the alert empty. The set holds an id once, however many alerts
// with it are open.
void ErrorManagementController::show(Alert alert) {
    awaited_.insert(alert.id);
    dispatch(AppNativeDialogEvent::DISPLAY_ALERT, std::move(alert));
}

// A closing by demand shows nothing. Inactivity has its own text, and each other reason counts as
// a lost link. Both alerts share one id, so their button has the same effect.
void ErrorManagementController::onDisconnected(const DisconnectionEvent& event) {
    if (event.data != "BY_DEMAND") show(event.data == "CLIENT_INACTIVITY_TIMED_OUT" ? inactive : cutOff);
}

void ErrorManagementController::onAlertClosed(const DataEvent<AlertAnswer>& answer) {
    using Self = ErrorManagementController;
    // The button is the index in the alert's own list: for VARNO_TOKEN_ERROR 0 is "OK" and 1 is
    // "Reset guest account". A pair without a row, such as "OK" on UNKNOWN_ERROR, just closes the
    // alert. Rows that leave out isOnce get true.
    static const struct {
        const std::string& alert;
        int button;
        void (Self::*effect)();
        bool isOnce = true; // two of them that waited for each other have their effect once
    } effects[] = {
        {UNKNOWN_ERROR, 1, &Self::openSupport, false}, {FB_TOKEN_ERROR, 1, &Self::resetLogin},
        {VARNO_TOKEN_ERROR, 0, &Self::resetLogin},     {VARNO_TOKEN_ERROR, 1, &Self::confirmReset},
        {FLUSH_GUEST, 0, &Self::forgetGuest, false},   {FLUSH_GUEST, 1, &Self::resetLogin, false},
        {DISCONNECTION, 0, &Self::leaveRoom},
    };
    // With two lost-link alerts open, the set holds one DISCONNECTION. The first answer erases it,
    // gets 1 and leaves the room; the second gets 0 and its row is skipped. Erasing comes before
    // the effect, so an alert that the effect raises under the same id is awaited anew.
    const bool isFirst = awaited_.erase(answer.data.id) > 0;
    // No two rows share both id and button, so an answer has at most one effect. Keep it so when
    // adding rows, as the loop doesn't stop at a match.
    for (const auto& row : effects)
        if (row.alert == answer.data.id && row.button == answer.data.button && (isFirst || !row.isOnce))
            (this->*row.effect)();
}

void ErrorManagementController::openSupport() { device->openLink(config->supportURL); }

// Where "Try again" after Facebook, "OK" on a refused guest and "NO" to the reset all lead. The
// user is reset before the choice is shown, so the choice doesn't start from the old one.
void ErrorManagementController::resetLogin() {
    dispatch(LoginStatusEvent::RESET_USER);
    dispatch(MobileStartupEvent::SHOW_LOGIN_CHOICE);
}

// The question comes a moment after the first alert has closed, not while its answer is still
// being handled. Its own answer returns to onAlertClosed under FLUSH_GUEST.
void ErrorManagementController::confirmReset() {
    after(0.1, [this] { show(guestReset); });
}

// The backup is deleted before the login starts over; resetLogin alone would leave it in place.
void ErrorManagementController::forgetGuest() {
    dispatch(LoginStatusEvent::DELETE_BACKUP_GUEST_DATA);
    resetLogin();
}

// The answer may come late, when the player has already left the room. Then there is nothing to
// leave, and a scene change from the wrong scene must not begin.
void ErrorManagementController::leaveRoom() {
    if (navigation->currentState == GAMESCENE_STATE) dispatch(AppNavigationEvent::GAMESCENE_TO_LOBBY);
}

// Puts user id, address and port in front, so they fill {0} to {2} and a caller's own values start
// at {3}. A line with two values of its own thus uses {3} and {4}.
template <class... Args>
void ErrorManagementController::logServerError(std::string_view what, const Args&... args) const {
    // The link can fail before the user is known; the log then says "null" rather than leaving a
    // gap.
    const std::string id = mainUser->userID();
    logger().error(what, id.empty() ? "null" : id, config->serverURL(), config->serverPort, args...);
}

void ErrorManagementController::logFailures() {
    // Must stay static: the handlers below keep references to its rows long after this method has
    // returned.
    static const struct {
        MobileErrorEvent::Type type;
        Level level;
        const char* line;
    } errors[] = {
        {MobileErrorEvent::STARTUP_SERVER_ERROR, Level::Fatal,
         "Error while loading the game on startup main chain (MobileStartupController)"},
        {MobileErrorEvent::ASSET_LOADING_ERROR, Level::Fatal,
         "Error while loading the asset {0} with error text: {1}"},
        {MobileErrorEvent::ASSET_CORRUPT_ERROR, Level::Fatal, "Error while reading the asset {0}"},
        {MobileErrorEvent::PING_ERROR, Level::Error,
         "Ping Error statusCode={0} messageId= message={1} faultCode= faultString={1} faultDetails="},
        {MobileErrorEvent::MAINTENANCE_ERROR, Level::Error,
         "Maintenance call Error statusCode={0} messageId= message={1} faultCode= faultString={1} "
         "faultDetails="},
    };
    // Each line gets the error's name as {0} and its text as {1}, and takes what it needs: the
    // startup line uses neither, the ping line uses {1} twice.
    for (const auto& row : errors)
        on(row.type, [this, &row](const MobileErrorEvent& error) {
            logger().log(row.level, row.line, error.name, error.text);
        });

    // Failed REST calls are only logged here; the table of alerts has no row for them.
    on(RestServiceErrorEvent::REST_ERROR, [this](const RestServiceErrorEvent& error) {
        logger().error(
            "Error on REST call {0}  url={1} statusCode={2} errorMessage={3} errorDetail={4} errorCode=",
            error.actionId, error.url, error.faultEvent.status, error.faultEvent.error,
            error.faultEvent.body);
    });
    // A conflict is logged as a warning, one level below the other REST failures.
    on(RestServiceErrorEvent::INSUFFICIENT_ERROR, [this](const RestServiceErrorEvent& error) {
        logger().warn("Conflict 409 on REST service {0} url={1}", error.actionId, error.url);
    });
    on(IoErrorEvent::TYPE, [this](const IoErrorEvent& error) {
        logServerError("IOError on Game Server id={0} address={1} port={2} IOErrorType=ioError IOErrorID={3} "
                       "IOErrorText={4}",
                       error.data.value(), error.data.message());
    });
    on(IoSecurityErrorEvent::TYPE, [this](const IoSecurityErrorEvent& error) {
        logServerError("SecurityError on Game Server id={0} address={1} port={2} "
                       "SecurityErrorType=securityError SecurityErrorID={3} SecurityErrorText={4}",
                       error.data.value(), error.data.message());
    });
    on(ErrorEndEvent::TYPE, [this](const ErrorEndEvent& error) {
        logServerError("ErrorEndEvent on Game Server id={0} address={1} port={2} ErrorCode={3}", error.data);
    });
    on(ErrorUsePowerupEvent::TYPE, [this](const ErrorUsePowerupEvent& error) {
        logServerError("ErrorUsePowerupEvent on Game Server id={0} address={1} port={2} ErrorCode={3}",
                       error.data);
    });
    // The tickets are read when the error arrives, and they go before the code, because {3} is the
    // count and {4} the code.
    on(ErrorCardPurchaseEvent::TYPE, [this](const ErrorCardPurchaseEvent& error) {
        logServerError(
            "ErrorCardPurchaseEvent on Game Server id={0} address={1} port={2} userTickets={3} ErrorCode={4}",
            mainUser->inventory.energy, error.data);
    });
    // Both fields may be absent from the server's message; an absent one is logged as empty text.
    on(WarningEvent::TYPE, [this](const WarningEvent& warning) {
        logger().warn("WarningEvent (server warning) on Game Server WarningType={0} RejectedActionType={1}",
                      warning->warningType.value_or(""), warning->rejectedActionType.value_or(""));
    });
}

} // namespace bingo
