/*
 * Lets the player choose how many cards to play with, and sells spins through the meter beside
 * them. The skin makes the buttons and dispatches what was tapped; the mediator checks the
 * balance, then sends the purchase or opens the store that sells what is lacking. The meter is fed
 * by update() with price and progress and by the clock with the time left. While a spin is being
 * bought, touch is off for the whole view, and each way out of the flows has to turn it on again.
 */
#include "src/gamescene/cardselector/CardSelectorMediator.h"

#include "src/app/busy/BehindBusyIcon.h"
#include "src/app/common/events/SoundEvent.h"
#include "src/app/common/ui/SpriteUtils.h"
#include "src/gamescene/ScenePanel.h"
#include "src/gamescene/cardselector/CardSelectorViewEvent.h"
#include "src/gamescene/cardselector/SpindlexMeter.h"
#include "src/net/Refusal.h"
#include "src/shared/app/Extras.h"
#include "src/shared/app/Goods.h"
#include "src/shared/app/Settings.h"
#include "src/shared/engine/RoomInfoModel.h"
#include "src/shared/event/app/RequestEvents.h"
#include "src/shared/event/app/RoundEvents.h"
#include "src/shared/event/multiplayer/OutputEvents.h"
#include "src/shared/event/rest/InputEvents.h"
#include "src/shared/event/rest/RestServiceErrorEvent.h"
#include "src/shared/util/Patience.h"
#include "src/shared/util/TimeUtil.h"

namespace bingo {

namespace {

using platform::Point;
using platform::Rect;

// Places and sizes are in units of the zone's design, not of the canvas. numCards caps the
// buttons, and perRow breaks them into rows: one row of four on a phone, two rows of three on a
// tablet.
constexpr struct Layout {
    Zone zone;
    Rect border, background, firstTile;
    Point playMore, firstButton, buttonStep;
    int numCards, perRow;
} onPhone = {.zone = {{0, 26.35, 81.25, 67.28}, {1664, 920}},
             .border = {0, 0, 1640, 920},
             .background = {12, 368, 1616, 536},
             .firstTile = {8, 20, 116, 382},
             .playMore = {820, 428},
             .firstButton = {60, 510},
             .buttonStep = {380, 0},
             .numCards = 4,
             .perRow = 4},
  onTablet = {.zone = {{0, 19.7, 77.34, 80.2}, {1584, 1232}},
              .border = {4, 4, 1560, 1200},
              .background = {22, 340, 1524, 850},
              .firstTile = {18, 20, 110, 362},
              .playMore = {762, 388},
              .firstButton = {182, 466},
              .buttonStep = {428, 362},
              .numCards = 6,
              .perRow = 3};

class CardSelectorSkin final : public ScenePanel {
public:
    CardSelectorSkin() : ScenePanel(onPhone.zone, onTablet.zone) {}

    void initialize() override {
        const Layout& at = layout();
        view->setName("cardSelector");
        main_ = view->add<Scenery>(textureAtlas);
        main_->setX(16);
        main_->picture("background", at.background);
        const auto strip = main_->add<platform::Tiles>(textureAtlas["pattern_dollar"], 14);
        strip->setTileSize(at.firstTile.width, at.firstTile.height);
        strip->setPosition(at.firstTile.x, at.firstTile.y);
        // Added before the buttons, so it lies beneath them. At 400 by 392 it shows as a rim of 24
        // around a button of 352 by 344. Its pivot is the centre, which is why a tap can place it
        // by the button's centre.
        greenSelector_ = main_->picture("green_selector", {0, 0, 400, 392}, Pivot::CENTRE);
        write(*main_, {at.playMore.x - 700, at.playMore.y, 1400, 60}, 49,
              "Play with more cards to earn more rewards!")
            ->setShadow({0, 3});
        main_
            ->add(SpriteUtils::getBorderSprite(at.border.width, at.border.height,
                                               textureAtlas["border_corner"], textureAtlas["border"]))
            ->setPosition(at.border.x, at.border.y);
        meter = main_->add<SpindlexMeter>(textureAtlas, screenModel->isPhone());
    }

    /// Makes a button for each number of cards that has a price.
    void setEnergyCosts(const std::vector<int>& costs) {
        // Ids start at 1 and stand for the place in costs. Prices beyond numCards are passed over:
        // six of them make only four buttons on a phone.
        for (int id = 1; const int cost : costs)
            if (id <= layout().numCards) addCardSelectorButton({id++, cost});
    }

    void show() override {
        ScenePanel::show();
        // Takes away the mark of an earlier choice before the panel is seen again.
        greenSelector_->setVisible(false);
    }
    void hide() override {
        ScenePanel::hide();
        meter->pause();
    }
    void showSelector() { greenSelector_->setVisible(true); }

    std::shared_ptr<SpindlexMeter> meter;

private:
    const Layout& layout() const { return byLayout(onPhone, onTablet); }

