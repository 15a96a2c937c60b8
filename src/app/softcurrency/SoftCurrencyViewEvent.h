/*
 * Links the store's view to SoftCurrencyMediator, which listens to all of these on the skin. The
 * tab events and CLOSE_CLICKED carry no data, while BUY brings the whole row, so that the mediator
 * can check source and price itself.
 */
#pragma once

#include "src/shared/app/Goods.h"
#include "src/shared/event/app/AppEvents.h"

namespace bingo {

struct SoftCurrencyViewEvent {
    static constexpr EventType<Event> TICKETS_TAB_CLICKED{"SoftCurrencyViewEvent.TICKETS_TAB_CLICKED"},
        KEYS_TAB_CLICKED{"SoftCurrencyViewEvent.KEYS_TAB_CLICKED"},
        POWERUPS_TAB_CLICKED{"SoftCurrencyViewEvent.POWERUPS_TAB_CLICKED"},
        RIVAVAZAZ_TAB_CLICKED{"SoftCurrencyViewEvent.RIVAVAZAZ_TAB_CLICKED"},
        POWERUP_ANIMATION_COMPLETE{"SoftCurrencyViewEvent.POWER_ANIMATION_COMPLETE"},
        CLOSE_CLICKED{"SoftCurrencyViewEvent.CLOSE_CLICKED"};
    /// Carries the row that the player wants, of any tab.
    static constexpr DataType<StoreRowVO> BUY{"SoftCurrencyViewEvent.BUY"};
};

} // namespace bingo
