/*
 * Lets the player type a line above a veil that fills the stage. The layout is made whenever the
 * overlay is added to a stage, since it needs the stage's size. Submitting, a tap on the veil and
 * a closed keyboard all end in close(), but only submitting sends ENTER.
 */
#include "src/app/common/ui/TextInputOverlay.h"

#include "platform/display/Stage.h"
#include "platform/motion/Timeline.h"
#include "src/app/common/ui/Plate.h"

namespace bingo {

using platform::Keyboard;

TextInputOverlay::TextInputOverlay()
    : veil_(add<platform::Quad>(100, 100, 0xFFFFFF)),
      line_(add<platform::Container>()),
      entry_(platform::make<platform::TextInput>(
          100, 100, platform::TextStyle{.size = 40, .color = 0x2A1052, .hAlign = platform::HAlign::Left})) {
    setVisible(false);
    veil_->setAlpha(0);
    on(events(), platform::StageEvent::ADDED, &TextInputOverlay::fit);
    on(entry_->events(), platform::TextInput::SUBMITTED, &TextInputOverlay::enter);
    // The player puts the soft keyboard away, or taps beside the line.
    watch(Keyboard::get().open, [this](bool isOpen) {
        if (!isOpen) close();
    });
    on(veil_->events(), platform::Tap::TYPE, &TextInputOverlay::close);
}

/// The line lies in the upper part of the stage, where no soft keyboard covers it.
void TextInputOverlay::fit() {
    const double width = stage()->width(), height = stage()->height(), size = height / 18;
    veil_->setSize(width, height);
    const platform::Rect line{width / 12, height / 5, width * 5 / 6, size * 2.4};
    // The overlay may be added more than once, so the plates are built anew. entry_ is held by a
    // member and keeps its text.
    line_->removeAll();
    line_->add(plate(line, 0x6A2FC4, size / 2));
    // Three pixels less on each side, and in the radius, leave an even coloured border.
    line_->add(plate({line.x + 3, line.y + 3, line.width - 6, line.height - 6}, 0xFFFFFF, size / 2 - 3));
    line_->add(entry_)->setPlace({line.x + size, line.y, line.width - 2 * size, line.height});
    entry_->setFontSize(size);
}

void TextInputOverlay::open() {
    isOpen_ = true;
    setVisible(true);
    line_->setVisible(true);
    entry_->focus();
    tween(this, veil_, 0.2, {.alpha = overlayAlpha});
}

void TextInputOverlay::close() {
    // Only the first call after open() goes on, so a keyboard that closes because of leave() does
    // no harm.
    if (!std::exchange(isOpen_, false)) return;
    entry_->leave();
    line_->setVisible(false);
    // If it was opened again during the fade, isOpen_ is true and it stays visible.
    tween(this, veil_, 0.2, {.alpha = 0}).then([this] { setVisible(isOpen_); });
}

void TextInputOverlay::enter() {
    close();
    // Sent after close(), so a listener may open the line again at once.
    dispatch(platform::Event(ENTER));
}

} // namespace bingo
