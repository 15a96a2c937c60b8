/*
 * Sets up enough of the game to show its screens from local files. The constructor fills the
 * beans, sends the startup events and then points the asset paths at the local content; rooms,
 * assets and plug-ins come on top of that. Requests travel as events over the beans' bus, and load
 * and open let the loop settle before they return, so a scene can use the results in its next
 * line.
 */
#include "gallery/Game.h"

#include "gallery/Gallery.h"
#include "platform/core/Mistakes.h"
#include "platform/display/Image.h"
#include "platform/files/Store.h"
#include "platform/net/Http.h"
#include "src/app/AppBeans.h"
#include "src/app/common/assets/AssetManifestController.h"
#include "src/app/common/assets/TextureAssetManager.h"
#include "src/shared/app/NativeApplication.h"

namespace gallery {

using namespace bingo;
using namespace platform;

Game& Game::on(Stage& stage) {
    const auto game = std::make_shared<Game>(stage);
    stage.keep(game);
    // The local pointer ends here, so the reference is good only as long as the stage keeps the
    // game.
    return *game;
}

Game& Game::inRoom(Stage& stage, const std::string& id) {
    Game& game = on(stage);
    auto& rooms = *game.beans.find<RoomModel>();
    // The model has to be filled before the id can be looked up in it.
    game.addRooms();
    if (!rooms.getRoomById(id)) throw std::runtime_error("There is no room " + id);
    rooms.selectRoom(rooms.getRoomIndexById(id));
    // These two assets depend on the room, so they are registered under its id before load asks
    // for their files.
    for (const Asset& asset : {AssetEnum::CARD_ATLAS, AssetEnum::GAME_SCENE_BACKGROUND})
        game.beans.find<FileInfoModel>()->add(asset, id);
    game.load({AssetEnum::CARD_ATLAS, AssetEnum::GAME_SCENE_BACKGROUND, AssetEnum::FONT_GOTHAM});

    const Rect& canvas = game.beans.find<ScreenModel>()->canvasRect;
    Container& layer = *game.beans.find<Skeleton>()->gameSceneContainer;
    layer.setPosition(canvas.x, canvas.y);
    const auto background = layer.add<Image>(
        game.beans.find<ITextureAssetManager>()->getTexture(AssetEnum::GAME_SCENE_BACKGROUND));
    background->alignPivot(0.5, 0.5);
    // The layer already stands at the canvas's corner, so half the canvas is its middle: (400,
    // 300) for one of 800 by 600.
    background->setPosition(canvas.width / 2, canvas.height / 2);
    // The measure is the stage's width, not the canvas's: a background 500 wide on a stage 1000
    // wide is doubled.
    background->setScale(stage.width() / background->width());
    return game;
}

Game::Game(Stage& stage) {
    // What the content server gives lies here too, and serves as what was fetched before.
    const auto build = buildFolder();
    beans.addAll({{make<AppEventDispatcher>()},
                  {make<NativeApplication>(stage, active_, stage.dpi())},
                  {make<Folders>(Folders::Places{build / "app", build / "gallery", build / "content"})},
                  {make<Http>()},
                  {make<MobileAppConfigModel>()},
                  {make<RoomModel>()},
                  {make<Store>(WritableFolder(build / "gallery"), "user_data")}});
    beans.addAll(mediaBeans(Folder(build / "app")));
    say(MobileStartupEvent::INIT_RENDERER);
    say(MobileStartupEvent::DETECT_SCREEN_CONFIG);
    say(MobileStartupEvent::REGISTER_COMMON_ASSETS_PATHS);
    // Set after the startup events, so that these paths stand whatever the handlers have put
    // there.
    beans.find<FileInfoModel>()->assetCacheBasePath = contentAssets();
    beans.find<FileInfoModel>()->distantBasePath.clear(); // no server is asked
    beans.events().listen(
        FileBundleToLoadEvent::LOAD,
        [this](const FileBundleToLoadEvent& bundle) {
            // artFile is called just for its throw when a file is missing; the path it returns is
            // dropped. Entries without an extension are passed over.
            for (const auto& asset : bundle.fileIdList)
                for (const auto& file : beans.find<FileInfoModel>()->getAssetFileInfos(asset))
                    if (!file->fileExtension.empty()) Loop::guarded([&] { artFile(file->name); });
        },
        1);
}

Json::List Game::catalogue(const std::string& name) {
    const Folder data(buildFolder() / "../practice/data");
    // The name is both the file's and that of the key inside it: rooms.json must hold its rows
    // under "rooms".
    return Json::parse(data.read(name + ".json").value_or(""))[name].items();
}

void Game::addRooms() {
    // Rows that readJson turns down are left out, and the others are still added.
    for (const Json& row : catalogue("rooms"))
        if (RoomVO room; readJson(row, room)) need<RoomModel>().addRoom(std::move(room));
}

void Game::load(const std::vector<std::string>& assets) {
    say(FileBundleToLoadEvent::LOAD, "gallery", assets);
    Loop::current().settle();
}

void Game::open(const Plugin& plugin) {
    // The boot joins the beans before the init event goes out, so that it is there to hear it.
    beans.add(make<PluginBoot>(plugin));
    beans.events().dispatch(Event(plugin.init));
    Loop::current().settle();
}

} // namespace gallery
