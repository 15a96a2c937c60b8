/*
 * Lays three bars over one another under a line of text, and lowers the count with a one-second
 * timer. tick() sets off the warning and the end, which share one timeline for the glow, so
 * finish() kills the warning's pulse before it adds its own steps.
 */
#include "src/gamescene/endofroundoffers/RemainingTime.h"

#include "src/app/common/assets/AssetEnum.h"

namespace bingo {

using namespace platform;

namespace {
// 10 gives "00:10" and 7 gives "00:07".
std::string timeText(int seconds) {
    return std::string("TIME REMAINING 00:") + (seconds < 10 ? "0" : "") + std::to_string(seconds);
}
} // namespace

RemainingTime::RemainingTime(const TextureAtlas& atlas) {
    orange_ = add<Image>(atlas["orange_Barre"]);
    red_ = add<Image>(atlas["red_Barre"]);
    glow_ = add<Image>(atlas["red_glow_Barre"]);
    for (const auto& bar : {orange_, red_, glow_}) bar->setSize(1800, 215);
    red_->setAlpha(0), glow_->setAlpha(0);
    time_ = addLine(timeText(seconds_));
    setTouchable(false);
}

void RemainingTime::play() {
    // A timer that already runs is kept, or the count would fall twice a second. At zero none is
    // started.
    if (!timer_ && seconds_ > 0) timer_ = every(1, &RemainingTime::tick);
}

void RemainingTime::pause() {
    if (timer_) std::exchange(timer_, nullptr)->end();
}

void RemainingTime::tick() {
    time_->setText(timeText(--seconds_));
    if (seconds_ == 5) startWarning();
    if (seconds_ == 0) finish();
}

void RemainingTime::startWarning() {
    tween(this, orange_, 0.2, {.alpha = 0}).to(red_, 0.2, {.alpha = 1});
    pulse_.to(glow_, 0.3, {.alpha = 1}).alternate().delay(0.2).play();
}

void RemainingTime::finish() {
    // Without this the next tick would count below zero.
    pause();
    const auto over = addLine("- SALE OVER -");
    over->setAlpha(0);
    pulse_.kill().to(glow_, 0.3, {.alpha = 1}).to(time_, 0.4, {.x = by(-240), .alpha = 0}, backOut);
    // The line rests at 9, so it slides in from -431.
    pulse_.at(0.3).fromTo(over, 0.4, {.x = over->x() - 440}, {.x = over->x(), .alpha = 1}, backOut).play();
    dispatch(Event(EndOfRoundOffersViewEvent::TIMER_COMPLETE));
}

std::shared_ptr<TextField> RemainingTime::addLine(std::string text) {
    const auto line = add<TextField>(
        1800, 110, std::move(text), TextStyle{.font = AssetEnum::FONT_GOTHAM, .size = 80, .color = 0xFFFFFF});
    line->setPosition(9, 53);
    line->setOutline(6, 0x5A0D1E);
    return line;
}

} // namespace bingo
