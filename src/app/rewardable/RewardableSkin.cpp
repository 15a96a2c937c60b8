#include "src/app/rewardable/RewardableSkin.h"

#include "src/app/common/ui/DigitsDisplay.h"
#include "src/app/common/ui/Line.h"
#include "src/app/common/ui/SpriteUtils.h"

namespace bingo {

using namespace platform;

namespace {

constexpr double TILE = 728;

constexpr Part PICTURES[] = {
    {"titre", {320, -60, 1200, 264}},
    {"s3", {316, 150, 1208, 112}},
    {"s1", {152, 760, 1536, 84}},
    {"s2", {112, 760, 1616, 84}},
    {"too_late", {920, 470, 520, 520}, Pivot::CENTRE},
    {"opened", {920, 470, 520, 520}, Pivot::CENTRE},
};
constexpr Part LABELS[] = {{"claim_label", {312, 80, 464, 84}, Pivot::CENTRE},
                           {"play_label", {312, 80, 420, 84}, Pivot::CENTRE}};

constexpr std::pair<const char*, std::string_view> POWERUPS[] = {
    {"chest_square", "pu_lock"},
    {"coins_square", "pu_coins"},
    {"double_coins", "pu_double_coins"},
    {"double_friends_daub", "pu_double_free_daub"},
    {"double_xp", "pu_double_xp"},
    {"friends_daub", "pu_free_daub"},
    {"instant_bingo_square", "pu_instant_bingo"},
};

} // namespace

void RewardableSkin::initialize() {
    addBackground(textureAtlas["pop_up_background"]);
    const auto area = view->add<Container>();
    area->setName("rewards");
    addTiles(*area);
    addFrame("yellow_border_corner", "yellow_border");
    add(PICTURES);
    const auto button = addButton({"btn", {608, 936, 624, 176}}, RewardableViewEvent::CLAIM);
    button->setName("reward_btn");
    add(*button, LABELS);
    addCloseButton(RewardableViewEvent::CLAIM);
}

void RewardableSkin::setState(RewardableViewState state) {
    using enum RewardableViewState;
    for (const auto name : {"s3", "rewards", "claim_label"}) part(name).setVisible(state == REWARD);
    for (const auto name : {"play_label", "closeBtn"}) part(name).setVisible(state != REWARD);
    for (const auto name : {"s1", "too_late"}) part(name).setVisible(state == EXPIRED);
    for (const auto name : {"s2", "opened"}) part(name).setVisible(state == ALREADY_CLAIMED);
}

std::vector<RewardableSkin::Reward> RewardableSkin::rewards() const {
    std::vector<Reward> all;
    if (payload.coins) all.push_back({"coins", {400, 400}, payload.coins->amount});
    if (payload.energy) all.push_back({"tickets", {420, 408}, payload.energy->amount});
    if (payload.cash) all.push_back({"cash", {400, 336}, payload.cash->amount});
    if (payload.keys) all.push_back({"key", {400, 420}, payload.keys->amount});
    for (const auto& [kind, icon] : POWERUPS)
        if (const int count = payload.powerups ? payload.powerups->of(*getEnum<PowerupEnum>(kind)) : 0)
            all.push_back({icon, {420, 420}, count});
    return all;
}

/// Up to three stand in one row, more in two. Each row is centred.
void RewardableSkin::addTiles(Container& area) {
    const std::vector<Reward> all = rewards();
    const int count = static_cast<int>(all.size()), above = count <= 3 ? count : (count + 1) / 2;
    const double pitch = std::min(count <= 3 ? TILE : 470, 1776.0 / std::max(above, 1));
    const double scale = std::min(pitch / TILE, count <= 3 ? 1 : 0.49);
    for (int i = 0; const Reward& reward : all) {
        const bool isAbove = i < above;
        const double column = isAbove ? i - (above - 1) / 2.0 : i - above - (count - above - 1) / 2.0;
        const auto tile = addTile(area, reward);
        tile->setScale(scale);
        tile->setPosition(design().x / 2 + column * pitch, count <= 3 ? 576 : isAbove ? 404 : 744);
        ++i;
    }
}

std::shared_ptr<Container> RewardableSkin::addTile(Container& area, const Reward& reward) {
    const auto tile = area.add<Container>();
    const auto rays = tile->add(SpriteUtils::getFourPartsSprite(textureAtlas["rays"], TILE / 2, TILE / 2));
    Timeline(this).to(rays, 30, {.rotation = 360}, linear).repeat().play();
    add(*tile, {reward.icon, {-5, 0, reward.size.x, reward.size.y}, Pivot::CENTRE});
    const auto amount = tile->add<Line>(Point{0, 268}, 0.5, TILE, 5);
    add(*amount, {"number_x", {0, 0, 84, 108}});
    amount->add<DigitsDisplay>(digits(textureAtlas, "number_"), 5, HAlign::Left, reward.amount)
        ->setHeight(140);
    amount->arrange();
    return tile;
}

} // namespace bingo
