#pragma once

#include "src/shared/app/Collections.h"
#include "src/shared/event/app/AppEvents.h"

namespace bingo {

/// What the player does on the collections screen. All of it is told on the frame.
struct CollectionsViewEvent {
    static constexpr EventType<Event> NEXT_PAGE{"CollectionsViewEvent.NEXT_PAGE"},
        PREVIOUS_PAGE{"CollectionsViewEvent.PREVIOUS_PAGE"},
        CLOSE_CLICKED{"CollectionsViewEvent.CLOSE_CLICKED"};
    /// Carries the suite's name.
    static constexpr DataType<std::string> COLLECT_PRIZE{"CollectionsViewEvent.COLLECT_PRIZE"};
    static constexpr DataType<CollectionItemPtr> BUY_COLLECTION_ITEM{"CollectionsViewEvent.BUY_ITEM"};
};

} // namespace bingo
