#pragma once

#include "platform/text/TextField.h"
#include "src/app/common/ui/CountDownDisplay.h"
#include "src/gamescene/cardselector/MeterPieces.h"

namespace bingo {

/// The card selector's upper band: eight letters that bingos light, the wheel that they lead to, and words on
/// how far it is.
class SpindlexMeter final : public Scenery {
public:
    static constexpr int FULL = 8;

    SpindlexMeter(const platform::TextureAtlas& atlas, bool isPhone);

    /// A rise is played letter by letter; the first value and a fall show at once. The same value goes on
    /// where pause() stopped.
    void showProgression(int value);
    void pause() { timeline_.pause(); }

    void setSpinPrice(int price, bool isInCoins) { wheel_->setSpinPrice(price, isInCoins); }
    /// The seconds until the letters go out.
    void setRemainingTime(int seconds);

    struct Layout;

private:
    void createBalls();
    void createWheel();
    void createWords();
    std::shared_ptr<platform::TextField> write(Container& to, std::string text) const;

    void rest(int value);
    /// Gives the time at which the last ball is lit.
    double fill(int from, int to);
    void celebrate(double start, double turnFrom);
    platform::Timeline getSpinLabelTimeline(), getLoopedSpinLabelTimeline(), getSpinTextGlowTimeline();

    void setBingosLeft(int bingos);
    void updateCountDownMessage();

    const Layout& layout_;
    platform::Timeline timeline_{this};
    int displayed_ = -1, remainingTime_ = 0;

    std::vector<std::shared_ptr<SpindlexBall>> balls_;
    std::vector<std::shared_ptr<BallGlow>> glows_;
    std::shared_ptr<FxSpindlexBall> fillEffect_;
    std::shared_ptr<MeterWheel> wheel_;
    std::shared_ptr<Scenery> spinLabel_, tapNowArrow_, getBingoMessage_, resetCountDown_;
    Picture spinTextGlow_, spinCircle_, spinGlow_;
    std::shared_ptr<platform::TextField> congratulations_;
    std::shared_ptr<CountDownDisplay> countDown_;
};

} // namespace bingo
