#include "platform/controls/TextInput.h"

#include "platform/text/Utf8.h"

#include <algorithm>

namespace platform {

TextInput::TextInput(double width, double height, TextStyle style) : width_(width), height_(height) {
    style.wrap = false;
    selection_ = add<Quad>(1, 1, style.color);
    selection_->setAlpha(0.25);
    prompt_ = add<TextField>(width, height, "", style);
    words_ = add<TextField>(width, height, "", style);
    words_->setGrow(TextField::Grow::Width);
    line_ = add<Quad>(1, 1, style.color);
    line_->setVisible(false);
    on(events(), Tap::TYPE, &TextInput::tapped);
    show();
}

TextInput::~TextInput() { leave(); }

std::string TextInput::text() const { return toUtf8(characters_); }

void TextInput::setText(std::string_view text) { replace(0, characters_.size(), fromUtf8(text)); }

void TextInput::setFontSize(double size) {
    prompt_->setFontSize(size);
    words_->setFontSize(size);
    show();
}

void TextInput::setWidth(double width) {
    width_ = boxSize(width, scaleX());
    prompt_->setWidth(width_);
    show();
}

void TextInput::setHeight(double height) {
    height_ = boxSize(height, scaleY());
    prompt_->setHeight(height_);
    words_->setHeight(height_);
    show();
}

void TextInput::setPrompt(std::string text, std::uint32_t rgb) {
    prompt_->setText(std::move(text));
    prompt_->setColor(rgb);
}

void TextInput::focus() { Keyboard::get().focus(std::shared_ptr<Typist>(shared_from_this(), this)); }

void TextInput::focused(bool now) {
    if (blinking_) blinking_->stop();
    if (now) blinking_ = every(0.5, [this] { line_->setVisible(!line_->visible()); });
    line_->setVisible(now);
    allSelected_ = false;
    show();
}

void TextInput::replace(std::size_t from, std::size_t count, std::u32string_view by) {
    std::u32string clean(by);
    std::erase_if(clean, [](char32_t character) { return character < U' '; });
    const std::size_t others = characters_.size() - count;
    clean.resize(std::min(clean.size(), longest_ - std::min(longest_, others)));
    characters_.replace(from, count, clean);
    caret_ = from + clean.size();
    allSelected_ = false;
    show();
}

void TextInput::type(std::string_view text) {
    if (allSelected_)
        replace(0, characters_.size(), fromUtf8(text));
    else
        replace(caret_, 0, fromUtf8(text));
    dispatch(Event(CHANGED));
}

void TextInput::press(Key key) {
    const std::size_t size = characters_.size();
    if (key == Key::Enter) return dispatch(Event(SUBMITTED));
    if (key == Key::Backspace || key == Key::Delete) {
        const std::size_t from = key == Key::Delete ? caret_ : caret_ - 1;
        if (allSelected_)
            replace(0, size, {});
        else if (from < size)
            replace(from, 1, {});
        else
            return;
        return dispatch(Event(CHANGED));
    }
    allSelected_ = key == Key::SelectAll && size > 0;
    if (key == Key::Home) caret_ = 0;
    if (key == Key::End || key == Key::SelectAll) caret_ = size;
    const Key back = words_->layout().letters.back().runsLeft() ? Key::Right : Key::Left;
    if (key == back && caret_ > 0) --caret_;
    if ((key == Key::Left || key == Key::Right) && key != back && caret_ < size) ++caret_;
    show();
}

void TextInput::tapped(const Tap& tap) {
    focus();
    const double x = words_->fromStage(tap.place).x;
    const auto distance = [&](std::size_t caret) { return std::abs(words_->layout().caret(caret) - x); };
    caret_ = 0;
    for (std::size_t caret = 1; caret <= characters_.size(); ++caret)
        if (distance(caret) < distance(caret_)) caret_ = caret;
    allSelected_ = false;
    show();
}

void TextInput::show() {
    setClip(naturalBounds());
    words_->setText(text());
    prompt_->setVisible(characters_.empty());

    const TextLayout& layout = words_->layout();
    const double caret = layout.caret(caret_), thick = std::max(2.0, layout.size / 16);
    const double room = width_ - thick - layout.bounds.width;
    const HAlign align = words_->style().hAlign;
    // A text that is longer than the field moves just so far that the caret is seen.
    const double x = room >= 0 ? room
                                     * (align == HAlign::Left     ? 0
                                        : align == HAlign::Center ? 0.5
                                                                  : 1)
                               : std::clamp(words_->x(), std::max(room, -caret), width_ - thick - caret);
    words_->setX(x);
    const Rect line{x, layout.bounds.y, 0, layout.bounds.height};
    line_->setPlace({x + caret, line.y, thick, line.height});
    selection_->setPlace({x, line.y, allSelected_ ? layout.bounds.width : 0.0, line.height});
    selection_->setVisible(allSelected_);
}

} // namespace platform
