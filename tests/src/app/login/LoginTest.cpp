/*
 * Plays whole log-ins against local servers: a test raises the events that a player would cause
 * and reads what followed as a string of words. Each start() builds new beans over the same
 * folder, so only what was saved passes from one run to the next. The listeners set up there add
 * words to a shared record, which after() clears, fills by letting the loop settle, and returns.
 * Network pages end up in browse(), which completes the log-in there if a person is set. Faults
 * queued at the back ends make chosen routes fail.
 */
#include "src/app/login/LoginController.h"
#include "src/app/login/PersistentLoginDataController.h"
#include "src/app/login/PlayerChangeController.h"
#include "src/app/login/UserLoginController.h"
#include "src/shared/event/app/NavigationEvents.h"
#include "src/shared/event/app/RequestEvents.h"
#include "src/shared/fsm/States.h"
#include "src/shared/service/facebook/SimulatorFBService.h"
#include "src/shared/service/rest/ServiceBeans.h"
#include "tests/TemporaryFolder.h"
#include "tests/practice/Servers.h"

#include <gtest/gtest.h>

using namespace bingo;
using platform::HttpAnswer;

namespace {

const std::string nora = "900000000000001", norasPlayer = "500001", // plays already
    mia = "900000000000009";                                        // doesn't

/// A device with its store and its browser, and the real local servers. Each start() is a new run of the
/// game.
struct LogIn : testing::Test {
    platform::Loop loop;
    Servers servers;
    const TemporaryFolder home;
    std::unique_ptr<platform::Beans> beans;
    std::string person;             // who logs in there when a page opens; nobody closes it again
    std::vector<std::string> pages; // that the browser has opened
    std::string seen;               // how it went on for the player

    std::string start() {
        // The old beans are dropped before the new ones are built, so two runs don't exist side by
        // side over one folder. The servers and the folder belong to the fixture and live on.
        beans.reset();
        beans = std::make_unique<platform::Beans>();
        const auto dispatcher = make<AppEventDispatcher>();
        const auto device = make<platform::Device>();
        device->openLink = [this](const std::string& url) { return browse(url); };
        auto all = serviceBeans();
        const platform::WritableFolder storage(home);
        all.insert(all.begin(), {{dispatcher},
                                 {device},
                                 {make<platform::Http>()},
                                 {make<platform::Store>(storage, "user_data"), "dataStore"},
                                 {make<StartupModel>()},
                                 {make<SettingsModel>()},
                                 {make<MainUserModel>()},
                                 {make<MobileAppConfigModel>()},
                                 {make<UserModel>()},
                                 {make<FriendModel>()},
                                 {make<RoomModel>()},
                                 {make<CollectionModel>()},
                                 {make<SpindlexProgressionModel>()},
                                 {make<PostalMessageModel>()},
                                 {make<RewardableLinkModel>()},
                                 {make<RemoteLoggerController>()},
                                 {make<PersistentLoginDataController>()},
                                 {make<SimulatorFBService>()},
                                 {make<UserLoginModel>()},
                                 {make<AuthenticationController>()},
                                 {make<UserLoginController>()},
                                 {make<PlayerChangeController>()},
                                 {make<LoginController>()}});
        beans->addAll(std::move(all));
        // One local server plays all three services, told apart by the first part of the path.
        // That is why the journal shows registrations under "/second". The addresses have to be
        // set before the splash screen event at the end sets off the log-in.
        beans->find<API>("bingoApi")->baseURL = servers.url() + "/main";
        beans->find<API>("qentApi")->baseURL = servers.url() + "/second";
        beans->find<MobileAppConfigModel>()->socialURL = servers.url() + "/social";
        dispatcher->run(appStates);

        // What the rest of the game would do.
        hear(TransactionEvent::INITIALIZE, [this] { say(TransactionEvent::INITIALIZATION_COMPLETE); });
        hear(AppNavigationEvent::STARTUP_TO_LOBBY, [this] {
            seen += "lobby ";
            beans->find<AppEventDispatcher>()->dispatchEvent(StateEvent(StartupEvent::COMPLETE));
        });
        // A wish to restart is answered with a log-out and log-in within the same beans. Models
        // keep their contents here unless the game itself clears them, unlike after a new start().
        hear(RestartApplicationEvent::TYPE, [this] { say(AppEvent::LOG_IN_OUT); });
        hear(MobileStartupEvent::SHOW_LOGIN_CHOICE, [this] { seen += "choice "; });
        hear(MobileErrorEvent::STARTUP_SERVER_ERROR, [this] { seen += "error "; });
        hear(LoginStatusEvent::FACEBOOK_INVALID_TOKEN, [this] { seen += "refused "; });
        // Both kinds of refusal leave the same word, so the tests can't tell them apart by the
        // record.
        hear(LoginStatusEvent::VARNO_TOKEN_ERROR, [this] { seen += "refused "; });
        return after(MobileStartupEvent::SPLASH_SCREEN_HIDDEN);
    }
    // Listens on the present beans, so every listener has to be registered again in each start().
    template <class E, class F> void hear(const EventType<E>& type, F handler) {
        beans->find<AppEventDispatcher>()->on(beans->events(), type, handler, 1);
    }
    template <class E, class... Args> void say(const EventType<E>& type, Args&&... args) {
        beans->find<AppEventDispatcher>()->dispatchEvent(E(type, std::forward<Args>(args)...));
    }
    /// What the player saw after an event, when all servers have answered.
    template <class E, class... Args> std::string after(const EventType<E>& type, Args&&... args) {
        // Cleared first, so the result belongs to this event alone. The record stays afterwards,
        // and a test may let more time pass and then read it directly.
        seen.clear();
        say(type, std::forward<Args>(args)...);
        loop.settle();
        return seen;
    }
    std::string choose(const char* way) { return after(MobileStartupEvent::LOGIN_TYPE_SELECTED, way); }
    std::string player() const { return beans->find<MainUserModel>()->userID(); }
    /// What the servers told of the player after the log-in.
    std::string& partnerId() const { return beans->find<MainUserModel>()->thirdPartyId; }

