/*
 * Reports a player's balances, statistics and finished rounds, and keeps a few counters by the
 * day. The answers are largely built from three helpers, balances, bingos and granted, so the same
 * fields look alike wherever they appear. dailyReward, connection and tutorial change the account
 * directly. result reads a round stored in world.results, and leaderboard goes through all
 * accounts.
 */
#include "practice/answers/Answers.h"

#include <algorithm>
#include <cmath>

namespace practice {

namespace {

Json balances(const Account& player) {
    return {{"id", player.id},
            {"experience", player.experience},
            {"level", player.level},
            {"coins", player.coins},
            {"cash", player.cash},
            {"keys", player.keys},
            {"energy", player.energy},
            {"max_energy", player.maxEnergy},
            {"energy_autorefill_reference", isoDate(player.refillSince)},
            {"spins", player.spins},
            {"tutorial_completed", player.tutorialCompleted}};
}

Json bingos(const Account& player) {
    return {{"total_bingos", player.bingos},
            {"total_1st_place_bingos", player.places[0]},
            {"total_2nd_place_bingos", player.places[1]},
            {"total_3rd_place_bingos", player.places[2]},
            {"total_4th_place_bingos", player.places[3]}};
}

} // namespace

Json granted(const Loot& loot) {
    // The four amounts are sent even when they are 0, the lists only when they hold something.
    // Chests, experience and max energy are left out here; result adds them itself.
    Json payload = {{"coins", loot.coins}, {"cash", loot.cash}, {"keys", loot.keys}, {"energy", loot.energy}};
    if (!loot.powerups.empty()) payload["random_powerups"] = loot.powerups;
    if (!loot.items.empty()) payload["collection_items"] = loot.items;
    return payload;
}

Json inventory(Call& call) { return balances(call.player()); }

Json update(Call& call) {
    // Comes first so that the balances below show the account after the refill.
    call.world.refill(call.player());
    Json answer = meters(call);
    answer["user"] = balances(call.player());
    return answer;
}

// The day's gift is a chip for the daily board. It waits until the last one, perhaps a paid one, has fallen.
Json dailyReward(Call& call) {
    Account& player = call.player();
    // After a chip at 20:00 the next can come from 19:00 the day after. While a chip is still
    // waiting lastChip stays as it is, so a due gift isn't lost but comes with the first call
    // after the spins run out.
    if (call.home.givesDailyChip && player.spins < 1 && call.world.date() - player.lastChip >= 23 * 3600) {
        player.lastChip = call.world.date();
        player.spins = 1;
    }
    return Json::object();
}

Json summary(Call& call) {
    return {{"user_id", call.player().id},
            {"total_spent", call.player().spent},
            {"third_party_id", partnerIdOf(call.player())},
            {"transactions", {{"provider_details", Json::object()}}}};
}

Json powerups(Call& call) {
    Json list = Json::array();
    for (const auto& [id, count] : call.player().powerups)
        list.push_back({{"user_id", call.player().id}, {"powerup_id", id}, {"count", count}});
    return {{"powerups", list}};
}

Json stats(Call& call) {
    Json answer = bingos(call.player());
    answer["user_id"] = call.player().id;
    answer["total_games"] = call.player().games;
    answer["total_cards"] = call.player().cards;
    answer["total_chests"] = call.player().chests;
    return answer;
}

Json connection(Call& call) {
    Account& player = call.player();
    // Counts whole days, so a date of 2.5 days gives 2.
    const double today = std::floor(call.world.date() / 86400);
    // The count starts again with each new day: three calls on one day give 1, 2 and 3, and the
    // first on the next day gives 1.
    if (player.lastConnection != today) player.connections = 0;
    player.lastConnection = today;
    return {{"day_nb", ++player.connections}};
}

Json tutorial(Call& call) {
    call.player().tutorialCompleted = true;
    return Json::object();
}

Json users(Call& call) { return {{"users", Json::array({balances(call.player())})}}; }
Json cardPurchases(Call&) { return {{"card_purchases", Json::array()}}; }
Json clientLog(Call&) { return Json::object(); }

Json track(Call& call) {
    auto& tracked = call.home.tracked;
    tracked.push_back(call["data"]);
    // Keeps the last 100 entries: the 101st pushes out the oldest.
    if (tracked.size() > 100) tracked.pop_front();
    return 1;
}

Json result(Call& call) {
    const auto found = call.world.results.find(call.path["id"]);
    // Somebody else's round is refused just like a missing one.
    if (found == call.world.results.end() || found->second.userId != call.player().id) throw Refusal{404};
    const Round& round = found->second;
    // The local bingos hides the helper of that name from here on.
    Json levelUps = Json::array(), bingos = Json::array();
    // Level 1 lies at index 0. A rise from level 3 to 5 lists the rewards of levels 4 and 5, at
    // indexes 3 and 4; without a rise the list stays empty.
    for (int level = round.oldLevel + 1; level <= round.newLevel; ++level) {
        const Loot& reward = call.world.rewards[call.world.levels[level - 1].rewardId];
        levelUps.push_back(granted(reward));
        levelUps.back()["max_energy"] = reward.maxEnergy;
    }
    for (int place : round.places) bingos.push_back({{"place", place}});
    Json answer = granted(round.loot);
    answer.update({{"user_id", round.userId},
                   {"datetime", round.date},
                   {"chests", round.loot.chests},
                   {"opened_chests", round.openedChests},
                   {"experience", round.loot.experience},
                   {"room_id", round.roomId},
                   {"cards", round.cards},
                   {"bingos", bingos},
                   {"old_level", round.oldLevel},
                   {"new_level", round.newLevel},
                   {"level_up_rewards", levelUps}});
    return answer;
}

// The friends who play, the best first.
Json leaderboard(Call& call) {
    std::vector<Json> list;
    for (const auto& [id, account] : call.world.accounts) {
        // Every other account tied to the network counts as a friend. A player who isn't tied to
        // it gets an empty list.
        if (account.facebookId.empty() || call.player().facebookId.empty() || id == call.player().id)
            continue;
        list.push_back(bingos(account));
        list.back().update({{"id", id},
                            {"fb_id", account.facebookId},
                            {"experience", account.experience},
                            {"level", account.level}});
    }
    // Any other wish, or none, sorts by total_bingos.
    const std::string sort = call["sort"] == "experience" ? "experience" : "total_bingos";
    // The highest value comes first, and equal rows keep the order of the accounts.
    std::ranges::stable_sort(list, std::greater{}, [&](const Json& row) { return row[sort].get<int>(); });
    return {{"friends_leaderboard", list}};
}

} // namespace practice
