/*
 * Checks the lobby's screen by changing models or sending the answers a server would give, then
 * looking at what is in sight and which events the taps send. Some views follow a model by
 * themselves, while others need an event or a new entry into the lobby before they change, so the
 * steps between a change and its check matter. Most tests tap a button twice to show that it acts
 * once. Time passes when a test lets it, which is how movements, fades and countdowns come to
 * their end.
 */
#include "gallery/Lobby.h"
#include "src/lobby/bingoclub/FriendBarEvent.h"
#include "src/lobby/dailyzorvik/DailyZorvikEvents.h"
#include "src/lobby/mailbox/MailboxEvents.h"
#include "src/lobby/mailbox/MailboxModel.h"
#include "src/shared/app/Ads.h"
#include "src/shared/app/Extras.h"
#include "src/shared/app/Rooms.h"
#include "src/shared/app/Settings.h"
#include "src/shared/event/app/NavigationEvents.h"
#include "src/shared/event/app/RequestEvents.h"
#include "src/shared/event/facebook/FBEvents.h"
#include "src/shared/event/rest/InputEvents.h"
#include "src/shared/event/rest/OutputEvents.h"
#include "src/soundsystem/SoundStage.h"
#include "tests/src/app/Screen.h"

using namespace bingo;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

struct LobbyViews : Screen {
    // Has to stay above the two references, which are bound to models inside lobby.game; members
    // are initialised in the order they are declared.
    gallery::Lobby lobby{open(TABLET)};
    RoomModel& rooms = lobby.game.need<RoomModel>();
    SettingsModel& settings = lobby.game.need<SettingsModel>();

    LobbyViews() {
        game = &lobby.game;
        // The place in the line of listeners: this one gets INIT_MAILBOX ahead of those that would
        // load the mailbox, and stop() keeps it from them.
        constexpr int first = 255;
        const auto keepClosed = [](const Event& mailbox) { mailbox.stop(); }; // it would cover the views
        game->beans.events().listen(MailboxPluginEvent::INIT_MAILBOX, keepClosed, first);
    }

    void pass(double seconds) { platform::Loop::current().run(seconds); }
    void say(const Event& event) { game->beans.events().dispatch(event); }
    // Needs a selected room, so the lobby must have been built before.
    std::string centre() const { return rooms.currentSelectedRoom()->id; }
    // Waits until the ring has come to rest, since a tap during its movement is ignored.
    void turn(const char* arrow) { tap(arrow), pass(0.6); }
    // The centre room is chosen on entry, so a changed model shows its effect on the choice after
    // this.
    void enterAgain() { lobby.leave(), lobby.enter(); }
    // The featured room is kept in two places, the settings and the room model, and both must
    // agree.
    void feature(const std::string& room) {
        settings.setSettingById(SettingEnum::FEATURED_ROOM_ID, room);
        rooms.setFeaturedRoom(room);
    }
    void addAd(AdPositionEnum position, const char* picture, const char* action = "") {
        model<AdsModel>().addAd(
            std::make_shared<AdVO>("", "", position, action, "[media]/buttons/" + std::string(picture)));
    }
};

// The last room played comes before the featured one, and that before the latest unlocked: zorvik
// with neither, easter once it is featured, thrask once it has been played although easter is
// still featured. For a newcomer the featured room is passed over.
TEST_F(LobbyViews, OpensOnTheLastRoomTheFeaturedOneOrTheLatest) {
    lobby.enter();
    EXPECT_EQ(centre(), "zorvik") << "unlocked at 16";
    feature("easter");
    enterAgain();
    EXPECT_EQ(centre(), "easter");
    lobby.inventory.experience = 0;
    lobby.user.userVO->stats.level = 1;
    enterAgain();
    EXPECT_EQ(centre(), "classic_bingo") << "a newcomer isn't led to the featured room";
    rooms.lastRoomPlayed = "thrask";
    enterAgain();
    EXPECT_EQ(centre(), "thrask");
    // Still six after several entries, so leaving takes down what entering put up.
    EXPECT_EQ(model<Skeleton>().lobbyContainer->size(), 6u);
    lobby.leave();
    EXPECT_EQ(model<Skeleton>().lobbyContainer->size(), 0u);
}

