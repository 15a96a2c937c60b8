/*
 * Draws the parts of a meter, from letter balls to the wheel at its end, and hands out their
 * motions as timelines for a caller to place and play. A part has one method that puts it at rest
 * and others that build motion. Most motions go on from the state that rest left, so rest has to
 * come first. Taps, the start of a ball's filling and the start of the wheel's lighting go out as
 * bubbling CardSelectorViewEvent events.
 */
#include "src/gamescene/cardselector/MeterPieces.h"

#include "src/gamescene/cardselector/CardSelectorViewEvent.h"

namespace bingo {

using namespace platform;

namespace {

/// A disc that lights up in four upright strips. A negative width mirrors one.
struct Strip {
    const char* picture;
    double x, width;
};
// For a mirrored strip x is the right edge: 126 with -36 covers 90 to 126, so the four stand side
// by side from 18 to 162.
constexpr Strip ballStrips[] = {{"caps_yellow_A", 18, 36},
                                {"caps_yellow_B", 54, 36},
                                {"caps_yellow_B", 126, -36},
                                {"caps_yellow_A", 162, -36}};
constexpr Strip wheelStrips[] = {{"big_caps_yellow_A", -144, 72},
                                 {"big_caps_yellow_B", -72, 72},
                                 {"big_caps_yellow_B", 72, -72},
                                 {"big_caps_yellow_D", 72, 72}};

// The pictures come back in the table's order, left to right, which is the order in which
// lightUp() switches them on.
std::vector<Scenery::Picture> addStrips(Scenery& to, std::span<const Strip> strips, double y, double height) {
    std::vector<Scenery::Picture> all;
    for (const Strip& strip : strips)
        all.push_back(to.effect(strip.picture, {strip.x, y, strip.width, height}, Pivot::CORNER));
    return all;
}

// std::exchange hands over the old time and moves from on, so 0.05 and 0.05 light four strips at
// 0.05, 0.1, 0.15 and 0.2.
void lightUp(Timeline& timeline, const std::vector<Scenery::Picture>& strips, double from, double apart) {
    for (const auto& strip : strips) timeline.at(std::exchange(from, from + apart)).set(strip, {.alpha = 1});
}

} // namespace

BallGlow::BallGlow(const TextureAtlas& atlas)
    : Scenery(atlas),
      circle_(effect("FX_Cercle", {0, 0, 180, 180})),
      glow_(effect("glow_meter", {0, 0, 130, 130})) {}

// Alpha is enough here, since getTimeline() sets the starting sizes itself.
void BallGlow::reset() {
    circle_->setAlpha(0);
    glow_->setAlpha(0);
}

// The ring shrinks for 0.2 seconds whatever ringLasts is, so with 0.3 it stays small for another
// 0.1 before it goes out. The glow comes at 0.1 and is gone at 0.35.
Timeline BallGlow::getTimeline(double ringLasts) {
    Timeline flash;
    flash.set(circle_, {.alpha = 1}).fromTo(circle_, 0.2, {.size = 180}, {.size = 80}, linear);
    flash.at(ringLasts).set(circle_, {.alpha = 0});
    flash.at(0.1).set(glow_, {.alpha = 1}).fromTo(glow_, 0.2, {.size = 130}, {.size = 200}, linear);
    return flash.at(0.3).to(glow_, 0.05, {.alpha = 0}, linear);
}

SpindlexBall::SpindlexBall(const TextureAtlas& atlas, char letter) : Scenery(atlas) {
    const Rect letterPlace{CENTRE.x, CENTRE.y, 72, 64};
    setName(std::string("meter_") + letter);
    // The grey pieces stay below the lit ones for good, so a ball goes dark just by taking the
    // alpha of the lit ones away.
    picture("ombre_caps", {0, 0, 180, 180});
    picture("caps_grey", {18, 18, 176, 144});
    picture(letter + std::string("_grey"), letterPlace, Pivot::CENTRE);
    quarters_ = addStrips(*this, ballStrips, 18, 144);
    connector = effect("caps_yellow_C", {150, 73, 44, 34}, Pivot::CORNER);
    redCap_ = clip("caps_red", {CENTRE.x, CENTRE.y, 122, 122});
    goldLetter_ = effect(letter + std::string("_gold"), letterPlace);
}

// Off also rewinds the red cap to frame 1, from which getTimeline() runs it on. The connector
// follows the ball here, so a caller that wants it otherwise must set it afterwards, as
// SpindlexMeter::rest() does.
void SpindlexBall::setOn(bool isOn) {
    for (const auto& lit : quarters_) lit->setAlpha(isOn);
    for (const auto& lit : {connector, Picture(redCap_), goldLetter_}) lit->setAlpha(isOn);
    redCap_->setFrame(isOn ? static_cast<double>(redCap_->frames()) : 1);
}

// Needs setOn(false) first, or there is nothing left to light. The connector is not part of it:
// the meter lights that when the light moves on to the next ball or to the wheel.
Timeline SpindlexBall::getTimeline() {
    Timeline light;
    lightUp(light, quarters_, 0.05, 0.05);
    light.at(0.1).set(redCap_, {.alpha = 1}).to(redCap_, 0.2, {.frame = redCap_->frames() - 1}, linear);
    return light.at(0.4).set(goldLetter_, {.alpha = 1});
}

FxSpindlexBall::FxSpindlexBall(const TextureAtlas& atlas, Point ballCentre) : Scenery(atlas) {
    bar_ = effect("glow_meter", {18, ballCentre.y - 86, 24, 172}, Pivot::CORNER);
    reflection_ = clip("reflet_meter", {ballCentre.x, ballCentre.y, 144, 144});
    glow_ = add<BallGlow>(atlas);
    glow_->setPosition(ballCentre.x, ballCentre.y);
}

void FxSpindlexBall::reset() {
    bar_->setAlpha(0);
    reflection_->setAlpha(0);
    glow_->reset();
}

Timeline FxSpindlexBall::getTimeline() {
    Timeline fill;
    fill.call([this] { bubble(Event(CardSelectorViewEvent::UNIT_FILL_UP)); });
    // One effect serves ball after ball, so the bar is put back to 18 on each run. It gives way to
    // the ring at 0.4, and the ring's glow ends at 0.75, inside the 0.8 that SpindlexMeter::fill()
    // leaves between balls.
    fill.set(bar_, {.x = 18, .alpha = 1}).to(bar_, 0.2, {.x = 88}, linear);
    fill.at(0.2).to(bar_, 0.2, {.x = 157}, linear);
    fill.at(0.3).add(shine(reflection_, 0.2, linear));
    return fill.at(0.4).set(bar_, {.alpha = 0}).add(glow_->getTimeline(0.2));
}

MeterWheel::MeterWheel(const TextureAtlas& atlas) : Scenery(atlas) {
    lights_ = addStrips(*this, wheelStrips, -144, 288);
    wheel = picture("wheel", {0, 0, 280, 280}, Pivot::CENTRE);
    on(wheel->events(), Tap::TYPE, [this] { bubble(Event(CardSelectorViewEvent::SPINDLEX_SELECTED)); });
    dimmed_ = picture("wheel", {0, 0, 280, 280}, Pivot::CENTRE);
    dimmed_->setName("dimmedWheel");
    dimmed_->setTint(0x666666);
    glow_ = effect("glow_meter", {0, 0, 130, 130});

    spinButton = add<Button>();
    spinButton->setName("spinButton");
    spinButton->setTouchable(false);
    on(spinButton->events(), Button::TRIGGERED, [this] { bubble(Event(CardSelectorViewEvent::BUY_SPIN)); });
    const auto face = spinButton->add<Scenery>(atlas);
    // The right half is the left one mirrored; they meet at x 0.
    for (const double side : {-140, 140})
        face->picture("btn_green", {side, -68, -side, 136})->setTouchable(true);
    face->picture("spin_now_txt", {0, -33, 210, 44}, Pivot::CENTRE);
    price_ = face->group();
}

// Also undoes what getTimeline() did to the button's scale and the wheels' rotation. Touch is not
// changed here; SpindlexMeter::showProgression() sets it.
void MeterWheel::setOn(bool isOn) {
    for (const auto& light : lights_) light->setAlpha(isOn);
    dimmed_->setAlpha(!isOn);
    spinButton->setAlpha(!isOn);
    spinButton->setScale(1);
    glow_->setAlpha(0);
    wheel->setRotation(0);
    dimmed_->setRotation(0);
}

void MeterWheel::setSpinPrice(int price, bool isInCoins) {
    price_->removeAll();
    price_->picture(isInCoins ? "coin" : "cash_spin_now", {30, 27, isInCoins ? 54.0 : 60.0, 54},
                    Pivot::CENTRE);
    price_->picture("x_spin_now_txt", {64, 14, 30, 32});
    const auto figures =
        price_->add<DigitsDisplay>(digits(textureAtlas, "spin_price_"), 2, HAlign::Left, price);
    figures->setLetterSpacing(-6);
    figures->place(96, 0, 54);
    // The row begins near x 0, so half its right edge centres it: an edge at 150 gives -75. The
    // width must be read after spacing and size are set.
    price_->setPosition(-(figures->x() + figures->width()) / 2, -13);
}

// Lasts 1.5 seconds, which SpindlexMeter::showProgression() counts on when it starts the looped
// turning; a change here has to be made there too.
Timeline MeterWheel::getTimeline() {
    Timeline full;
    full.call([this] { bubble(Event(CardSelectorViewEvent::METER_FULL)); });
    lightUp(full, lights_, 0, 0.1);
    full.at(0.1).to(spinButton, 0.2, {.scale = {1.12, 0.86}}, linear);
    full.at(0.3).to(spinButton, 0.2, {.scale = {0.14, 1.45}, .alpha = 0}, linear);
    // Both wheels turn together, so the dim one fades out exactly over the lit one.
    full.at(0.3)
        .to(dimmed_, 0.4, {.rotation = 15, .alpha = 0}, linear)
        .to(wheel, 0.4, {.rotation = 15}, linear);
    full.at(0.7).to(wheel, 0.4, {.rotation = 180}, linear);
    full.at(1.1).fromTo(wheel, 0.4, {.rotation = 180}, {.rotation = 360}, linear);
    full.at(0.4).set(glow_, {.size = 130 * 1.86}).to(glow_, 0.1, {.alpha = 1}, linear);
    full.at(0.5).to(glow_, 0.1, {.size = 130 * 0.67}, linear);
    return full.at(0.6).to(glow_, 0.1, {.alpha = 0}, linear);
}

Timeline MeterWheel::getLoopedTimeline() {
    static constexpr struct {
        double start, seconds, angle;
    } turns[] = {{0, 0.7, 360},    {0.7, 0.7, 720},  {1.4, 0.7, 1085}, {2.2, 0.1, 1077},
                 {2.3, 0.1, 1080}, {2.6, 0.1, 1065}, {2.7, 0.1, 1080}};
    Timeline loop;
    double from = 1;
    // Each turn starts at the angle where the one before ended. The third overshoots to 1085,
    // swings back to 1077 and settles on 1080, which is three full turns, so the repeat from 1
    // shows no jump.
    for (const auto& [start, seconds, angle] : turns)
        loop.at(start).fromTo(wheel, seconds, {.rotation = std::exchange(from, angle)}, {.rotation = angle},
                              linear);
    return loop.repeat();
}

} // namespace bingo
