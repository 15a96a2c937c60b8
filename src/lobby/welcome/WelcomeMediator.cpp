/*
 * Greets a player with a row of cards, each a balance and an amount, and plays them away once they
 * are collected. The skin builds its pieces invisible; show() brings them in on a timeline, and
 * hide() either leaves at once or, after a press on the collect button, runs a longer farewell.
 * During that farewell the skin reports each card in turn, and the mediator passes the report on
 * to the program. show() and hide() share one timeline, and each kills what the other left
 * running.
 */
#include "src/lobby/welcome/WelcomeMediator.h"

#include "src/app/common/assets/AssetEnum.h"
#include "src/app/common/ui/DigitsDisplay.h"
#include "src/app/common/ui/Effects.h"
#include "src/app/common/ui/SpriteUtils.h"
#include "src/app/popup/framework/FramedPopupMediator.h"
#include "src/lobby/welcome/WelcomeEvents.h"
#include "src/shared/event/app/LoginEvents.h"
#include "src/shared/event/app/NavigationEvents.h"
#include "src/shared/event/app/RequestEvents.h"

namespace bingo {

namespace {

using namespace platform;

struct WelcomeViewEvent {
    static constexpr EventType<Event> COLLECT_BUTTON_SELECTED{"WelcomeViewEvent.COLLECT_BUTTON_SELECTED"};
    static constexpr DataType<CurrencyEnum> ITEM_COLLECTED{"WelcomeViewEvent.ITEM_COLLECTED"};
};

/// What every account begins with.
const struct Card {
    // The ending of the card's texture names: "gold" leads to "slot_background_gold", "item_gold",
    // "title_gold" and "description_gold".
    std::string colour;
    int amount;
    CurrencyEnum currency;
} CARDS[] = {
    {"gold", 12, CurrencyEnum::ENERGY},    {"green", 2, CurrencyEnum::CASH},
    {"yellow", 1750, CurrencyEnum::COINS}, {"red", 5, CurrencyEnum::KEYS},
    {"blue", 10, CurrencyEnum::POWERUPS},
};

/// The cards in a frame. When the player collects them, they burst one by one, and the frame folds up.
class WelcomeSkin final : public FramedPopup {
public:
    Point design() const override { return {1960, 1182}; }
    Rect placeOnCanvas() const override {
        // The title stands out above the frame. All of it moves down by half the band, if there is room.
        Rect place = aLittleLow(design());
        // On a phone the frame moves down by 62 + 127 = 189, elsewhere by 62 + 63 = 125. The
        // second value is a limit that stops it from going too low.
        place.y =
            std::min(place.y + 62 + (screenModel->isPhone() ? 254 : 126) / 2.0, Skin::design().y - 1130);
        return place;
    }

    void initialize() override {
        frame_ = view->add<Container>();
        add(*frame_, BACKGROUND);
        frame_->add(
            SpriteUtils::getBorderSprite(1960, 1120, textureAtlas["border_corner"], textureAtlas["border"]));
        // With the pivot in the middle the frame unfolds to both sides. The position, 980 by 560,
        // is half of its 1960 by 1120, so it still fills the same place.
        frame_->alignPivot(0.5, 0.5);
        frame_->setPosition(980, 560);
        frame_->setAlpha(0);
        title_ = add({"welcome_title", {980, 38, 980, 200}, Pivot::CENTRE, Part::TRANSPARENT});
        copy_ = add({"copy", {980, 190, 1778, 64}, Pivot::CENTRE, Part::TRANSPARENT});
        // addCard() works out each place from the number of cards so far, so the list has to be
        // empty before the popup is built again.
        cards_.clear();
        for (const Card& card : CARDS) addCard(card);
        collect_ = add({"collect_btn", {980, 980, 500, 180}, Pivot::CENTRE, Part::TRANSPARENT});
        // The button is deaf until its entrance is over; show() wakes it at 1.8 seconds.
        collect_->setTouchable(false);
        on(collect_->events(), Touch::TYPE, &WelcomeSkin::onTouch);
    }

