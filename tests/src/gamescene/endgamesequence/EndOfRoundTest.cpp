/*
 * Plays what follows a round: the results, the level up, the mystery locks, the room's meter, the
 * rating prompt and an offer. The fixture stands in for the servers: requests land in a list, and
 * tests answer with response events, refusals or new balances. Loop time is moved by hand, so
 * waits and time limits are checked without real delay. A busy flag and a count of endings show
 * whether the player is held up and whether the sequence let go, once. Later tests look at the
 * choice, purchase and gathering of offers.
 */
#include "gallery/EndOfRound.h"

#include "platform/core/Mistakes.h"
#include "src/app/common/events/SoundEvent.h"
#include "src/app/popup/framework/PopupMediator.h"
#include "src/gamescene/endgamesequence/EndGameSequenceController.h"
#include "src/gamescene/endgamesequence/mysterylocks/LockContent.h"
#include "src/gamescene/endofroundoffers/EndOfRoundOffersLoader.h"
#include "src/gamescene/endofroundoffers/EndOfRoundOffersMediator.h"
#include "src/gamescene/events/GameSceneEvents.h"
#include "src/shared/app/NativeApplication.h"
#include "src/shared/app/Settings.h"
#include "src/shared/engine/CountdownModel.h"
#include "src/shared/engine/LeaderBoardModel.h"
#include "src/shared/engine/RoomInfoModel.h"
#include "src/shared/event/app/NavigationEvents.h"
#include "src/shared/event/app/RequestEvents.h"
#include "src/shared/event/app/RoundEvents.h"
#include "src/shared/event/multiplayer/InputEvents.h"
#include "src/shared/event/rest/InputEvents.h"
#include "src/shared/event/rest/RestServiceErrorEvent.h"
#include "tests/src/app/LostArt.h"
#include "tests/src/app/Screen.h"

using namespace bingo;
using namespace platform;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

/// The screens after a round, in a room whose servers and neighbours are played by the test.
struct EndOfRound : Screen {
    // The models go in before the scene's beans. The popup's skin and mediator are appended to the
    // scene, so they leave with it, and the mediator is its last entry; the test of the offers'
    // choice relies on that to remove it.
    EndOfRound() {
        game = &gallery::afterARound(open(PHONE));
        game->open(popupPlugin);
        game->beans.addAll({make<SettingsModel>(), make<CountdownModel>(), make<RoomInfoModel>(),
                            make<EndOfRoundOffersModel>()});
        const PanelBeans popup = offerPopupBeans();
        scene.insert(scene.end(), {popup.skin, popup.mediator});
        for (const auto& bean : scene) game->beans.add(bean);
        // Requests are kept here and get no answer by themselves, so a test decides when and how
        // each one is answered.
        model<AppEventDispatcher>().sendTo<OutputRestEvent>(
            [this](const auto& request) { asked.push_back(request); });
        listen(AppEvent::OPEN_BUSY_ICON, [this] { isBusy = true; });
        listen(AppEvent::CLOSE_BUSY_ICON, [this] { isBusy = false; });
        // This notification marks the end of the whole sequence. showOffer() adds the end of the
        // offer step to the same counter.
        listen(SessionMEvent::LOCK_NOTIFICATION, [this] { ++ends; });
    }
    void listen(const auto& type, auto handler) { game->beans.events().listen(type, handler); }
    // Settles the loop after the event, so that expectations can follow directly.
    void send(const Event& event) {
        game->beans.events().dispatch(event);
        Loop::current().settle();
    }
    // Goes in steps of half a second and settles after each, so that work begun in one step can go
    // on in the next. A length between steps is rounded up: 6.5 makes 13 steps, 0.3 would make
    // one.
    void pass(double seconds) {
        for (double time = 0; time < seconds; time += 0.5) Loop::current().run(0.5), Loop::current().settle();
    }
    // Stops requests for bundles at a high priority, so the art neither arrives nor fails. The
    // screens then have only their own time limits to go by, unlike with loseBundle().
    void stallArt() {
        constexpr int first = 255;
        const auto keepWaiting = [](const FileBundleToLoadEvent& asked) { asked.stop(); };
        game->beans.events().listen(FileBundleToLoadEvent::LOAD, keepWaiting, first);
    }
    // The error carries the refused request, which lets a test refuse one particular request, even
    // one that it builds itself.
    void refuse(const OutputRestEvent& request, int status) {
        send(RestServiceErrorEvent(RestErrorFor::TYPE, "", request, "", {.status = status}));
    }
    // Reads the latest request. There must be one, and it must have a field of this name, as the
    // result of the search is used directly.
    std::string field(const std::string& name) const {
        return std::ranges::find(asked.back().fields, name, &HttpFields::value_type::first)->second;
    }
    InventoryVO& owned() { return model<MainUserModel>().inventory; }
    /// What the servers tell, which pay before they say what was won.
    void own(const InventoryVO& fresh) {
        // Replaces the whole inventory before telling of it, so listeners find the new balances.
        // Amounts that are left out fall back to their defaults instead of keeping the old value.
        owned() = fresh;
        send(Event(InventoryEvent::UPDATED));
    }

