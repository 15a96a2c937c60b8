#include "gallery/Prizes.h"
#include "src/lobby/dailyzorvik/DailyZorvikEvents.h"
#include "src/lobby/dailyzorvik/ZorvikBoardSkin.h"
#include "src/lobby/dailyzorvik/ZorvikBoardViewEvent.h"
#include "src/shared/app/Extras.h"
#include "src/shared/service/rest/sd/PrizeRecords.h"
#include "src/soundsystem/SoundStage.h"
#include "tests/src/app/Play.h"
#include "tests/src/app/Shopping.h"

namespace bingo {
namespace {

TEST(PegPath, LeadsFromEveryArrowIntoEverySlotPegByPeg) {
    for (const auto& [position, start] : {std::pair{"left", 2}, {"middle", 8}, {"right", 14}})
        for (int slot = 0; slot < 9; ++slot)
            for (int turn = 0; turn < 50; ++turn) {
                const PegPath path = randomPath(position, slot);
                ASSERT_EQ(path.front(), start);
                ASSERT_EQ(path.back(), 2 * slot);
                const bool isFarEnd = std::abs(start - 2 * slot) == 14;
                for (std::size_t row = 1; row < path.size(); ++row) {
                    ASSERT_EQ(std::abs(path[row] - path[row - 1]), isFarEnd && row == 12 ? 3 : 1);
                    ASSERT_TRUE(path[row] >= 0 && path[row] <= 16);
                }
            }
    std::set<PegPath> ways;
    for (int turn = 0; turn < 20; ++turn) ways.insert(randomPath("middle", 4));
    EXPECT_GT(ways.size(), 5u);

    EXPECT_EQ(slotOf("zorvik_default_3_9"), 8);
    for (const char* id : {"", "prize_10", "prize_x"}) EXPECT_FALSE(slotOf(id));
}

struct ChipBoard : Shopping {
    using View = ZorvikBoardViewEvent;

    void openBoard(bool isSpecial, bool hasFreeChip) {
        enter(isSpecial ? TABLET : PHONE);
        skin = &gallery::showChipBoard(*game, isSpecial, hasFreeChip);
        for (const auto& type : {View::BOUNCE, View::WIN_PRIZE, View::WIN_JACKPOT, View::REWARD_UPDATE,
                                 View::REWARD_FOCUS, View::ARROW_READY})
            skin->view->events().listen(type, [this, type] { ++cues[type.text()]; });
    }
    int count(const EventKind& cue) { return cues[cue.text()]; }