    void show() override {
        FramedPopup::show();
        // clang-format off
        motion_.kill()
            .at(0).set(frame_, {.alpha = 1}).fromTo(frame_, 0.8, {.width = 0}, {.width = 1960}, elasticOut)
            .at(0.3).set(title_, {.alpha = 1}).fromTo(title_, 0.8, {.size = 0}, {.size = {980, 200}}, elasticOut)
            .at(0.6).to(copy_, 0.3, {.alpha = 1})
            .at(1.5).set(collect_, {.alpha = 1}).fromTo(collect_, 0.3, {.size = 0}, {.size = {500, 180}}, bounceOut)
            .at(1.8).call([this] { collect_->setTouchable(true); });
        // The cards start a tenth of a second apart, from 0.8 to 1.2. Each shoots up to 650, falls
        // back to 560, and settles by way of 607 at its true height of 594.
        for (double at = 0.8; const auto& card : cards_) {
            motion_.at(at).set(card, {.alpha = 1}).fromTo(card, 0.01, {.height = 0}, {.height = 13})
                   .at(at + 0.01).to(card, 0.1, {.height = 650})
                   .at(at + 0.1).to(card, 0.1, {.height = 560})
                   .at(at + 0.2).to(card, 0.1, {.height = 607})
                   .at(at + 0.3).to(card, 0.1, {.height = CARD_HEIGHT});
            at += 0.1;
        }
        // clang-format on
        motion_.play();
    }

    void hide() override {
        // Another popup covers it, and it will come again.
        if (!std::exchange(isCollected_, false)) return FramedPopup::hide();
        // clang-format off
        motion_.kill()
            .at(0).to(collect_, 0.1, {.size = {525, 189}}, cubicIn)
            .at(0.1).to(collect_, 0.2, {.size = 0}, cubicOut)
            .at(3.5).to(copy_, 0.3, {.alpha = 0})
            .at(3.6).to(title_, 0.1, {.size = {1029, 210}}, cubicIn)
            .at(3.7).to(title_, 0.2, {.size = 0}, cubicOut)
            .at(3.9).to(frame_, 0.2, {.width = 10}, cubicOut)
            .at(4.1).to(frame_, 0.2, {.height = 0})
            .at(4.3).call([this] { dispatchPopupHidden(); });
        for (std::size_t i = 0; i < cards_.size(); ++i) {
            // The five cards start at 0, 0.7, 1.4, 2.1 and 2.8 seconds, so the last reports at
            // 3.4, just before the text fades at 3.5. Another card would run into the closing
            // steps, whose times are fixed.
            const double at = 0.7 * static_cast<double>(i);
            // A card's y is that of its foot, so the middle lies half a height above: 854 - 297 =
            // 557.
            const Point centre{cards_[i]->x(), cards_[i]->y() - CARD_HEIGHT / 2};
            motion_.at(at).call([this, centre] { burst(*view, textureAtlas, centre); })
                   .at(at + 0.3).to(cards_[i], 0.2, {.width = 0, .visible = false})
                   .at(at + 0.6).call([this, i] {
                       // The index serves both lists, because initialize() makes cards_ from CARDS
                       // in the same order.
                       view->dispatch(DataEvent(WelcomeViewEvent::ITEM_COLLECTED, CARDS[i].currency));
                   });
        }
        // clang-format on
        motion_.play();
    }

private:
    static constexpr double CARD_WIDTH = 370, CARD_HEIGHT = 594;
    // The second half starts at the right edge and has a negative width, so it is the first one
    // mirrored; they meet at 980.
    static constexpr Part BACKGROUND[] = {{"half_bkg", {20, 20, 960, 1080}},
                                          {"half_bkg", {1940, 20, -960, 1080}}};
    static constexpr Part CARD_EDGES[] = {{"slot_border", {0, 0, 18, CARD_HEIGHT}},
                                          {"slot_border", {CARD_WIDTH, 0, -18, CARD_HEIGHT}}};

