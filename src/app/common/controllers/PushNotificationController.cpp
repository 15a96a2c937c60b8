/*
 * Decides when push notifications are set up, and sets them up. For two stores evaluate() goes
 * ahead at once; elsewhere it first asks with an alert, and a refusal puts the question off for
 * some hours. The outcome is saved in the store, where the next evaluation reads it. The second
 * controller talks to Urban Airship and remembers the user id, since id and set-up can come in
 * either order.
 */
#include "src/app/common/controllers/PushNotificationController.h"

#include "platform/device/Clock.h"

namespace bingo {

namespace {
constexpr auto KEY = SavedDataEnum::SAVED_PUSH_NOTIF_ID;
constexpr const char *LAST_ASKED = "lastFakePromptShownTimestamp", *STARTED = "realPromptShownBefore",
                     *DIALOG_ID = "PN_dialog";
} // namespace

void PushNotificationController::postConstruct() {
    on(PushNotificationEvent::EVALUATE_PUSH_NOTIFICATION_STATUS, &PushNotificationController::evaluate);
}

void PushNotificationController::preDestroy() { logger().debug("[PushNotificationController] destroy"); }

void PushNotificationController::evaluate() {
    read();
    // Sent before any decision, so that the id is known by the time INIT_URBAN_AIRSHIP is handled.
    dispatch(PushNotificationEvent::SET_USER_ID);
    if (realPromptShownBefore_) return;
    if (config->storeId == StoreEnum::GPLAY || config->storeId == StoreEnum::AMAZON) return decide(true);
    // The clock counts milliseconds and an hour has 3600000 of them; an interval of 24 hours would
    // make 86400000.
    if (platform::deviceTime()
        <= lastFakePromptShownTimestamp_ + FAKE_PROMPT_DISPLAY_INTERVAL_HOURS * 3600000.0)
        return;
    // Listens only while the question is open, and starts before the alert is requested, so that
    // no answer is missed.
    on(AppNativeDialogEvent::ALERT_CLOSED, &PushNotificationController::onAlertClosed);
    dispatch(AppNativeDialogEvent::DISPLAY_ALERT,
             Alert{"Get Notified!",
                   "Allow Push Notifications to get messages about free gifts and special events!",
                   {"Don't Allow", "Ok"},
                   DIALOG_ID});
}

// The store tells a damaged record as a missing one.
void PushNotificationController::read() {
    const Json record = store->read(KEY);
    if (!record.exists()) return;
    // Half a record is of no use: it is removed, and both members keep their values.
    if (!record[LAST_ASKED].exists() || !record[STARTED].exists()) {
        logger().warn("Invalid push notifs data, cleaning local store");
        store->remove(KEY);
        return;
    }
    lastFakePromptShownTimestamp_ = record[LAST_ASKED].number();
    realPromptShownBefore_ = record[STARTED].flag();
}

void PushNotificationController::onAlertClosed(const DataEvent<AlertAnswer>& answer) {
    // Answers to all alerts arrive here, so those to other alerts are passed over and the listener
    // stays.
    if (answer.data.id != DIALOG_ID) return;
    off(AppNativeDialogEvent::ALERT_CLOSED, &PushNotificationController::onAlertClosed);
    // Buttons are counted from 0 in the order of the alert's list, so 1 is "Ok".
    decide(answer.data.button == 1);
}

void PushNotificationController::decide(bool isAllowed) {
    // The time is taken for a refusal too, which starts the wait until the next question.
    lastFakePromptShownTimestamp_ = platform::deviceTime();
    if (isAllowed) {
        dispatch(PushNotificationEvent::INIT_URBAN_AIRSHIP);
        realPromptShownBefore_ = true;
    }
    // If saving fails, the members still hold for this run, as read() leaves them alone when there
    // is no record.
    if (store->save(KEY, Json::Object{{LAST_ASKED, lastFakePromptShownTimestamp_},
                                      {STARTED, realPromptShownBefore_}}))
        logger().info("Saved push notifs data to local store {0}", KEY);
    else
        logger().error("Error when saving push notifs data : {0}", "the store can't be written");
}

void UrbanAirshipController::postConstruct() {
    on(PushNotificationEvent::INIT_URBAN_AIRSHIP, &UrbanAirshipController::setUp);
    on(PushNotificationEvent::SET_USER_ID, &UrbanAirshipController::takeUserId);
}

void UrbanAirshipController::preDestroy() {
    logger().debug("[Urban Airship] destroy");
    partnerId_.clear();
}

void UrbanAirshipController::setUp() {
    using urbanairship::UrbanAirship;
    if (!UrbanAirship::isSupported(*device))
        return logger().warn(
            "[Urban Airship] Urban airship is not supported on this platform (not android or ios!)");
    try {
        // If this throws, push_ isn't assigned.
        push_ = make<UrbanAirship>(*device, application->active,
                                   UrbanAirship::AUTO_ALERT | UrbanAirship::AUTO_BADGE);
        push_->setPushEnabled(true);
        push_->setTags({config->storeId});
        // Without an id yet, the alias is left to takeUserId().
        if (!partnerId_.empty()) push_->setAlias(partnerId_);
    } catch (const std::runtime_error& missing) {
        logger().warn("Going on without {0}: {1}", UrbanAirship::ID, missing.what());
    }
}

void UrbanAirshipController::takeUserId() {
    // Kept even without push_, for a set-up that comes later.
    partnerId_ = mainUser->thirdPartyId;
    if (push_) push_->setAlias(partnerId_);
}

} // namespace bingo
