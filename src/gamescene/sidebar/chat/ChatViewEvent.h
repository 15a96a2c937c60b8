#pragma once

#include "src/shared/framework/StateEvent.h"

namespace bingo {

/// What the player does with the chat. A phone's button for it is on the room info panel.
struct ChatViewEvent {
    static constexpr EventType<Event> CLICK_SHOW_CHAT{"CLICK_SHOW_CHAT"}, CLICK_HIDE_CHAT{"CLICK_HIDE_CHAT"};
    /// Carries what was typed; nothing from the button that guests see instead.
    static constexpr EventType<DataEvent<std::string>> CLICK_SEND_MESSAGE{"CLICK_SEND_MESSAGE"};
};

} // namespace bingo
