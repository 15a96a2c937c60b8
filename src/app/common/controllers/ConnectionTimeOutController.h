#pragma once

#include "src/shared/service/multiplayer/NetworkManager.h"

namespace bingo {

/// Says how long the game server may be silent, by the room's phase. A player who has been in a round may be
/// silent for ever.
class ConnectionTimeOutController final : public BaseController {
public:
    void postConstruct() override;

private:
    Inject<NetworkManager> network{this};
};

} // namespace bingo
