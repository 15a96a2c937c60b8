// How power-ups land on a cell.

#include "src/gamescene/rooms/common/animator/BaseCellAnimation.h"

namespace bingo {

using namespace platform;

namespace {

/// From where four things fly in: lower left, lower right, upper left, upper right.
constexpr Point CORNERS[] = {{-1, 1}, {1, 1}, {-1, -1}, {1, -1}};
constexpr Point ICON{160, 160}, FLOWER{140, 156};

/// A flash leaves the mark of a free daub, which stays if the cell keeps it.
class UseFreeDaubPowerUpAnimation final : public BaseCellAnimation {
public:
    explicit UseFreeDaubPowerUpAnimation(const TextureAtlas& atlas) : BaseCellAnimation(atlas) {
        // Parts added later lie above earlier ones, so the glow is behind the mark and the ball in
        // front of it.
        const auto glow = addEffect("effect_yellow");
        const auto mark = addIcon(MARK, {CELL_WIDTH, CELL_HEIGHT});
        const auto sparks = addEffect("effect_mini_particles"), ball = addEffect("effect_circle");
        // At this beat the flare is largest at 0.3, the moment when ball and mark appear, and it
        // is gone at 0.7.
        flare({sparks, addEffect("mini_stroke")}, 0.1);
        rows.at(0).to(glow, 0.2, {.alpha = 1}).at(0.3).to(glow, 0.4, {.alpha = 0});
        rows.at(0.3).set({ball, mark}, {.alpha = 1}).to(ball, 0.1, {.scale = {1, 0.25}});
        rows.at(0.4).to(ball, 0.1, {.scale = {0.25, 1}});
        rows.at(0.5).to(ball, 0.1, {.scale = 0.25});
        rows.at(0.7).to(ball, 0.2, {.scale = {1, 0.25}});
        rows.at(0.8).to(ball, 0.2, {.alpha = 0});
        // The last row ends at 0.8 + 0.2, so onComplete() comes at 1.0.
        finish();
    }

private:
    static constexpr std::string_view MARK = "daub_kuvo";

    void onComplete() override {
        // The mark inside this figure goes away with the figure. A second image of the same size
        // takes its place in the cell, so the change does not show.
        const auto daubImage = imageForCell(MARK, {CELL_WIDTH, CELL_HEIGHT});
        cell().addAbove(daubImage, *this);
        if (!cell().keepsFreeDaub())
            tween(daubImage.get(), 0.1, {.alpha = 0}).then([&gone = *daubImage] { gone.removeFromParent(); });
        // Has to stay last: cell() reads the parent, which this call clears.
        BaseCellAnimation::onComplete();
    }
};

/// Base of those that put a square: things fly in from the corners, and a pale picture stays.
class SquareAnimation : public BaseCellAnimation {
protected:
    using BaseCellAnimation::BaseCellAnimation;

