/*
 * Draws the guide's items as a scrolling list of cards and passes on the presses of their buttons.
 * The mediator first tells the skin whether the rewards portal is on, then presents it; the skin
 * fetches the items once and builds a card for each, measuring the text before it draws the card
 * around it. A card's button sends the view event its item points to, and the mediator answers
 * with a request to the rest of the app or by opening a link.
 */
#include "src/app/gameguide/GameGuideMediator.h"

#include "platform/controls/ScrollContainer.h"
#include "platform/device/Device.h"
#include "platform/display/Patterns.h"
#include "src/app/common/assets/AssetEnum.h"
#include "src/app/common/ui/BingoPatternViewer.h"
#include "src/app/gameguide/GameGuideItems.h"
#include "src/app/popup/framework/FramedPopupMediator.h"
#include "src/shared/app/Extras.h"
#include "src/shared/app/MobileAppConfigModel.h"
#include "src/shared/event/app/NavigationEvents.h"

namespace bingo {

namespace {

using namespace platform;

constexpr double WIDTH = 1840, LIST_TOP = 190;
// Across a card, the picture takes x 30 to 390, the separator stands at 420, and the words start
// at 460 and are 1680 - 460 - 30 = 1190 wide.
constexpr double CARD_WIDTH = 1680, CARD_EDGE = 24, MARGIN = 30, TEXT_X = 460, TITLE_HEIGHT = 64;
constexpr Point PICTURE{360, 240}, BUTTON{400, 116};

/// The columns, the rows, the four corners and the two diagonals.
std::vector<Pattern::Cells> usualPatterns() {
    // Places 0 to 4 are the columns, 5 to 9 the rows, 10 the corners, 11 and 12 the diagonals. The
    // loop relies on new cells being unset, since it writes just the true ones for rows and
    // columns.
    std::vector<Pattern::Cells> all(13);
    for (std::size_t cell = 0; cell < 25; ++cell) {
        const std::size_t row = cell / 5, column = cell % 5;
        // Cell 7, for example, is in row 1 and column 2, so it is set in patterns 2 and 6.
        all[column][cell] = all[5 + row][cell] = true;
        // True for cells 0, 4, 20 and 24.
        all[10][cell] = row % 4 == 0 && column % 4 == 0;
        all[11][cell] = row == column;
        all[12][cell] = row + column == 4;
    }
    return all;
}

/// The cards in a list that scrolls. A phone's popup is lower, and has one card more.
class GameGuideSkin final : public FramedPopup {
public:
    Point design() const override { return {WIDTH, screenModel->isPhone() ? 1040.0 : 1240.0}; }
    Rect placeOnCanvas() const override { return belowBand(254); }

    void initialize() override {
        view->setName("guide");
        addBackground(textureAtlas["background"]);
        add(HEADLINE);
        // The list ends 20 above the popup's lower edge: it is 1240 - 190 - 20 = 1030 high, or 830
        // on a phone.
        addList({50, LIST_TOP, WIDTH - 100, design().y - LIST_TOP - 20});
        // The line, the shadow and the frame are added after the list so that the cards scroll
        // beneath them.
        add({"yellowLine", {20, LIST_TOP - 8, WIDTH - 40, 12}});
        const auto shadow = add({"shadow", {20, design().y - 80, WIDTH - 40, 60}});
        shadow->setAlpha(0.8);
        // The shadow lies over the foot of the list and would otherwise take the touches meant for
        // the cards there.
        shadow->setTouchable(false);
        addFrame("yellow_border_corner", "yellow_border");
        addCloseButton(GameGuideViewEvent::CLOSE);
        add({"title", {WIDTH / 2, 12, 960, 160}, Pivot::CENTRE});
    }

    /// Read when the skin is built.
    bool sessionMEnabled = false;

private:
    void addList(const Rect& place) {
        add({"scroll_container_background", {20, place.y, WIDTH - 40, place.height}});
        // Makes a new bar at each call, as the track and the list need one each.
        const auto bar = [this] {
            return make<NineSlice>(textureAtlas["scrolltrack_background"], Rect{12, 16, 4, 16});
        };
        const auto track = view->add(bar());
        // The bar's own width is kept, and its right edge is set flush with that of the list.
        track->setPlace({place.x + place.width - track->width(), place.y, track->width(), place.height});
        track->setTint(0x382060);

        const auto list = view->add<ScrollContainer>(place.width, place.height);
        list->setName("guideCards");
        list->setPosition(place.x, place.y);
        list->setGaps(20, 28, 60);
        list->setBar(bar(), true);
        for (const auto* item : gameGuideItems(screenModel->isPhone(), sessionMEnabled))
            addCard(*list->items().add<Container>(), *item);
    }

