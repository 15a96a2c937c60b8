/*
 * Builds the pieces from which the header's bars are put together: the pulsing button, the frame
 * with its strip, the shining icon and the countdown. CurrencyContainer owns the button and steers
 * its pulse through setPulsing; it also turns the start of a touch into PRESSED for the bar that
 * holds it. The two glowing pieces set up their timeline once, in the constructor, and play runs
 * it. TimerContainer splits plain seconds over its three fields.
 */
#include "src/app/header/BarParts.h"

#include "src/app/common/ui/Effects.h"

namespace bingo {

using namespace platform;

BuyButton::BuyButton(const TextureAtlas& atlas) : Button(atlas["slot_right"], atlas["slot_right"]) {
    const auto glow = addEffect(*this, atlas["btn_empty_glow"], {48, 44}),
               light = addEffect(*this, atlas["btn_empty"], {48, 44});
    pulse_.to({glow, light}, 0.5, {.alpha = 1}).then().to({glow, light}, 0.5, {.alpha = 0}).repeat(0, 0.5);
}

void BuyButton::play() {
    // Goes through stop, so that a call while the pulse runs begins it anew.
    stop();
    pulse_.play();
}

void BuyButton::stop() { pulse_.stop(0); }

// The strip can grow from 30 inside the left cap to 19 under the button, or to 30 inside the right
// cap. A middle of 180 with a button gives 30 + 180 + 19 = 229.
CurrencyContainer::CurrencyContainer(const TextureAtlas& atlas, double middleWidth, bool hasButton)
    : fullWidth_(30 + middleWidth + (hasButton ? 19 : 30)) {
    const double end = CAP + middleWidth;
    add<Image>(atlas["slot_background"])->setPlace({CAP - 30, 12, fullWidth_, 64});
    strip_ = add<Image>(atlas["slot_progressBar"]);
    strip_->setPlace({CAP - 30, 12, 0, 64});
    // It runs on beneath the round corners of the button.
    add<Image>(atlas["slot_middle"])->setPlace({CAP, 0, middleWidth + (hasButton ? 30 : 0), HEIGHT});
    add<Image>(atlas["slot_left"])->setPlace({0, 0, CAP, HEIGHT});
    if (!hasButton) {
        // A negative width mirrors the left cap: it is placed at its outer edge and reaches back
        // to end.
        add<Image>(atlas["slot_left"])->setPlace({end + CAP, 0, -CAP, HEIGHT});
        return;
    }
    button_ = add<BuyButton>(atlas);
    button_->setX(end);
    on(events(), Touch::TYPE, [this](const Touch& touch) {
        if (touch.phase == Touch::Began) dispatch(Event(PRESSED));
    });
}

void CurrencyContainer::setPercentProgress(double part, double whole) {
    // The test for 0 comes first, because 0 / 0 isn't a number and clamp would let it through. At
    // a full width of 229, 5 of 20 gives 57.25, and 30 of 20 stops at 229.
    strip_->setWidth(fullWidth_ * (part == 0 ? 0 : std::clamp(part / whole, 0.0, 1.0)));
}

// button_ is null in a frame built without a button, so such a frame must not be told to pulse.
void CurrencyContainer::setPulsing(bool isPulsing) { isPulsing ? button_->play() : button_->stop(); }

IconContainer::IconContainer(const TextureAtlas& atlas, const std::string& icon) {
    setTouchable(false);
    add<Image>(atlas[icon])->alignPivot(0.5, 0.5);
    const auto glow = addEffect(*this, atlas[icon + "_glow"]),
               spark = addEffect(*this, atlas["effect_circle"]),
               particles = addEffect(*this, atlas["effect_mini_particles"]);
    // clang-format off
    shine_.at(0).fromTo(glow, 0.25, {.alpha = 0}, {.alpha = 1})
                .set(spark, {.alpha = 1}).fromTo(spark, 0.1, {.size = 92}, {.size = {92, 20}})
                .set(particles, {.alpha = 1}).fromTo(particles, 0.25, {.size = 8}, {.size = 136})
          .at(0.1).to(spark, 0.15, {.size = {20, 92}})
          .at(0.25).to(glow, 0.25, {.alpha = 0}).to(spark, 0.15, {.size = 20}).to(particles, 0.2, {.size = 8})
          .at(0.4).to(spark, 0.1, {.size = {92, 20}})
          .at(0.5).set({spark, particles}, {.alpha = 0});
    // clang-format on
}

TimerContainer::TimerContainer(const TextureAtlas& atlas) {
    setName("refillTimer");
    add<Image>(atlas["slot_time_counter"]);
    add<Image>(atlas["timer_plus"])->setPosition(8, 16);
    // The fields stand at 54, 110 and 166, the dots at 77 and 133.
    for (double x = 54; auto& field : fields_) {
        if (&field != &fields_.front()) add<Image>(atlas["timer_dots"])->setPosition(x - 33, 16);
        field = add<DigitsDisplay>(digits(atlas, "timer_"), 2, HAlign::Center);
        field->setFillDigits(true);
        field->setLetterSpacing(-3);
        field->place(x, 13, 26);
        x += 56;
    }
}

void TimerContainer::setTimeInSeconds(int seconds) {
    // Hours aren't wrapped: 3725 gives 1, 2 and 5.
    fields_[0]->setValue(seconds / 3600);
    fields_[1]->setValue(seconds / 60 % 60);
    fields_[2]->setValue(seconds % 60);
}

} // namespace bingo
