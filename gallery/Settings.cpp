/*
 * Prepares a guest's game in which settings and related popups can be asked for, and makes one
 * scene for each. settingsOn registers models, controllers and plugins and opens the popup and
 * settings plugins; opening then wraps it with one request, so the scenes differ only in what they
 * say.
 */
#include "gallery/Settings.h"

#include "gallery/Gallery.h"
#include "platform/device/Device.h"
#include "src/app/common/controllers/AppNavigationController.h"
#include "src/app/facebookreward/FacebookRewardMediator.h"
#include "src/app/gameguide/GameGuideMediator.h"
#include "src/app/popup/framework/PopupMediator.h"
#include "src/app/quitgamewarning/QuitGameWarningMediator.h"
#include "src/app/settings/SettingsMediator.h"
#include "src/shared/app/Extras.h"

namespace gallery {

using namespace bingo;
using namespace platform;

Game& settingsOn(Stage& stage) {
    stage.setColor(0x6A3A78);
    Game& game = Game::on(stage);
    // The warning, guide and invitation are only registered for booting here, while popups and
    // settings are opened below.
    game.beans.addAll({make<Device>(), make<MainUserModel>(), make<FriendModel>(), make<SessionMModel>(),
                       make<NavigationModel>(), make<NativeDialogController>(),
                       make<AppNavigationController>(), make<PluginBoot>(quitGameWarningPlugin),
                       make<PluginBoot>(gameGuidePlugin), make<PluginBoot>(facebookRewardPlugin)});
    auto& me = *game.beans.find<MainUserModel>();
    me.userVO = UserVO::createUser("500123", std::nullopt, true);
    me.isGuestAccount = true;
    // No room is built; this state alone tells the screens that the player is in one.
    game.beans.find<NavigationModel>()->currentState = GAMESCENE_STATE;
    game.open(popupPlugin);
    game.open(settingsPlugin);
    return game;
}

namespace {

// The request and its data are captured by value, because the returned function runs long after
// this call has ended. The data may be empty, as for the guide; the quit warning passes one
// string.
Scene::Fill opening(const auto& request, const auto&... data) {
    return [=](Stage& stage) {
        Game& game = settingsOn(stage);
        game.beans.find<SessionMModel>()->isEnabled = true;
        game.say(request, data...);
        Loop::current().settle();
    };
}

const Scene settings{"settings", opening(AppEvent::OPEN_SETTINGS)};
const Scene guide{"guide", opening(AppEvent::OPEN_GAME_GUIDE)};
const Scene invitation{"invitation", opening(AppEvent::OPEN_FACEBOOK_REWARD)};
const Scene warning{"quit-warning", opening(AppEvent::OPEN_QUIT_GAME_WARNING,
                                            std::string(QuitGameWarningEnum::EXIT_TO_LOBBY))};

} // namespace

} // namespace gallery
