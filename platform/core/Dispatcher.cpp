#include "platform/core/Dispatcher.h"

namespace platform {

std::function<void(const Event&)> Dispatcher::overhear;

Dispatcher::Dispatcher() = default;
Dispatcher::~Dispatcher() = default;

std::shared_ptr<Tie> Dispatcher::add(const EventKind& kind, const Callback& listener, int priority,
                                     const HandlerId& id) {
    return listeners_[kind.id()].add(listener, priority, id);
}

bool Dispatcher::dispatch(const Event& event) const {
    if (overhear) overhear(event);
    const auto known = listeners_.find(event.kind().id());
    if (known == listeners_.end()) return false;
    known->second.deliver(event);
    return true;
}

bool Dispatcher::hasListener(const EventKind& kind) const {
    const auto known = listeners_.find(kind.id());
    return known != listeners_.end() && !known->second.empty();
}

void Dispatcher::remove(const EventKind& kind, const HandlerId& id) {
    if (const auto known = listeners_.find(kind.id()); known != listeners_.end()) known->second.remove(id);
}

} // namespace platform
