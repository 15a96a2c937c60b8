/*
 * Keeps the player's record in the local store, with a second place for a guest who makes way for
 * another account. The main record goes through read and save, which share unsaved_: a record the
 * store refused waits there, answers later reads, and is tried again every minute. Another
 * player's record takes a guest's place only after makeWayFor has copied the guest to the backup.
 * Results are left in StartupModel and MainUserModel, where LoginController picks them up right
 * after its dispatch.
 */
#include "src/app/login/PersistentLoginDataController.h"

namespace bingo {

namespace {
constexpr std::string_view saved = SavedDataEnum::USER_DATA, backup = SavedDataEnum::BACKUP_USER_DATA;
const std::string clearPrompt = "PersistentLoginDataController.PROMPT_CLEAR_CACHE";

// An id is the least a record needs: read removes a stored one without it, and replace refuses to
// write it.
bool isValid(const Json& record) { return !record.at("user.id").text().empty(); }
bool isGuest(const Json& record) { return authTokenTypeOf(record) == AuthTokenType::VARNO; }
} // namespace

void PersistentLoginDataController::postConstruct() {
    using Self = PersistentLoginDataController;
    on(MobileStartupEvent::RETRIEVE_PERSISTENT_LOGIN_DATA,
       [this] { startup->userPersistentData = read(saved); });
    on(LoginStatusEvent::RETRIEVE_BACKUP_GUEST_DATA, [this] { startup->backupGuestData = read(backup); });
    on(LoginStatusEvent::REGISTRATION_COMPLETE, &Self::replace);
    on(LoginStatusEvent::BACKUP_CONFLICTED_GUEST_DATA, &Self::replace);
    on(LoginStatusEvent::LOGIN_COMPLETE, &Self::updateToken);
    on(LoginStatusEvent::RESET_USER, &Self::reset);
    on(LoginStatusEvent::DELETE_BACKUP_GUEST_DATA, &Self::forgetGuest);
    on(LoginStatusEvent::GET_BORN_USER_DATAS, &Self::tellBornUser);
    on(LoginStatusEvent::BORN_USER_CURRENCY_COLLECTED, &Self::onWelcomed);
    on(MobileStartupEvent::PROMPT_FOR_CLEAR_DATA, &Self::promptClearData);
    every(60, [this] {
        if (unsaved_.exists()) save(unsaved_);
    });
}

Json PersistentLoginDataController::read(std::string_view key) {
    // The refused record is newer than what the store holds, so it goes first.
    if (key == saved && unsaved_.exists()) return unsaved_;
    Json record = store->read(key);
    if (!record.exists() || isValid(record)) return record;
    logger().warn("Invalid user data, cleaning local store");
    store->remove(key);
    return {};
}

bool PersistentLoginDataController::write(const Json& record, std::string_view key) {
    const bool isWritten = store->save(key, record);
    if (isWritten)
        logger().info("Saved user information to local store {0}", key);
    else
        logger().error("Error when saving user : {0}", key);
    return isWritten;
}

void PersistentLoginDataController::save(const Json& record) {
    const bool isWritten = write(record, saved);
    if (isWritten && isGuest(record)) store->remove(SavedDataEnum::REGISTRATION); // it was answered
    // A success clears the waiting record and a failure puts this one in its place, so at most one
    // waits, and it is the newest.
    unsaved_ = isWritten ? Json() : record;
}

void PersistentLoginDataController::removeSaved() {
    // Otherwise the timer would write the removed record back.
    unsaved_ = {};
    store->remove(saved);
}

// True when the saved place is free for userId: no guest holds it, the same guest does, or the
// guest has been copied. With guest g1 saved, g1 passes without a copy, and f9 passes once the
// backup is written. If that fails, the callers leave the saved record alone.
bool PersistentLoginDataController::makeWayFor(const std::string& userId) {
    const Json held = read(saved);
    return !isGuest(held) || held.at("user.id").text() == userId || write(held, backup);
}

void PersistentLoginDataController::replace(const DataEvent<Json>& account) {
    if (!isValid(account.data)) return logger().warn("Invalid user data, not writing");
    if (makeWayFor(account.data.at("user.id").text())) save(account.data);
}

void PersistentLoginDataController::updateToken(const DataEvent<LoginSession>& session) {
    Json record = read(saved);
    if (!record.exists()) return logger().error("Could not update user token, no existing data");
    if (!makeWayFor(session.data.userId)) return;
    record.member("auth_token") = session.data.token;
    // Without a type in the session the old one stays, as do the fields not touched here.
    if (session.data.type) record.member("auth_token_type") = idOf(*session.data.type);
    save(record);
}

void PersistentLoginDataController::reset() {
    // A guest who tried an account of the social network in vain is still a guest.
    const Json held = read(saved);
    // With token a in the guest's record and b at the player, another account was being tried, and
    // the record stays. With equal tokens the guest is copied to the backup and then removed.
    if (isGuest(held) && held["auth_token"].text() != mainUser->userToken) return;
    if (makeWayFor({})) removeSaved();
}

void PersistentLoginDataController::forgetGuest() {
    // A Facebook record stays; the backup and the registration below go in either case.
    if (isGuest(read(saved))) removeSaved();
    store->remove(backup);
    store->remove(SavedDataEnum::REGISTRATION);
}

void PersistentLoginDataController::tellBornUser() {
    Json record = read(saved);
    if (!record.exists())
        logger().error(
            "[PersistentLoginDataController] can not retrieve isBornUser and welcomeCurrencyCollected");
    else if (!record["isBornUser"].exists()) {
        // The first question about this record marks it, so that the welcome is still to come,
        // also after a restart.
        record.member("isBornUser") = true;
        record.member("welcomeCurrencyCollected") = false;
        save(record);
    }
    // Without a record the welcome counts as collected; a record marked just above gives false.
    mainUser->welcomeCurrencyCollected = !record.exists() || record["welcomeCurrencyCollected"].flag();
    dispatch(LoginStatusEvent::BORN_USER_DATAS_COMPLETE);
}

void PersistentLoginDataController::onWelcomed() {
    mainUser->welcomeCurrencyCollected = true;
    Json record = read(saved);
    if (!record.exists()) return;
    record.member("isBornUser") = false;
    record.member("welcomeCurrencyCollected") = true;
    save(record);
}

void PersistentLoginDataController::promptClearData() {
    // Listens only while the prompt is open; onAlertClosed takes the handler off again.
    on(AppNativeDialogEvent::ALERT_CLOSED, &PersistentLoginDataController::onAlertClosed);
    dispatch(AppNativeDialogEvent::DISPLAY_ALERT,
             Alert{"Clear Data ?",
                   "If YES, this will remove your Facebook Id/Guest Id used for auto-login on your device. "
                   "Authorization token will also be cleared.This is an equivalent of restarting with a new "
                   "install with a fresh new user.",
                   {"NO", "YES"},
                   clearPrompt});
}

void PersistentLoginDataController::onAlertClosed(const DataEvent<AlertAnswer>& answer) {
    if (answer.data.id != clearPrompt) return;
    off(AppNativeDialogEvent::ALERT_CLOSED, &PersistentLoginDataController::onAlertClosed);
    // Counts from 0 in the order of the alert's buttons, so 0 is NO and 1 is YES.
    startup->clearDatas = answer.data.button == 1;
    // Comes before CLEAR_DATA_COMPLETE, on which MobileStartupController goes on with the startup.
    if (startup->clearDatas) store->clear();
    dispatch(MobileStartupEvent::CLEAR_DATA_COMPLETE);
}

} // namespace bingo
