#pragma once

#include "src/shared/app/Collections.h"
#include "src/shared/app/Extras.h"
#include "src/shared/app/Messages.h"
#include "src/shared/app/Rooms.h"
#include "src/shared/framework/BaseController.h"

namespace bingo {

/// Forgets what the game knows of a player as soon as another one has logged in. Who only restarts, or takes
/// a guest's account to the social network, stays the same player.
class PlayerChangeController final : public BaseController {
public:
    void postConstruct() override;

private:
    void forgetPlayer();

    Inject<MainUserModel> mainUser{this};
    Inject<UserModel> users{this};
    Inject<FriendModel> friends{this};
    Inject<RoomModel> rooms{this};
    Inject<CollectionModel> collections{this};
    Inject<SpindlexProgressionModel> meters{this};
    Inject<PostalMessageModel> mailbox{this};
    Inject<RewardableLinkModel> rewardLinks{this};

    std::string playerId_;
};

} // namespace bingo
