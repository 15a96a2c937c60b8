/*
 * Ends what an owner has going and puts off freeing it while its handler may still run. The
 * deleter from adopt() hands the owner to Turn::retire(), which ends its ties at once. The owner
 * then waits in its thread's list until the outermost Turn closes, or is freed directly if no turn
 * is open.
 */
#include "platform/core/Owner.h"

#include "platform/core/Census.h"
#include "platform/core/Log.h"

#include <stdexcept>

namespace platform {

namespace {
// Each thread has turns of its own: while a worker decodes, the game frees as ever.
thread_local int depth = 0;
std::vector<std::unique_ptr<Owner>>& retired() {
    thread_local std::vector<std::unique_ptr<Owner>> all;
    return all;
}
} // namespace

Owner::Owner() { ++Census::owners; }

Owner::~Owner() {
    endTies();
    --Census::owners;
}

void Owner::keep(std::shared_ptr<Tie> tie) {
    // Ended ties are swept only at this mark, which then moves to twice what is left: 10 live ties
    // set it to 20.
    if (ties_.size() >= sweepAt_) {
        std::erase_if(ties_, [](const auto& held) { return held->ended(); });
        sweepAt_ = std::max<std::size_t>(8, ties_.size() * 2);
    }
    ties_.push_back(std::move(tie));
}

void Owner::endTies() {
    // Emptied first, so that an end() that comes back to this owner doesn't change the list being
    // walked.
    const auto ties = std::exchange(ties_, {});
    for (const auto& tie : ties) tie->end();
}

void Owner::keepListener(Dispatcher& from, const EventKind& kind, const Callback& listener, int priority,
                         const HandlerId& id) {
    keep(from.add(kind, listener, priority, id));
}

std::shared_ptr<Timer> Owner::keepTimer(double seconds, int times, const Callback& handler) {
    auto timer = Loop::current().timer(seconds, times, handler);
    keep(timer);
    return timer;
}

void Owner::refuseMethodOf(const std::type_info& other) const {
    throw std::logic_error(nameOf(typeid(*this)) + " can't be called by a method of " + nameOf(other));
}

std::shared_ptr<Owner> adopt(Owner* made) {
    return {made, [](Owner* last) { Turn::retire(std::unique_ptr<Owner>(last)); }};
}

Turn::Turn() { ++depth; }

Turn::~Turn() {
    // Freeing an owner may retire others. Depth stays 1 meanwhile, so they land in the emptied
    // list and the next round takes them.
    while (depth == 1 && !retired().empty()) {
        const auto gone = std::exchange(retired(), {});
    }
    --depth;
}

void Turn::retire(std::unique_ptr<Owner> owner) {
    owner->endTies();
    if (depth > 0) retired().push_back(std::move(owner));
}

} // namespace platform
