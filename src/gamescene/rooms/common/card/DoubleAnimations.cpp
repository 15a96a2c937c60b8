#include "src/gamescene/rooms/common/card/DoubleAnimations.h"

#include "src/app/common/ui/Figure.h"

namespace bingo {

using namespace platform;

namespace {

std::shared_ptr<Image> addHidden(Figure& overlay, std::string_view picture, const Rect& place) {
    return overlay.addPart({picture, place, Pivot::CENTRE, Part::TRANSPARENT});
}

/// The light that both have above their pictures. Its ring pulses a second time, from a size that it takes at
/// some moment.
Timeline light(Figure& overlay, Point sparksAt, double ringResetAt) {
    const auto ring = overlay.addFourParts({"effect_mega_stroke", {480, 396, 240, 240}, Part::TRANSPARENT});
    const auto glow = overlay.addFourParts({"effect_glow", {480, 396, 720, 720}, Part::TRANSPARENT});
    const auto sparks =
        overlay.addPart({"effect_particles", Rect{sparksAt.x, sparksAt.y, 16, 16}, Pivot::CENTRE});

    Timeline rows(&overlay);
    rows.at(0.1).to(sparks, 0.2, {.size = 728}).to(glow, 0.2, {.size = 530, .alpha = 1});
    rows.at(0.3).to(sparks, 0.4, {.size = 12}).to(glow, 0.4, {.size = 124, .alpha = 0});
    rows.at(0.1).to(ring, 0.4, {.size = 800, .alpha = 1}, cubicIn);
    rows.at(0.5).to(ring, 0.2, {.size = 928, .alpha = 0});
    rows.at(ringResetAt).set(ring, {.size = 120});
    rows.at(0.801).to(ring, 0.2, {.size = 800, .alpha = 1}, cubicIn);
    rows.at(1.002).to(ring, 0.2, {.size = 928, .alpha = 0});
    return rows;
}

/// The coin or the star grows out of a spot, settles, and shrinks back.
void pop(Timeline& rows, const std::shared_ptr<Image>& emblem, Aims largest, Aims settled) {
    const Aims spot(emblem->width(), emblem->height());
    rows.at(0.1).set(emblem, {.alpha = 1}).to(emblem, 0.2, {.size = largest});
    rows.at(0.3).to(emblem, 0.2, {.size = settled});
    rows.at(0.8).to(emblem, 0.3, {.size = spot, .alpha = 0}, cubicIn);
}

void playOnce(Timeline& rows, Figure& overlay) {
    rows.then([&overlay] { overlay.removeFromParent(); }).play();
}

} // namespace

void DoubleCoinsAnimationHelper::animate(Figure& overlay) {
    const auto coin = addHidden(overlay, "effect_coin", {480, 396, 40, 40});
    const auto coins = addHidden(overlay, "label_coins", {480, 550, 226, 76});
    const auto twice = addHidden(overlay, "label_2x", {480, 250, 160, 94});

    Timeline rows = light(overlay, {480, 396}, 0.7);
    pop(rows, coin, 728, 608);
    rows.at(0).to(twice, 0.1, {.size = {616, 360}, .alpha = 1});
    rows.at(0.1).to(twice, 0.1, {.y = by(-30), .size = {504, 296}});
    rows.at(0).to(coins, 0.1, {.size = {624, 208}, .alpha = 1});
    rows.at(0.1).to(coins, 0.1, {.y = by(-30), .size = {760, 254}});
    rows.at(0.2).to({twice, coins}, 0.3, {.y = by(-20)});
    rows.at(0.8).to(twice, 0.3, {.size = {992, 582}, .alpha = 0}, cubicIn);
    rows.at(1).to(coins, 0.3, {.size = {1096, 366}, .alpha = 0}, cubicIn);
    playOnce(rows, overlay);
}

void DoubleXPAnimationHelper::animate(Figure& overlay) {
    const auto star = addHidden(overlay, "effect_star", {480, 396, 80, 76});
    const auto xp = addHidden(overlay, "label_xp", {480, 550, 184, 106});
    const auto twice = addHidden(overlay, "label_double", {480, 250, 184, 52});

    Timeline rows = light(overlay, {472, 398}, 0.8);
    pop(rows, star, {800, 756}, {728, 688});
    rows.at(0).to(twice, 0.1, {.y = by(10), .size = {600, 168}, .alpha = 1});
    rows.at(0.1).to(twice, 0.2, {.y = by(50), .size = {504, 144}});
    rows.at(0).to(xp, 0.1, {.y = by(-50), .size = {600, 344}, .alpha = 1});
    rows.at(0.1).to(xp, 0.2, {.y = by(50), .size = {504, 288}});
    rows.at(0.3).to({twice, xp}, 0.3, {.y = by(-20)});
    rows.at(0.8).to(twice, 0.3, {.y = by(-300), .size = {904, 258}, .alpha = 0}, cubicIn);
    rows.at(0.8).to(xp, 0.3, {.y = by(-150), .size = {904, 516}, .alpha = 0}, cubicIn);
    playOnce(rows, overlay);
}

} // namespace bingo
