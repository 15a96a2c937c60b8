#pragma once

#include "src/shared/app/Ads.h"
#include "src/shared/app/Payload.h"

namespace bingo {

/// An in-house ad. Without its picture it can't be read.
struct AdSD {
    std::string id, name;
    std::optional<AdPositionEnum> position;
    std::string media_url, action;
    static constexpr auto table =
        fields(field("id", &AdSD::id), field("name", &AdSD::name), field("ad_position_id", &AdSD::position),
               platform::required("medium.content", &AdSD::media_url), field("actions", &AdSD::action));
};

/// What the daily chip board is played for today.
struct ZorvikBoardSpecialEventSD {
    std::string id, reward_prefix, description;
    static constexpr auto table = fields(field("id", &ZorvikBoardSpecialEventSD::id),
                                         field("reward_prefix", &ZorvikBoardSpecialEventSD::reward_prefix),
                                         field("description", &ZorvikBoardSpecialEventSD::description));
};

/// One of the multiplayer servers. The game server is named "SERVER_SOCKET".
struct MultiConfigSD {
    std::string name, address, url;
    int port = 0;
    static constexpr auto table =
        fields(field("name", &MultiConfigSD::name), field("address", &MultiConfigSD::address),
               field("url", &MultiConfigSD::url), field("port", &MultiConfigSD::port));
};

/// How full the rooms of one kind are.
struct MultiRoomInfosSD {
    std::string roomTypeId;
    int players = 0, rooms = 0;
    static constexpr auto table =
        fields(field("roomTypeId", &MultiRoomInfosSD::roomTypeId),
               field("players", &MultiRoomInfosSD::players), field("rooms", &MultiRoomInfosSD::rooms));
};

struct MultiInfoSD {
    std::string version;
    int nbLobbyPlayer = 0, nbPlayer = 0, nbRoom = 0, averageTimeGame = 0;
    static constexpr auto table =
        fields(field("version", &MultiInfoSD::version), field("nb_lobby_player", &MultiInfoSD::nbLobbyPlayer),
               field("nb_player", &MultiInfoSD::nbPlayer), field("nb_room", &MultiInfoSD::nbRoom),
               field("average_time_game", &MultiInfoSD::averageTimeGame));
};

struct AppInfosSD {
    std::string version;
    static constexpr auto table = fields(field("version", &AppInfosSD::version));
};

} // namespace bingo
