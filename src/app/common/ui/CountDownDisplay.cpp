/*
 * Shows a time with one text field for each character. setTime() normally changes only the letters
 * in the fields, and build() lays them out anew when their number changes.
 */
#include "src/app/common/ui/CountDownDisplay.h"

namespace bingo {

using platform::TextField;

CountDownDisplay::CountDownDisplay(double digitWidth, std::string font, double fontSize, double overlap,
                                   bool warns, std::uint32_t color, std::uint32_t warnColor)
    : digitWidth_(digitWidth),
      overlap_(overlap),
      style_{.font = std::move(font), .size = fontSize, .color = 0xFFFFFF, .wrap = false},
      color_(color),
      warnColor_(warns ? warnColor : color) {
    setTime(0);
    // setTime(0) has just set the warning colour; this puts the normal one back until a time is
    // given.
    setTint(color);
}

void CountDownDisplay::setTime(int seconds) {
    seconds = std::max(0, seconds);
    std::string text;
    // 3725 seconds become "01:02:05". Hours aren't cut at two digits: 360000 seconds give
    // "100:00:00", one character more, and so a new layout.
    for (const int part : {seconds / 3600, seconds / 60 % 60, seconds % 60})
        text += (text.empty() ? "" : ":") + std::string(part < 10 ? "0" : "") + std::to_string(part);
    if (text.size() != fields_.size()) build(text);
    for (std::size_t i = 0; i < text.size(); ++i) fields_[i]->setText({text[i]});
    setTint(seconds < 3600 ? warnColor_ : color_);
}

void CountDownDisplay::build(const std::string& text) {
    removeAll();
    fields_.clear();
    double x = 0;
    bool afterDigit = false;
    for (const char letter : text) {
        const bool isDigit = letter != ':';
        const auto field = add<TextField>(isDigit ? digitWidth_ : 0, 0, std::string{letter}, style_);
        // A digit keeps its fixed width, while a colon starts at 0 and grows to its own. This must
        // come before the width is read below.
        field->setGrow(isDigit ? TextField::Grow::Height : TextField::Grow::Both);
        field->setShadow({0, style_.size / 24});
        // With digits 37 wide and an overlap of 4, the second digit stands at 33 and the colon
        // after it at 70.
        field->setX(x - (isDigit && afterDigit ? overlap_ : 0));
        x = field->x() + field->width();
        afterDigit = isDigit;
        fields_.push_back(field);
    }
}

} // namespace bingo
