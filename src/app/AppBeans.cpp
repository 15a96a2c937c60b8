/*
 * Builds the ordered list of objects that the game runs on and wires the few that need arguments.
 * appBeans() first makes the folders and the device, since later rows read paths from the one and
 * ask the other what it can open. Then come the platform and core rows, the media rows, the
 * plugins and models, and at the end the service, round and payment rows. The list is only
 * returned here; the caller adds it to its container, so a row's place decides when it is added.
 */
#include "src/app/AppBeans.h"

#include "platform/device/Device.h"
#include "src/app/RoundBeans.h"
#include "src/app/busy/BusyIconMediator.h"
#include "src/app/collections/CollectionsMediator.h"
#include "src/app/common/assets/AssetManifestController.h"
#include "src/app/common/assets/FileBundleLoaderController.h"
#include "src/app/common/assets/FileBundleWriterController.h"
#include "src/app/common/assets/TextureAssetManager.h"
#include "src/app/common/controllers/AppNavigationController.h"
#include "src/app/common/controllers/ErrorManagementController.h"
#include "src/app/common/controllers/GameSceneController.h"
#include "src/app/common/controllers/LocalNotificationController.h"
#include "src/app/common/controllers/MixpanelCtrl.h"
#include "src/app/common/controllers/MobilUtilsController.h"
#include "src/app/common/controllers/MobileMixpanelCtrl.h"
#include "src/app/common/controllers/PushNotificationController.h"
#include "src/app/common/controllers/RemoteLoggerController.h"
#include "src/app/common/controllers/RendererController.h"
#include "src/app/common/controllers/SoundController.h"
#include "src/app/common/controllers/SpindlexController.h"
#include "src/app/common/ui/PictureLoader.h"
#include "src/app/facebookreward/FacebookRewardMediator.h"
#include "src/app/gameguide/GameGuideMediator.h"
#include "src/app/hardcurrency/HardCurrencyMediator.h"
#include "src/app/header/HeaderMediator.h"
#include "src/app/loading/LoadingMediator.h"
#include "src/app/login/LoginBeans.h"
#include "src/app/login/MobileAppLauncher.h"
#include "src/app/login/MobileStartupController.h"
#include "src/app/login/PersistentLoginDataController.h"
#include "src/app/login/SavedDataEnum.h"
#include "src/app/login/ServerChecks.h"
#include "src/app/popup/framework/PopupMediator.h"
#include "src/app/quitgamewarning/QuitGameWarningMediator.h"
#include "src/app/sessionMNotification/SessionMNotifMediator.h"
#include "src/app/settings/SettingsMediator.h"
#include "src/app/softcurrency/SoftCurrencyMediator.h"
#include "src/gamescene/GameSceneBeans.h"
#include "src/lobby/common/LobbyBeans.h"
#include "src/lobby/common/LobbyController.h"
#include "src/lobby/dailyzorvik/ZorvikBoardController.h"
#include "src/payment/Tolvane.h"
#include "src/shared/app/Extras.h"
#include "src/shared/app/Sales.h"
#include "src/shared/app/StartupModel.h"
#include "src/shared/app/controller/startup/StartupAppServicesCtrl.h"
#include "src/shared/service/facebook/MobileFBService.h"
#include "src/shared/service/facebook/SimulatorFBService.h"
#include "src/shared/service/rest/ServiceBeans.h"