    // Keeps the order of a real round: the banner, the result while it is up, then the end of its
    // animation. The time that follows lets the results screen come to stand.
    void finish(const UserResultSD& result) {
        send(PlayRoundOverEvent());
        send(UserResultResponseEvent(result));
        send(Event(EndGameSequenceEvent::ROUND_OVER_ANIMATION_COMPLETE));
        pass(6.5);
    }
    /// Until the next screen stands.
    void collect() {
        tap("collectBtn");
        pass(6.5);
    }
    void answerOpening(const char* contents) {
        // The contents must be JSON that fits the response type, since the deserialized value is
        // dereferenced at once. Each element of the array is one lock.
        send(UserChestOpeningResponseEvent(
            *deserialize<UserChestOpeningSD>(Json::Object{{"chest_contents", Json::parse(contents)}})));
    }
    // Sets up what an offer needs to be shown: a picture that can be found, the first connection
    // of the day, the setting, and enough seconds before the next round. Resetting the available
    // offers also brings back those already shown.
    void addOffer(EndOfRoundOfferVO offer) {
        offer.hash = "6-keys.png";
        gallery::addOfferPicture(*game, offer.hash);
        model<EndOfRoundOffersModel>().registerOffer(offer);
        model<EndOfRoundOffersModel>().resetAvailableOffers();
        model<MainUserModel>().dailyFirstConnection = true;
        model<SettingsModel>().setSettingById(SettingEnum::OFFER_ENABLED, "true");
        model<CountdownModel>().seconds = 14;
    }
    void showOffer(const EndOfRoundOfferVO& offer) {
        addOffer(offer);
        // Each call adds one more listener, so after several calls a single completion raises the
        // count by more than one.
        listen(OfferStepEvent::COMPLETE, [this] { ++ends; });
        send(Event(OfferStepEvent::START));
        pass(0.5);
    }

    // Filled before the constructor's body runs, which then appends the popup's beans to it.
    BeanList scene = endOfRoundBeans();
    std::vector<OutputRestEvent> asked;
    bool isBusy = false;
    int ends = 0;
};

TEST_F(EndOfRound, GoesThroughAllItsStepsInOrder) {
    std::vector<std::string> shownItems;
    listen(AppEvent::OPEN_COLLECTIONS,
           [&](const DataEvent<std::vector<std::string>>& won) { shownItems = won.data; });
    hear(HeaderEvent::HIDE_INVENTORY, OverlayPluginEvent::HIDE_OVERLAY, CollectionItemsEvent::CHEST_UNLOCK,
         UserGetDataEvent::SPINDLEX_ROOM_PROGRESSION, RateMeEvent::SHOW_RATE_ME_PROMPT,
         HeaderEvent::SHOW_INVENTORY, UserGetDataEvent::INVENTORY, OfferStepEvent::START);
    // Five locks, and four levels gained with two sets of rewards. The level up adds the sets
    // together: 100 + 200 coins make 300, and 1 + 2 cash make 3.
    finish({.datetime = "noon",
            .coins = 12345,
            .keys = 1,
            .chests = 5,
            .experience = 60,
            .old_level = 1,
            .new_level = 5,
            .level_up_rewards = {{.coins = 100, .cash = 1},
                                 {.coins = 200, .keys = 1, .cash = 2, .maxEnergy = 3}}});
    EXPECT_THAT(since(), ElementsAre("hideInventory", "app/mainUser/inventory"));
    // The balances already include the winnings. The counters on the locks screen must later show
    // exactly 14395 and 4, with nothing added to them.
    own({.coins = 14395, .keys = 4});
    for (const char* name : {"title_round_results", "xp/60", "coins/12345", "locks/5"})
        EXPECT_TRUE(sees(name)) << name;
    EXPECT_FALSE(sees("cash_badge"));

    collect();
    for (const char* name : {"level/5", "cash/3", "coins/300", "tickets/3", "label_newRoom"})
        EXPECT_TRUE(sees(name)) << name;

    collect();
    // Four keys leave one of the five locks closed, and 250 coins are the price for that one.
    for (const char* name : {"coinsCounter/14395", "keysCounter/4", "keys_only/4", "keys_and_coins/250"})
        EXPECT_TRUE(sees(name)) << name;
    tap("nextLocks");
    pass(0.5);
    tap("keys_only");
    // The opening names the button as its source and the result's date as its round, so the server
    // can tell which round's locks are meant.
    EXPECT_EQ(field("source") + field("game_result_datetime"), "keys_onlynoon");
    EXPECT_TRUE(isBusy);
    // Four elements for the four locks that the keys open. The first holds two prizes, coins and
    // energy; the fifth lock stays closed and is shown as missed later.
    answerOpening(R"([{"coins": 70, "energy": 9}, {"keys": 3}, {"random_powerups": {"double_xp": 2}},
                      {"random_collection_items": {"classic_bingo_teapot": 1}}])");
    pass(4.5);
    for (const char* name : {"coins", "70", "keys", "pu_double_xp", "classic_bingo_teapot"})
        EXPECT_TRUE(sees(std::string("lockBand/") + name)) << name;
    // The prizes stand first. The missed lock and the collect button follow, so the player can't
    // leave the screen halfway with that button.
    EXPECT_FALSE(sees("missed") || sees("collectBtn") || isBusy);
    pass(3);
    EXPECT_TRUE(sees("missed"));

    collect();
    // The collections open with the won item, and the sequence waits until they are closed before
    // it asks for the meter's progress.
    EXPECT_THAT(shownItems, ElementsAre("classic_bingo_teapot"));
    EXPECT_THAT(since(), ElementsAre("CollectionItemsEvent_chestUnlock", "OverlayPluginEvent.HIDE_OVERLAY"));
    send(Event(AppEvent::CLOSE_COLLECTIONS));
    EXPECT_TRUE(isBusy);
    send(UserSpindlexRoomProgressionResponseEvent());
    // The header returns and the balances are asked for again before the rating prompt. The offers
    // in turn wait until the prompt has been answered.
    EXPECT_THAT(since(), ElementsAre("app/mainUser/spindlex_room_progression", "showInventory",
                                     "app/mainUser/inventory", "RateMeEvent.SHOW_RATE_ME_PROMPT"));
    EXPECT_EQ(ends + isBusy, 0);
    send(Event(RateMeEvent::RATE_ME_SHOWN));
    EXPECT_THAT(since(), ElementsAre("EndOfRoundOffersEvent.START_END_OF_ROUND"));
    EXPECT_EQ(ends, 1);
    // The frame of the screens must be gone from its container too, or it would lie over the next
    // round.
    EXPECT_EQ(model<Skeleton>().endGameContainer->find("border"), nullptr);
}

