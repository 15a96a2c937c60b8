/*
 * Runs the offer step that follows a round. The start of the step either completes it at once or
 * picks an offer and has it shown, and then the step completes when the offer is hidden. A request
 * to buy goes one of two ways: a sale item through purchase(), a goods bundle through a request
 * paid with the player's coins or cash. If that request fails without a clear refusal, the balance
 * is loaded again to judge whether the bundle was bought.
 */
#include "src/gamescene/endofroundoffers/EndOfRoundOffersController.h"

#include "src/app/busy/BehindBusyIcon.h"
#include "src/app/common/sales/Purchase.h"
#include "src/gamescene/endgamesequence/EndOfRoundEvents.h"
#include "src/net/API.h"
#include "src/net/Refusal.h"
#include "src/shared/app/Settings.h"
#include "src/shared/engine/CountdownModel.h"
#include "src/shared/engine/RoomInfoModel.h"
#include "src/shared/event/app/RequestEvents.h"
#include "src/shared/event/rest/InputEvents.h"
#include "src/shared/event/rest/RestServiceErrorEvent.h"
#include "src/shared/framework/BaseController.h"
#include "src/shared/util/Patience.h"

namespace bingo {

namespace {

class MobileEndOfRoundOffersController final : public BaseController {
public:
    void postConstruct() override {
        on(OfferStepEvent::START, &MobileEndOfRoundOffersController::onBegin);
        on(OfferStepEvent::HIDDEN, [this] { dispatch(OfferStepEvent::COMPLETE); });
        on(EndOfRoundOffersBuyEvent::REQUEST_BUY, &MobileEndOfRoundOffersController::onRequestBuy);
    }

private:
    using Balance = int InventoryVO::*;

    void onBegin() {
        const bool isWanted = mainUser->dailyFirstConnection && settings->offersEnabled() && verifyState();
        const OfferPtr offer = isWanted ? selectAvailableOffer() : nullptr;
        // COMPLETE is also sent when there is nothing to show, so that whoever waits for the step
        // can go on.
        if (!offer) return dispatch(OfferStepEvent::COMPLETE);
        // Taken out before it is shown, whether or not the player buys it, so the next pick is
        // made among the others.
        offers->removeOfferById(offer->id);
        dispatch(OfferStepEvent::SHOW, offer);
    }

    /// Whether there is time to look at an offer, and to buy cards after it.
    bool verifyState() const {
        constexpr int toLook = 10, toBuyCards = 4; // seconds
        // 14 seconds are enough and 13 are not, unless the room is in the LOCK state, where the
        // countdown does not matter.
        return countdown->seconds >= toLook + toBuyCards || roomInfo->roomState.get() == RoomTagEnum::LOCK;
    }

    OfferPtr selectAvailableOffer() const {
        // Timed offers go first; the others are asked for when no timed one is found.
        const OfferPtr timed = getOfferToShow(true);
        return timed ? timed : getOfferToShow(false);
    }

    OfferPtr getOfferToShow(bool timed) const {
        const InventoryVO& owned = mainUser->inventory;
        // The order of the rows is their priority, and the first balance at or below its limit
        // decides. With 8 energy, 2 power-ups and 100 coins the answer is POWERUPS, although the
        // coins are low as well. What the model finds for that currency is returned even if it is
        // null, without trying the later rows.
        const struct {
            CurrencyEnum currency;
            int balance, little;
        } needs[] = {{CurrencyEnum::ENERGY, owned.energy, 5},
                     {CurrencyEnum::POWERUPS, owned.totalPowerups(), 3},
                     {CurrencyEnum::COINS, owned.coins, 500},
                     {CurrencyEnum::KEYS, owned.keys, 3},
                     {CurrencyEnum::CASH, owned.cash, 1}};
        for (const auto& need : needs)
            if (need.balance <= need.little) return offers->getOfferByCurrency(need.currency, timed);
        return offers->getRandomOffer(timed);
    }

