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
    entry_ = entry;
    open = entry != nullptr;
}

void Keyboard::leave(const Typist& entry) {
    if (entry_.expired() || isFocused(entry)) focus(nullptr);
}

} // namespace platform
