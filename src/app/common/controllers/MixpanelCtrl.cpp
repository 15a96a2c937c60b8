/*
 * Sends analytics events as a table describes them: each entry ties a request to the name that is
 * sent and to the sources of its properties. postConstruct() subscribes the handlers that keep
 * time stamps and counts in the shared model, then one handler for each entry, which leads to
 * track(). Until connect() has made the client, track() sends nothing. facts() reads the models
 * anew for each event that passes the checks, so values are those of the moment of sending.
 */
#include "src/app/common/controllers/MixpanelCtrl.h"

#include "src/shared/event/app/RequestEvents.h"
#include "src/shared/event/rest/InputEvents.h"

#include <cmath>

namespace bingo {

/// An event's properties are facts of the game, or fields of its request, or facts under another name.
struct MixpanelCtrl::Tracked {
    using Renamed = std::vector<std::pair<const char*, const char*>>;
    EventKind request;
    // Goes out as the event's name and is also what the list of disabled events is compared with.
    const char* name;
    // These keep their names: each is looked up in facts() and sent under the same key.
    std::vector<const char*> facts = {};
    // Each pair holds the name that is sent, then the name to look up. In fields, {"xp_collected",
    // "xp"} sends the request's xp as xp_collected; in otherFacts, {"tickets_max",
    // "tickets_limit"} sends the fact tickets_limit as tickets_max.
    Renamed fields = {}, otherFacts = {};
};

namespace {
// The loop's time in whole milliseconds, rounded: 12.3456 becomes 12346. Starts and ends of all
// durations must come from here, so that they share one clock.
std::int64_t runTime() { return std::llround(platform::Loop::current().now() * 1000); }
} // namespace

void MixpanelCtrl::postConstruct() {
    using E = MixPanelEvent;
    // clang-format off
    static const Tracked events[] = {
        {E::TRACK_STARTUP_APP, "Startup Application", {"os", "runtime_version"}},
        {E::TRACK_ENTER_APP, "Enter Application",
         {"player_level", "total_bingos", "total_spent_amount", "coins_balance", "cash_balance", "tickets_balance",
          "keys_balance", "has_completed_tutorial", "friend_daubs", "double_friend_daubs", "coins_square",
          "mystery_locks", "number_app_friends", "loading_global_duration", "loading_rest_duration"},
         {}, {{"tickets_max", "tickets_limit"}, {"powerups_balance", "total_powerups_balance"}}},
        {E::TRACK_ENTER_ROOM, "Enter Room", {"room_name", "tickets_balance", "total_spent_amount", "loading_time"},
         {}, {{"player_level", "level"}}},
        {E::TRACK_BUY_CARDS, "Buy Cards", {"room_name", "tickets_balance", "total_spent_amount"},
         {{"game_state_reached", "gameState"}, {"nb_card_bought", "nbCards"}}},
        {E::TRACK_ROUND_END, "Round End Player", {"room_name", "number_of_cards", "total_spent_amount"},
         {{"is_in_qemparo", "isInQemparo"}, {"nb_valid_bingos_called", "nbValidBingos"}, {"xp_collected", "xp"},
          {"coins_collected", "coins"}, {"tickets_collected", "tickets"}, {"keys_collected", "keys"},
          {"locks_collected", "locks"}, {"player_level", "playerLevel"}}},
        {E::TRACK_BACK_TO_LOBBY, "Back to lobby",
         {"room_name", "level", "coins_balance", "cash_balance", "tickets_balance", "tickets_limit", "keys_balance",
          "total_powerups_balance", "total_spent_amount"},
         {{"round_in_progress", "roundInProgress"}}},
        {E::TRACK_COLLECT_FRIEND_BAR, "Collect Friend Bonus", {},
         {{"is_app_friend", "isAppFriend"}, {"reward", "reward"}, {"fb_request_sent", "fbRequestSent"}}},
        {E::TRACK_COLLECT_MAIL_BOX, "Collect Gift", {}, {{"reward", "reward"}, {"fb_request_sent", "fbRequestSent"}}},
        {E::TRACK_CUSTOM_ADS, "Custom Ads",
         {"level", "coins_balance", "cash_balance", "tickets_balance", "tickets_limit", "keys_balance",
          "total_powerups_balance", "total_spent_amount"},
         {{"location", "location"}, {"ad_name", "name"}, {"user_clicked", "userClicked"}}},
        {E::TRACK_WELCOME_POPUP_SHOWN, "Welcome Popup Shown"},
        {E::TRACK_WELCOME_POPUP_CLICKED, "Welcome Popup Clicked"},
        {E::TRACK_CLICK_ENTER_ROOM, "Click to Enter Room", {},
         {{"click_source", "clickSource"}, {"room_name", "roomName"}}},
        {E::TRACK_TUTORIAL_END, "Tutorial", {"source"}, {{"step_reached", "stepReached"}, {"completed", "completed"}}},
    };
    // clang-format on

    on(E::CONNECT, &MixpanelCtrl::connect);
    on(E::LOGIN, &MixpanelCtrl::identify);
    on(UserSummaryResponseEvent::TYPE, &MixpanelCtrl::identify, Hears::LATE); // which may come late
    on(E::RECORD_STARTUP_START_TIME_STAMP, [this] { mixpanel->startup.began = runTime(); });
    on(E::RECORD_ROOM_ENTER_START_TIME_STAMP, [this] { mixpanel->room.began = runTime(); });
    on(E::RECORD_REST_STARTUP_START_TIME_STAMP, [this] { mixpanel->restStartup.began = runTime(); });
    // This duration is fixed when the data has arrived, while the other two go on growing until an
    // event is sent.
    on(E::STOP_RECORD_REST_STARTUP_START_TIME_STAMP,
       [this] { mixpanel->restLoadingDuration = mixpanel->restStartup.secondsAt(runTime()); });
    // The number is kept because the request at the end of a round doesn't bring it; facts() hands
    // it out then as number_of_cards.
    on(E::TRACK_BUY_CARDS, [this](const DataEvent<Json>& bought) {
        mixpanel->currentNbCards = bought.data["nbCards"].integer();
    });
    on(E::TRACK_ENTER_APP, [this] {
        logger().debug("[MIXPANEL_TRACKING] loading took {0} s, {1} s of it for the servers' data",
                       mixpanel->startup.secondsAt(runTime()), mixpanel->restLoadingDuration);
    });
    // The handlers keep a reference to their entry, which is why the table is static: a plain
    // local one would be gone once postConstruct() returns.
    for (const Tracked& event : events)
        on(EventType<Event>(event.request.text()), [this, &event](const Event& request) {
            // A request without Json data is tracked too, with an empty value in place of the
            // data. Entries that have no fields never look at it.
            const auto* given = platform::eventAs<DataEvent<Json>>(request);
            track(event, given ? given->data : Json());
        });
}

void MixpanelCtrl::connect() {
    logger().debug("[MIXPANEL] connect");
    // The client gets copies, so super-properties and disabled events that change later count only
    // from the next connect(). The new client also starts without the distinct_id of the one
    // before, so identify() has to follow.
    client_ = Client{mixpanel->disabledEvents, mixpanel->superProperties};
    client_->properties["token"] = config->mixpanelToken;
}

void MixpanelCtrl::identify() {
    logger().debug("[MIXPANEL] identify");
    // Does nothing before connect(), and an empty id leaves the property as it was. Hearing both
    // the log-in and the summary gives an id that comes late a second chance.
    if (client_ && !mainUser->thirdPartyId.empty())
        client_->properties["distinct_id"] = mainUser->thirdPartyId;
}

void MixpanelCtrl::track(const Tracked& event, const Json& data) {
    logger().debug("[MIXPANEL] track {0}", event.name);
    // No list at all holds back everything, while an empty list lets everything through; a list
    // with "Tutorial" stops just that event. The order of the tests matters, since the list can
    // only be read once the client and the list are known to exist.
    if (!client_ || !client_->disabled || std::ranges::count(*client_->disabled, event.name) > 0
        || config->mixpanelURL.empty())
        return;
    // Works on a copy, or the properties of one event would stay in the client and go out with the
    // next.
    Json::Object properties = client_->properties;
    const Json::Object known = facts();
    // Names in the table must be spelled as in facts(). Where two sources use the same property
    // name, the later loop wins, so the request's own fields come before facts.
    for (const char* name : event.facts) properties[name] = known.at(name);
    for (const auto& [name, fact] : event.otherFacts) properties[name] = known.at(fact);
    for (const auto& [name, field] : event.fields) properties[name] = data[field];
    const Json message = Json::Object{{"event", event.name}, {"properties", properties}};
    // The message travels as JSON text in a single form field. The answer is ignored, so an event
    // that fails to arrive isn't sent again.
    http->send({.url = config->mixpanelURL + "/track", .method = "POST", .form = {{"data", message.print()}}},
               [](const platform::HttpAnswer&) {});
}

// Can be called before a player or a room is there: level and bingos are 0 then, and the room's
// name is empty. Note that player_level comes from the user's stats and level from the inventory;
// "Enter Room" sends the latter under the former's name.
Json::Object MixpanelCtrl::facts() const {
    const InventoryVO& inventory = mainUser->inventory;
    const UserPtr& user = mainUser->userVO;
    const auto room = rooms->currentSelectedRoom();
    return {
        {"os", device->system + " " + device->version},
        {"runtime_version", Build::RUNTIME_VERSION},
        {"player_level", user ? user->stats.level.get() : 0},
        {"total_bingos", user ? user->stats.total_bingos.get() : 0},
        {"total_spent_amount", mainUser->totalSpent},
        {"level", inventory.currentLevelId},
        {"coins_balance", inventory.coins},
        {"cash_balance", inventory.cash},
        {"tickets_balance", inventory.energy},
        {"tickets_limit", inventory.maxEnergy},
        {"keys_balance", inventory.keys},
        {"total_powerups_balance", inventory.totalPowerups()},
        {"has_completed_tutorial", inventory.completedTutorial},
        {"friend_daubs", inventory.getPowerupsCountOfType(PowerupEnum::FRIENDS_DAUB)},
        {"double_friend_daubs", inventory.getPowerupsCountOfType(PowerupEnum::DOUBLE_FRIENDS_DAUB)},
        {"coins_square", inventory.getPowerupsCountOfType(PowerupEnum::COIN_BONUS)},
        {"mystery_locks", inventory.getPowerupsCountOfType(PowerupEnum::CHEST_BONUS)},
        {"number_app_friends", friends->numAppFriends()},
        {"room_name", room ? room->name : ""},
        {"number_of_cards", mixpanel->currentNbCards},
        {"source", mainUser->tutorialAlreadySeen ? "Lobby Button" : "Install"},
        {"loading_global_duration", mixpanel->startup.secondsAt(runTime())},
        {"loading_rest_duration", mixpanel->restLoadingDuration},
        {"loading_time", mixpanel->room.secondsAt(runTime())},
    };
}

} // namespace bingo
