#include "src/lobby/dailyzorvik/OverlayReward.h"

#include "src/app/common/ui/DigitsDisplay.h"
#include "src/app/common/ui/Line.h"
#include "src/lobby/dailyzorvik/PrizeIcons.h"
#include "src/shared/service/rest/sd/PrizeRecords.h"

namespace bingo {

using namespace platform;

namespace {

constexpr double WIDTH = 1832, BANNER_Y = -340, LARGE = 340, MIDDLE = 290, SMALL = 220, GRID_HEIGHT = 480;
/// More of one kind can't be told apart anyway.
constexpr int MOST_ICONS = 20;

constexpr struct {
    PowerupEnum kind;
    std::string_view icon;
} POWERUPS[] = {
    {PowerupEnum::CHEST_BONUS, "icon_lock"},      {PowerupEnum::COIN_BONUS, "icon_coin_bag"},
    {PowerupEnum::FRIENDS_DAUB, "icon_daub"},     {PowerupEnum::DOUBLE_FRIENDS_DAUB, "icon_dbl_daub"},
    {PowerupEnum::INSTANT_BINGO, "icon_instant"}, {PowerupEnum::DOUBLE_XP, "icon_dbl_xp"},
    {PowerupEnum::DOUBLE_COINS, "icon_2x_coins"},
};

} // namespace

class Explosion final : public Figure {
public:
    explicit Explosion(TextureAtlas atlas)
        : Figure(std::move(atlas)),
          burst_(addPart({"explosion", {0, 0, 100, 100}, Pivot::CENTRE, Part::TRANSPARENT})),
          ring_(addFourParts({"cercle_quart", {0, 0, 50, 50}, Part::TRANSPARENT})) {}

    Timeline timeline() const {
        // clang-format off
        return Timeline()
            .at(0).set(burst_, {.alpha = 1}).to(burst_, 0.3, {.size = 500}, linear)
            .at(0.1).set(ring_, {.alpha = 1}).to(ring_, 0.1, {.scale = 10}, linear)
            .at(0.2).to(ring_, 0.2, {.scale = 12, .alpha = 0}, linear)
            .at(0.3).to(burst_, 0.1, {.size = 560, .alpha = 0}, linear)
            .at(0.4).to(burst_, 0.01, {.size = 100}).to(ring_, 0.01, {.scale = 1});
        // clang-format on
    }

private:
    const std::shared_ptr<DisplayObject> burst_, ring_;
};

OverlayReward::OverlayReward(TextureAtlas atlas, TextureAtlas rewardsAtlas)
    : Figure(std::move(atlas)), rewardsAtlas_(std::move(rewardsAtlas)) {
    setName("won_prize");
    setTouchable(false);
    ribbon_ = addPart({"ribbon", {-WIDTH / 2, -290, 0, 600}, Part::TRANSPARENT});
    banner_ = addPart({"congrats", {0, BANNER_Y, 1200, 210}, Pivot::CENTRE, Part::TRANSPARENT});
    rays_ = addFourParts({"rays", {0, 0, 760, 760}, Part::TRANSPARENT});

    amount_ = add<Container>();
    amount_->setY(226);
    amount_->setAlpha(0);
    line_ = amount_->add<Line>(Point{}, 0.5, WIDTH / 2, 0);
    line_->add(imageOf({"nbr_x", {0, 0, 96, 120}}));
    number_ = line_->add<DigitsDisplay>(digits(textureAtlas, "nbr_"), 10);
    number_->setLetterSpacing(-20);

    icons_ = add<Container>();
    icons_->setScale(0);
    for (const Point at : {Point{-560, -160}, Point{0, 40}, Point{560, -200}}) {
        explosions_.push_back(add<Explosion>(textureAtlas));
        explosions_.back()->setPosition(at.x, at.y);
    }
    explosions_[1]->setScale(1.5);
}

void OverlayReward::setPayload(const GlobalPuchasedPayloadSD& payload) {
    icons_->removeAll();
    for (const auto& [icon, amount] : currenciesOf(payload)) {
        if (amount == 0) continue;
        icons_->add(prizeIcon(rewardsAtlas_, icon, LARGE))->setY(-20);
        number_->setValue(amount);
    }
    line_->arrange();
    const std::size_t currencies = icons_->size();
    if (payload.random_powerups)
        for (const auto& [kind, icon] : POWERUPS)
            for (int count = std::min(payload.random_powerups->of(kind), MOST_ICONS); count > 0; --count)
                icons_->add(prizeIcon(rewardsAtlas_, icon, LARGE));

    const bool hasPowerups = icons_->size() > currencies;
    amount_->setVisible(currencies > 0 && !hasPowerups);
    if (hasPowerups) arrangeIcons();
}

void OverlayReward::arrangeIcons() {
    const int count = static_cast<int>(icons_->size());
    const int perRow = count <= 5 ? count : std::min((count + 1) / 2, 5),
              rows = (count + perRow - 1) / perRow;
    const double size = std::min(count <= 2 ? LARGE : count <= 4 ? MIDDLE : SMALL, GRID_HEIGHT / rows);
    const double pitch = 1.08 * size;
    for (int i = 0; const auto& icon : icons_->children()) {
        const int row = i / perRow, column = i++ % perRow;
        const double shift = row == 1 && (count == 7 || count == 9) ? 0.5 : 0;
        icon->setPlace({(column + shift - (perRow - 1) / 2.0) * pitch, 20 + (row - (rows - 1) / 2.0) * pitch,
                        size, size});
    }
}

Timeline OverlayReward::overlayTimeline() const {
    // clang-format off
    return Timeline()
        .at(0).set(ribbon_, {.x = -WIDTH / 2, .width = 0, .alpha = 1})
              .to(ribbon_, 0.2, {.width = WIDTH}, linear)
        .at(0.2).set(banner_, {.y = BANNER_Y - 40}).to(banner_, 0.1, {.y = BANNER_Y + 24, .alpha = 1}, linear)
                .set(rays_, {.rotation = 0}).to(rays_, 0.2, {.alpha = 1}, linear)
                .to(rays_, 1.5, {.rotation = 180}, linear)
                .to(icons_, 0.1, {.scale = 1.25}, linear)
        .at(0.3).to(banner_, 0.1, {.y = BANNER_Y}).to(icons_, 0.1, {.scale = 1})
        .at(0.4).set(amount_, {.scale = 0.2, .alpha = 1}).to(amount_, 0.1, {.scale = 1.25}, linear)
        .at(0.5).to(amount_, 0.1, {.scale = 1})
        .at(1.7).to(ribbon_, 0.3, {.x = WIDTH / 2, .width = 0}, linear)
                .to(banner_, 0.3, {.y = BANNER_Y + 100, .alpha = 0}, linear)
                .to(rays_, 0.3, {.rotation = by(-60), .alpha = 0}, linear)
                .to(amount_, 0.3, {.alpha = 0}, linear)
                .to(icons_, 0.3, {.scale = 0}, linear)
        .at(2.0).to(ribbon_, 0.01, {.alpha = 0});
    // clang-format on
}

Timeline OverlayReward::explosionTimeline(std::size_t which) const {
    return explosions_.at(which)->timeline();
}

} // namespace bingo
