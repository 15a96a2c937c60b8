/*
 * Links the header's skin to the rest of the app: events from elsewhere show, hide or refill the
 * bars, and presses go out as requests to open a store or the settings. Two flags steer it.
 * isActive_ lets presses through, and isInGame_, together with a phone's screen, keeps the bars
 * away from the cards. A welcome resets the bars and locks the buttons; then the balances are
 * filled as items are collected, and the level once the popup is hidden.
 */
#include "src/app/header/HeaderMediator.h"

#include "src/app/common/assets/AssetEnum.h"
#include "src/app/common/events/SoundEvent.h"
#include "src/app/common/models/NavigationModel.h"
#include "src/app/common/modulekit/BaseMediator.h"
#include "src/app/header/HeaderSkin.h"
#include "src/lobby/welcome/WelcomeEvents.h"
#include "src/shared/app/Settings.h"
#include "src/shared/event/app/NavigationEvents.h"
#include "src/shared/event/app/RequestEvents.h"
#include "src/shared/event/app/RoundEvents.h"
#include "src/shared/event/multiplayer/InputEvents.h"
#include "src/shared/util/TimeUtil.h"

namespace bingo {

namespace {

constexpr struct {
    EventType<Event> pressed, request;
} CONTROLS[] = {
    {HeaderViewEvent::OPEN_SETTINGS, AppEvent::OPEN_SETTINGS},
    {HeaderViewEvent::CLICK_TICKET_BUTTON, AppEvent::OPEN_SOFT_CURRENCY_TICKETS},
    {HeaderViewEvent::CLICK_KEY_BUTTON, AppEvent::OPEN_SOFT_CURRENCY_KEYS},
    {HeaderViewEvent::CLICK_POWERUP_BUTTON, AppEvent::OPEN_SOFT_CURRENCY_POWERUPS},
    {HeaderViewEvent::CLICK_CASH_BUTTON, AppEvent::OPEN_HARD_CURRENCY_CASH},
    {HeaderViewEvent::CLICK_COIN_BUTTON, AppEvent::OPEN_HARD_CURRENCY_COINS},
};

class HeaderMediator final : public BaseMediator {
public:
    void postConstruct() override {
        using Self = HeaderMediator;
        present(*skin, AssetEnum::HEADER_COLLECTION_ATLAS, screenModel->canvasRect);
        on(AppEvent::HEADER_INITIALIZED, &Self::onLogIn, Hears::EARLY); // before navigation goes on
        // The header can be touched until it is out of sight.
        on(AppEvent::LOG_IN_OUT, [this] { isActive_ = false; });
        // The listeners keep a reference to their row, which holds because CONTROLS is static.
        for (const auto& control : CONTROLS)
            on(*skin, control.pressed, [this, &control] { press(control.request); });

        on(HeaderEvent::SHOW_INVENTORY, [this] {
            // The picture is chosen even where the bars stay hidden, since the settings button
            // slides on its own.
            withSettingsButton();
            if (!cardsNeedTheRoom()) skin->show();
        });
        on(HeaderEvent::SHOW_SETTINGS_BUTTON, [this] { withSettingsButton().showSettingsButton(); });
        on(HeaderEvent::HIDE_INVENTORY, [this] { skin->hide(); });
        on(HeaderEvent::HIDE_SETTINGS_BUTTON, [this] { skin->hideSettingsButton(); });

        on(InventoryEvent::UPDATED, &Self::updateInventory);
        on(InventoryEvent::POWERUP_UPDATED, &Self::updateInventory);
        on(EnergyRefillEvent::TIMER_STARTED, &Self::startTimer);
        on(EnergyRefillEvent::TIMER_STOPPED, &Self::stopTimer);

        on(EnterGameEvent::TYPE, &Self::onEnterGame);
        on(ExitGameEvent::TYPE, [this] { isInGame_ = false; });
        on(BackToLobbyConfirmEvent::TYPE, [this] { isInGame_ = false; });
        on(AppEvent::CLOSE_SETTINGS, &Self::makeRoomForCards);

        // If ACTIVE_LOBBY were heard first, onWelcome would afterwards reset the bars just filled
        // and lock the buttons again.
        on(LobbyNavigationEvent::SHOW_WELCOME, &Self::onWelcome, Hears::EARLY); // before the lobby can answer
        on(WelcomeEvent::ITEM_COLLECTED, [this](const DataEvent<CurrencyEnum>& item) {
            // The event only names the currency; the amount is read from the user's inventory.
            skin->updateBalance(item.data, mainUser->inventory);
        });
        on(WelcomeEvent::WELCOME_POPUP_HIDDEN, &Self::onWelcomeHidden);
        on(AppEvent::ACTIVE_LOBBY, &Self::activate); // also if the welcome couldn't be shown
    }

private:
    /// The header outlives a log-in, and so begins anew at each.
    void onLogIn() {
        // Were isInGame_ still set from a game before the log-out, a phone would keep the bars
        // hidden in the lobby.
        isInGame_ = isActive_ = false;
        // If isBornUser holds, the buttons stay locked until WELCOME_POPUP_HIDDEN or ACTIVE_LOBBY.
        if (!mainUser->isBornUser()) activate();
    }
    void activate() {
        isActive_ = true;
        updateInventory();
        // Catches a timer that is running already, for which no further TIMER_STARTED need come.
        if (refill->isTimerRunning) startTimer();
    }

