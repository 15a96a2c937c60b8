/*
 * Keeps handlers in order and tells them, even while they add, end or tell again. add() puts a
 * Slot in a shared List and returns it as a Tie; tell() walks that List under a Turn and a Telling
 * count. While the count is above zero no slot leaves the List: end() only marks it as over, and
 * add() goes on with a copy. Marked ones are swept when the count is back at zero.
 */
#pragma once

#include "platform/core/Tie.h"

#include <algorithm>
#include <array>
#include <cstring>
#include <functional>
#include <utility>
#include <vector>

namespace platform {

/// Tells two handlers apart: an object and its method. Lambdas have none and are never the same.
struct HandlerId {
    const void* object = nullptr;
    std::array<char, 16> method{};
    bool operator==(const HandlerId&) const = default;
};

template <class C, class F> HandlerId handlerId(const C* object, F C::*method) {
    HandlerId id{object};
    static_assert(sizeof method <= sizeof id.method);
    // Bytes past the method pointer stay zero, so ids of equal pointers are equal over the whole
    // array.
    std::memcpy(id.method.data(), &method, sizeof method);
    return id;
}

/// A method with its object, as a function.
template <class C, class F> auto bound(C* self, F C::*method) {
    return [ self, method ]<class... Args>(
        const Args&... args) requires std::is_invocable_v<F C::*, C*, const Args&...> {
        std::invoke(method, self, args...);
    };
}

/// Calls a handler with as many of the leading arguments as it takes.
template <class F, class... Args> void callFitting(F& handler, const Args&... args) {
    if constexpr (std::is_invocable_v<F&, const Args&...>) {
        std::invoke(handler, args...);
    } else {
        static_assert(sizeof...(Args) > 0, "this handler takes something else than it would be told");
        // Drops the last argument and tries again: told (new, old), a handler that takes one value
        // gets the new one, and one that takes none is called without.
        [&]<std::size_t... I>(std::index_sequence<I...>) {
            [[maybe_unused]] const auto all = std::tie(args...);
            callFitting(handler, std::get<I>(all)...);
        }
        (std::make_index_sequence<sizeof...(Args) - 1>());
    }
}

/// A list of handlers, told in order of priority (higher first), then of adding. A handler added while they
/// are told waits for the next time; one removed meanwhile is not called any more. The same method counts
/// once.
template <class... Args> class Signal {
public:
    using Handler = std::function<void(const Args&...)>;

    std::shared_ptr<Tie> add(Handler handler, int priority = 0, HandlerId id = {}) {
        // A handler already known keeps its place and priority, and the new one is dropped. Ended
        // ones don't count, so it can be added again later.
        if (const auto known = id.object ? find(id) : nullptr) return known;
        if (!list_) list_ = std::make_shared<List>();
        // A running tell() holds the old list and goes on with it, so the insertion below can't
        // upset its loop.
        if (list_->telling) list_ = std::make_shared<List>(List{list_->slots});
        auto slot = std::make_shared<Slot>();
        slot->handler = std::move(handler);
        slot->priority = priority;
        slot->id = id;
        slot->list = list_;
        auto& slots = list_->slots;
        // Slots taken over from a copied list still point to the old one, so their end() only
        // marks them here.
        std::erase_if(slots, [](const auto& held) { return held->over; });
        // Goes before the first of lower priority: with 5, 0 and 0 held, another 5 becomes the
        // second and another 0 the last.
        slots.insert(std::find_if(slots.begin(), slots.end(),
                                  [&](const auto& other) { return other->priority < priority; }),
                     slot);
        return slot;
    }

    void remove(const HandlerId& id) {
        if (const auto slot = find(id)) slot->end();
    }

    void tell(const Args&... args) const {
        tellWhile([] { return true; }, args...);
    }

    template <class Condition> void tellWhile(Condition goOn, const Args&... args) const {
        if (!list_) return;
        // Made first, so it closes last: owners that a handler lets go are not freed before the
        // walk is over. The copied pointer below keeps the list alive even if the signal itself
        // goes.
        const Turn turn;
        const auto list = list_;
        const Telling telling(*list);
        for (const auto& slot : list->slots) {
            if (!goOn()) return;
            if (!slot->over) slot->handler(args...);
        }
    }

    bool empty() const {
        return !list_ || std::all_of(list_->slots.begin(), list_->slots.end(), [](auto& slot) {
            return slot->over;
        });
    }

private:
    struct Slot;
    struct List {
        std::vector<std::shared_ptr<Slot>> slots;
        int telling = 0;
    };
    struct Slot : Tie {
        Handler handler;
        int priority = 0;
        HandlerId id;
        std::weak_ptr<List> list;
        bool over = false;

        bool ended() const override { return over; }
        void end() override {
            if (std::exchange(over, true)) return;
            if (const auto held = list.lock(); held && !held->telling)
                std::erase_if(held->slots, [&](const auto& slot) { return slot.get() == this; });
        }
    };
    struct Telling {
        explicit Telling(List& list) : list(list) { ++list.telling; }
        ~Telling() {
            if (--list.telling == 0) std::erase_if(list.slots, [](const auto& slot) { return slot->over; });
        }
        List& list;
    };

    std::shared_ptr<Slot> find(const HandlerId& id) const {
        if (!list_) return nullptr;
        const auto& slots = list_->slots;
        const auto slot = std::find_if(slots.begin(), slots.end(),
                                       [&](const auto& held) { return !held->over && held->id == id; });
        return slot == slots.end() ? nullptr : *slot;
    }

    std::shared_ptr<List> list_;
};

} // namespace platform