TEST_F(EndOfRound, TheResultFitsThePlayersPlace) {
    Json tracked;
    listen(MixPanelEvent::TRACK_ROUND_END, [&](const DataEvent<Json>& facts) { tracked = facts.data; });
    hear(SoundEvent::BUTTON_CLICK_SOUND, RateMeEvent::SHOW_RATE_ME_PROMPT);
    // Places count from 0, and -1 stands for a player who isn't in the ranking. Without a bingo
    // even place 0 gets the plain title; with one, place 3 still gets the podium and place 4 does
    // not. A winner missing from the ranking gets the podium as well.
    const struct {
        std::size_t bingos;
        int place;
        const char* title;
    } rows[] = {{0, 0, "title_round_results"},
                {1, 4, "titleBingo"},
                {2, 3, "title_bellomar"},
                {1, -1, "title_bellomar"}};
    for (const auto& [bingos, place, title] : rows) {
        auto& ranking = model<LeaderBoardModel>();
        ranking.reset();
        // Fills the ranks up to the player's own, with the player last. For -1 the loop doesn't
        // run and the ranking stays empty.
        for (int i = 0; i <= place; ++i)
            ranking.addUserAtRank(
                i == place ? model<MainUserModel>().userVO : UserVO::createUser("9", {}, true), i);
        finish({.bingos = std::vector<Json>(bingos), .old_level = 3, .new_level = 3});
        EXPECT_TRUE(sees(title)) << title;
        const bool hasPodium = std::string_view(title) == "title_bellomar";
        EXPECT_EQ(tracked["isInQemparo"].flag(), hasPodium);
        ASSERT_EQ(sees("place4"), hasPodium);
        // The element's name counts from 1, so place4 belongs to rank 3. It keeps its white tint
        // just when the player holds that rank.
        EXPECT_TRUE(!hasPodium || (the("place4").tint() == 0xFFFFFF) == (place == 3)) << "only others darken";

        // The tap is given a 2, yet one click sound and one ending must come of it. With no locks
        // and no new level, the results are the last screen, and no rating prompt follows.
        tap("collectBtn", 2);
        pass(7); // the meter never comes
        EXPECT_THAT(since(), ElementsAre("BUTTON_CLICK_SOUND"));
        EXPECT_EQ(std::exchange(ends, 0), 1);
        EXPECT_FALSE(isBusy);
    }
}

TEST_F(EndOfRound, LocksArePaidWithWhatIsShownAndSurviveARefusal) {
    hear(AppEvent::OPEN_HARD_CURRENCY_COINS, AppEvent::OPEN_COLLECTIONS);
    // Two locks without a key cost 500 coins: 500 is enough to send the request, 499 is not.
    finish({.coins = 400, .chests = 2});
    own({.coins = 500});
    collect();
    EXPECT_TRUE(sees("label_out_of_keys"));
    tap("keys_and_coins");
    ASSERT_EQ(asked.size(), 1u);
    refuse(asked[0], 409);
    // After a 409 the screen stays busy until new balances arrive, because the ones it showed no
    // longer hold. It then shows 499, and the next tap leads to the coin shop instead of a second
    // request.
    EXPECT_TRUE(isBusy);
    own({.coins = 499});
    EXPECT_FALSE(isBusy);
    EXPECT_TRUE(sees("coinsCounter/499"));
    tap("keys_and_coins");
    EXPECT_EQ(asked.size(), 1u);
    tap("closeBtn");
    pass(1);
    // A refused request for the meter counts as an answer, so the sequence ends instead of waiting
    // on.
    refuse(UserSpindlexRoomProgressionEvent("7", "classic_bingo"), 404);
    EXPECT_THAT(since(), ElementsAre("AppEvent.OPEN_HARD_CURRENCY_COINS"));
    EXPECT_EQ(ends, 1);
}

