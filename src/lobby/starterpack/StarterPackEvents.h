/*
 * Names the events that load and clear the starter pack plugin, which its Plugin entry refers to,
 * and the one on which its mediator shows the popup.
 */
#pragma once

#include "src/shared/framework/StateEvent.h"

namespace bingo {

struct StarterPackPluginEvent {
    static constexpr EventType<Event> INIT_STARTER_PACK{"StarterPackPluginEvent.INIT_STARTER_PACK"},
        STARTER_PACK_INITIALIZED{"StarterPackPluginEvent.STARTER_PACK_INITIALIZED"},
        CLEAR_STARTER_PACK{"StarterPackPluginEvent.CLEAR_STARTER_PACK"},
        STARTER_PACK_CLEARED{"StarterPackPluginEvent.STARTER_PACK_CLEARED"};
};

/// The popup that offers a first purchase.
struct StarterPackEvent {
    static constexpr EventType<Event> OPEN{"StarterPackEvent.OPEN"};
};

} // namespace bingo
