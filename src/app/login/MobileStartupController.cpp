/*
 * Runs the startup as one flow, from START to the hiding of the splash screen, where
 * LoginController takes over. Each waitFor holds the flow until its step has answered, so the
 * screen is set up before the ping, and the ping succeeds before the update check. The maintenance
 * check comes last and can leave the player at an alert; closing that alert starts the check
 * again.
 */
#include "src/app/login/MobileStartupController.h"

#include "src/app/common/controllers/ErrorManagementController.h"
#include "src/app/login/ServerChecks.h"
#include "src/shared/event/app/NavigationEvents.h"
#include "src/shared/event/rest/OutputEvents.h"

namespace bingo {

void MobileStartupController::postConstruct() {
    on(StartupEvent::START, &MobileStartupController::start);
    on(AppNativeDialogEvent::ALERT_CLOSED, &MobileStartupController::onAlertClosed);
}

void MobileStartupController::start() {
    logger().debug("[STARTUP] Startup started");
    auto& steps = flow();
    if (Build::KIND != "release")
        steps.dispatch(MobileStartupEvent::PROMPT_FOR_CLEAR_DATA)
            .waitFor(MobileStartupEvent::CLEAR_DATA_COMPLETE);
    steps.dispatch(SettingsEvent(config->storeId))
        .dispatch(MobileStartupEvent::INIT_RENDERER)
        .waitFor(MobileStartupEvent::INIT_RENDERER_COMPLETE)
        .dispatch(MobileStartupEvent::DETECT_SCREEN_CONFIG)
        .waitFor(MobileStartupEvent::DETECT_SCREEN_CONFIG_COMPLETE)
        .dispatch(MobileStartupEvent::REGISTER_COMMON_ASSETS_PATHS)
        .dispatch(PingEvent::SEND, "http://" + config->serverURL() + "/info")
        .waitFor(PingEvent::SUCCESS)
        .dispatch(MobileStartupEvent::CHECK_FOR_APPLICATION_UPDATE)
        .waitFor(MobileStartupEvent::CHECK_FOR_APPLICATION_UPDATE_COMPLETE)
        .call(&MobileStartupController::checkMaintenance)
        .start();
}

void MobileStartupController::checkMaintenance() {
    dispatch(CheckMaintenanceEvent(this, &MobileStartupController::onMaintenanceOff,
                                   [this] { isHeldUp_ = true; }));
}

void MobileStartupController::onMaintenanceOff() {
    // LoginController begins on SPLASH_SCREEN_HIDDEN, so the plugin must be up before the splash
    // screen goes, or nobody would hear it.
    flow()
        .dispatch(LoginPluginEvent::INIT_LOGIN)
        .waitFor(LoginPluginEvent::LOGIN_INITIALIZED)
        .dispatch(MobileStartupEvent::HIDE_SPLASH_SCREEN)
        .start();
}

void MobileStartupController::onAlertClosed(const DataEvent<AlertAnswer>& answer) {
    const std::string& id = answer.data.id;
    if (id != MaintenanceController::ALERT && id != ErrorManagementController::NO_AVAILABLE_CONNECTION)
        return;
    // These alerts can also close at other times, so only a startup that was held up checks again.
    // The flag is cleared before the new check, which may set it once more.
    if (std::exchange(isHeldUp_, false)) checkMaintenance();
}

} // namespace bingo