TEST_F(EndOfRound, LocksThatAreOpenAlreadyAreLeft) {
    using Told = std::vector<std::string>;
    hear(AppNativeDialogEvent::DISPLAY_ALERT, MobileErrorEvent::STARTUP_SERVER_ERROR,
         MysteryLocksEvent::MYSTERY_LOCKS_COMPLETE);
    // Each row lists the answers to one opening in turn. A 409, at once or after a lost answer,
    // means that the locks are open already, so the player is told and the screen goes. A 404, or
    // seven lost answers, ends in a server error, and the locks stay.
    const struct {
        std::vector<int> statuses;
        bool areLeft;
    } rows[] = {{{0, 409}, true},
                {{409}, true}, // though the player could pay
                {{0, 404}, false},
                {{0, 0, 0, 0, 0, 0, 0}, false}};
    owned() = {.keys = 1};
    for (const auto& [statuses, areLeft] : rows) {
        finish({.chests = 1});
        collect();
        tap("keys_only");
        for (const int status : statuses) {
            // The wait after each refusal gives the screen time to ask again, so the next pass
            // refuses the newest request.
            refuse(asked.back(), status);
            pass(1.5);
        }
        // The key is still there, so the balance alone would allow another try; what decides is
        // the status that came before.
        own({.keys = 1});
        pass(1.5);
        EXPECT_EQ(sees("keys_only"), !areLeft);
        EXPECT_EQ(since(), areLeft ? Told({"DISPLAY_ALERT", "MysteryLocksEvent.MYSTERY_LOCKS_COMPLETE"})
                                   : Told({"STARTUP_SERVER_ERROR"}));
        if (!areLeft) tap("closeBtn");
        pass(8);
        // Drops what the closing of this row caused, so that the next row's events are compared
        // from empty.
        since();
    }
}

TEST_F(EndOfRound, OnlyWhatTheServerPutIntoTheLocksIsCredited) {
    std::vector<std::string> credited;
    listen(CollectionItemsEvent::CHEST_UNLOCK, [&](const DataEvent<std::vector<CollectionItemPtr>>& won) {
        for (const CollectionItemPtr& item : won.data) credited.push_back(item->id);
    });
    // Two keys for three locks. The third is shown with contents that were made up, and these must
    // not reach the collection.
    owned() = {.keys = 2};
    finish({.chests = 3});
    collect();
    tap("keys_only");
    answerOpening(R"([{"random_collection_items": {"classic_bingo_teapot": 5}},
                      {"random_collection_items": {"classic_bingo_teapot": 1}}])");
    // One credit for each lock's entry: the quantity of 5 doesn't lead to five items here.
    EXPECT_THAT(credited, ElementsAre("classic_bingo_teapot", "classic_bingo_teapot"));
}

TEST_F(EndOfRound, WinningsAreNotCountedTwice) {
    // The balances may come before or after the result. Either way the counters show 2150 and 3,
    // not 2550 and 4.
    for (const bool isEarly : {false, true}) {
        const InventoryVO fresh{.coins = 2150, .keys = 3};
        if (isEarly) own(fresh);
        finish({.coins = 400, .keys = 1, .chests = 1});
        if (!isEarly) own(fresh);
        collect();
        EXPECT_TRUE(sees("coinsCounter/2150") && sees("keysCounter/3"));
        tap("closeBtn");
        pass(7);
    }
}

TEST_F(EndOfRound, NoNumberIsTooLarge) {
    // Each place that adds or multiplies meets its limit here: a full balance that wins one more
    // coin, a hundred million locks at the highest price, and a span of levels wider than an int.
    owned() = {.coins = INT_MAX, .keys = 1};
    model<RoomModel>().currentSelectedRoom()->chestOpeningCoinsCost = INT_MAX;
    finish({.coins = INT_MAX,
            .chests = 100'000'000,
            .old_level = INT_MIN,
            .new_level = INT_MAX,
            .level_up_rewards = {{.coins = INT_MAX}, {.coins = INT_MAX}}});
    collect();
    // Twice 2147483647, which a 32-bit signed sum couldn't hold.
    EXPECT_TRUE(sees("coins/4294967294"));
    collect();
    tap("keys_only");
    answerOpening(R"([{"coins": 1}])");
    pass(1);
    EXPECT_TRUE(sees("label_opening"));
}

TEST_F(EndOfRound, AResultThatWasLostIsAskedForAgain) {
    hear(HeaderEvent::SHOW_INVENTORY, UserGetDataEvent::SPINDLEX_ROOM_PROGRESSION);
    send(PlayRoundOverEvent());
    // The result is announced twice and its request then fails, yet a single new request may
    // follow.
    for (int told = 0; told < 2; ++told) send(GameResultEvent("http://results/1"));
    refuse(UserResultEvent("http://results/1"), 0);
    pass(4);
    ASSERT_EQ(asked.size(), 1u);
    EXPECT_EQ(field("url"), "http://results/1");
    // 29 seconds after the refusal the sequence still waits for the result; at 31 it has given up
    // and ended, with the header back and the meter asked for.
    pass(25);
    EXPECT_EQ(ends, 0);
    pass(2);
    EXPECT_EQ(ends, 1);
    EXPECT_THAT(since(), ElementsAre("showInventory", "app/mainUser/spindlex_room_progression"));
    asked.clear();
    pass(10);
    EXPECT_TRUE(asked.empty()) << "the next round would take it for its own";
}