    // A corner holds just signs, which distance turns into a start: {-1, 1} with 160 gives (-160,
    // 160), lower left because y grows downwards. The flyer reaches the origin after half a second
    // and is hidden there at once, so that the resting picture in the middle takes over.
    void flyIn(const Object& flyer, Point corner, double distance, double start, const Ease& ease) {
        flyer->setPosition(corner.x * distance, corner.y * distance);
        rows.at(start).to(flyer, 0.5, {.x = 0, .y = 0, .scale = 1, .alpha = 1}, ease);
        rows.at(start + 0.5).set(flyer, {.alpha = 0});
    }
    /// A cell that was daubed meanwhile has been collected: nothing is left to point at.
    void leave(std::string_view blank) {
        // The image goes to the cell and not to this figure, so it remains after onComplete().
        if (!cell().cellData().daubValid) cell().displayRewardImage(imageForCell(blank, ICON));
    }
};

// Eight small coins fly in as two waves of four and merge into one, which hops and fades over the
// pale copy it leaves.
class UseCoinPowerUpAnimation final : public SquareAnimation {
public:
    explicit UseCoinPowerUpAnimation(const TextureAtlas& atlas) : SquareAnimation(atlas) {
        const auto sparks = addEffect("effect_mini_particles");
        const auto coin = addIcon("coin", ICON);
        // The waves arrive at 0.5 and 0.7, which is the span in which the resting coin fades in.
        for (const double start : {0.0, 0.2})
            for (const Point corner : CORNERS) {
                const auto flyer = addIcon("coin", ICON);
                flyer->setScale(0.5);
                flyIn(flyer, corner, 160, start, quadOut);
            }
        rows.at(0.4).fromTo(sparks, 0.4, {.alpha = 1}, {.scale = 0.01, .alpha = 0});
        rows.at(0.5).to(coin, 0.2, {.alpha = 1}).at(1.3).to(coin, 0.4, {.alpha = 0});
        bounce(0.7, coin, 4);
        // Falls between the end of the hops, 0.7 + 4 * 0.1 = 1.1, and the start of the fade at
        // 1.3, so the pale copy is there before the coin goes. The whole run ends at 1.7.
        callAt(1.2, &UseCoinPowerUpAnimation::handOver);
        finish();
    }

private:
    void handOver() { leave("blank_coin"); }
};

// Two halves of a lock slide together from the sides, shake, and fade while the pale lock takes
// their place.
class UseLockPowerUpAnimation final : public SquareAnimation {
public:
    explicit UseLockPowerUpAnimation(const TextureAtlas& atlas) : SquareAnimation(atlas) {
        const auto sparks = addEffect("effect_mini_particles"), ring = addEffect("mini_stroke");
        const auto left = addPart({"lock_left", {-126, -80, 60, 160}, Part::TRANSPARENT});
        const auto right = addPart({"lock_right", {66, -80, 60, 160}, Part::TRANSPARENT});
        // Both slides start at 0.1 and meet at 0.3. The left half then covers -62 to -2 and the
        // right one -6 to 54, so they overlap by 4 and show no gap.
        rows.at(0.1).set({left, right}, {.alpha = 1}).to(left, 0.2, {.x = -62}).to(right, 0.2, {.x = -6});
        bounce(0.8, {left, right}, 5);
        rows.at(1.2).to({left, right}, 0.2, {.alpha = 0});
        // Times are absolute, so this row may be written after later ones. The flash is at its
        // largest at 0.3, just as the halves meet.
        rows.at(0.2).fromTo({sparks, ring}, 0.1, {.scale = 0.1, .alpha = 1}, {.scale = 1.5});
        rows.at(0.3).to({sparks, ring}, 0.4, {.scale = 0.5, .alpha = 0});
        // Halfway through the fade from 1.2 to 1.4, so the pale lock comes in while the halves go
        // out.
        callAt(1.3, &UseLockPowerUpAnimation::handOver);
        finish();
    }

private:
    void handOver() { leave("lock_blank"); }
};

/// Streaks and flowers fly together into one flower, which goes on turning through all colours.
class UseInstantBingoPowerUpAnimation final : public SquareAnimation {
public:
    explicit UseInstantBingoPowerUpAnimation(const TextureAtlas& atlas) : SquareAnimation(atlas) {
        for (const Point corner : CORNERS) {
            const auto streak = addIcon("effect_instantBingo", {80, 80});
            streak->setScale(2, 0.5);
            // Turns the long side of the streak along its flight: corners with equal signs lie on
            // the diagonal at 45 degrees, the other two on the one at 135.
            streak->setRotation(corner.x == corner.y ? 45 : 135);
            flyIn(streak, corner, 120, 0, cubicIn);
        }
        // The index pairs tints with CORNERS, so this list may not grow longer than those four
        // points. The flyers arrive at 0.8, when flower_ has already faded in.
        for (std::size_t i = 0; const std::uint32_t tint : {0xAF00E0, 0xE50000, 0x02C9DB, 0x0DBF00}) {
            const auto flyer = addIcon(PICTURE, {140, 154});
            flyer->setScale(0.5);
            flyer->setTint(tint);
            flyIn(flyer, CORNERS[i++], 120, 0.3, cubicIn);
        }
        const auto ring = addEffect("mini_stroke"), sparks = addEffect("effect_mini_particles");
        rows.at(0.4).fromTo(ring, 0.1, {.scale = 0.12, .alpha = 1}, {.scale = 1.5});
        rows.at(0.4).fromTo(sparks, 0.1, {.scale = 0.1}, {.scale = 1, .alpha = 1});
        rows.at(0.5).to({ring, sparks}, 0.4, {.scale = 0.01, .alpha = 0}, cubicIn);

        flower_ = addIcon(PICTURE, FLOWER);
        rows.at(0.5).to(flower_, 0.2, {.alpha = 1});
        bounce(0.7, flower_, 4);
        rows.at(1.3).to(flower_, 0.4, {.scale = 1.4, .alpha = 0}, cubicIn);
        callAt(1.2, &UseInstantBingoPowerUpAnimation::handOver);
        finish();
    }

    // Makes a new staying_ for each run, since handOver() gives it away to the cell. Its two
    // endless timelines are made on that image and not on this figure, which is soon playing on
    // another cell.
    void play(BaseCardCell& cell) override {
        staying_ = imageForCell(PICTURE, FLOWER);
        staying_->setAlpha(0.3);
        cycle(Timeline(staying_.get()), *staying_).repeat().play();
        // The delay equals the length of rows, 1.3 + 0.4, so the flower left on the cell starts to
        // turn when this figure leaves.
        Timeline(staying_.get()).to(staying_, 5, {.rotation = 360}, linear).repeat().delay(1.7).play();
        // One cycle takes 3 seconds but the figure is free again after 1.7, so the colours of the
        // last run may still be going. They are killed first, or two cycles would tint flower_ at
        // the same time.
        cycle(colours_.kill(), *flower_).play();
        BaseCellAnimation::play(cell);
    }

private:
    static constexpr std::string_view PICTURE = "instant_bingo";

    // Six steps of half a second. The last tint equals the one set at the start, so a repeated
    // cycle has no jump in colour.
    static Timeline cycle(Timeline colours, DisplayObject& flower) {
        flower.setTint(0xFFC400);
        for (const std::uint32_t tint : {0x0DBF00, 0x02C9DB, 0x1C01D4, 0xAF00E0, 0xE50000, 0xFFC400})
            colours.then().to(flower, 0.5, {.tint = tint}, linear);
        return colours;
    }
    // Gives up this object's hold on the image. Unlike leave(), it does not ask whether the cell
    // was daubed.
    void handOver() { cell().displayRewardImage(std::move(staying_)); }

    Object flower_;
    std::shared_ptr<Image> staying_;
    Timeline colours_{this};
};

} // namespace

// The animation classes are in an unnamed namespace, so the members that name them have to be
// defined in this file.
void CardAnimator::useFreeDaubPowerUp(BaseCardCell& cell) { play<UseFreeDaubPowerUpAnimation>(cell); }
void CardAnimator::useCoinPowerUp(BaseCardCell& cell) { play<UseCoinPowerUpAnimation>(cell); }
void CardAnimator::useLockPowerUp(BaseCardCell& cell) { play<UseLockPowerUpAnimation>(cell); }
void CardAnimator::useInstantBingoPowerUp(BaseCardCell& cell) { play<UseInstantBingoPowerUpAnimation>(cell); }

} // namespace bingo
