#include "src/app/ComingFeatures.h"

#include "src/shared/event/app/LoginEvents.h"
#include "src/shared/event/app/NavigationEvents.h"

namespace bingo {

namespace {
using Type = EventType<Event>;

const struct {
    Type request, answer;
} rows[] = {
    // The log-in.
    {LoginPluginEvent::INIT_LOGIN, LoginPluginEvent::LOGIN_INITIALIZED},
    {MobileStartupEvent::SPLASH_SCREEN_HIDDEN, AppNavigationEvent::STARTUP_TO_LOBBY},
    {LoginPluginEvent::CLEAR_LOGIN, LoginPluginEvent::LOGIN_CLEARED},
    {LoginStatusEvent::GET_BORN_USER_DATAS, LoginStatusEvent::BORN_USER_DATAS_COMPLETE},

    // Scenes.
    {AppEvent::INIT_LOBBY, AppEvent::LOBBY_INITIALIZED},
    {AppEvent::CLEAR_LOBBY, AppEvent::LOBBY_CLEARED},
    {AppEvent::INIT_GAME_SCENE, AppEvent::GAME_SCENE_INITIALIZED},
    {AppEvent::CLEAR_GAME_SCENE, AppEvent::GAME_SCENE_CLEARED},
    {AppEvent::INIT_SPINDLEX, AppEvent::SPINDLEX_INITIALIZED},
    {AppEvent::CLEAR_SPINDLEX, AppEvent::SPINDLEX_CLEARED},

    // The header and its stores.
    {AppEvent::INIT_HEADER, AppEvent::HEADER_INITIALIZED},
    {HardCurrencyPluginEvent::INIT_HARD_CURRENCY, HardCurrencyPluginEvent::HARD_CURRENCY_INITIALIZED},
    {SoftCurrencyPluginEvent::INIT_SOFT_CURRENCY, SoftCurrencyPluginEvent::SOFT_CURRENCY_INITIALIZED},

    // Panels.
    {AppEvent::INIT_SETTINGS, AppEvent::SETTINGS_INITIALIZED},
    {SessionMNotifPluginEvent::INIT_SESSION_M_NOTIF, SessionMNotifPluginEvent::SESSION_M_NOTIF_INITIALIZED},
    {LobbyNavigationEvent::SHOW_WELCOME, LobbyNavigationEvent::WELCOME_HIDDEN},
    {CollectionsPluginEvent::INIT_COLLECTIONS, CollectionsPluginEvent::COLLECTIONS_INITIALIZED},
    {CollectionsPluginEvent::CLEAR_COLLECTIONS, CollectionsPluginEvent::COLLECTIONS_CLEARED},
    {FacebookRewardPluginEvent::INIT_FACEBOOK_REWARD, FacebookRewardPluginEvent::FACEBOOK_REWARD_INITIALIZED},
    {QuitGameWarningPluginEvent::INIT_QUIT_GAME_WARNING,
     QuitGameWarningPluginEvent::QUIT_GAME_WARNING_INITIALIZED},
    {GameGuidePluginEvent::INIT_GAME_GUIDE, GameGuidePluginEvent::GAME_GUIDE_INITIALIZED},
};
} // namespace

void ComingFeatures::postConstruct() {
    for (const auto& row : rows) on(row.request, [this, &row] { dispatch(row.answer); });
}

} // namespace bingo
