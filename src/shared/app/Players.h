#pragma once

#include "platform/core/Bean.h"
#include "src/shared/app/Catalogues.h"

namespace bingo {

using platform::Observable;

struct StatVO {
    Observable<int> experience, level, total_bingos, total_first, total_second, total_third, total_fourth;
};

enum class GiftSendStateEnum { WAITING, UPDATING, AVAILABLE, NOT_AVAILABLE };
constexpr std::array<std::string_view, 4> enumIds(GiftSendStateEnum) {
    return {"WAITING", "UPDATING", "AVAILABLE", "NOT_AVAILABLE"};
}

/// What the player and this friend may send each other now.
struct GiftVO {
    Observable<GiftSendStateEnum> sendState = GiftSendStateEnum::WAITING;
    Observable<int> giftAmount;
    Observable<std::string> giftCurrency;
    Observable<bool> canBeGifted = true;
};

/// A player's statistics, as the server tells them.
struct UserStatSD {
    std::string user_id;
    int total_games = 0, total_cards = 0, total_bingos = 0, total_1st_place_bingos = 0,
        total_2nd_place_bingos = 0, total_3rd_place_bingos = 0, total_4th_place_bingos = 0, total_chests = 0;
    static constexpr auto table = fields(
        field("user_id", &UserStatSD::user_id), field("total_games", &UserStatSD::total_games),
        field("total_cards", &UserStatSD::total_cards), field("total_bingos", &UserStatSD::total_bingos),
        field("total_1st_place_bingos", &UserStatSD::total_1st_place_bingos),
        field("total_2nd_place_bingos", &UserStatSD::total_2nd_place_bingos),
        field("total_3rd_place_bingos", &UserStatSD::total_3rd_place_bingos),
        field("total_4th_place_bingos", &UserStatSD::total_4th_place_bingos),
        field("total_chests", &UserStatSD::total_chests));
};

/// A friend who plays the game.
struct UserAppFriendSD {
    std::string id, fbId;
    int experience = 0, level = 0, total_bingos = 0, total_1st_place_bingos = 0, total_2nd_place_bingos = 0,
        total_3rd_place_bingos = 0, total_4th_place_bingos = 0;
    static constexpr auto table =
        fields(field("id", &UserAppFriendSD::id), field("fb_id", &UserAppFriendSD::fbId),
               field("experience", &UserAppFriendSD::experience), field("level", &UserAppFriendSD::level),
               field("total_bingos", &UserAppFriendSD::total_bingos),
               field("total_1st_place_bingos", &UserAppFriendSD::total_1st_place_bingos),
               field("total_2nd_place_bingos", &UserAppFriendSD::total_2nd_place_bingos),
               field("total_3rd_place_bingos", &UserAppFriendSD::total_3rd_place_bingos),
               field("total_4th_place_bingos", &UserAppFriendSD::total_4th_place_bingos));
};

struct BotInfoSD {
    std::string id, firstName, lastName;
    static constexpr auto table =
        fields(field("id", &BotInfoSD::id), field("first_name", &BotInfoSD::firstName),
               field("last_name", &BotInfoSD::lastName));
};

struct FbOpenGraph {
    static constexpr std::string_view SUPPORTED_VERSION = "v2.2", FIELD_FIRST_NAME = "first_name",
                                      FIELD_LAST_NAME = "last_name", FIELD_PICTURE = "picture",
                                      PERMISSION_USER_FRIENDS = "user_friends",
                                      PERMISSION_STATUS_GRANTED = "granted",
                                      PERMISSION_STATUS_DECLINED = "declined";
    /// Of a path in the API that answers at the configuration's `socialURL`.
    static std::string address(const std::string& socialURL, const std::string& path);
    static std::string getFBPicURL(const std::string& socialURL, const std::string& facebookId);
};

/// Where the pictures of guests lie, and those of the social network's members.
struct PictureHosts {
    std::string baseURL = "/", socialURL;
};

/// Any player: the signed-in one, those met in rooms, friends and bots. Each id has one record until somebody
/// else logs in, and screens find a player by it.
class UserVO {
public:
    static constexpr std::string_view HUMAN_FIRSTNAME = "Player", GUEST_NAME = "Guest";

    static std::shared_ptr<UserVO> createUser(const std::string& id, const AbsentText& facebookId,
                                              bool isAppUser, const PictureHosts& hosts = {});
    /// Stands for somebody whom the game doesn't know.
    static std::shared_ptr<UserVO> createStranger(const std::string& id, const std::string& baseURL);
    /// One entry of the social network's list of friends who may be invited.
    static std::shared_ptr<UserVO> createNonAppFriendUser(const Json& fbFriend);
    static std::shared_ptr<UserVO> createBotUser(const BotInfoSD& record, const std::string& baseURL);