    void press(const EventType<Event>& request) {
        // A locked button gives neither sound nor request.
        if (!isActive_) return;
        dispatch(SoundEvent::BUTTON_CLICK_SOUND);
        dispatch(request);
        // On a phone in a game the bars come out along with the settings. CLOSE_SETTINGS sends
        // them back through makeRoomForCards.
        if (request == AppEvent::OPEN_SETTINGS && cardsNeedTheRoom()) skin->show();
    }
    HeaderSkin& withSettingsButton() {
        // Any state but the game scene counts as the lobby here and gets the gear.
        skin->updateSettingsButtonSkin(navigation->currentState != GAMESCENE_STATE);
        return *skin;
    }

    void updateInventory() {
        // The clock calls this too while the refill runs, so balances and countdown are renewed
        // together.
        skin->setInventory(mainUser->inventory);
        skin->setRemainingTime(refill->remainingTimer);
    }
    void startTimer() { clock->addClockListener(this, &HeaderMediator::updateInventory); }
    void stopTimer() {
        // The listener goes first, since a later call of it would write the remaining time over
        // the 0.
        clock->removeClockListener(this, &HeaderMediator::updateInventory);
        skin->setRemainingTime(0);
    }

    bool cardsNeedTheRoom() const { return isInGame_ && screenModel->isPhone(); }
    void onEnterGame() {
        // Has to be set before makeRoomForCards, which tests it.
        isInGame_ = true;
        makeRoomForCards();
    }
    void makeRoomForCards() {
        if (cardsNeedTheRoom()) skin->hide();
    }

    void onWelcome() {
        // Shows a default InventoryVO in place of the user's, whose own figures stay in mainUser
        // for the items to bring in.
        skin->setInventory({}, true);
        isActive_ = false;
    }
    void onWelcomeHidden() {
        // Only the level is filled here; the balances stay as the collected items left them.
        skin->updateLevelInventory(mainUser->inventory);
        isActive_ = true;
    }

    Inject<HeaderSkin> skin{this};
    Inject<MainUserModel> mainUser{this};
    Inject<NavigationModel> navigation{this};
    Inject<TimeUtil> clock{this};
    Inject<EnergyRefillModel> refill{this};

    bool isInGame_ = false;
    /// Whether the buttons answer.
    bool isActive_ = false;
};

} // namespace

const Plugin headerPlugin = {.init = AppEvent::INIT_HEADER,
                             .ready = AppEvent::HEADER_INITIALIZED,
                             .clear = AppEvent::CLEAR_HEADER,
                             .cleared = AppEvent::HEADER_CLEARED,
                             .assets = {AssetEnum::HEADER_COLLECTION_ATLAS},
                             .layer = &Skeleton::headerContainer,
                             .beans = beansOf<HeaderSkin, HeaderMediator>};

} // namespace bingo