TEST_F(EndOfRound, AScreenWithoutItsArtIsLeftOutAndComesTheNextTime) {
    const UserResultSD result{.chests = 1, .old_level = 1, .new_level = 2};
    // Loses the bundle that the level up can't open without. The sequence goes on to the locks and
    // doesn't stay busy.
    loseBundle(game->beans, LevelUpPluginEvent::INIT_LEVEL_UP.text());
    finish(result);
    collect();
    EXPECT_FALSE(isBusy);
    EXPECT_TRUE(sees("keys_only"));
    tap("closeBtn");
    pass(7);
    EXPECT_EQ(ends, 1);

    // In the second round the locks are the ones without art. The level up must show again, so the
    // earlier loss is not remembered, and the sequence ends right after it with the overlay
    // hidden.
    loseBundle(game->beans, MysteryLocksPluginEvent::INIT_MYSTERY_LOCKS.text());
    hear(OverlayPluginEvent::HIDE_OVERLAY);
    finish(result);
    collect();
    EXPECT_TRUE(sees("level/2"));
    collect();
    EXPECT_THAT(since(), ElementsAre("OverlayPluginEvent.HIDE_OVERLAY"));
    EXPECT_EQ(ends, 2);
    EXPECT_FALSE(isBusy || sees("border"));
}

TEST_F(EndOfRound, WhoWasAwayFindsTheResultsOfTheirOwnRound) {
    const auto lookOn = [this](bool isWatched) {
        // Both the loop and the application must learn that the player looks away. A minute then
        // passes, far longer than the screens need to open.
        Loop::current().setWatched(isWatched);
        model<NativeApplication>().active = isWatched;
        Loop::current().settle();
        pass(isWatched ? 6.5 : 60);
    };
    auto& ranking = model<LeaderBoardModel>();
    ranking.addUserAtRank(model<MainUserModel>().userVO, 0);
    lookOn(false);
    finish({.bingos = std::vector<Json>(1), .old_level = 1, .new_level = 2});
    // At rank 5 one bingo would give the plain bingo title. The podium shows that the ranking was
    // taken when the result came, not when the player returned.
    ranking.reset(); // the next round has begun, and five others have called bingo
    for (int i = 0; i < 5; ++i) ranking.addUserAtRank(UserVO::createUser("9", {}, true), i);
    ranking.addUserAtRank(model<MainUserModel>().userVO, 5);
    lookOn(false);
    lookOn(true);
    EXPECT_TRUE(sees("title_bellomar"));
    tap("collectBtn");
    // A screen that opens while nobody looks must still stand when they come back.
    lookOn(false);
    lookOn(true);
    EXPECT_TRUE(sees("level/2"));
}

TEST_F(EndOfRound, ANewRoomAndTheLocksShowWithoutTheirPictures) {
    // These are the pictures inside the screens, not the bundles that open them, so the screens
    // appear and must work through to the collections.
    for (const char* id : {"LevelUpMediator", "MysteryLocksMediator"}) loseBundle(game->beans, id);
    hear(AppEvent::OPEN_COLLECTIONS);
    finish({.chests = 1, .old_level = 1, .new_level = 5});
    collect();
    EXPECT_TRUE(sees("label_newRoom"));
    collect();
    tap("keys_only");
    answerOpening(R"([{"random_collection_items": {"classic_bingo_teapot": 1}}])");
    pass(7.5);
    collect();
    EXPECT_THAT(since(), ElementsAre("AppEvent.OPEN_COLLECTIONS"));
    EXPECT_THAT(mistakes(), IsEmpty());
}

TEST_F(EndOfRound, ALatePictureDoesNotGoToTheNextRoundsScreen) {
    // The first level up opens without its picture, which is then announced only after that screen
    // has closed.
    loseBundle(game->beans, "LevelUpMediator");
    finish({.old_level = 1, .new_level = 2});
    collect();
    EXPECT_TRUE(sees("label_newRoom"));
    collect();
    finish({.old_level = 2, .new_level = 3});
    collect();
    EXPECT_TRUE(sees("level/3") && !sees("label_newRoom"));
    // Arrives while the second round's screen stands. The first screen's wait must have ended with
    // it, or the picture would be put into something that is gone.
    send(FileBundleToLoadEvent(FileBundleToLoadEvent::COMPLETE, "LevelUpMediator"));
    EXPECT_THAT(mistakes(), IsEmpty());
}

TEST_F(EndOfRound, GoesWithItsRoom) {
    finish({.chests = 1});
    collect();
    tap("keys_only");
    // The scene is taken down while an opening is still unanswered. The busy icon and the frame
    // must go with it, and the late answer must neither bring anything back nor end the sequence.
    for (const auto& bean : scene) game->beans.remove(*bean);
    EXPECT_FALSE(isBusy || sees("border"));
    answerOpening(R"([{"coins": 1}])");
    pass(10);
    EXPECT_EQ(ends, 0);
}

