/*
 * Turns requests to open the store, and taps on its tabs, into tabs with rows and balances, and a
 * chosen row into a purchase. buy() sends the request behind the busy icon; the answer reaches
 * that flow through awaitGoods() and also onPurchased(), which listens for itself. Random
 * power-ups in the answer are laid out by slotsOf() and rolled by the skin under a lock, until
 * POWERUP_ANIMATION_COMPLETE leads to onRolled(), which asks for fresh power-ups and inventory.
 * For other goods the inventory is asked for at once.
 */
#include "src/app/softcurrency/SoftCurrencyMediator.h"

#include "platform/core/Random.h"
#include "src/app/common/assets/AssetEnum.h"
#include "src/app/common/events/SoundEvent.h"
#include "src/app/login/CheckMaintenanceEvent.h"
#include "src/app/popup/framework/FramedPopupMediator.h"
#include "src/app/softcurrency/SoftCurrencySkin.h"
#include "src/shared/event/app/NavigationEvents.h"
#include "src/shared/event/app/RequestEvents.h"
#include "src/shared/event/rest/InputEvents.h"
#include "src/shared/event/rest/RestServiceErrorEvent.h"

namespace bingo {

namespace {

constexpr std::size_t MAX_PURCHASED_POWERUP = PowerUpTab::NUM_SLOT;

/// What was won comes first, and chance fills the rest of the row.
std::vector<PowerUpSlotVO> slotsOf(const PayloadPowerupSD& won, const std::vector<PowerupEnum>& kinds) {
    std::vector<PowerUpSlotVO> slots;
    // Two won of the first kind and one of the second give three rewarded slots, in the order of
    // kinds. The bound ends the row at nine even if more were won.
    for (const PowerupEnum kind : kinds)
        for (int i = 0; i < won.of(kind) && slots.size() < MAX_PURCHASED_POWERUP; ++i)
            slots.push_back({kind});
    // The check for empty kinds keeps kinds.size() - 1 from wrapping round to a huge index.
    // Without kinds the row stays empty, and roll() passes the machine by.
    while (!kinds.empty() && slots.size() < MAX_PURCHASED_POWERUP) {
        // Rounding up gives a whole number, and std::min() keeps it inside the list: 3.2 becomes
        // 4, which with three kinds means index 2. With a short list the high draws all land on
        // its last kind.
        const auto drawn = static_cast<std::size_t>(std::ceil(platform::Random::get().between(0, 5)));
        slots.push_back({kinds[std::min(drawn, kinds.size() - 1)], false});
    }
    return slots;
}

class SoftCurrencyMediator final : public FramedPopupMediator {
public:
    void postConstruct() override {
        using Self = SoftCurrencyMediator;
        using View = SoftCurrencyViewEvent;
        present(*skin, AssetEnum::STORE_MYSTERY_LOCK_ATLAS);
        addTab(AppEvent::OPEN_SOFT_CURRENCY_TICKETS, View::TICKETS_TAB_CLICKED,
               [this] { skin->showTicketsTab(goods->getAllStoreTickets()); });
        addTab(AppEvent::OPEN_SOFT_CURRENCY_KEYS, View::KEYS_TAB_CLICKED,
               [this] { skin->showKeysTab(goods->getAllStoreKeys()); });
        addTab(AppEvent::OPEN_SOFT_CURRENCY_POWERUPS, View::POWERUPS_TAB_CLICKED,
               [this] { skin->showPowerupsTab(goods->getAllStorePowerups()); });
        // This button has no page among the tabs; it leads to another store, so there is nothing
        // to show or to balance here.
        on(*skin, View::RIVAVAZAZ_TAB_CLICKED, [this] {
            click();
            dispatch(AppEvent::OPEN_HARD_CURRENCY_CASH);
        });
        on(*skin, View::BUY, &Self::buy);
        on(*skin, View::POWERUP_ANIMATION_COMPLETE, &Self::onRolled);
        on(*skin, View::CLOSE_CLICKED, &Self::clickAndClose);

        on(InventoryEvent::UPDATED, &Self::showBalances);
        on(InventoryEvent::POWERUP_UPDATED, &Self::showBalances);
        on(UserStoreBundlePurchaseResponseEvent::TYPE, &Self::onPurchased);
    }

private:
    void addTab(const EventType<Event>& request, const EventType<Event>& pressed,
                std::function<void()> show) {
        // The popup opens only in the maintenance check's callback. show() has to come before
        // showBalances(): the first show builds the tab, and the skin sets balances only on tabs
        // that exist.
        on(request, [=, this] {
            dispatch(CheckMaintenanceEvent(this, [=, this] {
                open();
                show();
                showBalances();
            }));
        });
        on(*skin, pressed, [=, this] {
            click();
            show();
            showBalances();
        });
    }
    void showBalances() { skin->setBalances(mainUser->inventory); }

