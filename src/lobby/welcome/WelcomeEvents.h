/*
 * Names the events that load, clear and open the welcome popup, and those by which it tells the
 * rest of the program that a card has been collected and that the popup has gone.
 */
#pragma once

#include "src/shared/app/Goods.h"
#include "src/shared/event/app/AppEvents.h"

namespace bingo {

struct WelcomePluginEvent {
    static constexpr EventType<Event> INIT_WELCOME{"WelcomePluginEvent.INIT_WELCOME"},
        WELCOME_INITIALIZED{"WelcomePluginEvent.WELCOME_INITIALIZED"},
        CLEAR_WELCOME{"WelcomePluginEvent.CLEAR_WELCOME"},
        WELCOME_CLEARED{"WelcomePluginEvent.WELCOME_CLEARED"};
};

struct WelcomeEvent {
    static constexpr EventType<Event> OPEN{"WelcomeEvent.OPEN"},
        WELCOME_POPUP_HIDDEN{"WelcomeEvent.WELCOME_POPUP_HIDDEN"};
    /// Carries the balance whose card has burst.
    static constexpr DataType<CurrencyEnum> ITEM_COLLECTED{"WelcomeEvent.ITEM_COLLECTED"};
};

} // namespace bingo
