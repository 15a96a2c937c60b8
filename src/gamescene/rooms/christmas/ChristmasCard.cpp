/*
 * Draws the advent calendar's card and moves its elves. setItemAt puts an elf into a layer beneath
 * the grid and returns its jump, during which the same elf is handed to a layer above the grid, so
 * that it leaves through the door. onFound reveals the dancer of that column and sets the earlier
 * ones dancing again. The order in which initialize adds its layers is the order of depth, so it
 * can't be changed freely. A win plays its greeting on a layer of its own.
 */
#include "src/gamescene/rooms/christmas/ChristmasCard.h"

namespace bingo {

using namespace platform;

namespace {

// The middle of the lower edge. A picture held there grows upwards when its height changes, and
// its feet stay put: {92, 160, 184, 160} covers 0 to 184 across and 0 to 160 down.
constexpr Pivot FEET{0.5, 1};

// The zero is fixed, so a pose has to be a single digit: 1 to 4 make up the jump, 5 and 6 the
// dance, and 7 is the pose between dances.
std::string poseOf(int column, int pose) { return "elf_" + colourOf(column) + "_0" + std::to_string(pose); }

/// One pose gives way to the next.
Timeline turnInto(const Scenery::Picture& from, const Scenery::Picture& to) {
    // Both changes start at the same moment, as motions added in a row share their start; it takes
    // then() to wait for the earlier ones.
    return Timeline().to(from, 0.01, {.alpha = 0}).to(to, 0.01, {.alpha = 1});
}

/// The 0.41 s in which an elf comes or goes.
Timeline puff(Scenery& where, const Rect& place) {
    const auto smoke = where.clip("explosion", place);
    // Frames count from 0, so the last is one less than their number. However many there are, they
    // run through in 0.4 s.
    const auto last = static_cast<double>(where.textureAtlas.frames("explosion").size() - 1);
    Timeline all;
    all.to(smoke, 0.01, {.alpha = 1}).to(smoke, 0.4, {.frame = last}, linear);
    return all.then().to(smoke, 0.01, {.alpha = 0});
}

class ChristmasCardCell final : public HiddenItemCell {
    Timeline createCover(Scenery& cover) override {
        const auto door = cover.picture("door_calendar", WHOLE_CELL);
        // The door narrows towards its right edge, which ends at 160 + 32 = 192, as if it swung on
        // a hinge there. It starts at 0.1 s, is narrow at 0.3 s and disappears right after.
        return Timeline().at(0.1).to(door, 0.2, {.x = 160, .width = 32}).then().to(door, 0.01, {.alpha = 0});
    }
    void fadeMarks(Timeline& opening) override {
        opening.to(digitsContainerValid, 0.1, {.alpha = 0});
        // These times count from the start of the timeline that was handed in; the digits are the
        // last to go, at 0.05 + 0.35 = 0.4 s.
        opening.at(0.05).to(daubImage, 0.1, {.alpha = 0}).to(digitsContainer, 0.35, {.alpha = 0});
    }
};

/// Draws the elf that sits behind a door, and gives its jump.
Timeline findElf(Scenery& elf, int column) {
    // Every pose is made in advance, and the motion merely swaps which one is opaque. Just the
    // sitting elf is visible from the start, since it waits behind the closed door.
    const auto shadow = elf.effect("ombre_elf", {0, 11, 184, 149}, Pivot::CORNER);
    const auto sitting = elf.picture(poseOf(column, 1), {92, 160, 184, 160}, FEET);
    const auto crouching = elf.effect(poseOf(column, 2), {92, 160, 184, 160}, FEET);
    const auto jumping = elf.effect(poseOf(column, 3), {92, 160, 184, 197}, FEET);
    // Held at its centre, unlike the other poses, because it turns and grows in the air.
    const auto flying = elf.effect(poseOf(column, 4), {92, 10, 220, 220});

    Timeline jump;
    jump.to(shadow, 0.01, {.alpha = 1});
    jump.at(0.3).add(turnInto(sitting, crouching));
    // The shadow's steps are relative and add up, 11 - 43 - 31 - 44 = -107, so changing one shifts
    // those after it.
    jump.at(0.4).to(shadow, 0.01, {.y = by(-43), .height = 192});
    jump.at(0.41).to(shadow, 0.1, {.y = by(-31), .height = 223});
    // The stretch ends at 0.61 s, just before the flying pose takes over at 0.62 s.
    jump.at(0.46).add(turnInto(crouching, jumping)).to(jumping, 0.15, {.height = 242}, linear);
    jump.at(0.51).to(shadow, 0.01, {.height = 178});
    jump.at(0.52).to(shadow, 0.3, {.y = by(-44)}, linear);
    jump.at(0.62).add(turnInto(jumping, flying)).to(flying, 0.3, {.size = 264, .rotation = 4.1}, linear);
    // The smoke lasts from 0.7 to 1.11 s around the flying elf's centre and so hides that the elf
    // is switched off at 0.92 s.
    jump.at(0.7).add(puff(elf, {92, 10, 330, 275}));
    jump.at(0.82).to(shadow, 0.3, {.alpha = 0});
    return jump.at(0.92).to(flying, 0.01, {.alpha = 0});
}

/// The greeting over the grid of a card that has won.
void playElfBingo(Scenery& scene) {
    const auto [x, y] = BaseCard::GRID.center();
    const auto background = scene.effect("fond_bingo", BaseCard::GRID, Pivot::CORNER);
    const auto rays = scene.addFourParts({"rays_Item", Rect{x, y, 728, 728}, Part::TRANSPARENT});
    const auto ring = scene.addFourParts({"effect_mega_stroke", Rect{x, y, 504, 504}, Part::TRANSPARENT});
    const auto glow = scene.effect("glow", {x, y, 192 * 1.2, 192 * 1.2});
    const auto burst = scene.effect("explosion", {x, y, 160 * 0.54, 160 * 0.56});
    const auto sitting = scene.effect(poseOf(0, 1), {x, 640, 322, 280}, FEET);
    const auto crouching = scene.effect(poseOf(0, 2), {x, 640, 322, 280}, FEET);
    const auto jumping = scene.effect(poseOf(0, 3), {x, 640, 322, 345}, FEET);
    const auto flying = scene.effect(poseOf(0, 4), {x, 450, 360, 360});
    const auto merry = scene.effect("merry_txt", {x, 706, 517, 172});
    const auto christmas = scene.effect("christmas_txt", {x, 880, 792, 200});
    rays->setRotation(-90);
    rays->setScale(0.5);
    ring->setScale(0.24);

    Timeline all(&scene);
    const auto evenly = [&](double time, const Targets& what, double seconds, const Look& look) {
        all.at(time).to(what, seconds, look, linear);
    };
    // Runs a word through four sizes, the first in 0.15 s and the others in 0.1 s: exchange adds
    // the old duration to the time and leaves 0.1 for the next round. Started at 0.3 s, the steps
    // begin at 0.3, 0.45, 0.55 and 0.65 s and end at 0.75 s on the size the word was created with.
    const auto bounce = [&](double time, const Scenery::Picture& word, std::array<Aims, 4> sizes) {
        evenly(time, word, 0.01, {.alpha = 1});
        for (double seconds = 0.15; const Aims& size : sizes) {
            evenly(time, word, seconds, {.size = size});
            time += std::exchange(seconds, 0.1);
        }
    };

    all.at(0.3).to(background, 0.2, {.alpha = 1});
    bounce(0.3, merry, {{{646, 214}, {389, 130}, {501, 166}, {517, 172}}});
    bounce(0.4, christmas, {{{989, 250}, {592, 149}, {765, 192}, {792, 200}}});

    evenly(0, sitting, 0.01, {.alpha = 1});
    all.at(0.15).add(turnInto(sitting, crouching));
    all.at(0.3).add(turnInto(crouching, jumping)).to(jumping, 0.15, {.height = 424}, linear);
    all.at(0.45).add(turnInto(jumping, flying));
    evenly(0.45, flying, 0.35, {.y = by(-36), .size = 360 * 1.2, .rotation = 4.1});

    // Two pulses without a gap: each step begins where the one before ends, 0.3 s later.
    evenly(0.05, ring, 0.3, {.scale = 1.58, .alpha = 1});
    evenly(0.35, ring, 0.3, {.scale = 1.84, .alpha = 0});
    evenly(0.65, ring, 0.3, {.scale = 1.58, .alpha = 1});
    evenly(0.95, ring, 0.3, {.scale = 0.24, .alpha = 0});

    evenly(0.2, burst, 0.3, {.size = 160 * 5.53, .alpha = 1});
    evenly(0.5, burst, 0.2, {.size = 160 * 6.9});
    evenly(0.7, burst, 0.2, {.size = 160 * 0.55, .alpha = 0});

    evenly(0.3, rays, 0.01, {.alpha = 1});
    evenly(0.3, rays, 0.2, {.scale = 1, .rotation = 0});
    evenly(0.5, rays, 0.3, {.rotation = 90});
    evenly(0.8, rays, 0.3, {.scale = 0.24, .rotation = 180, .alpha = 0});

    evenly(0.2, glow, 0.1, {.size = 192 * 4.08, .alpha = 1});
    evenly(0.5, glow, 0.3, {.size = 192 * 1.2, .alpha = 0});
    // The glow has been transparent since 0.8 s, so its size can be reset here unseen before it
    // flares up a second time.
    all.at(0.9).set(glow, {.size = 192 * 2.54}).to(glow, 0.01, {.alpha = 1}, linear);
    evenly(0.9, glow, 0.3, {.size = 192 * 4});
    evenly(1.2, glow, 0.3, {.size = 192 * 1.2, .alpha = 0});
    // The background, both words and the flying elf are never faded out, so they remain as the
    // final picture once the last glow is gone at 1.5 s.
    all.play();
}

} // namespace

/// Not there until its elf is found. It dances a second after each find, together with the others.
class DancingElf final : public Scenery {
public:
    using Scenery::Scenery;

