/*
 * Shows the charge of the bank's power-up as a vault with four locks, one for each 25. The vault
 * has a timeline cut by labels at these values, and each lock has its own, which opens it before
 * END and closes it again before FINISHED. All locks also add their part to gleams_, which
 * playStep() starts at 100.
 */
#include "src/gamescene/rooms/hobbanet/HobbanetMeter.h"

namespace bingo {

using namespace platform;

namespace {
/// Places count from the top of the panel's axis.
constexpr Rect SIGN{72, 122, 176, 76}, PLATE{0, 0, 76, 76};
constexpr double LOCKS_Y = 223;
} // namespace

void PowerUpHobbanetAnimationSkin::createElements() {
    scenery->picture("backgroundMinigame", byLayout<Rect>({0, 0, 384, 312}, {0, 0, 464, 364}));
    const auto panel = scenery->group({design().x / 2, byLayout(0.0, 12.0)});
    const auto titleGlow = panel->effect("titleGlow", {0, 36, 300, 64});
    // Both signs share one place with the closed one on top, so hiding that is enough to show the
    // other.
    panel->picture("open_message", SIGN, Pivot::CENTRE);
    const auto closed = panel->picture("closed_message", SIGN, Pivot::CENTRE);
    const auto wheel = panel->picture("item_wheel", {-98, 122, 92, 92}, Pivot::CENTRE);
    for (int number = 1; number <= 4; ++number) createLock(*panel, number);

    Timeline vault = addSegments();
    vault.label("0").at(1).label("25").at(2).label("50").at(3.7).label("75");
    vault.at(4.9).add(blink(titleGlow, 1, 0.3, 0.3));
    vault.at(5.5).to(wheel, 0.3, {.rotation = by(360)});
    vault.at(5.8).to(closed, 0.01, {.alpha = 0});
    vault.at(5.9).label("100");
    // Beyond the label 100 everything is put back: the closed sign returns and the wheel undoes
    // its turn by 6.23.
    vault.at(5.91).to(closed, 0.01, {.alpha = 1});
    vault.at(5.93).to(wheel, 0.3, {.rotation = by(-360)});
    vault.at(6.8).label("END");
}

void PowerUpHobbanetAnimationSkin::createLock(Scenery& panel, int number) {
    // The locks stand evenly about the axis, at -129, -43, 43 and 129.
    const auto lock = panel.group({(number - 2.5) * 86, LOCKS_Y});
    const auto green = lock->effect("greenGlow", {0, 0, 104, 104});
    lock->picture("item_bg", PLATE, Pivot::CENTRE);
    lock->picture("item_red", {0, 31, 16, 12}, Pivot::CENTRE);
    const auto dial = lock->picture("item_symbol", {0, 0, 54, 54}, Pivot::CENTRE);
    lock->picture("item_trigger", {0, -31, 16, 12}, Pivot::CENTRE);
    const auto reflection = lock->clip("reflet", PLATE);
    const auto gleam = lock->effect("fullReflet", PLATE);
    dial->setRotation(180);

    Timeline life = addItem(25 * number, 0.1 * (4 - number));
    // From 180 this ends at 720, which is upright; the 900 added after END gives 1620, half a turn
    // off again as at the start.
    life.at(0.01).to(dial, 0.5, {.rotation = by(540)});
    // The last tilt of 0 leaves the lock straight before the gleam at 0.76.
    for (int shake = 0; const double tilt : {5, -5, 5, -5, 0})
        life.at(0.5 + 0.06 * shake++).to(lock, 0.01, {.rotation = tilt});
    life.at(0.76).add(shine(reflection)).to(green, 0.01, {.alpha = 1});
    life.at(1).label("END");
    life.at(1.2).to(dial, 0.3, {.rotation = by(900)}).to(green, 0.3, {.alpha = 0});
    life.at(3.1).label("FINISHED");

    // Lock 4 begins at 1.1, after the END label at 1, and lock 1 at 1.4, so the wave runs from
    // right to left. Each lock rises by 9 and returns to LOCKS_Y.
    const double start = 1 + 0.1 * (5 - number);
    gleams_.at(start).to(gleam, 0.2, {.alpha = 1}, quintIn).to(lock, 0.2, {.y = LOCKS_Y - 9}, quintIn);
    // A call, which a replay doesn't undo: the last lock must not turn green before it has opened.
    gleams_.call([green] { green->setAlpha(0); });
    gleams_.at(start + 0.2).to(gleam, 0.2, {.alpha = 0}, quintIn).to(lock, 0.2, {.y = LOCKS_Y}, quintIn);
}

void PowerUpHobbanetAnimationSkin::playStep(int value, Timeline&) {
    if (value == 100) gleams_.play();
}

} // namespace bingo
