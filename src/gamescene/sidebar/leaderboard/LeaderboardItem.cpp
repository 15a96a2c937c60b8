#include "src/gamescene/sidebar/leaderboard/LeaderboardItem.h"

#include "platform/motion/Timeline.h"
#include "platform/text/Utf8.h"
#include "src/app/common/assets/AssetEnum.h"
#include "src/app/common/ui/DigitsDisplay.h"
#include "src/app/common/ui/PictureLoader.h"
#include "src/app/common/ui/ShadowTextField.h"

namespace bingo {

using namespace platform;

namespace {

constexpr std::uint32_t WHITE = 0xFFFFFF, BLACK = 0x000000;

TextStyle lettering(double size, std::uint32_t color) {
    return {.font = AssetEnum::FONT_GOTHAM,
            .size = size,
            .color = color,
            .hAlign = HAlign::Left,
            .wrap = false,
            .shrink = true};
}

std::shared_ptr<DigitsDisplay> placeNumber(const TextureAtlas& atlas, std::size_t place, HAlign align) {
    return make<DigitsDisplay>(digits(atlas, "podium_number_"), 2, align, static_cast<std::int64_t>(place));
}

const char* suffixOf(std::size_t place) {
    const std::size_t last = place > 20 ? place % 10 : 0;
    return last == 1   ? "podium_number_st"
           : last == 2 ? "podium_number_nd"
           : last == 3 ? "podium_number_rd"
                       : "podium_number_th";
}

} // namespace

LeaderboardItem::LeaderboardItem(UserVO& user, const TextureAtlas& atlas, std::size_t place, Point size,
                                 const Rect& picture)
    : sliding(add<Container>()), late(add<Container>()) {
    sliding->add<Image>(atlas["podium_" + (place <= PODIUM ? std::to_string(place) : "rest")])
        ->setSize(size.x, size.y);
    const auto portrait = sliding->add<PictureLoader>();
    portrait->setPlace(picture);
    bind(user.picURL, [portrait](const std::string& url) { portrait->setPicURL(url); });

    sliding->setAlpha(0);
    late->setAlpha(0);
    Timeline entry(this);
    entry.at(0).to(sliding, 0.5, {.alpha = 1}).fromTo(sliding, 1, {.x = -size.x}, {.x = 0}, elasticInOut);
    entry.at(1).to(late, 0.5, {.alpha = 1});
    entry.play();
}

LeaderboardPhoneItem::LeaderboardPhoneItem(const UserPtr& user, const TextureAtlas& atlas, std::size_t place)
    : LeaderboardItem(*user, atlas, place, {288, 108}, {10, 10, 87, 87}) {
    if (place <= PODIUM) return;
    const auto number = late->add(placeNumber(atlas, place, HAlign::Left));
    number->setHeight(47);
    late->add<Image>(atlas[suffixOf(place)])->setPlace({number->width() + 3, 0, 49, 25});
    late->setPosition(175 - late->width() / 2, (108 - late->height()) / 2);
}

LeaderboardTabletItem::LeaderboardTabletItem(UserPtr user, const TextureAtlas& atlas, std::size_t place)
    : LeaderboardItem(*user, atlas, place, {368, 96}, {80, 18, 60, 60}),
      user_(std::move(user)),
      atlas_(atlas) {
    const auto number = add(placeNumber(atlas, place, HAlign::Center));
    number->place(46, 33, 30);
    number->setAlpha(0);
    Timeline(this).at(1).to(number, 1, {.alpha = 1}).play();

    addName(place <= PODIUM);
    if (place > PODIUM) return;
    reward_ = late->add<Container>();
    setReward({});
}

void LeaderboardTabletItem::addName(bool isOnPodium) {
    const auto name = sliding->add<ShadowTextField>(193, 33, "", lettering(29, isOnPodium ? WHITE : BLACK));
    name->setPosition(152, isOnPodium ? 12 : (96 - 33) / 2.0);
    if (!isOnPodium) name->setShadow({2, 2}, WHITE);
    // The social network may tell the real name only later.
    bind(user_->firstname, [name](const std::string& first) { name->setText(upperCase(first)); });
}

void LeaderboardTabletItem::setReward(const RewardVO& reward) {
    if (!reward_) return;
    reward_->removeAll();
    if (reward.cash != 0)
        addAmount("cash_payout", reward.cash, 172, 48);
    else
        addAmount("coin_payout", reward.coins, 152, 90);
    addAmount("ticket_payout", reward.energy, reward.cash != 0 ? 261 : 281, 38);
}

void LeaderboardTabletItem::addAmount(std::string_view icon, int amount, double x, double width) {
    reward_->add<Image>(atlas_[icon])->setPlace({x, 50, 34, 34});
    reward_->add<ShadowTextField>(width, 30, std::to_string(amount), lettering(26, WHITE))
        ->setPosition(x + 40, 52);
}

} // namespace bingo