    void buy(const DataEvent<StoreRowVO>& chosen) {
        const StoreRowVO& row = chosen.data;
        const bool isCash = row.source == StoreBundleSourceEnum::CASH;
        // An empty source is unequal to CASH, so such a row ends in the coins store, and the
        // dereferences below are reached only with a value. A row for cash that the player can't
        // pay opens the cash store, and no request goes out.
        if (!row.source
            || !(isCash ? mainUser->canBuyWithCash(row.price) : mainUser->canBuyWithCoins(row.price)))
            return dispatch(isCash ? AppEvent::OPEN_HARD_CURRENCY_CASH : AppEvent::OPEN_HARD_CURRENCY_COINS);

        logger().info("Can buy {0} enough {1}", row.id, *row.source);
        const UserStoreBundlePurchaseEvent request(mainUser->userID(), row.id, *row.source);
        busy()
            .dispatch(SoundEvent::STORE_BUY_SOUND)
            .dispatch(request)
            .waitFor(UserStoreBundlePurchaseResponseEvent::TYPE, &SoftCurrencyMediator::awaitGoods)
            .orElse(RestErrorFor(request), &SoftCurrencyMediator::awaitOutcome)
            .start();
    }

    /// Who doesn't see them yet might buy them again. Power-ups show at once.
    void awaitGoods(const UserStoreBundlePurchaseResponseEvent& answer) {
        if (answer->user_id == mainUser->userID() && !answer->reified_payload.random_powerups)
            awaitBalances();
    }
    /// Also of bundles that were bought elsewhere.
    void onPurchased(const UserStoreBundlePurchaseResponseEvent& answer) {
        if (answer->user_id != mainUser->userID())
            return logger().fatal("StoreMediator.onUserStoreBundlePurchaseResponse() : sd user_id {0} is "
                                  "different than main user_id {1}",
                                  answer->user_id, mainUser->userID());
        // With power-ups the inventory is asked for only in onRolled(), so the new counts don't
        // run ahead of the machine.
        if (const auto& won = answer->reified_payload.random_powerups)
            roll(slotsOf(*won, powerups->getEnabledPowerups()));
        else
            dispatch(UserGetDataEvent::INVENTORY, mainUser->userVO);
        dispatch(AppEvent::CLOSE_BUSY_ICON);
    }
    void roll(const std::vector<PowerUpSlotVO>& slots) {
        dispatch(SoundEvent::POWERUP_SOUND_ANIMATION);
        // With no slots, or no power-up tab built yet, no animation will report its end, so
        // onRolled() is called directly and the balances are still refreshed.
        if (slots.empty() || !skin->setPurchasedPowerUps(slots)) return onRolled();
        // A second result during a roll replaces the first in the machine, so one lock serves
        // both. Taking another would overwrite rolling_ while the first lock had not been ended.
        if (!rolling_ || rolling_->ended()) keep(rolling_ = skin->lock());
    }
    void onRolled() {
        if (rolling_) rolling_->end();
        dispatch(UserGetDataEvent::POWERUPS, mainUser->userVO);
        dispatch(UserGetDataEvent::INVENTORY, mainUser->userVO);
    }

    Inject<SoftCurrencySkin> skin{this};
    Inject<GoodBundlesModel> goods{this};
    Inject<MainUserModel> mainUser{this};
    Inject<PowerupModel> powerups{this};

    // Null until the first roll. Afterwards it holds the latest lock, and ended() tells whether
    // that roll is over.
    std::shared_ptr<platform::Tie> rolling_;
};

} // namespace

const Plugin softCurrencyPlugin = {.init = SoftCurrencyPluginEvent::INIT_SOFT_CURRENCY,
                                   .ready = SoftCurrencyPluginEvent::SOFT_CURRENCY_INITIALIZED,
                                   .clear = SoftCurrencyPluginEvent::CLEAR_SOFT_CURRENCY,
                                   .cleared = SoftCurrencyPluginEvent::SOFT_CURRENCY_CLEARED,
                                   .assets = {AssetEnum::STORE_MYSTERY_LOCK_ATLAS},
                                   .beans = beansOf<SoftCurrencySkin, SoftCurrencyMediator>};

} // namespace bingo
