#pragma once

#include "src/shared/framework/StateEvent.h"

#include <string>
#include <vector>

namespace bingo {

template <class T> using DataType = EventType<DataEvent<T>>;

/// What screens and navigation ask of each other. Each INIT or CLEAR is answered when its work is done.
struct AppEvent {
    using Type = EventType<Event>;
    static constexpr Type INIT_LOADING{"AppEvent.INIT_LOADING"},
        LOADING_INITIALIZED{"AppEvent.LOADING_INITIALIZED"}, CLEAR_LOADING{"AppEvent.CLEAR_LOADING"},
        LOADING_CLEARED{"AppEvent.LOADING_CLEARED"}, INIT_POPUP{"AppEvent.INIT_POPUP"},
        INIT_HEADER{"AppEvent.INIT_HEADER"}, HEADER_INITIALIZED{"AppEvent.HEADER_INITIALIZED"},
        CLEAR_HEADER{"AppEvent.CLEAR_HEADER"}, HEADER_CLEARED{"AppEvent.HEADER_CLEARED"},
        INIT_SETTINGS{"AppEvent.INIT_SETTINGS"}, SETTINGS_INITIALIZED{"AppEvent.SETTINGS_INITIALIZED"},
        CLEAR_SETTINGS{"AppEvent.CLEAR_SETTINGS"}, SETTINGS_CLEARED{"AppEvent.SETTINGS_CLEARED"};

    // Scenes.
    static constexpr Type INIT_LOBBY{"AppEvent.INIT_LOBBY"}, LOBBY_INITIALIZED{"AppEvent.LOBBY_INITIALIZED"},
        CLEAR_LOBBY{"AppEvent.CLEAR_LOBBY"}, LOBBY_CLEARED{"AppEvent.LOBBY_CLEARED"},
        INIT_GAME_SCENE{"AppEvent.INIT_GAME_SCENE"},
        GAME_SCENE_INITIALIZED{"AppEvent.GAME_SCENE_INITIALIZED"},
        CLEAR_GAME_SCENE{"AppEvent.CLEAR_GAME_SCENE"}, GAME_SCENE_CLEARED{"AppEvent.GAME_SCENE_CLEARED"},
        INIT_SPINDLEX{"AppEvent.INIT_SPINDLEX"}, SPINDLEX_INITIALIZED{"AppEvent.SPINDLEX_INITIALIZED"},
        CLEAR_SPINDLEX{"AppEvent.CLEAR_SPINDLEX"}, SPINDLEX_CLEARED{"AppEvent.SPINDLEX_CLEARED"};

    // The loading curtain. Progress is a share from 0 to 1.
    static constexpr Type SHOW_LOADING{"AppEvent.SHOW_LOADING"}, LOADING_SHOWN{"AppEvent.LOADING_SHOWN"},
        HIDE_LOADING{"AppEvent.HIDE_LOADING"}, LOADING_HIDDEN{"AppEvent.LOADING_HIDDEN"};
    static constexpr DataType<double> DATA_LOADING_PROGRESS{"DATA_LOADING_PROGRESS"},
        ASSET_LOADING_PROGRESS{"ASSET_LOADING_PROGRESS"};

    // Panels that navigation opens behind the busy icon.
    static constexpr Type OPEN_BUSY_ICON{"AppEvent.OPEN_BUSY_ICON"},
        CLOSE_BUSY_ICON{"AppEvent.CLOSE_BUSY_ICON"}, CLOSE_COLLECTIONS{"AppEvent.CLOSE_COLLECTIONS"},
        OPEN_FACEBOOK_REWARD{"AppEvent.OPEN_FACEBOOK_REWARD"},
        CLOSE_FACEBOOK_REWARD{"AppEvent.CLOSE_FACEBOOK_REWARD"},
        CLOSE_QUIT_GAME_WARNING{"AppEvent.CLOSE_QUIT_GAME_WARNING"},
        OPEN_GAME_GUIDE{"AppEvent.OPEN_GAME_GUIDE"}, CLOSE_GAME_GUIDE{"AppEvent.CLOSE_GAME_GUIDE"};
    /// Carries the ids of the items just won, to be highlighted.
    static constexpr DataType<std::vector<std::string>> OPEN_COLLECTIONS{"AppEvent.OPEN_COLLECTIONS"};
    /// Carries where the player wants to go.
    static constexpr DataType<std::string> OPEN_QUIT_GAME_WARNING{"AppEvent.OPEN_QUIT_GAME_WARNING"};

