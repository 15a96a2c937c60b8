#include "src/app/login/ServerChecks.h"

#include "platform/core/Beans.h"
#include "src/app/common/controllers/ErrorManagementController.h"
#include "src/shared/event/app/NavigationEvents.h"
#include "src/shared/util/Patience.h"

namespace bingo {

void PingController::postConstruct() {
    on(PingEvent::SEND, [this](const DataEvent<std::string>& request) {
        url_ = request.data;
        ping();
    });
    on(AppNativeDialogEvent::ALERT_CLOSED, [this](const DataEvent<AlertAnswer>& answer) {
        if (!url_.empty() && answer.data.id == ErrorManagementController::NO_AVAILABLE_CONNECTION) ping();
    });
}

void PingController::ping() {
    keep(http->send({.url = url_, .limit = 5}, [this](const platform::HttpAnswer& answer) {
        if (!answer.ok())
            return dispatch(MobileErrorEvent::PING_ERROR, std::to_string(answer.status), answer.error);
        url_.clear();
        dispatch(PingEvent::SUCCESS);
    }));
}

void VersionControlController::postConstruct() {
    on(MobileStartupEvent::CHECK_FOR_APPLICATION_UPDATE, &VersionControlController::check);
    on(AppNativeDialogEvent::ALERT_CLOSED, &VersionControlController::onAlertClosed);
}

void VersionControlController::check() {
    patience_ = after(OPTIONAL_ANSWER_SECONDS, &VersionControlController::goOn);
    versions
        ->post({{"appId", config->FBappId}, {"platformId", config->storeId}, {"version", config->appVersion}})
        ->then(this, &VersionControlController::onChecked, [this](const platform::HttpAnswer& fault) {
            logger().fatal("Unable to perform version check : {0}", fault.error);
            goOn();
        });
}

void VersionControlController::onChecked(const platform::Json& reply) {
    const std::string status = reply["status"].text();
    message_ = reply["message"].text();
    logger().info("Version check complete");
    if (status == "REQUIRED_UPGRADE") return demandUpdate();
    if (status == "SUGGESTED_UPGRADE") on(EnterLobbyEvent::TYPE, &VersionControlController::offerUpdate);
    goOn();
}

void VersionControlController::goOn() {
    if (!std::exchange(hasGoneOn_, true)) dispatch(MobileStartupEvent::CHECK_FOR_APPLICATION_UPDATE_COMPLETE);
}

void VersionControlController::demandUpdate() {
    patience_->end();
    dispatch(AppNativeDialogEvent::DISPLAY_ALERT,
             Alert{"Update Needed", message_, {"Download"}, "Update_needed"});
}

void VersionControlController::offerUpdate() {
    off(EnterLobbyEvent::TYPE, &VersionControlController::offerUpdate);
    dispatch(AppNativeDialogEvent::DISPLAY_ALERT,
             Alert{"Update Available", message_, {"No", "Update Now"}, "Update_dialog"});
}

void VersionControlController::onAlertClosed(const DataEvent<AlertAnswer>& answer) {
    const auto& [button, id] = answer.data;
    const bool isNeeded = id == "Update_needed";
    if (!isNeeded && id != "Update_dialog") return;
    if (isNeeded || button == 1) device->openLink(config->appDownloadURL);
    if (isNeeded) return demandUpdate(); // for who comes back without it
    beans().remove(*this);
}

void MaintenanceController::postConstruct() {
    on(CheckMaintenanceEvent::TYPE, [this](const CheckMaintenanceEvent& event) { check(event, scene_); });
    on(AppNavigationEvent::SCENE_LEFT, [this] { scene_.endTies(); });
    on(AppEvent::LOG_IN_OUT, [this] {
        scene_.endTies();
        run_.endTies();
    });
    on(AppNativeDialogEvent::ALERT_CLOSED, &MaintenanceController::onAlertClosed);
}

void MaintenanceController::check(const CheckMaintenanceEvent& event, Owner& keeper) {
    const auto answer = event.answer;
    const auto patience = keeper.after(OPTIONAL_ANSWER_SECONDS, [answer] { answer->give(true); });
    maintenance->get({{"appId", config->FBappId}, {"storeId", config->storeId}})
        ->then(
            &keeper,
            [=, this](const platform::Json& reply) {
                logger().info("Maintenance check complete");
                const bool isOff = reply["state"].text() == "MAINTENANCE_INACTIVE";
                if (!isOff) showAlert();
                answer->give(isOff);
            },
            [=, this](const platform::HttpAnswer& fault) {
                if (!patience->running()) return logger().warn("The maintenance check failed late");
                dispatch(MobileErrorEvent::MAINTENANCE_ERROR, std::to_string(fault.status), fault.error);
                answer->give(false);
            });
}

void MaintenanceController::showAlert() {
    isTold_ = true;
    const bool isPlaying = navigation->isPlayingGame;
    dispatch(AppNativeDialogEvent::DISPLAY_ALERT,
             Alert{"Maintenance",
                   isPlaying ? "The game is currently under maintenance."
                             : "The game is currently under maintenance. Come back later!",
                   {isPlaying ? "OK" : "Restart"},
                   std::string(ALERT)});
}

void MaintenanceController::onAlertClosed(const DataEvent<AlertAnswer>& answer) {
    const std::string& id = answer.data.id;
    const bool wantsRestart = id == ALERT
                                  ? std::exchange(isTold_, false)
                                  : id == ErrorManagementController::NO_AVAILABLE_CONNECTION && isRestartDue_;
    if (!wantsRestart) return;
    isRestartDue_ = false;
    // The round may have ended, or begun, since the question. The start-up asks again by itself.
    if (navigation->isPlayingGame || dispatcher->isIn(INIT_TAG)) return;
    const auto restart = [this] { dispatch(RestartApplicationEvent()); };
    check(CheckMaintenanceEvent(this, restart, [this] { isRestartDue_ = !isTold_; }), run_);
}

} // namespace bingo
