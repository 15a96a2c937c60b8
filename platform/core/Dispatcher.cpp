#include "platform/core/Dispatcher.h"

namespace platform {

bool Dispatcher::dispatch(const Event& event) const {
    if (overhear) overhear(event);
    const auto signal = signals_.find(event.kind().id());
    if (signal == signals_.end()) return false;
    signal->second.tellWhile([&] { return !event.stopped(); }, event);
    return true;
}

bool Dispatcher::hasListener(const EventKind& kind) const {
    const auto signal = signals_.find(kind.id());
    return signal != signals_.end() && !signal->second.empty();
}

void Dispatcher::remove(const EventKind& kind, const HandlerId& id) {
    if (const auto signal = signals_.find(kind.id()); signal != signals_.end()) signal->second.remove(id);
}

} // namespace platform
