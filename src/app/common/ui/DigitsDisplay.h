#pragma once

#include "platform/display/DisplayObject.h"
#include "platform/display/TextureAtlas.h"
#include "platform/text/TextLayout.h"

#include <array>

namespace bingo {

/// The pictures of the digits 0 to 9: `digits(atlas, "nbr_")`, or `digits(atlas, "nb_", "_Gold")`.
using Digits = std::array<platform::Texture, 10>;
Digits digits(const platform::TextureAtlas& atlas, const std::string& before, const std::string& after = {});

/// A whole number drawn with pictures: `add<DigitsDisplay>(digits(atlas, "nbr_"), 4, HAlign::Right, price)`.
/// It stands left of its position, right of it or around it. Its height is that of the digits, which keep
/// their proportions. A number with more digits than places is drawn smaller, as wide as so many places are.
/// The spacing of its letters doesn't count in its width, and it takes no touches.
class DigitsDisplay final : public platform::DisplayObject {
public:
    explicit DigitsDisplay(Digits textures, std::size_t places,
                           platform::HAlign align = platform::HAlign::Left, std::int64_t value = 0);

    std::int64_t value() const { return value_; }
    void setValue(std::int64_t value);
    void setLetterSpacing(double spacing);
    /// What the spacing adds to its width as it is drawn: less than nothing if the digits overlap.
    double gaps() const;
    /// Shows zeros in the places that the number leaves free.
    void setFillDigits(bool fill);

    /// Position and height at once.
    void place(double x, double y, double height) {
        setPosition(x, y);
        setHeight(height);
    }
    void setWidth(double width) override;
    void setHeight(double height) override;
    /// Without a name of its own it answers to its number.
    std::string_view name() const override;
    platform::Rect naturalBounds() const override { return bounds_; }
    void draw(platform::Painter& painter) const override;

private:
    void arrange();
    double widthOf(const platform::Texture& digit) const;

    const Digits textures_;
    const std::size_t places_;
    platform::HAlign align_;
    std::int64_t value_;
    double height_, spacing_ = 0;
    bool fill_ = false;

    std::string text_;
    platform::Rect bounds_;
    /// How much smaller than the height the digits are.
    double scale_ = 1;
};

} // namespace bingo