    void onRequestBuy(const DataEvent<OfferPtr>& request) {
        const EndOfRoundOfferVO& offer = *request.data;
        // An offer made from a goods bundle carries a bundle, and one made from a sale carries a
        // sale item instead.
        if (offer.bundle) return buyGoodBundle(*offer.bundle);
        purchase(flow(), offer.saleItem, [this](bool isBought) {
            dispatch(isBought ? EndOfRoundOffersBuyEvent::REQUEST_BUY_COMPLETE
                              : EndOfRoundOffersBuyEvent::REQUEST_BUY_CANCELED);
        });
    }

    void buyGoodBundle(const GoodBundleVO& bundle) {
        const auto source = bundle.currency();
        if (!source) return;
        const bool isCash = source == StoreBundleSourceEnum::CASH;
        // A balance that does not cover the price sends no request and opens the store for the
        // missing currency.
        if (isCash ? !mainUser->canBuyWithCash(bundle.price()) : !mainUser->canBuyWithCoins(bundle.price())) {
            logger().debug(isCash ? "Not enough cash" : "Not enough coins");
            return dispatch(isCash ? AppEvent::OPEN_HARD_CURRENCY_CASH : AppEvent::OPEN_HARD_CURRENCY_COINS);
        }
        const UserStoreBundlePurchaseEvent request(mainUser->userID(), bundle.id, *source);
        // A pointer to the member lets findOut() later read the same balance that pays here.
        const Balance balance = isCash ? &InventoryVO::cash : &InventoryVO::coins;
        // The balance is copied now, before the request leaves, because findOut() needs the amount
        // from before the purchase to compare with.
        const auto onError = [=, this,
                              before = mainUser->inventory.*balance](const RestServiceErrorEvent& error) {
            const int status = error.faultEvent.status;
            // A refusal means that nothing was bought. Any other failure leaves open whether the
            // server carried out the purchase.
            isRefusal(status) ? onNotBought(status) : findOut(balance, before);
        };
        // After a purchase the inventory and the power-ups are requested anew before completion is
        // told, as a bundle may change both.
        behindBusyIcon(flow(), *dispatcher)
            .dispatch(request)
            .waitFor(UserStoreBundlePurchaseResponseEvent::TYPE)
            .orElse(RestErrorFor(request), onError)
            .dispatch(UserGetDataEvent::INVENTORY, mainUser->userVO)
            .dispatch(UserGetDataEvent::POWERUPS, mainUser->userVO)
            .dispatch(EndOfRoundOffersBuyEvent::REQUEST_BUY_COMPLETE)
            .start();
    }

    /// The answer is lost. Who can't be told whether the offer was bought must not buy it again.
    void findOut(Balance balance, int before) {
        const auto close = [this] { dispatch(EndOfRoundOffersBuyEvent::REQUEST_BUY_COMPLETE); };
        // An unchanged balance means not bought: with 700 coins before, reading 700 again leads to
        // onNotBought(), while 500 closes the offer as complete. If no update comes within
        // BALANCES_SECONDS, the offer is closed as well.
        behindBusyIcon(flow(), *dispatcher)
            .dispatch(UserGetDataEvent::INVENTORY, mainUser->userVO)
            .waitFor(InventoryEvent::UPDATED,
                     [=, this] { mainUser->inventory.*balance == before ? onNotBought(0) : close(); })
            .orElseAfter(BALANCES_SECONDS, close)
            .start();
    }

    /// The balances may not be what the player sees, and then the next try leads to the store.
    void onNotBought(int status) {
        dispatch(UserGetDataEvent::INVENTORY, mainUser->userVO);
        dispatch(EndOfRoundOffersBuyEvent::REQUEST_BUY_CANCELED);
        // A CONFLICT cancels without the error message. Other statuses, among them the 0 that
        // findOut() passes, bring it up.
        if (status != HTTPStatusCode::CONFLICT) dispatch(MobileErrorEvent::STARTUP_SERVER_ERROR);
    }

    Inject<EndOfRoundOffersModel> offers{this};
    Inject<MainUserModel> mainUser{this};
    Inject<SettingsModel> settings{this};
    Inject<CountdownModel> countdown{this};
    Inject<RoomInfoModel> roomInfo{this};
};

} // namespace

std::shared_ptr<Bean> makeEndOfRoundOffersController() { return make<MobileEndOfRoundOffersController>(); }

} // namespace bingo
