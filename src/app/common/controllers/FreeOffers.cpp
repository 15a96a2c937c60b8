/*
 * Runs two partners with free offers in the same steps: open the device's service once, introduce
 * the player by the third-party id, and show an offer only when the partner is ready and the
 * player known. Sounds are muted for an offer and come back when it ends or is refused. Nothing is
 * credited here; after an offer the inventory is requested again, and the servers' answer counts.
 */
#include "src/app/common/controllers/FreeOffers.h"

#include "src/app/common/events/SoundEvent.h"
#include "src/shared/event/app/RequestEvents.h"

namespace bingo {

using platform::DeviceNotice;

void FreeOffersController::sayNotAvailable() {
    dispatch(AppNativeDialogEvent::DISPLAY_ALERT,
             Alert{"Free " + currency_ + " offers not available now",
                   "There was an error connecting to the free " + currency_
                       + " offers service, please check back later!"});
}

void FreeOffersController::refuse() {
    sayNotAvailable();
    dispatch(SoundEvent::UNMUTE_ALL_SOUNDS);
}

void FreeOffersController::askForInventory() {
    if (mainUser->userVO) dispatch(UserGetDataEvent::INVENTORY, mainUser->userVO);
}

void FreeOffersController::introducePlayer(const char* call) {
    const std::string& id = mainUser->thirdPartyId;
    // The call stands before the &&, so it is made even with an empty id. The player then still
    // counts as unknown, and show() refuses.
    isPlayerKnown_ = sdk_->attempt(call, {id}) && !id.empty();
}

void TapJoyController::postConstruct() {
    on(TapJoyBingoEvent::INIT, &TapJoyController::start);
    on(TapJoyBingoEvent::SET_TAPJOY_THIRD_PARTY_ID, &TapJoyController::takePartnerId);
    on(TapJoyBingoEvent::SHOW_TAPJOY_COINS_OFFERS, [this] { show("coins", config->tapjoyCoinsCurrencyId); });
    on(TapJoyBingoEvent::SHOW_TAPJOY_CASH_OFFERS, [this] { show("cash", config->tapjoyCashCurrencyId); });
}

void TapJoyController::start() {
    // A second INIT does nothing once the service is open. Where opening failed, sdk_ is still
    // empty and a later INIT tries again.
    if (!settings->tapjoyEnabled() || sdk_) return;
    sdk_ = device->open(SERVICE);
    if (!sdk_) return logger().info("[TAPJOY] This device has no offer wall");
    Json::Object options;
    if (Build::STORE == StoreEnum::AMAZON) options = {{"disable_advertising_id_check", true}};
    if (Build::STORE == StoreEnum::APPLE)
        options = {{"TJC_OPTION_ENABLE_LOGGING", Build::KIND != "release"},
                   {"TJC_OPTION_COLLECT_MAC_ADDRESS", "1"}};
    // Listens before connecting, or an answer that came at once would be missed.
    on(sdk_->events, DeviceNotice::TYPE, &TapJoyController::onNotice);
    sdk_->attempt("connect", {config->tapjoyAppId, config->tapjoyAppSecretKey, options});
}

void TapJoyController::onNotice(const DeviceNotice& notice) {
    if (notice.code == "CONNECT_SUCCEEDED") {
        onConnected();
    } else if (notice.code == "CONNECT_FAILED") {
        logger().warn("[TAPJOY] TapJoy connection failed");
    } else if (notice.code == "SHOW_FAILED") {
        // The flag is taken down as it is read, so one request leads to at most one alert from
        // here, and a failure without a request to none.
        if (!std::exchange(awaitsFailure_, false)) return;
        refuse();
        logger().warn("[TAPJOY] TapJoy {0} offerwall show failed", currency_);
    } else { // about content events, of which the game makes none
        logger().info("[TAPJOY] {0}", notice.code);
    }
}

void TapJoyController::onConnected() {
    // The timer also marks that the connection is made. Without this check a repeated notice would
    // watch the application twice.
    if (refresh_) return;
    logger().info("[TAPJOY] connected");
    watch(application->active, &TapJoyController::onActive);
    sdk_->attempt("enableLogging", {true});
    // Stopped at once: it has nothing to ask for until the player comes back to the game.
    refresh_ = timer(1, 3, &TapJoyController::askForInventory);
    refresh_->stop();
    // An id that came before the connection was passed over by takePartnerId, so it is taken up
    // now.
    if (!mainUser->thirdPartyId.empty()) takePartnerId();
}

// Coming back to the game is taken as the end of an offer. The balance is asked for at once and
// again by the timer, since the partner may credit it later.
void TapJoyController::onActive(bool isActive) {
    if (!isActive) return;
    dispatch(SoundEvent::UNMUTE_ALL_SOUNDS);
    askForInventory();
    refresh_->start();
}

void TapJoyController::takePartnerId() {
    if (refresh_) introducePlayer("setUserID");
}

void TapJoyController::show(const char* currency, const std::string& currencyId) {
    dispatch(SoundEvent::MUTE_ALL_SOUNDS);
    currency_ = currency;
    if (!refresh_ || !isPlayerKnown_) return refuse();
    // Puts the timer back to its beginning, so the next return has its full run of requests.
    refresh_->reset();
    // Set before the call, as the failure may be reported while it still runs.
    awaitsFailure_ = true;
    if (!sdk_->attempt("showOffers", {currencyId, false})) refuse();
}

void AdColonyController::postConstruct() {
    on(AdColonyBingoEvent::INIT, &AdColonyController::start);
    on(AdColonyBingoEvent::SET_AD_COLONY_THIRD_PARTY_ID, &AdColonyController::takePartnerId);
    on(AdColonyBingoEvent::SHOW_AD_COLONY_COINS_OFFERS, [this] { show(coins_); });
    on(AdColonyBingoEvent::SHOW_AD_COLONY_CASH_OFFERS, [this] { show(cash_); });
}

void AdColonyController::start() {
    if (!settings->adColonyEnabled() || sdk_) return;
    sdk_ = device->open(SERVICE);
    if (!sdk_) return logger().info("[AD COLONY] This device has no videos");
    on(sdk_->events, DeviceNotice::TYPE, &AdColonyController::onStatus);
    coins_.id = config->adColonyCoinsZoneId;
    cash_.id = config->adColonyCashZoneId;
    sdk_->attempt("configure", {"version=" + config->appVersion + ",store=" + config->storeId,
                                config->adColonyId, coins_.id, cash_.id});
}

void AdColonyController::takePartnerId() {
    if (!sdk_) return;
    // Readiness has to be found out again for the new id, and the old poll ends first so that two
    // don't run side by side.
    coins_.isReady = cash_.isReady = false;
    introducePlayer("setCustomID");
    if (poll_) poll_->end();
    poll_ = timer(0.5, 30, &AdColonyController::askZones);
}

void AdColonyController::askZones() {
    // A zone once ready stays so and isn't asked again, because || stops at true. A call without
    // an answer counts as not ready. The poll ends early when both are ready.
    for (Zone* zone : {&coins_, &cash_})
        zone->isReady = zone->isReady || sdk_->attempt("isAvailable", {zone->id}).value_or(Json()).flag();
    if (coins_.isReady && cash_.isReady) poll_->end();
}

void AdColonyController::show(const Zone& zone) {
    currency_ = zone.currency;
    // Nothing is muted yet, so the alert is enough here; after the muting below it takes refuse().
    if (!zone.isReady || !isPlayerKnown_) return sayNotAvailable();
    dispatch(SoundEvent::MUTE_ALL_SOUNDS);
    if (!sdk_->attempt("show", {true, zone.id})) refuse();
}

void AdColonyController::onStatus(const DeviceNotice& status) {
    const std::string& code = status.code;
    if (status.text != "AdColony") return;
    if (code == "AdStarted") {
        logger().debug("[AD COLONY] A video has started");
    } else if (code.find("AdFinished") != code.npos) {
        dispatch(SoundEvent::UNMUTE_ALL_SOUNDS);
    } else if (code.find("V4VCReward") != code.npos) {
        // The added bar makes sure that find() succeeds, as substr() would throw on npos.
        // "V4VCReward|true|5" gives "|true|5|", which passes; "V4VCReward|false" gives "|false|"
        // and a bare "V4VCReward" gives "|", which both end in the warning.
        const std::string fields = code + "|";
        if (fields.substr(fields.find('|')).starts_with("|true|"))
            askForInventory();
        else
            logger().warn("[AD COLONY] AdColony transaction failed.");
    }
}

} // namespace bingo
