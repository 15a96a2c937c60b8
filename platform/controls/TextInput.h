#pragma once

#include "platform/display/Container.h"
#include "platform/display/Image.h"
#include "platform/text/Keyboard.h"
#include "platform/text/TextField.h"
#include "platform/touch/Touch.h"

namespace platform {

/// A line that the player writes. A tap gives it the focus, and Enter submits it. Its width and height are
/// those of the box, as of other texts.
class TextInput : public Container, public Typist {
public:
    static constexpr EventType<Event> CHANGED{"changed"}, SUBMITTED{"submitted"};

    TextInput(double width, double height, TextStyle style);
    ~TextInput() override;

    std::string text() const;
    void setText(std::string_view text);
    void setFontSize(double size);
    /// Shown while there is no text.
    void setPrompt(std::string text, std::uint32_t rgb);
    /// What is written beyond so many characters isn't taken.
    void setLongest(std::size_t characters) { longest_ = characters; }

    void focus();
    void leave() { Keyboard::get().leave(*this); }

    void type(std::string_view text) override;
    void press(Key key) override;
    void focused(bool now) override;

    void setWidth(double width) override;
    void setHeight(double height) override;
    Rect naturalBounds() const override { return {0, 0, width_, height_}; }
    DisplayObject* hit(Point point) override { return naturalBounds().contains(point) ? this : nullptr; }

private:
    void tapped(const Tap& tap);
    void replace(std::size_t from, std::size_t count, std::u32string_view by);
    void show();

    double width_, height_;
    std::u32string characters_;
    std::size_t caret_ = 0, longest_ = std::u32string::npos;
    bool allSelected_ = false;

    std::shared_ptr<Quad> selection_;
    std::shared_ptr<TextField> words_, prompt_;
    std::shared_ptr<Quad> line_;
    std::shared_ptr<Timer> blinking_;
};

} // namespace platform
