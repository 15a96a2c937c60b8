/*
 * Lays out the header's bars and brings them up to date from an InventoryVO. New figures are
 * compared with those the digits hold, and an icon shines only on a difference, so the same
 * inventory can be handed in again and again. The strips of tickets and level are set at every
 * call. A frame exists only for a middle width above 0, so code that also serves the bare level
 * tests for it.
 */
#include "src/app/header/Bars.h"

#include "src/app/common/ui/Effects.h"

namespace bingo {

using namespace platform;

namespace {
constexpr double MIDDLE_Y = CurrencyContainer::HEIGHT / 2;
/// Figures of 36, and their rim.
constexpr double DIGIT_HEIGHT = 48, DIGIT_SPACING = -9;
/// The countdown comes out from behind the frame.
constexpr double TIMER_CLOSED = 34, TIMER_OPEN = 80;
constexpr int LAST_LEVEL_SHOWN = 99;
} // namespace

void BaseBar::build(const std::string& picture, double x, double middleWidth, bool hasButton) {
    // The origin lies a little above, where a large icon begins.
    setPivotY(middleWidth > 0 ? -16 : -8);
    if (middleWidth > 0) {
        frame = add<CurrencyContainer>(atlas, middleWidth, hasButton);
        frame->setX(x);
    }
    icon = add<IconContainer>(atlas, picture);
    icon->setPosition(x + 8, MIDDLE_Y);
}

void BaseBar::animateFirstInventory() {
    burst(*this, atlas, {frame ? frame->bounds(this).center().x : icon->x(), MIDDLE_Y});
}

// kind is kept by reference and must outlive the bar, as its getter and limit are read at later
// updates.
BalanceBar::BalanceBar(const TextureAtlas& atlas, const Kind& kind) : BaseBar(atlas), kind(kind) {
    setName(std::string(kind.name));
    // The frame's middle ends 6 beyond the number. For a number that ends at 250 and a middle of
    // 180, the frame begins at 250 + 6 - 180 - 44 = 32.
    build(std::string(kind.icon), kind.right + 6 - kind.middleWidth - CurrencyContainer::CAP,
          kind.middleWidth, true);
    on(frame->events(), CurrencyContainer::PRESSED, [this] { dispatch(Event(this->kind.pressed)); });
    figures = add<Container>();
    figures->setPosition(kind.right, MIDDLE_Y);
    figures->setTouchable(false);
    count = addNumber();
}

std::shared_ptr<DigitsDisplay> BalanceBar::addNumber() {
    const auto number = figures->add<DigitsDisplay>(digits(atlas, "number_"), 10, HAlign::Right);
    number->setLetterSpacing(DIGIT_SPACING);
    number->place(0, -DIGIT_HEIGHT / 2, DIGIT_HEIGHT);
    return number;
}

void BalanceBar::fitFigures() {
    const double room = kind.middleWidth - 20;
    // count->x() is 0, or negative beside a cap, so taking it away adds what stands to the right
    // of the count. With a middle of 180 the room is 160: figures of 200 shrink to 0.8, those of
    // 120 keep their size.
    figures->setScale(std::min(1.0, room / (count->width() + count->gaps() - count->x())));
}

void BalanceBar::updateInventory(const InventoryVO& inventory, bool welcomeFill) {
    // An equal value leaves pulse and shine alone; else a call without news would start them
    // afresh.
    if (const int value = kind.value(inventory); value != count->value()) {
        // The limit itself counts as low: at 5, a balance of 5 pulses and 6 doesn't.
        frame->setPulsing(value <= kind.low && !welcomeFill);
        count->setValue(value);
        fitFigures();
        icon->play();
    }
    if (welcomeFill) animateFirstInventory();
}

// The timer goes in at index 0, beneath the frame. Slash and cap join the figures, and so shrink
// together with the count.
EnergyBar::EnergyBar(const TextureAtlas& atlas, const Kind& kind)
    : BalanceBar(atlas, kind),
      slash_(figures->add<Image>(atlas["white_slash"])),
      cap_(addNumber()),
      timer_(add(make<TimerContainer>(atlas), 0)) {
    slash_->alignPivot(1, 0.5);
    setCap(0);
    timer_->setPosition(frame->x() + 50, TIMER_CLOSED);
}

void EnergyBar::setCap(int cap) {
    cap_->setValue(cap);
    // The cap ends at the origin and the rest follows to the left. If the cap takes 50 and the
    // slash is 20 wide, the slash ends at -50 and the count at -50 + 4 - 20 = -66.
    slash_->setX(-cap_->width() - cap_->gaps());
    count->setX(slash_->x() + 4 - slash_->width());
    fitFigures();
}

void EnergyBar::updateInventory(const InventoryVO& inventory, bool welcomeFill) {
    // The cap goes first, so that the base class fits a new count at its final place.
    if (inventory.maxEnergy != cap_->value()) {
        setCap(inventory.maxEnergy);
        icon->play();
    }
    frame->setPercentProgress(inventory.energy, inventory.maxEnergy);
    BalanceBar::updateInventory(inventory, welcomeFill);
}

void EnergyBar::setRemainingTime(int seconds) {
    timer_->setTimeInSeconds(std::max(seconds, 0));
    if (std::exchange(isTimerOpen_, seconds > 0) != isTimerOpen_)
        tween(this, timer_, 0.2, {.y = isTimerOpen_ ? TIMER_OPEN : TIMER_CLOSED}, linear);
}

LevelBar::LevelBar(const TextureAtlas& atlas, bool hasFrame) : BaseBar(atlas) {
    setName("LevelBar");
    build("icon_star", 50, hasFrame ? 220 : 0, false);
    level_ = add<DigitsDisplay>(digits(atlas, "xp_"), 2, HAlign::Center);
    level_->setLetterSpacing(DIGIT_SPACING);
    maximum_ = add<Container>();
    addEffect(*maximum_, atlas["max_level_star"], {icon->x(), MIDDLE_Y})->setAlpha(1);
    if (frame) addEffect(*maximum_, atlas["max_level_label"], {frame->x() + 180, MIDDLE_Y})->setAlpha(1);
    showLevel(0);
}

void LevelBar::showLevel(int level) {
    // A single figure is drawn larger. Taking off half the height below keeps both sizes centred
    // on the same line.
    const double height = level < 10 ? 58 : 48;
    level_->setValue(level);
    level_->place(icon->x() - level_->gaps() / 2, MIDDLE_Y + 4 - height / 2, height);
    level_->setVisible(level <= LAST_LEVEL_SHOWN);
    maximum_->setVisible(level > LAST_LEVEL_SHOWN);
}

void LevelBar::updateInventory(const InventoryVO& inventory, bool welcomeFill) {
    const int level = inventory.currentLevelId;
    const auto threshold = [](const LevelPtr& record) { return record ? record->experience : 0.0; };
    // The strip starts anew at each level: between 400 and 1000, an experience of 550 fills 150 of
    // 600, a quarter. A missing record counts as 0.
    const double from = threshold(inventory.currentLevelVO), to = threshold(inventory.nextLevelVO);
    if (frame && level > LAST_LEVEL_SHOWN)
        frame->setPercentProgress(1, 1);
    else if (frame)
        frame->setPercentProgress(inventory.experience - from, to - from);

    // The strip is set by now, since experience also grows within a level. Unlike a balance, an
    // unchanged level gets no burst even at a welcome.
    if (level == level_->value()) return;
    showLevel(level);
    if (level <= LAST_LEVEL_SHOWN) icon->play();
    if (welcomeFill) animateFirstInventory();
}

} // namespace bingo
