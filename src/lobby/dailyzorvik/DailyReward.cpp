/*
 * Fills two shared timelines piece by piece: the create methods add pictures and put their
 * entrance on show_ and their exit on hide_, at absolute times. initialize() is meant to run once,
 * as a second call would add the pictures and motions again. The button just reports its tap; a
 * listener has to call playHideAnimation(), whose end is reported in turn. The special variant
 * replaces two of the steps through virtual calls.
 */
#include "src/lobby/dailyzorvik/DailyReward.h"

namespace bingo {

using namespace platform;

namespace {
constexpr double MIDDLE = 916, CARDS_Y = 640, CARD_WIDTH = 440, CARD_HEIGHT = 350;
constexpr Point CHIP{MIDDLE - CARD_WIDTH / 2, CARDS_Y};
constexpr Part MESSAGE[] = {{"text_return_a", {296, 352, 610, 72}, Part::TRANSPARENT},
                            {"text_return_b", {926, 352, 610, 72}, Part::TRANSPARENT}};
} // namespace

void ClassicDailyReward::initialize() {
    createInfoText();
    createLogo();
    createButton();
    createCards();
    createChip();
    // The last exits end at 0.2 + 0.3 = 0.5, so they are finished when the event goes out at 0.6.
    hide_.at(0.6).call([this] { dispatch(Event(ANIMATION_COMPLETE)); });
    show_.play();
}

void ClassicDailyReward::playHideAnimation() {
    // The button appears at 2.4, before show_ is over, so the exit may be asked for early. Jumping
    // to the end first lets it begin with the pictures in their final places.
    show_.stop(show_.length());
    hide_.play();
}

void ClassicDailyReward::createInfoText() {
    const Targets line{addPart(MESSAGE[0]), addPart(MESSAGE[1])};
    show_.at(2.6).to(line, 0.2, {.alpha = 1}, linear);
    hide_.at(0.2).to(line, 0.3, {.y = by(-60), .alpha = 0}, linear);
}

void ClassicDailyReward::createLogo() {
    const auto logo = addPart({"zorvik_logo", {MIDDLE, 212, 20, 252}, Pivot::CENTRE});
    const auto daily = addPart({"daily", {MIDDLE, 110, 380, 110}, Pivot::CENTRE, Part::TRANSPARENT});
    // clang-format off
    show_.at(0).to(logo, 0.26, {.width = 1020}, linear)
         .at(0.26).to(logo, 0.1, {.width = 840}, linear)
         .at(0.36).to(logo, 0.1, {.width = 930}, linear)
         .at(0.46).to(logo, 0.1, {.width = 900}, linear)
         .at(0.4).to(daily, 0.1, {.y = 50, .alpha = 1}, linear)
         .at(0.5).to(daily, 0.1, {.y = 74});
    // clang-format on
    hide_.at(0).to({logo, daily}, 0.3, {.y = by(-80), .alpha = 0}, linear);
}

void ClassicDailyReward::createButton() {
    const auto button = add<Button>(textureAtlas["dropDailyChip_btn"]);
    Part("dropDailyChip_btn", {MIDDLE, 940, 76, 17}, Pivot::CENTRE, Part::TRANSPARENT).place(*button);
    on(button->events(), Button::TRIGGERED, [this] { dispatch(Event(BUTTON_SELECTED)); });
    // clang-format off
    show_.at(2.4).set(button, {.alpha = 1}).to(button, 0.1, {.scale = 1.1}, linear)
         .at(2.5).to(button, 0.1, {.scale = 0.95})
         .at(2.6).to(button, 0.1, {.scale = 1});
    // clang-format on
    hide_.at(0.2).to(button, 0.2, {.alpha = 0}, linear);
}

void ClassicDailyReward::createCards() {
    const auto addCard = [this](double facing, std::string_view inside) {
        const auto card = add<Figure>(textureAtlas);
        card->addPart({"door_gradient", {0, 0, facing * CARD_WIDTH, CARD_HEIGHT}, Pivot::CENTRE});
        // The negative width mirrors the frame alone, not this inside, which leaves a border of 22
        // all around.
        card->addPart({inside, {0, 0, CARD_WIDTH - 44, CARD_HEIGHT - 44}, Pivot::CENTRE});
        card->setPosition(MIDDLE, CARDS_Y);
        return card;
    };
    const auto blue = addCard(1, "blue_gradient"), free = addCard(-1, "blank");
    // std::exchange hands out the old y and moves it on, so the words stand at -92, 0 and 92.
    for (double y = -92; const char* word : {"text_free", "text_daily", "text_chip"})
        free->addPart({word, {0, std::exchange(y, y + 92), 340, 96}, Pivot::CENTRE});
    // Both cards start at the same x, blue unseen behind free, which unfolds from a flat line. At
    // 1.7 they part by half a width each, to 696 and 1136, and so meet edge to edge at 916.
    blue->setAlpha(0);
    free->setScaleY(0);
    free->setY(CARDS_Y + 140);
    // clang-format off
    show_.at(0.8).to(free, 0.2, {.y = CARDS_Y - 30, .scaleY = 1}, linear)
         .at(1.0).to(free, 0.1, {.y = CARDS_Y}, linear)
         .at(1.7).to(free, 0.3, {.x = MIDDLE + CARD_WIDTH / 2}, linear)
                 .to(blue, 0.3, {.x = CHIP.x, .alpha = 1}, linear);
    hide_.at(0).to(free, 0.2, {.x = MIDDLE}, linear).to(blue, 0.2, {.x = MIDDLE})
         .at(0.2).to({free, blue}, 0.2, {.alpha = 0}, linear);
    // clang-format on
}

void ClassicDailyReward::createChip() {
    // The chip lands at 2.1, just after its card has arrived at 2.0, then hops by 36. On the way
    // out it slides to the middle as that card does.
    const auto chip = addPart({"chip", {CHIP.x, CHIP.y - 260, 250, 250}, Pivot::CENTRE, Part::TRANSPARENT});
    // clang-format off
    show_.at(1.8).to(chip, 0.3, {.y = CHIP.y, .alpha = 1})
         .at(2.1).to(chip, 0.1, {.y = CHIP.y - 36})
         .at(2.2).to(chip, 0.1, {.y = CHIP.y});
    // clang-format on
    hide_.at(0).to(chip, 0.2, {.x = MIDDLE, .alpha = 0});
}

void SpecialDailyReward::createInfoText() {
    // Shadow and ribbon start with no width. The ribbon is fully spread at 0.1 + 0.5 = 0.6, just
    // when the message begins to fade in.
    const auto shadow = addPart({"shadow_ribbon", {MIDDLE, 404, 0, 120}, Pivot::CENTRE, Part::TRANSPARENT});
    const auto ribbon = addPart({"ribbon_01", {MIDDLE, 388, 0, 112}, Pivot::CENTRE, Part::TRANSPARENT});
    const auto first = addPart(MESSAGE[0]), second = addPart(MESSAGE[1]);
    // clang-format off
    show_.at(0.1).set({shadow, ribbon}, {.alpha = 1})
                 .to(shadow, 0.52, {.width = 2 * MIDDLE}, cubicIn)
                 .to(ribbon, 0.5, {.width = 2 * MIDDLE}, cubicIn)
         .at(0.6).to({first, second}, 0.2, {.alpha = 1}, linear);
    // clang-format on
    hide_.at(0.2).to({shadow, ribbon, first, second}, 0.3, {.y = by(-60), .alpha = 0}, linear);
}

void SpecialDailyReward::createChip() {
    // The rays are added before the base method adds the chip, which keeps them behind it. They
    // turn on a timeline of their own, because the repeat has to go on after show_ has ended.
    const auto rays = addFourParts({"rays", {CHIP.x, CHIP.y, 520, 520}, Part::TRANSPARENT});
    turning_.to(rays, 1.7, {.rotation = 180}, linear).repeat();
    show_.at(2.2).to(rays, 0.1, {.alpha = 1}, linear).call([this] { turning_.play(); });
    hide_.at(0).to(rays, 0.2, {.alpha = 0}, linear);
    ClassicDailyReward::createChip();
}

} // namespace bingo
