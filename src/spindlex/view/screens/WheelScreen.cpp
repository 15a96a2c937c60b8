/*
 * The common part of the flat screens over the wheel: a backdrop, content laid out in design units
 * and scaled to the stage, and buttons that answer one press at a time. A screen fades in and
 * calls onShown(), which switches the buttons on; a press switches all of them off and tells the
 * owner. hide() fades the screen out and reports it, and the owner then removes it.
 */
#include "src/spindlex/view/screens/WheelScreen.h"

#include "platform/display/Patterns.h"
#include "src/spindlex/events/SpindlexEvents.h"
#include "src/spindlex/view/Sheets.h"

namespace bingo {

using namespace platform;

WheelScreen::WheelScreen(TextureAtlas atlas, const Rect& stage, Point design, double share)
    : atlas(std::move(atlas)),
      screenResultRect{0, 0.025 * stage.height, stage.width, 0.95 * stage.height},
      backdrop(add<Quad>(stage.width, stage.height, 0)) {
    content->setPivot(design.x / 2, design.y / 2);
    content->setPosition(screenResultRect.center().x, screenResultRect.center().y);
    // For a design of 1370 by 756, a share of 0.65 and a stage of 1000 by 600, the ratios are 650
    // / 1370 = 0.47 and 570 / 756 = 0.75. The smaller one is taken, so the content fits both ways.
    content->setScale(
        std::min(share * screenResultRect.width / design.x, screenResultRect.height / design.y));
}

void WheelScreen::hide() {
    // Told only after the fade, since the owner takes the screen away on this event.
    tween(this, 0.3, {.alpha = 0}).then([this] { dispatch(Event(SpindlexScreenViewEvent::VIEW_HIDDEN)); });
}

void WheelScreen::activeButtons(bool active) {
    for (const auto& button : buttons_) button->setTouchable(active);
}

void WheelScreen::onShown() {
    activeButtons(true);
    dispatch(Event(SpindlexScreenViewEvent::VIEW_SHOWN));
}

std::shared_ptr<Image> WheelScreen::addPicture(std::string_view name, const Rect& box) {
    return addFitted(*content, atlas[name], box);
}

std::shared_ptr<Button> WheelScreen::addButton(const char* name, const char* face, const Rect& place,
                                               const EventType<Event>& pressed) {
    const auto button = buttons_.emplace_back(content->add<Button>());
    button->setName(name);
    button->add(mirrored(atlas[face]))->setSize(place.width, place.height);
    // Pivot and position move by the same amount, so the button still fills its place: at x 496
    // and width 408 the pivot is 102 and the position 598.
    button->setPivot(place.width / 4, place.height / 2);
    button->setPosition(place.x + place.width / 4, place.center().y);
    button->setTouchable(false);
    // The button is held by reference, so that its own listener does not keep it alive.
    on(button->events(), Button::TRIGGERED, [this, pressed, &button = *button] {
        if (!button.touchable()) return; // another finger was quicker
        activeButtons(false);
        dispatch(Event(pressed));
    });
    return button;
}

WheelSpinErrorScreen::WheelSpinErrorScreen(const TextureAtlas& atlas, const Rect& stage)
    : WheelScreen(atlas, stage, {1370, 756}, 0.65) {
    backdrop->setAlpha(0.8);
    // A negative width draws a piece mirrored, to the left of its x. The loop mirrors each piece
    // downwards too: the interior ends at 29 + 349 = 378, and its copy runs from 727 up to that
    // same 378.
    static constexpr std::pair<const char*, Rect> UPPER_HALF[] = {{"interior_frame", {26, 29, 1316, 349}},
                                                                  {"straight_frame", {58, 0, 1254, 29}},
                                                                  {"rounded_frame", {0, 0, 58, 378}},
                                                                  {"rounded_frame", {1370, 0, -58, 378}}};
    for (const auto& [picture, place] : UPPER_HALF) {
        content->add<Image>(atlas[picture])->setPlace(place);
        content->add<Image>(atlas[picture])->setPlace({place.x, 756 - place.y, place.width, -place.height});
    }
    addPicture("oops_txt", {425, 90, 520, 230});
    addPicture("needOneRotation", {85, 348, 1200, 136});
    const auto button = addButton("tryAgain", "orange_btn", {496, 528, 408, 140},
                                  SpindlexScreenViewEvent::TRY_AGAIN_SELECTED);
    // This box is in the button's own units: 39 + 330 / 2 = 204 is half of its width of 408.
    addFitted(*button, atlas["try_again_txt"], {39, 32, 330, 66});

    setAlpha(0);
    tween(this, 0.3, {.alpha = 1}).then([this] { onShown(); });
}

} // namespace bingo
