/*
 * Plays visits to a bingo room against the practice servers: full rounds, a late arrival, failed
 * entries, and leaving at many moments on the way. A test joins lists of steps with + into one
 * Script, which play() runs. Steps that need code are lambdas in commands, must be set before
 * play(), and get the beans of the running game. They check on the spot or fill variables of the
 * test that are read when play() has returned.
 */
#include "platform/core/Census.h"
#include "src/app/common/assets/AssetEnum.h"
#include "src/gamescene/ScenePanel.h"
#include "src/kessit/network/ClientNetworkFactory.h"
#include "src/shared/engine/CardModel.h"
#include "src/shared/engine/GamePowerupModel.h"
#include "src/shared/event/app/NavigationEvents.h"
#include "src/shared/event/app/RequestEvents.h"
#include "src/shared/event/multiplayer/InputEvents.h"
#include "src/shared/service/multiplayer/NetworkManager.h"
#include "src/soundsystem/SoundStage.h"
#include "tests/src/app/Play.h"

#include <gmock/gmock.h>

using namespace bingo;
using platform::Beans;
using platform::Census;

namespace {

using Script = std::vector<std::string>;
// Takes the first script by value, so constants such as INTO_ROOM can stand on the left and stay
// as they are.
Script operator+(Script script, const Script& more) {
    script.insert(script.end(), more.begin(), more.end());
    return script;
}

const Script INTO_ROOM = {"room classic_bingo", "until AppEvent.LOADING_HIDDEN"};
// The last step is a command of the Room fixture, so each return to the lobby also checks that the
// room is gone.
const Script BACK_IN_LOBBY = {"until AppEvent.ACTIVE_LOBBY", "until lobby_state", "no-room"};

/// Calls something once, before anybody else hears of the next event of a type.
void beforeNext(Beans& beans, const std::string& type, std::function<void(const Event&)> call) {
    // The function is taken out before it runs, so neither a later event nor one sent from within
    // the call can run it twice. The listener itself stays, with nothing left to do.
    const auto once = [call](const Event& event) mutable {
        if (call) std::exchange(call, nullptr)(event);
    };
    beans.events().listen(EventType<Event>(type), once, 255);
}

struct Room : Play {
    Room() {
        commands["leave"] = [](Beans& beans, auto) {
            beans.find<AppEventDispatcher>()->dispatchEvent(BackToLobbyEvent());
        };
        // The sound stage lives on in the lobby, so it is asked whether the room's music and daub
        // sound have been dropped from it.
        commands["no-room"] = [](Beans& beans, auto) {
            EXPECT_FALSE(beans.find<CardModel>() || beans.find<ScenePanel>() || beans.find<SceneMediator>());
            for (const std::string& sound :
                 {std::string(AssetEnum::MUSIC_ROOM_REGULAR), std::string(AssetEnum::SFX_REGULAR_DAUB)})
                EXPECT_FALSE(beans.find<SoundStage>()->getSound(sound)) << sound;
        };
    }
};

TEST_F(Room, IsPlayedByTouchesWithOneCardAndWithTheMostInBothLayouts) {
    int bingos = 0, powerups = 0;
    // A command, because the beans to listen to exist only while the game runs.
    commands["count-wins"] = [&](Beans& beans, auto) {
        beans.events().listen(SessionMEvent::LOG_ACTION, [&](const DataEvent<std::string_view>& action) {
            bingos += action.data == SessionMActions::BINGO;
        });
        // The three events carry different classes, hence the template. A refused use is heard too
        // but adds 0.
        const auto count = [&]<class Use>(const EventType<Use>& used) {
            beans.events().listen(used,
                                  [&](const Use& use) { powerups += use->success == ConfirmTypeEnum::OK; });
        };
        count(PowerupBonusConfirmEvent::TYPE);
        count(PowerupDaubConfirmEvent::TYPE);
        count(PowerupDoubleConfirmEvent::TYPE);
    };
    // The steps of one round with this many cards. The first step has a long limit and a list of
    // buttons, as the dialogs after an earlier round can stand in the way.
    const auto round = [](int cards) {
        const std::string button = "btn_" + std::to_string(cards);
        return Script{"until " + button + " 90 by collectBtn keys_only rate_later closeBtn",
                      "until buy_card_wait_state 120",
                      "wait 1",
                      "tap " + button,
                      "until play_state 90",
                      "log info com.varno.bingo.gamescene.rooms.common.card::RegularCardContainerMediator ",
                      "until bingo_ex 90",
                      "until event/round_over/play 90"};
    };
    // With nobody else in the room, the round lasts until every card has its bingo.
    const auto alone = [](practice::BackEnds& servers) {
        practice::Room& room = servers.world.rooms.at("classic_bingo");
        room.players = 0;
        // With one bingo for each card and no other players, the number of bingos is exactly the
        // number of cards played.
        room.bingosPerCard = 1;
    };
    for (const auto& [phone, most] : {std::pair{false, 6}, {true, 4}}) {
        isPhone = phone;
        // The counters outlive a play(), so the second layout must start from 0 again.
        bingos = powerups = 0;
        play(Script{TO_LOBBY, R"(servers {"speed": 3, "player": {"energy": 50}})", "count-wins",
                    "autoplay daubs bingos powerups"}
                 + INTO_ROOM + round(1) + round(most),
             alone);
        // One card in the first round and the most in the second: 1 + 6 = 7 on a tablet, 1 + 4 = 5
        // on a phone.
        EXPECT_EQ(bingos, 1 + most);
        EXPECT_GT(powerups, 0) << "the charger asks for what the server offers";
    }
}

/// Hears what the game tells the game server.
struct Ear final : DataFilter {
    // Keeps the latest data for each id and passes the message on unchanged, so the game plays on
    // as usual.
    std::string serialize(std::string_view id, const Json& data) override {
        told[std::string(id)] = data;
        return codec->serialize(id, data);
    }
    Json deserialize(std::string_view bytes) override { return codec->deserialize(bytes); }
    // Not owned, and null until the network is created. It has to be set before the first message
    // passes through.
    DataFilter* codec = nullptr;
    std::map<std::string, Json> told;
};

TEST_F(Room, IsEnteredByAGuestWithoutAnIdOfTheSocialNetwork) {
    Ear ear;
    // The factory is global and this function refers to the local ear, so it must be put back
    // before the test ends.
    ClientNetworkFactory::current = [&](DataFilter& codec, const ClientConfig& settings) {
        ear.codec = &codec;
        return ClientNetworkFactory::defaultClientNetwork(ear, settings);
    };
    play(Script{TO_LOBBY} + INTO_ROOM);
    ClientNetworkFactory::current = ClientNetworkFactory::defaultClientNetwork;
    // The extra data is itself JSON text. Only its beginning is compared, as the user agent
    // follows. The id must be there as null and not be left out.
    EXPECT_THAT(ear.told["USER_LOGIN"]["loginExtraData"].text(),
                testing::StartsWith(R"({"facebook_id":null,"user_agent":)"));
}

TEST_F(Room, CatchesUpWithWhoComesLateAndRefusesABadBingo) {
    // A cell may be daubed exactly if its number is among the balls called so far, also for balls
    // called before the cards were bought.
    commands["daubed"] = [](Beans& beans, auto) {
        const auto& balls = beans.find<CircleModel>()->circles;
        int daubs = 0;
        for (const CardPtr& card : beans.find<CardModel>()->cards)
            for (const CardItemPtr& cell : card->cells) {
                const auto number = static_cast<unsigned>(cell->number);
                EXPECT_EQ(cell->daubValid.get(), std::ranges::count(balls, number, &CircleVO::number) > 0);
                daubs += cell->daubValid;
            }
        // Without this the check would also pass with no cards, or with no ball that fits.
        EXPECT_GT(daubs, 0);
    };
    // Sets the flags directly, without a powerup. The script then expects the 2 points of a daub
    // to become 4.
    commands["double"] = [](Beans& beans, auto) {
        beans.find<GamePowerupModel>()->doubleXPEnabled = true;
        beans.find<GamePowerupModel>()->doubleCoinsEnabled = true;
    };
    // The first visit gets a round going and leaves it, so that the second finds it running within
    // a second and buys its cards late. The bingo at the end is claimed on a card that has none.
    play(Script{TO_LOBBY} + INTO_ROOM + Script{"until buy_card_play_state", "wait 4", "leave"} + BACK_IN_LOBBY
         + INTO_ROOM
         + Script{"until buy_card_play_state 1", "wait 2", "tap btn_4", "until play_state", "daubed",
                  "until xp+2", "until daub", "double", "until label_xp 1", "until label_coins 1",
                  "autoplay daubs", "until xp+4", "tap card_1/bingoBtn_on",
                  "until card_1/bingo_invalid_x 2"});
}

TEST_F(Room, ThatCannotBeEnteredLeadsBackToTheLobbyWithAnAlert) {
    commands["move-server"] = [](Beans& beans, auto) { beans.find<NetworkManager>()->init("127.0.0.1", 1); };
    commands["forbid"] = [](Beans& beans, auto) {
        // Runs ahead of the other listeners and stops the confirmation, so they hear of a security
        // error instead of a connection.
        beforeNext(beans, "event/input/connection_confirm", [&beans](const Event& confirmation) {
            confirmation.stop();
            beans.events().dispatch(IoSecurityErrorEvent(make_error_code(std::errc::permission_denied)));
        });
    };
    commands["rename"] = [](Beans& beans, const std::string& id) {
        beans.find<RoomModel>()->rooms.back()->id = id;
    };
    // One failed entry: set up the cause, enter, wait for the log line and the alert, then return
    // to the lobby. mend undoes a cause that would last, and does so before the alert is closed.
    const auto fails = [](const std::string& cause, const std::string& logged, const Script& mend = {},
                          const std::string& room = "classic_bingo") {
        return Script{cause, "room " + room, "until log " + logged + " 17", "until alert"} + mend
               + Script{"tap alert/0"} + BACK_IN_LOBBY;
    };
    const std::string noAnswer = "Error while loading the game";
    // All cases share one run of the game, so a cause may not reach into the next. Some faults end
    // by themselves, a new "unheard" replaces the last one, and the maintenance and the renamed
    // room are mended. "move-server" is never undone and therefore has to come last.
    play(Script{TO_LOBBY}
         + fails(R"(servers {"fault": {"route": "cardAtlas.png", "status": 404, "times": 2}})",
                 "Error while loading the asset")
         + fails(R"(servers {"fault": {"route": "/maintenance", "status": 404}})", "Maintenance call Error")
         + fails("rename ../x", "The game has no room", {"rename super_vessamors"}, "../x")
         + fails("forbid", "SecurityError on Game Server")
         + fails(R"(servers {"unheard": "USER_LOGIN"})", noAnswer)
         + fails(R"(servers {"unheard": "JOIN_ROOM"})", noAnswer)
         + Script{"room classic_bingo", "until AppEvent.LOADING_HIDDEN", R"(servers {"cut_links": true})",
                  "until alert 2", "tap alert/0"}
         + BACK_IN_LOBBY
         + fails(R"(servers {"unheard": "", "maintenance": true})", "Maintenance check complete",
                 {R"(servers {"maintenance": false})"})
         + Script{"dismiss closeBtn", "room classic_bingo", "until game_state", "wait 16", "tap btn_1",
                  "leave"}
         + BACK_IN_LOBBY + fails("move-server", "IOError on Game Server"));
}

TEST_F(Room, LeavesNothingBehindWheneverItIsLeft) {
    const std::string moments[] = {"AppEvent.INIT_GAME_SCENE",
                                   "ModuleEvent.INIT_GAME_SCENE_MODULE",
                                   "ModuleEvent.GAME_SCENE_MODULE_INITIALIZED",
                                   "event/input/connection_confirm",
                                   "event/input/login",
                                   "event/enter_room",
                                   "event/card/build",
                                   "event/enter_game",
                                   "event/card/item/daub/square",
                                   "event/round_over/play"};
    commands["leave-at"] = [](Beans& beans, const std::string& moment) {
        beforeNext(beans, moment, [&beans](const Event&) {
            // The call comes before the other listeners hear of the event. Leaving is posted to
            // the loop, so that they all finish with it before the room is taken down.
            platform::Loop::current().post([&beans] {
                auto& dispatcher = *beans.find<AppEventDispatcher>();
                // The scene has its own way out once the dispatcher is in GAME_TAG. Before that,
                // the navigation event leads back.
                if (dispatcher.isIn(GAME_TAG)) return dispatcher.dispatchEvent(BackToLobbyEvent());
                dispatcher.dispatchEvent(Event(AppNavigationEvent::GAMESCENE_TO_LOBBY));
            });
        });
    };
    std::vector<std::array<int, 3>> counts;
    commands["count"] = [&](auto&, auto) {
        counts.push_back({Census::owners, Census::timers, Census::surfaces});
    };

    // The first time through fills what is kept for the whole run.
    Script script = {TO_LOBBY, R"(servers {"speed": 8, "player": {"energy": 99}})", "autoplay daubs"};
    // Both passes take the same steps, so whatever a visit leaves behind would raise the second
    // count above the first.
    for (int twice = 0; twice < 2; ++twice) {
        // btn_2 is tapped when it shows up, since moments such as a daub need cards in play.
        for (const std::string& moment : moments)
            script = script
                     + Script{"leave-at " + moment, "room classic_bingo",
                              "until AppEvent.ACTIVE_LOBBY 200 by btn_2", "until lobby_state", "no-room"};
        script = script + Script{"dismiss closeBtn", "shot " + std::string(home / "drawn.png"), "count"};
    }
    play(script);
    // Stops here on failure, as the next line reads counts[1].
    ASSERT_EQ(counts.size(), 2u);
    // Compared number by number: 10 owners, 5 timers and 3 surfaces may become 10, 4 and 3, but 11
    // owners would fail.
    EXPECT_THAT(counts[1], testing::Pointwise(testing::Le(), counts[0]));
}

} // namespace