TEST_F(EndOfRound, MissedLocksShowWhatThePlayerLacks) {
    const Logger logger("test");
    auto& collections = model<CollectionModel>();
    collections.setCollectionItemQuantity("classic_bingo_admission-tickets", 2);
    PowerupModel none;
    // Writes one letter for each lock: i for a collection item, p for powerups, c for 1000 coins
    // or energy, and ? for anything else, which no row expects.
    const auto kinds = [&](int count, const PowerupModel& powerups) {
        std::string text;
        for (const auto& lock :
             LockContentRandomizer{collections, model<RoomModel>(), powerups, logger}.getRandomLocks(count))
            text += lock.random_collection_items        ? "i"
                    : lock.random_powerups              ? "p"
                    : lock.coins == 1000 || lock.energy ? "c"
                                                        : "?";
        return text;
    };
    // A negative count gives no locks. Ten locks are split into 4 items, 3 powerups and 3
    // currencies, always in this order.
    const std::pair<int, const char*> rows[] = {
        {-1, ""}, {1, "i"}, {2, "ip"}, {5, "iippc"}, {10, "iiiipppccc"}};
    for (const auto& [count, expected] : rows) EXPECT_EQ(kinds(count, model<PowerupModel>()), expected);
    // Without powerups to choose from, their two locks go to currencies, and the items stay at
    // two.
    EXPECT_EQ(kinds(5, none), "iiccc");

    const auto many = LockContentRandomizer{collections, model<RoomModel>(), none, logger}.getRandomLocks(28);
    const auto item = [&](std::size_t at) { return many[at].random_collection_items->begin()->first; };
    // The item that the player already has comes after the nine before it; at index 10 the list
    // starts again from its beginning.
    EXPECT_EQ(item(9), "classic_bingo_admission-tickets");
    EXPECT_EQ(item(10), item(0));
    // A room with no items of its own leaves currencies for both locks.
    model<RoomModel>().currentSelectedRoom()->id = "bare";
    EXPECT_EQ(kinds(2, none), "cc");
}

TEST_F(EndOfRound, TheOfferIsWhatThePlayerNeedsMost) {
    // Removes the popup's mediator, so the offer chosen is merely recorded and no popup has to be
    // closed between the steps.
    game->beans.remove(*scene.back());
    std::string shown;
    listen(OfferStepEvent::SHOW, [&](const DataEvent<OfferPtr>& offer) { shown = offer.data->id; });
    const auto next = [&] {
        shown.clear();
        send(Event(OfferStepEvent::START));
        return shown;
    };
    for (const char* id : {"a.keys", "a.coins", "a.energy", "a.powerups", "a.last"}) addOffer({.id = id});
    addOffer({.id = "hurry", .isTimed = true});
    owned() = {.coins = 500, .energy = 5, .powerups = {{PowerupEnum::DOUBLE_XP, 4}}};

    // One second less than addOffer() sets is too little for an offer. In a locked round the same
    // 13 seconds no longer stand in the way.
    model<CountdownModel>().seconds = 13;
    EXPECT_EQ(next(), "");
    model<RoomInfoModel>().roomState = RoomTagEnum::LOCK;
    // The timed offer goes first. At 5 energy the energy offer follows, and since an offer isn't
    // repeated, a.last comes next, though 500 coins would count as few too. At 6 energy the coins
    // take their turn, and at 501 coins the keys.
    EXPECT_EQ(next(), "hurry");
    EXPECT_EQ(next(), "a.energy");
    EXPECT_EQ(next(), "a.last");
    owned().energy = 6;
    EXPECT_EQ(next(), "a.coins");
    owned().coins = 501;
    EXPECT_EQ(next(), "a.keys");
    model<MainUserModel>().dailyFirstConnection = false;
    EXPECT_EQ(next(), "");
}

TEST_F(EndOfRound, ABundleCountsAsBoughtWhenTheServerSaysSo) {
    hear(AppEvent::OPEN_HARD_CURRENCY_COINS, UserGetDataEvent::POWERUPS, MixPanelEvent::TRACK_CUSTOM_ADS);
    showOffer({.id = "keys",
               .bundle = std::make_shared<GoodBundleVO>(GoodBundleVO{.id = "keys", .coins_cost = 12000}),
               .currency = "coins",
               .price = 12000});
    EXPECT_TRUE(sees("btn_Green/12000"));
    tap("btn_Green");
    // Without enough coins the tap opens the coin shop and the offer stays. Exactly 12000 is
    // enough for the purchase.
    EXPECT_THAT(since(), ElementsAre("AppEvent.OPEN_HARD_CURRENCY_COINS"));

    owned().coins = 12000;
    tap("btn_Green");
    EXPECT_EQ(field("goods_bundle_id") + " " + field("source"), "keys coins");
    // A clear refusal means that nothing was bought, so the offer stays and can be tried again.
    // Just the server's answer ends it and has the powerups asked for.
    refuse(asked.back(), 409);
    EXPECT_THAT(since(), IsEmpty());
    EXPECT_EQ(ends + isBusy, 0);

    tap("btn_Green");
    EXPECT_TRUE(isBusy);
    send(UserStoreBundlePurchaseResponseEvent());
    EXPECT_THAT(since(), ElementsAre("app/mainUser/powerups", "mixpanel/track/custom_ads"));
    EXPECT_EQ(ends, 1);
    EXPECT_FALSE(isBusy || soonSees("popupOverlay"));
}

