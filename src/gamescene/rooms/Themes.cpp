#include "src/gamescene/rooms/RoomBeansFactory.h"
#include "src/shared/app/Rooms.h"

namespace bingo {

namespace {
const RoomBeansFactory ClassicBingoBeans = {};

// clang-format off
constexpr std::pair<RoomEnum, const RoomBeansFactory*> THEMES[] = {
    {RoomEnum::CLASSIC_BINGO, &ClassicBingoBeans},
};
// clang-format on
} // namespace

const RoomBeansFactory& themeOf(std::string_view roomId) {
    for (const auto& [room, theme] : THEMES)
        if (idOf(room) == roomId) return *theme;
    return ClassicBingoBeans;
}

} // namespace bingo
