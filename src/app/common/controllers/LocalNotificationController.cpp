/*
 * Turns game events into reminders that the device shows later. Scheduling goes through
 * schedule(), which drops the request while reminders are blocked and otherwise replaces an
 * earlier reminder of the same code. Two store entries outlive a run: one whose mere presence
 * means blocked, and the fire date of the free chip, from which that reminder is set again at the
 * next start. The ticket timer at the end of the file only dispatches events, which the first
 * controller answers.
 */
#include "src/app/common/controllers/LocalNotificationController.h"

#include "platform/device/Clock.h"
#include "src/shared/event/app/LoginEvents.h"
#include "src/shared/event/app/RequestEvents.h"
#include "src/shared/event/rest/InputEvents.h"
#include "src/shared/event/rest/RestServiceErrorEvent.h"

namespace bingo {

namespace {
using platform::deviceTime;

constexpr LocalNotificationController::Reminder TICKET_REFILLED_NOTIFICATION{
    "ticketRefilledNotification", "Tickets refilled! Bellomar, it's BINGO o'clock!"},
    FREE_CHIP_NOTIFICATION{"freeChipNotification", "Zorvadoo! Claim Free Chip now!"},
    THREE_DAYS_ABSENCE_NOTIFICATION{"3daysAbsenceNotification",
                                    "Daub be a stranger! Bellomar for a Bingorific time!"},
    SEVEN_DAYS_ABSENCE_NOTIFICATION{
        "7daysAbsenceNotification",
        "Your Daubing fingers are well rested & your Tickets are loaded! Bingo time!"};
} // namespace

LocalNotificationController::LocalNotificationController(std::shared_ptr<platform::DeviceService> service)
    : service_(std::move(service)) {
    // Clears what an earlier run left with the device. held_ starts empty, so cancel() would pass
    // over those codes.
    service_->attempt("cancelAll");
}

void LocalNotificationController::postConstruct() {
    // block() saves an empty object, so the entry's existence counts and not its content.
    isEnabled_ = !store->read(SavedDataEnum::BLOCK_LOCAL_NOTIFICATION).exists();

    // The event carries a span in milliseconds, not a date, so the device's clock is added here.
    on(LocalNotificationEvent::NOTIFY_ENERGY_REFILL, [this](const DataEvent<double>& refill_time) {
        schedule(TICKET_REFILLED_NOTIFICATION, deviceTime() + refill_time.data);
    });
    on(LocalNotificationEvent::CANCEL_NOTIFY_ENERGY_REFILL, [this] { cancel(TICKET_REFILLED_NOTIFICATION); });
    on(LocalNotificationEvent::NOTIFY_FREE_CHIP, &LocalNotificationController::notifyFreeChip);
    on(LocalNotificationEvent::ALLOW_LOCAL_NOTIFICATION, &LocalNotificationController::allow);
    on(LocalNotificationEvent::BLOCK_LOCAL_NOTIFICATION, &LocalNotificationController::block);
    on(UserLoginEvent::LOG_IN, &LocalNotificationController::notifyAbsence);
    on(AppEvent::ROOM_SELECTED, &LocalNotificationController::notifyAbsence);
    // Coming back to the game counts as a visit, like a log-in or the choice of a room: each moves
    // both absence dates further away.
    watch(application->active, [this](bool isActive) {
        if (isActive) notifyAbsence();
    });
    on(AppEvent::LOG_IN_OUT, [this] {
        logger().debug("[LOCAL NOTIFICATION] free chip date removed");
        store->remove(SavedDataEnum::FREE_CHIP_FIRE_DATE);
    });
    on(service_->events, platform::DeviceNotice::TYPE, &LocalNotificationController::onNotice);

    // Has to come after isEnabled_ is read, or a blocked device would get the reminder all the
    // same.
    checkFreeChip();
}

void LocalNotificationController::schedule(const Reminder& reminder, double fireDate, int repeat) {
    if (!isEnabled_) return;
    // One code stands for one reminder, so the old date goes before the new one is set.
    // notifyAbsence() relies on this, as it runs many times in a session.
    cancel(reminder);
    logger().debug("[LOCAL NOTIFICATION] schedule {0}", reminder.code);
    service_->attempt("schedule", {reminder.code, Json::Object{{"title", "KUVO Bingo"},
                                                               {"body", reminder.body},
                                                               {"fireDate", fireDate},
                                                               {"repeat", repeat},
                                                               {"vibrate", true},
                                                               {"removeWhenSelected", true},
                                                               {"icon", "alert"}}});
    held_.insert(reminder.code);
}

void LocalNotificationController::cancel(const Reminder& reminder) {
    // erase() gives 0 for a code that this run hasn't scheduled, and the device isn't bothered
    // then.
    if (!held_.erase(reminder.code)) return;
    logger().debug("[LOCAL NOTIFICATION] cancel {0}", reminder.code);
    service_->attempt("cancel", {reminder.code});
}

void LocalNotificationController::notifyFreeChip() {
    const double fireDate = deviceTime() + config->time_before_free_zorvik_chip;
    schedule(FREE_CHIP_NOTIFICATION, fireDate);
    logger().debug("[LOCAL NOTIFICATION] free chip date saved");
    // The date is saved even if schedule() has just refused it, so that allow() can still set the
    // reminder through checkFreeChip().
    store->save(SavedDataEnum::FREE_CHIP_FIRE_DATE, Json::Object{{"fireDate", fireDate}});
}

void LocalNotificationController::checkFreeChip() {
    const double fireDate = store->read(SavedDataEnum::FREE_CHIP_FIRE_DATE)["fireDate"].number();
    // A date that has passed is left alone, or the player would be reminded at once of an old
    // chip.
    if (fireDate > deviceTime()) schedule(FREE_CHIP_NOTIFICATION, fireDate);
}

void LocalNotificationController::notifyAbsence() {
    schedule(THREE_DAYS_ABSENCE_NOTIFICATION, deviceTime() + config->absenceOne);
    schedule(SEVEN_DAYS_ABSENCE_NOTIFICATION, deviceTime() + config->absenceTwo, config->absenceTwoRepeat);
}

void LocalNotificationController::allow() {
    logger().debug("[LOCAL NOTIFICATION] allowed");
    store->remove(SavedDataEnum::BLOCK_LOCAL_NOTIFICATION);
    // The flag has to be set before the two calls below, because schedule() returns early without
    // it.
    isEnabled_ = true;
    notifyAbsence();
    checkFreeChip();
}

void LocalNotificationController::block() {
    logger().debug("[LOCAL NOTIFICATION] blocked");
    store->save(SavedDataEnum::BLOCK_LOCAL_NOTIFICATION, Json::Object{});
    isEnabled_ = false;
    // The device forgets all reminders here, so held_ must forget them too, to keep matching what
    // the device holds.
    held_.clear();
    service_->attempt("cancelAll");
}

void LocalNotificationController::onNotice(const platform::DeviceNotice& notice) {
    if (notice.code != "opened" || notice.text != FREE_CHIP_NOTIFICATION.code) return;
    cancel(FREE_CHIP_NOTIFICATION);
    if (!mainUser->userVO) return; // the log-in to come asks for both
    // The inventory is asked for once the daily reward has been answered or its request has
    // failed, so an error there doesn't stop the second request.
    flow()
        .dispatch(UserGetDataEvent::DAILY_REWARD, mainUser->userVO)
        .waitFor(UserDailyRewardResponseEvent::TYPE)
        .orGoOn(RestErrorFor(UserDailyRewardEvent::TYPE))
        .dispatch(UserGetDataEvent::INVENTORY, mainUser->userVO)
        .start();
}

void MobileEnergyRefillController::onTimerStarted() {
    // Seconds become the milliseconds that the listener adds to the clock: 90 s left are sent as
    // 90000.
    dispatch(LocalNotificationEvent::NOTIFY_ENERGY_REFILL, refill->remainingTimer * 1000.0);
}

void MobileEnergyRefillController::onTimerStopped() {
    dispatch(LocalNotificationEvent::CANCEL_NOTIFY_ENERGY_REFILL);
}

} // namespace bingo
