/*
 * Checks how server messages become game events and how game events become server messages. The
 * first two tests read the tables inputActions and outputActions directly, without a connection.
 * The last two use Line, where a message takes the whole way through the codec, the NetworkManager
 * and the dispatcher, and where the state of the game decides what may pass.
 */
#include "src/shared/event/app/RoundEvents.h"
#include "src/shared/service/multiplayer/Messages.h"
#include "tests/src/shared/service/multiplayer/Line.h"

using namespace bingo;

namespace {

// Compares the id exactly, capitals included, and gives null for an unknown one. eventsOf()
// dereferences the result unchecked, so its rows may only use ids that are in the table.
const InputAction* find(std::string_view id) {
    for (const InputAction& action : inputActions)
        if (action.id == id) return &action;
    return nullptr;
}

/// The types of the events that a message becomes, without their common beginning.
std::string eventsOf(std::string_view id, std::string_view data) {
    std::string types;
    // Twelve characters are cut from each type, and a space follows each name. A message that
    // becomes no event therefore gives an empty string.
    for (const auto& event : createEvents(*find(id), Json::parse(data)))
        types += std::string(event->type().substr(12)) + " ";
    return types;
}

TEST(InputActions, BecomeEventsInOrder) {
    // A join and a player's leaving both refresh these three counters, after their own event.
    const std::string counters = "update_nb_bingo_left update_nb_card update_nb_player_in_round ";
    // An empty string in events means that the message is dropped whole. Compare the
    // BUY_CARD_CONFIRM rows: "OK" with "IN_GAME" plays, "OK" with "in_game" is a rejection because
    // capitals count, and "OK" without a tagState gives nothing. For USE_POWERUP_CONFIRM,
    // "double_xp" needs nextPowerup but no data, while "coins_square" without data is dropped.
    const struct {
        const char *id, *data;
        std::string events;
    } rows[] = {
        {"LOGIN", "{}", "login "},
        {"LOGIN", "null", ""},
        {"WAIT", "null", "wait "},
        {"JOIN_ROOM_CONFIRM", R"({"roundInfo": {}})", "join_room_confirm " + counters},
        {"JOIN_ROOM_CONFIRM", R"({"players": []})", ""},
        {"UPDATE_PLAYER_QUIT", "{}", "update_player_quit " + counters},
        {"UPDATE_BINGO_CALL", R"({"playerRank": {}})", "update_nb_bingo_left update_player_rank "},
        {"UPDATE_BINGO_CALL", R"({"nbBingoleft": 4})", ""},
        {"BALL", R"({"ball": null})", ""},
        {"BUY_CARD_CONFIRM", R"({"success": "OK", "tagState": "IN_GAME"})", "card_confirm_play "},
        {"BUY_CARD_CONFIRM", R"({"success": "OK", "tagState": "WAIT_IN_GAME"})", "card_confirm_wait "},
        {"BUY_CARD_CONFIRM", R"({"success": "OK", "tagState": "NEXT_GAME"})", "card_confirm_next "},
        {"BUY_CARD_CONFIRM", R"({"success": "OK", "tagState": "in_game"})", "card_confirm_rejected "},
        {"BUY_CARD_CONFIRM", R"({"success": "NOK", "tagState": "IN_GAME"})", "card_confirm_rejected "},
        {"BUY_CARD_CONFIRM", R"({"success": "OK", "cards": [{"cardItems": [{"element": 5}]}]})", ""},
        {"DAUB_ITEM_CONFIRM", R"({"success": "OK"})", ""},
        {"PLAYER_RESULT", R"({"success": "OK", "url": "u"})", "user_result "},
        {"PLAYER_RESULT", R"({"errorCode": 7})", "error_end "},
        {"ERROR_PLAYER_RESULT", "{}", "error_end "},
        {"USE_POWERUP_CONFIRM", R"({"powerup": "double_xp", "urlLocationResult": {}, "nextPowerup": 5})",
         "powerup_double_event "},
        {"USE_POWERUP_CONFIRM", R"({"powerup": "double_xp", "urlLocationResult": {}})", ""},
        {"USE_POWERUP_CONFIRM",
         R"({"powerup": "friends_daub", "urlLocationResult": {}, "nextPowerup": "", "data": {}})",
         "powerup_daub_event "},
        {"USE_POWERUP_CONFIRM",
         R"({"powerup": "odd", "urlLocationResult": {}, "nextPowerup": "", "data": {}})",
         "powerup_bonus_event "},
        {"USE_POWERUP_CONFIRM", R"({"powerup": "coins_square", "urlLocationResult": {}, "nextPowerup": ""})",
         ""},
    };
    for (const auto& row : rows) EXPECT_EQ(eventsOf(row.id, row.data), row.events) << row.id << row.data;
    // Pins the size of the table, so whoever adds or removes an input action has to come by here.
    EXPECT_EQ(inputActions.size(), 28u);
    EXPECT_FALSE(find("KEEP_ALIVE") || find("UPDATE_PLAYER_JOIN") || find("wait"));
}

// Row i is held against outputActions[i], so the rows must keep the order of that table. The data
// is compared as printed text, which makes the order of the keys count too. In the login row,
// loginExtraData is itself JSON packed into a string, hence the escaped quotes.
TEST(OutputActions, CarryWhatTheServerReads) {
    const struct {
        std::shared_ptr<OutputNetworkEvent> event;
        const char *id, *data;
    } rows[] = {
        {std::make_shared<ServerLoginEvent>("u1", "77", "secret", "agent"), "USER_LOGIN",
         R"({"loginExtraData":"{\"facebook_id\":\"77\",\"user_agent\":\"agent\",\"user_id\":\"u1\"}","token":"secret"})"},
        {std::make_shared<JoinRoomEvent>("tullix"), "JOIN_ROOM", R"({"roomType":"tullix"})"},
        {std::make_shared<BuyCardEvent>(4), "BUY_CARD", R"({"nbCard":4})"},
        {std::make_shared<DaubItemEvent>(3, 1, 2), "DAUB_ITEM", R"({"cardId":3,"position":{"x":1,"y":2}})"},
        {std::make_shared<BingoCallEvent>(3), "BINGO_CALL", R"({"cardId":3})"},
        {std::make_shared<ChatEvent>("Hi"), "PUBLIC_CHAT", R"({"chatMessage":"Hi"})"},
        {std::make_shared<ReportAbuseEvent>("u2", "rude"), "REPORT_ABUSE",
         R"({"desc":"rude","reportedUserId":"u2"})"},
        {std::make_shared<PowerupEvent>("double_xp"), "USE_POWERUP", R"({"powerup":"double_xp"})"},
        {std::make_shared<BackToLobbyEvent>(), "BACK_TO_LOBBY", "{}"},
    };
    for (std::size_t i = 0; i < std::size(rows); ++i) {
        EXPECT_EQ(outputActions[i].id, rows[i].id);
        EXPECT_TRUE(rows[i].event->is(outputActions[i].event)) << rows[i].id;
        EXPECT_EQ(outputActions[i].data(*rows[i].event).print(), rows[i].data);
    }
}

TEST_F(Line, RepeatsTheRoomThatTheServerToldLast) {
    network->init("host", 1);
    const auto room = [&] {
        // The login serves only to make the game send something from which the room can be read
        // back.
        send(ServerLoginEvent("u", std::nullopt, "t", "a"));
        return Json::parse(sent)["roomId"].integer();
    };
    // Before the server has named a room, the game sends -1.
    EXPECT_EQ(room(), -1);
    // The rows share one connection, so each starts from the room that the one before left. 12.7
    // is cut to 12, even under an unknown message id. A negative number, a text and unreadable
    // input leave 12 in place, while 0 is a room like any other and replaces it.
    for (const auto& [message, id] : {std::pair{R"({"id": "NO_SUCH_MESSAGE", "roomId": 12.7})", 12},
                                      {R"({"id": "LOGIN", "roomId": -1})", 12},
                                      {R"({"id": "LOGIN", "roomId": "9"})", 12},
                                      {"[[[", 12},
                                      {R"({"roomId": 0})", 0}}) {
        wire->say(message);
        EXPECT_EQ(room(), id) << message;
    }
}

TEST_F(Line, LeadsIntoARoomAndOut) {
    std::string heard;
    const auto hear = [&](const auto& type) {
        // The listener outlives this call, so it keeps its own copy of the text.
        dispatcher->on(beans.events(), type,
                       [&, text = type.text()] { heard.append(text.substr(6)) += " "; });
    };
    hear(ConnectionConfirmEvent::TYPE);
    hear(JoinRoomConfirmEvent::TYPE);
    hear(UpdateNbCardEvent::TYPE);
    hear(DisconnectionEvent::TYPE);
    hear(IoErrorEvent::TYPE);
    send(ConnectionEvent());
    EXPECT_EQ(std::exchange(heard, {}), "input/io_error ") << "nobody has said where the server is";
    network->init("host", 1);
    send(ConnectionEvent());
    // This one message also becomes the two other counter events, which nobody listens to here.
    say("JOIN_ROOM_CONFIRM", Json::parse(R"({"roundInfo": {"nbCard": 3}})"));
    EXPECT_EQ(state(), "enter_room_state");
    // The server's confirmation came unasked, so nothing has been sent yet. A second join from
    // inside a room must not go out either, and sent stays empty.
    send(JoinRoomEvent("again"));
    EXPECT_EQ(sent, "");
    send(DisconnectEvent());
    EXPECT_EQ(heard, "input/connection_confirm input/join_room_confirm input/update_nb_card "
                     "input/disconnection_confirm ");
    EXPECT_EQ(state(), "lobby_state");
}

} // namespace
