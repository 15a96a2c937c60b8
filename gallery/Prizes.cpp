#include "gallery/Prizes.h"

#include "gallery/Gallery.h"
#include "src/app/collections/CollectionsMediator.h"
#include "src/shared/app/Rooms.h"
#include "src/shared/app/controller/collection/CollectionCtrl.h"
#include "src/shared/event/app/NavigationEvents.h"

namespace gallery {

using namespace bingo;
using namespace platform;

namespace {
void addRewards(Game& game) {
    for (const Json& row : Game::catalogue("rewards"))
        game.need<RewardModel>().addReward(deserialize<RewardVO>(row).value());
}
} // namespace

Collector::Collector(Stage& stage) : Lobby(stage) {
    addRewards(game);
    game.need<CollectionCtrl>();
    game.say(StartupEvent::CROSS_MODEL_DATA);
    const auto& items = game.need<CollectionModel>().collectionItemList;
    for (std::size_t i = 0; const int quantity : {2, 1, 12, 1, 3, 0, 1, 1, 2, 1, 1, 0, 0, 104, 0})
        items[i++]->quantity = quantity;
}

void Collector::showCollections(const std::vector<std::string>& wonItems) {
    game.open(collectionsPlugin);
    game.say(CollectionsEvent::SHOW_COLLECTIONS, wonItems);
    Loop::current().settle();
}

namespace {

/// To the right is a room that is coming soon, to the left a locked one.
void collections(Stage& stage) {
    Collector collector(stage);
    collector.game.need<RoomModel>().rooms[1]->availability = "disabled";
    collector.showHeader();
    collector.showCollections({"classic_bingo_top-hat"});
}

const Scene all[] = {
    {"collections", collections},
};

} // namespace

} // namespace gallery
