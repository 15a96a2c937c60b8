/*
 * Puts the lobby on top of the shop's game and shows it in a few scenes. The constructor makes the
 * models, fills in the rooms and adds the lobby's plug-in. A scene then adjusts the models and
 * calls enter, which sends the events that build the lobby and make it active, so what the lobby
 * should find while it is built has to be set before that.
 */
#include "gallery/Lobby.h"

#include "gallery/Gallery.h"
#include "src/app/chartboost/ChartBoostModel.h"
#include "src/lobby/bingoclub/FriendBarEvent.h"
#include "src/lobby/common/LobbyBeans.h"
#include "src/lobby/mailbox/MailboxModel.h"
#include "src/shared/app/Ads.h"
#include "src/shared/app/Collections.h"
#include "src/shared/app/Extras.h"
#include "src/shared/app/Messages.h"
#include "src/shared/app/Rooms.h"
#include "src/shared/app/Settings.h"

namespace gallery {

using namespace bingo;
using namespace platform;

Lobby::Lobby(Stage& stage) : Shop(stage) {
    game.need<AdsModel>(), game.need<FriendModel>(), game.need<SessionMModel>();
    game.need<SpindlexProgressionModel>(), game.need<PostalMessageModel>(), game.need<ChartBoostModel>();
    game.need<ZorvikBoardModel>().eventType = idOf(ZorvikBoardEventEnum::DEFAULT);
    game.need<CollectionModel>().setCatalogue(Game::catalogue("collection_items"));
    user.userVO->picURL = "";
    // The level exists twice, in the user and in the inventory, and both have to agree at the
    // start.
    user.userVO->stats.level = inventory.currentLevelId;
    game.addRooms();
    // Sent after addRooms, so that the rooms are known when their paths are registered.
    game.say(MobileStartupEvent::REGISTER_ROOM_ASSETS_PATHS);
    game.beans.add(make<PluginBoot>(LobbyModule));
}

void Lobby::addFriends(int count) {
    user.userVO->isGuest = false;
    user.setFbPermissions(Json::parse(R"([{"permission": "user_friends", "status": "granted"}])"));
    std::vector<UserPtr> friends;
    for (int i = 0; i < count; ++i) {
        const std::string id = std::to_string(i);
        friends.push_back(UserVO::createUser(id, "fb" + id, true));
        // Halving gives the friends falling scores: 1234, 617, 308 and so on, down to 0 from the
        // twelfth. Keep count at 32 or less, since an int can't be shifted further.
        friends.back()->stats.total_bingos = 1234 >> i;
        friends.back()->picURL = "";
    }
    game.need<FriendModel>().setFriendList(friends);
}

void Lobby::build() {
    game.say(ModuleEvent::INIT_LOBBY_MODULE);
    // What the init event sets off has to be done before the lobby is called ready.
    Loop::current().settle();
    game.say(AppEvent::LOBBY_READY);
}

void Lobby::enter() {
    build();
    game.say(AppEvent::ACTIVE_LOBBY);
}

void Lobby::leave() { game.say(ModuleEvent::CLEAR_LOBBY_MODULE); }

namespace {

/// To the right are a room that is coming soon and locked ones; to the left a featured one with a full meter.
void lobby(Stage& stage) {
    Lobby lobby(stage);
    Game& game = lobby.game;
    auto& rooms = game.need<RoomModel>();
    rooms.lastRoomPlayed = "classic_bingo";
    // The result is used unchecked, so the catalogue of rooms must contain this one.
    rooms.getRoomById("tullix")->availability = "disabled";
    rooms.setFeaturedRoom("super_vessamors");
    // Replaces the level that the constructor took from the inventory, in the user alone.
    lobby.user.userVO->stats.level = 1;
    lobby.inventory.spins = 1;
    lobby.setSales({SaleScope::STARTER_PACK});
    game.need<SpindlexProgressionModel>().registerRoomProgression({"classic_bingo", 3});
    game.need<SpindlexProgressionModel>().registerRoomProgression({"super_vessamors", 8});
    game.need<EnergyRefillModel>().remainingTimer = 125;
    game.need<SessionMModel>().isEnabled = true;
    game.need<SessionMModel>().unclaimedAchievementCount = 120;
    lobby.enter();
    lobby.showHeader();
    game.need<MailboxModel>().numMailboxItems = 5;
}

void friendBar(Stage& stage, std::optional<int> friends) {
    Lobby lobby(stage);
    // No number is not the same as 0: without one the player stays a guest, while 0 would make a
    // logged-in player with an empty friend list.
    if (friends) lobby.addFriends(*friends);
    lobby.enter();
    lobby.game.say(FriendBarEvent::SHOW);
}

// The array is there for its constructors, which register the scenes.
const Scene all[] = {
    {"lobby", lobby},
    {"lobby_friends", [](Stage& stage) { friendBar(stage, 3); }},
    {"lobby_no_friends", [](Stage& stage) { friendBar(stage, std::nullopt); }},
};

} // namespace

} // namespace gallery
