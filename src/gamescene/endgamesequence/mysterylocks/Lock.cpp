#include "src/gamescene/endgamesequence/mysterylocks/Lock.h"

#include "platform/display/Patterns.h"
#include "src/app/common/ui/DigitsDisplay.h"
#include "src/app/common/ui/Line.h"

namespace bingo {

using namespace platform;

namespace {
const Logger logger("com.varno.bingo.gamescene.endgamesequence.mysterylocks::Lock");

constexpr double FOOT = 180, KEYHOLE = 62;

/// In the order in which one is chosen from a content that holds several.
constexpr std::pair<PowerupEnum, std::string_view> POWERUPS[] = {
    {PowerupEnum::CHEST_BONUS, "pu_lock"},
    {PowerupEnum::COIN_BONUS, "pu_coins"},
    {PowerupEnum::DOUBLE_COINS, "pu_double_coins"},
    {PowerupEnum::DOUBLE_FRIENDS_DAUB, "pu_double_free_daub"},
    {PowerupEnum::DOUBLE_XP, "pu_double_xp"},
    {PowerupEnum::FRIENDS_DAUB, "pu_free_daub"},
    {PowerupEnum::INSTANT_BINGO, "pu_instant_bingo"}};

/// Grows from nothing to a little more than its size, and settles.
void pop(Timeline& timeline, double start, const std::shared_ptr<DisplayObject>& object) {
    const double size = object->scaleX();
    object->setScale(0);
    timeline.at(start).to(object, 0.2, {.scale = size * 1.1}, quadIn);
    timeline.at(start + 0.2).to(object, 0.2, {.scale = size});
}
} // namespace

Lock::Lock(TextureAtlas atlas) : atlas_(std::move(atlas)) {
    shadow_ = add(mirrored(atlas_["shadow"]));
    shadow_->alignPivot(0.5, 0.5);
    shadow_->setY(FOOT - 8);
    // The halves fall apart about the point where their feet meet.
    left_ = addCentred(atlas_["lock_left"], FOOT);
    left_->alignPivot(1, 1);
    left_->setX(1);
    right_ = addCentred(atlas_["lock_right"], FOOT);
    right_->alignPivot(0, 1);
}

void Lock::show(double delay) {
    setVisible(false);
    const auto ring = addCentred(atlas_["powerup_stroke_animation"]), flash = addCentred(atlas_["explosion"]);
    Timeline(this)
        .at(delay)
        .set(this, {.visible = true})
        .fromTo(ring, 0.05, {.size = 121}, {.size = 208})
        .fromTo(flash, 0.05, {.size = {176, 186}}, {.size = {352, 372}})
        .then()
        .to(ring, 0.05, {.alpha = 0})
        .to(flash, 0.1, {.alpha = 0})
        .play();
}

Timeline Lock::opening(const LockVO& content, const TextureAtlas& collectionAtlas) {
    const Reward reward = createRewardIcon(content, collectionAtlas);
    const auto rays = add(fourParts(atlas_["rays"], 168, 168));
    const auto glow = add(fourParts(atlas_["glow"], 167, 128));
    const auto picture = addCentred(reward.picture);
    picture->setScale(reward.scale);
    const auto label = addLabel(reward.amount);
    label->setAlpha(0);
    bringToTop(*left_), bringToTop(*right_);

    const bool isWon = content.isRewarded;
    const double swing = isWon ? 0.9 : 0, shine = isWon ? 0.8 : 0;
    Timeline timeline;
    timeline.at(swing).to(left_, 0.2, {.rotation = -72}).to(right_, 0.2, {.rotation = 72});
    timeline.at(swing + 0.2).to(left_, 0.2, {.rotation = -90, .alpha = 0});
    timeline.to(right_, 0.2, {.rotation = 90, .alpha = 0});
    pop(timeline, shine, rays);
    timeline.at(shine + 0.4).call([rays = rays.get()] {
        Timeline(rays).fromTo(rays, 10, {.rotation = 0}, {.rotation = 180}, linear).repeat().play();
    });
    pop(timeline, swing, glow);
    pop(timeline, isWon ? 1.0 : 0.2, picture);
    timeline.at(isWon ? 0.8 : 1.3).to(shadow_, 0.3, {.alpha = 0});
    timeline.at(isWon ? 1.0 : 0.9).to(label, 0.1, {.alpha = 1});
    if (isWon) {
        addKey(timeline);
    } else {
        const auto cross = add(fourParts(atlas_["quarterCross"], 100, 100));
        cross->setName("missed");
        pop(timeline, 0.9, cross);
        timeline.at(1.0).to({picture, label}, 0.2, {.tint = 0x777777});
    }
    return timeline;
}

Lock::Reward Lock::createRewardIcon(const LockVO& content, const TextureAtlas& collectionAtlas) const {
    if (content.coins) return {atlas_["coins"], content.coins};
    if (content.energy) return {atlas_["tickets"], content.energy};
    for (const auto& [kind, picture] : POWERUPS)
        if (const int count = content.powerups.of(kind)) return {atlas_[picture], count, 220.0 / 256};
    if (const auto& item = content.collectionItemVO)
        return {collectionAtlas.has(item->id) ? collectionAtlas[item->id] : atlas_["mystery_item"]};
    if (content.keys) return {atlas_["keys"], content.keys};
    logger.fatal("Lock.createRewardIcon() : this lock contains no reward that can be displayed");
    return {atlas_["mystery_item"]};
}

std::shared_ptr<Container> Lock::addLabel(int amount) {
    const auto label = add<Line>(Point{0, FOOT + 8}, 0.5, 380, -4);
    label->add<Image>(atlas_[amount ? "nbr_x" : "nbr_collection"]);
    if (amount)
        label->add<DigitsDisplay>(digits(atlas_, "nbr_"), 4, HAlign::Left, amount)->setLetterSpacing(-10);
    label->arrange();
    return label;
}

void Lock::addKey(Timeline& opening) {
    const auto burst = addCentred(atlas_["burst"], KEYHOLE), key = addCentred(atlas_["key"], KEYHOLE);
    key->alignPivot(0.1, 0.5); // its tip
    key->setX(130);
    key->setAlpha(0), burst->setAlpha(0);
    burst->setScale(0.2, 0.7);

    opening.at(0).to(key, 0.1, {.alpha = 1}, quadIn).at(0.25).to(key, 0.15, {.x = 0});
    opening.at(0.8).to(key, 0.2, {.alpha = 0});
    opening.at(0.2).to(burst, 0.1, {.alpha = 1}).at(0.3).to(burst, 0.2, {.scaleX = 1});
    for (int step = 0; step < 4; ++step)
        opening.at(0.5 + 0.1 * step).to(burst, 0.1, {.scaleY = step % 2 ? 0.7 : 1.2});
    opening.at(0.9).to(burst, 0.1, {.scale = 2, .alpha = 0});
}

std::shared_ptr<Image> Lock::addCentred(const Texture& picture, double y) {
    const auto image = add<Image>(picture);
    image->alignPivot(0.5, 0.5);
    image->setY(y);
    return image;
}

} // namespace bingo
