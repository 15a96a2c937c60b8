#include "gallery/EndOfRound.h"

#include "gallery/Gallery.h"
#include "platform/files/Folders.h"
#include "src/app/common/assets/FileInfoModel.h"
#include "src/app/popup/framework/PopupMediator.h"
#include "src/gamescene/endgamesequence/EndOfRoundEvents.h"
#include "src/gamescene/endgamesequence/levelup/LevelUpMediator.h"
#include "src/gamescene/endgamesequence/mysterylocks/MysteryLocksMediator.h"
#include "src/gamescene/endgamesequence/roundresult/RoundResultMediator.h"
#include "src/gamescene/endofroundoffers/EndOfRoundOffersMediator.h"
#include "src/gamescene/events/GameSceneEvents.h"
#include "src/gamescene/overlay/OverlayMediator.h"
#include "src/shared/engine/GamePowerupModel.h"
#include "src/shared/engine/LeaderBoardModel.h"
#include "src/shared/event/rest/InputEvents.h"
#include "src/shared/event/rest/OutputEvents.h"
#include "src/shared/fsm/States.h"

using namespace bingo;
using namespace platform;

namespace gallery {

namespace {
Json::List catalogue(const std::string& name) {
    return Json::parse(Folder(buildFolder() / "../practice/data").read(name + ".json").value_or(""))[name]
        .items();
}
} // namespace

Game& afterARound(Stage& stage) {
    Game& game = Game::inRoom(stage, "classic_bingo");
    const auto player = make<MainUserModel>();
    player->userVO = UserVO::createUser("7", {}, true);
    player->inventory = {.coins = 1750, .keys = 2};
    const auto powerups = make<PowerupModel>();
    for (const Json& row : catalogue("powerups")) powerups->addPowerup(*deserialize<PowerupVO>(row));
    const auto collections = make<CollectionModel>();
    collections->setCatalogue(catalogue("collection_items"));
    game.beans.addAll({player, powerups, collections, make<LeaderBoardModel>(), make<GamePowerupModel>(),
                       make<OverlayMediator>()});
    game.beans.find<AppEventDispatcher>()->run(appStates);
    game.say(MobileStartupEvent::REGISTER_ROOM_ASSETS_PATHS);
    return game;
}

void addOfferPicture(Game& game, const std::string& file) {
    auto& files = *game.beans.find<FileInfoModel>();
    files.addMedium(file, file, files.storeRelativePath);
    files.getAssetFileInfos(file).front()->concreteCache =
        Picture::load(buildFolder() / "content/media/offers" / file);
}

namespace {

void show(Game& game, const Plugin& screen, const DataType<UserResultSD>& request,
          const UserResultSD& result) {
    game.say(OverlayPluginEvent::SHOW_OVERLAY);
    game.open(screen);
    game.say(request, result);
    Loop::current().settle();
}

/// The player calls bingo after so many others.
void result(Stage& stage, std::optional<int> place) {
    Game& game = afterARound(stage);
    auto& ranking = *game.beans.find<LeaderBoardModel>();
    UserResultSD won{.coins = 85, .experience = 42};
    if (place) {
        for (int i = 0; i < 5; ++i)
            ranking.addUserAtRank(UserVO::createUser(std::to_string(20 + i), {}, true), i);
        ranking.addUserAtRank(game.beans.find<MainUserModel>()->userVO, *place);
        for (const UserPtr& user : ranking.userRankings) user->picURL = "";
        ranking.closeRound();
        game.beans.find<GamePowerupModel>()->doubleXPEnabled = true;
        won = {.coins = 12450,
               .cash = *place < 4 ? 3 : 0,
               .energy = 2,
               .keys = 1,
               .chests = 5,
               .experience = 368};
        won.bingos.resize(2);
    }
    show(game, roundResultPlugin, RoundResultEvent::SHOW_ROUND_RESULT, won);
}

void levelUp(Stage& stage, int from, int to, int moreTickets) {
    show(afterARound(stage), levelUpPlugin, LevelUpEvent::SHOW_LEVEL_UP,
         {.old_level = from,
          .new_level = to,
          .level_up_rewards = {{.coins = 1500, .cash = 2, .maxEnergy = moreTickets}}});
}

/// Six locks, of which the servers open three.
void locks(Stage& stage, int keys) {
    Game& game = afterARound(stage);
    game.beans.find<MainUserModel>()->inventory.keys = keys;
    game.beans.find<AppEventDispatcher>()->sendTo<OutputRestEvent>([&game](const OutputRestEvent&) {
        game.beans.events().dispatch(UserChestOpeningResponseEvent(*deserialize<
                                                                   UserChestOpeningSD>(Json::parse(
            R"({"chest_contents": [{"coins": 500}, {"random_collection_items": {"classic_bingo_top-hat": 1}},
                                   {"random_powerups": {"double_xp": 2}}]})"))));
    });
    show(game, mysteryLocksPlugin, MysteryLocksEvent::SHOW_MYSTERY_LOCKS, {.chests = 6});
}

void offer(Stage& stage, const EndOfRoundOfferVO& shown) {
    Game& game = afterARound(stage);
    addOfferPicture(game, shown.hash);
    game.open(popupPlugin);
    const PanelBeans popup = offerPopupBeans();
    game.beans.addAll({popup.skin, popup.mediator});
    game.say(OfferStepEvent::SHOW, std::make_shared<EndOfRoundOfferVO>(shown));
    Loop::current().settle();
}

const Scene endOfRoundScenes[] = {
    {"result", [](Stage& stage) { result(stage, {}); }},
    {"result-bingo", [](Stage& stage) { result(stage, 5); }},
    {"result-podium", [](Stage& stage) { result(stage, 1); }},
    {"levelup", [](Stage& stage) { levelUp(stage, 70, 71, 0); }},
    {"levelup-room", [](Stage& stage) { levelUp(stage, 1, 5, 1); }},
    {"locks", [](Stage& stage) { locks(stage, 3); }},
    {"locks-keys", [](Stage& stage) { locks(stage, 14); }},
    {"locks-coins", [](Stage& stage) { locks(stage, 0); }},
    {"round-offer",
     [](Stage& stage) { offer(stage, {.hash = "8-tickets.png", .currency = "cash", .price = 6}); }},
    {"round-offer-timed",
     [](Stage& stage) {
         offer(stage, {.hash = "40-cash-hurry-up.png",
                       .isTimed = true,
                       .currency = std::string(EndOfRoundOffersType::HARD_CURRENCY)});
     }},
};

} // namespace

} // namespace gallery
