/*
 * Sets up a player with catalogues, balances and sales, and shows the header, stores and offers
 * over them. The constructor fills the models, takes the app's states past startup, and answers
 * the maintenance check and picture requests itself. Scenes then adjust the balances, open plugins
 * and say the events that show them. What is set up lives in the Game, so a Shop may go as soon as
 * its scene is filled.
 */
#include "gallery/Shop.h"

#include "gallery/Gallery.h"
#include "src/app/common/assets/FileInfoModel.h"
#include "src/app/common/models/NavigationModel.h"
#include "src/app/hardcurrency/HardCurrencyMediator.h"
#include "src/app/header/HeaderMediator.h"
#include "src/app/login/CheckMaintenanceEvent.h"
#include "src/app/popup/framework/PopupMediator.h"
#include "src/app/softcurrency/SoftCurrencyMediator.h"
#include "src/lobby/offers/OffersEvents.h"
#include "src/lobby/offers/OffersMediator.h"
#include "src/lobby/starterpack/StarterPackEvents.h"
#include "src/lobby/starterpack/StarterPackMediator.h"
#include "src/lobby/welcome/WelcomeEvents.h"
#include "src/lobby/welcome/WelcomeMediator.h"
#include "src/shared/app/Settings.h"
#include "src/shared/event/app/NavigationEvents.h"
#include "src/shared/event/app/RequestEvents.h"
#include "src/shared/event/rest/InputEvents.h"
#include "src/shared/event/rest/OutputEvents.h"
#include "src/shared/fsm/States.h"
#include "src/shared/util/TimeUtil.h"

