/*
 * Shows the drawn balls as a row that moves on by one slot for each new ball. New circles join a
 * queue, and displayNextBall() takes one at a time: it reuses the last item for the new ball, lets
 * animIn(), animMove() and animOut() write one shared timeline, and calls itself when that is
 * over. A reset of the list drops the queue and fills the slots without moving.
 */
#include "src/gamescene/rooms/common/balldrawer/BaseBallDrawerSkin.h"

namespace bingo {

using namespace platform;

namespace {

// Slots are placed by their centres. On the phone the sixth is at 120 + 5 * 248 = 1360, so it lies
// wholly beyond the design width of 1168; on the tablet the ninth ends at 1504 + 80 = 1584,
// exactly the width.
constexpr struct Strip {
    Zone zone;
    std::size_t numVisibleBalls;
    Rect firstSlot;
    double step;
} onPhone{{{8.6, 0, 57, 19.7}, {1168, 270}}, 6, {120, 136, 240, 240}, 248},
    onTablet{{{0, 8.3, 77.4, 11.4}, {1584, 176}}, 9, {96, 88, 160, 160}, 176};

// A move without a time of its own starts where the one before it ended; one with a time also
// shifts those that follow.
void writeMoves(Timeline& timeline, BallItem& ball, const BallMoves& moves) {
    double time = 0;
    for (const BallMove& move : moves) {
        time = move.at.value_or(time);
        timeline.at(time).to(ball, move.seconds, move.look, move.ease);
        time += move.seconds;
    }
}

// The way is relative, so the same move suits a ball in whichever slot.
BallMove across(BallMove move, double way) {
    move.look.x = by(way);
    return move;
}

} // namespace

BaseBallDrawerSkin::BaseBallDrawerSkin() : ScenePanel(onPhone.zone, onTablet.zone) {}

BallMoves BaseBallDrawerSkin::grow(double in, double back, double settle, double right, double left,
                                   const Ease& ease) {
    return {{0, {.scale = 0.3, .alpha = 0}},
            {in, {.scale = 0.9, .rotation = right, .alpha = 1}, ease},
            {back, {.scale = 1, .rotation = left}},
            {settle, {.rotation = 0}}};
}

BallMoves BaseBallDrawerSkin::rock(double first, double others, const Ease& ease) {
    return {{first, {.rotation = 16}, ease},
            {others, {.rotation = -8}},
            {others, {.rotation = 7}},
            {others, {.rotation = 0}}};
}

Rect BaseBallDrawerSkin::firstSlot() const { return byLayout(onPhone, onTablet).firstSlot; }

void BaseBallDrawerSkin::initialize() {
    const Strip& strip = byLayout(onPhone, onTablet);
    const Rect first = strip.firstSlot;
    view->setName("ballDrawer");
    view->setTouchable(false);
    below = view->add<Scenery>(textureAtlas);
    below->picture("bg", first, Pivot::CENTRE);
    const auto balls = view->add<Container>();
    above = view->add<Scenery>(textureAtlas);
    // Set before createElements() and read after it, so a value that is changed there also spaces
    // the slots.
    positionsOffsetX = strip.step;
    createElements();

    for (double x = first.x; slots_.size() < strip.numVisibleBalls; x += positionsOffsetX)
        slots_.emplace_back(balls->add<BallItem>(textureAtlas, first.width))->setPosition(x, first.y);
}

void BaseBallDrawerSkin::resize(double width, double) { view->setScale(width / design().x); }

void BaseBallDrawerSkin::setCircles(ObservableList<CircleVO>& circles) {
    watch(circles, [this, &circles](const ListChange<CircleVO>& change) {
        if (change.what == ListNotice::Reset) return setInitialBalls(circles.items());
        if (change.what != ListNotice::Added) return;
        circlesToDisplay_.insert(circlesToDisplay_.end(), change.items.begin(), change.items.end());
        displayNextBall();
    });
    setInitialBalls(circles.items());
}

void BaseBallDrawerSkin::setInitialBalls(const std::vector<CircleVO>& balls) {
    circlesToDisplay_.clear();
    for (std::size_t i = 0; i < slots_.size(); ++i) {
        const bool isFilled = i < balls.size();
        slots_[i]->setData(isFilled ? std::optional(balls[i]) : std::nullopt);
        // Only the tablet has slots from index 6 on; they take their alpha from lateSlots[0] to
        // [2].
        if (isFilled && i >= onPhone.numVisibleBalls)
            slots_[i]->setAlpha(lateSlots[i - onPhone.numVisibleBalls]);
    }
}

void BaseBallDrawerSkin::displayNextBall() {
    // A ball that comes during a move stays queued until the call at the end of that move.
    if (isMoving_ || circlesToDisplay_.empty()) return;
    // Slots A, B, C become C, A, B: the item at the far end moves to the front and gets the new
    // ball.
    std::rotate(slots_.begin(), slots_.end() - 1, slots_.end());
    slots_.front()->setData(circlesToDisplay_.front());
    circlesToDisplay_.pop_front();

    isMoving_ = true;
    Timeline move(this);
    animIn(move);
    animMove(move);
    animOut(move);
    move.at(MOVE_ANIMATION_DURATION).call([this] {
        // Cleared first, or the next call would return at once.
        isMoving_ = false;
        displayNextBall();
    });
    move.play();
    effect.play();
}

void BaseBallDrawerSkin::animIn(Timeline& move) {
    slots_.front()->setPosition(firstSlot().x, firstSlot().y);
    slots_.front()->setAlpha(0);
    writeMoves(move, *slots_.front(), entry);
}

void BaseBallDrawerSkin::animMove(Timeline& move) {
    // Leaves out the front and the back, which animIn() and animOut() move.
    for (std::size_t i = 1; i + 1 < slots_.size(); ++i) {
        BallItem& ball = *slots_[i];
        BallMove sliding = across(slide, positionsOffsetX);
        // Applies from index 5 on, so just on the tablet: the phone's loop ends at index 4.
        if (i + 1 >= onPhone.numVisibleBalls) sliding.look.alpha = std::max(0.0, ball.alpha() - dimming);
        writeMoves(move, ball, {sliding});
        // Starts at time 0 again, so a ball rocks while it slides.
        writeMoves(move, ball, rocking);
    }
}

void BaseBallDrawerSkin::animOut(Timeline& move) {
    writeMoves(move, *slots_.back(), {across(exit, positionsOffsetX)});
}

} // namespace bingo
