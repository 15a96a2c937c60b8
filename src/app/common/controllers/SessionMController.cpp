/*
 * Connects the game to a rewards service on the device. A session is opened on INIT, and session_
 * stays null if the setting or the platform rules it out, which turns the other methods into
 * no-ops. Game events and the service's notices lead to update(), which copies the service's count
 * and badge state into the model and may announce a new achievement.
 */
#include "src/app/common/controllers/SessionMController.h"

#include "src/shared/event/app/RequestEvents.h"

namespace bingo {

void SessionMController::postConstruct() {
    on(SessionMEvent::INIT, &SessionMController::start);
    on(SessionMEvent::LOG_ACTION, &SessionMController::logAction);
    on(SessionMEvent::OPEN_SESSION_M, &SessionMController::openPortal);
    on(AppEvent::LOBBY_READY, [this] { update(Badge::QUIET); });
}

void SessionMController::start() {
    session_ = settings->sessionMEnabled() ? device->open(SERVICE) : nullptr;
    // A service that gives no answer is treated like an unsupported platform.
    if (!session_ || !session_->attempt("isSupportedPlatform").value_or(Json()).flag()) {
        logger().info("There is no rewards portal in this run");
        session_ = nullptr;
        model->isEnabled = false;
        return;
    }
    isActionLogged_ = false;
    // Listening starts before the session does, so notices sent during its start are heard.
    on(session_->events, platform::DeviceNotice::TYPE, &SessionMController::onNotice);
    session_->attempt("startSession", {config->sessionMId});
    update(Badge::QUIET);
}

void SessionMController::logAction(const DataEvent<std::string_view>& action) {
    if (!session_) return;
    isActionLogged_ = true;
    session_->attempt("logAction", {action.data});
}

void SessionMController::openPortal() {
    if (!session_) return;
    isPortalOpen_ = true;
    session_->attempt("openPortal");
}

void SessionMController::onNotice(const platform::DeviceNotice& notice) {
    const std::string& code = notice.code;
    if (code == "USER_UPDATED" || code == "UNCLAIMED_ACHIEVEMENT") return update(Badge::MAY_SHOW);
    if (code == "SESSION_STATE_CHANGED") return update(Badge::QUIET);
    // The activity notices below matter only for a portal opened through openPortal().
    if (!isPortalOpen_) return;
    if (code == "ACTIVITY_PRESENTED" || code == "USER_ACTION" || code == "ACTIVITY_DISMISSED")
        update(Badge::QUIET);
    if (code == "ACTIVITY_DISMISSED" || code == "ACTIVITY_UNAVAILABLE") isPortalOpen_ = false;
}

void SessionMController::update(Badge badge) {
    if (!session_) return;
    const int count = session_->attempt("getUser").value_or(Json())["unclaimedAchievementCount"].integer();
    // Compared before the model takes the new count. With 2 in the model and 3 from the service, a
    // MAY_SHOW update announces it once an action has been logged; the next one finds 3 against 3
    // and stays quiet. A QUIET update that takes the 3 first also uses up the growth.
    const bool hasGrown = count > model->unclaimedAchievementCount;
    model->unclaimedAchievementCount = count;
    model->isEnabled = session_->attempt("shouldShowBadge").value_or(Json()).flag();
    if (badge == Badge::MAY_SHOW && isActionLogged_ && hasGrown) dispatch(SessionMEvent::SHOW_NOTIFICATION);
}

} // namespace bingo