    void show(int column) {
        static constexpr struct {
            double time;
            int pose;
            double width, skewX = 0, skewY = 0;
        } steps[] = {{0.05, 5, 138}, {0.15, 5, 138, -7}, {0.3, 6, 138, -7}, {0.4, 6, 138},
                     {0.5, 5, -138}, {0.65, 5, -138, 7}, {0.8, 6, -138, 7}, {0.9, 6, 138, 0, -178}};
        // Index 0 is the resting pose; the steps follow as 1 to 8, which is how the calls below
        // number them. A negative width mirrors the elf.
        std::vector<Picture> poses{effect(poseOf(column, 7), {69, 130, 138, 130}, FEET)};
        for (const auto& step : steps) {
            poses.push_back(effect(poseOf(column, step.pose), {69, 130, step.width, 130}, FEET));
            poses.back()->setSkew(step.skewX, step.skewY);
        }
        // Takes its own copy of the list, because the timeline calls it long after show has
        // returned.
        const auto only = [poses](std::size_t shown) {
            for (const Picture& pose : poses) pose->setAlpha(pose == poses[shown] ? 1 : 0);
        };
        for (std::size_t pose = 1; const auto& step : steps) dance_.at(step.time).call(only, pose++);
        dance_.repeat(2).then(only, std::size_t{0});
        wait_.at(1).call([this] { dance_.play(); });

        // The smoke rises at 1 s, just when the dance begins, and so covers the first pose, which
        // appears at 1.05 s.
        Timeline(this).at(1).add(puff(*this, {69, 65, 216, 180})).play();
        playDance();
    }
    // show adds the pictures, so having any means that this elf was found.
    bool isShown() const { return size() > 0; }
    void playDance() { wait_.play(); }

private:
    Timeline wait_{this}, dance_{this};
};

void ChristmasCard::initialize() {
    setCellClass<ChristmasCardCell>();
    addPart(FRAME_IMAGE);
    hiddenElves_ = addLayer();
    add(gridContainer);
    const auto floor = addLayer();
    // One place for each column from left to right, since onFound uses the column as the index.
    // The scale makes a pose 138 wide about 184, the width of the elf behind the door.
    for (const double x : {52, 245, 435, 628, 820}) {
        dancers_.push_back(floor->add<DancingElf>(textureAtlas));
        dancers_.back()->setPosition(x, 1026);
        dancers_.back()->setScale(1.33);
    }
    foundElves_ = addLayer();
}

Timeline ChristmasCard::setItemAt(CellPlace place) {
    const auto elf = hiddenElves_->group({cell(place).x() + 4, cell(place).y() + 4});
    // At 0.3 s the elf starts to crouch, so it is above the grid before it leaps.
    return findElf(*elf, place.column).at(0.3).call([this, elf] { foundElves_->add(elf); });
}

void ChristmasCard::onFound(int column) {
    // Runs before show, so the new dancer isn't started twice: show starts it by itself. All of
    // them then wait the same second and dance in step.
    for (const auto& dancer : dancers_)
        if (dancer->isShown()) dancer->playDance();
    // A column outside 0 to 4 throws here, a negative one too, as the cast makes it huge.
    dancers_.at(static_cast<std::size_t>(column))->show(column);
}

void ChristmasCard::showValidBingo() { playElfBingo(*addLayer()); }

} // namespace bingo
