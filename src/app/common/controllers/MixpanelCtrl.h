#pragma once

#include "platform/device/Device.h"
#include "platform/net/Http.h"
#include "src/shared/app/MobileAppConfigModel.h"
#include "src/shared/app/Players.h"
#include "src/shared/app/Rooms.h"
#include "src/shared/app/Settings.h"
#include "src/shared/framework/BaseController.h"

namespace bingo {

/// Turns what the game's parts report into the events that analytics counts, and sends them to the address
/// that the configuration names. Without one, nothing leaves the device.
class MixpanelCtrl final : public BaseController {
public:
    void postConstruct() override;

private:
    struct Tracked;
    /// What was settled when the player logged in.
    struct Client {
        std::optional<std::vector<std::string>> disabled;
        Json::Object properties;
    };

    void connect();
    void identify();
    void track(const Tracked& event, const Json& data);
    /// All that events may tell of the player and the game, by the names of their properties.
    Json::Object facts() const;

    Inject<platform::Device> device{this};
    Inject<platform::Http> http{this};
    Inject<MixpanelModel> mixpanel{this};
    Inject<MobileAppConfigModel> config{this};
    Inject<MainUserModel> mainUser{this};
    Inject<FriendModel> friends{this};
    Inject<RoomModel> rooms{this};

    std::optional<Client> client_;
};

} // namespace bingo
