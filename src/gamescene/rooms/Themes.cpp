#include "src/gamescene/rooms/RoomBeansFactory.h"
#include "src/shared/app/Rooms.h"

namespace bingo {

extern const RoomBeansFactory ClassicBingoBeans;
extern const RoomBeansFactory CrovaneBeans;
extern const RoomBeansFactory ThraskBeans;

namespace {
// clang-format off
constexpr std::pair<RoomEnum, const RoomBeansFactory*> THEMES[] = {
    {RoomEnum::CLASSIC_BINGO, &ClassicBingoBeans},
    {RoomEnum::CROVANE, &CrovaneBeans},
    {RoomEnum::THRASK, &ThraskBeans},
};
// clang-format on
} // namespace

const RoomBeansFactory& themeOf(std::string_view roomId) {
    for (const auto& [room, theme] : THEMES)
        if (idOf(room) == roomId) return *theme;
    return ClassicBingoBeans;
}

} // namespace bingo
