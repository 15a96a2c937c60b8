#pragma once

#include "platform/display/Container.h"
#include "platform/text/TextField.h"

namespace bingo {

/// The time left as hh:mm:ss, red when less than an hour is left: `add<CountDownDisplay>(37, "gotham-black",
/// 49)`. All digits are equally wide, so that nothing moves but what changes.
class CountDownDisplay final : public platform::Container {
public:
    /// The two digits of a pair stand closer together by the overlap.
    CountDownDisplay(double digitWidth, std::string font, double fontSize, double overlap = 4,
                     bool warns = true, std::uint32_t color = 0xFFFFFF, std::uint32_t warnColor = 0xFF0000);

    void setTime(int seconds);

private:
    void build(const std::string& text);

    const double digitWidth_, overlap_;
    const platform::TextStyle style_;
    const std::uint32_t color_, warnColor_;
    std::vector<std::shared_ptr<platform::TextField>> fields_;
};

} // namespace bingo
