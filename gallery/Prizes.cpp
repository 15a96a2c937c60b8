/*
 * Fills two kinds of screen with prizes from the local catalogue: a half-collected collection and
 * the daily board. Both put the rewards into RewardModel first, because prizes are later looked up
 * there by id. For the board, showChipBoard prepares the skin and then has ChipBoardShow present
 * it, so flags and prizes are in place before the board opens.
 */
#include "gallery/Prizes.h"

#include "gallery/Gallery.h"
#include "src/app/collections/CollectionsMediator.h"
#include "src/app/common/assets/AssetEnum.h"
#include "src/app/popup/framework/FramedPopupMediator.h"
#include "src/lobby/dailyzorvik/ZorvikBoardSkin.h"
#include "src/lobby/dailyzorvik/ZorvikBoardViewEvent.h"
#include "src/shared/app/Rooms.h"
#include "src/shared/app/controller/collection/CollectionCtrl.h"
#include "src/shared/event/app/NavigationEvents.h"
#include "src/shared/service/rest/sd/PrizeRecords.h"

namespace gallery {

using namespace bingo;
using namespace platform;

namespace {
void addRewards(Game& game) {
    for (const Json& row : Game::catalogue("rewards"))
        game.need<RewardModel>().addReward(deserialize<RewardVO>(row).value());
}

/// Every chip wins the jackpot.
struct ChipBoardShow final : FramedPopupMediator {
    void show(const std::string& atlas) {
        skin->rewardsAtlas = getTextureAtlas(AssetEnum::REWARDS_ATLAS);
        skin->backgroundTexture = getTexture(AssetEnum::TEXTURE_ZORVIK_BACKGROUND);
        present(*skin, atlas);
        on(*skin, ZorvikBoardViewEvent::ARROW_CLICKED, [this](const DataEvent<std::string>& position) {
            // The clicked arrow only decides where the chip starts; the slot and the 12500 coins
            // are the same for each one.
            skin->playChip(position.data, PegGrid::JACKPOT_SLOT, {.coins = 12500});
            // The chip that showChipBoard granted is spent after one play.
            skin->hasChip = false;
        });
        open();
    }
    Inject<ZorvikBoardSkin> skin{this};
};

} // namespace

Collector::Collector(Stage& stage) : Lobby(stage) {
    addRewards(game);
    game.need<CollectionCtrl>();
    game.say(StartupEvent::CROSS_MODEL_DATA);
    const auto& items = game.need<CollectionModel>().collectionItemList;
    // Quantities go by position in the list, which must hold at least fifteen items. With suites
    // of five, the first reads 2, 1, 12, 1, 3, and the second starts with the missing 0.
    for (std::size_t i = 0; const int quantity : {2, 1, 12, 1, 3, 0, 1, 1, 2, 1, 1, 0, 0, 104, 0})
        items[i++]->quantity = quantity;
}

void Collector::showCollections(const std::vector<std::string>& wonItems) {
    game.open(collectionsPlugin);
    game.say(CollectionsEvent::SHOW_COLLECTIONS, wonItems);
    Loop::current().settle();
}

ZorvikBoardSkin& showChipBoard(Game& game, bool isSpecial, bool hasFreeChip) {
    const std::string atlas =
        isSpecial ? AssetEnum::TEXTURE_ATLAS_DAILY_ZORVIK_SPECIAL : AssetEnum::TEXTURE_ATLAS_DAILY_ZORVIK;
    // Loading comes first, since show fetches these textures at once.
    game.load({atlas, AssetEnum::REWARDS_ATLAS, AssetEnum::TEXTURE_ZORVIK_BACKGROUND});
    addRewards(game);
    auto& skin = game.need<ZorvikBoardSkin>();
    skin.isSpecial = isSpecial;
    skin.hasChip = hasFreeChip;
    const std::string prefix = isSpecial ? "zorvik_coins_1_" : "zorvik_default_1_";
    // The slot is raised before use, so ids count from 1: an ordinary day's first prize is
    // "zorvik_default_1_1". The loop takes references, to write into the skin itself.
    for (int slot = 0; RewardPtr & prize : skin.tierRewards)
        prize = game.need<RewardModel>().getRewardById(prefix + std::to_string(++slot));
    game.need<ChipBoardShow>().show(atlas);
    return skin;
}

namespace {

/// To the right is a room that is coming soon, to the left a locked one.
void collections(Stage& stage) {
    Collector collector(stage);
    collector.game.need<RoomModel>().rooms[1]->availability = "disabled";
    collector.showHeader();
    collector.showCollections({"classic_bingo_top-hat"});
}

// The Shop here is a temporary that holds only references, so what it set up stays in the Game
// after it has gone.
const Scene all[] = {
    {"collections", collections},
    {"chips", [](Stage& stage) { showChipBoard(Shop(stage).game, false, true); }},
    {"chips_special", [](Stage& stage) { showChipBoard(Shop(stage).game, true, true); }},
};

} // namespace

} // namespace gallery