namespace bingo {

// A row holds a new object and, where a second value is given, the name it goes by;
// RendererController and PictureLoaderManager go without one. The application folder is needed for
// SoundStage alone.
std::vector<platform::BeanEntry> mediaBeans(const platform::Folder& application) {
    return {
        {make<Skeleton>(), "skeleton"},
        {make<ScreenModel>(), "screenModel"},
        {make<RendererController>()},
        {make<ScreenSettingsController>(), "screenSettingsController"},
        {make<AssetManifestController>(), "assetManifestController"},
        {make<FileInfoModel>(), "fileInfoModel"},
        {make<TextureAssetManager>(), "textureAssetManager"},
        {make<FileBundleWriterController>(), "fileBundleWriterController"},
        {make<FileBundleLoaderController>(), "fileBundleLoaderController"},
        {make<PictureLoaderManager>()},
        {make<SoundStage>(application), "soundStage"},
        {make<SoundController>(), "soundController"},
    };
}

// Each call makes new objects for the rows listed here, so two calls give two separate games'
// worth of state. The application is captured by reference in the device's link handler and must
// therefore outlive the device.
std::vector<platform::BeanEntry> appBeans(platform::Application& application,
                                          const Surroundings& surroundings) {
    // Made ahead of the list because three things draw on it: its own row, the data store, which
    // needs the storage path, and mediaBeans(), which needs the application path. All of them see
    // the same places.
    const auto folders = make<platform::Folders>(surroundings.places);
    const auto device = make<platform::Device>();
    // The list of hosts is copied into the handler, since links are opened long after this call,
    // when the caller's surroundings may be gone. Http is given the same list, so links and
    // requests agree on which hosts are to be found elsewhere.
    device->openLink = [&application, elsewhere = surroundings.elsewhere](const std::string& url) {
        return application.openLink(platform::relocated(url, elsewhere));
    };
    // This must come before any call of device->open() below. The choice of the Facebook service
    // and the row for local notifications both depend on what the device can open by then, and a
    // desktop gets such services only here. An empty function is skipped.
    if (surroundings.equip) surroundings.equip(*device);

    // The Facebook row is chosen while the list is built: the mobile service if the device opens
    // its extension, otherwise the simulator. The cast to a pointer to Bean gives both sides of
    // that choice a common type; without it the two pointers wouldn't fit into one expression.
    std::vector<platform::BeanEntry> beans = {
        // What the platform gives.
        {make<NativeApplication>(application.stage(), application.active, application.options().dpi),
         "nativeApplication"},
        {folders},
        {device},
        {make<platform::Http>(surroundings.elsewhere)},
        {make<platform::Store>(folders->storage, "user_data"), "dataStore"},

        // The core.
        {make<AppEventDispatcher>(), "appDispatcher"},
        {make<MobileAppConfigModel>(), "mobileAppConfigModel"},
        {make<SettingsModel>(), "settingsModel"},
        {make<MixpanelModel>(), "mixpanelModel"},
        {make<RemoteLoggerController>(), "remoteLoggerController"},
        {make<ErrorManagementController>(), "errorManagementController"},
        {make<NativeDialogController>(), "nativeDialogController"},
        {make<MobileAppLauncher>(surroundings.config), "launcher"},
        {make<MobileStartupController>(), "mobileStartupController"},
        {make<StartupModel>(), "startupModel"},
        {make<PersistentLoginDataController>(), "persistentLoginDataController"},
        {make<SettingsCtrl>(), "settingsCtrl"},
        {device->open(MobileFBService::EXTENSION) ? std::shared_ptr<Bean>(make<MobileFBService>())
                                                  : make<SimulatorFBService>()},
        {make<VersionControlController>(), "versioningController"},
        {make<PingController>(), "pingController"},
        {make<MaintenanceController>(), "maintenanceController"},
        {make<NavigationModel>(), "navigationModel"},
        {make<AppNavigationController>()},
        {make<SpindlexController>(), "spindlexController"},
    };
    // Appends at the end and never reorders, so the order of the calls below is the order of the
    // finished list.
    const auto add = [&](const std::vector<platform::BeanEntry>& more) {
        beans.insert(beans.end(), more.begin(), more.end());
    };
    add(mediaBeans(folders->application));
    // A PluginBoot row carries a plugin's description, not its screen. As busyIconPlugin shows,
    // the description names the events that start and clear the screen, its assets, its layer and
    // its beans, so a screen's own objects are listed with the screen and not here.
    add({
        // The screens that come and go.
        {make<PluginBoot>(loginPlugin), "loginBoot"},
        {make<PluginBoot>(loadingPlugin), "loadingBoot"},
        {make<PluginBoot>(popupPlugin), "popUpBoot"},
        {make<PluginBoot>(headerPlugin), "headerBoot"},
        {make<PluginBoot>(hardCurrencyPlugin), "hardCurrencyBoot"},
        {make<PluginBoot>(softCurrencyPlugin), "softCurrencyBoot"},
        {make<PluginBoot>(busyIconPlugin), "busyIconBoot"},
        {make<PluginBoot>(collectionsPlugin), "collectionsBoot"},

        // What is known of players and rooms.
        {make<MainUserModel>(), "mainUserModel"},
        {make<FriendModel>(), "friendModel"},
        {make<RoomModel>(), "roomModel"},
        {make<SaleModel>(), "saleModel"},
        {make<ZorvikBoardModel>(), "zorvikBoardModel"},

        // Settings and help.
        {make<PluginBoot>(settingsPlugin), "settingsBoot"},
        {make<PluginBoot>(quitGameWarningPlugin), "quitGameWarningBoot"},
        {make<PluginBoot>(gameGuidePlugin), "gameGuideBoot"},
        {make<PluginBoot>(facebookRewardPlugin), "facebookRewardBoot"},
        {make<MobilUtilsController>(), "mobileUtilsController"},

        // The device's and the partners' services.
        {make<MobileMixpanelCtrl>(), "mobileMixpanelController"},
        {make<MixpanelCtrl>(), "mixpanelController"},
        {make<PushNotificationController>(), "pushNotificationController"},
        {make<UrbanAirshipController>(), "urbanAirshipController"},
        {make<PluginBoot>(sessionMNotifPlugin), "sessionMNotifBoot"},

        // The room.
        {make<GameSceneController>(), "gameSceneController"},
        {make<PluginBoot>(GameSceneModule), "gameSceneModule"},

        // The lobby.
        {make<PluginBoot>(LobbyModule), "lobbyBoot"},
        {make<LobbyController>(), "lobbyController"},
        {make<ZorvikBoardSpecialEventController>(), "zorvikBoardSpecialEventController"},

    });
    // If the device can't open the service, the list has no localNotificationController at all, so
    // code that looks it up by name must not count on it. The opened service is handed to the
    // controller, which saves it a second look.
    if (const auto reminders = device->open(LocalNotificationController::SERVICE))
        add({{make<LocalNotificationController>(reminders), "localNotificationController"}});
    add(serviceBeans());
    add(roundAppBeans());
    // An iOS build always takes the iOS store, whatever Build::STORE says; on any other platform
    // Build::STORE decides. The device is passed as it stands after equip().
    add(Tolvane::forStore(Build::PLATFORM == PlatformEnum::IOS ? TolvaneStore::IOS : Build::STORE, *device));
    return beans;
}

} // namespace bingo
