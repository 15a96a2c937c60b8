/*
 * Plays whole bingo rounds against a practice server and checks that the client's balances agree
 * with the server's account. The fixture starts the services and adds a robot that answers game
 * events, while a half-second tick connects, buys cards and uses power-ups. A lost link only
 * clears a flag; the next tick then removes the round's beans, disconnects and enters again. The
 * tests advance the loop and read the robot's state, its collected results and the account.
 */
#include "practice/game/GameServer.h"
#include "src/app/RoundBeans.h"
#include "src/shared/app/MobileAppConfigModel.h"
#include "src/shared/app/controller/startup/StartupAppServicesCtrl.h"
#include "src/shared/engine/CardModel.h"
#include "src/shared/engine/GamePowerupModel.h"
#include "src/shared/event/app/RequestEvents.h"
#include "src/shared/event/app/RoundEvents.h"
#include "src/shared/event/multiplayer/OutputEvents.h"
#include "tests/src/shared/service/rest/RestPlay.h"

#include <malloc.h>
#ifdef __SANITIZE_ADDRESS__
extern "C" std::size_t __sanitizer_get_current_allocated_bytes();
#endif

namespace {

// The address sanitizer brings its own allocator, which mallinfo2 does not count, so the build
// asks the allocator it really uses.
double megabytesInUse() {
#ifdef __SANITIZE_ADDRESS__
    return static_cast<double>(__sanitizer_get_current_allocated_bytes()) / 1e6;
#else
    return static_cast<double>(mallinfo2().uordblks) / 1e6;
#endif
}

std::string balances(int coins, int cash, int keys, int tickets, int experience, int powerups) {
    std::string text;
    for (const int amount : {coins, cash, keys, tickets, experience, powerups})
        text += std::to_string(amount) + " ";
    return text;
}

/// Plays in the classic room as a person does: buys cards, daubs every ball, calls every bingo, uses every
/// power-up, and comes back when the link is lost.
class Robot final : public BaseController {
public:
    explicit Robot(practice::Account& account) : account_(account) {}

    void postConstruct() override {
        user->userVO = UserVO::createUser(account_.id, std::nullopt, true);
        on(UserGetDataEvent::INVENTORY, [this] { ask(UserInventoryEvent(account_.id)); });
        on(UserGetDataEvent::POWERUPS, [this] { ask(UserPowerupsEvent(account_.id)); });
        on(UserInventoryResponseEvent::TYPE, &Robot::onInventory);
        on(UserPowerupsResponseEvent::TYPE, &Robot::onPowerups);

        on(BallEvent::TYPE, &Robot::onBall);
        on(DaubItemConfirmEvent::TYPE, &Robot::onDaub);
        on(UserResultResponseEvent::TYPE,
           [this](const UserResultResponseEvent& answer) { results.push_back(answer.data); });
        on(PlayRoundOverEvent::TYPE, [this] { after(2, &Robot::playAgain); });
        on(CardConfirmRejectedEvent::TYPE, [this] { buying_ = false; });
        on(HideBuycardEvent::TYPE, [this] { buying_ = false; });
        on(DisconnectionEvent::TYPE, &Robot::onLost);
        every(0.5, &Robot::act);
    }

    // Power-ups are compared as one sum over all kinds, here and in serversBalances(), so the
    // order and grouping of the two lists do not matter.
    std::string myBalances() const {
        const InventoryVO& mine = user->inventory;
        int powerups = 0;
        for (const UserPowerupVO& owned : mine.powerups) powerups += owned.count;
        return balances(mine.coins, mine.cash, mine.keys, mine.energy, mine.experience, powerups);
    }
    std::string serversBalances() const {
        int powerups = 0;
        for (const auto& [kind, count] : account_.powerups) powerups += count;
        return balances(account_.coins, account_.cash, account_.keys, account_.energy, account_.experience,
                        powerups);
    }
    std::string state() const { return std::string(dispatcher->getCurrentStateTags().back()); }