TEST_F(LobbyViews, TheRingTurnsAndOnlyOpenRoomsArePlayed) {
    rooms.lastRoomPlayed = "classic_bingo";
    rooms.getRoomById("tullix")->availability = "disabled";
    feature("christmas");
    hear(AppEvent::ROOM_SELECTED);
    // Built but not yet active: until ACTIVE_LOBBY is sent, neither the room nor the arrow may
    // answer a tap.
    lobby.build();
    tap("classic_bingo");
    tap("next_room");
    EXPECT_EQ(centre(), "classic_bingo");

    game->say(AppEvent::ACTIVE_LOBBY);
    tap("next_room", 2);
    pass(1);
    EXPECT_EQ(centre(), "tullix") << "the second tap came while it moved";
    EXPECT_TRUE(sees("coming_soon"));
    EXPECT_FALSE(sees("play_label") || sees("players"));
    tap("tullix");
    turn("previous_room");
    // From tullix back over classic_bingo to super_vessamors; one more turn below reaches
    // christmas.
    turn("previous_room");
    EXPECT_EQ(centre(), "super_vessamors");
    EXPECT_TRUE(sees("carousel/lock") && sees("carousel/52") && sees("super_vessamors/ribbon_vip"));
    tap("super_vessamors");
    // Covers the taps so far: on a room before the lobby was active, on the disabled tullix and on
    // the locked super_vessamors.
    EXPECT_THAT(since(), IsEmpty());

    turn("previous_room");
    EXPECT_TRUE(sees("play_label") && sees("christmas/ribbon_feat"));
    EXPECT_FALSE(sees("carousel/lock") || sees("christmas/veil"));
    const auto& music = *model<SoundStage>().getSound("assets.music.LobbyLoop");
    tap("christmas", 2);
    EXPECT_THAT(since(), ElementsAre("roomSelected"));
    EXPECT_EQ(rooms.lastRoomPlayed, "christmas");
    // tap() throws for a button that can't be used, and after a room is chosen the whole menu is
    // in that state.
    EXPECT_THROW(tap("storeBtnImg"), std::runtime_error) << "the menu rests too";
    pass(1);
    EXPECT_EQ(music.volume(), 0);
    enterAgain();
    // The music fades rather than jumps: it is silent a second after the choice and back at full
    // volume by now.
    pass(1.1);
    EXPECT_EQ(music.volume(), 1);
}

TEST_F(LobbyViews, AnotherFeaturedRoomTakesTheRibbonAndLeavesThePlayButtonAlone) {
    rooms.lastRoomPlayed = "classic_bingo";
    feature("classic_bingo");
    lobby.enter();
    pass(3);
    EXPECT_TRUE(sees("classic_bingo/ribbon_feat") && sees("play_label"));
    feature("tullix");
    // Makes the lobby look at the featured room again without a new entry. The ribbon must go
    // while the play button stays as it was.
    say(SettingResponseEvent());
    EXPECT_TRUE(sees("play_label"));
    EXPECT_FALSE(sees("classic_bingo/ribbon_feat"));
}

TEST_F(LobbyViews, TheBandFollowsTheCentreRoom) {
    auto& meters = model<SpindlexProgressionModel>();
    auto& refill = model<EnergyRefillModel>();
    // A progress of 3 lights I_gold but not N_gold; the 8 registered further down lights X_gold
    // and brings the congratulations.
    meters.registerRoomProgression({"zorvik", 3});
    refill.isTimerRunning = true, refill.remainingTimer = 125;
    lobby.enter();
    EXPECT_TRUE(sees("I_gold"));
    EXPECT_FALSE(sees("N_gold"));
    const auto says = [this](const char* words) { return (std::ranges::count(texts("band"), words)); };
    auto& collections = model<CollectionModel>();
    // Four pieces of one item count once, so the text is 1/5 and not 4/5, and the other two stay
    // at 0/5.
    collections.getCollectionItemByRoomId("zorvik")->cash[1]->quantity = 4;
    EXPECT_EQ(says("1/5"), 1);
    EXPECT_EQ(says("0/5"), 2);

    EXPECT_TRUE(sees("countdown"));
    refill.remainingTimer = 0;
    // The countdown is gone a little over a second after the time left has become 0, with no event
    // sent.
    pass(1.1);
    EXPECT_FALSE(sees("countdown"));
    meters.registerRoomProgression({"zorvik", 8});
    game->say(SpindlexEvent::PROGRESS_UPDATED);
    EXPECT_TRUE(sees("congratulations") && sees("X_gold"));

    say(MultiRoomInfosResponseEvent(MultiRoomInfosSD{"zorvik", 12345, 2}));
    // News of a room that isn't in the centre must not replace the 12345 players of zorvik.
    say(MultiRoomInfosResponseEvent(MultiRoomInfosSD{"dravel", 7, 1}));
    EXPECT_TRUE(sees("players/12345"));
    hear(AppEvent::OPEN_COLLECTIONS);
    tap("suites", 2);
    EXPECT_THAT(since(), ElementsAre("AppEvent.OPEN_COLLECTIONS"));
}

