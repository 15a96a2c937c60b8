/*
 * Animates a goat on a ledge as the power-up meter charges, by swapping seven still pictures and
 * stretching, tilting or moving the one in view. createElements makes the pictures once, and each
 * step then writes its moves into the scene it is given. A step begins with setStage, which undoes
 * the places and sizes left by earlier steps, and goes on with change, which needs to be told the
 * pose now in view. Poses count from 1 throughout, in the order of POSES.
 */
#include "src/gamescene/rooms/supervessamors/PowerUpSuperVessamorsAnimationSkin.h"

namespace bingo {

using namespace platform;

namespace {

// The middle of the lower edge, so that a pose keeps its feet on the ground when its size changes.
constexpr Pivot FOOT{0.5, 1};

/// Places count from where the goat stands.
constexpr struct Pose {
    std::string_view picture;
    Pivot pivot;
    Rect place;
} POSES[] = {
    {"goat01", Pivot::CORNER, {-10, -200, 190, 98}},
    {"goat02", FOOT, {0, 0, 164, 164}},
    {"goat03", FOOT, {0, 0, 178, 208}},
    {"goat04", Pivot::CENTRE, {0, -93, 196, 186}},
    {"goat05", FOOT, {0, 0, 192, 238}},
    {"goat06", Pivot::CENTRE, {0, -122, 190, 244}},
    {"goat07", Pivot::CORNER, {-90, -214, 180, 214}},
};

} // namespace

void PowerUpSuperVessamorsAnimationSkin::createElements() {
    scenery->setPosition(byLayout(12, 24), byLayout(12, 0));
    scenery->picture("powerup_background", byLayout<Rect>({-12, 0, 384, 312}, {-24, 0, 464, 364}));
    titleReflect_ =
        scenery->clip("reflet_ice", byLayout<Rect>({12, -6, 336, 78}, {17, 0, 382, 88}), Pivot::CORNER);

    const auto ledge = scenery->group(byLayout<Point>({180, 252}, {208, 278}));
    particles_ = ledge->effect("explosion", {0, -110, 10, 10});
    glow_ = ledge->effect("glow", {0, -90, 10, 10});
    // goat() finds a pose by its position here, so reordering POSES would change what every step
    // shows.
    for (const Pose& pose : POSES) goats_.push_back(ledge->effect(pose.picture, pose.place, pose.pivot));
    titleGlow_ = scenery->effect("glow_titre", byLayout<Rect>({180, 33, 198, 28}, {208, 44, 227, 32}));
}

void PowerUpSuperVessamorsAnimationSkin::setStage(Timeline& scene, int shown) {
    // Rotation and skew are not reset here; a step that depends on them sets them itself.
    scene.set({particles_, glow_, titleReflect_, titleGlow_}, {.alpha = 0});
    for (int pose = 1; const Pose& row : POSES) {
        // The place includes the size. Since poses count from 1, a shown of 0 matches none and
        // hides them all.
        scene.set(goat(pose), {.place = row.place, .alpha = pose == shown});
        ++pose;
    }
}

void PowerUpSuperVessamorsAnimationSkin::change(Timeline& scene, int from, int to) {
    // Both are set at the same moment, so there is no gap without a goat and no overlap of two.
    scene.set(goat(from), {.alpha = 0}).set(goat(to), {.alpha = 1});
}

void PowerUpSuperVessamorsAnimationSkin::lean(Timeline& scene, double width) {
    if (!screenModel->isPhone()) scene.set(goat(3), {.width = width, .skewX = -4});
}

void PowerUpSuperVessamorsAnimationSkin::playStep(int value, Timeline& scene) {
    // 25 picks entry 0 and 100 picks entry 3. The division drops remainders, so 60 would play the
    // step of 50; below 25 or from 125 on, at() throws.
    constexpr std::array steps{
        &PowerUpSuperVessamorsAnimationSkin::playStep25, &PowerUpSuperVessamorsAnimationSkin::playStep50,
        &PowerUpSuperVessamorsAnimationSkin::playStep75, &PowerUpSuperVessamorsAnimationSkin::playStep100};
    (this->*steps.at(static_cast<std::size_t>(value / 25 - 1)))(scene);
    scene.at(0.13).add(shine(titleReflect_, 0.33)).add(blink(titleGlow_, value / 25, 0.17, 0.13));
}

void PowerUpSuperVessamorsAnimationSkin::playStep25(Timeline& scene) {
    setStage(scene);
    // playStep50 leaves pose 1 turned and pose 2 skewed, so both are straightened before they are
    // used again.
    scene.set({goat(1), goat(2)}, {.rotation = 0, .skewX = 0, .skewY = 0});
    scene.at(0.03).to(goat(1), 0.1, {.x = -90, .y = -120, .alpha = 1}, linear);
    // Pose 2 lands squashed at 182 by 152, springs up to 150 by 176 and comes to rest at its own
    // 164 by 164.
    scene.at(0.16)
        .set(goat(1), {.alpha = 0})
        .to(goat(2), 0.07, {.size = {182, 152}, .alpha = 1}, elasticInOut);
    scene.at(0.2).to(goat(2), 0.1, {.size = {150, 176}}, elasticInOut);
    scene.at(0.3).to(goat(2), 0.13, {.size = {164, 164}}, elasticInOut);
}

void PowerUpSuperVessamorsAnimationSkin::playStep50(Timeline& scene) {
    setStage(scene, 2);
    // Pose 1 waits, hidden, at the height of the leap and turned by 45, and pose 3 is pressed down
    // to a height of 80 so that it can shoot up at 0.4.
    scene.set(goat(1), {.x = -80, .y = -230, .rotation = 45, .skewX = 0, .skewY = 0})
        .set(goat(3), {.height = 80});
    scene.to(goat(2), 0.12, {.skewX = 9}, linear).at(0.12).to(goat(2), 0.08, {.skewX = -9}, linear);
    scene.at(0.2).to(goat(2), 0.07, {.x = -30, .y = -30}, linear);
    change(scene.at(0.27), 2, 1);
    scene.to(goat(1), 0.1, {.x = -260, .y = -190, .rotation = 0}, linear);
    scene.at(0.33).to(goat(1), 0.1, {.alpha = 0}, linear);
    scene.at(0.4).to(goat(3), 0.1, {.size = {142, 216}, .alpha = 1}, linear);
    scene.at(0.5).to(goat(3), 0.1, {.size = {192, 180}}, linear);
    scene.at(0.6).to(goat(3), 0.1, {.size = {178, 208}}, linear);
}

void PowerUpSuperVessamorsAnimationSkin::playStep75(Timeline& scene) {
    setStage(scene, 3);
    lean(scene.at(0.16), 192);
    change(scene.at(0.23), 3, 4);
    // The tilt would last until 0.7, but pose 5 is already swapped out at 0.66.
    change(scene.at(0.3).to(goat(5), 0.4, {.skewX = -4}, linear), 4, 5);
    change(scene.at(0.66), 5, 4);
    change(scene.at(0.8), 4, 3);
}

void PowerUpSuperVessamorsAnimationSkin::playStep100(Timeline& scene) {
    setStage(scene, 3);
    scene.set(goat(5), {.height = byLayout(228, 238)});
    lean(scene.at(0.1), 194);
    dance(scene, 0);
    // The first dance ends at 0.63 on pose 3, which is the pose that the second one starts from.
    dance(scene, 0.7);

    // Only the first burst grows from nothing; the later ones begin where that one ended.
    scene.at(0.77).set({particles_, glow_}, {.alpha = 1}).to(particles_, 0.23, {.size = {292, 310}}, cubicIn);
    scene.to(glow_, 0.23, {.y = -106, .size = 318}, cubicIn);
    scene.at(1.03).to(particles_, 0.1, {.size = {312, 332}}, cubicOut);
    // The burst is gone by 1.27, shortly before the second dance ends at 1.33.
    scene.at(1.17).to({particles_, glow_}, 0.1, {.alpha = 0}, cubicOut);
}

/// Up through poses 4, 5 and 6, and down through their mirror images.
void PowerUpSuperVessamorsAnimationSkin::dance(Timeline& scene, double start) {
    // A side of -1 makes the width negative, which mirrors the picture: pose 6 becomes -190 wide.
    // It writes at the scene's current time, so at() has to come first.
    const auto face = [&](int pose, double side) {
        const Rect& place = POSES[pose - 1].place;
        scene.set(goat(pose), {.size = {side * place.width, place.height}});
    };
    change(scene.at(start + 0.16), 3, 4);
    scene.at(start + 0.2).set(goat(4), {.size = {208, 202}});
    change(scene.at(start + 0.23), 4, 5);
    change(scene.at(start + 0.3), 5, 6);
    scene.at(start + 0.36);
    face(6, -1);
    // Each pose is turned back to its normal side as it leaves, so the next dance finds it
    // unmirrored. Pose 7 is shown without a mirror image.
    for (const auto& [time, from, to] : {std::tuple{0.43, 6, 5}, {0.5, 5, 4}, {0.56, 4, 7}}) {
        change(scene.at(start + time), from, to);
        face(from, 1);
        if (to != 7) face(to, -1);
    }
    change(scene.at(start + 0.63), 7, 3);
}

void PowerUpSuperVessamorsAnimationSkin::playStepEnd(Timeline& scene) {
    setStage(scene, 3);
    scene.at(0.1).to(goat(3), 0.13, {.size = {192, 180}}, linear);
    scene.at(0.23).to(goat(3), 0.07, {.size = {142, 216}}, linear);
    // Ends at the height of 80 from which playStep50 lets this pose grow.
    scene.at(0.3).to(goat(3), 0.1, {.size = {178, 80}, .alpha = 0}, linear);
}

} // namespace bingo