    /// A picture with the price written on it.
    void addCardSelectorButton(CardOffer offer) {
        const Layout& at = layout();
        // Ids count from 1 but columns and rows from 0. On a tablet, id 5 gives column 1 and row
        // 1, so the button stands at x = 182 + 428 = 610 and y = 466 + 362 = 828.
        const int column = (offer.id - 1) % at.perRow, row = (offer.id - 1) / at.perRow;
        const Rect place{at.firstButton.x + column * at.buttonStep.x,
                         at.firstButton.y + row * at.buttonStep.y, 352, 344};
        const auto button = add<platform::Button>(*main_, {"btn_" + std::to_string(offer.id), place});
        const auto cost = button->add<DigitsDisplay>(digits(textureAtlas, "wait_label_"), 2,
                                                     platform::HAlign::Left, offer.energyCost);
        cost->setLetterSpacing(-4);
        cost->place(186, 225, 52);
        // The offer and the centre are copied, as both are gone once this method returns. The
        // selector is moved on each tap, but whether it becomes visible is up to the mediator,
        // which knows the balance.
        on(button->events(), platform::Button::TRIGGERED, [this, offer, centre = place.center()] {
            view->dispatch(DataEvent(CardSelectorViewEvent::BUY_CARDS, offer));
            greenSelector_->setPosition(centre.x, centre.y);
        });
    }

    std::shared_ptr<Scenery> main_;
    Scenery::Picture greenSelector_;
};

class CardSelectorMediator final : public SceneMediator {
public:
    void postConstruct() override {
        present(*skin);
        // Stays hidden until ShowBuycardEvent arrives.
        skin->hide();
        const RoomPtr room = roomInfoModel->roomVO;
        // Without a room there are six prices of 1 each, so that the panel still has its buttons.
        skin->setEnergyCosts(room ? room->cardEnergyCosts : std::vector(6, 1));

        on(*skin, CardSelectorViewEvent::BUY_CARDS, &CardSelectorMediator::onBuyCards);
        on(*skin, CardSelectorViewEvent::BUY_SPIN, &CardSelectorMediator::onBuySpin);
        on(*skin, CardSelectorViewEvent::SPINDLEX_SELECTED, &CardSelectorMediator::spindlexSelected);
        // This event and the next are only handed on, from the skin's view to the app.
        on(*skin, CardSelectorViewEvent::UNIT_FILL_UP, [this] { dispatch(CardSelectorEvent::UNIT_FILL_UP); });
        on(*skin, CardSelectorViewEvent::METER_FULL, [this] { dispatch(CardSelectorEvent::METER_FULL); });

        on(ShowBuycardEvent::TYPE, &CardSelectorMediator::onShowCardChoicePanel);
        on(HideBuycardEvent::TYPE, &CardSelectorMediator::onHideCardChoicePanel);
        on(EnergyRefillEvent::TIMER_STARTED, &CardSelectorMediator::startTimer);
        on(EnergyRefillEvent::TIMER_STOPPED, &CardSelectorMediator::stopTimer);
        on(SpindlexEvent::PROGRESS_UPDATED, &CardSelectorMediator::update);
    }

private:
    void onShowCardChoicePanel() {
        skin->show();
        // Has to follow show(), because update() draws the progress only while the view is
        // visible.
        update();
        logger().info("Show CardsChoicePanel ui");
    }

    void onHideCardChoicePanel() {
        skin->hide();
        logger().info("Hide CardsChoicePanel ui");
    }

    void onBuyCards(const DataEvent<CardOffer>& tap) {
        dispatch(SoundEvent::BUTTON_CLICK_SOUND);
        // The selector marks the choice only if the energy suffices. Otherwise no BuyCardEvent
        // goes out, and the store opens at its tickets.
        if (mainUserModel->canBuyWithEnergy(tap.data.energyCost)) {
            skin->showSelector();
            return dispatch(BuyCardEvent(tap.data.id));
        }
        dispatch(AppEvent::OPEN_SOFT_CURRENCY_TICKETS);
        logger().warn("[BUY CARD] Can't buy cards, not enough energy");
    }

    std::string roomId() const {
        const RoomPtr room = roomModel->currentSelectedRoom();
        return room ? room->id : "";
    }
    GoodBundlePtr spinBundle() const {
        return goodBundlesModel->getGoodBundleById(
            spindlexProgressionModel->getGoodBundleIdByRoomId(roomId()));
    }

    void update() {
        const int progress = spindlexProgressionModel->getProgressionByRoomId(roomId());
        const bool isFull = progress >= SpindlexMeter::FULL;
        // The price is set only while the meter isn't full. If the room has no bundle, the price
        // is 0 and counts as not being in coins.
        if (const GoodBundlePtr bundle = spinBundle(); !isFull)
            skin->meter->setSpinPrice(bundle ? bundle->price() : 0,
                                      bundle && bundle->currency() == StoreBundleSourceEnum::COINS);
        // The clock is needed only while a refill is running and the meter still has room. In all
        // other cases the listener is removed, even if it was the timer's own event that started
        // it.
        energyRefillModel->isTimerRunning && !isFull ? startTimer() : stopTimer();
        if (skin->view->visible()) skin->meter->showProgression(progress);
        // Shows the time at once instead of at the clock's next tick.
        onTick();
    }