    // With no person set, the page counts as opened but no answer comes. Otherwise the page is
    // requested with the person added, and the address it redirects to is requested in turn, which
    // brings the network's answer back to the game. The callback refers to the Http bean, so the
    // beans must outlive the request; settling the loop before the next start() sees to that.
    bool browse(const std::string& url) {
        pages.push_back(url);
        if (person.empty()) return true;
        auto& http = *beans->find<platform::Http>();
        http.send({.url = url + "&person=" + person}, [&http](const HttpAnswer& answer) {
            for (const auto& [name, value] : answer.headers)
                if (name == "location" || name == "Location") http.send({.url = value}, [](auto&) {});
        });
        return true;
    }
    // One failure is the default, so a second try gets through. Faults are added behind those
    // already queued.
    void fail(const std::string& route, int status, int times = 1) {
        servers.backEnds->faults.push_back({.route = route, .times = times, .status = status});
    }
};

TEST_F(LogIn, RemembersAGuestAndNeverRegistersTwice) {
    EXPECT_EQ(start(), "choice ");
    EXPECT_EQ(choose("guest"), "lobby ");
    const std::string guest = player();
    EXPECT_EQ(beans->find<OAuth>()->consumerKey, "bingo_game_user___" + guest);
    EXPECT_EQ(start(), "lobby ") << "without a question";
    EXPECT_EQ(player(), guest);

    // Wants to connect, and closes the network's page.
    partnerId() = "p";
    after(AppEvent::LOG_OUT_FB);
    // Nobody is set as the person, so the page stays without an answer. Within 20 seconds the game
    // must give up waiting and offer the choice again.
    loop.run(20);
    EXPECT_EQ(seen, "choice ");
    EXPECT_EQ(choose("guest"), "lobby ");
    EXPECT_EQ(player(), guest);

    // The servers forced the restart, not the player.
    EXPECT_EQ(after(AppEvent::LOG_IN_OUT), "lobby ");
    EXPECT_EQ(pages.size(), 1u);
    EXPECT_EQ(partnerId(), "p");
}

TEST_F(LogIn, AGuestConnectsAnAccountThatIsFree) {
    start();
    choose("guest");
    const std::string guest = player();
    partnerId() = "p";
    person = mia;
    // For a guest this event means connecting: it opens the network's page, and the free account
    // is attached to the guest's own player instead of getting a new one.
    EXPECT_EQ(after(AppEvent::LOG_OUT_FB), "lobby ");
    EXPECT_EQ(player(), guest);
    EXPECT_EQ(servers.world.byId(guest)->facebookId, mia);
    EXPECT_EQ(partnerId(), "p") << "it is still the same player";
    EXPECT_EQ(start(), "lobby ");
    EXPECT_EQ(player(), guest);
    EXPECT_EQ(pages.size(), 1u) << "the network's token still holds";
}

TEST_F(LogIn, AGuestConnectsAnAccountThatHasAnother) {
    start();
    choose("guest");
    const std::string guest = player();
    partnerId() = "p";
    person = nora;
    // Nora's account already belongs to player 500001, so it can't be attached to the guest. The
    // game goes over to her player, and the marker must go with the guest.
    EXPECT_EQ(after(AppEvent::LOG_OUT_FB), "lobby ");
    EXPECT_EQ(player(), norasPlayer);
    EXPECT_EQ(partnerId(), "") << "somebody else's";
    EXPECT_EQ(start(), "lobby ");
    EXPECT_EQ(player(), norasPlayer);

    // For somebody who came through the network the same event is a plain log-out that ends at the
    // choice. The guest's saved data has outlasted the other log-in and is used again.
    EXPECT_EQ(after(AppEvent::LOG_OUT_FB), "choice ");
    EXPECT_EQ(choose("guest"), "lobby ");
    EXPECT_EQ(player(), guest) << "the guest's account is still there";
}

TEST_F(LogIn, PlayersOfTheNetworkTakeTurns) {
    start();
    person = nora;
    EXPECT_EQ(choose("FB"), "lobby ");
    EXPECT_EQ(player(), norasPlayer);
    after(AppEvent::LOG_OUT_FB);
    person = mia;
    // Mia has no player yet, so the log-in makes one. The server's world and the game's own model
    // must both name her afterwards, not Nora.
    EXPECT_EQ(choose("FB"), "lobby ");
    EXPECT_EQ(servers.world.byId(player())->facebookId, mia);
    EXPECT_EQ(beans->find<MainUserModel>()->userVO->facebookId, mia);
}

TEST_F(LogIn, TryingAgainIsRememberedToo) {
    start();
    person = mia;
    // Refuses only the first log-in. The second goes through after RESET_USER, and the new start()
    // gets in without a choice, so a success at the second try must be saved like one at the
    // first.
    fail("/login", 403);
    EXPECT_EQ(choose("FB"), "refused choice ");
    after(LoginStatusEvent::RESET_USER);
    EXPECT_EQ(choose("FB"), "lobby ");
    const std::string player = this->player();
    EXPECT_EQ(start(), "lobby ");
    EXPECT_EQ(this->player(), player);
}

TEST_F(LogIn, ARefusedTokenLosesNobodysAccount) {
    start();
    choose("guest");
    const std::string guest = player();

    // The network's token is refused, and the player tries again, in vain.
    person = nora;
    fail("/login", 403);
    EXPECT_EQ(after(AppEvent::LOG_OUT_FB), "refused choice ");
    after(LoginStatusEvent::RESET_USER);
    fail("/login", 403);
    EXPECT_EQ(choose("FB"), "refused choice ");
    after(LoginStatusEvent::RESET_USER);
    EXPECT_EQ(choose("guest"), "lobby ");
    EXPECT_EQ(player(), guest);

    // The guest's own token is refused, for good.
    fail("/login", 403);
    EXPECT_EQ(start(), "refused ");
    after(LoginStatusEvent::DELETE_BACKUP_GUEST_DATA);
    after(LoginStatusEvent::RESET_USER);
    EXPECT_EQ(choose("guest"), "lobby ");
    EXPECT_NE(player(), guest);
}

// The wish to connect has to outlast the refusal. If it were forgotten, the second try would make
// a separate player for Mia instead of attaching her to the guest.
TEST_F(LogIn, AGuestWhoTriesAgainStillLinksTheAccount) {
    start();
    choose("guest");
    const std::string guest = player();
    person = mia;
    fail("/login", 403);
    EXPECT_EQ(after(AppEvent::LOG_OUT_FB), "refused choice ");
    after(LoginStatusEvent::RESET_USER);
    EXPECT_EQ(choose("FB"), "lobby ");
    EXPECT_EQ(player(), guest);
    EXPECT_EQ(servers.world.byId(guest)->facebookId, mia);
}

TEST_F(LogIn, AGuestWhoIsRefusedCanWaitOrBeginAnew) {
    start();
    choose("guest");
    // Each pair holds the status of the refusal and whether the player gives the guest up. The
    // status makes no difference: 403 and 404 both keep the player without the deletion and both
    // lead to a new one with it. Each round goes on with the player that the round before left.
    for (const auto& [status, beginsAnew] :
         {std::pair(404, false), {403, false}, {404, true}, {403, true}, {403, false}}) {
        const std::string guest = player();
        fail("/login", status);
        EXPECT_EQ(start(), "refused ");
        if (beginsAnew) after(LoginStatusEvent::DELETE_BACKUP_GUEST_DATA);
        after(LoginStatusEvent::RESET_USER);
        // After RESET_USER the next run asks again instead of using the saved guest by itself.
        EXPECT_EQ(start(), "choice ");
        EXPECT_EQ(choose("guest"), "lobby ");
        EXPECT_EQ(player() != guest, beginsAnew);
    }
}

TEST_F(LogIn, ARegistrationWhoseAnswerIsLostMakesOnePlayer) {
    // The reference is bound to the back ends' own list, so finding it empty further down shows
    // that the fault was used up. The server carries out the registration, but its answer doesn't
    // arrive.
    const auto& faults = servers.backEnds->faults = {{.route = "/guest_user_registrations", .cut = true}};
    start();
    EXPECT_EQ(choose("guest"), "error choice ");
    EXPECT_TRUE(faults.empty());
    start();
    person = nora;
    choose("FB");
    after(AppEvent::LOG_OUT_FB);
    // Neither the new run nor Nora's turn in between makes the game forget its unanswered
    // registration. It is sent again in a way the server recognises, so the guest becomes 100001
    // and there is no 100002.
    EXPECT_EQ(choose("guest"), "lobby ");
    EXPECT_EQ(player(), "100001");
    EXPECT_FALSE(servers.world.byId("100002"));

    // One that they refuse isn't asked for again.
    after(LoginStatusEvent::DELETE_BACKUP_GUEST_DATA);
    // This registration is carried out but answered with 409. The next choice must send a new one
    // instead of repeating it, so the player is 100003 and not 100002.
    servers.backEnds->faults = {{.route = "/guest_user_registrations", .status = 409, .done = true}};
    EXPECT_EQ(choose("guest"), "error choice ");
    EXPECT_EQ(choose("guest"), "lobby ");
    EXPECT_EQ(player(), "100003");
}

TEST_F(LogIn, AGuestWhoIsRegisteredButNotLetInComesBack) {
    // The registration is answered with a made-up token, and the log-in after it fails.
    servers.backEnds->faults = {{.route = "/guest_user_registrations",
                                 .body = R"({"user": {"id": "100001"}, "auth_token": "theirs"})"},
                                {.route = "/login", .status = 400}};
    start();
    EXPECT_EQ(choose("guest"), "error choice ");
    // Gives the server the same token that the answer contained. The new run can then only get in
    // if the id and the token were saved before the log-in failed.
    servers.world.byId("100001")->guestToken = "theirs";
    EXPECT_EQ(start(), "lobby ");
}

TEST_F(LogIn, AGuestOutlivesADiskThatWasFull) {
    // A plain file takes the store's name, so nothing can be saved there. The guest must still be
    // able to play from memory.
    const auto inTheWay = home / "user_data";
    std::ofstream(inTheWay) << "full";
    start();
    EXPECT_EQ(choose("guest"), "lobby ");
    const std::string guest = player();
    after(LoginStatusEvent::GET_BORN_USER_DATAS);
    EXPECT_FALSE(beans->find<MainUserModel>()->welcomeCurrencyCollected);
    std::filesystem::remove(inTheWay);
    // With the file gone, 61 seconds are enough for the store to write what it still holds. The
    // new run then finds the guest without asking.
    loop.run(61);
    EXPECT_EQ(start(), "lobby ");
    EXPECT_EQ(player(), guest);
}

TEST_F(LogIn, ARegistrationWithoutIdOrTokenIsNone) {
    // All these replies come with status 200, so only their content rules them out: a missing or
    // empty token, an empty id, an id that is no text, or one with path characters. The journal's
    // last entry is the registration, so no log-in was tried with them, and the next round's
    // start() shows that nothing was kept.
    for (const char* reply :
         {"{}", "[]", R"({"user": {"id": "7"}})", R"({"user": {"id": "7"}, "auth_token": ""})",
          R"({"user": {"id": ""}, "auth_token": "t"})", R"({"user": {"id": {}}, "auth_token": "t"})",
          R"({"user": {"id": "../7"}, "auth_token": "t"})"}) {
        EXPECT_EQ(start(), "choice ") << "nothing was saved";
        servers.backEnds->faults = {{.route = "/guest_user_registrations", .body = reply}};
        EXPECT_EQ(choose("guest"), "error choice ") << reply;
        EXPECT_EQ(servers.backEnds->journal.back(), "POST /second/guest_user_registrations 200") << reply;
    }
}

TEST_F(LogIn, LeadsBackToTheChoiceWhenServersFail) {
    start();
    fail("/guest_user_registrations", 404);
    EXPECT_EQ(choose("guest"), "error choice ");
    fail("/login", 400);
    EXPECT_EQ(choose("guest"), "error choice ");
    EXPECT_EQ(choose("guest"), "lobby ");
    const std::string guest = player();

    // Accounts that point at each other lead nowhere.
    person = mia;
    // Each log-in is told of a conflict with player 1, even the one that follows the first
    // conflict. Nine such answers are ready, so a game that kept following them would not reach
    // the error by itself.
    servers.backEnds->faults = {
        {.route = "/login", .times = 9, .status = 409, .body = R"({"conflicting_user_id": "1"})"}};
    start();
    choose("FB");
    EXPECT_EQ(seen, "error choice ");
    servers.backEnds->faults.clear();

    // Who can't get in as a guest takes another way. The guest can still come back.
    fail("/login", 400);
    EXPECT_EQ(start(), "error choice ");
    person = nora;
    EXPECT_EQ(choose("FB"), "lobby ");
    EXPECT_EQ(player(), norasPlayer);
    after(AppEvent::LOG_OUT_FB);
    EXPECT_EQ(choose("guest"), "lobby ");
    EXPECT_EQ(player(), guest);
}

TEST_F(LogIn, TakesNoAnswerThatTheGameDidntAskFor) {
    start();
    choose("FB");
    ASSERT_EQ(pages.size(), 1u);
    // The page's query holds the return address as its second field and the state as its third.
    // The test relies on that order.
    const auto fields = platform::formDecoded(pages[0].substr(pages[0].find('?') + 1));
    const std::string back = fields.at(1).second;
    // The server knows this code as Nora's and would accept it. The state doesn't match the one in
    // the page's address, so the game must not redeem the code: it is still counted afterwards,
    // and nobody is logged in.
    servers.backEnds->socialCodes["stolen"] = nora;
    beans->find<platform::Http>()->send({.url = back + "?code=stolen&state=guessed"}, [](auto&) {});
    loop.settle();
    EXPECT_EQ(player(), "");
    EXPECT_EQ(servers.backEnds->socialCodes.count("stolen"), 1u);

    // With the right state the game takes the answer, here a refusal, and goes back to the choice.
    // This also shows that the wrong answer before hadn't ended its waiting.
    beans->find<platform::Http>()->send({.url = back + "?error=denied&state=" + fields.at(2).second},
                                        [](auto&) {});
    loop.settle();
    EXPECT_EQ(seen, "choice ");
}

TEST_F(LogIn, KeepsWhetherANewcomerWasWelcomed) {
    start();
    choose("guest");
    const auto collected = [this] { return beans->find<MainUserModel>()->welcomeCurrencyCollected; };
    // The flag is brought into the model by this event, so it has to be raised again after each
    // start(), when the model is new. The first time nothing has been collected; the second time
    // the answer can only come from the store.
    after(LoginStatusEvent::GET_BORN_USER_DATAS);
    EXPECT_FALSE(collected());
    after(LoginStatusEvent::BORN_USER_CURRENCY_COLLECTED);
    start();
    after(LoginStatusEvent::GET_BORN_USER_DATAS);
    EXPECT_TRUE(collected());
}

} // namespace
