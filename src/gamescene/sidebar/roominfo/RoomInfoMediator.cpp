#include "src/app/common/events/SideBarEvent.h"
#include "src/app/common/events/SoundEvent.h"
#include "src/app/common/ui/BingoPatternViewer.h"
#include "src/app/common/ui/DigitsDisplay.h"
#include "src/gamescene/ScenePanel.h"
#include "src/gamescene/events/GameSceneEvents.h"
#include "src/gamescene/sidebar/SideBarBeans.h"
#include "src/gamescene/sidebar/chat/ChatViewEvent.h"
#include "src/shared/engine/GamePowerupModel.h"
#include "src/shared/engine/RoomInfoModel.h"
#include "src/shared/event/app/AppEvents.h"
#include "src/shared/event/app/RoundEvents.h"

namespace bingo {

namespace {

using namespace platform;

struct RoomInfoViewEvent {
    static constexpr EventType<Event> COLLECTIONS_CLICKED{"RoomInfoViewEvent.COLLECTIONS_CLICKED"};
};

struct Layout {
    Rect patterns;
    HAlign countsAlign;
    Point players, cards;
    double countsHeight;
    Point bingosLeft; // the middle of the number
    double bingosLeftHeight, popScaleA, popScaleB;
};
constexpr Layout onPhone{
    {233, 19, 104, 104}, HAlign::Center, {144, 168}, {296, 168}, 30, {115, 52.5}, 77, 1.59, 1.7};
constexpr Layout onTablet{
    {32, 18, 84, 84}, HAlign::Right, {78, 130}, {314, 130}, 24, {78, 184}, 40, 2.25, 2.43};

constexpr Part BACKGROUND{"room_infos_bg", {10, 0, 366, 367}, {8, 0, 448, 232}};
constexpr Part CAPTION{"bingo_left", {49, 95, 140, 32}, {106, 164, 325, 40}};
constexpr Part COLLECTIONS{"new_collection_logo", {24, 236, 163, 97}, {330, 28, 110, 66}};
constexpr Part ON_PHONE[] = {{"friend_icon", {49, 155, 53, 56}}, {"pattern_icon", {196, 153, 58, 59}}};
constexpr Part ON_TABLET[] = {{"players", {84, 128, 166, 30}},
                              {"cards", {320, 128, 108, 30}},
                              {"double_coins_off", {132, 20, 90, 80}},
                              {"double_xp_off", {224, 20, 100, 80}}};

class RoomInfoSkin final : public ScenePanel {
public:
    RoomInfoSkin()
        : ScenePanel({{81.25, 32.65, 18.75, 26.94}, {384, 368}}, {{77.34, 37.5, 22.66, 15.1}, {464, 232}}) {}

    void initialize() override {
        const Layout& layout = byLayout(onPhone, onTablet);
        view->setName("roomInfo");
        add(BACKGROUND);
        patterns_ = view->add<BingoPatternViewer>(
            textureAtlas, BingoPatternViewer::Look{{104, 104}, {16, 16}, {0, 0, 104, 104}});
        patterns_->setPlace(layout.patterns);
        addButton(COLLECTIONS, RoomInfoViewEvent::COLLECTIONS_CLICKED);
        players_ = addCount(layout, layout.players, "nbPlayers");
        cards_ = addCount(layout, layout.cards, "nbCards");
        if (screenModel->isPhone()) {
            add(ON_PHONE);
            addButton({"chat_btn", {206, 230, 135, 122}}, ChatViewEvent::CLICK_SHOW_CHAT);
        } else {
            add(ON_TABLET);
        }
        addBingosLeft(layout);
    }

    void setNbPlayers(std::uint32_t count) { players_->setValue(count); }
    void setNbCards(std::uint32_t count) { cards_->setValue(count); }
    void setActiveBingoPatterns(std::vector<Pattern::Cells> all) {
        patterns_->setActiveBingoPatterns(std::move(all));
    }
    void setDoubleXPActive(bool isActive) { indicate("double_xp", isActive); }
    void setDoubleCoinsActive(bool isActive) { indicate("double_coins", isActive); }

