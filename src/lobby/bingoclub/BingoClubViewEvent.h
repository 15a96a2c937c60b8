#pragma once

#include "src/shared/framework/StateEvent.h"

#include <memory>

namespace bingo {

class UserVO;

/// What the player does on the friend bar. Those about a friend carry the friend.
struct BingoClubViewEvent {
    static constexpr EventType<Event> CLICK_CLOSE{"CLICK_CLOSE"}, CLICK_ADD_FRIEND{"CLICK_ADD_FRIEND"},
        INCLUDE_FRIENDS_SELECTED{"INCLUDE_FRIENDS_SELECTED"};
    static constexpr EventType<DataEvent<std::shared_ptr<UserVO>>> CHECK_IF_GIFTING_AVAILABLE{
        "CHECK_IF_GIFTING_AVAILABLE"},
        COLLECT_GIFT{"COLLECT_COINS"};
};

} // namespace bingo
