#include "practice/game/Hall.h"

#include "practice/Json.h"

#include <algorithm>
#include <cmath>
#include <numeric>

namespace practice {
namespace {

constexpr double untilResult = 1.5, restAfterRound = 4, patience = 60; // seconds

// By phase: what a newcomer is told, and where cards play that are bought now.
constexpr const char* roomTags[] = {"WAIT", "PLAY", "LOCK", "LOCK"};
constexpr const char* tagStates[] = {"WAIT_IN_GAME", "IN_GAME", "NEXT_GAME", "NEXT_GAME"};

constexpr const char* greetings[] = {"Good luck everyone!", "Here we go!", "I feel lucky today", "gl all"};
constexpr const char* cheers[] = {"Congrats!", "Well done!", "So close!", "Wow, that was fast", "Nice one"};
constexpr const char* replies[] = {"Hi there!", ":)", "haha", "Thanks, you too!", "Let's go!"};

int whole(const Json& data, const char* key) {
    const Json& value = data.at(key);
    return value.is_number_integer() ? int(std::clamp<int64_t>(value.get<int64_t>(), -1, 1000)) : -1;
}

const char* answer(bool yes) { return yes ? "OK" : "NOK"; }

Json position(int cell) { return {{"x", cell / 5}, {"y", cell % 5}}; }

Json person(const Player& player) {
    return {
        {"id", player.id}, {"facebookId", player.facebookId}, {"playerType", player.tell ? "HUMAN" : "NPC"}};
}

// A card that is over, or has no place left for it, gains nothing by a power-up.
bool helps(const std::string& powerup, const Hand& hand) {
    return std::ranges::any_of(hand.cards, [&](const Card& card) {
        return card.call == Card::Call::Open
               && !(powerup.ends_with("_square") ? card.plain() : card.open()).empty();
    });
}

Json ranked(const std::string& id, int place) { return {{"id", id}, {"rank", place}}; }

Json location(bool success) {
    return {
        {"success", answer(success)}, {"url", ""}, {"errorCode", success ? 0 : 409}, {"errorMessage", ""}};
}

Json dealt(const Hand& hand) {
    Json cards = Json::array();
    for (const Card& card : hand.cards) {
        Json cells = Json::array();
        for (int i = 0; i < 25; ++i)
            cells.push_back({{"element", card.cells[i].number},
                             {"position", position(i)},
                             {"bonus", card.cells[i].bonus}});
        cards.push_back({{"id", cards.size()}, {"cardItems", cells}});
    }
    return cards;
}

Json daubed(const Hand& hand) {
    Json items = Json::array();
    for (size_t card = 0; card < hand.cards.size(); ++card)
        for (int i = 0; i < 25; ++i)
            if (hand.cards[card].cells[i].daubed)
                items.push_back({{"cardId", card}, {"position", position(i)}});
    return items;
}

bool canPayFor(const World& world, const Account& account, const std::string& kind) {
    if (auto owned = account.powerups.find(kind); owned != account.powerups.end() && owned->second > 0)
        return true;
    const Powerup& powerup = world.powerups.at(kind);
    return (powerup.coinsCost > 0 && account.coins >= powerup.coinsCost)
           || (powerup.cashCost > 0 && account.cash >= powerup.cashCost);
}

bool payFor(World& world, Account& account, const std::string& kind) {
    if (auto owned = account.powerups.find(kind); owned != account.powerups.end() && owned->second > 0)
        return owned->second--, true;
    const Powerup& powerup = world.powerups.at(kind);
    return (powerup.coinsCost > 0 && world.pay(account, {.coins = powerup.coinsCost}))
           || (powerup.cashCost > 0 && world.pay(account, {.cash = powerup.cashCost}));
}

} // namespace

Hall::Hall(World& world, Room& room, int number)
    : number(number), world_(world), room_(room), rule_(ruleOf(world, room)), lastSeen_(world.now()) {
    for (int i = std::exchange(room_.players, 0); i > 0; --i) enterBot();
    wait();
}

bool Hall::poll() {
    bool moved = false;
    for (; !agenda_.empty() && agenda_.begin()->first <= world_.now(); moved = true)
        agenda_.extract(agenda_.begin()).mapped()();
    return moved;
}

bool Hall::deserted() const {
    return world_.now() - lastSeen_ > patience && bots().size() == players_.size();
}

void Hall::join(const Account& account, Player::Tell tell) {
    Player player{account.id, account.facebookId, std::move(tell)};
    tellAll("PLAYER_JOIN", person(player));
    Player& joined = players_[account.id] = std::move(player);
    room_.players = int(players_.size());

    const double left = phase_ == Phase::Wait ? std::max(0., startsAt_ - world_.now()) : 0;
    Json players = Json::array(), round = counts();
    for (const auto& [id, someone] : players_) players.push_back(person(someone));
    round["playersRank"] = round["elementsPicked"] = Json::array();
    for (size_t i = 0; i < ranks_.size(); ++i) round["playersRank"].push_back(ranked(ranks_[i], int(i) + 1));
    for (int ball : balls_) round["elementsPicked"].push_back({{"element", ball}});
    joined.tell("JOIN_ROOM_CONFIRM", {{"roomType", room_.id},
                                      {"timeBeforeStart", int(left * 1000)},
                                      {"players", players},
                                      {"roundInfo", round},
                                      {"roomTag", roomTags[int(phase_)]}});
}

// A round that has begun is settled as it stands; cards for a later one are bought back.
void Hall::leave(const std::string& playerId) {
    auto player = players_.extract(playerId);
    if (!player) return;
    room_.players = int(players_.size());
    if (auto account = world_.accounts.find(playerId); account != world_.accounts.end()) {
        Player& gone = player.mapped();
        lastSeen_ = world_.now();
        int tickets = gone.next.tickets;
        if (phase_ == Phase::Wait)
            tickets += gone.hand.tickets;
        else if (!gone.hand.cards.empty())
            settle(gone);
        world_.give(account->second, {.energy = tickets});
        account->second.stake = 0;
    }
    Json data = counts();
    data["playerId"] = playerId;
    tellAll("UPDATE_PLAYER_QUIT", data);
}

bool Hall::hear(const std::string& playerId, const std::string& message, const Json& data) {
    static const std::map<std::string, void (Hall::*)(Player&, const Json&)> messages = {
        {"BUY_CARD", &Hall::buy},     {"DAUB_ITEM", &Hall::daub},
        {"BINGO_CALL", &Hall::call},  {"USE_POWERUP", &Hall::usePowerup},
        {"PUBLIC_CHAT", &Hall::chat}, {"REPORT_ABUSE", &Hall::reportAbuse},
    };
    const auto known = messages.find(message);
    if (known != messages.end()) (this->*known->second)(players_.at(playerId), data);
    return known != messages.end();
}

void Hall::wait() {
    phase_ = Phase::Wait;
    startsAt_ = world_.now() + room_.startInterval / world_.roundSpeed;
    balls_.clear();
    ranks_.clear();
    deck_.resize(75);
    std::iota(deck_.begin(), deck_.end(), 1);
    std::ranges::shuffle(deck_, world_.random);
    for (auto& [id, player] : players_) player.hand = std::exchange(player.next, {});
    tellAll("WAIT", Json::object());
    later(room_.startInterval, [this] { start(); });

    if (const auto here = bots(); !here.empty() && world_.roll(3) == 0) {
        leave(here[world_.roll(int(here.size()))]);
        enterBot();
    }
    for (const auto& id : bots())
        if (const int haste = world_.roll(6); haste > 1)
            sellToBot(id);
        else if (haste == 1)
            later(world_.roll(100) / 100. * (room_.startInterval + 3 * room_.ballInterval), [this, id] {
                sellToBot(id);
                tellAll("UPDATE_GAME_COUNT", counts());
            });
    tellAll("UPDATE_GAME_COUNT", counts());
}

void Hall::start() {
    phase_ = Phase::Play;
    tellAll("START", Json::object());
    later(room_.ballInterval, [this] { draw(); });
    say(greetings, 4);
}

void Hall::draw() {
    if (deck_.empty() || decided()) return end();
    if (world_.luckyBalls && world_.nextBalls.empty()) world_.nextBalls.push_back(luckyBall());
    if (!world_.nextBalls.empty()) {
        const auto wanted = std::ranges::find(deck_, world_.nextBalls.front());
        if (wanted != deck_.end()) std::iter_swap(wanted, deck_.end() - 1);
        world_.nextBalls.pop_front();
    }
    const int ball = deck_.back();
    deck_.pop_back();
    balls_.push_back(ball);
    tellAll("BALL", {{"ball", {{"element", ball}}}});
    if (int(balls_.size()) == room_.joinBallLimit) {
        phase_ = Phase::Lock;
        tellAll("LOCK", Json::object());
    }
    for (auto& [id, player] : players_) {
        if (!player.tell)
            playBot(player, ball);
        else if (room_.powerupSwitchBalls > 0 && balls_.size() % room_.powerupSwitchBalls == 0
                 && !player.hand.cards.empty() && !keepsOffer(player))
            player.tell("SWITCH_POWERUP", {{"powerup", player.hand.powerup = offer(player.hand)}});
    }
    later(room_.ballInterval, [this] { draw(); });
}

int Hall::luckyBall() const {
    // Where a card hides its shape, only all of its cells are sure to win.
    const std::vector<Shape> shapes = rule_.ownShape ? std::vector{~Shape()} : rule_.shapes;
    std::vector<int> fewest;
    for (const auto& [id, player] : players_)
        for (const Card& card : player.hand.cards) {
            if (!player.tell || card.call != Card::Call::Open) continue;
            for (const Shape& shape : shapes) {
                std::vector<int> missing;
                for (int cell = 0; cell < 25; ++cell)
                    if (shape[cell] && std::ranges::count(deck_, card.cells[cell].number))
                        missing.push_back(card.cells[cell].number);
                if (!missing.empty() && (fewest.empty() || missing.size() < fewest.size())) fewest = missing;
            }
        }
    return fewest.empty() ? 0 : fewest.front();
}

void Hall::end() {
    phase_ = Phase::Over;
    agenda_.clear();
    tellAll("END", Json::object());
    for (auto& [id, player] : players_)
        if (player.tell && !player.hand.cards.empty())
            later(untilResult, [this, id = id, url = settle(player)] {
                if (const auto still = players_.find(id); still != players_.end() && still->second.tell)
                    still->second.tell("PLAYER_RESULT", {{"success", "OK"}, {"url", url}});
            });
    later(restAfterRound, [this] { wait(); });
}

std::string Hall::settle(Player& player) {
    const Hand hand = std::exchange(player.hand, {});
    Account& account = world_.accounts.at(player.id);
    account.stake -= hand.tickets;
    return world_.finish(account, {room_.id, int(hand.cards.size()), hand.places, hand.loot});
}

void Hall::buy(Player& player, const Json& data) {
    const bool open = phase_ == Phase::Wait || phase_ == Phase::Play;
    Hand& hand = open ? player.hand : player.next;
    const int cards = whole(data, "nbCard");
    const bool sensible = cards > 0 && cards <= int(room_.cardCosts.size()) && hand.cards.empty();
    const int tickets = sensible ? room_.cardCosts[cards - 1] : 0;
    if (!sensible || !world_.pay(world_.accounts.at(player.id), {.energy = tickets})) {
        player.tell("BUY_CARD_CONFIRM", {{"success", "NOK"}});
        if (sensible) player.tell("ERROR_CARD_PURCHASE", {{"errorCode", 409}});
        return;
    }
    hand.tickets = tickets;
    world_.accounts.at(player.id).stake += tickets;
    deal(hand, cards);
    player.tell("BUY_CARD_CONFIRM", {{"success", "OK"},
                                     {"tagState", tagStates[int(phase_)]},
                                     {"cards", dealt(hand)},
                                     {"preDaubedItems", daubed(hand)},
                                     {"powerup", hand.powerup},
                                     {"powerupMeter", charge(hand)},
                                     {"canUsePowerup", charged(hand)}});
    player.tell("CARD_PURCHASE_RESULT", location(true));
    tellAll("UPDATE_GAME_COUNT", counts());
}

void Hall::daub(Player& player, const Json& data) {
    Hand& hand = player.hand;
    const int card = whole(data, "cardId");
    const int x = whole(data.at("position"), "x"), y = whole(data.at("position"), "y");
    bool valid =
        running() && card >= 0 && card < int(hand.cards.size()) && x >= 0 && x < 5 && y >= 0 && y < 5;
    const int cell = valid ? x * 5 + y : 0;
    valid = valid && !hand.cards[card].cells[cell].daubed
            && std::ranges::count(balls_, hand.cards[card].cells[cell].number);
    if (valid) mark(hand, hand.cards[card], cell);
    player.tell("DAUB_ITEM_CONFIRM", {{"success", answer(valid)},
                                      {"cardId", card},
                                      {"position", {{"x", x}, {"y", y}}},
                                      {"powerupMeter", charge(hand)},
                                      {"canUsePowerup", charged(hand)}});
    if (valid && hand.cards[card].cells[cell].bonus.starts_with("instant_bingo")) check(player, card);
}

void Hall::call(Player& player, const Json& data) {
    const int card = whole(data, "cardId");
    if (running() && card >= 0 && card < int(player.hand.cards.size()))
        check(player, card);
    else
        player.tell("BINGO_CALL_CONFIRM", {{"success", "NOK"}, {"cardId", card}});
}

void Hall::usePowerup(Player& player, const Json& data) {
    Hand& hand = player.hand;
    const std::string kind = data.at("powerup");
    const bool offered = running() && kind == hand.powerup && charged(hand);
    const bool used = offered && payFor(world_, world_.accounts.at(player.id), kind);
    const Json items = used ? apply(hand, kind) : Json::array();
    if (used) {
        hand.meter = 0;
        hand.powerup = offer(hand);
    }
    player.tell("USE_POWERUP_CONFIRM", {{"success", answer(used)},
                                        {"powerup", kind},
                                        {"urlLocationResult", location(used)},
                                        {"nextPowerup", hand.powerup},
                                        {"data", {{"items", items}}}});
    if (offered && !used) player.tell("ERROR_USE_POWERUP", {{"errorCode", 409}});
}

void Hall::chat(Player& player, const Json& data) {
    tellAll("PUBLIC_CHAT_MESSAGE",
            {{"fromUserId", player.id}, {"message", data.at("chatMessage").get<std::string>()}});
    say(replies, 3);
}

void Hall::reportAbuse(Player& player, const Json&) {
    player.tell("WARNING_REPORT", {{"warningType", "REPORT_ABUSE_CONFIRM"}});
}

void Hall::deal(Hand& hand, int cards) {
    for (int i = 0; i < cards; ++i) hand.cards.push_back(practice::deal(world_, room_.squares));
    hand.powerup = offer(hand);
    if (phase_ != Phase::Play) return;
    for (Card& card : hand.cards)
        for (int ball : balls_)
            if (const int cell = card.find(ball); cell >= 0) mark(hand, card, cell);
}

void Hall::mark(Hand& hand, Card& card, int cell) {
    card.cells[cell].daubed = true;
    ++hand.meter;
    earn(hand, room_.daubRewardId);
    // A square that a power-up made pays like the room's own: "coins_square" like "coins".
    const std::string& bonus = card.cells[cell].bonus;
    const auto square =
        std::ranges::find(room_.squares, bonus.substr(0, bonus.find("_square")), &Room::Square::type);
    if (square != room_.squares.end()) earn(hand, square->rewardId);
}

void Hall::earn(Hand& hand, const std::string& rewardId) {
    const auto reward = world_.rewards.find(rewardId);
    if (reward == world_.rewards.end()) return;
    Loot loot = reward->second;
    if (hand.doubleXp) loot.experience *= 2;
    if (hand.doubleCoins) loot.coins *= 2;
    hand.loot += loot;
}

void Hall::check(Player& player, int number) {
    Card& card = player.hand.cards[number];
    const bool first = card.call == Card::Call::Open;
    const bool refused = std::exchange(world_.nextCall.refused, false);
    if (first) card.call = rule_.won(card) && !refused ? Card::Call::Won : Card::Call::Lost;
    const bool won = card.call == Card::Call::Won;
    player.tell("BINGO_CALL_CONFIRM", {{"success", answer(won)}, {"cardId", number}});
    if (first && won) rank(player);
}

void Hall::rank(Player& player) {
    ranks_.push_back(player.id);
    const int place = int(ranks_.size());
    player.hand.places.push_back(place);
    if (const auto& rewards = room_.bingoRewardIds; !rewards.empty())
        earn(player.hand, rewards[std::min<size_t>(place, rewards.size()) - 1]);
    Json data = counts();
    data["playerRank"] = ranked(player.id, place);
    tellAll("UPDATE_BINGO_CALL", data);
    say(cheers, 8);
}

int Hall::charge(const Hand& hand) const {
    return world_.fullMeters ? room_.powerupChargeDaubs : std::min(hand.meter, room_.powerupChargeDaubs);
}

bool Hall::charged(const Hand& hand) const {
    return room_.powerupChargeDaubs > 0 && charge(hand) == room_.powerupChargeDaubs && !decided()
           && helps(hand.powerup, hand);
}

// A full meter waits for the player, unless what it offers can't be paid.
bool Hall::keepsOffer(const Player& player) const {
    const Hand& hand = player.hand;
    return charged(hand) && world_.powerups.contains(hand.powerup)
           && canPayFor(world_, world_.accounts.at(player.id), hand.powerup);
}

std::string Hall::offer(const Hand& hand) {
    const auto useless = [&](const std::string& id) {
        return (id == "instant_bingo_square" && !rule_.button) || !helps(id, hand)
               || (id == "double_xp" && hand.doubleXp) || (id == "double_coins" && hand.doubleCoins);
    };
    std::vector<std::string> kinds;
    for (const auto& [id, powerup] : world_.powerups)
        if (powerup.enabled && id != hand.powerup && !useless(id)) kinds.push_back(id);
    if (room_.powerupChargeDaubs == 0 || kinds.empty()) return "POWERUP_DISABLED_ROOM";
    return kinds[world_.roll(int(kinds.size()))];
}

Json Hall::apply(Hand& hand, const std::string& powerup) {
    hand.doubleXp |= powerup == "double_xp";
    hand.doubleCoins |= powerup == "double_coins";
    const bool daubs = powerup.ends_with("friends_daub"), squares = powerup.ends_with("_square");
    const int cells = powerup == "double_friends_daub" ? 2 : daubs || squares ? 1 : 0;
    Json items = Json::array();
    for (size_t i = 0; i < hand.cards.size(); ++i)
        for (int n = 0; n < cells; ++n) {
            Card& card = hand.cards[i];
            const auto choice = daubs && card.plain().empty() ? card.open() : card.plain();
            if (choice.empty() || card.call != Card::Call::Open) break;
            const int cell = choice[world_.roll(int(choice.size()))];
            if (daubs)
                mark(hand, card, cell);
            else
                card.cells[cell].bonus = powerup;
            items.push_back({{"cardId", i}, {"position", position(cell)}, {"bonus", card.cells[cell].bonus}});
        }
    return items;
}

void Hall::enterBot() {
    std::vector<std::string> outside;
    std::ranges::copy_if(world_.bots, std::back_inserter(outside),
                         [&](auto& id) { return !players_.contains(id); });
    if (outside.empty()) return;
    const Player bot{outside[world_.roll(int(outside.size()))]};
    players_[bot.id] = bot;
    room_.players = int(players_.size());
    tellAll("PLAYER_JOIN", person(bot));
}

void Hall::sellToBot(const std::string& id) {
    const auto bot = players_.find(id);
    if (bot == players_.end() || phase_ == Phase::Lock) return;
    Hand& hand = bot->second.hand;
    deal(hand, 1 + world_.roll(4));
    if (rule_.ownShape && !rule_.shapes.empty())
        for (Card& card : hand.cards) card.goal = world_.roll(int(rule_.shapes.size()));
}

void Hall::playBot(Player& bot, int ball) {
    for (Card& card : bot.hand.cards) {
        const int cell = card.find(ball);
        if (cell < 0 || card.call != Card::Call::Open) continue;
        card.cells[cell].daubed = true;
        if (!rule_.won(card)) continue;
        card.call = Card::Call::Won;
        later(.5 + world_.roll(25) / 10., [this, id = bot.id] {
            if (bingosLeft() > 0) rank(players_.at(id));
        });
    }
}

void Hall::say(std::span<const char* const> lines, int oneIn) {
    const auto here = bots();
    if (here.empty() || world_.roll(oneIn)) return;
    later(1 + world_.roll(30) / 10.,
          [this, id = here[world_.roll(int(here.size()))], line = lines[world_.roll(int(lines.size()))]] {
              tellAll("PUBLIC_CHAT_MESSAGE", {{"fromUserId", id}, {"message", line}});
          });
}

std::vector<std::string> Hall::bots() const {
    std::vector<std::string> bots;
    for (const auto& [id, player] : players_)
        if (!player.tell) bots.push_back(id);
    return bots;
}

// Never due at once, so that no clock makes a poll endless.
void Hall::later(double seconds, std::function<void()> action) {
    agenda_.emplace(world_.now() + std::max(seconds / world_.roundSpeed, .001), std::move(action));
}

void Hall::tellAll(const char* message, const Json& data) {
    for (auto& [id, player] : players_)
        if (player.tell) player.tell(message, data);
}

Json Hall::counts() const {
    int cards = 0, players = 0;
    for (const auto& [id, player] : players_) {
        cards += int(player.hand.cards.size());
        players += !player.hand.cards.empty();
    }
    return {{"nbCard", cards}, {"nbPlayerInRound", players}, {"nbBingoleft", bingosLeft()}};
}

int Hall::bingosLeft() const {
    size_t cards = 0;
    for (const auto& [id, player] : players_) cards += player.hand.cards.size();
    return std::max(0, int(std::ceil(double(cards) * room_.bingosPerCard)) - int(ranks_.size()));
}

} // namespace practice