    ZorvikBoardSkin* skin = nullptr;
    std::map<std::string_view, int> cues;
};

TEST_F(ChipBoard, TheFreeChipFallsIntoItsSlotAndTheNextOneIsForSale) {
    openBoard(true, true);
    wait(3);
    tap("dropDailyChip_btn");
    wait(3.3);
    EXPECT_FALSE(reaches("right")) << "before the board is ready";
    wait(0.5);
    EXPECT_TRUE(sees("free_label"));
    EXPECT_FALSE(sees("text_drop_another"));

    tap("right");
    EXPECT_FALSE(reaches("right"));
    wait(8);
    EXPECT_NEAR(the("falling_chip").x(), PegGrid::x(8), 10);
    EXPECT_TRUE(sees("won_prize/icon_coin") && sees("won_prize/12500") && sees("explosion"));
    wait(6.2);
    EXPECT_EQ(count(View::BOUNCE), 13);
    EXPECT_EQ(count(View::WIN_JACKPOT), 1);
    EXPECT_EQ(count(View::WIN_PRIZE), 0);
    EXPECT_EQ(count(View::REWARD_FOCUS), 2);
    EXPECT_EQ(count(View::ARROW_READY), 2);
    EXPECT_TRUE(reaches("right") && sees("money_label") && sees("text_drop_another"));
}

TEST_F(ChipBoard, SlotsChangeToTheNextPrizesAfterTheWinIsShown) {
    openBoard(false, false);
    wait(4);
    skin->tierRewards[0] = std::make_shared<RewardVO>(RewardVO{.keys = 7});
    skin->tierRewards[1] = nullptr;
    skin->playChip("left", 0, {.random_powerups = PayloadPowerupSD{{{"double_xp", 2}, {"friends_daub", 1}}}});
    wait(8.5);
    EXPECT_LT(the("won_prize/icon_daub").x(), the("won_prize/icon_dbl_xp").x());
    EXPECT_FALSE(sees("nbr_x"));
    EXPECT_TRUE(sees("prize_1/icon_coin") && sees("prize_2/icon_ticket"));
    wait(2.5);
    EXPECT_TRUE(sees("prize_1/icon_key") && sees("prize_1/nbr_7"));
    EXPECT_FALSE(sees("prize_1/icon_coin") || sees("prize_2/icon_ticket"));
    EXPECT_EQ(count(View::WIN_PRIZE), 1);
}

using ChipPlay = Play;
constexpr const char *DROPPED = "until ZorvikBoard.REQUEST_DROP_CHIP_SUCCES",
                     *FAILED = "until ZorvikBoard.REQUEST_DROP_CHIP_FAILED";

TEST_F(ChipPlay, AFreeChipThenABoughtOneThatIsNotPaidTwice) {
    practice::BackEnds* servers = nullptr;
    std::string heard;
    commands["listen"] = [&](platform::Beans& beans, const std::string&) {
        const auto note = [&heard, &mixer = *beans.find<SoundStage>()] {
            for (const std::string name : {"Bounce1", "Bounce2", "Bounce3", "Crowd", "JackpotCrowd", "Ding",
                                           "JackpotDing", "RewardUpdate", "RewardFocus", "RewardFocus2"})
                if (BasicSound* sound = mixer.getSound("assets.sfx." + name); sound->isPlaying()) {
                    heard += name.starts_with("Bounce") ? "." : name + " ";
                    sound->stop();
                }
        };
        using Cue = ZorvikBoardEvent;
        for (const auto& cue :
             {Cue::CHIP_BOUNCE, Cue::WIN_PRIZE, Cue::WIN_JACKPOT, Cue::REWARD_UPDATE, Cue::REWARD_FOCUS})
            beans.events().listen(cue, note, -1);
    };
    commands["balances"] = [&](platform::Beans& beans, const std::string&) {
        const practice::Account& account = servers->world.accounts.at("100001");
        const InventoryVO& inventory = beans.find<MainUserModel>()->inventory;
        EXPECT_EQ(account.orders.size(), 1u);
        EXPECT_EQ(inventory.spins, 0);
        EXPECT_EQ(inventory.coins, account.coins);
        EXPECT_EQ(inventory.cash, account.cash);
        EXPECT_GE(inventory.cash, 20) << "the jackpot of the second tier";
    };
    play(
        {R"(servers {"daily_chip": true, "slots": [1, 1, 5], "player": {"experience": 5}})",
         R"(servers {"fault": {"route": "special_events", "delay": 15}})",
         "until dropDailyChip_btn by guest_btn collect_btn",
         "wait 1",
         "listen",
         "tap dropDailyChip_btn",
         "wait 5",
         R"(servers {"player": {"spins": 2}, "fault": {"route": "drop_chip", "body": "{\"reward_id\": \"x\"}"}})",
         "tap middle",
         FAILED,
         "wait 1",
         "until closeBtn",
         "tap left",
         "until NOTIFY_FREE_CHIP",
         "log at position left, with tier 1",
         "until skip",
         "tap right",
         "until store_cancel",
         "tap store_cancel",
         FAILED,
         "wait 1",
         R"(servers {"fault": {"route": "drop_chip", "times": 3, "status": 503}})", //
         "tap right",
         "until store_buy",
         "tap store_buy",
         FAILED,
         "wait 1",
         R"(servers {"fault": {"route": "drop_chip", "status": 429}})", //
         "tap left",
         FAILED,
         "wait 1",
         R"(servers {"fault": {"route": "drop_chip", "status": 400}})", //
         "tap left",
         FAILED,
         "wait 1",
         R"(servers {"fault": {"route": "drop_chip", "status": 422}})", //
         "tap left",
         FAILED,
         "wait 1",
         "tap middle",
         DROPPED,
         "log at position middle, with tier 2",
         "until skip",
         "tap skip",
         "until LobbyNavigationEvent.DAILY_ZORVIK_HIDDEN",
         "dismiss closeBtn",
         "until play_label",
         "balances"},
        [&](practice::BackEnds& all) { servers = &all; });
    EXPECT_EQ(heard, ".............Crowd Ding RewardUpdate RewardFocus2 RewardFocus "
                     ".............JackpotCrowd JackpotDing RewardUpdate RewardFocus2 RewardFocus ");
}