    /// Takes over who the player is on the social network. The name is told later.
    void connect(const std::string& networkId, const std::string& socialURL);
    /// Takes over "first_name" and "last_name".
    void setFacebookData(const Json& data);
    void setStats(const UserStatSD& record);
    void setStats(const UserAppFriendSD& record);

    std::string id;
    AbsentText facebookId;
    Observable<std::string> firstname = std::string(HUMAN_FIRSTNAME), lastname, picURL;
    bool isAppUser = false, isBot = false;
    Observable<bool> isGuest;
    StatVO stats;
    GiftVO gifting;
};
using UserPtr = std::shared_ptr<UserVO>;

/// Every bot, friend and player whom the signed-in player has met. The signed-in player is not among them.
class UserModel final : public platform::Bean {
public:
    /// A second record of the same id is refused.
    void add(UserPtr user);
    /// The record of somebody who plays, which is made if there is none. Who was a guest before, or a friend
    /// who could be invited, is known by the network's id from now on.
    UserPtr meet(const std::string& id, const AbsentText& facebookId, const PictureHosts& hosts);
    UserPtr getUserById(std::string_view id) const;
    UserPtr getUserByFacebookId(std::string_view facebookId) const;
    /// Only the bots stay. They are the same for every player.
    void forgetPlayer();

private:
    std::map<std::string, UserPtr, std::less<>> users_; // by id
};

/// The friends in the lobby's bar, most bingos first.
class FriendModel final : public platform::Bean {
public:
    const std::optional<std::vector<UserPtr>>& friendList() const { return friends_; }
    void setFriendList(std::vector<UserPtr> friends);
    int numAppFriends() const;
    void forgetPlayer() { friends_.reset(); }

private:
    std::optional<std::vector<UserPtr>> friends_;
};

/// A power-up that the player owns.
struct UserPowerupVO {
    std::optional<PowerupEnum> id;
    int count = 0;
    PowerupPtr powerupVO;
    static constexpr auto table =
        fields(field("powerup_id", &UserPowerupVO::id), field("count", &UserPowerupVO::count));
};

/// The signed-in player's balances, as the servers told them. Only a power-up or a chip that has been used is
/// taken off at once. Readers hear of it by InventoryEvent.
struct InventoryVO {
    int experience = 0, coins = 0, keys = 0, energy = 0, cash = 0, spins = 0, currentLevelId = 0;
    LevelPtr currentLevelVO, nextLevelVO;
    std::string energy_autorefill_reference;
    int maxEnergy = 0;
    std::vector<UserPowerupVO> powerups;
    // By the clock of `Loop`.
    double askedAt = 0;       // the balances, not the power-ups, tell how things stood then
    double powerupUsedAt = 0; // an earlier list of power-ups is out of date
    bool completedTutorial = false;

    int getPowerupsCountOfType(PowerupEnum kind) const;
    int totalPowerups() const;
};

enum class CustomerTypeEnum { INEXPERIENCED_USER, NON_PAYING_USER, PAYING_USER };
constexpr std::array<std::string_view, 3> enumIds(CustomerTypeEnum) {
    return {"INEXPERIENCED_USER", "NON_PAYING_USER", "PAYING_USER"};
}

/// The signed-in player.
class MainUserModel final : public platform::Bean {
public:
    /// Decided by the first entry of the kind.
    bool isPowerupAvailable(PowerupEnum kind) const;
    bool canBuyWithCoins(int price) const { return inventory.coins >= price; }
    bool canBuyWithCash(int price) const { return inventory.cash >= price; }
    bool canBuyWithEnergy(int price) const { return inventory.energy >= price; }
    /// Empty before the first log-in.
    std::string userID() const { return userVO ? userVO->id : std::string(); }
    /// Whether the balances are those of a fresh account that has not been welcomed yet.
    bool isBornUser() const;
    CustomerTypeEnum customerType() const;

    /// Takes the social network's list of permissions.
    void setFbPermissions(const Json& permissions) { fbPermissions_ = permissions; }
    std::string getFbPermissionStatus(std::string_view permission) const;
    bool canGetFbFriends() const;

    std::string userToken;
    UserPtr userVO;
    InventoryVO inventory;
    bool tutorialAlreadySeen = false, dailyFirstConnection = false, isGuestAccount = false;
    std::string thirdPartyId;
    double totalSpent = 0;
    bool welcomeCurrencyCollected = false;

private:
    Json fbPermissions_;
};

} // namespace bingo