    /// It is as high as its text needs.
    void addCard(Container& card, const GameGuideItem& item) {
        card.setX(12);
        // The words are laid out apart from the card, because its height, and with it the
        // background and the picture's place, follows from theirs.
        const auto words = make<Container>();
        add(*words, {item.title, {0, 0, 800, TITLE_HEIGHT}});
        const auto text = write(*words, {0, TITLE_HEIGHT + 8, CARD_WIDTH - TEXT_X - MARGIN, 54}, 45,
                                std::string(item.text));
        text->setAlign(HAlign::Left, VAlign::Top);
        // The 54 given above is a starting height; the field grows downwards as the text wraps.
        text->setGrow(TextField::Grow::Height);
        // Words 300 high with a button fill 300 + 116 = 416, which makes a card of 476. Words 200
        // high without one are less than the picture's 240, so the picture decides and the card is
        // 300.
        const double filled = words->height() + (item.pressed ? BUTTON.y : 0);
        const double height = std::max(filled, PICTURE.y) + 2 * MARGIN;

        add(card, {"container_border", {0, 0, CARD_WIDTH, CARD_EDGE}});
        add(card, {"container_background", {0, CARD_EDGE, CARD_WIDTH, height - 2 * CARD_EDGE}});
        // The negative height draws the top edge's picture upside down, from the card's lower end
        // upwards.
        add(card, {"container_border", {0, height, CARD_WIDTH, -CARD_EDGE}});
        add(card, {"separator", {TEXT_X - 40, MARGIN, 4, height - 2 * MARGIN}});
        addIcon(card, item.picture, {MARGIN + PICTURE.x / 2, height / 2});
        // The button's room counts as part of the block that is centred. In the card of 476 the
        // words take 30 to 330, and the button 340 to 456.
        card.add(words)->setPosition(TEXT_X, (height - filled) / 2);
        if (!item.pressed) return;

        const auto button = card.add(
            addButton({item.button, {CARD_WIDTH - MARGIN, height - 20, BUTTON.x, BUTTON.y}, Pivot{1, 1}},
                      *item.pressed));
        add(*button, {item.buttonLabel, {BUTTON.x / 2, BUTTON.y * 0.45, 330, 56}, Pivot::CENTRE});
    }

    void addIcon(Container& card, std::string_view picture, Point centre) {
        if (picture != GameGuideItem::PATTERNS) {
            add(card, {picture, {centre.x, centre.y, PICTURE.x, PICTURE.y}, Pivot::CENTRE});
            return;
        }
        const auto viewer = card.add<BingoPatternViewer>(
            textureAtlas, BingoPatternViewer::Look{{240, 240}, {32, 32}, {16, 16, 208, 208}, 0.6});
        // The viewer is placed by its upper left corner, so half of its 240 is taken off on both
        // axes.
        viewer->setPosition(centre.x - 120, centre.y - 120);
        viewer->setTouchable(false);
        viewer->setActiveBingoPatterns(usualPatterns());
    }

    static constexpr Part HEADLINE[] = {
        {"headline_background", {20, 96, WIDTH - 40, 88}},
        {"headline_border", {20, 92, WIDTH - 40, 4}},
        {"learn_how", {WIDTH / 2, 140, 1300, 60}, Pivot::CENTRE},
    };
};

class GameGuideMediator final : public FramedPopupMediator {
public:
    void postConstruct() override {
        using View = GameGuideViewEvent;
        // Has to be set ahead of present(): the list is put together once, and a later change
        // would neither add nor remove the card.
        skin->sessionMEnabled = sessionM->isEnabled;
        present(*skin, AssetEnum::TEXTURE_ATLAS_GAMEGUIDE);
        on(GameGuideEvent::OPEN, &GameGuideMediator::open);
        on(*skin, View::CLOSE, &GameGuideMediator::clickAndClose);
        leadOn(View::ADD_POWERUPS, AppEvent::OPEN_SOFT_CURRENCY_POWERUPS);
        leadOn(View::ADD_TICKETS, AppEvent::OPEN_SOFT_CURRENCY_TICKETS);
        leadOn(View::ADD_KEYS, AppEvent::OPEN_SOFT_CURRENCY_KEYS);
        leadOn(View::ADD_CASH, AppEvent::OPEN_HARD_CURRENCY_CASH);
        leadOn(View::ADD_COINS, AppEvent::OPEN_HARD_CURRENCY_COINS);
        // This request carries data, here an empty list of strings.
        leadOn(View::ADD_COLLECTIONS, AppEvent::OPEN_COLLECTIONS, std::vector<std::string>());
        // Opens the page directly, with no request to the app.
        on(*skin, View::LIKE_US, [this] {
            click();
            device->openLink(config->fanPageURL);
        });
    }

private:
    // Answers a press with a click and a request. The handler copies the request and its data, so
    // the caller may pass temporaries.
    void leadOn(const EventType<Event>& pressed, const auto& request, const auto&... data) {
        on(*skin, pressed, [=, this] {
            click();
            dispatch(request, data...);
        });
    }

    void onClosed() override { dispatch(AppEvent::CLOSE_GAME_GUIDE); }

    Inject<GameGuideSkin> skin{this};
    Inject<SessionMModel> sessionM{this};
    Inject<MobileAppConfigModel> config{this};
    Inject<platform::Device> device{this};
};

} // namespace

const Plugin gameGuidePlugin = {.init = GameGuidePluginEvent::INIT_GAME_GUIDE,
                                .ready = GameGuidePluginEvent::GAME_GUIDE_INITIALIZED,
                                .clear = GameGuidePluginEvent::CLEAR_GAME_GUIDE,
                                .cleared = GameGuidePluginEvent::GAME_GUIDE_CLEARED,
                                .assets = {AssetEnum::TEXTURE_ATLAS_GAMEGUIDE, AssetEnum::FONT_GOTHAM},
                                .beans = beansOf<GameGuideSkin, GameGuideMediator>};

} // namespace bingo
