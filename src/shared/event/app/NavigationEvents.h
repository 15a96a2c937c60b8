#pragma once

#include "src/shared/event/app/AppEvents.h"

#include <memory>

namespace bingo {

/// The player goes from one scene to another.
struct AppNavigationEvent {
    using Type = EventType<Event>;
    static constexpr Type STARTUP_TO_LOBBY{"AppNavigationEvent.STARTUP_TO_LOBBY"},
        LOBBY_TO_GAMESCENE{"AppNavigationEvent.LOBBY_TO_GAMESCENE"},
        GAMESCENE_TO_LOBBY{"AppNavigationEvent.GAMESCENE_TO_LOBBY"};
    /// A scene has been cleared. What was open over it goes too.
    static constexpr Type SCENE_LEFT{"AppNavigationEvent.SCENE_LEFT"};
};

// What navigation asks of the plug-ins, and what they answer.

struct LoginPluginEvent {
    static constexpr EventType<Event> INIT_LOGIN{"LoginPluginEvent.INIT_LOGIN"},
        LOGIN_INITIALIZED{"LoginPluginEvent.LOGIN_INITIALIZED"}, CLEAR_LOGIN{"LoginPluginEvent.CLEAR_LOGIN"},
        LOGIN_CLEARED{"LoginPluginEvent.LOGIN_CLEARED"};
};
struct BusyIconPluginEvent {
    static constexpr EventType<Event> INIT_BUSY_ICON{"BusyIconPluginEvent.INIT_BUSY_ICON"},
        BUSY_ICON_INITIALIZED{"BusyIconPluginEvent.BUSY_ICON_INITIALIZED"},
        CLEAR_BUSY_ICON{"BusyIconPluginEvent.CLEAR_BUSY_ICON"},
        BUSY_ICON_CLEARED{"BusyIconPluginEvent.BUSY_ICON_CLEARED"};
};
struct HardCurrencyPluginEvent {
    static constexpr EventType<Event> INIT_HARD_CURRENCY{"HardCurrencyPluginEvent.INIT_HARD_CURRENCY"},
        HARD_CURRENCY_INITIALIZED{"HardCurrencyPluginEvent.HARD_CURRENCY_INITIALIZED"},
        CLEAR_HARD_CURRENCY{"HardCurrencyPluginEvent.CLEAR_HARD_CURRENCY"},
        HARD_CURRENCY_CLEARED{"HardCurrencyPluginEvent.HARD_CURRENCY_CLEARED"};
};
struct SoftCurrencyPluginEvent {
    static constexpr EventType<Event> INIT_SOFT_CURRENCY{"SoftCurrencyPluginEvent.INIT_SOFT_CURRENCY"},
        SOFT_CURRENCY_INITIALIZED{"SoftCurrencyPluginEvent.SOFT_CURRENCY_INITIALIZED"},
        CLEAR_SOFT_CURRENCY{"SoftCurrencyPluginEvent.CLEAR_SOFT_CURRENCY"},
        SOFT_CURRENCY_CLEARED{"SoftCurrencyPluginEvent.SOFT_CURRENCY_CLEARED"};
};
struct SessionMNotifPluginEvent {
    static constexpr EventType<Event> INIT_SESSION_M_NOTIF{"SessionMNotifPluginEvent.INIT_SESSION_M_NOTIF"},
        SESSION_M_NOTIF_INITIALIZED{"SessionMNotifPluginEvent.SESSION_M_NOTIF_INITIALIZED"},
        CLEAR_SESSION_M_NOTIF{"SessionMNotifPluginEvent.CLEAR_SESSION_M_NOTIF"},
        SESSION_M_NOTIF_CLEARED{"SessionMNotifPluginEvent.SESSION_M_NOTIF_CLEARED"};
};

// Panels that are built each time they open.

struct CollectionsPluginEvent {
    static constexpr EventType<Event> INIT_COLLECTIONS{"CollectionsPluginEvent.INIT_COLLECTIONS"},
        COLLECTIONS_INITIALIZED{"CollectionsPluginEvent.COLLECTIONS_INITIALIZED"},
        CLEAR_COLLECTIONS{"CollectionsPluginEvent.CLEAR_COLLECTIONS"},
        COLLECTIONS_CLEARED{"CollectionsPluginEvent.COLLECTIONS_CLEARED"};
};
struct CollectionsEvent {
    /// Carries the ids of the items just won.
    static constexpr DataType<std::vector<std::string>> SHOW_COLLECTIONS{"CollectionsEvent.SHOW_COLLECTIONS"};
};
struct FacebookRewardPluginEvent {
    static constexpr EventType<Event> INIT_FACEBOOK_REWARD{"FacebookRewardPluginEvent.INIT_FACEBOOK_REWARD"},
        FACEBOOK_REWARD_INITIALIZED{"FacebookRewardPluginEvent.FACEBOOK_REWARD_INITIALIZED"},
        CLEAR_FACEBOOK_REWARD{"FacebookRewardPluginEvent.CLEAR_FACEBOOK_REWARD"},
        FACEBOOK_REWARD_CLEARED{"FacebookRewardPluginEvent.FACEBOOK_REWARD_CLEARED"};
};
struct FacebookRewardEvent {
    static constexpr EventType<Event> OPEN{"FacebookRewardEvent.OPEN"};
};
struct QuitGameWarningPluginEvent {
    static constexpr EventType<Event> INIT_QUIT_GAME_WARNING{
        "QuitGameWarningPluginEvent.INIT_QUIT_GAME_WARNING"},
        QUIT_GAME_WARNING_INITIALIZED{"QuitGameWarningPluginEvent.QUIT_GAME_WARNING_INITIALIZED"},
        CLEAR_QUIT_GAME_WARNING{"QuitGameWarningPluginEvent.CLEAR_QUIT_GAME_WARNING"},
        QUIT_GAME_WARNING_CLEARED{"QuitGameWarningPluginEvent.QUIT_GAME_WARNING_CLEARED"};
};
struct QuitGameWarningEvent {
    /// Carries where the player wants to go.
    static constexpr DataType<std::string> OPEN{"QuitGameWarningEvent.OPEN"};
    /// The player's answer. Whoever asked carries it out.
    static constexpr EventType<Event> CONFIRM_QUIT_GAME_TO_LOBBY{
        "QuitGameWarningEvent.CONFIRM_QUIT_GAME_TO_LOBBY"},
        CONFIRM_QUIT_GAME_TO_LOGIN{"QuitGameWarningEvent.CONFIRM_QUIT_GAME_TO_LOGIN"},
        CANCEL{"QuitGameWarningEvent.CANCEL"};
};
struct GameGuidePluginEvent {
    static constexpr EventType<Event> INIT_GAME_GUIDE{"GameGuidePluginEvent.INIT_GAME_GUIDE"},
        GAME_GUIDE_INITIALIZED{"GameGuidePluginEvent.GAME_GUIDE_INITIALIZED"},
        CLEAR_GAME_GUIDE{"GameGuidePluginEvent.CLEAR_GAME_GUIDE"},
        GAME_GUIDE_CLEARED{"GameGuidePluginEvent.GAME_GUIDE_CLEARED"};
};
struct GameGuideEvent {
    static constexpr EventType<Event> OPEN{"GameGuideEvent.OPEN"};
};

/// The lobby's own panels: who wants one asks to show it, and it tells when it is hidden again.
struct LobbyNavigationEvent {
    /// Carries whether the board comes without a way to close it.
    static constexpr DataType<bool> SHOW_DAILY_ZORVIK{"LobbyNavigationEvent.SHOW_DAILY_ZORVIK"};
    static constexpr EventType<Event> DAILY_ZORVIK_SHOWN{"LobbyNavigationEvent.CLOSE_DAILY_ZORVIK"},
        DAILY_ZORVIK_HIDDEN{"LobbyNavigationEvent.DAILY_ZORVIK_HIDDEN"},
        SHOW_OFFERS_POPUP{"LobbyNavigationEvent.SHOW_OFFERS_POPUP"},
        OFFERS_HIDDEN{"LobbyNavigationEvent.OFFERS_HIDDEN"},
        SHOW_STARTER_PACK{"LobbyNavigationEvent.SHOW_STARTER_PACK"},
        STARTER_PACK_HIDDEN{"LobbyNavigationEvent.STARTER_PACK_HIDDEN"},
        SHOW_WELCOME{"LobbyNavigationEvent.SHOW_WELCOME"},
        WELCOME_HIDDEN{"LobbyNavigationEvent.WELCOME_HIDDEN"},
        CLOSE_MAILBOX{"LobbyNavigationEvent.CLOSE_MAILBOX"};
};

class AdVO;

struct LobbyAdsEvent {
    /// What pops up when the player comes to the lobby for the first time after a log-in.
    static constexpr EventType<Event> INIT_LOBBY_STARTUP{"INIT_LOBBY_STARTUP"};
    /// Each carries its ad.
    static constexpr DataType<std::shared_ptr<const AdVO>> SHOW_FEATURED_ROOM_POPUP{
        "LobbyAdsEvent.SHOW_FEATURED_ROOM_POPUP"},
        SHOW_SALE_POPUP{"LobbyAdsEvent.SHOW_SALE_POPUP"}, SHOW_STORE_POPUP{"LobbyAdsEvent.SHOW_STORE_POPUP"},
        SHOW_NEW_ROOM_POPUP{"LobbyAdsEvent.SHOW_NEW_ROOM_POPUP"},
        SHOW_GENERIC_AD_POPUP{"LobbyAdsEvent.SHOW_GENERIC_AD_POPUP"},
        SHOW_FAN_PAGE_AD_POPUP{"LobbyAdsEvent.SHOW_FAN_PAGE_AD_POPUP"},
        SHOW_TAPJOY_AD_POPUP{"LobbyAdsEvent.SHOW_TAPJOY_AD_POPUP"},
        SHOW_SESSION_M_AD_POPUP{"LobbyAdsEvent.SHOW_SESSION_M_AD_POPUP"};
};

/// Empties one stack of popups, by its id, or all of them; or takes them away for good.
struct PopupStackEvent {
    static constexpr DataType<std::string> CLEAR_STACK{"PopupStackEvent.CLEAR_STACK"},
        REMOVE_STACK{"PopupStackEvent.REMOVE_STACK"};
    static constexpr EventType<Event> CLEAR_ALL_STACKS{"PopupStackEvent.CLEAR_ALL_STACKS"},
        REMOVE_ALL_STACKS{"PopupStackEvent.REMOVE_ALL_STACKS"};
};

} // namespace bingo