TEST_F(ChipPlay, AChipWhosePaymentHadNoAnswerFallsAllTheSame) {
    play({TO_LOBBY, "tap board", "until skip", "wait 5",
          R"(servers {"fault": {"route": "google_orders", "cut": true, "done": true}})", //
          "tap left", "until alert/0 by store_buy", "tap alert/0", "until free_label", "tap left", DROPPED});
}

TEST_F(ChipPlay, AChipThatHasNotFallenIsNeitherSoldAgainNorSaidToBeGone) {
    play({TO_LOBBY, "tap board", "until skip", "wait 4",
          R"(servers {"fault": {"route": "drop_chip", "cut": true, "status": 503}})", //
          "tap left", "until store_buy", "wait 1",
          R"(servers {"fault": {"route": "GET /main/users/100001 ", "cut": true, "times": 5}})", //
          "tap store_buy", "wait 7", "tap skip", "wait 2", "dismiss closeBtn", "tap board", "until skip",
          "wait 4", "tap left", DROPPED});
}

TEST_F(ChipPlay, NobodyIsToldOfAnothersChip) {
    play({R"(servers {"player": {"level": 8, "spins": 1}})", "until btn_connect", "person 900000000000009",
          "until free_label by btn_connect collect_btn free_chip board dropDailyChip_btn", "wait 3",
          R"(servers {"fault": {"route": "drop_chip", "cut": true, "status": 503}})", "tap left", FAILED,
          "wait 1", "tap skip", "wait 2", "until btn_fb by gear", "until guest_btn by btn_fb", "wait 3",
          "until AppEvent.ACTIVE_LOBBY by guest_btn collect_btn", "dismiss closeBtn", "until skip by board",
          "wait 4", "until store_cancel by left"});
}

TEST_F(ChipPlay, AFreeChipThatComesToTheOpenBoardIsNotSold) {
    play({TO_LOBBY, "tap board", "until skip", "wait 5", R"(servers {"player": {"spins": 1}})", //
          "background", "foreground", "until free_label", "tap left", DROPPED});
}

TEST_F(ChipPlay, WhoHasTwoChipsBuysNone) {
    play({TO_LOBBY, R"(servers {"player": {"spins": 2}})", "background", "foreground", "until free_chip",
          "until middle by board dropDailyChip_btn", "wait 4", "tap middle", DROPPED, "wait 15", "tap left",
          DROPPED, "until store_buy 20 by right"});
}

TEST_F(ChipPlay, ASpecialEventIsPlayedForItsOwnPrizes) {
    play({R"(servers {"settings": {"active_zorvik_board_event_id": "keys_event"}})",
          R"(servers {"daily_chip": true, "slots": [2], "player": {"experience": 5}})", //
          "until dropDailyChip_btn by guest_btn collect_btn", "wait 1", "tap dropDailyChip_btn",
          "until prize_2/icon_key", "until prize_2/nbr_2", "wait 5", "tap left", "until won_prize/icon_key",
          "until prize_2/nbr_4"});
}

TEST_F(ChipPlay, WhoWaitsForTheBoardGoesOnIfItCannotCome) {
    const std::string gone = "until DailyZorvikPluginEvent.DAILY_ZORVIK_CLEARED";
    play({R"(servers {"fault": {"route": "special_events", "status": 404, "times": 3}})", TO_LOBBY,
          // The board has no prizes to show until its event is known, which is asked for until it comes.
          "until alert/0 by board", "tap alert/0", "wait 30",
          R"(servers {"fault": {"route": "daily_zorvikAtlas.png", "times": 2, "status": 404}})", //
          "tap board", gone, "tap alert/0", "wait 1", "tap board", "until prize_1/icon_coin", "until skip",
          "tap closeBtn", gone, "wait 1", //
          R"(servers {"maintenance": true})", "tap board", "until LobbyNavigationEvent.CLOSE_DAILY_ZORVIK"});
}

} // namespace
} // namespace bingo
