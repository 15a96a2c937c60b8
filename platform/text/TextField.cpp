/*
 * Shows a text in a box and does the work as late as it can. Two flags tell what is still valid:
 * isSet_ for the layout, isPlaced_ for the mesh of letters. Setters only drop the flags they
 * affect; layout() sets the text anew when somebody asks, and draw() makes the mesh anew when
 * needed. The mesh is in the field's own coordinates, but its letters are made for the pixels of
 * the stage.
 */
#include "platform/text/TextField.h"

#include "platform/text/Utf8.h"

#include <cmath>
#include <numbers>
#include <utility>

namespace platform {

TextField::TextField(double width, double height, std::string text, TextStyle style)
    : width_(width), height_(height), text_(std::move(text)), style_(std::move(style)) {}

void TextField::set() {
    // A new layout moves the letters, so the mesh can't stay valid without it.
    isSet_ = isPlaced_ = false;
    changed();
}

void TextField::setText(std::string text) {
    if (text == text_) return;
    text_ = std::move(text);
    set();
}

void TextField::setFontSize(double size) {
    style_.size = size;
    set();
}

void TextField::setColor(std::uint32_t rgb) {
    style_.color = rgb;
    // Colour doesn't move a letter, so the layout stays.
    isPlaced_ = false;
    changed();
}

void TextField::setAlign(HAlign across, VAlign down) {
    style_.hAlign = across;
    style_.vAlign = down;
    set();
}

void TextField::setGrow(Grow grow) {
    grow_ = grow;
    set();
}

void TextField::setShadow(Point distance, std::uint32_t rgb) {
    shadow_ = {distance, rgb};
    isPlaced_ = false;
    changed();
}

void TextField::setOutline(double width, std::uint32_t rgb) {
    // The width goes into both coordinates, though only x is read.
    outline_ = {{width, width}, rgb};
    isPlaced_ = false;
    changed();
}

void TextField::setWidth(double width) {
    width_ = boxSize(width, scaleX());
    set();
}

void TextField::setHeight(double height) {
    height_ = boxSize(height, scaleY());
    set();
}

const TextLayout& TextField::layout() const {
    if (!std::exchange(isSet_, true))
        layout_ = TextLayout(fromUtf8(text_), style_, grows(Grow::Width) ? TextLayout::OPEN : width_,
                             grows(Grow::Height) ? TextLayout::OPEN : height_);
    return layout_;
}

Rect TextField::naturalBounds() const {
    return {0, 0, grows(Grow::Width) ? textWidth() : width_, grows(Grow::Height) ? textHeight() : height_};
}

void TextField::draw(Painter& painter) const {
    // Letters are made for the size and place that the text rests at. While it moves they are only carried
    // along, unless its size changes much.
    const Matrix now = toStage();
    // The root of the ratio of areas is a ratio of lengths: growing from scale 1 to 1.5 gives 2.25
    // and so 1.5, which is beyond 1.2 and makes the letters anew.
    const double change = std::sqrt(std::abs(now.determinant() / madeFor_.determinant()));
    // Two draws in a row with the same matrix count as rest.
    if (!isPlaced_ || (now != madeFor_ && now == last_) || change > 1.2 || change < 0.6) placeLetters(now);
    // Rest shows only at a further draw, so changed() is called until the letters are made for the
    // present matrix.
    if (now != madeFor_) changed();
    last_ = now;
    letters_.draw(painter);
}

void TextField::placeLetters(const Matrix& onStage) const {
    isPlaced_ = true;
    madeFor_ = onStage;
    letters_.clear();
    // The lengths of the two axes on the stage are the pixels per unit, whichever way the field is
    // turned.
    const double across = std::hypot(onStage.a, onStage.b), down = std::hypot(onStage.c, onStage.d);
    if (across == 0 || down == 0 || layout().size <= 0) return;
    // Letters can be aligned to whole pixels only if the field is neither turned, slanted nor
    // mirrored. Otherwise the origin stays 0 and the field's place plays no part.
    const bool upright = onStage.a > 0 && onStage.d > 0 && onStage.b == 0 && onStage.c == 0;
    const Point origin = upright ? Point{onStage.tx, onStage.ty} : Point{};

    const auto copy = [&](Point distance, std::uint32_t rgb) {
        for (const auto& letter : layout().letters) {
            if (letter.character <= U' ') continue;
            const double x = origin.x + (letter.pen.x + distance.x) * across;
            double y = origin.y + (letter.pen.y + distance.y) * down;
            if (upright) y = std::round(y);
            // Rounding to quarters leaves four shifts for a letter, not endlessly many. An x of
            // 10.6 becomes 10.5, which is pixel 10 and shift 0.5; 10.9 becomes pixel 11 and shift
            // 0.
            const double quarters = std::round(x * 4) / 4, whole = std::floor(quarters);
            const auto [texture, place] = letter.font->glyph(
                letter.character, {layout_.size * across, layout_.size * down}, quarters - whole);
            if (texture)
                letters_.add(texture,
                             {(whole + place.x - origin.x) / across, (y + place.y - origin.y) / down,
                              place.width / across, place.height / down},
                             rgb);
        }
    };
    const auto outlined = [&](Point distance, std::uint32_t rgb) {
        // The line is made of eight copies, 45 degrees apart. At width 2 the second is moved by
        // about 1.41 both ways.
        if (outline_.distance.x > 0)
            for (int turn = 0; turn < 8; ++turn) {
                const double angle = turn * std::numbers::pi / 4;
                copy({distance.x + outline_.distance.x * std::cos(angle),
                      distance.y + outline_.distance.y * std::sin(angle)},
                     rgb);
            }
    };
    // From back to front: the shadow with an outline of its own, the text's outline, and the text
    // last.
    if (shadow_.distance != Point{}) {
        outlined(shadow_.distance, shadow_.rgb);
        copy(shadow_.distance, shadow_.rgb);
    }
    outlined({}, outline_.rgb);
    copy({}, style_.color);
}

} // namespace platform