    void addCard(const Card& row) {
        const auto card = view->add<Container>();
        add(*card, {"slot_background_" + row.colour, {18, 0, 334, CARD_HEIGHT}});
        add(*card, CARD_EDGES);
        for (const auto& [picture, y] : {std::pair("item_", 336), {"title_", 70}, {"description_", 153}})
            addEffect(*card, textureAtlas[picture + row.colour], {CARD_WIDTH / 2, 1.0 * y})->setAlpha(1);

        const auto times = card->add<Image>(textureAtlas["nbr_x"]);
        const auto amount =
            card->add<DigitsDisplay>(digits(textureAtlas, "nbr_"), 4, HAlign::Left, row.amount);
        amount->setLetterSpacing(-5);
        amount->setHeight(88);
        // Centres the sign and the number as one group, with the number pulled 5 to the left.
        // Widths of 60 and 95 give (370 - 60 - 95 + 5) / 2 = 110; the number then starts at 165
        // and ends at 260, which leaves 110 on the right too. Spacing and height are set first, so
        // that width() is read in its final state.
        times->setPosition((CARD_WIDTH - times->width() - amount->width() + 5) / 2, 470);
        amount->setPosition(times->x() + times->width() - 5, 470);

        // The pivot at the middle of the foot makes a card grow upwards in show() and narrow
        // towards its middle in hide().
        card->setPivot(CARD_WIDTH / 2, CARD_HEIGHT);
        // The middles stand 376 apart, at 230, 606, 982, 1358 and 1734, which leaves gaps of 6
        // between cards. cards_ must not yet hold this card when its place is worked out.
        card->setPosition(45 + CARD_WIDTH / 2 + (CARD_WIDTH + 6) * static_cast<double>(cards_.size()), 854);
        card->setAlpha(0);
        cards_.push_back(card);
    }

    void onTouch(const Touch& touch) {
        if (!touch.pressed()) return;
        // Turned off at the first press, so that a second one can't collect again while the popup
        // is closing.
        collect_->setTouchable(false);
        // Must be set before the event goes out: the mediator answers it by closing, and hide()
        // picks the farewell by this flag.
        isCollected_ = true;
        view->dispatch(Event(WelcomeViewEvent::COLLECT_BUTTON_SELECTED));
    }

    std::shared_ptr<Container> frame_;
    std::shared_ptr<Image> title_, copy_, collect_;
    std::vector<std::shared_ptr<Container>> cards_;
    Timeline motion_{this};
    bool isCollected_ = false;
};

class WelcomeMediator final : public FramedPopupMediator {
public:
    void postConstruct() override {
        // The skin depends on nothing but its fixed cards, so it can be presented once here
        // instead of at each opening.
        present(*skin, AssetEnum::WELCOME);
        on(WelcomeEvent::OPEN, [this] {
            open();
            dispatch(MixPanelEvent::TRACK_WELCOME_POPUP_SHOWN);
        });
        on(*skin, WelcomeViewEvent::COLLECT_BUTTON_SELECTED, &WelcomeMediator::clickAndClose);
        // The skin's event stays between skin and mediator; the program hears of the card through
        // WelcomeEvent instead.
        on(*skin, WelcomeViewEvent::ITEM_COLLECTED, [this](const DataEvent<CurrencyEnum>& item) {
            dispatch(WelcomeEvent::ITEM_COLLECTED, item.data);
        });
    }

private:
    // The order is fixed here: the balances are reported as collected before anyone learns that
    // the popup is hidden.
    void onClosed() override {
        dispatch(LoginStatusEvent::BORN_USER_CURRENCY_COLLECTED);
        dispatch(WelcomeEvent::WELCOME_POPUP_HIDDEN);
        dispatch(MixPanelEvent::TRACK_WELCOME_POPUP_CLICKED);
        dispatch(LobbyNavigationEvent::WELCOME_HIDDEN);
    }

    Inject<WelcomeSkin> skin{this};
};

} // namespace

const Plugin welcomePlugin = {.init = WelcomePluginEvent::INIT_WELCOME,
                              .ready = WelcomePluginEvent::WELCOME_INITIALIZED,
                              .clear = WelcomePluginEvent::CLEAR_WELCOME,
                              .cleared = WelcomePluginEvent::WELCOME_CLEARED,
                              .assets = {AssetEnum::WELCOME},
                              .beans = beansOf<WelcomeSkin, WelcomeMediator>};

} // namespace bingo
