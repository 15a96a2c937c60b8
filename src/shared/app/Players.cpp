/*
 * Builds player records from what the servers and the social network tell, keeps them by id, and
 * answers questions about the signed-in player's balances. The factories of UserVO set the flags
 * for guests, bots and people who play, and UserModel::meet goes by them when it reuses a record,
 * connects it or makes a new one. Records are shared pointers, so a change made in place reaches
 * everybody who holds one.
 */
#include "src/shared/app/Players.h"

#include "platform/core/Log.h"
#include "platform/core/Random.h"
#include "platform/net/Http.h"
#include "platform/text/Utf8.h"
#include "src/shared/util/Find.h"
#include "src/shared/util/TextUtils.h"

#include <climits>
#include <cmath>

namespace bingo {

namespace {
const platform::Logger logger("com.varno.bingo.shared.app::UserModel");

std::string guestIcon(const std::string& baseURL) {
    // Rounds to the nearest number, 2.7 giving 3, so icons 1 and 4 each cover half as wide a range
    // as 2 and 3.
    const auto icon = static_cast<int>(std::floor(platform::Random::get().between(1, 4) + 0.5));
    return baseURL + "media/image/guest/icon_guest" + std::to_string(std::min(icon, 4)) + ".png";
}

/// Whether this is an id of the social network. Guests have none, or say so in words.
bool isMember(const AbsentText& facebookId) {
    return facebookId && !facebookId->empty() && *facebookId != "null";
}

/// Letters and digits of a name, small.
std::string idFromName(const std::string& name) {
    std::string id;
    for (const char letter : TextUtils::small(name))
        if ((letter >= 'a' && letter <= 'z') || (letter >= '0' && letter <= '9')) id += letter;
    return id;
}

// A template, because both server records name these fields alike but share no base.
template <class Record> void takeBingos(StatVO& stats, const Record& record) {
    stats.total_bingos = record.total_bingos;
    stats.total_first = record.total_1st_place_bingos;
    stats.total_second = record.total_2nd_place_bingos;
    stats.total_third = record.total_3rd_place_bingos;
    stats.total_fourth = record.total_4th_place_bingos;
}

template <class Test> int countOf(const std::vector<UserPowerupVO>& powerups, Test test) {
    // Summed in 64 bits and clamped at the end, so that large counts can't overflow an int.
    std::int64_t count = 0;
    for (const UserPowerupVO& powerup : powerups)
        if (test(powerup)) count += powerup.count;
    return static_cast<int>(std::clamp<std::int64_t>(count, INT_MIN, INT_MAX));
}
} // namespace

std::string FbOpenGraph::address(const std::string& socialURL, const std::string& path) {
    return socialURL + "/" + std::string(SUPPORTED_VERSION) + path;
}

std::string FbOpenGraph::getFBPicURL(const std::string& socialURL, const std::string& facebookId) {
    return address(socialURL, "/" + platform::percentEncoded(facebookId) + "/picture?return_ssl_resources=1");
}

UserPtr UserVO::createUser(const std::string& id, const AbsentText& facebookId, bool isAppUser,
                           const PictureHosts& hosts) {
    const auto user = std::make_shared<UserVO>();
    user->id = id;
    user->facebookId = facebookId;
    user->isAppUser = isAppUser;
    user->isGuest = !isMember(facebookId);
    if (user->isGuest) {
        user->picURL = guestIcon(hosts.baseURL);
        // An id "12345678" gives "Guest1234"; a shorter id is taken whole.
        user->firstname = std::string(GUEST_NAME) + id.substr(0, 4);
        user->lastname = user->firstname.get();
    } else {
        user->connect(*facebookId, hosts.socialURL);
    }
    return user;
}

UserPtr UserVO::createStranger(const std::string& id, const std::string& baseURL) {
    const auto user = std::make_shared<UserVO>();
    user->id = id;
    user->picURL = guestIcon(baseURL);
    return user;
}

UserPtr UserVO::createNonAppFriendUser(const Json& fbFriend) {
    const auto user = std::make_shared<UserVO>();
    // The id is made from the name, "Ann" and "Lee" giving "annlee". isAppUser stays false, and by
    // that meet() can tell this record from one of somebody who plays.
    user->id = idFromName(fbFriend["first_name"].text() + fbFriend["last_name"].text());
    user->facebookId = fbFriend["id"].text();
    user->picURL = fbFriend.at("picture.data.url").text();
    user->setFacebookData(fbFriend);
    return user;
}

UserPtr UserVO::createBotUser(const BotInfoSD& record, const std::string& baseURL) {
    const auto user = std::make_shared<UserVO>();
    user->id = record.id;
    user->firstname = record.firstName;
    user->lastname = record.lastName;
    user->isBot = true;
    user->picURL = guestIcon(baseURL);
    return user;
}

void UserVO::connect(const std::string& networkId, const std::string& socialURL) {
    // The record is changed rather than replaced, so whoever holds it sees the member in place of
    // the guest. The guest's name must go too, and "Player" stands until setFacebookData brings
    // the real one.
    facebookId = networkId;
    isGuest = false;
    firstname = std::string(HUMAN_FIRSTNAME);
    lastname = "";
    picURL = FbOpenGraph::getFBPicURL(socialURL, networkId);
}

void UserVO::setFacebookData(const Json& data) {
    firstname = platform::oneLine(data["first_name"].text());
    lastname = platform::oneLine(data["last_name"].text());
}

void UserVO::setStats(const UserStatSD& record) { takeBingos(stats, record); }

// Friends' records also carry experience and level; the other overload leaves those two as they
// were.
void UserVO::setStats(const UserAppFriendSD& record) {
    stats.experience = record.experience;
    stats.level = record.level;
    takeBingos(stats, record);
}

void UserModel::add(UserPtr user) {
    // emplace leaves an existing record alone. It gets a copy of the pointer, as the warning still
    // needs the user.
    if (!users_.emplace(user->id, user).second)
        logger.warn("User {0} with id={1} is already recorded", user->firstname.get(), user->id);
}

UserPtr UserModel::meet(const std::string& id, const AbsentText& facebookId, const PictureHosts& hosts) {
    UserPtr user = getUserById(id);
    // A known player is returned unchanged, except a guest who now comes with a network id.
    if (user && !(user->isGuest && isMember(facebookId))) return user;
    if (isMember(facebookId))
        std::erase_if(users_, [&](const auto& known) {
            // The record made from the list of friends to invite has another id, so without this
            // the same person would be held twice under one facebookId. Records of people who play
            // are kept.
            return known.second->facebookId == facebookId && !known.second->isAppUser;
        });
    // A known user gets this far only with a member's id, so facebookId can be read here. A new
    // one may have none and becomes a guest.
    if (user)
        user->connect(*facebookId, hosts.socialURL);
    else
        add(user = UserVO::createUser(id, facebookId, true, hosts));
    return user;
}

UserPtr UserModel::getUserById(std::string_view id) const {
    const auto found = users_.find(id);
    return found == users_.end() ? nullptr : found->second;
}

UserPtr UserModel::getUserByFacebookId(std::string_view facebookId) const {
    // Goes through all records in the order of their ids, and the first match wins. A record
    // without a facebookId matches nothing, not even an empty text.
    for (const auto& [id, user] : users_)
        if (user->facebookId == facebookId) return user;
    return nullptr;
}

void UserModel::forgetPlayer() {
    std::erase_if(users_, [](const auto& entry) { return !entry.second->isBot; });
}

void FriendModel::setFriendList(std::vector<UserPtr> friends) {
    // Friends with equal bingos keep the order they were given in. The counts are read only now,
    // so later changes to them don't move anybody until the list is set again.
    std::stable_sort(friends.begin(), friends.end(), [](const UserPtr& a, const UserPtr& b) {
        return a->stats.total_bingos.get() > b->stats.total_bingos.get();
    });
    friends_ = std::move(friends);
}

int FriendModel::numAppFriends() const {
    // No list has been set yet, or forgetPlayer has dropped it.
    if (!friends_) return 0;
    return static_cast<int>(std::count_if(friends_->begin(), friends_->end(),
                                          [](const UserPtr& user) { return user->isAppUser; }));
}

int InventoryVO::getPowerupsCountOfType(PowerupEnum kind) const {
    // Adds up all entries of the kind, whereas isPowerupAvailable looks at one. An entry without
    // an id fits no kind but still counts in totalPowerups.
    return countOf(powerups, [kind](const UserPowerupVO& powerup) { return powerup.id == kind; });
}

int InventoryVO::totalPowerups() const {
    return countOf(powerups, [](const UserPowerupVO&) { return true; });
}

bool MainUserModel::isPowerupAvailable(PowerupEnum kind) const {
    return findBy(inventory.powerups, &UserPowerupVO::id, kind).count > 0;
}

bool MainUserModel::isBornUser() const {
    // Each value must match exactly: with 1749 coins, or once the welcome currency is collected,
    // the account no longer counts as new.
    return inventory.currentLevelId == 1 && inventory.energy == 12 && inventory.maxEnergy == 12
           && inventory.cash == 2 && inventory.coins == 1750 && inventory.keys == 5
           && inventory.totalPowerups() == 10 && !welcomeCurrencyCollected;
}

CustomerTypeEnum MainUserModel::customerType() const {
    // Differs from totalSpent > 0 for a NaN, which counts as paying here. Experience matters only
    // for those who have spent nothing.
    if (!(totalSpent <= 0)) return CustomerTypeEnum::PAYING_USER;
    return inventory.experience > 0 ? CustomerTypeEnum::NON_PAYING_USER
                                    : CustomerTypeEnum::INEXPERIENCED_USER;
}

std::string MainUserModel::getFbPermissionStatus(std::string_view permission) const {
    // The first entry of that name decides. A permission that isn't listed gives an empty text, so
    // canGetFbFriends is false before the list has come as well as after a refusal.
    for (const Json& entry : fbPermissions_.items())
        if (entry["permission"].text() == permission) return entry["status"].text();
    return "";
}

bool MainUserModel::canGetFbFriends() const {
    return getFbPermissionStatus(FbOpenGraph::PERMISSION_USER_FRIENDS)
           == FbOpenGraph::PERMISSION_STATUS_GRANTED;
}

} // namespace bingo
