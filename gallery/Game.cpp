#include "gallery/Game.h"

#include "gallery/Gallery.h"
#include "platform/net/Http.h"
#include "src/app/common/assets/AssetManifestController.h"
#include "src/app/common/assets/FileBundleLoaderController.h"
#include "src/app/common/assets/TextureAssetManager.h"
#include "src/app/common/controllers/RendererController.h"
#include "src/app/common/controllers/SoundController.h"
#include "src/app/common/ui/PictureLoader.h"

namespace gallery {

using namespace bingo;
using namespace platform;

Game& Game::on(Stage& stage) {
    const auto game = std::make_shared<Game>(stage);
    stage.keep(game);
    return *game;
}

Game::Game(Stage& stage) {
    // What the content server gives lies here too, and serves as what was fetched before.
    const auto build = buildFolder();
    beans.addAll({{make<AppEventDispatcher>()},
                  {make<NativeApplication>(stage, active_, stage.dpi())},
                  {make<Folders>(Folders::Places{build / "app", build / "gallery", build / "content"})},
                  {make<Http>()},
                  {make<MobileAppConfigModel>()},
                  {make<Skeleton>()},
                  {make<ScreenModel>()},
                  {make<RendererController>()},
                  {make<ScreenSettingsController>()},
                  {make<RoomModel>()},
                  {make<FileInfoModel>()},
                  {make<FileBundleWriterController>()},
                  {make<AssetManifestController>()},
                  {make<FileBundleLoaderController>()},
                  {make<TextureAssetManager>()},
                  {make<PictureLoaderManager>()},
                  {make<Store>(WritableFolder(build / "gallery"), "user_data")},
                  {make<SoundStage>(Folder(build / "app"))},
                  {make<SoundController>()}});
    say(MobileStartupEvent::INIT_RENDERER);
    say(MobileStartupEvent::DETECT_SCREEN_CONFIG);
    say(MobileStartupEvent::REGISTER_COMMON_ASSETS_PATHS);
    beans.find<FileInfoModel>()->assetCacheBasePath = "zq/mobile/assets/" + std::string(Build::VERSION) + "/";
}

void Game::load(const std::vector<std::string>& assets) {
    say(FileBundleToLoadEvent::LOAD, "gallery", assets);
    Loop::current().settle();
}

void Game::open(const Plugin& plugin) {
    beans.add(make<PluginBoot>(plugin));
    beans.events().dispatch(Event(plugin.init));
    Loop::current().settle();
}

} // namespace gallery
