/*
 * Draws the tiles of the friend bar and plays out the gift on a friend's tile. A tap only sends
 * COLLECT_GIFT with the friend; the box changes when the owner calls updateGiftingState or
 * collectGift. Both read the gift from the friend's record, so the record has to be written first.
 * Two timelines share the box, one to rock it and one to empty it, and while the second runs, news
 * of the state is ignored.
 */
#include "src/lobby/bingoclub/BingoClubItem.h"

#include "platform/core/Random.h"
#include "src/app/common/ui/DigitsDisplay.h"
#include "src/app/common/ui/PictureLoader.h"
#include "src/lobby/bingoclub/BingoClubViewEvent.h"
#include "src/lobby/common/GiftPictures.h"
#include "src/lobby/common/LobbyParts.h"

namespace bingo {

using namespace platform;

namespace {

constexpr Rect WINDOW{47, 20, 150, 150}, BOX{204, 56, 128, 130};

} // namespace

BingoClubTile::BingoClubTile(const TextureAtlas& atlas, std::string_view frame, UserVO* user) {
    if (user) {
        const auto picture = add<PictureLoader>();
        picture->setPicURL(user->picURL);
        picture->setPlace(WINDOW);
    } else {
        put(*this, atlas["icon_add_friend"], WINDOW);
    }
    // The frame goes in after the picture and so covers its edges. collectGift counts on this
    // order when it moves its rays to index 1.
    putMirrored(*this, atlas[frame], {0, 0, WIDTH, HEIGHT});
    if (user) {
        const auto bingos = add<DigitsDisplay>(digits(atlas, "nbr_"), 3, HAlign::Right);
        bind(user->stats.total_bingos, [bingos](int count) { bingos->setValue(count); });
        bingos->setLetterSpacing(-4);
        bingos->place(98, 177, 38);
        put(*this, atlas["nbr_bingos"], {102, 178, 116, 38});
    } else {
        put(*this, atlas["label_add_friend"], {22, 178, 200, 38});
    }
}

// The base is built before userData, so user.get() still finds the friend before the pointer is
// moved on. The user must not be null: the body reads the gift's state.
BingoClubItem::BingoClubItem(const TextureAtlas& atlas, const TextureAtlas& rewards, UserPtr user)
    : BingoClubTile(atlas, "friend_container", user.get()),
      userData(std::move(user)),
      atlas_(atlas),
      rewards_(rewards) {
    setName("friend");
    emptyBox_ = put(*this, atlas["gift_box_empty"], BOX, Pivot::CENTRE);
    box_ = put(*this, atlas["gift_box"], BOX, Pivot::CENTRE);
    wiggle(rocking_, *box_, Random::get().between(1, 4));
    on(events(), Tap::TYPE, &BingoClubItem::onTapped);
    // WAITING hides the box but leaves the tap handler on, whereas updateGiftingState would take
    // it off, as it does for any state but AVAILABLE.
    if (userData->gifting.sendState == GiftSendStateEnum::WAITING)
        showBox(false);
    else
        updateGiftingState();
}

void BingoClubItem::onTapped() { bubble(DataEvent<UserPtr>(BingoClubViewEvent::COLLECT_GIFT, userData)); }

void BingoClubItem::updateGiftingState() {
    // collecting_ is moving and fading the same box, so setting it here would spoil the animation.
    if (collecting_.running()) return;
    const bool isAvailable = userData->gifting.sendState == GiftSendStateEnum::AVAILABLE;
    showBox(isAvailable);
    if (isAvailable)
        on(events(), Tap::TYPE, &BingoClubItem::onTapped);
    else
        off(events(), Tap::TYPE, &BingoClubItem::onTapped);
}

void BingoClubItem::showBox(bool isAvailable) {
    box_->setAlpha(isAvailable ? 1 : 0);
    box_->setX(BOX.x); // from where it left when it was emptied
    emptyBox_->setAlpha(isAvailable ? 0 : 1);
    if (isAvailable)
        rocking_.play();
    else
        rocking_.stop(0);
}

void BingoClubItem::collectGift() {
    const GiftVO& gift = userData->gifting;
    const auto reward = giftPictures(gift.giftCurrency.get());
    // A currency without pictures gets no show, only a refresh of the box. A second call during
    // the show changes nothing, because updateGiftingState returns at once.
    if (!reward || collecting_.running()) return updateGiftingState();
    off(events(), Tap::TYPE, &BingoClubItem::onTapped);
    rocking_.stop(0);

    const Point middle = WINDOW.center();
    const auto rays = putMirrored(*this, atlas_[reward->rays], {middle.x - 80, middle.y - 80, 160, 160});
    add(rays, 1); // between the picture and its frame
    const auto prize = add<Container>();
    prize->setName("prize");
    const auto icon = prize->add<Container>(), amount = prize->add<Container>();
    put(*icon, rewards_[reward->icon], {0, 0, 150, 150}, Pivot::CENTRE);
    put(*amount, atlas_["collection_number_plus"], {0, 8, 48, 56});
    const auto number = amount->add<DigitsDisplay>(digits(atlas_, "collection_number_"), 2, HAlign::Left,
                                                   gift.giftAmount.get());
    number->setLetterSpacing(-6);
    number->place(44, 0, 72);
    // This follows the plus and the digits, so that the pivot is the middle of the finished
    // amount, whether it has one digit or two.
    amount->alignPivot(0.5, 0.5);
    icon->setPosition(middle.x, middle.y + 8);
    amount->setPosition(middle.x, middle.y + 76);
    // Both grow from nothing: the icon from time 0, the amount from 0.4. At 1.5 they fade while
    // the empty box appears, and at 1.8 the rays are gone and the prize is removed. The full box
    // stays transparent and shifted by 9 until showBox resets it.
    for (const auto& each : {icon, amount}) each->setScale(0);

    // clang-format off
    collecting_.kill()
        .at(0.0).to(box_, 0.2, {.x = by(9), .alpha = 0}).to(icon, 0.3, {.scale = 0.8})
        .at(0.3).to(icon, 1.2, {.y = by(-22)})
        .at(0.4).to(amount, 0.3, {.y = by(-15), .scale = 0.75})
        .at(0.7).to(amount, 0.8, {.y = by(-16), .scale = 0.85})
        .at(1.5).to(icon, 0.1, {.alpha = 0}).to(amount, 0.1, {.y = -8, .scale = 1, .alpha = 0})
                .to(emptyBox_, 0.1, {.alpha = 1})
        .at(1.6).to(rays, 0.2, {.alpha = 0})
        .then([this, rays, prize] { remove(*rays), remove(*prize); })
        .play();
    // clang-format on
}

} // namespace bingo