    std::vector<UserResultSD> results;
    int losses = 0;

private:
    // A lost link comes before everything else. A purchase waits until asked_ is zero, because
    // until then the client's balances may be stale. std::exchange stands last in its condition,
    // so buying_ is set only when a purchase really follows; it then blocks another one until the
    // purchase is rejected, HideBuycardEvent comes or the robot enters anew.
    void act() {
        if (!linked_) {
            // On the first tick there is no scene yet, so the first entry is not counted as a
            // loss.
            if (!scene_.empty()) leave();
            enter();
        } else if (state().starts_with("buy_card") && asked_ == 0 && !std::exchange(buying_, true)) {
            EXPECT_EQ(myBalances(), serversBalances());
            dispatch(BuyCardEvent(4));
        } else if (state() == "play_state" && powerup_->powerupAvailable && powerup_->usePowerup()) {
            dispatch(PowerupEvent(std::string(idOf(*powerup_->currentPowerup->id))));
        }
    }
    void playAgain() {
        // This runs two seconds after the round is over, and the robot may have left it by then.
        if (!state().starts_with("end_")) return;
        // Both requests go out before the restart, so that asked_ holds back the next purchase
        // until they are answered.
        dispatch(UserGetDataEvent::INVENTORY, user->userVO);
        dispatch(UserGetDataEvent::POWERUPS, user->userVO);
        dispatch(RestartGameEvent());
    }
    void enter() {
        // Set before the connection stands, or the next tick would leave and enter again; a
        // failure in the flow below clears it.
        linked_ = true;
        buying_ = false;
        scene_ = roundSceneBeans();
        beans().addAll(scene_);
        // Both pointers lead to beans of the current scene and are fetched anew on entry, because
        // leave() removes those beans.
        cards_ = beans().find<CardModel>();
        powerup_ = beans().find<GamePowerupModel>();
        flow()
            .dispatch(ConnectionEvent())
            .waitFor(ConnectionConfirmEvent::TYPE)
            .orElse(IoErrorEvent::TYPE, &Robot::onLost)
            .dispatch(ServerLoginEvent(account_.id, std::nullopt, account_.token, "robot"))
            .waitFor(LoginEvent::TYPE)
            .orElse(DisconnectionEvent::TYPE, &Robot::onLost)
            .dispatch(JoinRoomEvent("classic_bingo"))
            .dispatch(UserGetDataEvent::INVENTORY, user->userVO)
            .dispatch(UserGetDataEvent::POWERUPS, user->userVO)
            .start();
    }
    void leave() {
        ++losses;
        // The return to the lobby is confirmed while the round's beans can still react to it; the
        // link is closed last.
        if (dispatcher->isIn(GAME_TAG)) dispatch(BackToLobbyConfirmEvent());
        for (const auto& entry : scene_) beans().remove(*entry.bean);
        scene_.clear();
        dispatch(DisconnectEvent());
    }

    // The clean-up is left to the next tick, so no bean is removed in the middle of this event,
    // and several notices of one break count as one loss.
    void onLost() { linked_ = false; }
    void ask(const OutputRestEvent& request) {
        ++asked_;
        dispatch(request);
    }
    void onInventory(const UserInventoryResponseEvent& answer) {
        --asked_;
        InventoryVO& mine = user->inventory;
        mine.coins = answer->coins, mine.cash = answer->cash, mine.keys = answer->keys;
        mine.energy = answer->energy, mine.experience = answer->experience;
    }
    void onPowerups(const UserPowerupsResponseEvent& answer) {
        --asked_;
        user->inventory.powerups = answer.data;
        dispatch(InventoryEvent::POWERUP_UPDATED);
    }
    void onBall(const BallEvent& ball) {
        if (state() != "play_state") return;
        // One number can stand on several cards. Here the matches are only requested; onDaub()
        // looks for a bingo once a daub is confirmed.
        for (const CardPtr& card : cards_->cards)
            for (const CardItemPtr& cell : card->cells)
                if (cell->number == ball->element)
                    dispatch(DaubItemEvent(card->id, cell->gridPos.x, cell->gridPos.y));
    }
    void onDaub(const DaubItemConfirmEvent& daub) {
        const CardPtr card = cards_->getCardById(daub->cardId);
        const RegularAutoBingoValidator wins(beans().find<RoomInfoModel>()->patterns);
        if (card && !card->isValid && wins.hasBingoPattern(*card)) {
            // Marks the card before the call goes out, so that a later or repeated confirmation
            // does not call it again.
            card->isValid = true;
            dispatch(BingoCallEvent(card->id));
        }
    }

