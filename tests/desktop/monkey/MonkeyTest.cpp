// A player without manners, in bad weather. A seed says who plays, on what, and all that happens;
// tools/monkey plays many seeds, or one again with its log.

#include "gallery/Player.h"
#include "platform/core/Mistakes.h"
#include "platform/display/Painter.h"
#include "practice/BackEnds.h"
#include "src/app/Main.h"
#include "src/app/common/models/NavigationModel.h"
#include "src/shared/app/Collections.h"
#include "src/shared/app/Players.h"
#include "src/shared/app/Rooms.h"
#include "src/shared/framework/AppEventDispatcher.h"
#include "tests/TemporaryFolder.h"
#include "tests/desktop/monkey/Diary.h"
#include "tests/desktop/monkey/Hand.h"
#include "tests/desktop/monkey/Weather.h"

#include <gtest/gtest.h>

namespace monkey {
namespace {

using namespace bingo;
using namespace platform;
using Names = std::vector<std::string>;

// The first list is taken by value, so a chain such as HOMEWARDS + ONWARDS leaves the constants
// alone. Order counts: tapFirst() takes the first name within reach, so what stands in front is
// preferred.
Names operator+(Names first, const Names& more) {
    first.insert(first.end(), more.begin(), more.end());
    return first;
}

/// The buttons that lead past whatever stands in the way, those that lead out of a room, and the way to them.
const Names ONWARDS = {"alert/0",     "store_cancel", "offer_close",       "portal_close", "rate_later",
                       "collect_btn", "collectBtn",   "popup_btn",         "closeBtn",     "guest_btn",
                       "collect",     "click_btn",    "dropDailyChip_btn", "middle",       "skip"},
            HOMEWARDS = {"quit_btn", "lobbyBtn"}, SETTINGS = {"settings", "gear"};

// It also marks who has been provided for. enrich() passes over accounts at this level or above,
// so what they spend isn't filled up again at the next commit.
constexpr int RICH_LEVEL = 60;

/// Where the player got, by the event that tells it.
const std::map<std::string, std::string, std::less<>> SIGHTS = {
    {"event/input/bingo_call_confirm", "bingo-call"},
    {"RoundResultEvent.SHOW_ROUND_RESULT", "result"},
    {"LevelUpEvent.SHOW_LEVEL_UP", "level-up"},
    {"MysteryLocksEvent.SHOW_MYSTERY_LOCKS", "locks"},
    {"EndOfRoundOffersEvent.SHOW_END_OF_ROUND", "round-offer"},
    {"SpindlexScreenViewEvent.VIEW_SHOWN", "wheel"},
    {"ZorvikBoardEvent.OPEN_DEFAULT", "board"},
    {"ZorvikBoardEvent.OPEN_NO_CLOSE", "board"},
    {"CollectionsEvent.SHOW_COLLECTIONS", "collections"},
    {"AppEvent.OPEN_HARD_CURRENCY_CASH", "cash-store"},
    {"AppEvent.OPEN_HARD_CURRENCY_COINS", "cash-store"},
    {"AppEvent.OPEN_SOFT_CURRENCY_KEYS", "goods-store"},
    {"AppEvent.OPEN_SOFT_CURRENCY_TICKETS", "goods-store"},
    {"AppEvent.OPEN_SOFT_CURRENCY_POWERUPS", "goods-store"},
    {"TransactionEvent.TRANSACTION_SUCCESS", "purchase"},
    {"OffersPackEvent.OPEN", "offer"},
    {"StarterPackEvent.OPEN", "starter-pack"},
    {"MailboxEvent.OPEN", "mail"},
    {"OPEN_SETTINGS", "settings"},
    {"GameGuideEvent.OPEN", "guide"},
    {"QuitGameWarningEvent.OPEN", "quit-warning"},
    {"AppEvent.LOG_IN_OUT", "log-out"},
};

// One player with servers, application and game of its own. Picture::areBlank and
// Dispatcher::overhear are shared by the whole program, so one monkey must be gone before the next
// is made.
class Monkey {
public:
    // The members are built before this body runs. The hand and the weather refer to the same
    // dice_, so seeding it here decides their draws too, and each further draw shifts all that
    // follow.
    explicit Monkey(int seed) : seed_(seed) {
        Picture::areBlank = !isWatched();
        dice_.seed(static_cast<std::uint64_t>(seed));
        world_.servers.world.setDate(1'800'000'000 + 3600.0 * seed);
        // From 2/30 to 4/30 s for each step, so a second of waiting takes about 8 to 15 steps.
        frame_ = dice_.whole(2, 4) / 30.0; // a slow device, for speed
        order(R"({"speed": 3})");
        // enrich() returns nothing, so the comma makes the hook answer true. A seed that five
        // divides, such as 15, gets no hook.
        if (isRich()) world_.servers.world.commit = [this] { return enrich(), true; };
        Dispatcher::overhear = [this](const Event& event) { hear(event); };
        wait(frame_);
        command("person",
                "9000000000000" + std::string(isRich() ? "0" : "1") + std::to_string(dice_.whole(1, 8)));
    }
    // The listener holds this object and would outlive it. It goes before the members do, so
    // events sent while the game is taken down are no longer heard.
    ~Monkey() { Dispatcher::overhear = nullptr, Picture::areBlank = false; }

    /// Storms follow each other. After each, all must be well.
    void play(double minutes) {
        // The end is a time on the loop's clock, not counted from this call. It is looked at only
        // between storms, so the last storm and the way home may run past it.
        for (const double end = minutes * 60; now() < end && !testing::Test::HasFailure();) {
            weather_->storm(dice_.between(2, 20));
            // Short ones mostly end in the lobby, where no change of scene puts the balances right.
            for (const double calm = std::min(end, now() + (dice_.whole(0, 1) ? 100 : 0)); now() < calm;)
                dice_.whole(0, 3) > 0 ? playRound() : roam();
            // This still happens in the storm. When the draw above gave 0 seconds no round was
            // played, and this may be all that the storm hits.
            if (isHome() || dice_.whole(0, 1)) roam();
            // The weather must calm down before the balances are compared and the way home is
            // sought, since both wait for the servers with a time limit.
            weather_->calm();
            if (state().starts_with("buy_card")) compareBalances(); // no change of scene puts them right
            goHome();
            // The exchange empties the list, so each mistake is told once and the next storm
            // starts without those of this one.
            for (const std::string& mistake : std::exchange(mistakes(), {})) fail("mistake: " + mistake);
        }
        std::cout << "seed " << seed_ << " course " << std::hex << course << std::dec << " seconds "
                  << std::lround(now()) << " reached";
        for (const std::string& sight : sights) std::cout << ' ' << sight;
        std::cout << std::endl;
    }

    std::set<std::string> sights;
    /// All that has happened, and when, as one number.
    std::size_t course = 0;

private:
    // The seed's lowest two bits choose screen and log-in, and its remainder by five the wealth.
    // Seed 15 is a phone with a social log-in and no riches; seed 4 is neither phone nor social,
    // but rich.
    bool isPhone() const { return seed_ & 1; }
    bool isSocial() const { return seed_ & 2; }
    bool isRich() const { return seed_ % 5 > 0; }

    /// Every account, as soon as there is one.
    void enrich() {
        for (const auto& [id, account] : world_.servers.world.accounts)
            if (account.level < RICH_LEVEL)
                order(R"({"player": {"id": ")" + id + R"(", "level": )" + std::to_string(RICH_LEVEL)
                      + R"(, "coins": 90000, "cash": 300, "keys": 20, "energy": 80, "spins": 2}})");
    }

    /// Touches anything, wherever it is.
    void roam() {
        // Three times in four it misbehaves at once. Otherwise it tries the named buttons first,
        // and misbehaves only if none is within reach. In the lobby the selected room is mostly
        // spared.
        for (const double end = now() + dice_.between(10, 40); now() < end; pause())
            if (dice_.whole(0, 3) > 0 || !hand_.tapFirst(logIn() + Names{"click_btn", "store_buy"}))
                misbehave(isIn("lobby_state") && dice_.whole(0, 3) > 0 ? Names{selectedRoom()} : Names{});
    }

    /// Makes for a room and plays to the end of a round, with slips of the finger.
    void playRound() {
        const auto& rooms = world_.servers.world.rooms;
        // Steps of eight spread the rounds over the rooms. With 20 rooms, seed 1 would make for
        // numbers 1, 9, 17 and then 5. There must be at least one room, or the remainder has no
        // meaning.
        const std::string room = std::next(rooms.begin(), (seed_ + 8 * rounds_++) % std::ssize(rooms))->first;
        const std::string cards = "btn_" + std::to_string(dice_.whole(1, 4));
        const bool spins = dice_.whole(0, 5) == 0;
        // Drawn once for the round, then used as the chance of a slip at each turn in the game:
        // some rounds go almost without slips, in others nearly every second turn is one.
        const double slips = dice_.between(0, 0.5);
        order(dice_.whole(0, 3) > 0 ? R"({"lucky": true})" : R"({"lucky": false})");
        command("autoplay", "daubs bingos powerups");
        bool hasPlayed = false;
        for (const double end = now() + 150; now() < end; pause()) {
            hasPlayed |= isIn("play_state");
            // The lobby and the choice of cards also come before a round. Only once play has been
            // seen do they mean that it is over.
            if (hasPlayed && (isIn("lobby_state") || state().starts_with("buy_card"))) break;
            if (isIn("game_state") && dice_.between(0, 1) < slips) {
                // The buttons that lead out are spared, so that a slip doesn't simply end the
                // visit to the room.
                misbehave(HOMEWARDS);
            } else if (isIn("spindlex_state")) {
                if (dice_.whole(0, 2) == 0)
                    misbehave({});
                else
                    hand_.tapFirst(ONWARDS);
            } else if (isHome()) {
                enter(room, spins);
            } else if (isIn("game_state") && !hasPlayed && !hasChosenRoom_) {
                // It got into this room by a slip, so it leaves to make for the one it wants. Once
                // play has begun it stays to the end instead.
                hand_.tapFirst(HOMEWARDS + ONWARDS + SETTINGS);
            } else if (!hand_.tapFirst(logIn() + Names{"keys_only", "keys_and_coins"} + ONWARDS
                                       + Names{"wheel", cards})
                       && dice_.between(0, 1) < 0.3) {
                misbehave(HOMEWARDS);
            }
        }
        // If it is still in a room, the next call takes that for one it slipped into and leaves
        // it.
        hasChosenRoom_ = false;
        command("autoplay", "off");
    }

    // The room is a copy because it may be replaced: one that is unknown, or locked at the
    // account's level, becomes classic_bingo. The meter is set after that, so it belongs to the
    // room really entered.
    void enter(std::string room, bool spins) {
        const auto wanted = bean<RoomModel>().getRoomById(room);
        if (!wanted || std::cmp_greater(wanted->unlockLevel, account().level)) room = "classic_bingo";
        if (spins) account().meters[room] = 8;
        hasChosenRoom_ = true;
        if (!hand_.tapFirst(Names{room})) command("room", room);
        wait(1);
    }

    void misbehave(const Names& spared) {
        // One time in 60 the application is put aside instead of touched. One in three of those
        // times it also stands still for up to 30 hours, and one in four times a link follows its
        // return.
        if (dice_.whole(1, 60) > 1) return hand_.misbehave(spared);
        note("goes to the background");
        Loop::guarded([this] { application_.active = false; });
        wait(dice_.between(0, 8));
        if (dice_.whole(0, 2) == 0) Loop::current().standStill(dice_.between(0, 30 * 3600));
        Loop::guarded([this] { application_.active = true; });
        if (dice_.whole(0, 3) == 0) command("link", "bingo://open/rewardable_links/welcome");
    }

    // ONWARDS holds guest_btn too, so playRound() puts this list in front to have the social
    // button tried first.
    Names logIn() const { return isSocial() ? Names{"btn_connect"} : Names{"guest_btn"}; }

    /// By the buttons that say so, and where there are none, by trying.
    void goHome() {
        note("goes home");
        double since = now();
        // One look at the lobby isn't enough, for something may still open over it. Every turn
        // elsewhere sets the start anew, so it must be home at about five checks in a row, 0.7 s
        // apart.
        for (const double end = now() + 300; now() - since < 4; wait(0.7)) {
            if (isHome()) continue;
            if (now() > end) return fail("the lobby can't be reached");
            // The screens after a round must come to their own end.
            const bool stays = state().starts_with("end_");
            const Names way = isIn("game_state") && !stays ? HOMEWARDS + ONWARDS + SETTINGS : ONWARDS;
            // After the first 100 of the 300 seconds, every second try on average taps anything,
            // in case the known buttons only lead round in a circle.
            const bool isLost = now() > end - 200 && dice_.whole(0, 1);
            if (isLost || (!hand_.tapFirst(way) && dice_.whole(0, 3) == 0))
                hand_.tapAny(stays ? SETTINGS : Names{});
            since = now();
        }
        compareBalances();
    }

    /// An answer may still be late, or be asked for again after two minutes at most.
    void compareBalances() {
        // It stops at the first agreement, so matching balances cost no time. The 150 seconds
        // leave half a minute beyond the longest delay.
        for (const double end = now() + 150; !disagreements().empty() && now() < end;) wait(1);
        if (const std::string wrong = disagreements(); !wrong.empty()) fail("the balances differ:" + wrong);
    }

    // The list of states, the game's own model and the finger must all agree. A window that keeps
    // the finger from next_room therefore means that it isn't home yet.
    bool isHome() {
        return isIn("lobby_state") && bean<NavigationModel>().currentState == LOBBY_STATE
               && hand_.reaches("next_room");
    }

    // An empty text means that all agree. The user must already have an account on the servers,
    // since account() throws if there is none.
    std::string disagreements() {
        std::string all;
        const auto compare = [&](const std::string& what, int mine, int theirs) {
            if (mine != theirs)
                all += " " + what + " " + std::to_string(mine) + ", not " + std::to_string(theirs) + ";";
        };
        const InventoryVO& mine = bean<MainUserModel>().inventory;
        const practice::Account& theirs = account();
        compare("coins", mine.coins, theirs.coins);
        compare("cash", mine.cash, theirs.cash);
        compare("keys", mine.keys, theirs.keys);
        compare("tickets", mine.energy, theirs.energy);
        compare("chips", mine.spins, theirs.spins);
        compare("experience", mine.experience, theirs.experience);
        for (const auto& [id, count] : theirs.powerups)
            compare(id, mine.getPowerupsCountOfType(*getEnum<PowerupEnum>(id)), count);
        // Items that the game's collections don't know are passed over, whereas each power-up's id
        // must name a PowerupEnum.
        for (const auto& [id, count] : theirs.items)
            if (const auto item = bean<CollectionModel>().getCollectionItemById(id))
                compare(id, item->quantity, count);
        return all;
    }

    // This doesn't stop the player. play() sees the failure before the next storm and ends there.
    void fail(const std::string& what) {
        if (isWatched()) application_.savePicture(testing::TempDir() + std::to_string(seed_) + ".png");
        ADD_FAILURE() << "seed " << seed_ << " fails: " << what << "\nat " << now() << " s in " << state()
                      << "\nin reach:" << hand_.inReach();
    }

    void hear(const Event& event) {
        const std::string_view type = event.type();
        // The factor makes the order count, and the frame makes the time count: the same events
        // swapped, or one of them a frame later, give another number. Overflow just wraps around.
        course = course * 31 + std::hash<std::string_view>()(type) + Loop::current().frame();
        if (const auto sight = SIGHTS.find(type); sight != SIGHTS.end()) sights.insert(sight->second);
    }

    void pause() { wait(dice_.between(0, 1.2)); }

    // Called by wait() after state_ has changed, so the note tells the new state.
    void seeState() {
        note("is in", state_);
        if (isIn("play_state")) sights.insert("round:" + selectedRoom());
        if (isIn("lobby_state")) sights.insert(bean<MainUserModel>().isGuestAccount ? "guest" : "social");
    }

    // Time passes in whole frames: with frames of 0.1 s, 0.05 s still takes one step, and 0 takes
    // none. The exchange hands back the old state while state_ already holds the new one, so
    // comparing them shows a change.
    void wait(double seconds) {
        Loop& loop = Loop::current();
        for (const double end = now() + seconds; now() < end;) {
            loop.settle();
            loop.step(frame_);
            if (std::exchange(state_, state()) != state_) seeState();
            // All of drawing but the graphics card's part.
            if (loop.frame() % 32 == 0) Painter(drawing_).draw(application_.stage());
        }
    }

    template <class T> T& bean() { return *game_->beans.find<T>(); }
    practice::Account& account() { return world_.servers.world.accounts.at(bean<MainUserModel>().userID()); }
    std::string selectedRoom() { return bean<RoomModel>().currentSelectedRoom()->id; }
    static double now() { return Loop::current().now(); }
    // The last state is the innermost, while isIn() finds outer ones too. So game_state can hold
    // while this gives a name that starts with buy_card.
    std::string state() const { return application_.states().back(); }
    bool isIn(const std::string& state) const { return std::ranges::count(application_.states(), state) > 0; }
    void order(const std::string& orders) { world_.servers.backEnds->order(orders); }
    void command(const std::string& name, const std::string& arguments) {
        note(name, arguments);
        application_.commands.at(name)(arguments);
    }

    // The order of the members matters. The seed comes first because the application's settings
    // are worked out from it, and the application and its surroundings come before the world and
    // the game that are built on them.
    const int seed_;
    Random dice_;
    const TemporaryFolder home_;
    Application application_{{.height = isPhone() ? 720 : 800,
                              .dpi = isPhone() ? 320.0 : 160.0,
                              .offscreen = true,
                              .fastClock = true,
                              .log = isWatched(),
                              .seed = seed_}};
    Surroundings surroundings_{{"build/app", home_ / "data", home_ / "cache"}};
    desktop::LocalPlay world_{application_, surroundings_, {}};
    const std::shared_ptr<Main> game_ = make<Main>(application_, surroundings_);
    const std::shared_ptr<gallery::Player> player_ = make<gallery::Player>(application_, game_->beans);
    const std::shared_ptr<Weather> weather_ = make<Weather>(world_, dice_);
    // The hand lets time pass through wait(), so frames, changes of state and drawing go on while
    // a gesture lasts.
    Hand hand_{application_, dice_, [this](double seconds) { wait(seconds); }};
    Drawing drawing_;
    std::string state_;
    double frame_ = 0;
    int rounds_ = 0;
    /// The room that it is in is one that it chose, not one into which it slipped.
    bool hasChosenRoom_ = false;
};

using Seed = testing::TestWithParam<int>;

TEST_P(Seed, BreaksNothingAndFindsHome) {
    Monkey monkey(GetParam());
    monkey.play(2);
    EXPECT_TRUE(monkey.sights.contains("guest") || monkey.sights.contains("social")) << "it never got in";
}

// Between them they cover a rich guest on a phone, a rich social player on the larger screen, and
// a poor social player on a phone.
INSTANTIATE_TEST_SUITE_P(Monkey, Seed, testing::Values(1, 2, 15), testing::PrintToStringParamName());

TEST(Monkey, PlaysTheSameGameAgain) {
    // Each monkey is destroyed before the number is compared, and the second starts from the same
    // seed. Anything that depends on more than the seed, such as the real clock or what the first
    // game left behind, can make the numbers differ.
    const auto play = [] {
        Monkey monkey(4);
        monkey.play(0.5);
        return monkey.course;
    };
    EXPECT_EQ(play(), play());
}

// GoogleTest skips names that start with DISABLED_ unless told to run them, so ordinary runs don't
// need the two variables.
TEST(Monkey, DISABLED_PlaysTheSeedThatItIsGiven) {
    const char *seed = std::getenv("MONKEY_SEED"), *minutes = std::getenv("MONKEY_MINUTES");
    ASSERT_TRUE(seed && minutes) << "tools/monkey starts this";
    Monkey(std::stoi(seed)).play(std::stod(minutes));
}

} // namespace
} // namespace monkey
