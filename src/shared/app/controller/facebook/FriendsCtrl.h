#pragma once

#include "platform/core/Flow.h"
#include "src/shared/app/MobileAppConfigModel.h"
#include "src/shared/app/Players.h"
#include "src/shared/event/app/RequestEvents.h"
#include "src/shared/event/facebook/FBEvents.h"
#include "src/shared/event/rest/InputEvents.h"
#include "src/shared/framework/BaseController.h"

namespace bingo {

/// Learns anew whether the game may see the player's friends, and then has them loaded.
void retrieveFriends(platform::Flow& steps);

/// Brings names from the social network, and asks the player there to let the game see the friends.
class FBServiceCtrl final : public BaseController {
public:
    void postConstruct() override;

private:
    void onUserInfo(const FBUserInfoResponseEvent& answer);
    void onPermission(const FBRerequestPermissionResponseEvent& answer);

    Inject<MainUserModel> mainUser{this};
    Inject<UserModel> users{this};
};

/// Makes the list of friends in three steps: who plays, what they are called, and some who could be invited.
/// Each step waits for its answer as long as the player stays. Those who play show without the others.
class FriendsCtrl final : public BaseController {
public:
    void postConstruct() override;

private:
    void load();
    void stop();
    void addPlayers(const UserAppFriendResponseEvent& answer);
    void nameThem(const FBAppFriendsResponseEvent& answer);
    void addInvitable(const FBFriendResponseEvent& answer);
    void show();
    void complete();
    /// Asks what may have changed since, without moving those whom the player may be looking at.
    void renew();
    void update(const UserAppFriendResponseEvent& answer);

    Inject<MainUserModel> mainUser{this};
    Inject<UserModel> users{this};
    Inject<FriendModel> friendModel{this};
    Inject<MobileAppConfigModel> config{this};

    std::vector<UserPtr> friends_; // so far
    std::weak_ptr<platform::Owner> load_;
};

} // namespace bingo