    // Stores and settings.
    static constexpr Type OPEN_HARD_CURRENCY_CASH{"AppEvent.OPEN_HARD_CURRENCY_CASH"},
        OPEN_HARD_CURRENCY_COINS{"AppEvent.OPEN_HARD_CURRENCY_COINS"},
        OPEN_SOFT_CURRENCY_TICKETS{"AppEvent.OPEN_SOFT_CURRENCY_TICKETS"},
        OPEN_SOFT_CURRENCY_KEYS{"AppEvent.OPEN_SOFT_CURRENCY_KEYS"},
        OPEN_SOFT_CURRENCY_POWERUPS{"AppEvent.OPEN_SOFT_CURRENCY_POWERUPS"}, OPEN_SETTINGS{"OPEN_SETTINGS"},
        CLOSE_SETTINGS{"CLOSE_SETTINGS"};

    // The lobby. A chosen room is told by its id.
    static constexpr DataType<std::string> ROOM_SELECTED{"roomSelected"};
    static constexpr Type LOBBY_READY{"LOBBY_READY"}, ACTIVE_LOBBY{"AppEvent.ACTIVE_LOBBY"},
        LOBBY_EXIT{"LOBBY_EXIT"};

    static constexpr Type LOG_IN_OUT{"AppEvent.LOG_IN_OUT"}, LOG_OUT_FB{"AppEvent.LOG_OUT_FB"};
};

struct RendererEvent {
    static constexpr EventType<Event> ACTIVE_3D_RENDERING{"RendererEvent.ACTIVE_3D_RENDERING"},
        UNACTIVE_3D_RENDERING{"RendererEvent.UNACTIVE_3D_RENDERING"},
        RESUME_RENDERING{"RendererEvent.RESUME_RENDERING"}, PAUSE_RENDERING{"RendererEvent.PAUSE_RENDERING"};
};

using EnterLobbyEvent = Signal<"event/enter_lobby">;
using ExitLobbyEvent = Signal<"event/exit_lobby">;

struct EnergyRefillEvent {
    static constexpr EventType<Event> INITIALIZE{"EnergyRefillEvent.INITIALIZE"},
        TIMER_STARTED{"EnergyRefillEvent.TIMER_STARTED"}, TIMER_STOPPED{"EnergyRefillEvent.TIMER_STOPPED"};
};

using DeviceInfoEvent = Signal<"device_info/set_up">;

/// The road from the first frame to the lobby.
struct MobileStartupEvent {
    static constexpr EventType<Event> INIT_RENDERER{"MobileStartupEvent.INIT_RENDERER"},
        INIT_RENDERER_COMPLETE{"MobileStartupEvent.INIT_RENDERER_COMPLETE"},
        DETECT_SCREEN_CONFIG{"MobileStartupEvent.DETECT_SCREEN_CONFIG"},
        DETECT_SCREEN_CONFIG_COMPLETE{"MobileStartupEvent.DETECT_SCREEN_CONFIG_COMPLETE"},
        REGISTER_COMMON_ASSETS_PATHS{"MobileStartupEvent.REGISTER_COMMON_ASSETS_PATHS"},
        REGISTER_ROOM_ASSETS_PATHS{"MobileStartupEvent.REGISTER_ROOM_ASSETS_PATHS"},
        HIDE_SPLASH_SCREEN{"MobileStartupEvent.DISPLAY_INTRO"},
        SPLASH_SCREEN_HIDDEN{"MobileStartupEvent.DISPLAY_INTRO_COMPLETE"},
        PROMPT_FOR_CLEAR_DATA{"MobileStartupEvent.PROMPT_FOR_CLEAR_DATA"},
        CLEAR_DATA_COMPLETE{"MobileStartupEvent.CLEAR_DATA_COMPLETE"},
        RETRIEVE_PERSISTENT_LOGIN_DATA{"MobileStartupEvent.RETRIEVE_PERSISTENT_LOGIN_DATA"},
        SHOW_SPIN{"MobileStartupEvent.SHOW_SPIN"}, SHOW_LOGIN_CHOICE{"MobileStartupEvent.SHOW_LOGIN_CHOICE"},
        HIDE_LOGIN_CHOICE{"MobileStartupEvent.HIDE_LOGIN_CHOICE"},
        CHECK_FOR_APPLICATION_UPDATE{"MobileStartupEvent.CHECK_FOR_APPLICATION_UPDATE"},
        CHECK_FOR_APPLICATION_UPDATE_COMPLETE{"MobileStartupEvent.CHECK_FOR_APPLICATION_UPDATE_COMPLETE"};
    /// Carries "guest" or "FB".
    static constexpr DataType<std::string> LOGIN_TYPE_SELECTED{"MobileStartupEvent.LOGIN_TYPE_SELECTED"};
};

struct StartupEvent {
    using Type = EventType<StateEvent>;
    static constexpr Type START{"STARTUP_START", in(INIT_TAG)}, COMPLETE{"STARTUP_COMPLETE", in(INIT_TAG)},
        STARTUP_RETRIEVE_MAIN_USER_DATA{"STARTUP_RETRIEVE_MAIN_USER_DATA", in(INIT_TAG)},
        STARTUP_RETRIEVE_MAIN_USER_DATA_COMPLETE{"STARTUP_RETRIEVE_MAIN_USER_DATA_COMPLETE", in(INIT_TAG)},
        CROSS_MODEL_DATA{"CROSS_MODEL_DATA", in(INIT_TAG)},
        STARTUP_REST_SERVICES_BEGIN{"event/app_service_startup_begin", in(INIT_TAG)},
        STARTUP_REST_SERVICES_COMPLETE{"event/app_service_startup_end", in(INIT_TAG)};
};

/// A question with some buttons, shown over everything. Alerts wait for each other.
struct Alert {
    std::string title, message;
    std::vector<std::string> buttons = {"OK"};
    std::string id = {}; // by which the answer is known
};
struct AlertAnswer {
    int button; // counted from 0
    std::string id;
};
/// To ask the player something, and what the player answers to any alert:
///
///     dispatch(AppNativeDialogEvent::DISPLAY_ALERT, Alert{"Maintenance", "Come back later!", {"OK"},
///     "later"});
struct AppNativeDialogEvent {
    static constexpr DataType<Alert> DISPLAY_ALERT{"DISPLAY_ALERT"};
    static constexpr DataType<AlertAnswer> ALERT_CLOSED{"ALERT_CLOSED"};
};

/// The configuration is read, and lines of the log can go to the servers.
using LoggerEvent = Signal<"event/init_logger_event">;

/// Something went wrong that the player is told of, in an alert of its own for each type. It says what was
/// concerned, and why, for the log.
struct MobileErrorEvent final : Event {
    using Type = EventType<MobileErrorEvent>;
    static constexpr Type DISK_SPACE_ERROR{"DISK_SPACE_ERROR"}, STARTUP_SERVER_ERROR{"STARTUP_SERVER_ERROR"},
        ASSET_LOADING_ERROR{"ASSET_LOADING_ERROR"}, ASSET_CORRUPT_ERROR{"ASSET_CORRUPT_ERROR"},
        PING_ERROR{"PING_ERROR"}, MAINTENANCE_ERROR{"MAINTENANCE_ERROR"};
    /// What the player has tapped for takes long, and still comes.
    static constexpr Type STILL_LOADING{"STILL_LOADING"};
    explicit MobileErrorEvent(const Type& type, std::string name = {}, std::string text = {})
        : Event(type), name(std::move(name)), text(std::move(text)) {}
    const std::string name, text;
};

/// Back to the log-in, from the lobby or a room.
using RestartApplicationEvent = EventOf<StateEvent, "event/app/restart_application",
                                        in(LOBBY_TAG, GAME_TAG, SPINDLEX_TAG) | IGameStateless>;

/// From the prize wheel to the lobby, when the way back into the room is barred.
using LeaveSpindlexEvent = EventOf<StateEvent, "event/app/leave_spindlex", in(SPINDLEX_TAG) | IGameStateless>;

} // namespace bingo
