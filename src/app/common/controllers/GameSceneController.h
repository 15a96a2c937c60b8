#pragma once

#include "platform/core/Flow.h"
#include "src/app/common/assets/FileInfoModel.h"
#include "src/app/common/assets/ITextureAssetManager.h"
#include "src/app/common/models/ScreenModel.h"
#include "src/app/common/views/Skeleton.h"
#include "src/shared/app/Players.h"
#include "src/shared/app/Rooms.h"
#include "src/shared/app/Settings.h"

namespace bingo {

/// Enters the selected room and leaves it. An entry asks about maintenance, has the scene built, and connects
/// to the game server; whatever goes wrong on the way leads back to the lobby.
class GameSceneController final : public BaseController {
public:
    void postConstruct() override;

private:
    void enter();
    void build();
    void connect();
    void join();
    /// While navigation waits for the scene, and when it has got it and the server lets nobody in.
    void fail();
    void giveUp();
    void clear();

    /// The next steps of an entry, which endSteps() ends.
    platform::Flow& nextSteps();
    void endSteps();
    /// Lets the wait before it fail with the game link, or when the server is silent for too long.
    platform::Flow& whileLinked(platform::Flow& steps);

    Inject<MainUserModel> mainUser{this};
    Inject<RoomModel> rooms{this};
    Inject<MixpanelModel> mixpanel{this};
    Inject<FileInfoModel> files{this};
    Inject<ITextureAssetManager> textureManager{this};
    Inject<ScreenModel> screen{this};
    Inject<Skeleton> skeleton{this};

    /// The maintenance check or the flow that an entry waits in.
    std::weak_ptr<platform::Tie> waiting_;
};

} // namespace bingo
