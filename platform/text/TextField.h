#pragma once

#include "platform/display/Mesh.h"
#include "platform/text/TextLayout.h"

namespace platform {

/// A text in a box: `add<TextField>(193, 33, "PLAYER", TextStyle{.font = "gotham-black", .size = 29})`. Its
/// width and height are those of the box, and writing them sets the text anew instead of stretching it.
class TextField : public DisplayObject {
public:
    /// The sides of the box that follow the text.
    enum class Grow { None, Width, Height, Both };

    explicit TextField(double width, double height, std::string text = {}, TextStyle style = {});

    const std::string& text() const { return text_; }
    void setText(std::string text);
    const TextStyle& style() const { return style_; }
    void setFontSize(double size);
    void setColor(std::uint32_t rgb);
    void setAlign(HAlign across, VAlign down);
    void setGrow(Grow grow);

    /// A copy below the text, and a line around it. A distance of 0, 0 or a width of 0 has none.
    void setShadow(Point distance, std::uint32_t rgb = 0);
    void setOutline(double width, std::uint32_t rgb = 0);

    /// Where the letters stand in the box, and what they cover.
    const TextLayout& layout() const;
    double textWidth() const { return layout().bounds.width; }
    double textHeight() const { return layout().bounds.height; }

    void setWidth(double width) override;
    void setHeight(double height) override;
    Rect naturalBounds() const override;
    void draw(Painter& painter) const override;

private:
    struct Copy {
        Point distance;
        std::uint32_t rgb;
    };
    void set();
    bool grows(Grow side) const { return grow_ == side || grow_ == Grow::Both; }
    void placeLetters(const Matrix& onStage) const;

    double width_, height_;
    std::string text_;
    TextStyle style_;
    Grow grow_ = Grow::None;
    Copy shadow_{}, outline_{};

    mutable bool isSet_ = false, isPlaced_ = false;
    mutable TextLayout layout_;
    mutable Mesh letters_;
    /// Where on the stage the letters were made for, and where they were last drawn.
    mutable Matrix madeFor_, last_;
};

} // namespace platform