TEST_F(EndOfRound, AnOfferThatMayBeBoughtIsNotOfferedAgain) {
    // After a lost answer the purchase may or may not have gone through, and the next balance
    // decides. Still 5 cash means not bought, so the offer stays; 2 is 5 less the price of 3, so
    // it was bought. If no balance comes, the offer ends rather than risk a second payment.
    const struct {
        int cashLater; // none if the balances don't come
        bool isOver;
    } rows[] = {{5, false}, {2, true}, {0, true}};
    for (const auto& [cashLater, isOver] : rows) {
        owned().cash = 5;
        showOffer({.id = "keys",
                   .bundle = std::make_shared<GoodBundleVO>(GoodBundleVO{.cash_cost = 3}),
                   .currency = "cash"});
        // showOffer() has added a listener in each row, so the count is cleared here and later
        // checked for being above zero rather than for being one.
        ends = 0;
        tap("btn_Green");
        refuse(asked.back(), 0);
        EXPECT_TRUE(isBusy && !ends);
        cashLater ? own({.cash = cashLater}) : pass(6);
        EXPECT_EQ(ends > 0, isOver);
        EXPECT_FALSE(isBusy);
        if (!isOver) tap("closeBtn");
    }
}

TEST_F(EndOfRound, ABundleWithTwoPricesCostsCash) {
    hear(AppEvent::OPEN_HARD_CURRENCY_CASH);
    // One coin would be affordable on its own, but with both prices given it is the cash that
    // counts: 2 cash lead to the cash shop without a request, and 3 buy the bundle.
    showOffer({.id = "keys",
               .bundle = std::make_shared<GoodBundleVO>(GoodBundleVO{.cash_cost = 3, .coins_cost = 1}),
               .currency = "cash"});
    owned().cash = 2;
    tap("btn_Green");
    EXPECT_THAT(since(), ElementsAre("AppEvent.OPEN_HARD_CURRENCY_CASH"));
    EXPECT_THAT(asked, IsEmpty());

    owned().cash = 3;
    tap("btn_Green");
    ASSERT_EQ(asked.size(), 1u);
    EXPECT_EQ(field("source"), "cash");
    send(UserStoreBundlePurchaseResponseEvent());
    EXPECT_EQ(ends, 1);
}

TEST_F(EndOfRound, NeitherSlowArtNorASilentPromptKeepsThePlayerFromTheNextCards) {
    hear(HeaderEvent::SHOW_INVENTORY, RateMeEvent::SHOW_RATE_ME_PROMPT, OfferStepEvent::START);
    stallArt();
    finish({.chests = 1, .old_level = 1, .new_level = 5});
    // finish() has already let 6.5 seconds go by, which the 6 taken off allows for, so 7 more
    // bring the total just past the limits added up here.
    pass(2 * 5 + 3 - 6); // the results, with them the level up; the locks, and the meter
    EXPECT_THAT(since(), ElementsAre("showInventory", "RateMeEvent.SHOW_RATE_ME_PROMPT"));
    EXPECT_TRUE(!isBusy && !ends);
    // Nobody answers the prompt, so after five more seconds the sequence ends on its own. An
    // answer that comes later must not start the offers.
    pass(5);
    EXPECT_EQ(ends, 1);
    send(Event(RateMeEvent::RATE_ME_SHOWN));
    EXPECT_THAT(since(), IsEmpty()) << "an offer would cover the cards";
}

TEST_F(EndOfRound, AnOfferWhosePictureIsSlowIsLeftOut) {
    stallArt();
    showOffer({.id = "late"});
    // With the half second in showOffer() this makes 4.5 seconds, still within the limit; one
    // second more is past it, and the step completes without the offer.
    pass(4);
    EXPECT_TRUE(isBusy && !ends);
    pass(1);
    EXPECT_TRUE(!isBusy && ends);
}

TEST_F(EndOfRound, ATimedOfferEndsByItself) {
    showOffer({.id = "hurry", .isTimed = true, .currency = std::string(EndOfRoundOffersType::HARD_CURRENCY)});
    // After 5.5 seconds the clock reads 00:05. At 11.5 the buy button has gone but the step hasn't
    // ended yet; at 12.5 it has.
    pass(5);
    EXPECT_THAT(texts("popups"), ElementsAre("TIME REMAINING 00:05"));
    pass(6);
    EXPECT_FALSE(sees("buy_btn") || ends);
    pass(1);
    EXPECT_EQ(ends, 1);
}

TEST_F(EndOfRound, AnOfferForMoneyWaitsForItsOwnPurchase) {
    const auto item = std::make_shared<SaleItem>(), other = std::make_shared<SaleItem>();
    item->label = "hurry.cash";
    showOffer({.id = "hurry",
               .saleItem = item,
               .isTimed = true,
               .currency = std::string(EndOfRoundOffersType::HARD_CURRENCY)});
    tap("buy_btn");
    // Neither the success of another item nor the cancelling of this one ends the offer. The 13
    // seconds after it are longer than an untouched timed offer lasts, and the button must still
    // be there to buy with.
    game->say(TransactionEvent::SUCCESS, other);
    game->say(TransactionEvent::CANCELED, item);
    pass(13);
    tap("buy_btn");
    game->say(TransactionEvent::SUCCESS, item);
    EXPECT_EQ(ends, 1);
}

