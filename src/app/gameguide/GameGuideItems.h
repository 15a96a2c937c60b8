#pragma once

#include "src/shared/framework/StateEvent.h"

#include <vector>

namespace bingo {

struct GameGuideViewEvent {
    static constexpr EventType<Event> CLOSE{"GameGuideViewEvent.CLOSE"},
        ADD_POWERUPS{"GameGuideViewEvent.ADD_POWERUPS"}, ADD_TICKETS{"GameGuideViewEvent.ADD_TICKETS"},
        ADD_KEYS{"GameGuideViewEvent.ADD_KEYS"}, ADD_CASH{"GameGuideViewEvent.ADD_CASH"},
        ADD_COINS{"GameGuideViewEvent.ADD_COINS"}, ADD_COLLECTIONS{"GameGuideViewEvent.ADD_COLLECTIONS"},
        LIKE_US{"GameGuideViewEvent.LIKE_US"};
};

/// What one card of the guide says. All but the text are names of pictures.
struct GameGuideItem {
    /// Stands for a viewer that shows the usual patterns one after another.
    static constexpr std::string_view PATTERNS = "pattern_grid";

    std::string_view picture, title, text;
    /// A button, if it has one.
    const EventType<Event>* pressed = nullptr;
    std::string_view buttonLabel = {}, button = "btn";
};

/// The guide's cards from the top.
std::vector<const GameGuideItem*> gameGuideItems(bool isPhone, bool sessionMEnabled);

} // namespace bingo
