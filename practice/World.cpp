/*
 * Loads the catalogues from JSON into maps and then carries out what changes an account. A round
 * passes through finish, which has give credit the loot and raise levels, updates the counters and
 * stores the result under a new id. pay and refill work together through refillSince, and both
 * take their time from date. All changes happen in memory; putting them on the disk is left to
 * whoever calls commit. Required catalogue fields are read with at, so a missing one ends the
 * construction with an exception.
 */
#include "practice/World.h"

#include "practice/Json.h"

#include <algorithm>
#include <chrono>
#include <cmath>
#include <ctime>

namespace practice {

namespace {

// A field that the row lacks counts as zero, so a reward names only what it gives.
Loot readReward(const Json& row) {
    const Json payload = row.value("payload", Json::object());
    return {row.value("experience", 0),
            row.value("coins", 0),
            row.value("cash", 0),
            row.value("keys", 0),
            row.value("energy", 0),
            row.value("max_energy", 0),
            row.value("chests", 0),
            amount(payload, "random_powerups"),
            amount(payload, "random_collection_items")};
}

Room readRoom(const Json& row) {
    Room room{row.at("id"), row.at("name"), row.at("availability") == "active", row.at("unlock_level")};
    row.at("pattern_ids").get_to(room.patternIds);
    row.at("card_energy_costs").get_to(room.cardCosts);
    for (const Json& square : row.at("special_squares"))
        room.squares.push_back({square.at("type"), square.at("reward_id"), square.value("per_card", 0)});
    row.at("bingo_reward_ids").get_to(room.bingoRewardIds);
    row.at("daub_reward_id").get_to(room.daubRewardId);
    row.at("chest_reward_ids").get_to(room.chestRewardIds);
    row.at("collection_item_ids").get_to(room.itemIds);
    row.at("spindlex_reward_ids").get_to(room.wheelRewardIds);
    room.bingosPerCard = row.at("bingos_per_card");
    // The catalogue counts in milliseconds, the room in seconds: 3000 becomes 3.
    room.startInterval = row.at("game_start_interval").get<double>() / 1000;
    room.ballInterval = row.at("ball_draw_interval").get<double>() / 1000;
    room.joinBallLimit = row.at("join_ball_limit");
    room.minPlayers = row.at("min_players");
    room.maxPlayers = row.at("max_players");
    room.powerupChargeDaubs = row.at("powerup_charge_daubs");
    room.powerupSwitchBalls = row.at("powerup_switch_balls");
    room.chestCoinsCost = row.at("chest_opening_coins_cost");
    return room;
}

std::vector<Shape> readShapes(const Json& row) {
    const auto drawn = row.at("pattern").get<std::array<std::array<int, 5>, 5>>();
    // Despite their names, width and height are the column and row just past the drawn cells, not
    // sizes.
    int width = 0, height = 0, left = 4, top = 4;
    for (int y = 0; y < 5; ++y)
        for (int x = 0; x < 5; ++x)
            if (drawn[y][x]) {
                left = std::min(left, x), top = std::min(top, y);
                width = std::max(width, x + 1), height = std::max(height, y + 1);
            }
    const Json tags = row.value("tags", Json::array());
    const bool moves = std::find(tags.begin(), tags.end(), "translatable") != tags.end();
    std::vector<Shape> shapes;
    // A movable shape is shifted from the left edge to the right one and likewise from top to
    // bottom. If it fills columns 1 and 2, left is 1 and width 3, so dx runs from -1 to 2; a block
    // of two by two cells yields 4 * 4 = 16 shapes.
    for (int dx = moves ? -left : 0; dx <= (moves ? 5 - width : 0); ++dx)
        for (int dy = moves ? -top : 0; dy <= (moves ? 5 - height : 0); ++dy) {
            Shape shape;
            // The drawing is indexed by row first, a Shape by column first: unshifted, drawn[1][2]
            // becomes cell 2 * 5 + 1 = 11.
            for (int y = top; y < height; ++y)
                for (int x = left; x < width; ++x) shape[(x + dx) * 5 + y + dy] = drawn[y][x] == 1;
            shapes.push_back(shape);
        }
    return shapes;
}

} // namespace

Loot& Loot::operator+=(const Loot& more) {
    for (auto field : {&Loot::experience, &Loot::coins, &Loot::cash, &Loot::keys, &Loot::energy,
                       &Loot::maxEnergy, &Loot::chests, &Loot::randomPowerups, &Loot::randomItems})
        this->*field += more.*field;
    for (const auto& [id, count] : more.powerups) powerups[id] += count;
    for (const auto& [id, count] : more.items) items[id] += count;
    return *this;
}

World::World(std::filesystem::path folder, unsigned seed) : data(std::move(folder)), random(seed) {
    now = [] {
        return std::chrono::duration<double>(std::chrono::steady_clock::now().time_since_epoch()).count();
    };
    for (const Json& row : readRows(data, "rooms")) rooms[row.at("id")] = readRoom(row);
    for (const Json& row : readRows(data, "patterns")) patterns[row.at("id")] = readShapes(row);
    for (const Json& row : readRows(data, "rewards")) rewards[row.at("id")] = readReward(row);
    // Levels are found by position, so the rows must be in ascending order, beginning with level
    // 1.
    for (const Json& row : readRows(data, "levels"))
        levels.push_back({row.at("experience"), row.at("reward_id")});
    for (const Json& row : readRows(data, "powerups"))
        powerups[row.at("id")] = {row.at("id"), row.at("coins_cost"), row.at("cash_cost"), row.at("enabled")};
    for (const Json& row : readRows(data, "bots")) bots.push_back(row.at("id"));

    // The period is written as text in milliseconds. Without this setting the default of the class
    // stays.
    for (const Json& row : readRows(data, "settings"))
        if (row.at("id") == "energy_autorefill_period")
            refillPeriod = std::stod(row.at("value").get<std::string>()) / 1000;

    const Json start = readJson(data / "newcomer.json");
    newcomer_.coins = start.at("coins");
    newcomer_.cash = start.at("cash");
    newcomer_.keys = start.at("keys");
    newcomer_.energy = newcomer_.maxEnergy = start.at("energy");
    start.at("powerups").get_to(newcomer_.powerups);
}

double World::date() {
    const double seconds = wallClock ? wallClock() : now();
    // The machine's date is read once, to find the offset of the game's clock. If it says 1000000
    // while the clock says 50, epoch_ becomes 999950, and ten seconds later the date is 1000010. A
    // clock exchanged after this would make the date jump.
    if (!epoch_)
        epoch_ = std::chrono::duration<double>(std::chrono::system_clock::now().time_since_epoch()).count()
                 - seconds;
    return *epoch_ + seconds;
}

void World::setDate(double seconds) { epoch_ = seconds - (wallClock ? wallClock() : now()); }

// The distribution includes both bounds, hence the - 1. There must be at least one side.
int World::roll(int sides) { return std::uniform_int_distribution<int>(0, sides - 1)(random); }

Account& World::join(const std::string& token) {
    // Takes the first free number from 100001 on. The reference returned stays valid when others
    // join, since a std::map doesn't move its entries.
    int number = 100001;
    while (accounts.contains(std::to_string(number))) ++number;
    Account& account = accounts[std::to_string(number)] = newcomer_;
    account.id = std::to_string(number);
    account.token = account.guestToken = token;
    return account;
}

Account* World::byId(const std::string& id) {
    const auto found = accounts.find(id);
    return found == accounts.end() ? nullptr : &found->second;
}

Account* World::byToken(const std::string& token) {
    const auto found =
        std::ranges::find(accounts, token, [](const auto& entry) { return entry.second.token; });
    // Accounts that joined without a token have an empty one, so an empty token must not find
    // them.
    return token.empty() || found == accounts.end() ? nullptr : &found->second;
}

bool World::pay(Account& account, const Price& price) {
    if (account.energy < price.energy || account.coins < price.coins || account.cash < price.cash
        || account.keys < price.keys)
        return false;
    // The refill starts only with the payment that takes the tickets below the maximum. With a
    // maximum of 40, going from 45 to 35 starts it, and paying again from 35 doesn't start it
    // anew.
    if (account.energy >= account.maxEnergy && account.energy - price.energy < account.maxEnergy)
        account.refillSince = date();
    account.energy -= price.energy;
    account.coins -= price.coins;
    account.cash -= price.cash;
    account.keys -= price.keys;
    return true;
}

void World::refill(Account& account) {
    if (account.energy >= account.maxEnergy || date() < account.refillSince + refillPeriod) return;
    account.energy = account.maxEnergy;
    // A full meter outlasts the refill: 7 letters fall to 0, 8 stay.
    for (auto& [room, letters] : account.meters)
        if (letters < fullMeter) letters = 0;
}

Loot World::give(Account& account, const Loot& loot) {
    Loot given = loot;
    std::vector<std::string> kinds;
    for (const auto& [id, powerup] : powerups)
        if (powerup.enabled) kinds.push_back(id);
    // Works on the copy, so that the caller learns which kinds were drawn. If no power-up is
    // enabled, there is nothing to draw from and the count stays.
    for (; given.randomPowerups > 0 && !kinds.empty(); --given.randomPowerups)
        ++given.powerups[kinds[roll(kinds.size())]];

    account.coins += given.coins;
    account.cash += given.cash;
    account.keys += given.keys;
    account.energy += given.energy;
    account.maxEnergy += given.maxEnergy;
    for (const auto& [id, count] : given.powerups) account.powerups[id] += count;
    for (const auto& [id, count] : given.items) account.items[id] += count;

    account.experience += given.experience;
    // Levels count from 1 and positions from 0, so levels[account.level] is the next level: at
    // level 1 it is the entry for level 2.
    while (account.level < int(levels.size()) && account.experience >= levels[account.level].experience) {
        // The level rises before the inner call starts. Experience in the reward can therefore
        // lead to further levels without giving the same reward twice. Level rewards go to the
        // account but not into the loot returned.
        give(account, rewards[levels[account.level++].rewardId]);
        // A new level fills the tickets up, but takes none from a player who has more than the
        // maximum.
        account.energy = std::max(account.energy, account.maxEnergy);
    }
    return given;
}

std::string World::finish(Account& account, Round round) {
    round.userId = account.id;
    round.date = isoDate(date());
    // Results read from a save can have gaps in their numbers: if only 2 is there, the search
    // starts at 2 and ends at 3.
    auto number = results.size() + 1;
    while (results.contains(std::to_string(number))) ++number;
    round.id = std::to_string(number);
    round.oldLevel = account.level;
    // Must stand between the two level readings, as it is what raises the level. The stored round
    // then shows the kinds that were really given.
    round.loot = give(account, round.loot);
    round.newLevel = account.level;

    ++account.games;
    account.cards += round.cards;
    account.bingos += round.places.size();
    account.chests += round.loot.chests;
    // Places beyond the fourth count as bingos but have no counter of their own.
    for (int place : round.places)
        if (place >= 1 && place <= 4) ++account.places[place - 1];
    int& meter = account.meters[round.roomId];
    // Each bingo lights one letter, and surplus ones are lost: 7 and 3 more make 8.
    meter = std::min<int>(fullMeter, meter + round.places.size());
    // Copied first, because the move may leave round.id empty while the address still needs it.
    const std::string id = round.id;
    results[id] = std::move(round);
    return resultUrl + id;
}

std::string isoDate(double secondsSince1970) {
    // Rounding comes before the split, so that it carries over: 1.9996 becomes 2000 milliseconds
    // and ends in 02.000Z, not in a fraction of 1000. The fixed widths let such texts be compared
    // in order of time, as the save file does with round dates.
    const auto milliseconds = std::llround(secondsSince1970 * 1000);
    const std::time_t seconds = milliseconds / 1000;
    std::tm parts{};
    gmtime_r(&seconds, &parts);
    char text[40], fraction[8];
    std::strftime(text, sizeof text, "%Y-%m-%dT%H:%M:%S", &parts);
    std::snprintf(fraction, sizeof fraction, ".%03dZ", int(milliseconds % 1000));
    return std::string(text) + fraction;
}

} // namespace practice
