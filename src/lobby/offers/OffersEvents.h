/*
 * Names the events that load and clear the offers plugin, which its Plugin entry refers to, and
 * the one on which its mediator shows the popup.
 */
#pragma once

#include "src/shared/framework/StateEvent.h"

namespace bingo {

struct OffersPluginEvent {
    static constexpr EventType<Event> INIT_OFFERS{"OffersPluginEvent.INIT_OFFERS"},
        OFFERS_INITIALIZED{"OffersPluginEvent.OFFERS_INITIALIZED"},
        CLEAR_OFFERS{"OffersPluginEvent.CLEAR_OFFERS"}, OFFERS_CLEARED{"OffersPluginEvent.OFFERS_CLEARED"};
};

/// The popup of the lobby's offer.
struct OffersEvent {
    static constexpr EventType<Event> OPEN{"OffersPackEvent.OPEN"};
};

} // namespace bingo
