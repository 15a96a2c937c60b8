#pragma once

#include "platform/core/Flow.h"
#include "src/app/common/assets/ITextureAssetManager.h"
#include "src/shared/app/MobileAppConfigModel.h"
#include "src/shared/app/NativeApplication.h"
#include "src/shared/app/Players.h"
#include "src/shared/app/Settings.h"
#include "src/shared/engine/RoomInfoModel.h"
#include "src/shared/event/app/AppEvents.h"
#include "src/shared/framework/BaseController.h"

namespace bingo {

/// Owns the lobby: it fetches the player's data, all of it after a log-in and what may have changed after a
/// room, then has the lobby built. A room that is chosen there leads on to the game.
class LobbyController final : public BaseController {
public:
    void postConstruct() override;

private:
    enum class EnterState { LOGIN_TO_LOBBY, BACK_TO_LOBBY };

    void initLobby();
    void enterRoom(const DataEvent<std::string>& choice);
    void clearLobby();
    void endChain();

    platform::Flow& getLobbyStartupChain();
    platform::Flow& getLobbyRegularChain();
    /// Steps that the lobby can't do without.
    platform::Flow& need(platform::Flow& chain, const StartupEvent::Type& request,
                         const StartupEvent::Type& answer);
    /// Steps that may fail or be slow. A late answer still reaches the models.
    platform::Flow& askSetting(platform::Flow& chain, SettingEnum setting);
    void keepArt();
    void introducePlayer();
    /// Asks for what another day changes, once an hour at most: the free chip, the featured room, the friends
    /// with their gift boxes, and the mail. The game may stay open for weeks.
    void renew();

    Inject<NativeApplication> application{this};
    Inject<MainUserModel> mainUser{this};
    Inject<MobileAppConfigModel> config{this};
    Inject<ITextureAssetManager> textureManager{this};
    Inject<RoomModel> rooms{this};
    Inject<RoomInfoModel> roomInfo{this};
    /// Both change only when their steps are through, so that a failed entry can be tried again.
    EnterState enterState_ = EnterState::LOGIN_TO_LOBBY;
    bool hasAppDatas_ = false;
    double renewedAt_ = 0; // by the wall's clock
    std::weak_ptr<platform::Owner> chain_;
    std::string introducedId_;
};

} // namespace bingo