    void startTimer() { timeUtil->addClockListener(this, &CardSelectorMediator::onTick); }
    void stopTimer() {
        timeUtil->removeClockListener(this, &CardSelectorMediator::onTick);
        // One last reading, since without the listener the meter would keep the time of the tick
        // before.
        onTick();
    }
    void onTick() { skin->meter->setRemainingTime(energyRefillModel->remainingTimer); }

    /// With the tickets' refill the letters go out, and the spin costs more. Then the player decides anew.
    void onBuySpin() {
        const InventoryVO& owned = mainUserModel->inventory;
        // With 3 tickets of 5 and no time left, a refill is due and the updates are fetched first.
        // With 5 of 5, or with time remaining, the spin is bought straight away.
        const bool isRefillDue = owned.energy < owned.maxEnergy && energyRefillModel->remainingTimer == 0;
        if (!isRefillDue) return buySpin();

        skin->view->setTouchable(false);
        // The bundle on offer is noted now, before the answer can change it. An answer, an error
        // or the timeout ends the wait, and all three turn touch on again.
        behindBusyIcon(flow(), *dispatcher)
            .dispatch(UserGetDataEvent::UPDATES, mainUserModel->userVO)
            .waitFor(UserUpdateResponseEvent::TYPE,
                     [this, offered = spinBundle()] {
                         // Comes before buySpin(), which may return without a purchase and then
                         // would leave the view locked. If it does buy, it takes the lock itself.
                         skin->view->setTouchable(true);
                         // If the refill has changed the bundle, nothing is bought, and the player
                         // sees the new offer before tapping again.
                         if (spinBundle() == offered) buySpin();
                     })
            .orElse(RestErrorFor(UserUpdateEvent::TYPE), &CardSelectorMediator::onNoRefill)
            .orElseAfter(BALANCES_SECONDS, &CardSelectorMediator::onNoRefill)
            .start();
    }

    void onNoRefill() {
        skin->view->setTouchable(true);
        dispatch(MobileErrorEvent::STILL_LOADING);
    }

    void buySpin() {
        const GoodBundlePtr bundle = spinBundle();
        // Without a bundle the tap has no effect. This check and the two below come before touch
        // is turned off, so their early returns need no unlocking.
        if (!bundle) return;
        if (bundle->currency() == StoreBundleSourceEnum::CASH
            && !mainUserModel->canBuyWithCash(bundle->price()))
            return dispatch(AppEvent::OPEN_HARD_CURRENCY_CASH);
        if (bundle->currency() == StoreBundleSourceEnum::COINS
            && !mainUserModel->canBuyWithCoins(bundle->price()))
            return dispatch(AppEvent::OPEN_HARD_CURRENCY_COINS);

        // Until the meter tells what came of it, another tap might buy it twice.
        const RestErrorFor failure(UserSpindlexPurchases::TYPE);
        // Narrower than failure, which matches any error of this request, and so it is named first
        // in the flow. A refusal means that nothing was bought, and touch returns at once. Any
        // other error leaves the outcome open, so the flow goes on to wait for the room's
        // progress.
        const auto isRefused = [failure](const RestServiceErrorEvent& error) {
            return failure(error) && isRefusal(error.faultEvent.status);
        };
        const auto unlock = [this] { skin->view->setTouchable(true); };
        skin->view->setTouchable(false);
        // The purchase's answer alone doesn't unlock the view; the new progress must come too, so
        // that the next tap meets an up-to-date meter. That second wait is limited to
        // BALANCES_SECONDS, after which touch returns even without news.
        behindBusyIcon(flow(), *dispatcher)
            .dispatch(SoundEvent::BUTTON_CLICK_SOUND)
            .dispatch(SpindlexEvent::PURCHASES)
            .waitFor(UserSpindlexPurchasesResponseEvent::TYPE)
            .orElse(failure.TYPE, isRefused, unlock)
            .orGoOn(failure)
            .waitFor(UserSpindlexRoomProgressionResponseEvent::TYPE)
            .orGoOnAfter(BALANCES_SECONDS)
            .call(unlock)
            .start();
    }

    void spindlexSelected() {
        skin->view->setTouchable(false);
        dispatch(SoundEvent::BUTTON_CLICK_SOUND);
        dispatch(EnterSpindlexEvent());
    }

    Inject<CardSelectorSkin> skin{this};
    Inject<MainUserModel> mainUserModel{this};
    Inject<RoomInfoModel> roomInfoModel{this};
    Inject<RoomModel> roomModel{this};
    Inject<SpindlexProgressionModel> spindlexProgressionModel{this};
    Inject<EnergyRefillModel> energyRefillModel{this};
    Inject<GoodBundlesModel> goodBundlesModel{this};
    Inject<TimeUtil> timeUtil{this};
};

} // namespace

// Makes a new pair on each call. GameSceneBeans lists the skin well before the mediator, which
// injects it.
PanelBeans cardSelectorBeans() { return {make<CardSelectorSkin>(), make<CardSelectorMediator>()}; }

} // namespace bingo
