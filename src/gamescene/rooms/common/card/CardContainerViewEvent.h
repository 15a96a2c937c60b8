#pragma once

#include "src/shared/engine/CardModel.h"
#include "src/shared/framework/StateEvent.h"

namespace bingo {

/// What cells, cards and their container tell. It bubbles up to the container.
struct CardContainerViewEvent {
    using OfCell = EventType<DataEvent<CardItemPtr>>;
    static constexpr OfCell CELL_DAUB{"CELL_DAUB"}, CELL_UNDAUB{"CELL_UNDAUB"};
    /// The daub is both shown and confirmed. Once for each cell, and never for the free one.
    static constexpr OfCell CELL_DAUB_VALIDATED{"CELL_DAUB_VALIDATED"};
    /// Carries the card's id.
    static constexpr EventType<DataEvent<int>> CALL_BINGO{"CALL_BINGO"};
    static constexpr EventType<Event> ARROW_CLICKED{"ARROW_CLICKED"}, START_SHOW_CARD{"START_SHOW_CARD"};
};

} // namespace bingo
