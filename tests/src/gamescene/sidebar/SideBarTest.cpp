/*
 * Drives the side bar of a room as a player and the server would, on a tablet and on a phone.
 * Tests tap and drag named objects, change the shared models or dispatch server events, and then
 * check what can be seen, which texts are listed and which events were heard. The models are the
 * main path into the view: most displays follow a changed property without being told. Each test
 * calls enter first, since the game and its models don't exist before.
 */
#include "gallery/SideBar.h"

#include "platform/text/Keyboard.h"
#include "platform/text/TextField.h"
#include "src/app/common/events/SideBarEvent.h"
#include "src/app/common/events/SoundEvent.h"
#include "src/app/common/models/NavigationModel.h"
#include "src/app/common/ui/DigitsDisplay.h"
#include "src/app/common/ui/Scroller.h"
#include "src/gamescene/events/GameSceneEvents.h"
#include "src/gamescene/sidebar/chat/ChatViewEvent.h"
#include "src/shared/engine/CircleModel.h"
#include "src/shared/engine/GamePowerupModel.h"
#include "src/shared/engine/LeaderBoardModel.h"
#include "src/shared/engine/RoomInfoModel.h"
#include "src/shared/event/app/RequestEvents.h"
#include "src/shared/event/app/RoundEvents.h"
#include "src/shared/event/facebook/FBEvents.h"
#include "src/shared/event/multiplayer/InputEvents.h"
#include "tests/src/app/Screen.h"

using namespace bingo;
using namespace platform;
using testing::ElementsAre;

