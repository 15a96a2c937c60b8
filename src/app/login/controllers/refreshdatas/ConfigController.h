#pragma once

#include "src/shared/app/MobileAppConfigModel.h"
#include "src/shared/event/rest/InputEvents.h"
#include "src/shared/service/multiplayer/NetworkManager.h"

namespace bingo {

/// Tells the link where the game server is, once the multiplayer service has said it.
class ConfigController final : public BaseController {
public:
    void postConstruct() override;

private:
    void onConfig(const MultiConfigResponseEvent& answer);

    Inject<MobileAppConfigModel> config{this};
    Inject<NetworkManager> network{this};
};

} // namespace bingo