TEST_F(LobbyViews, TheMenuLeadsOnAndCounts) {
    lobby.enter();
    hear(MailboxEvent::REQUEST_SHOW_MAILBOX, AppEvent::OPEN_COLLECTIONS, AppEvent::OPEN_SOFT_CURRENCY_TICKETS,
         AppEvent::OPEN_FACEBOOK_REWARD, MobileUtilsEvent::OPEN_FB_FAN_PAGE, SessionMEvent::OPEN_SESSION_M);
    for (const char* button :
         {"mailboxBtnImg", "collectionBtnImg", "storeBtnImg", "friendBarBtnImg", "fanPageBtnImg"})
        tap(button, 2);
    EXPECT_THAT(since(), ElementsAre("MailboxEvent.REQUEST_SHOW_MAILBOX", "AppEvent.OPEN_COLLECTIONS",
                                     "AppEvent.OPEN_SOFT_CURRENCY_TICKETS", "AppEvent.OPEN_FACEBOOK_REWARD",
                                     "MobileUtilsEvent.OPEN_FB_FAN_PAGE"));

    EXPECT_TRUE(sees("fb_logo"));
    // The count is shown as 99 at most and takes the place of the logo. No event is needed, as the
    // view follows the model.
    model<MailboxModel>().numMailboxItems = 150;
    EXPECT_TRUE(sees("messages/99"));
    EXPECT_FALSE(sees("fb_logo"));
    // Unclaimed rewards alone don't bring the badge; SessionM has to be enabled too.
    model<SessionMModel>().unclaimedAchievementCount = 3;
    EXPECT_FALSE(sees("rewards"));
    model<SessionMModel>().isEnabled = true;
    EXPECT_TRUE(sees("rewards"));
    pass(1);
    tap("sessionMBtnImg");
    EXPECT_THAT(since(), ElementsAre("SessionMEvent.OPEN_SESSION_M"));
}