    Inject<MainUserModel> user{this};
    practice::Account& account_;
    std::vector<platform::BeanEntry> scene_;
    CardModel* cards_ = nullptr;
    GamePowerupModel* powerup_ = nullptr;
    bool linked_ = false, buying_ = false;
    // Requests not yet answered. leave() keeps the count, since answers still on their way will
    // take it down.
    int asked_ = 0;
};

/// The whole way from the log-in to the room, on real sockets and a fast clock.
struct Play : RestPlay {
    Play() {
        // Four cards take four tickets, so 200 rounds need about 800; the rest leaves room for
        // rounds lost to cut links.
        account->energy = 5000;
        const auto config = make<MobileAppConfigModel>();
        config->storeId = "gplay", config->FBappId = "123";
        std::vector<platform::BeanEntry> run = {config,
                                                make<MainUserModel>(),
                                                make<UserModel>(),
                                                make<RoomModel>(),
                                                make<RewardModel>(),
                                                make<LevelModel>(),
                                                make<PowerupModel>(),
                                                make<BingoPatternModel>(),
                                                make<GoodBundlesModel>(),
                                                make<AdsModel>(),
                                                make<ServerTimeModel>(),
                                                make<StartupAppServicesCtrl>()};
        for (auto& list : {roundAppBeans(), roundLoginBeans()})
            run.insert(run.end(), list.begin(), list.end());
        beans.addAll(run);
        send(StateEvent(StartupEvent::STARTUP_REST_SERVICES_BEGIN));
        send(StateEvent(StartupEvent::COMPLETE));
        // The robot comes after the start-up events and after the user model that it has injected.
        robot = make<Robot>(*account);
        beans.add(robot);
    }
    void send(const Event& event) {
        dispatcher->dispatchEvent(event);
        loop.settle();
    }
    /// Lets time pass until something is so, or fails after some minutes of the game.
    template <class F> bool until(F done, double limit = 300) {
        // The condition is tested before a step, so one that already holds costs no time. 300
        // seconds in steps of 0.2 give about 1500 tries, and the call after the loop still counts
        // a success in the last step.
        for (const double end = loop.now() + limit; loop.now() < end && !done(); loop.settle())
            loop.step(0.2);
        return done();
    }

    std::shared_ptr<Robot> robot;
};

TEST_F(Play, OneRoundFromTheDoorToTheNextPurchase) {
    const int coins = account->coins;
    ASSERT_TRUE(until([&] { return robot->state() == "wait_state"; }));
    const auto& cards = beans.find<CardModel>()->cards;
    ASSERT_EQ(cards.size(), 4u);
    EXPECT_EQ(account->energy, 4996);
    // These indices lie five apart, so with five cells to a column they form the top row of the
    // first card. Drawing their numbers next gives that card a quick bingo, which is expected to
    // take first place.
    for (const std::size_t top : {0, 5, 10, 15, 20})
        practice.world.nextBalls.push_back(cards[0]->cells[top]->number);

    ASSERT_TRUE(until([&] { return !robot->results.empty(); }));
    EXPECT_EQ(robot->results[0].cards, 4);
    EXPECT_EQ(robot->results[0].bingos.at(0)["place"].integer(), 1);
    EXPECT_GT(account->coins, coins);
    ASSERT_TRUE(until([&] { return robot->state().starts_with("buy_card"); }));
    loop.settle();
    EXPECT_EQ(robot->myBalances(), robot->serversBalances());
}

// Cut links, late and repeated messages, and garbage in between.
TEST_F(Play, TwoHundredRoundsOnABadLink) {
    practice.world.roundSpeed = 10;
    practice.world.linkFaults = {.repeated = .02, .late = .02, .garbage = .02, .cut = .003};
    double before = 0;
    // Memory is first measured after 50 rounds, when lasting allocations have been made. The next
    // 150 may add less than one megabyte, or about 6.7 kilobytes a round.
    for (const int round : {50, 200}) {
        while (account->games < round) {
            const int games = account->games;
            // Waiting game by game gives a single game the full time limit, not the whole run.
            ASSERT_TRUE(until([&] { return account->games > games; }))
                << robot->state() << " after " << games;
        }
        if (round == 50) before = megabytesInUse();
    }
    EXPECT_LT(megabytesInUse(), before + 1);
    // Makes sure that the faults really did break the link.
    EXPECT_GT(robot->losses, 10);
    // Fewer results than games are accepted, because a cut link can swallow a result of a game
    // that the account has counted.
    EXPECT_GT(robot->results.size(), 100u);
    // The faults end here, so that the final comparison is not disturbed by another cut.
    practice.world.linkFaults = {};
    ASSERT_TRUE(until([&] { return robot->state().starts_with("buy_card"); }));
    EXPECT_EQ(robot->myBalances(), robot->serversBalances());
}

} // namespace
