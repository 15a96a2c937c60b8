#include "gallery/Wheel.h"
#include "platform/core/Census.h"
#include "platform/space/View.h"
#include "platform/touch/Touches.h"
#include "src/shared/app/Collections.h"
#include "src/shared/app/Goods.h"
#include "src/shared/app/Players.h"
#include "src/shared/app/Rooms.h"
#include "src/shared/event/app/RequestEvents.h"
#include "src/shared/event/multiplayer/InputEvents.h"
#include "src/shared/event/rest/InputEvents.h"
#include "src/shared/event/rest/OutputEvents.h"
#include "src/soundsystem/SoundStage.h"
#include "src/spindlex/Prizes.h"
#include "src/spindlex/assets/SpindlexAssets.h"
#include "src/spindlex/events/SpindlexEvents.h"
#include "tests/src/app/Screen.h"

namespace bingo {
namespace {

using namespace platform;
using testing::ElementsAre;
using testing::IsEmpty;
using Cue = SpindlexSoundEvent;

struct PrizeWheel : Screen {
    // Each call opens a new stage with servers of its own, so the claims start empty, while left,
    // alert and beeps keep what earlier visits put there.
    void enter(std::deque<int> values) {
        stage = &open(TABLET);
        servers = &gallery::Wheel::on(*stage, std::move(values));
        game = &servers->game;
        Dispatcher& bus = game->beans.events();
        bus.listen(ExitSpindlexEvent::TYPE, [this](const ExitSpindlexEvent& exit) { left = exit.data; });
        bus.listen(AppNativeDialogEvent::DISPLAY_ALERT,
                   [this](const DataEvent<Alert>& shown) { alert = shown.data.id; });
        bus.listen(Cue::BEEP, [this] { ++beeps; });
        servers->enter();
    }

    Node& node(const char* name) const { return *model<SpindlexAssets>().model->find(name); }

    /// The number that the camera in front of the wheel sees beside the pointer's tip.
    std::string underPointer() const {
        View view(model<SpindlexAssets>().model, node("Camera_face_01"), {0, 0, 640, 800}, 1, 2500);
        const Rect pointer = view.addZone(node("SHD_Arrow"))->naturalBounds();
        const auto* field = view.pick(node("SHD_Wheel"), {pointer.right() + 30, pointer.center().y});
        // The texture's name has five characters before the number. Where no field is hit, the
        // empty text equals no value.
        return field ? std::string(field->material.texture.name()).substr(5) : "";
    }

    /// A finger comes down on the wheel, is at these distances below that after each step, and a little to
    /// the side, rests, and lets go.
    void stroke(const std::vector<double>& ways, double stepSeconds, double rest = 0) {
        Touches touches(*stage, 160);
        double time = Loop::current().now(), x = 620;
        touches.down(1, {x, 300}, time);
        // The distances count from where the finger came down, not from the step before: {10, 410}
        // puts it at 310 and then at 710.
        for (const double way : ways) touches.move(1, {++x, 300 + way}, time += stepSeconds);
        touches.up(1, {x, 300 + (ways.empty() ? 0 : ways.back())}, time + rest);
    }
    /// A swipe that is so many turns strong, and the time that its spin and what follows take.
    void spin(double strength = 1) {
        // The last move covers 400 units, and doing that in 0.18 seconds is a strength of 1. The
        // tiny deduction keeps rounding from leaving the strength short.
        stroke({10, 410}, 0.18 / strength - 1e-9);
        // A spin takes 6 seconds for each whole turn, at most 4 of them, and 1 more: a strength of
        // 2.4 rounds to 2 and takes 13, and 5 takes 25. The 2.3 are for the result.
        Loop::current().run(6 * std::min(4.0, std::round(strength)) + 1 + 2.3);
    }
    void answerAlert(int button) {
        ASSERT_TRUE(alert);
        game->say(AppNativeDialogEvent::ALERT_CLOSED, AlertAnswer{button, *std::exchange(alert, {})});
    }

