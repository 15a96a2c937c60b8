#include "src/lobby/dailyzorvik/TierReward.h"

#include "src/lobby/dailyzorvik/PrizeIcons.h"

namespace bingo {

using namespace platform;

TierReward::TierReward(TextureAtlas atlas, TextureAtlas rewardsAtlas, double scale, bool isEnd)
    : Figure(std::move(atlas)),
      rewardsAtlas_(std::move(rewardsAtlas)),
      isEnd_(isEnd),
      unit_(72 * scale),
      boxHeight_(isEnd ? unit_ : 3 * unit_) {
    setScale(scale);
    amount_ = container->add<Container>();
    effect_ = container->add<FrameClip>(textureAtlas.frames("slot"));
    Part("slot", {0, boxHeight_ / 2, 1.4 * unit_, isEnd ? 1.4 * unit_ : boxHeight_}, Pivot::CENTRE,
         Part::TRANSPARENT)
        .place(*effect_);
    icon_ = container->add<Container>();
    icon_->setY(-74);
}

void TierReward::updateReward() {
    std::vector<PrizeAmount> prizes;
    if (reward) {
        prizes = currenciesOf(*reward);
        prizes.push_back({"icon_powerup", reward->powerups});
        std::erase_if(prizes, [](const PrizeAmount& prize) { return prize.amount <= 0; });
    }
    icon_->removeAll();
    amount_->removeAll();
    if (prizes.empty()) return;

    const std::string digits = std::to_string(prizes.back().amount);
    icon_->add(prizeIcon(rewardsAtlas_, prizes.back().icon, 140));
    drawAmount(digits);
    playUpdate(isEnd_ && digits.size() < 3);
}

void TierReward::drawAmount(const std::string& digits) {
    const double u = unit_;
    const bool hasPair = !isEnd_ && digits.size() >= 4; // the first two share the top row
    for (double k = 0; const char digit : digits) {
        const auto picture = amount_->add<Image>(textureAtlas[std::string("nbr_") + digit]);
        const double aspect = picture->width() / picture->height();
        const auto ofHeight = [&](double height) { return Point{height * aspect, height}; };
        const Point size = digits.size() == 1       ? ofHeight((isEnd_ ? 1.3 : 1.2) * u)
                           : hasPair && k < 2       ? Point{u / 2, u}
                           : isEnd_ || digit == '1' ? ofHeight(u)
                                                    : ofHeight(u / aspect);
        const Point at = isEnd_     ? Point{k * u, 0}
                         : !hasPair ? Point{0, k * u}
                         : k < 2    ? Point{(k - 0.5) * u / 2, 0}
                                    : Point{0, (k - 1) * u};
        picture->alignPivot(0.5, 0);
        picture->setPlace({at.x, at.y, size.x, size.y});
        ++k;
    }
    amount_->alignPivot(0.5, 0.5);
}

void TierReward::playUpdate(bool restsLow) {
    const double rest = (restsLow ? 1 : 0.5) * boxHeight_, overshoot = 0.1 * boxHeight_;
    effect_->setFrame(0);
    // clang-format off
    update_.kill()
        .at(0).set(amount_, {.y = 0, .alpha = 0}).set(effect_, {.alpha = 1})
              .add(Timeline().frames(effect_, linear).repeat(4))
        .at(0.4).set(effect_, {.alpha = 0}).set(amount_, {.alpha = 1})
                .to(amount_, 0.1, {.y = rest + overshoot}, linear)
        .at(0.5).to(amount_, 0.1, {.y = rest - overshoot})
        .at(0.6).to(amount_, 0.1, {.y = rest}, linear)
        .play();
    // clang-format on
}

} // namespace bingo