    void setNbBingoLeft(std::uint32_t count) {
        if (!screenModel->isPhone()) popping_->setX(count >= 20 ? 64 : count >= 10 ? 70 : 78);
        bingosLeft_->setValue(count);
        // Before a round the count grows with the cards that are bought, and may pass the mark on its way up.
        if (count == 0 || count > numBingoLeftBeforeAnimation) {
            blink_.pause();
            blinking_->setAlpha(1);
        }
        if (count == 0) return;
        pop_.play();
        if (count == numBingoLeftBeforeAnimation) blink_.play();
    }
    std::uint32_t numBingoLeftBeforeAnimation = 0;

private:
    std::shared_ptr<DigitsDisplay> addCount(const Layout& layout, Point at, const char* name) {
        auto count = view->add<DigitsDisplay>(digits(textureAtlas, "players_"), 3, layout.countsAlign);
        count->place(at.x, at.y, layout.countsHeight);
        count->setName(name);
        return count;
    }

    void addBingosLeft(const Layout& layout) {
        blinking_ = view->add<Container>();
        blinking_->setTouchable(false);
        add(*blinking_, CAPTION);
        popping_ = blinking_->add<Container>();
        popping_->setPosition(layout.bingosLeft.x, layout.bingosLeft.y);
        bingosLeft_ = popping_->add<DigitsDisplay>(digits(textureAtlas, "bingo_left_"), 2, HAlign::Center);
        bingosLeft_->place(0, -layout.bingosLeftHeight / 2, layout.bingosLeftHeight);
        bingosLeft_->setName("nbBingoLeft");

        blink_.fromTo(blinking_, 0.4, {.alpha = 1}, {.alpha = 0}).alternate();
        pop_.at(0).to(popping_, 0.3, {.scale = layout.popScaleA}, linear);
        pop_.then().to(popping_, 0.3, {.scale = layout.popScaleB, .alpha = 0}, linear);
        pop_.then().to(popping_, 0.01, {.scale = 1});
        pop_.then().to(popping_, 0.2, {.alpha = 1});
    }

    void indicate(const std::string& powerup, bool isActive) {
        if (screenModel->isPhone()) return;
        part<Image>(powerup + "_off").setTexture(textureAtlas[powerup + (isActive ? "_on" : "_off")]);
    }

    std::shared_ptr<BingoPatternViewer> patterns_;
    std::shared_ptr<DigitsDisplay> players_, cards_, bingosLeft_;
    std::shared_ptr<Container> blinking_, popping_;
    Timeline blink_{this}, pop_{this};
};

class RoomInfoMediator final : public SceneMediator {
public:
    void postConstruct() override {
        present(*skin);
        showAndHideOn(*skin, GameSceneEvent::SHOW_ROOM_INFO, GameSceneEvent::HIDE_ROOM_INFO);
        on(ShowSidebarEvent::TYPE, &RoomInfoMediator::followRound);
        on(*skin, RoomInfoViewEvent::COLLECTIONS_CLICKED, [this] {
            dispatch(SoundEvent::BUTTON_CLICK_SOUND);
            dispatch(AppEvent::OPEN_COLLECTIONS, std::vector<std::string>());
        });
    }

private:
    /// Until the room is joined, the model still tells of the last one.
    void followRound() {
        off(ShowSidebarEvent::TYPE, &RoomInfoMediator::followRound);
        bind(roomInfo->nbBingoleft, [this](std::uint32_t count) { skin->setNbBingoLeft(count); });
        bind(roomInfo->nbPlayers, [this](std::uint32_t count) { skin->setNbPlayers(count); });
        bind(roomInfo->nbCards, [this](std::uint32_t count) { skin->setNbCards(count); });
        skin->setActiveBingoPatterns(patterns());
        skin->numBingoLeftBeforeAnimation = 10;
        on(*skin, ChatViewEvent::CLICK_SHOW_CHAT, [this] { dispatch(SideBarEvent::OPEN_CHAT); });
        watch(powerup->doubleXPEnabled, [this](bool isOn) { skin->setDoubleXPActive(isOn); });
        watch(powerup->doubleCoinsEnabled, [this](bool isOn) { skin->setDoubleCoinsActive(isOn); });
    }

    std::vector<Pattern::Cells> patterns() const {
        std::vector<Pattern::Cells> all;
        for (const PatternsPtr& set : roomInfo->patterns.get())
            if (set) std::ranges::copy(set->patternsAsArray(), std::back_inserter(all));
        return all;
    }

    Inject<RoomInfoSkin> skin{this};
    Inject<RoomInfoModel> roomInfo{this};
    Inject<GamePowerupModel> powerup{this};
};

} // namespace

PanelBeans roomInfoBeans() { return {make<RoomInfoSkin>(), make<RoomInfoMediator>()}; }

} // namespace bingo
