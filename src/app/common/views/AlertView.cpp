/*
 * Builds an alert in one go: a shade as large as the stage, then a panel with title, message and a
 * row of buttons. The panel is laid out in its own units and scaled as a whole to suit the stage.
 * Pressing a button only reports its index through the callback; the view doesn't remove itself.
 */
#include "src/app/common/views/AlertView.h"

#include "platform/controls/Button.h"
#include "platform/motion/Timeline.h"
#include "platform/text/TextField.h"

#include <algorithm>

namespace bingo {

using namespace platform;

namespace {
// In the units of the panel's picture.
constexpr Rect panelPlace{0, 0, 960, 560}, titlePlace{60, 38, 840, 80}, messagePlace{80, 126, 800, 240};
constexpr Rect labelPlace{36, 12, 288, 84};
constexpr double buttonWidth = 360, buttonHeight = 120, buttonTop = 382, rowWidth = 840, gap = 24;
constexpr std::uint32_t white = 0xFFFFFF, cream = 0xFFF3D6, night = 0x2A1052, gold = 0xFFD45E,
                        brown = 0x4A1004, darkGreen = 0x14500C;

/// Of several buttons, only one that plainly goes on is green.
constexpr std::string_view onwards[] = {"Try again", "Update Now"};

// The texts of the panel and its buttons are made here, so they share font, shadow and shrinking.
// Only the message wraps.
std::shared_ptr<TextField> write(Container& to, const Rect& place, const std::string& text, double size,
                                 std::uint32_t color, bool wrap = false) {
    const auto field = to.add<TextField>(place.width, place.height, text,
                                         TextStyle{.font = "gotham-black",
                                                   .size = size,
                                                   .color = color,
                                                   .bold = true,
                                                   .wrap = wrap,
                                                   .shrink = true});
    field->setPosition(place.x, place.y);
    field->setShadow({0, 3}, night);
    return field;
}
} // namespace

AlertView::AlertView(const Alert& alert, const TextureAtlas& art, double width, double height,
                     Answered answered) {
    setName("alert");
    const auto shade = add<Quad>(width, height, 0);
    tween(shade.get(), 0.2, {.alpha = 0.6});
    shade->setAlpha(0);

    const auto panel = add<Container>();
    panel->add<Image>(art["alert_panel"])->setPlace(panelPlace);
    write(*panel, titlePlace, alert.title, 60, gold)->setOutline(4, brown);
    write(*panel, messagePlace, alert.message, 38, cream, true);

    // An alert without buttons still gets one, which answers 0.
    const auto labels = alert.buttons.empty() ? std::vector<std::string>{"OK"} : alert.buttons;
    const double count = static_cast<double>(labels.size());
    // Buttons shrink only when the row would be too wide. Two fit at full size; three get (840 -
    // 48) / 1080 = 0.73, so each is 264 wide and the step is 288.
    const double scale = std::min(1.0, (rowWidth - gap * (count - 1)) / (count * buttonWidth));
    const double step = buttonWidth * scale + gap;
    for (std::size_t i = 0; i < labels.size(); ++i) {
        const bool leads = labels.size() == 1 || std::ranges::count(onwards, labels[i]) > 0;
        const auto button = panel->add<Button>(art[leads ? "alert_button" : "alert_choice"]);
        button->setName(std::to_string(i));
        // Half a gap is added because the steps count one gap more than lies between the buttons.
        // Two buttons start at 108 and 492 and end at 852, which is even around the centre at 480.
        // The term in y keeps smaller buttons on the same middle line.
        button->setPlace({panelPlace.center().x + (static_cast<double>(i) - count / 2) * step + gap / 2,
                          buttonTop + buttonHeight * (1 - scale) / 2, buttonWidth * scale,
                          buttonHeight * scale});
        write(*button, labelPlace, labels[i], 46, white)->setOutline(3, leads ? darkGreen : night);
        // The callback is copied, as the press comes long after the constructor's parameter is
        // gone.
        on(button->events(), Button::TRIGGERED, [answered, i] { answered(static_cast<int>(i)); });
    }

    // The tighter of the two limits wins: on 1920 by 1080 the width allows 1.28 and the height
    // 1.54, so the panel takes 1.28.
    const double full = std::min(0.64 * width / panelPlace.width, 0.8 * height / panelPlace.height);
    // The pivot in the panel's middle keeps it centred while it grows from 70 percent to its full
    // scale.
    panel->setPivot(panelPlace.center().x, panelPlace.center().y);
    panel->setPosition(width / 2, height / 2);
    panel->setScale(full * 0.7);
    tween(panel.get(), 0.25, {.scale = full}, backOut);
}

} // namespace bingo
