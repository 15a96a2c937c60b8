/*
 * Feeds the log to the servers and lets a server setting switch that on and off. The target is
 * built at once but joins the log only on LoggerEvent. Its switch follows the full set of settings
 * when that arrives, and later the single setting, which is asked for again on the way back to the
 * lobby and on entering the spindlex.
 */
#include "src/app/common/controllers/RemoteLoggerController.h"

#include "src/shared/event/app/AppEvents.h"
#include "src/shared/event/multiplayer/InputEvents.h"
#include "src/shared/event/rest/InputEvents.h"
#include "src/shared/event/rest/OutputEvents.h"
#include "src/shared/util/AtEnd.h"

namespace bingo {

void RemoteLoggerController::postConstruct() {
    const auto send = [this](std::string_view level, std::string_view category, const std::string& body) {
        // The address is put together for each call, so a changed restURL counts from the next
        // one.
        sendToURL(*http, config->restURL + "/clientlogs/")(level, category, body);
    };
    // Built here and not in createTarget(), because loggingParams() and the setting handlers use
    // target_ without a null check and may run first.
    target_ = std::make_shared<RemoteLoggingTarget>(send, Level::Info);
    on(LoggerEvent::TYPE, &RemoteLoggerController::createTarget);
    on(BackToLobbyConfirmEvent::TYPE, &RemoteLoggerController::askForSetting);
    on(EnterSpindlexEvent::TYPE, &RemoteLoggerController::askForSetting);
    on(SettingResponseEvent::TYPE, [this](const SettingResponseEvent& answer) { onSetting(answer.data); });
    // After the settings have been stored.
    on(
        SettingsResponseEvent::TYPE, [this] { target_->enable(settingsModel->clientLoggingEnabled()); },
        Hears::LATE);
}

void RemoteLoggerController::createTarget() {
    logger().debug("[RemoteLoggerController] create remote logger target");
    const std::pair<const char*, std::string> facts[] = {
        {"user_id", "Not logged yet"},  {"facebook_id", "Not logged yet"},
        {"libc_version", device->libc}, {"os", device->system + " " + device->version},
        {"app_type", "facebook"},       {"app_version", config->appVersion},
    };
    for (const auto& [name, value] : facts) target_->loggingParams.addParameter(name, value);
    addLogTarget(target_);
    // The clean-up holds its own pointer to the target, so it doesn't depend on the member still
    // being there.
    keep(atEnd([target = target_] { removeLogTarget(*target); }));
}

void RemoteLoggerController::askForSetting() {
    dispatch(SettingEvent(SettingEnum::CLIENT_LOGGING_ENABLED, config->storeId));
}

void RemoteLoggerController::onSetting(const SettingSD& setting) {
    // The same event type carries answers about other settings too.
    if (setting.id != idOf(SettingEnum::CLIENT_LOGGING_ENABLED)) return;
    settingsModel->setSettingById(SettingEnum::CLIENT_LOGGING_ENABLED, setting.value);
    // Only the exact text "true" enables it; any other value, an empty one included, disables it.
    enable(setting.value == "true");
}

void RemoteLoggerController::enable(bool on) {
    logger().debug("[RemoteLoggerController] {0} remote logger", on ? "enable" : "disable");
    target_->enable(on);
}

} // namespace bingo
