/*
 * Builds the player's list of friends and asks the social network for the permission and the names
 * it needs. A permission that isn't refused leads through retrieveFriends to RETRIEVE, and
 * FriendsCtrl::load then sends its three requests one after the other. Their answers gather in
 * friends_, which show hands to friendModel before COMPLETE goes out. Players still without a name
 * are asked for singly through FBServiceCtrl, and the load doesn't wait for those answers. A later
 * renew only refreshes the list, unless a new player turns up.
 */
#include "src/shared/app/controller/facebook/FriendsCtrl.h"

#include "platform/core/Random.h"
#include "src/shared/event/app/AppEvents.h"
#include "src/shared/event/rest/OutputEvents.h"
#include "src/shared/util/Find.h"
#include "src/shared/util/Patience.h"

#include <algorithm>
#include <cmath>

namespace bingo {

namespace {
constexpr std::size_t mostInvitable = 10;
} // namespace

void retrieveFriends(platform::Flow& steps) {
    steps.dispatch(FBUserPermissionsEvent())
        .waitFor(FBUserPermissionsResponseEvent::TYPE)
        .orElse(RestartApplicationEvent::TYPE, [] {})
        .dispatch(FriendDataEvent::RETRIEVE)
        .start();
}

void FBServiceCtrl::postConstruct() {
    on(FbGetEvent::USER_INFOS, [this](const DataEvent<UserPtr>& request) {
        if (mainUser->isGuestAccount) return; // the network tells its members only
        const std::string facebookId = request.data->facebookId.value_or("");
        logger().debug("Ask for the names of user {0}, facebook id {1}", request.data->id, facebookId);
        dispatch(FBUserInfoEvent(facebookId));
    });
    on(FBUserInfoResponseEvent::TYPE, &FBServiceCtrl::onUserInfo);
    on(FbGetEvent::FRIENDS_INFOS,
       [this] { dispatch(FBRerequestPermissionEvent(std::string(FbOpenGraph::PERMISSION_USER_FRIENDS))); });
    on(FBRerequestPermissionResponseEvent::TYPE, &FBServiceCtrl::onPermission);
    // Loading also completes when the friends may not be read, so the permission is checked here
    // before the friends' data is announced as complete.
    on(FriendDataEvent::COMPLETE, [this] {
        if (mainUser->canGetFbFriends()) dispatch(FbGetEvent::FRIENDS_INFOS_COMPLETE);
    });
}

void FBServiceCtrl::onUserInfo(const FBUserInfoResponseEvent& answer) {
    const Json &id = answer.data["id"], &name = answer.data["first_name"];
    if (!id.exists() || !name.exists())
        return logger().warn("Received a fb user infos without 'id' or 'first_name' properties");
    const bool isMe = mainUser->userVO && mainUser->userVO->facebookId == id.text();
    if (const UserPtr user = isMe ? mainUser->userVO : users->getUserByFacebookId(id.text()))
        user->setFacebookData(answer.data);
    else
        logger().error("Request for FB Info sent for unknown facebook id : {0}", id.text());
    logger().debug("Received a fb user firstname = {0} with 'id' = {1}", name.text(), id.text());
}

void FBServiceCtrl::onPermission(const FBRerequestPermissionResponseEvent& answer) {
    const bool userCancelled = answer.data;
    if (!userCancelled) retrieveFriends(flow());
}

void FriendsCtrl::postConstruct() {
    on(FriendDataEvent::RETRIEVE, &FriendsCtrl::load);
    on(FriendDataEvent::RENEW, &FriendsCtrl::renew);
    on(RestartApplicationEvent::TYPE, [this] {
        stop();
        mainUser->setFbPermissions({});
    });
}

// The flow is held weakly, so one that is gone gives no pointer and there is nothing to kill. The
// cast fits because load stores only a Flow in load_.
void FriendsCtrl::stop() {
    friends_.clear();
    if (const auto last = load_.lock()) static_cast<platform::Flow&>(*last).kill();
}

// Stopping first keeps answers to an earlier RETRIEVE from adding to the new list, so the latest
// request wins.
void FriendsCtrl::load() {
    stop();
    platform::Flow& steps = flow();
    load_ = steps.weak_from_this();
    // Who asked begins to listen only now.
    if (!mainUser->canGetFbFriends()) return steps.wait(0.001).call(&FriendsCtrl::complete).start();

    // The order matters: nameThem goes through the players that addPlayers has stored, and
    // addInvitable checks against them so that nobody is listed twice.
    steps.dispatch(UserAppFriendEvent(mainUser->userID(), SortAppFriendEnum::BINGOS))
        .waitFor(UserAppFriendResponseEvent::TYPE, &FriendsCtrl::addPlayers)
        .dispatch(FBAppFriendEvent())
        .waitFor(FBAppFriendsResponseEvent::TYPE, &FriendsCtrl::nameThem)
        .dispatch(FBFriendEvent(100))
        .waitFor(FBFriendResponseEvent::TYPE, &FriendsCtrl::addInvitable)
        .call(&FriendsCtrl::show)
        .start();
    logger().info("[STARTUP] [FRIEND] == FRIEND DATA START ==");
}

// If the network is slow, show runs twice for one load, first with the players and then with
// everybody, and COMPLETE goes out both times.
void FriendsCtrl::addPlayers(const UserAppFriendResponseEvent& answer) {
    logger().info("AppFriend data received");
    for (const UserAppFriendSD& entry : answer.data) {
        const UserPtr user = users->meet(entry.id, entry.fbId, {config->baseURL, config->socialURL});
        user->setStats(entry);
        friends_.push_back(user);
    }
    // The friends show without their names from the network if those take long.
    if (const auto load = load_.lock()) load->after(OPTIONAL_ANSWER_SECONDS, [this] { show(); });
}

void FriendsCtrl::nameThem(const FBAppFriendsResponseEvent& answer) {
    logger().info("[STARTUP] [FRIEND] [REST] app friends OK");
    for (const Json& person : answer.data.items())
        if (const UserPtr user = users->getUserByFacebookId(person["id"].text()))
            user->setFacebookData(person);
    for (const UserPtr& user : friends_)
        if (user->firstname.get() == UserVO::HUMAN_FIRSTNAME) dispatch(FbGetEvent::USER_INFOS, user);
}

void FriendsCtrl::addInvitable(const FBFriendResponseEvent& answer) {
    logger().info("[STARTUP] [FRIEND] [FACEBOOK] facebook non app friends OK");
    std::vector<UserPtr> people;
    std::map<std::string, int> namesakes;
    for (const Json& person : answer.data.items()) {
        people.push_back(UserVO::createNonAppFriendUser(person));
        // Counted over everybody before the draw, so it doesn't matter who is drawn first. If two
        // new people have the id ann and the facebook ids 7 and 9, they become ann7 and ann9, as
        // the count of ann stays 2.
        ++namesakes[people.back()->id];
    }
    // Settled before the loop, because people shrinks with each draw. With 12 people the third
    // pass has 10 left, and a fresh test would then take from the front.
    const bool isDrawn = people.size() > mostInvitable;
    for (std::size_t left = std::min(people.size(), mostInvitable); left > 0; --left) {
        // At least left people remain on each pass, so size() - 1 can't wrap around. With 12
        // people last is 11, and a random 0.5 gives ceil(5.5) = 6, the seventh person.
        const double last = static_cast<double>(people.size() - 1);
        const auto drawn =
            people.begin()
            + (isDrawn ? static_cast<std::ptrdiff_t>(std::ceil(platform::Random::get().between(0, 1) * last))
                       : 0);
        // Copied before erase, which makes the iterator invalid.
        const UserPtr invitable = *drawn;
        people.erase(drawn);
        UserPtr user = users->getUserByFacebookId(*invitable->facebookId);
        if (!user) {
            // The name alone doesn't tell them apart if it has no Latin letter, or is somebody else's too.
            std::string& id = invitable->id;
            if (id.empty() || namesakes[id] > 1 || users->getUserById(id)) id += *invitable->facebookId;
            users->add(user = invitable);
        }
        if (std::ranges::count(friends_, user) == 0) friends_.push_back(user);
    }
}

// friends_ is not moved away, since the timer in addPlayers may call this while addInvitable still
// has people to add.
void FriendsCtrl::show() {
    friendModel->setFriendList(friends_);
    complete();
}

void FriendsCtrl::complete() {
    dispatch(FriendDataEvent::COMPLETE);
    logger().info("[STARTUP] [FRIEND] == FRIEND DATA END ==");
}

// Only friends whose bonus is marked as not available are asked about, and
// GiftServiceCtrl::onHistory takes those answers. The flow isn't kept in load_, so stop doesn't
// end it.
void FriendsCtrl::renew() {
    if (!friendModel->friendList()) return;
    for (const UserPtr& user : *friendModel->friendList())
        if (user->gifting.sendState == GiftSendStateEnum::NOT_AVAILABLE)
            dispatch(UserGetOutgoingMessagesForFriendEvent(mainUser->userID(), user->id));
    flow()
        .dispatch(UserAppFriendEvent(mainUser->userID(), SortAppFriendEnum::BINGOS))
        .waitFor(UserAppFriendResponseEvent::TYPE, &FriendsCtrl::update)
        .orElse(RestartApplicationEvent::TYPE, [] {})
        .start();
}

void FriendsCtrl::update(const UserAppFriendResponseEvent& answer) {
    std::vector<UserPtr> friends = *friendModel->friendList();
    for (const UserAppFriendSD& entry : answer.data) {
        const UserPtr user = findBy(friends, &UserVO::id, entry.id);
        // One unknown player means a full load, and the copied list is dropped. Friends whom the
        // answer leaves out stay in the list.
        if (!user) return load(); // who has begun to play
        user->setStats(entry);
    }
    friendModel->setFriendList(std::move(friends)); // in their order, from the next lobby on
}

} // namespace bingo
