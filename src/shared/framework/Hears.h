#pragma once

namespace bingo {

/// Who hears an event before the others, or after them. Without a word, who was added first hears it first.
///
///     on(InventoryEvent::UPDATED, &Refill::countDown, Hears::EARLY);
struct Hears {
    /// Makes known who the event is about, or in whose name the next requests are signed.
    static constexpr int FIRST = 2;
    /// Brings up to date what others read on the same event, or ends what they are about to begin anew.
    static constexpr int EARLY = 1;
    /// Reads what the others have made of the event.
    static constexpr int LATE = -1;
};

} // namespace bingo
