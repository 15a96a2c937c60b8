#pragma once

#include "src/shared/framework/StateEvent.h"

namespace bingo {

/// The friend bar slides over the lobby's menu, and away again.
struct FriendBarEvent {
    static constexpr EventType<Event> SHOW{"FriendBarEvent.SHOW"}, HIDE{"FriendBarEvent.HIDE"};
};

} // namespace bingo
