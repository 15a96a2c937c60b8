#pragma once

#include "platform/core/Bean.h"
#include "src/shared/app/Rooms.h"
#include "src/shared/event/multiplayer/Records.h"

namespace bingo {

/// The kinds of play that a room's type names.
struct GameplayType {
    static constexpr std::string_view BASIC = "basic", SPECIAL_GAMEPLAY_VIP = "special gameplay vip",
                                      SPECIAL_GAMEPLAY = "special gameplay",
                                      SPECIAL_PATTERN = "special pattern";
};

/// The room that the player has picked or sits in, and how its round stands. It keeps the last room's values
/// until the next one is picked.
class RoomInfoModel final : public platform::Bean {
public:
    /// The square of this kind that the room itself has, or none.
    SpecialSquarePtr getSpecialSquareByType(std::string_view type) const;

    platform::Observable<std::optional<RoomTagEnum>> roomState;
    platform::Observable<std::uint32_t> nbBingoleft, nbCards, nbPlayers; // in the running round
    platform::Observable<std::uint32_t> nbBallsCountDownStart; // balls drawn until no more cards are sold
    platform::Observable<std::vector<PatternsPtr>> patterns;
    platform::Observable<RoomPtr> roomVO;
};

} // namespace bingo