namespace gallery {

using namespace bingo;
using namespace platform;

namespace {

// The caller has to name the record's type, which can't be deduced from the JSON, and the type
// needs a default constructor.
template <class Record> Record read(const Json& json) {
    Record record;
    readJson(json, record);
    return record;
}

} // namespace

// The order matters: user is found through game, and inventory refers into user.
Shop::Shop(Stage& stage, std::initializer_list<std::string_view> scopes)
    : game(Game::on(stage)), user(game.need<MainUserModel>()), inventory(user.inventory) {
    // Called only so that the models exist; scenes and screens can then find them, as header does
    // with the energy timer.
    game.need<TimeUtil>(), game.need<EnergyRefillModel>(), game.need<SettingsModel>();
    game.need<NavigationModel>();
    for (const Json& row : Game::catalogue("goods_bundles"))
        game.need<GoodBundlesModel>().registerGoodBundle(read<GoodBundleVO>(row));
    for (const Json& row : Game::catalogue("powerups"))
        game.need<PowerupModel>().addPowerup(read<PowerupVO>(row));
    setSales(scopes);

    user.userVO = UserVO::createUser("7", {}, true);
    // This assigns through the reference, so the user's whole inventory is replaced and fields not
    // named here return to their defaults. The powerups' order counts, since rich changes the
    // first two by index.
    inventory = {.experience = 160,
                 .coins = 18250,
                 .keys = 14,
                 .energy = 8,
                 .cash = 36,
                 .currentLevelId = 17,
                 .currentLevelVO = std::make_shared<LevelVO>(LevelVO{17, 100}),
                 .nextLevelVO = std::make_shared<LevelVO>(LevelVO{18, 200}),
                 .maxEnergy = 14,
                 .powerups = {{PowerupEnum::FRIENDS_DAUB, 12},
                              {PowerupEnum::DOUBLE_FRIENDS_DAUB, 3},
                              {PowerupEnum::COIN_BONUS, 5},
                              {PowerupEnum::DOUBLE_XP, 2},
                              {PowerupEnum::INSTANT_BINGO, 1}}};

    auto& dispatcher = *game.beans.find<AppEventDispatcher>();
    // The states must be running before COMPLETE arrives, or there would be nothing to take the
    // step out of startup.
    dispatcher.run(appStates);
    dispatcher.dispatchEvent(StateEvent(StartupEvent::COMPLETE));

    auto& bus = game.beans.events();
    bus.listen(CheckMaintenanceEvent::TYPE, [](const CheckMaintenanceEvent& check) {
        // The check carries its own continuation, and calling it at once means that there is no
        // maintenance. An empty one is skipped.
        if (const auto goOn = check.answer->maintenanceOff) goOn();
    });
    // Sales' pictures are taken from where the content server has them.
    const auto fetch = [&files = *game.beans.find<FileInfoModel>()](const FileBundleToLoadEvent& bundle) {
        // The prefix "[media]" is seven characters long, so "[media]/a.png" is read from
        // "content/media/a.png" in the build folder. Files with other prefixes are left alone.
        for (const auto& asset : bundle.fileIdList)
            for (const auto& file : files.getAssetFileInfos(asset))
                if (file->distantPath.starts_with("[media]"))
                    file->concreteCache =
                        Picture::load(buildFolder() / ("content/media" + file->distantPath.substr(7)));
    };
    // Listening starts before the first load and the first plugin, so that no bundle they ask for
    // is missed.
    bus.listen(FileBundleToLoadEvent::LOAD, fetch, 1);
    game.load({AssetEnum::FONT_GOTHAM});
    game.open(popupPlugin);
}

void Shop::refresh() { game.say(InventoryEvent::UPDATED); }

// Builds a new list and replaces the old one as a whole, so sales of earlier scopes are gone. The
// sales keep the catalogue's order, not that of the scopes, and a scope given twice adds nothing
// twice. Without scopes the list is empty.
void Shop::setSales(std::initializer_list<std::string_view> scopes) {
    const auto list = std::make_shared<SaleList>();
    for (const Json& row : Game::catalogue("sales")) {
        if (!std::ranges::count(scopes, row["scope"].text())) continue;
        const auto sale = std::make_shared<Sale>();
        sale->scope = row["scope"].text();
        for (const Json& entry : row["items"].items()) {
            const auto& item = sale->items.emplace_back(std::make_shared<SaleItem>(read<SaleItem>(entry)));
            // The payload is kept as JSON text, and a price of 4.99 becomes "$4.99". Both are set
            // after the record has been read, so they have the last word.
            item->payload = entry["payload"].print();
            item->platformPrice = "$" + entry["price"].text();
        }
        readJson(row["media"], sale->media);
        for (SaleMedium& medium : sale->media)
            medium.hash = medium.content.substr(medium.content.rfind('/') + 1);
        list->sales.push_back(sale);
    }
    game.need<SaleModel>().setSaleList(list);
}

void Shop::showHeader() {
    game.open(headerPlugin);
    game.say(HeaderEvent::SHOW_INVENTORY);
    game.say(HeaderEvent::SHOW_SETTINGS_BUTTON);
}

namespace {

/// The header leads to both stores. Money buys nothing here, and every pack holds the same.
void stores(Shop& shop) {
    Game& game = shop.game;
    shop.showHeader();
    game.open(hardCurrencyPlugin);
    game.open(softCurrencyPlugin);
    // These listeners outlast the Shop, which is local to the scene, so they capture the Game and
    // not the Shop.
    game.beans.events().listen(
        TransactionEvent::REQUEST_TRANSACTION,
        [&game](const DataEvent<SaleItemPtr>& buy) { game.say(TransactionEvent::CANCELED, buy.data); });
    game.beans.events().listen(UserStoreBundlePurchaseEvent::TYPE, [&game] {
        const PayloadPowerupSD won{{{"friends_daub", 1}, {"double_xp", 2}}};
        // The answer is posted, so the request's dispatch has ended before it comes, as with a
        // real server. The prizes are copied into the task because this handler will have returned
        // by then.
        Loop::current().post([&game, won] {
            game.beans.events().dispatch(UserStoreBundlePurchaseResponseEvent(
                UserStoreBundlePurchaseSD{.user_id = "7", .reified_payload = {.random_powerups = won}}));
        });
    });
}

void header(Stage& stage) {
    Shop shop(stage, {SaleScope::STORE});
    // Balances are changed before stores opens the header, so no refresh is needed.
    shop.game.beans.find<EnergyRefillModel>()->remainingTimer = 1439;
    shop.inventory.keys = 2;
    stores(shop);
}

/// Very large numbers, a discount, and the ways to free cash.
void rich(Stage& stage) {
    Shop shop(stage, {SaleScope::STORE, SaleScope::STORE_DISCOUNT});
    InventoryVO& all = shop.inventory;
    all.energy = 12450, all.maxEnergy = 120, all.cash = 987654, all.coins = 123456789, all.keys = 45678;
    all.currentLevelId = 100, all.powerups[0].count = 23456, all.powerups[1].count = 340;
    // Settings are stored as text, hence the quoted value.
    for (const auto setting : {SettingEnum::TAPJOY_ENABLED, SettingEnum::ADCOLONY_ENABLED})
        shop.game.beans.find<SettingsModel>()->setSettingById(setting, "true");
    stores(shop);
}

// The scope must be the one whose sale the plugin shows, and the sale is in the model before the
// plugin opens.
void popup(Stage& stage, std::string_view scope, const Plugin& plugin, const EventType<Event>& open) {
    Shop shop(stage, {scope});
    shop.showHeader();
    shop.game.open(plugin);
    shop.game.say(open);
}

void welcome(Stage& stage) {
    // No scope is given, so no sale is on behind the welcome.
    Shop shop(stage);
    shop.showHeader();
    shop.game.say(LobbyNavigationEvent::SHOW_WELCOME);
    shop.game.open(welcomePlugin);
    shop.game.say(WelcomeEvent::OPEN);
}

const Scene all[] = {
    {"header", header},
    {"header_rich", rich},
    {"welcome", welcome},
    {"offer", [](Stage& stage) { popup(stage, SaleScope::LOBBY_OFFER, offersPlugin, OffersEvent::OPEN); }},
    {"starter_pack",
     [](Stage& stage) { popup(stage, SaleScope::STARTER_PACK, starterPackPlugin, StarterPackEvent::OPEN); }},
};

} // namespace

} // namespace gallery
