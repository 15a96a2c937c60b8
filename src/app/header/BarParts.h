#pragma once

#include "platform/controls/Button.h"
#include "platform/motion/Timeline.h"
#include "src/app/common/ui/DigitsDisplay.h"

namespace bingo {

// What the header's bars are made of.

/// The plus at a bar's end. It glows red again and again while the balance is low.
class BuyButton final : public platform::Button {
public:
    explicit BuyButton(const platform::TextureAtlas& atlas);
    void play();
    void stop();

private:
    platform::Timeline pulse_{this};
};

/// The frame of a bar, with a strip that shows a share. If it ends in a buy button, all of it can be pressed.
class CurrencyContainer final : public platform::Container {
public:
    static constexpr platform::EventType<platform::Event> PRESSED{"CurrencyContainer.PRESSED"};
    static constexpr double CAP = 44, HEIGHT = 88;

    CurrencyContainer(const platform::TextureAtlas& atlas, double middleWidth, bool hasButton);

    /// Nothing of nothing is an empty strip.
    void setPercentProgress(double part, double whole);
    void setPulsing(bool isPulsing);

private:
    std::shared_ptr<platform::Image> strip_;
    std::shared_ptr<BuyButton> button_;
    double fullWidth_;
};

/// A bar's picture, which can shine. Its origin is its centre.
class IconContainer final : public platform::Container {
public:
    IconContainer(const platform::TextureAtlas& atlas, const std::string& icon);
    void play() { shine_.play(); }

private:
    platform::Timeline shine_{this};
};

/// The time until tickets come: +00:29:59.
class TimerContainer final : public platform::Container {
public:
    explicit TimerContainer(const platform::TextureAtlas& atlas);
    void setTimeInSeconds(int seconds);

private:
    std::array<std::shared_ptr<DigitsDisplay>, 3> fields_;
};

} // namespace bingo
