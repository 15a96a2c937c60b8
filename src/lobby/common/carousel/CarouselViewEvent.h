#pragma once

#include "src/shared/framework/StateEvent.h"

namespace bingo {

/// What happens on the carousel. SELECT_ROOM says that a room has come to stand in the centre.
struct CarouselViewEvent {
    static constexpr EventType<Event> CLICK_PLAY{"CLICK_PLAY"}, CLICK_COLLECTION{"CLICK_COLLECTION"},
        SELECT_ROOM{"SELECT_ROOM"}, ARROW_CLICKED{"ARROW_CLICKED"};
};

} // namespace bingo
