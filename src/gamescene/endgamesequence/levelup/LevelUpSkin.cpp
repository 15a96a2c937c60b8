#include "src/gamescene/endgamesequence/levelup/LevelUpSkin.h"

#include "platform/display/Patterns.h"
#include "src/app/common/ui/Line.h"

namespace bingo {

using namespace platform;

namespace {
constexpr double TILE_WIDTH = 320, TILE_HEIGHT = 312, TILE_STEP = 368, LEFT_OF_FOUR_TILES = 444;
/// When the three usual tiles stand.
constexpr double ENTRANCE = 3.1;
} // namespace

void LevelUpSkin::initialize() {
    const Layout& layout = screenModel->isPhone() ? onPhone : onTablet;
    addRedBand(layout);
    addHeading(layout);
    addRewards(layout);
    addCollectButton(layout);
    if (!screenModel->isPhone()) {
        const auto tip =
            write({324, 1130, 1400, 80}, 50, "TIP: Get more rewards by playing with more cards!");
        tip->setOutline(5, 0x2A1052);
        tip->setAlpha(0);
        in_.at(2.2).to(tip, 0.3, {.alpha = 1}, cubicOut);
        out_.at(0).to(tip, 0.2, {.alpha = 0}, cubicOut);
    }
    in_.at(0.9).add(confetti({MIDDLE, layout.level}));
    out_.at(0.9).call(telling(LevelUpViewEvent::LEVEL_UP_HIDDEN));
}

void LevelUpSkin::addRedBand(const Layout& layout) {
    const auto band = addGroup(*view, {0, layout.band - 2});
    addBand(*band, "containerBackground", 0, 194);
    addBand(*band, "containerBackground", 387, -194);
    const auto lower = addBorder(layout.upperStripe), upper = addBorder(layout.upperStripe);
    band->setScaleY(0), upper->setScaleX(0), lower->setVisible(false);

    in_.at(1.8).to(upper, 0.2, {.scaleX = 1}, cubicOut).at(1.98).set(lower, {.visible = true});
    in_.at(2.0).to(band, 0.2, {.scaleY = 1}, cubicOut).to(lower, 0.2, {.y = layout.lowerStripe}, cubicOut);
    out_.at(0.1).to(band, 0.2, {.scaleY = 0}, cubicOut).to(lower, 0.2, {.y = layout.upperStripe}, cubicOut);
    out_.at(0.12).set(lower, {.visible = false}).at(0.3).to(upper, 0.2, {.scaleX = 0}, cubicOut);
}

void LevelUpSkin::addHeading(const Layout& layout) {
    const auto girl = addGroup(*view, {0, layout.girl});
    add(*girl, {"pinup_arm", {396, 64, 280, 280}});
    add(*girl, {"pinup_left", {0, 0, 400, 1168}});
    const auto glow = view->add(mirrored(textureAtlas["glow"]));
    glow->alignPivot(0.5, 0.5);
    glow->setPosition(MIDDLE, layout.level);
    const auto ribbon = addAt(*view, "rewardRibbon", {MIDDLE, layout.ribbon});
    const auto title = addAt(*view, "title_levelUp", {MIDDLE, layout.title});
    const auto level =
        addNumber(*addGroup(*view, {MIDDLE, layout.level}, "level"), "nbr_", 2, levelUpData.newLevel, 192);
    girl->setScaleX(0), glow->setScale(0), ribbon->setScale(0), title->setScale(0), level->setScale(0);

    in_.at(0).to(girl, 0.3, {.scaleX = 1}, cubicOut).at(0.2).to(title, 0.3, {.scale = 1}, backOut);
    in_.at(0.8).to(glow, 0.3, {.scale = 1}, backOut).to(level, 0.5, {.scale = 1}, backOut);
    in_.at(1.7).to(ribbon, 0.3, {.scale = 1}, backOut);
    out_.at(0.4).to(ribbon, 0.2, {.scale = 0}, cubicIn);
    out_.at(0.6).to(girl, 0.3, {.scaleX = 0}).to(title, 0.3, {.scale = 0}, backIn);
    out_.to({glow, level}, 0.2, {.alpha = 0}, cubicOut);
}

void LevelUpSkin::addRewards(const Layout& layout) {
    const auto& rooms = levelUpData.newRooms;
    const auto row =
        addGroup(*view, {rooms.empty() ? layout.leftOfThreeTiles : LEFT_OF_FOUR_TILES, layout.tiles});
    addCurrencyReward(*addTile(*row, "cash", 2.2), "cashIcon", levelUpData.cashAmount);
    addCurrencyReward(*addTile(*row, "coins", 2.5), "coinsIcon", levelUpData.coinAmount);
    addTicketReward(*addTile(*row, "tickets", 2.8));
    if (!rooms.empty()) addRoomReward(*addTile(*row, "room", ENTRANCE));
    out_.at(0).to(row, 0.2, {.alpha = 0}, cubicOut);
}

void LevelUpSkin::addCollectButton(const Layout& layout) {
    const auto collect = addButton({"collectBtn", {MIDDLE, layout.collect, 0, 0}, Pivot::CENTRE},
                                   LevelUpViewEvent::CLOSE_BUTTON_CLICKED);
    collect->setOnce();
    const double start = ENTRANCE + (levelUpData.newRooms.empty() ? 0.1 : 1.4);
    in_.at(start).to(collect, 0.4, {.size = {668, 224}}, backOut);
    in_.at(start + 0.4).call(telling(LevelUpViewEvent::LEVEL_UP_SHOWN));
    out_.at(0.1).to(collect, 0.2, {.alpha = 0}, cubicIn);
}

std::shared_ptr<Container> LevelUpSkin::addTile(Container& row, std::string name, double time) {
    const double x = static_cast<double>(row.size()) * TILE_STEP + TILE_WIDTH / 2;
    const auto tile = addGroup(row, {x, TILE_HEIGHT}, std::move(name));
    tile->setPivot(0, TILE_HEIGHT);
    tile->setScaleY(0);
    in_.at(time).to(tile, 0.3, {.scaleY = 1}, backOut);
    return tile;
}

void LevelUpSkin::addRewardBg(Container& tile, std::string_view half) const {
    tile.add(mirrored(textureAtlas[half]))->setX(-TILE_WIDTH / 2);
}

void LevelUpSkin::addCurrencyReward(Container& tile, std::string_view icon, std::int64_t amount) const {
    addRewardBg(tile, "container");
    addAt(tile, icon, {0, 120});
    const auto line = tile.add<Line>(Point{0, 241}, 0.5, 260, 0);
    addAt(*line, "brown_digits_x");
    addNumber(*line, "brown_digits_", 4, amount, 56)->setLetterSpacing(0);
    line->arrange();
}

void LevelUpSkin::addTicketReward(Container& tile) const {
    addRewardBg(tile, "container");
    addAt(tile, "ticketsIcon", {0, 112});
    if (levelUpData.maxEnergyAmount <= 0) {
        addAt(tile, "fullRefillLabel", {0, 241});
        return;
    }
    addAt(tile, "label_maxTickets", {0, 241});
    addAt(tile, "fullRefillIcon", {130, 20});
    addAt(tile, "roundContainer", {66, 164});
    const auto rise = tile.add<Line>(Point{66, 160}, 0.5, 72, -4);
    addAt(*rise, "big_digits_plus");
    addNumber(*rise, "big_digits_", 1, levelUpData.maxEnergyAmount, 52);
    rise->arrange();
}

void LevelUpSkin::addRoomReward(Container& tile) {
    room_ = tile.add<Image>();
    const auto left = add(tile, {"lock", {-126, 30, 126, 186}}),
               right = add(tile, {"lock", {126, 30, -126, 186}});
    addRewardBg(tile, "containerNewRoom");
    addAt(tile, "label_newRoom", {0, 254});
    doors_.to({left, right}, 1, {.scaleX = 0}, bounceOut);
    in_.at(ENTRANCE + 0.3).call([this] {
        areDoorsDue_ = true;
        openDoors();
    });
}

void LevelUpSkin::showRoom(const TextureAtlas& unlockedRoomAtlas) {
    room_->setTexture(unlockedRoomAtlas[levelUpData.newRooms.back()->id]);
    room_->fitTexture();
    room_->setPlace({-126, 30, 252, 186});
    openDoors();
}

void LevelUpSkin::openDoors() {
    if (areDoorsDue_ && room_->texture()) doors_.play();
}

} // namespace bingo