    Stage* stage = nullptr;
    gallery::Wheel* servers = nullptr;
    std::optional<std::vector<std::string>> left;
    std::optional<std::string> alert;
    int beeps = 0;
};

TEST_F(PrizeWheel, StopsOnEveryValueHoweverItIsSwiped) {
    std::deque<int> values(CASE_NUMBERS.rbegin(), CASE_NUMBERS.rend());
    enter(values);
    model<MainUserModel>().inventory.cash = 1000;
    // Strengths run from 1 to 5 and start over, so short and long spins alike have to land on the
    // servers' value.
    for (std::size_t i = 0; i < values.size(); ++i) {
        spin(1 + i % 5);
        EXPECT_EQ(underPointer(), std::to_string(values[i]));
        tap("playAgain");
    }
}

TEST_F(PrizeWheel, ASwipeCountsByItsStrength) {
    // The end of a stroke decides. In the slow one that is quick at the end, 401 units in 11 steps
    // of 0.02 seconds would be a strength of about 0.8, too weak to spin. Its last three steps
    // cover 393 in 0.06 seconds, about 2.9, which rounds to 3 turns and 19 seconds.
    const struct {
        const char* what;
        std::vector<double> ways;
        double step, rest;
        double seconds; // of the spin; 0 if it turns back, -1 for the error
    } cases[] = {
        {"a tap", {}, 0, 0, 0},
        {"a single move, whose strength is no number", {300}, 0.01, 0, 0},
        {"backwards", {-50, -200}, 0.01, 0, 0},
        {"down and up", {100, 400, 390}, 0.01, 0, 0},
        {"a rest before letting go", {10, 410}, 0.01, 0.2, 0},
        {"a mouse that stops just before", {10, 410}, 0.01, 0.1, 25},
        {"a mouse that goes sideways in the end", {10, 410, 410}, 0.01, 0, 25},
        {"just too weak", {10, 410}, 0.18 / 0.974, 0, -1},
        {"just enough", {10, 410}, 0.18 / 0.976, 0, 7},
        {"up, then down from there", {-200, -190, 210}, 0.18 / 2.4, 0, 13},
        {"slow, but quick at the end", {1, 2, 3, 4, 5, 6, 7, 8, 150, 300, 401}, 0.06 / 3, 0, 19},
        {"in no time", {10, 20}, 0, 0, 25},
    };
    enter({5, 5});
    hear(Cue::CROWD_EXCITED_LOOP);
    for (const auto& [what, ways, step, rest, seconds] : cases) {
        SCOPED_TRACE(what);
        const std::string before = underPointer();
        beeps = 0;
        stroke(ways, step, rest);
        // A spin gives exactly one cue and any other stroke none, so the bool serves as the number
        // 1 or 0.
        EXPECT_EQ(since().size(), seconds > 0);
        if (seconds > 0) {
            // Shortly before the spin ends there must be nothing to collect; 2.4 seconds after its
            // end the result is up.
            Loop::current().run(seconds - 0.2);
            EXPECT_EQ(stage->find("collect"), nullptr);
            Loop::current().run(2.6);
            EXPECT_EQ(underPointer(), "5");
            EXPECT_GE(beeps, 20);
            tap("playAgain");
            continue;
        }
        Loop::current().run(3.3);
        EXPECT_EQ(sees("oops_txt"), seconds < 0);
        if (seconds < 0) tap("tryAgain");
        EXPECT_EQ(underPointer(), before);
        Loop::current().run(3);
        EXPECT_TRUE(sees("click_btn"));
    }
}

TEST_F(PrizeWheel, ATurnClaimsOneRewardByItsScore) {
    // The score is the sum of a turn's spins, and the band picks the reward: 40 + 25 = 65 has one
    // of its own, 30 + 30 = 60 is under, and 60 + 45 = 105 is over. A first spin of 100 ends the
    // turn, so the 35 after it goes unused.
    const struct {
        int first, second;
        bool spinsAgain;
        const char *score, *band, *shown, *frame;
        EventType<Event> cue;
    } cases[] = {
        {100, 35, false, "100", "100", "fireworks", "numbers_02", Cue::USER_SCORES_100},
        {95, 5, true, "100", "100", "screen_100", "numbers_02", Cue::USER_SCORES_100},
        {40, 25, true, "65", "65", "screen_06", "numbers_09", Cue::CROWD_CHEER_1},
        {30, 30, true, "60", "under", "gold_x", "numbers_18", Cue::CROWD_CHEER_1},
        {60, 45, true, "105", "over", "white_x", "numbers_24", Cue::USER_GOES_OVER},
        {70, 50, false, "70", "70", "spin_again_txt", "numbers_06", Cue::CROWD_CHEER_1},
    };
    for (const auto& [first, second, spinsAgain, score, band, shown, frame, cue] : cases) {
        SCOPED_TRACE(first);
        left.reset();
        enter({first, second});
        hear(Cue::USER_SCORES_100, Cue::CROWD_CHEER_1, Cue::USER_GOES_OVER);
        tap("click_btn");
        Loop::current().run(21);
        if (spinsAgain) {
            EXPECT_THAT(servers->claims, IsEmpty());
            tap("playAgain");
            spin();
        }
        EXPECT_EQ(since().back(), cue.text());
        EXPECT_TRUE(sees(shown) && sees("splitBar"));
        EXPECT_EQ(node("screen").children[0]->surfaces[0].material.texture.name(), frame);
        // The cover on the tile of the reward that was won is fully transparent; on the others it
        // stays at 0.8.
        for (const auto& tile : node("rewards").children)
            EXPECT_EQ(tile->children[0]->surfaces[0].material.alpha, tile->name.ends_with(band) ? 0 : 0.8);

        tap("collect");
        ASSERT_EQ(servers->claims.size(), 1U);
        auto& claim = servers->claims[0];
        EXPECT_EQ(claim["reward_id"], std::string("spindlex_1_") + band);
        EXPECT_EQ(claim["score"], score);
        EXPECT_EQ(claim["used_2nd_spin"], spinsAgain ? "true" : "false");
        ASSERT_TRUE(left);
        const std::string item = claim["collection_item_id"];
        // Among these rewards just the one for 65 brings an item. Without one, the exit still
        // comes, with an empty list.
        EXPECT_EQ(!item.empty(), band == std::string("65"));
        EXPECT_EQ(*left, item.empty() ? std::vector<std::string>() : std::vector{item});
    }
}

TEST_F(PrizeWheel, AnotherTurnNeedsItsPriceAndTheServersWord) {
    enter({100, 5, 20, 65});
    hear(AppEvent::OPEN_HARD_CURRENCY_CASH, UserSpindlexPurchasesAnotherSpinEvent::TYPE);
    int& cash = model<MainUserModel>().inventory.cash;
    cash = model<GoodBundlesModel>().getSpindlexSpinAgain("classic_bingo")->price() - 1;
    spin();
    tap("playAgain");
    EXPECT_THAT(since(), ElementsAre(AppEvent::OPEN_HARD_CURRENCY_CASH.text()));

    ++cash;
    servers->failing = {UserSpindlexPurchasesAnotherSpinEvent::TYPE.text(),
                        UserSpindlexSpinEvent::TYPE.text()};
    tap("playAgain");
    answerAlert(0);
    cash = 0; // it was bought all the same
    servers->failing = {UserInventoryEvent::TYPE.text()};
    tap("playAgain");
    // Both taps together made one purchase: the second neither buys again nor opens the store,
    // although the cash is 0.
    EXPECT_THAT(since(), ElementsAre(UserSpindlexPurchasesAnotherSpinEvent::TYPE.text()));
    EXPECT_FALSE(sees("collect") || sees("splitBar"));
    spin();
    // Values belong to turns in pairs. The 100 ended its turn and left the 5 unused, so the new
    // turn begins with 20.
    EXPECT_EQ(underPointer(), "20");
}

TEST_F(PrizeWheel, ATurnThatCostsCoinsIsJudgedByTheCoinsAlone) {
    enter({100, 5});
    // The visit is cleared and entered anew so that it begins with the coin price registered in
    // between.
    game->say(AppEvent::CLEAR_SPINDLEX);
    model<GoodBundlesModel>().registerGoodBundle({.id = "sx_play_again_classic_bingo", .coins_cost = 25});
    servers->enter();
    hear(AppEvent::OPEN_HARD_CURRENCY_COINS, UserSpindlexPurchasesAnotherSpinEvent::TYPE);
    InventoryVO& has = model<MainUserModel>().inventory;
    has.cash = 1000, has.coins = 24;
    spin();
    tap("playAgain");
    EXPECT_THAT(since(), ElementsAre(AppEvent::OPEN_HARD_CURRENCY_COINS.text()));
    has.cash = 0, has.coins = 25;
    tap("playAgain");
    EXPECT_THAT(since(), ElementsAre(UserSpindlexPurchasesAnotherSpinEvent::TYPE.text()));
}

TEST_F(PrizeWheel, TheItemsOfAVisitLeaveWithThePlayerInTheOrderOfTheirClaims) {
    enter({20, 65, 40, 25, 85, 5});
    model<MainUserModel>().inventory.cash = 1000;
    // Five spins make three turns, and each wins an item: 20 + 65 = 85, 40 + 25 = 65, and 85
    // alone, which is collected without a second spin.
    for (int spins = 0; spins < 4; ++spins) {
        spin();
        tap("playAgain");
    }
    spin();
    tap("collect");
    std::vector<std::string> claimed;
    for (auto& claim : servers->claims) claimed.push_back(claim["collection_item_id"]);
    EXPECT_THAT(claimed, testing::SizeIs(3));
    EXPECT_EQ(left, claimed);
}

TEST_F(PrizeWheel, ShowsNoPrizeThatWasNotGranted) {
    enter({20, 65});
    const auto unlocked = [this] {
        return std::ranges::count_if(model<CollectionModel>().collectionItemList,
                                     [](auto& item) { return item->isUnlocked.get(); });
    };
    const auto failingClaim = [&] {
        spin();
        tap("playAgain");
        servers->failing = {UserSpindlexClaimRewardEvent::TYPE.text()};
        spin();
        EXPECT_FALSE(sees("collect"));
    };
    failingClaim();
    EXPECT_EQ(unlocked(), 0);
    const Texture board = node("collection01").surfaces[0].material.texture;
    // The repeated claim succeeds now, but the request for the item list fails. The item must be
    // unlocked and shown on the board all the same.
    servers->failing = {UserCollectionItemsEvent::TYPE.text()};
    answerAlert(1);
    Loop::current().run(2.3);
    const std::string item = servers->claims.at(0)["collection_item_id"];
    EXPECT_TRUE(sees(item));
    EXPECT_EQ(unlocked(), 1);
    EXPECT_NE(node("collection01").surfaces[0].material.texture, board);

    tap("playAgain");
    failingClaim();
    answerAlert(0);
    // Giving up the second claim ends the visit with the first item alone.
    EXPECT_EQ(left, std::vector{item});
}

TEST_F(PrizeWheel, DoesWithoutWhatARoomLacks) {
    enter({65, 5});
    game->say(AppEvent::CLEAR_SPINDLEX);
    model<RoomModel>().currentSelectedRoom()->id = "tullix"; // whose items aren't known here
    // The spins make 65 + 5 = 70, exactly the reward that is taken out here, and the player must
    // still be able to collect and leave.
    model<RoomModel>().currentSelectedRoom()->spindlexRewardIds.erase("70");
    servers->enter();
    spin();
    EXPECT_TRUE(sees("logoCollection"));
    tap("playAgain");
    spin();
    tap("collect");
    EXPECT_TRUE(left);
}

TEST_F(PrizeWheel, TenVisitsLeaveNothingBehind) {
    enter({100, 5});
    std::set<std::array<int, 3>> counts;
    for (int visit = 0; visit < 10; ++visit) {
        EXPECT_TRUE(model<SoundStage>().getSound("assets.sfx.spindlex.Crowd_murmur_loop")->isPlaying());
        tap("click_btn");
        // Each visit is broken off 2.5 seconds later than the last, from at once up to 22.5
        // seconds after the tap.
        Loop::current().run(visit * 2.5);
        game->say(AppEvent::CLEAR_SPINDLEX);
        Loop::current().run(0.1);
        // A set keeps equal counts once, so a size of 1 at the end means that no visit left more
        // behind than another.
        counts.insert({Census::owners, Census::timers, Census::surfaces});
        EXPECT_FALSE(stage->frameView());
        EXPECT_FALSE(model<SoundStage>().getSound("assets.sfx.spindlex.Beep"));
        servers->enter();
    }
    EXPECT_THAT(counts, testing::SizeIs(1));
}

} // namespace
} // namespace bingo
