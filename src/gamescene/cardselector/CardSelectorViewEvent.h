#pragma once

#include "src/shared/framework/StateEvent.h"

namespace bingo {

/// So many cards for so many tickets.
struct CardOffer {
    int id, energyCost;
};

/// What the card selector and its pieces tell. It bubbles up to the skin.
struct CardSelectorViewEvent {
    static constexpr EventType<DataEvent<CardOffer>> BUY_CARDS{"CardSelectorViewEvent.BUY_CARDS"};
    static constexpr EventType<Event> BUY_SPIN{"CardSelectorViewEvent.BUY_SPIN"},
        SPINDLEX_SELECTED{"CardSelectorViewEvent.SPINDLEX_SELECTED"},
        UNIT_FILL_UP{"CardSelectorViewEvent.UNIT_FILL_UP"}, METER_FULL{"CardSelectorViewEvent.METER_FULL"};
};

} // namespace bingo
