/*
 * Draws the phone's dialogs and banners on the stage's overlay, over the game. Both are a Card, a
 * paper on which each piece is placed at bottom and moves it down, until finish() lays the
 * background behind. Sheets queue in sheets_, whose front is the one on show; closing it takes it
 * off, brings up the next and then tells the answer. Banners don't queue: a new one replaces the
 * old, which is held only weakly.
 */
#include "practice/phone/Screen.h"

#include "platform/display/Image.h"
#include "platform/motion/Timeline.h"
#include "platform/text/TextField.h"
#include "platform/touch/Touch.h"

#include <algorithm>
#include <cmath>
#include <ranges>

namespace practice::phone {

using namespace platform;

namespace {

constexpr std::uint32_t PAPER = 0xFAFAFC, INK = 0x1F2328, GREY = 0x646B75, RULE = 0xDDE0E5, ACCENT = 0x1F6F8B;
// In the card's own units, so INNER is 440 - 2 * 24 = 392.
constexpr double WIDTH = 440, MARGIN = 24, INNER = WIDTH - 2 * MARGIN, BANNER_SECONDS = 6;

/// White paper that is written from the top down, in the system's own units.
class Card final : public Container {
public:
    explicit Card(const Stage& stage) {
        // Fits 440 by 400 units into the stage, and takes 0.7 of that on a coarse screen. At 1920
        // by 1080 and 96 dpi it is min(2.7, 4.36) * 0.7 = 1.89. The scale must be set first,
        // because the centring below and the corners in box() use it.
        setScale(std::min(stage.height() / 400, stage.width() / WIDTH) * (stage.dpi() < 240 ? 0.7 : 1));
        setX(std::round((stage.width() - WIDTH * scaleX()) / 2));
    }

    void write(const std::string& text, TextStyle style, double gap, double width = INNER) {
        // An empty text takes no gap either, so the next piece moves up.
        if (text.empty()) return;
        style.hAlign = HAlign::Left;
        const auto field = add<TextField>(width, 0, text, style);
        field->setGrow(TextField::Grow::Height);
        field->setPosition(MARGIN, bottom);
        bottom += field->height() + gap;
    }
    void drawRule() {
        add<Quad>(WIDTH, 1, RULE)->setY(bottom);
        bottom += 16;
    }
    /// Its right edge is given. If there is no room left of that, it begins a new line.
    std::shared_ptr<Container> addButton(const Sheet::Button& button, double right, bool leads) {
        const auto face = add<Container>();
        const auto label = face->add<TextField>(
            INNER, 40, button.label, TextStyle{.size = 15, .color = leads ? PAPER : ACCENT, .bold = true});
        const double width = std::max(label->textWidth() + 40, 104.0);
        label->setWidth(width);
        // At index 0 the face lies behind its label, which had to be added first to be measured.
        face->add(box(width, 40, 20, leads ? ACCENT : 0xE8EDF1), 0);
        face->setName(button.name);
        // Buttons run from right to left. With widths of 104 and gaps of 10 they begin at 312, 198
        // and 84; a fourth would begin at -30, so it goes to the right end of a new line, 50
        // lower: 40 of button and 10 of gap.
        if (right - width < MARGIN) right = WIDTH - MARGIN, bottom += 50;
        face->setPosition(right - width, bottom);
        // The row's own height isn't added to bottom, so that the next button can share it. The
        // caller adds it after the last one.
        return face;
    }
    /// Puts the paper behind what was written.
    void finish() { add(box(WIDTH, bottom, 16, PAPER), 0); }

