#pragma once

#include "src/shared/event/multiplayer/OutputEvents.h"

#include <memory>

namespace bingo {

/// A message to the game server: the event that becomes it, and its data.
struct OutputAction {
    std::string_view id;
    EventKind event;
    std::function<Json(const OutputNetworkEvent&)> data;
};
extern const std::vector<OutputAction> outputActions;

/// A message from the game server, and the events that it becomes, in order. One that can't be made of the
/// message's data is null.
struct InputAction {
    using Read = std::function<std::unique_ptr<StateEvent>(const Json& data)>;
    std::string_view id;
    std::vector<Read> events;
};
extern const std::vector<InputAction> inputActions;

/// All events of a message, or none if one of them can't be made.
std::vector<std::unique_ptr<StateEvent>> createEvents(const InputAction& action, const Json& data);

} // namespace bingo