TEST_F(LobbyViews, TheLeftButtonPromotesWhatIsWantedMost) {
    using enum AdPositionEnum;
    lobby.enter();
    // The rows build on each other, so their order matters. The guide gives way to the store ad
    // and that to the starter pack, which goes once the player has spent something. The featured
    // room counts when it is open, then Tapjoy once enabled, the sale and the offer each take
    // over, and a newcomer gets the guide again. The row after ROOM_SELECTED enters the lobby
    // again because the menu rests once a room is chosen.
    const struct {
        std::function<void()> change;
        const char* picture;
        EventKind leadsTo;
    } steps[] = {
        {[] {}, "game_guide_icon", AppEvent::OPEN_GAME_GUIDE},
        {[&] { addAd(BL_STORE, "power-ups.png", "PowerUps"); }, "ad", AppEvent::OPEN_SOFT_CURRENCY_POWERUPS},
        {[&] { lobby.setSales({SaleScope::STARTER_PACK}), feature("easter"); }, "starter_pack_icon",
         LobbyNavigationEvent::SHOW_STARTER_PACK},
        {[&] { lobby.user.totalSpent = 1; }, "ad", AppEvent::OPEN_SOFT_CURRENCY_POWERUPS},
        {[&] {
             rooms.getRoomById("easter")->availability = "disabled", addAd(BL_FEATURED_ROOM, "featured.png");
         },
         "ad", AppEvent::OPEN_SOFT_CURRENCY_POWERUPS},
        {[&] { rooms.getRoomById("easter")->availability = "active", addAd(BL_TAPJOY, "free-cash.png"); },
         "badge", AppEvent::ROOM_SELECTED},
        {[&] { enterAgain(), settings.setSettingById(SettingEnum::TAPJOY_ENABLED, "true"); }, "ad",
         TapJoyBingoEvent::SHOW_TAPJOY_CASH_OFFERS},
        {[&] { addAd(BL_SALE, "sale.png", "COINS"), settings.specialSaleEnabled = true; }, "ad",
         AppEvent::OPEN_HARD_CURRENCY_COINS},
        {[&] { addAd(BL_LOBBY_OFFER, "tickets.png"), lobby.setSales({SaleScope::LOBBY_OFFER}); }, "ad",
         LobbyNavigationEvent::SHOW_OFFERS_POPUP},
        {[&] { lobby.user.totalSpent = 0, lobby.inventory.experience = 0; }, "game_guide_icon",
         AppEvent::OPEN_GAME_GUIDE},
    };
    for (const auto& step : steps) {
        step.change();
        // The answer makes the button choose again from the changed models.
        say(UserSummaryResponseEvent());
        int heard = 0;
        // Listens for this row's event alone. The tie must end within the row, because the
        // listener refers to the local heard and several rows lead to the same event.
        const auto tie = game->beans.events().listen(EventType<Event>(step.leadsTo.text()), [&] { ++heard; });
        tap("announcement/" + std::string(step.picture));
        EXPECT_EQ(heard, 1) << step.leadsTo.text();
        tie->end();
        // Clears away the popup that the tap may have opened, so that the next row finds the
        // button uncovered.
        game->say(PopupStackEvent::CLEAR_ALL_STACKS);
        pass(1);
    }
    EXPECT_EQ(rooms.lastRoomPlayed, "easter");
}

TEST_F(LobbyViews, TheBoardIsLoadedOnceAndOpensAsAskedFor) {
    using Board = DailyZorvikPluginEvent;
    hear(Board::INIT_DAILY_ZORVIK, Board::CLEAR_DAILY_ZORVIK, ZorvikBoardEvent::OPEN_DEFAULT,
         ZorvikBoardEvent::OPEN_NO_CLOSE, InitFailedEvent::TYPE);
    // With these events stopped no board is loaded, and the test sends DAILY_ZORVIK_INITIALIZED
    // when the board is to be ready.
    for (const auto& type : {Board::INIT_DAILY_ZORVIK, ZorvikBoardEvent::OPEN_DEFAULT,
                             ZorvikBoardEvent::OPEN_NO_CLOSE}) // the test stands in for the board
        game->beans.events().listen(type, [](const Event& event) { event.stop(); });
    lobby.enter();
    EXPECT_FALSE(sees("free_chip") || sees("special"));
    lobby.inventory.spins = 3;
    lobby.refresh();
    pass(1);
    EXPECT_TRUE(sees("free_chip") && sees("board_glow"));
    lobby.inventory.spins = 0;
    lobby.refresh();
    EXPECT_FALSE(sees("free_chip") || sees("board_glow"));

    const std::string init(Board::INIT_DAILY_ZORVIK.text());
    // Two taps start one load, and the opening waits until the board has reported that it is
    // ready.
    tap("board", 2);
    game->say(Board::DAILY_ZORVIK_INITIALIZED);
    EXPECT_THAT(since(), ElementsAre(init, "ZorvikBoardEvent.OPEN_DEFAULT"));

    game->say(LobbyNavigationEvent::SHOW_DAILY_ZORVIK, true);
    // A failed load must not leave the lobby waiting: the next request has to start the load
    // again. The since() after it drops the first attempt, so the list below is that of the
    // second.
    say(InitFailedEvent(Board::INIT_DAILY_ZORVIK));
    since();
    game->say(LobbyNavigationEvent::SHOW_DAILY_ZORVIK, true);
    game->say(Board::DAILY_ZORVIK_INITIALIZED);
    // Once hidden, the board is cleared away, so the tap below has to load it anew.
    game->say(LobbyNavigationEvent::DAILY_ZORVIK_HIDDEN);
    EXPECT_THAT(since(),
                ElementsAre(init, "ZorvikBoardEvent.OPEN_NO_CLOSE", Board::CLEAR_DAILY_ZORVIK.text()));

    // Starts a load that is still under way when the lobby is left; its end must not open a board
    // in the next stay.
    tap("board");
    model<ZorvikBoardModel>().eventType = "cash_event";
    enterAgain();
    since();
    game->say(Board::DAILY_ZORVIK_INITIALIZED);
    EXPECT_THAT(since(), IsEmpty()) << "it was asked for in another stay";
    EXPECT_TRUE(sees("chip_gold") && sees("special"));
}

