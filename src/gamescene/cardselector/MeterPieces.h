#pragma once

#include "platform/controls/Button.h"
#include "src/app/common/ui/DigitsDisplay.h"
#include "src/gamescene/rooms/common/Scenery.h"

namespace bingo {

// The pieces of the meter that leads to the prize wheel. Each motion is written anew when it is asked for, as
// a part for the meter's timeline.

/// A ring that closes in on a ball, and a glow that answers it.
class BallGlow final : public Scenery {
public:
    explicit BallGlow(const platform::TextureAtlas& atlas);
    void reset();
    /// The ring goes out so many seconds after it came.
    platform::Timeline getTimeline(double ringLasts);

private:
    Picture circle_, glow_;
};

/// One letter of the meter, 194 x 180 with the connector on its right.
class SpindlexBall final : public Scenery {
public:
    static constexpr platform::Point CENTRE{90, 90};

    SpindlexBall(const platform::TextureAtlas& atlas, char letter);
    void setOn(bool isOn);
    /// Lights up.
    platform::Timeline getTimeline();

    Picture connector;

private:
    std::vector<Picture> quarters_;
    Clip redCap_;
    Picture goldLetter_;
};

/// The light that runs into a ball.
class FxSpindlexBall final : public Scenery {
public:
    FxSpindlexBall(const platform::TextureAtlas& atlas, platform::Point ballCentre);
    void reset();
    platform::Timeline getTimeline();

private:
    Picture bar_;
    Clip reflection_;
    std::shared_ptr<BallGlow> glow_;
};

/// The small wheel at the meter's end, around its origin: dim behind a price, or lit and waiting for a tap.
class MeterWheel final : public Scenery {
public:
    explicit MeterWheel(const platform::TextureAtlas& atlas);
    void setOn(bool isOn);
    void setSpinPrice(int price, bool isInCoins);
    /// Comes on.
    platform::Timeline getTimeline();
    /// Turns for ever.
    platform::Timeline getLoopedTimeline();

    Picture wheel;
    std::shared_ptr<platform::Button> spinButton;

private:
    std::vector<Picture> lights_;
    Picture dimmed_, glow_;
    std::shared_ptr<Scenery> price_;
};

} // namespace bingo
