/*
 * Keeps the records of other players. Joins lead to meet, which has a record made for those who
 * are new or still guests. A request for statistics is noted in asked_ and sent on, and the answer
 * finds its player there by id. A rank makes it ask for the player's details on Facebook.
 */
#include "src/shared/engine/UserCtrl.h"

#include "src/shared/event/rest/OutputEvents.h"

namespace bingo {

void UserCtrl::postConstruct() {
    on(UserGetDataEvent::STATS, &UserCtrl::onGetStats);
    // The answers and room messages are heard first, so that later listeners to the same event
    // find the statistics and records in place.
    on(UserStatsResponseEvent::TYPE, &UserCtrl::onStats, Hears::FIRST);
    on(JoinRoomConfirmEvent::TYPE, &UserCtrl::onRoomJoined, Hears::FIRST);
    on(UpdatePlayerJoinEvent::TYPE, &UserCtrl::onPlayerJoined, Hears::FIRST);
    on(UpdatePlayerRankEvent::TYPE, &UserCtrl::onRank, Hears::FIRST);
}

void UserCtrl::onGetStats(const DataEvent<UserPtr>& request) {
    const std::string& id = request.data->id;
    // The answer brings only an id, so the record is noted before the request goes out. It stays
    // noted afterwards, and a repeated answer is accepted as well.
    asked_[id] = request.data;
    logger().info("[STARTUP] Ask rest for stats of user {0}", id);
    dispatch(UserStatsEvent(id));
}

void UserCtrl::onStats(const UserStatsResponseEvent& answer) {
    const auto asked = asked_.find(answer->user_id);
    if (asked == asked_.end())
        return logger().error("[STARTUP] Received stats that haven't been asked for (?\?\?). playerId={0}",
                              answer->user_id);
    asked->second->setStats(answer.data);
    logger().info("[STARTUP] Received user stats from Rest for id = {0}", answer->user_id);
}

void UserCtrl::onRoomJoined(const JoinRoomConfirmEvent& join) {
    for (const PlayerSD& player : join->players) meet(player);
}

void UserCtrl::onPlayerJoined(const UpdatePlayerJoinEvent& join) { meet(join.data); }

void UserCtrl::meet(const PlayerSD& player) {
    const std::string id = player.id.value_or("");
    const UserPtr known = users->getUserById(id);
    // Passes over the player's own entry and those known who aren't guests. A known guest goes on,
    // with the facebookId that this message brings.
    if (id == mainUser->userID() || (known && !known->isGuest)) return;
    // Bots get no record here: one that is already known and no guest has returned above, and any
    // other is only logged.
    if (player.playerType == PlayerTypeEnum::NPC)
        return logger().error("Received data for unknown bot. user id :{0}", id);
    if (!known)
        logger().info("Received data for player with id={0} and facebookId={1}", id,
                      player.facebookId.value_or("null"));
    const UserPtr member = users->getUserByFacebookId(player.facebookId.value_or(""));
    users->meet(id, player.facebookId, {config->baseURL, config->socialURL});
    if (member && !member->isAppUser) dispatch(FriendDataEvent::RETRIEVE); // a friend has begun to play
}

// The rank itself isn't used here; its arrival only prompts the request for details, which leaves
// out the player, bots and guests.
void UserCtrl::onRank(const UpdatePlayerRankEvent& ranked) {
    const std::string id = ranked->id.value_or("");
    if (id == mainUser->userID()) return;
    const UserPtr user = users->getUserById(id);
    if (!user) return logger().error("Received a rank for an unknown player: {0}", id);
    if (!user->isBot && !user->isGuest) dispatch(FbGetEvent::USER_INFOS, user);
}

} // namespace bingo