TEST_F(LobbyViews, TheFriendBarAsksForFriendsAndTheirGifts) {
    const std::string asked(UserGetOutgoingMessagesForFriendEvent::TYPE.text()),
        invited(FBFriendInviteEvent::TYPE.text()), posted(UserSendOutgoingMessageEvent::TYPE.text());
    hear(UserGetOutgoingMessagesForFriendEvent::TYPE, FBFriendInviteEvent::TYPE,
         UserSendOutgoingMessageEvent::TYPE, FbGetEvent::FRIENDS_INFOS);
    lobby.user.userVO->isGuest = false;
    lobby.enter();
    tap("friendBarBtnImg");
    // With no friends yet, the tap asks for the friend list.
    tap("txt_tap_here");
    EXPECT_THAT(since(), ElementsAre("app/mainUser/get_friends_infos"));

    lobby.addFriends(3);
    const auto friends = *model<FriendModel>().friendList();
    friends[1]->gifting.sendState = GiftSendStateEnum::NOT_AVAILABLE;
    friends[2]->gifting.canBeGifted = false;
    game->say(FbGetEvent::FRIENDS_INFOS_COMPLETE);
    pass(1.5);
    // Two of the three friends are asked about.
    EXPECT_THAT(since(), ElementsAre(asked, asked));
    EXPECT_TRUE(sees("friend/1234")) << "it stays open, and no number is cut";
    for (const char* tile : {"friend#1", "friend#2", "friend#3", "empty_slot#2", "add_friend"}) tap(tile);
    EXPECT_THAT(since(), ElementsAre(invited, posted, invited, invited));

    friends[0]->gifting.sendState = GiftSendStateEnum::AVAILABLE;
    say(UserGetOutgoingMessagesForFriendResponseEvent(UserOutgoingMessagesForFriendSD{.to_user_id = "0"}));
    EXPECT_TRUE(sees("friend/gift_box"));
    // The prize shows what the friend's entry holds, here a key icon and a 2, once the answer to
    // the sent gift arrives.
    friends[0]->gifting.giftCurrency = "keys", friends[0]->gifting.giftAmount = 2;
    UserOutgoingMessageSD gift;
    gift.to_user_id = "0", gift.type = "friend_bar_gift";
    say(UserSendOutgoingMessageResponseEvent(gift));
    pass(0.8);
    EXPECT_TRUE(sees("prize/icon_key") && sees("prize/2"));
    // Puts the prize away. The friend has just been given a gift, so the tap sends nothing.
    tap("friend#1");
    pass(1);
    EXPECT_FALSE(sees("prize") || sees("friend/gift_box"));
    EXPECT_THAT(since(), IsEmpty());
    say(UserGetOutgoingMessagesForFriendResponseEvent(UserOutgoingMessagesForFriendSD{.to_user_id = "0"}));
    tap("friend#1");
    EXPECT_THAT(since(), ElementsAre(invited)) << "the next day";

    tap("closeLabel");
    EXPECT_FALSE(sees("add_friend"));
    tap("friendBarBtnImg");
    EXPECT_TRUE(sees("add_friend"));

    lobby.addFriends(12);
    game->say(FbGetEvent::FRIENDS_INFOS_COMPLETE);
    drag(the("friend#3").bounds().center(), {-300, 0});
    pass(1);
    // Measured a second after the drag, when the row has come to rest.
    const double place = the("friend").bounds().x;
    game->say(FbGetEvent::FRIENDS_INFOS_COMPLETE);
    pass(1.5);
    // Proves that the drag moved the row; had it stayed at its start, the next check would hold
    // even if late friends put it back there.
    EXPECT_LT(place, 0);
    EXPECT_NEAR(the("friend").bounds().x, place, 1) << "late friends move nothing away";
}

} // namespace