    double bottom = 18;

private:
    /// With round corners, drawn for the pixels that it gets.
    std::shared_ptr<Container> box(double width, double height, double radius, std::uint32_t rgb) const {
        const int side = static_cast<int>(std::ceil(radius * scaleX()));
        std::vector<std::uint8_t> pixels(4 * side * side, 255);
        for (int i = 0; i < side * side; ++i) {
            // The distance of the pixel's middle from the disc's centre gives a soft edge one
            // pixel wide. With side 20, the pixel in column 13 and row 14 lies 19.81 away, so
            // inside is 0.69 and its alpha 175.
            const double inside = side - std::hypot(i % side + 0.5, i / side + 0.5) + 0.5;
            pixels[4 * i + 3] = static_cast<std::uint8_t>(255 * std::clamp(inside, 0.0, 1.0));
        }
        const Texture quarter(Picture(side, side, pixels));
        const auto box = make<Container>();
        box->add<Quad>(width - 2 * radius, height, 0xFFFFFF)->setX(radius);
        box->add<Quad>(width, height - 2 * radius, 0xFFFFFF)->setY(radius);
        for (const int across : {-1, 1})
            for (const int down : {-1, 1})
                box->add<Image>(quarter)->setPlace({across < 0 ? radius : width - radius,
                                                    down < 0 ? radius : height - radius, across * radius,
                                                    down * radius});
        box->setTint(rgb);
        return box;
    }
};

} // namespace

void Screen::show(Sheet sheet, Answer answer) {
    sheets_.emplace_back(std::move(sheet), std::move(answer));
    // With more than one in the queue, a sheet is already on show, and its closing will bring up
    // this one.
    if (sheets_.size() == 1) showNext();
}

void Screen::showNext() {
    const Sheet& sheet = sheets_.front().first;
    const auto view = stage_.overlay().add<Container>();
    view->add<Quad>(stage_.width(), stage_.height(), 0)->setAlpha(0.55);
    const auto card = view->add<Card>(stage_);
    card->setName("phone_sheet");
    const auto close = [this, view = view.get()](const std::string& button) {
        // Only the first close counts. Without this, a second one would take the next sheet's
        // answer off the queue.
        if (!view->parent()) return;
        view->removeFromParent();
        const Answer answer = std::move(sheets_.front().second);
        sheets_.pop_front();
        // Must come before the answer, which may itself call show(). In an empty queue that shows
        // its sheet at once, and a check made afterwards would show the same sheet twice.
        if (!sheets_.empty()) showNext();
        if (answer) answer(button);
    };

    card->write(sheet.sender, {.size = 14, .color = GREY, .bold = true}, 14);
    if (!sheet.sender.empty()) card->drawRule();
    // Made before the title, whose width is what the figure leaves: a figure 60 wide leaves 392 -
    // 60 - 12 = 320.
    const auto figure =
        card->add<TextField>(INNER, 26, sheet.figure,
                             TextStyle{.size = 21, .color = ACCENT, .bold = true, .hAlign = HAlign::Right});
    figure->setPosition(MARGIN, card->bottom);
    card->write(sheet.title, {.size = 21, .color = INK, .bold = true}, 6, INNER - figure->textWidth() - 12);
    card->write(sheet.text, {.size = 16, .color = INK}, 12);
    card->write(sheet.note, {.size = 14, .color = GREY}, 12);
    card->bottom += 8;
    if (sheet.seconds > 0) {
        card->add<Quad>(INNER, 4, RULE)->setPosition(MARGIN, card->bottom);
        const auto bar = card->add<Quad>(INNER, 4, ACCENT);
        // The bar is made at its full width and squeezed to 0 here, so the tween to a scaleX of 1
        // fills it.
        bar->setPlace({MARGIN, card->bottom, 0, 4});
        tween(view.get(), bar, sheet.seconds, {.scaleX = 1}, linear).then([close] { close("done"); });
        card->bottom += 22;
    }
    double right = WIDTH - MARGIN;
    for (const Sheet::Button& button : sheet.buttons | std::views::reverse) {
        const auto face = card->addButton(button, right, &button == &sheet.buttons.back());
        // The name is copied, because the sheet is off the queue by the time the answer hears it.
        on(face->events(), Tap::TYPE, [close, name = button.name] { close(name); });
        right = face->x() - 10;
    }
    if (!sheet.buttons.empty()) card->bottom += 60;
    card->finish();
    // The height includes the paper only after finish().
    card->setY(std::round((stage_.height() - card->height()) / 2));
}

void Screen::showBanner(const std::string& title, const std::string& text, std::function<void()> onTap) {
    if (const auto old = banner_.lock()) old->removeFromParent();
    const auto card = stage_.overlay().add<Card>(stage_);
    banner_ = card;
    card->setName("phone_banner");
    card->write(title, {.size = 16, .color = INK, .bold = true}, 2);
    card->write(text, {.size = 15, .color = GREY}, 0);
    card->bottom += 18;
    card->finish();
    // Starts just above the upper edge and slides down to 12.
    card->setY(-card->height());
    tween(card.get(), card, 0.25, {.y = 12});
    card->after(BANNER_SECONDS, [card = card.get()] { card->removeFromParent(); });
    on(card->events(), Tap::TYPE, [card = card.get(), onTap] {
        card->removeFromParent();
        if (onTap) onTap();
    });
}

} // namespace practice::phone
