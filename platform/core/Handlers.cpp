/*
 * Keeps handlers in shared slots sorted by priority, and lets them add or end handlers while they
 * are being told. Adding gives out the slot as a tie; ending it, directly or by its id, marks it
 * as over. A telling counts itself in on its list, and while that count is above zero marked slots
 * are skipped but stay in place.
 */
#include "platform/core/Handlers.h"

#include "platform/core/Event.h"

namespace platform {

Callback::Callback() = default;
Callback::~Callback() = default;
Callback::Callback(const Callback&) = default;
Callback& Callback::operator=(const Callback&) = default;
// The deleter goes along with the pointer, as a void pointer doesn't know how to delete the
// handler.
Callback::Callback(void* handler, Run run, void (*destroy)(void*)) : handler_(handler, destroy), run_(run) {}

struct Callbacks::Slot final : Tie {
    Callback handler;
    int priority = 0;
    HandlerId id;
    std::weak_ptr<List> list;
    bool over = false;

    bool ended() const override { return over; }
    void end() override;
};

struct Callbacks::List {
    std::vector<std::shared_ptr<Slot>> slots;
    int telling = 0;
    bool hasEnded = false;

    // Erasing would upset a loop over the slots, so hasEnded stays set until no telling is left.
    void sweep() {
        if (telling == 0 && std::exchange(hasEnded, false))
            std::erase_if(slots, [](const auto& slot) { return slot->over; });
    }
};

void Callbacks::Slot::end() {
    if (std::exchange(over, true)) return;
    if (const auto held = list.lock()) held->hasEnded = true, held->sweep();
}

std::shared_ptr<Tie> Callbacks::add(const Callback& handler, int priority, const HandlerId& id) {
    // Ids without an object can all be equal, so they are not looked up. For a known id, the new
    // handler and priority are dropped.
    if (const auto known = id.object ? find(id) : nullptr) return known;
    if (!list_) list_ = std::make_shared<List>();
    // The running loop keeps the old list, and the new handler goes into a copy. The slots are
    // shared, so one that ends is skipped in both.
    if (list_->telling) {
        list_ = std::make_shared<List>(List{.slots = list_->slots, .hasEnded = list_->hasEnded});
        for (const auto& moved : list_->slots) moved->list = list_;
    }
    auto slot = std::make_shared<Slot>();
    slot->handler = handler;
    slot->priority = priority;
    slot->id = id;
    slot->list = list_;
    list_->sweep();
    auto& slots = list_->slots;
    // Equal priorities keep the order of adding: into 5, 3, 0 another 3 goes before the 0.
    slots.insert(std::ranges::find_if(slots, [&](const auto& other) { return other->priority < priority; }),
                 slot);
    return slot;
}

void Callbacks::remove(const HandlerId& id) {
    if (const auto slot = find(id)) slot->end();
}

template <class Call> void Callbacks::each(Call call) const {
    if (!list_) return;
    const Turn turn;
    // Holds the list while a handler may replace list_, and counts down even when a handler
    // throws.
    const struct Telling {
        std::shared_ptr<List> list;
        ~Telling() { --list->telling, list->sweep(); }
    } telling{list_};
    ++list_->telling;
    for (const auto& slot : telling.list->slots)
        if (!slot->over) call(slot->handler);
}

void Callbacks::tell(const void* first, const void* second) const {
    each([&](const Callback& handler) { handler(first, second); });
}

void Callbacks::deliver(const Event& event) const {
    each([&](const Callback& handler) {
        if (!event.stopped()) handler(&event);
    });
}

bool Callbacks::empty() const {
    return !list_ || std::ranges::all_of(list_->slots, [](const auto& slot) { return slot->over; });
}

std::shared_ptr<Callbacks::Slot> Callbacks::find(const HandlerId& id) const {
    if (!list_) return nullptr;
    const auto& slots = list_->slots;
    const auto slot = std::ranges::find_if(slots, [&](auto& held) { return !held->over && held->id == id; });
    return slot == slots.end() ? nullptr : *slot;
}

} // namespace platform
