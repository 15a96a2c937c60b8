/*
 * Draws a whole number from ten digit textures. The setters store their value and call arrange(),
 * which works out the text, the shrinking and the bounds; draw() only reads these. A setter that
 * left arrange() out would leave the old picture standing.
 */
#include "src/app/common/ui/DigitsDisplay.h"

#include "platform/display/Painter.h"

#include <algorithm>

namespace bingo {

using platform::HAlign;
using platform::Texture;

namespace {
/// What isn't a digit, as the sign of a number below 0, looks like a zero.
std::size_t digit(char letter) { return letter < '0' ? 0 : static_cast<std::size_t>(letter - '0'); }
} // namespace

Digits digits(const platform::TextureAtlas& atlas, const std::string& before, const std::string& after) {
    Digits all;
    for (std::size_t i = 0; i < all.size(); ++i) all[i] = atlas[before + std::to_string(i) + after];
    return all;
}

DigitsDisplay::DigitsDisplay(Digits textures, std::size_t places, HAlign align, std::int64_t value)
    : textures_(std::move(textures)),
      places_(places),
      align_(align),
      value_(value),
      height_(textures_[0].height()) {
    setTouchable(false);
    arrange();
}

void DigitsDisplay::setValue(std::int64_t value) {
    value_ = value;
    arrange();
}

void DigitsDisplay::setLetterSpacing(double spacing) {
    spacing_ = spacing;
    arrange();
}

// The text has at least one character, so the subtraction can't go below 0.
double DigitsDisplay::gaps() const { return spacing_ * scale_ * static_cast<double>(text_.size() - 1); }

void DigitsDisplay::setFillDigits(bool fill) {
    fill_ = fill;
    arrange();
}

void DigitsDisplay::setHeight(double height) {
    height_ = boxSize(height, scaleY());
    arrange();
}

void DigitsDisplay::setWidth(double width) {
    // The width follows from the height, so the digits keep their proportions: at 200 x 40, a
    // width of 100 asks for a height of 20. An empty box is left alone, as it would mean a
    // division by 0.
    if (bounds_.width > 0) setHeight(height() * width / this->width());
}

// Without a name of its own it goes by its text. That view is valid only until arrange() writes
// the text again.
std::string_view DigitsDisplay::name() const {
    const std::string_view own = DisplayObject::name();
    return own.empty() ? text_ : own;
}

double DigitsDisplay::widthOf(const Texture& digit) const {
    // A texture of 30 x 60 at a height of 40 is 20 wide.
    return digit.height() > 0 ? digit.width() * height_ / digit.height() : 0;
}

void DigitsDisplay::arrange() {
    text_ = std::to_string(value_);
    // 7 in three places becomes "007"; a longer number is never cut.
    if (fill_ && text_.size() < places_) text_.insert(0, places_ - text_.size(), '0');

    double width = 0, widest = 0;
    for (const char letter : text_) width += widthOf(textures_[digit(letter)]);
    for (const Texture& texture : textures_) widest = std::max(widest, widthOf(texture));
    const double room = widest * static_cast<double>(places_);
    // Only a number with too many digits is shrunk, and only if it is wider than its places would
    // be with the widest digit. With three places of 20 the room is 60: five digits of 20 get the
    // scale 0.6, five of 10 stay as they are.
    scale_ = text_.size() > places_ && width > room ? room / width : 1;

    width *= scale_;
    bounds_ = {align_ == HAlign::Left ? 0 : align_ == HAlign::Right ? -width : -width / 2, 0, width, height_};
    changed();
}

void DigitsDisplay::draw(platform::Painter& painter) const {
    double x = bounds_.x;
    // The bounds leave the letter spacing out, so a right-aligned number starts earlier by its
    // gaps to end at 0.
    if (align_ == HAlign::Right) x -= gaps();
    for (const char letter : text_) {
        const Texture& texture = textures_[digit(letter)];
        const double width = widthOf(texture) * scale_;
        // Shrunken digits stay in the middle of the height: at 40 and a scale of 0.6 they are 24
        // high and start at 8.
        painter.draw(texture, platform::Rect{x, height_ * (1 - scale_) / 2, width, height_ * scale_});
        x += width + spacing_ * scale_;
    }
}

} // namespace bingo
