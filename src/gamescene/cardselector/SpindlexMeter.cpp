/*
 * Shows a count from 0 to 8 as lit letters that lead to a wheel, with a caption and a countdown to
 * match. A new value stops the running timeline, puts every piece at rest and then, on a rise,
 * queues the filling of each new ball on that same timeline. Reaching the full count adds the
 * wheel's lighting and the motions that repeat while the meter stays full. The words depend on the
 * value shown and the time left, so a change of either refreshes them.
 */
#include "src/gamescene/cardselector/SpindlexMeter.h"

#include "src/app/common/assets/AssetEnum.h"

namespace bingo {

using namespace platform;

struct SpindlexMeter::Layout {
    Rect firstBall;
    // Smaller than the ball's width, so neighbours overlap: 194 - 160 leaves 34 on a phone for the
    // connector to reach across.
    double ballStep;
    Point firstFill;
    Rect wheelShadow, wheel, arrow;
    Point caption, countDown, congratulations;
    // The places are picked by index. For the label, 0 is where it hides before the meter is full,
    // 1 an overshoot, 2 its resting place, and 3 to 5 the steps of its pulse.
    Rect spinLabelPositions[6], fxCirclePositions[3], spinGlowPositions[3];
};

namespace {

constexpr std::string_view CHARACTERS = "SPINDLEX";
constexpr double LOOP_PERIOD = 3, fontSize = 49;

// clang-format off
constexpr SpindlexMeter::Layout onPhone = {
    .firstBall = {18, 124, 194, 180}, .ballStep = 160, .firstFill = {4, 98},
    .wheelShadow = {1280, 30, 358, 358}, .wheel = {1314, 70, 288, 288}, .arrow = {1314, -170, 288, 310},
    .caption = {102, 54}, .countDown = {480, 312}, .congratulations = {820, 312},
    .spinLabelPositions = {{1438, 150, 40, 128}, {1296, 160, 324, 108}, {1310, 150, 296, 128},
                           {1276, 134, 364, 158}, {1356, 170, 204, 88}, {1288, 142, 340, 148}},
    .fxCirclePositions = {{1278, 34, 360, 360}, {1368, 124, 180, 180}, {1406, 162, 104, 104}},
    .spinGlowPositions = {{1394, 149, 130, 130}, {1280, 36, 358, 358}, {1394, 149, 130, 130}},
}, onTablet = {
    .firstBall = {18, 112, 184, 172}, .ballStep = 153, .firstFill = {0, 85},
    .wheelShadow = {1228, 22, 344, 344}, .wheel = {1261, 60, 276, 276}, .arrow = {1262, -170, 276, 297},
    .caption = {71, 52}, .countDown = {430, 286}, .congratulations = {762, 286},
    .spinLabelPositions = {{1380, 137, 38, 122}, {1244, 146, 310, 104}, {1256, 136, 284, 122},
                           {1223, 123, 350, 150}, {1307, 158, 180, 77}, {1235, 126, 325, 140}},
    .fxCirclePositions = {{1226, 26, 344, 344}, {1312, 112, 172, 172}, {1350, 148, 100, 100}},
    .spinGlowPositions = {{1338, 136, 124, 124}, {1228, 28, 344, 344}, {1338, 136, 124, 124}},
};
// clang-format on

} // namespace

// layout_ is a reference, which holds because both tables are constants that outlive any meter.
// Pieces are drawn in the order they are created, so the wheel comes over the words and balls.
SpindlexMeter::SpindlexMeter(const TextureAtlas& atlas, bool isPhone)
    : Scenery(atlas), layout_(isPhone ? onPhone : onTablet) {
    picture("ombre_caps", layout_.wheelShadow);
    picture("big_caps_grey", layout_.wheel);
    createWords();
    createBalls();
    createWheel();
}

void SpindlexMeter::createBalls() {
    const Rect first = layout_.firstBall;
    // The glows have a layer of their own above all the balls, so that no neighbouring ball covers
    // a ring.
    const auto ballLayer = group(), glowLayer = group();
    const double scaleX = first.width / 194, scaleY = first.height / 180;
    const Point centre{first.x + SpindlexBall::CENTRE.x * scaleX, first.y + SpindlexBall::CENTRE.y * scaleY};
    double along = 0;
    for (const char letter : CHARACTERS) {
        // Each lies below the one before, whose connector reaches over it.
        const auto& ball = balls_.emplace_back(ballLayer->add(make<SpindlexBall>(textureAtlas, letter), 0));
        ball->setPosition(first.x + along, first.y);
        ball->setScale(scaleX, scaleY);
        glows_.emplace_back(glowLayer->add<BallGlow>(textureAtlas))->setPosition(centre.x + along, centre.y);
        along += layout_.ballStep;
    }
    // The effect is later moved to firstFill plus whole steps, so its own centre has firstFill
    // taken off. On a phone 108 - 4 gives 104; for unit 3 the effect stands at 4 + 480, and its
    // centre falls on 588, that of the fourth ball.
    fillEffect_ = add<FxSpindlexBall>(textureAtlas,
                                      Point{centre.x - layout_.firstFill.x, centre.y - layout_.firstFill.y});
    fillEffect_->setY(layout_.firstFill.y);
}

void SpindlexMeter::createWheel() {
    wheel_ = add<MeterWheel>(textureAtlas);
    wheel_->setPosition(layout_.wheel.center().x, layout_.wheel.center().y);
    // MeterWheel draws its disc 288 wide around its origin, so this fits it to the layout: 1 on a
    // phone, 276 / 288 on a tablet.
    wheel_->setScale(layout_.wheel.width / 288);

    spinGlow_ = effect("glow_meter", layout_.spinGlowPositions[0], Pivot::CORNER);
    spinCircle_ = effect("FX_Cercle", layout_.fxCirclePositions[0], Pivot::CORNER);
    spinLabel_ = group();
    // Sharing a group with the text, the glow follows each move of the label.
    spinTextGlow_ = spinLabel_->effect("spin_glow_txt", {0, 0, 296, 128}, Pivot::CORNER);
    spinLabel_->picture("spin_txt", {0, 0, 296, 128});

    tapNowArrow_ = group();
    tapNowArrow_->setName("TapNowArrow");
    tapNowArrow_->picture("red_arrow", {0, 0, 144, 310});
    tapNowArrow_->picture("red_arrow", {288, 0, -144, 310});
    tapNowArrow_->picture("tap_now_txt", {70, 144, 148, 96});
}

void SpindlexMeter::createWords() {
    getBingoMessage_ = group(layout_.caption);
    getBingoMessage_->setName("GetBingoMessage");

    resetCountDown_ = group(layout_.countDown);
    resetCountDown_->setName("resetCountDown");
    const double width = write(*resetCountDown_, "Meter will reset in: ")->width();
    countDown_ = resetCountDown_->add<CountDownDisplay>(37, AssetEnum::FONT_GOTHAM, fontSize);
    countDown_->setX(width + 10);

    congratulations_ = write(*this, "Congratulations!");
    congratulations_->setPosition(layout_.congratulations.x - congratulations_->width() / 2,
                                  layout_.congratulations.y);
}

std::shared_ptr<TextField> SpindlexMeter::write(Container& to, std::string text) const {
    const auto field = to.add<TextField>(
        0, 0, std::move(text),
        TextStyle{.font = AssetEnum::FONT_GOTHAM, .size = fontSize, .color = 0xFFFFFF, .wrap = false});
    // The field takes the size of its text, which the callers need as they place things by its
    // width and height.
    field->setGrow(TextField::Grow::Both);
    field->setTouchable(false);
    return field;
}

// For a rise from 6 to 8 the balls start at 0 and 0.8 and fill() gives 1.5. The wheel lights at
// 1.5, the label comes at 1.9 and the endless turning starts at 3. A meter that is full from the
// first call skips all that and celebrates from 0.
void SpindlexMeter::showProgression(int value) {
    value = std::clamp(value, 0, FULL);
    // Returns before anything is rebuilt, so a celebration goes on where it was and does not start
    // again.
    if (value == displayed_) return timeline_.resume();
    // displayed_ is -1 until the first call, which therefore never counts as a rise.
    const bool rises = displayed_ >= 0 && value > displayed_, isFull = value == FULL;
    timeline_.kill();
    // A rise starts from the old value with all its balls fully lit, even if the call came while
    // they were still filling.
    rest(rises ? displayed_ : value);

    const double lit = rises ? fill(displayed_, value) : 0;
    if (isFull && rises) {
        timeline_.at(lit).set(balls_.back()->connector, {.alpha = 1}).add(wheel_->getTimeline());
        timeline_.at(lit + 0.4).add(getSpinLabelTimeline());
    }
    if (isFull) celebrate(lit, rises ? lit + 1.5 : 0);
    timeline_.play();

    // Touch switches at once, not when the motion ends: from here on either the button or the
    // wheel takes taps, not both.
    wheel_->spinButton->setTouchable(!isFull);
    wheel_->wheel->setTouchable(isFull);
    // Must be set before updateCountDownMessage(), which reads it.
    displayed_ = value;
    setBingosLeft(FULL - value);
    updateCountDownMessage();
}

/// How it looks at a value when nothing moves.
void SpindlexMeter::rest(int value) {
    const bool isFull = value == FULL;
    for (int i = 0; const auto& ball : balls_) {
        ball->setOn(i < value);
        // Overrules setOn(): a connector is lit only if the next ball is. At 3, balls 0 to 2 are
        // lit but only connectors 0 and 1. The last connector leads to the wheel and waits for the
        // full meter.
        ball->connector->setAlpha(++i < value || isFull);
    }
    for (const auto& glow : glows_) glow->reset();
    fillEffect_->reset();
    wheel_->setOn(isFull);
    spinLabel_->setPlace(layout_.spinLabelPositions[isFull ? 2 : 0]);
    spinLabel_->setAlpha(isFull);
    for (const auto& light : {spinTextGlow_, spinCircle_, spinGlow_}) light->setAlpha(0);
    tapNowArrow_->setPlace(layout_.arrow);
    tapNowArrow_->setAlpha(0);
}

// Units are indices of balls, so going from 6 to 8 fills balls 6 and 7. Expects from to be below
// to, as showProgression() ensures.
double SpindlexMeter::fill(int from, int to) {
    double start = 0;
    for (int unit = from; unit < to; ++unit) {
        const auto ball = balls_.begin() + unit;
        start = 0.8 * (unit - from);
        timeline_.at(start).set(fillEffect_, {.x = layout_.firstFill.x + unit * layout_.ballStep});
        timeline_.add(fillEffect_->getTimeline());
        // The light passes over the previous ball's connector on its way; the first ball has none
        // before it.
        if (unit > 0) timeline_.set(ball[-1]->connector, {.alpha = 1});
        timeline_.at(start + 0.1).add(ball[0]->getTimeline());
    }
    // The last letter turns gold 0.5 after its start, 0.1 + 0.4, so this leaves a short rest
    // before what follows.
    return start + 0.7;
}

/// All that goes on for as long as the meter is full.
void SpindlexMeter::celebrate(double start, double turnFrom) {
    // Has its own start because on a rise the wheel's lighting turns the same wheel for 1.5
    // seconds first.
    timeline_.at(turnFrom).add(wheel_->getLoopedTimeline());
    timeline_.at(start).add(getSpinTextGlowTimeline());
    // By now getSpinLabelTimeline(), which ends 0.8 after start, has let go of the label.
    timeline_.at(start + 1.9).add(getLoopedSpinLabelTimeline());
    timeline_.at(start + 6.2).set(tapNowArrow_, {.alpha = 1});
    // A timeline of its own, so that only the arrow's bobbing swings back and forth and not the
    // whole meter.
    timeline_.add(Timeline().to(tapNowArrow_, 0.4, {.y = by(46)}, linear).alternate());
    // Each glow starts 0.1 after its left neighbour, so a wave runs along the letters, from start
    // + 1.5 to start + 2.2.
    for (int i = 0; const auto& glow : glows_)
        timeline_.at(start + 1.5 + 0.1 * i++).add(glow->getTimeline(0.3).repeat(0, LOOP_PERIOD - 0.3));
}

// Goes on from place 0, where rest() left the label unseen, swells past its size and settles: 40,
// 324, then 296 wide on a phone.
Timeline SpindlexMeter::getSpinLabelTimeline() {
    const Rect* label = layout_.spinLabelPositions;
    return Timeline()
        .to(spinLabel_, 0.2, {.place = label[1], .alpha = 1}, linear)
        .then()
        .to(spinLabel_, 0.2, {.place = label[2]}, linear);
}

Timeline SpindlexMeter::getLoopedSpinLabelTimeline() {
    const Rect *label = layout_.spinLabelPositions, *circle = layout_.fxCirclePositions,
               *glow = layout_.spinGlowPositions;
    Timeline loop;
    // The label ends each round at place 2, where it also began, so rounds join without a jump.
    loop.at(0.0).to(spinLabel_, 0.3, {.place = label[3]}, linear);
    loop.at(0.3).to(spinLabel_, 0.3, {.place = label[4]}, linear);
    loop.at(0.6).to(spinLabel_, 0.2, {.place = label[5]}, linear);
    loop.at(0.8).to(spinLabel_, 0.2, {.place = label[2]}, linear);
    // The start is spelled out because the round before left the circle small and unseen.
    loop.at(0.3).fromTo(spinCircle_, 0.3, {.place = circle[0], .alpha = 0.5},
                        {.place = circle[1], .alpha = 1}, linear);
    loop.at(0.6).to(spinCircle_, 0.1, {.place = circle[2], .alpha = 0}, linear);
    loop.at(0.2).set(spinGlow_, {.place = glow[0], .alpha = 1});
    loop.at(0.4).to(spinGlow_, 0.2, {.place = glow[1]}, linear);
    loop.at(0.6).to(spinGlow_, 0.2, {.place = glow[2]}, linear);
    loop.at(0.8).set(spinGlow_, {.alpha = 0});
    return loop.repeat(0, 2.08);
}

Timeline SpindlexMeter::getSpinTextGlowTimeline() {
    return Timeline()
        .to(spinTextGlow_, 0.5, {.alpha = 1}, linear)
        .then()
        .to(spinTextGlow_, 1, {.alpha = 0}, linear)
        .repeat();
}

// Lays words and pictures in one row, 14 apart, each centred on y 30: a word 40 high is put at 10.
// x carries the running edge, so the order of calls is the order of reading.
void SpindlexMeter::setBingosLeft(int bingos) {
    double x = 0;
    const auto put = [&](DisplayObject& word) {
        word.setPosition(x, 30 - word.height() / 2);
        x += word.width() + 14;
    };
    const auto text = [&](const char* words) { put(*write(*getBingoMessage_, words)); };
    const auto sign = [&](const std::string& name) {
        put(*getBingoMessage_->add<Image>(textureAtlas[name]));
    };

    getBingoMessage_->removeAll();
    if (bingos == FULL) return text("Get BINGOS to fill the meter and spin for prizes");
    if (bingos == 0) return sign("tap_the_wheel_txt");
    text("Get");
    // Only 1 to 7 get here, as 0 and FULL have returned above, so pictures are needed for those
    // seven counts.
    sign("morebingo" + std::to_string(bingos));
    sign("more_txt");
    sign(bingos == 1 ? "bingo_meter_txt" : "bingos_meter_txt");
    text("to spin the Spindlex");
}

// The time is kept because showProgression() has to judge the countdown again when the value
// changes.
void SpindlexMeter::setRemainingTime(int seconds) {
    remainingTime_ = seconds;
    countDown_->setTime(seconds);
    updateCountDownMessage();
}

void SpindlexMeter::updateCountDownMessage() {
    congratulations_->setVisible(displayed_ == FULL);
    // An empty or full meter has no countdown, nor has one before its first value, when displayed_
    // is -1. At 3 with 60 seconds left it shows; at 0 seconds it goes.
    resetCountDown_->setVisible(displayed_ > 0 && displayed_ < FULL && remainingTime_ > 0);
}

} // namespace bingo
