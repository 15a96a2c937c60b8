#pragma once

#include "src/shared/framework/BaseController.h"

#include <set>

namespace bingo {

/// Has each of the lobby's panels loaded and opened when somebody wants to see it, and cleared when it is
/// hidden again. A panel that is loading isn't asked for twice.
class LobbyNavigationController final : public BaseController {
public:
    void postConstruct() override;

private:
    using Type = EventType<Event>;
    void show(const EventKind& request, const Type& init, const Type& ready, const Type& open);

    std::set<std::string_view> loading_;
};

} // namespace bingo