TEST_F(EndOfRound, OffersAreGatheredOnceWhateverComesFirst) {
    game->beans.addAll({make<SaleModel>(), make<AdsModel>(), make<EndOfRoundOffersLoader>()});
    model<MobileAppConfigModel>().storeId = "gplay";
    const auto sales = std::make_shared<SaleList>();
    // The media are matched by the last part of the label, here cash. The entry with the store's
    // own prefix is preferred to the general one, so the hash is "ours".
    sales->init(Json::parse(
        R"({"sales": [{"scope": "timed_end_of_round", "items": [{"label": "x.y.cash"}, {"label": "bare"}],
        "media": [{"name": "endofround-cash", "hash": "all"}, {"name": "gplay-endofround-cash", "hash": "ours"}]}]})"));
    model<SaleModel>().setSaleList(sales);
    auto& offers = model<EndOfRoundOffersModel>();

    // This refusal comes before the start-up services begin, so it must not pass for the final
    // word on the ads, which do arrive later.
    refuse(AdsEvent("123"), 500); // with the rest of a first start-up
    send(Event(StartupEvent::STARTUP_REST_SERVICES_BEGIN));
    send(EndOfRoundOffersResponseEvent(
        std::vector<GoodBundleVO>{{.id = "keys", .cash_cost = 3, .coins_cost = 900}, {.id = "no_ad"}}));
    send(Event(TransactionEvent::INITIALIZATION_COMPLETE));
    send(Event(StartupEvent::STARTUP_REST_SERVICES_COMPLETE));
    model<AdsModel>().addAd(
        std::make_shared<AdVO>("1", "Keys!", AdPositionEnum::END_OF_ROUND, "KEYS", "http://host/k.png"));
    send(AdsResponseEvent());
    // Neither offer is for energy, so both lookups have to fall back on what there is; the flag
    // keeps timed and regular offers apart.
    const OfferPtr timed = offers.getOfferByCurrency(CurrencyEnum::ENERGY, true),
                   regular = offers.getOfferByCurrency(CurrencyEnum::ENERGY, false);
    ASSERT_TRUE(timed && regular);
    EXPECT_EQ(timed->id + " " + timed->hash, "x.y.cash ours");
    // The name and the picture's file name come from the ad, whose KEYS is matched to the bundle's
    // keys regardless of case. Of its two prices, 3 cash is taken over 900 coins.
    EXPECT_EQ(regular->name + regular->hash + regular->currency + std::to_string(regular->price),
              "Keys!k.pngcash3");

    // A repeated event must not gather again what was removed. The bundle without an ad never
    // became an offer either, so nothing is left.
    offers.removeOfferById("keys");
    send(Event(TransactionEvent::INITIALIZATION_COMPLETE));
    EXPECT_FALSE(offers.getRandomOffer(false));

    // A new loader starts with nothing gathered. The refused ads hold the offers back until the
    // start-up is complete, since they might still come before that.
    game->beans.remove(model<EndOfRoundOffersLoader>());
    game->beans.add(make<EndOfRoundOffersLoader>());
    send(Event(TransactionEvent::INITIALIZATION_COMPLETE));
    send(EndOfRoundOffersResponseEvent());
    refuse(AdsEvent("123"), 500);
    EXPECT_FALSE(offers.getRandomOffer(false));
    send(Event(StartupEvent::STARTUP_REST_SERVICES_COMPLETE));
    EXPECT_TRUE(offers.getRandomOffer(false)) << "ads that won't come are not waited for";
}

TEST_F(EndOfRound, SalesThatComeLateJoinTheOtherOffers) {
    game->beans.addAll({make<SaleModel>(), make<AdsModel>(), make<EndOfRoundOffersLoader>()});
    auto& offers = model<EndOfRoundOffersModel>();
    auto& billing = model<MobileAppConfigModel>().inAppBillingStatus;
    model<AdsModel>().addAd(
        std::make_shared<AdVO>("1", "Keys!", AdPositionEnum::END_OF_ROUND, "KEYS", "http://host/k.png"));
    send(AdsResponseEvent());
    send(EndOfRoundOffersResponseEvent(std::vector<GoodBundleVO>{{.id = "keys", .cash_cost = 3}}));
    // Billing that is unavailable must not keep back the bundles paid for with cash, so the first
    // offer is there without any sale.
    billing = InAppBillingStatus::UNAVAILABLE;
    send(Event(TransactionEvent::INITIALIZATION_COMPLETE));
    ASSERT_TRUE(offers.getRandomOffer(false));
    offers.removeOfferById("keys");

    const auto sales = std::make_shared<SaleList>();
    sales->init(Json::parse(R"({"sales": [{"scope": "end_of_round", "items": [{"label": "cash"}],
                                           "media": [{"name": "endofround-cash"}]}]})"));
    model<SaleModel>().setSaleList(sales);
    // Billing comes back later and the sale joins the offers. The removed keys stay away, so once
    // the sale is taken out as well, none are left.
    billing = InAppBillingStatus::AVAILABLE;
    send(Event(TransactionEvent::INITIALIZATION_COMPLETE));
    ASSERT_TRUE(offers.getRandomOffer(false));
    offers.removeOfferById("cash");
    EXPECT_FALSE(offers.getRandomOffer(false)) << "each comes once";
}

} // namespace
