/*
 * Keeps alerts in a queue whose front is the one on show. The device's notice and the button of a
 * drawn alert both end in processDialogResponse(), which removes the front, announces the answer
 * and moves on.
 */
#include "src/app/common/controllers/NativeDialogController.h"

#include "src/app/common/views/AlertView.h"

namespace bingo {

void NativeDialogController::postConstruct() {
    on(AppNativeDialogEvent::DISPLAY_ALERT, &NativeDialogController::queueAlert);
    native_ = device->open("alert");
    if (native_)
        on(native_->events, platform::DeviceNotice::TYPE, [this](const platform::DeviceNotice& notice) {
            // Without an alert on show the queue may be empty, and there would be no front to
            // answer.
            if (notice.code == "CLOSED" && isShown_)
                processDialogResponse(platform::Json(notice.text).integer());
        });
}

void NativeDialogController::queueAlert(const DataEvent<Alert>& request) {
    queue_.push_back(request.data);
    // With more in the queue, an earlier alert is still open and its answer brings up this one.
    if (queue_.size() == 1) displayAlert();
}

void NativeDialogController::displayAlert() {
    isShown_ = true;
    const Alert& alert = queue_.front();
    if (native_) { // it has room for two buttons
        const auto label = [&](std::size_t i) { return i < alert.buttons.size() ? alert.buttons[i] : ""; };
        native_->call("show",
                      {alert.title, alert.message, alert.buttons.empty() ? "OK" : label(0), label(1)});
        return;
    }
    // Alerts can come before any other art is there.
    const auto art = platform::TextureAtlas::load(
        folders->application.path("assets/common/highRes/rivavazaz_settings_loadingbarAtlas"));
    auto& stage = application->stage;
    drawn_ = stage.overlay().add<AlertView>(alert, art, stage.width(), stage.height(),
                                            [this](int button) { processDialogResponse(button); });
}

void NativeDialogController::processDialogResponse(int button) {
    // Copied because the alert is destroyed by the next line.
    const std::string id = queue_.front().id;
    queue_.pop_front();
    isShown_ = false;
    if (drawn_) drawn_->removeFromParent();
    drawn_.reset();
    dispatch(AppNativeDialogEvent::ALERT_CLOSED, AlertAnswer{button, id});
    // A listener may have asked for an alert during the dispatch and so put it on show already;
    // the flag keeps it from being shown twice.
    if (isOpen() && !isShown_) displayAlert();
}

} // namespace bingo