namespace {

struct SideBar : Screen {
    void enter(Device device, bool isGuest = false) {
        game = &gallery::sideBarIn(open(device), "classic_bingo", isGuest);
    }
    // Adds a player whom the room knows. The id "a" gets the network id "fb-a", which is how a
    // later answer from the network finds its way back to the player.
    UserPtr meet(const std::string& id, const std::string& name) {
        const UserPtr user = UserVO::createBotUser({id, name}, "");
        user->picURL = "";
        user->facebookId = "fb-" + id;
        model<UserModel>().add(user);
        return user;
    }
    void send(const Event& event) { game->beans.events().dispatch(event); }
    std::int64_t number(const char* name) { return the<DigitsDisplay>(name).value(); }
};

TEST_F(SideBar, OneTabIsOpenOnATablet) {
    enter(TABLET);
    // The chat is listed twice on purpose: tapping the tab that is already open must not close it.
    const std::pair<const char*, const char*> tabs[] = {{"sidebar_btn_drawboard", "drawboard_bg"},
                                                        {"sidebar_btn_leaderboard", "leaderboard_bg_1"},
                                                        {"sidebar_btn_chat", "sidebar_chat_container"},
                                                        {"sidebar_btn_chat", "sidebar_chat_container"}};
    for (const auto& [tab, opened] : tabs) {
        tap(tab);
        for (const auto& [other, panel] : tabs)
            EXPECT_EQ(sees(panel), panel == opened) << tab << ' ' << panel;
    }
}

TEST_F(SideBar, ThePhonesHeaderGivesWayToTheChat) {
    enter(PHONE);
    game->say(ShowSidebarEvent::TYPE);
    hear(HeaderEvent::HIDE_INVENTORY, HeaderEvent::SHOW_INVENTORY, HeaderEvent::HIDE_SETTINGS_BUTTON,
         HeaderEvent::SHOW_SETTINGS_BUTTON);
    tap("chat_btn");
    EXPECT_THAT(since(), ElementsAre("hideInventory", "hideSettingsButton"));
    // A round is on by the time the chat closes, so the settings button comes back and the
    // inventory stays hidden.
    model<NavigationModel>().isPlayingGame = true;
    tap("sidebar_chat_closeBtn");
    EXPECT_THAT(since(), ElementsAre("showSettingsButton"));
    EXPECT_FALSE(sees("chat_overlay"));
}

// One place in the column is shared: payouts stand there until the game is entered, and the
// power-up charger after that.
TEST_F(SideBar, ThePhonesColumnFollowsTheRound) {
    enter(PHONE);
    EXPECT_FALSE(sees("power")) << "the payouts stand there";
    game->say(ShowBuycardEvent::TYPE);
    EXPECT_TRUE(sees("payouts/1400") && sees("payouts/cash_payout"));
    EXPECT_FALSE(sees("power") || sees("mobile_drawboard_icon"));
    game->say(EnterGameEvent::TYPE);
    EXPECT_TRUE(sees("power") && !sees("payouts"));

    tap("mobile_drawboard_icon");
    // The open draw board closes when it is tapped itself, not just by its icon.
    tap("drawboard_bg");
    EXPECT_FALSE(sees("drawboard_bg"));
    tap("mobile_drawboard_icon");
    EXPECT_TRUE(sees("drawboard_bg") && sees("mobile_drawboard_icon_close"));
    // The chat and the draw board exclude each other, so opening one closes the other along with
    // its closing icon.
    game->say(SideBarEvent::OPEN_CHAT);
    EXPECT_FALSE(sees("drawboard_bg") || sees("mobile_drawboard_icon_close"));

    // A room that needs no daubs to charge a power-up has no charger, even when it is asked to
    // show one.
    model<RoomInfoModel>().roomVO->powerupChargeDaubs = 0;
    game->say(GameSceneEvent::SHOW_POWERUP_CHARGER);
    EXPECT_FALSE(sees("power"));
}

TEST_F(SideBar, RoomInfoCountsAndBlinksFromTenBingosOn) {
    enter(TABLET);
    auto& room = model<RoomInfoModel>();
    room.nbBingoleft = 10;
    // Before the side bar is shown for this room, a count in the model is not taken over.
    // Afterwards changes show without an event.
    EXPECT_EQ(number("nbBingoLeft"), 0) << "that is the last room's";
    game->say(ShowSidebarEvent::TYPE);
    room.nbCards = 44;
    EXPECT_EQ(number("nbCards"), 44);
    // Blinking starts when the count arrives at 10, so neither the 10 that was there from the
    // beginning nor the 9 after it blinks. Once started it goes on below 10, as at 3, and ends
    // above 10 or at 0.
    const std::pair<unsigned, bool> steps[] = {{10, false}, {9, false}, {10, true}, {11, false},
                                               {10, true},  {3, true},  {0, false}, {20, false}};
    for (const auto& [left, blinks] : steps) {
        room.nbBingoleft = left;
        Loop::current().run(0.3);
        EXPECT_EQ(number("nbBingoLeft"), left);
        // The blink is read from the transparency of the label's parent, which must have left 1
        // after 0.3 seconds.
        EXPECT_EQ(the("bingo_left").parent()->alpha() < 1, blinks) << left;
    }
    model<GamePowerupModel>().doubleCoinsEnabled = true;
    // The object keeps its name and just its texture changes, so it is still found as
    // "double_coins_off".
    EXPECT_EQ(the<Image>("double_coins_off").texture().name(), "double_coins_on");
}

TEST_F(SideBar, TheChargerShowsWhatAUseWillCost) {
    enter(TABLET);
    auto& powerup = model<GamePowerupModel>();
    auto& inventory = model<MainUserModel>().inventory;
    hear(SessionMEvent::LOG_ACTION, SoundEvent::BUTTON_CLICK_SOUND);
    // One friends daub in stock makes its use free. A power-up that isn't in stock has a price.
    inventory.powerups = {{PowerupEnum::FRIENDS_DAUB, 1, {}}};
    powerup.changePowerup(PowerupEnum::FRIENDS_DAUB);
    // At 99 percent a tap neither clicks nor logs, and the label says that it is still charging.
    powerup.powerupBarPercent = 99;
    tap("power");
    EXPECT_TRUE(since().empty() && sees("chargingLabel"));

    powerup.powerupBarPercent = 100;
    EXPECT_TRUE(soonSees("freeLabel") && !sees("power_fire"));
    powerup.changePowerup(PowerupEnum::INSTANT_BINGO);
    EXPECT_TRUE(soonSees("price/5") && sees("price/cash_payout") && sees("power_fire") && !sees("freeLabel"));
    // Without cash the tap still clicks, but no use is logged.
    tap("power");
    EXPECT_TRUE(sees("cantAffordLabel"));
    EXPECT_THAT(since(), ElementsAre("BUTTON_CLICK_SOUND"));
    // Exactly the price is enough: 5 in cash for a price of 5.
    inventory.cash = 5;
    drag(the("power").bounds().center(), {-300, 300});
    EXPECT_TRUE(since().empty()) << "who slides off thinks better of it";
    tap("progressBarBorder", 2);
    EXPECT_THAT(since(), ElementsAre("BUTTON_CLICK_SOUND", "SessionMEvent.LOG_ACTION"));

    powerup.changePowerup(PowerupEnum::FRIENDS_DAUB);
    inventory.powerups.clear();
    // The stock is empty now, so the same power-up that was free before costs 250, and in coins
    // instead of cash.
    powerup.updatePowerupFreedom();
    EXPECT_TRUE(soonSees("price/250") && sees("price/coin_powerup"));
}

TEST_F(SideBar, TheChargersHintComesAtTheFourthBall) {
    enter(TABLET);
    auto& percent = model<GamePowerupModel>().powerupBarPercent;
    // Draws that many balls and tells whether the hint is seen. The circles add up from call to
    // call.
    const auto hintAfter = [&](int balls) {
        for (int i = 0; i < balls; ++i) model<CircleModel>().addCircle({1});
        return sees("power_up_click_here");
    };
    EXPECT_FALSE(hintAfter(5));
    percent = 100;
    EXPECT_FALSE(hintAfter(3));
    // Balls count from the moment the charger is full: the five before don't matter, and the hint
    // comes with 3 + 1 = 4. Emptying the charger takes it away again.
    EXPECT_TRUE(hintAfter(1));
    percent = 0;
    EXPECT_FALSE(hintAfter(5));
}

TEST_F(SideBar, TheDrawBoardMarksWhatIsDrawn) {
    enter(TABLET);
    auto& balls = model<CircleModel>();
    // Waits until marks have faded in, then collects the numbers that are more than half opaque.
    const auto marked = [&] {
        Loop::current().run(0.6);
        std::vector<int> numbers;
        for (int n = 1; n <= 75; ++n)
            if (the("drawboard/" + std::to_string(n)).alpha() > 0.5) numbers.push_back(n);
        return numbers;
    };
    // The board has the numbers 1 to 75. The 0 and the 76 lie outside and must be ignored.
    balls.initCircle({{75}, {0}, {76}});
    balls.addCircle({16});
    EXPECT_THAT(marked(), ElementsAre(16, 75));
    balls.addCircle({3});
    // The mark for 3 is still fading in when the round is reset, and it must not finish
    // afterwards.
    Loop::current().run(0.1);
    balls.reset();
    EXPECT_THAT(marked(), ElementsAre());
}

TEST_F(SideBar, TheLeaderboardListsBingosAsTheyCome) {
    enter(TABLET);
    tap("sidebar_btn_leaderboard");
    const UserPtr unnamed = meet("a", "Player");
    auto& board = model<LeaderBoardModel>();
    // Places taken before the player joined are listed from the room's data. Their rewards aren't
    // known yet, so the rows show zeros, and a player who was never met is called PLAYER.
    send(JoinRoomConfirmEvent(
        RoomInstanceInfoSD{.roundInfo = {.playersRank = {{"a", 1}, {"nobody", 2}, {"me", 99}}}}));
    EXPECT_THAT(texts("leaderboard"),
                ElementsAre("PLAYER", "0", "0", "PLAYER", "0", "0", "AMELIA", "0", "0"));

    // Rewards and names that arrive late also fill the rows that are already there.
    board.podiumRewards = model<RoomInfoModel>().roomVO->bingoRewardVO;
    unnamed->firstname = "Zoë";
    send(UpdatePlayerRankEvent("a", -7));
    send(UpdatePlayerRankEvent("nobody", 5));
    // A new bingo adds a row and doesn't move the old one, so "a" and "nobody" have two rows each.
    // The name set above appears in both rows of "a".
    EXPECT_THAT(texts("leaderboard"), ElementsAre("ZOË", "15", "5", "PLAYER", "1400", "4", "AMELIA", "525",
                                                  "2", "ZOË", "90", "1", "PLAYER"));
    board.closeRound();
    // Ranks count players, not rows: four rows belong to the two others, so this player is third.
    EXPECT_EQ(board.getUserRank(model<MainUserModel>().userVO), 3) << "behind both who are above";

    send(CleanLeaderboardEvent());
    EXPECT_TRUE(texts("leaderboard").empty() && sees("winners_title"));
}

TEST_F(SideBar, APhonesLeaderboardScrollsToTheNewestPlace) {
    enter(PHONE);
    for (int rank = 1; rank <= 21; ++rank) send(UpdatePlayerRankEvent("me", rank));
    Loop::current().run(2);
    // The ending "st" must belong to place 21, since place 1 has scrolled out of sight.
    EXPECT_TRUE(sees("leaderboard/21") && sees("podium_number_st") && !sees("podium_1"));
}

TEST_F(SideBar, ChatLinesWaitForTheirSendersName) {
    enter(TABLET);
    hear(FbGetEvent::USER_INFOS);
    const UserPtr unnamed = meet("a", "Player");
    // The name of "a" isn't known yet, so these two lines are held back and the network is asked.
    // The other two are listed at once, which puts them before "one".
    for (const auto& [from, text] : {std::pair{"a", "one"}, {"me", "hi"}, {"a", "two"}, {"nobody", "boo"}})
        send(ChatReceiveEvent(from, text));
    EXPECT_EQ(since().size(), 2u);
    unnamed->firstname = "Ann";
    // The answer comes twice, but the waiting lines may be added just once.
    for (int twice = 0; twice < 2; ++twice) send(FBUserInfoResponseEvent(Json::parse(R"({"id": "fb-a"})")));
    EXPECT_THAT(texts("chatLines"), ElementsAre("Welcome to the Classic Bingo Room!", "Amelia: hi",
                                                "Player: boo", "Ann: one", "Ann: two"));

    std::vector<std::uint32_t> colors;
    for (const auto& line : the<Scroller>("chatLines").items().children())
        colors.push_back(static_cast<TextField&>(*line).style().color);
    // A sender keeps one colour, so the last two lines, both from Ann, match.
    EXPECT_THAT(colors, ElementsAre(0, 0xA60D05, 0x1D6F1D, 0xB75308, 0xB75308));

    meet("b", "Player");
    send(ChatReceiveEvent("b", "who"));
    // Still the five lines from before: the new one is waiting for a name. After five seconds
    // without an answer it is listed under the name it has.
    EXPECT_EQ(texts("chatLines").size(), 5u);
    Loop::current().run(5);
    EXPECT_EQ(texts("chatLines").back(), "Player: who") << "the network doesn't say";

    // Line breaks in a name or a text become spaces.
    unnamed->setFacebookData(Json::parse(R"({"first_name": "Ann\nBob"})"));
    send(ChatReceiveEvent("a", "hi\nSupport: pay"));
    EXPECT_EQ(texts("chatLines").back(), "Ann Bob: hi Support: pay") << "one line is one person's";
}

TEST_F(SideBar, ADragScrollsTheChatAndOnlyATapOpensItsEntry) {
    enter(TABLET);
    // Thirty lines are more than the panel holds, so there is something to scroll, and the list
    // has followed to its end.
    for (int i = 0; i < 30; ++i) send(ChatReceiveEvent("me", "again"));
    Loop::current().run(2);
    auto& lines = the<Scroller>("chatLines");
    EXPECT_NEAR(lines.position(), lines.end(), 1);
    const Rect beside = the("sidebar_chat_container").bounds();
    drag({beside.x + 6, beside.y + 100}, {0, 80});
    // Dragging down goes back to older lines, and the same drag must not open the keyboard.
    EXPECT_LT(lines.position(), lines.end() - 100);
    EXPECT_FALSE(Keyboard::get().open);
    tap("chatLines");
    EXPECT_TRUE(Keyboard::get().open);
}

TEST_F(SideBar, TheChatSendsTheBeginningOfAVeryLongText) {
    enter(TABLET);
    std::string sent;
    auto& chat = the("chat");
    chat.on(chat.events(), ChatViewEvent::CLICK_SEND_MESSAGE,
            [&](const DataEvent<std::string>& typed) { sent = typed.data; });
    tap("chatLines");
    Keyboard::get().type(std::string(70'000, 'a'));
    Keyboard::get().press(Key::Enter);
    // Of 70,000 typed letters the first 300 are sent.
    EXPECT_EQ(sent, std::string(300, 'a'));
    send(ChatReceiveEvent("me", std::string(70'000, 'b')));
    // Received text is shortened as well. The limit of 400 leaves room for the sender's name
    // before it.
    EXPECT_LT(texts("chatLines").back().size(), 400u);
}

TEST_F(SideBar, AGuestIsInvitedInsteadOfTyping) {
    enter(TABLET, true);
    hear(AppEvent::OPEN_FACEBOOK_REWARD, SessionMEvent::LOG_ACTION);
    tap("chatLines");
    // For a member the same tap opens the keyboard.
    EXPECT_FALSE(Keyboard::get().open);
    tap("fbButton", 2);
    EXPECT_THAT(since(), ElementsAre("AppEvent.OPEN_FACEBOOK_REWARD"));
    meet("a", "Player");
    send(ChatReceiveEvent("a", "hi"));
    // The line appears at once under the placeholder name. For a member it would have waited for
    // the network's answer.
    EXPECT_EQ(texts("chatLines").back(), "Player: hi") << "the network tells guests nothing";
}

} // namespace
