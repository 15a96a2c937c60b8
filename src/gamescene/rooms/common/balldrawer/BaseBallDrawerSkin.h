#pragma once

#include "src/gamescene/ScenePanel.h"
#include "src/gamescene/rooms/common/balldrawer/BallItem.h"

#include <deque>

namespace bingo {

/// One stretch of what a ball does. It follows the one before, unless it names its time; one without a look
/// is a pause.
struct BallMove {
    double seconds;
    platform::Look look = {};
    platform::Ease ease = platform::quadOut;
    std::optional<double> at = {};
};
using BallMoves = std::vector<BallMove>;

/// The strip of the last drawn balls: one comes in on the left each second at most, the others go one slot to
/// the right, and the last fades. A room says what its drawer does otherwise than most, and adds its effect:
///
///     struct HarbourBallDrawerSkin final : BaseBallDrawerSkin {
///         void createElements() override {
///             rocking = rock(0.15, 0.15);
///             effect.at(0.4).add(shine(above->clip("splash", firstSlot())));
///         }
///     };
class BaseBallDrawerSkin : public ScenePanel {
public:
    static constexpr double MOVE_ANIMATION_DURATION = 1;

    BaseBallDrawerSkin();
    void initialize() final;
    /// Balls stay round.
    void resize(double width, double height) final;

    /// Shows the balls of a list, the latest first, and follows it from now on.
    void setCircles(platform::ObservableList<CircleVO>& circles);
    /// The slots, from the left.
    const std::deque<std::shared_ptr<BallItem>>& circleSprites() const { return slots_; }

protected:
    /// Sets the rows below, puts pictures `below` and `above` the balls, and writes the `effect`.
    virtual void createElements() = 0;

    /// The centre of the newest ball, and its size. The holder "bg" lies there.
    platform::Rect firstSlot() const;

    /// Fades in and grows, with a swing to either side: the seconds of its three stretches, and the angles.
    static BallMoves grow(double in = 0.3, double back = 0.1, double settle = 0.2, double right = 10,
                          double left = -10, const platform::Ease& ease = platform::cubicIn);
    /// To 16 degrees in the first time, then to -8, 7 and 0, each in the other.
    static BallMoves rock(double first = 0.2, double others = 0.1,
                          const platform::Ease& ease = platform::cubicIn);

    /// The new ball. It begins in the first slot, as transparent as it left the last.
    BallMoves entry = grow();
    /// Those in between, while they slide.
    BallMoves rocking = rock();
    BallMove slide{0.5};
    /// The last one, while it slides on.
    BallMove exit{0.3, {.alpha = 0}};
    /// Plays with each new ball.
    platform::Timeline effect{this};
    std::shared_ptr<Scenery> below, above;

    /// From slot to slot; this layout's usual one is set before createElements().
    double positionsOffsetX = 0;
    /// The opacities of a tablet's seventh to ninth slot when it is filled at once.
    std::array<double, 3> lateSlots{0, 0, 0};
    /// What a ball loses of its opacity each time it slides into a tablet's sixth slot or a later one.
    double dimming = 0;

private:
    void setInitialBalls(const std::vector<CircleVO>& balls);
    void displayNextBall();
    void animIn(platform::Timeline& move);
    void animMove(platform::Timeline& move);
    void animOut(platform::Timeline& move);

    std::deque<std::shared_ptr<BallItem>> slots_;
    std::deque<CircleVO> circlesToDisplay_;
    bool isMoving_ = false;
};

} // namespace bingo
