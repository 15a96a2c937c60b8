/*
 * Passes typed text and keys to the entry in focus, held weakly, so that one that is gone counts
 * as none.
 */
#include "platform/text/Keyboard.h"

namespace platform {

Keyboard& Keyboard::get() {
    static Keyboard keyboard;
    return keyboard;
}

bool Keyboard::type(std::string_view text) {
    const auto entry = entry_.lock();
    if (entry) entry->type(text);
    return entry != nullptr;
}

bool Keyboard::press(Key key) {
    const auto entry = entry_.lock();
    if (entry) entry->press(key);
    return entry != nullptr;
}

void Keyboard::focus(const std::shared_ptr<Typist>& entry) {
    const auto before = entry_.lock();
    entry_ = entry;
    if (before != entry) {
        if (before) before->focused(false);
        if (entry) entry->focused(true);
    }
    // Set for the same entry too, which brings back a soft keyboard that was put away.
    open = !entry_.expired();
}

void Keyboard::leave(const Typist& entry) {
    // An entry can't be locked any more while it is destroyed, so an expired one leaves as well.
    if (entry_.expired() || entry_.lock().get() == &entry) focus(nullptr);
}

} // namespace platform
