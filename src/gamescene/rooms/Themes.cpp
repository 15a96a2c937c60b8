#include "src/gamescene/rooms/RoomBeansFactory.h"
#include "src/shared/app/Rooms.h"

namespace bingo {

extern const RoomBeansFactory ChristmasBeans;
extern const RoomBeansFactory HobbanetBeans;
extern const RoomBeansFactory OrvantaBeans;
extern const RoomBeansFactory ClassicBingoBeans;
extern const RoomBeansFactory SollavyBeans;
extern const RoomBeansFactory YstrelBeans;
extern const RoomBeansFactory ZorvikBeans;
extern const RoomBeansFactory EasterBeans;
extern const RoomBeansFactory OmbrithBeans;
extern const RoomBeansFactory CrovaneBeans;
extern const RoomBeansFactory DravelBeans;
extern const RoomBeansFactory QuazzleBeans;
extern const RoomBeansFactory TullixBeans;
extern const RoomBeansFactory PemmockBeans;
extern const RoomBeansFactory VessamorBeans;
extern const RoomBeansFactory GlimberBeans;
extern const RoomBeansFactory ThraskBeans;
extern const RoomBeansFactory PraxleBeans;
extern const RoomBeansFactory WintrelBeans;
extern const RoomBeansFactory SuperVessamorsBeans;
extern const RoomBeansFactory HalloweenBeans;

namespace {
// clang-format off
constexpr std::pair<RoomEnum, const RoomBeansFactory*> THEMES[] = {
    {RoomEnum::CHRISTMAS, &ChristmasBeans},
    {RoomEnum::HOBBANET, &HobbanetBeans},
    {RoomEnum::ORVANTA, &OrvantaBeans},
    {RoomEnum::CLASSIC_BINGO, &ClassicBingoBeans},
    {RoomEnum::SOLLAVY, &SollavyBeans},
    {RoomEnum::YSTREL, &YstrelBeans},
    {RoomEnum::ZORVIK, &ZorvikBeans},
    {RoomEnum::EASTER, &EasterBeans},
    {RoomEnum::OMBRITH, &OmbrithBeans},
    {RoomEnum::CROVANE, &CrovaneBeans},
    {RoomEnum::DRAVEL, &DravelBeans},
    {RoomEnum::QUAZZLE, &QuazzleBeans},
    {RoomEnum::TULLIX, &TullixBeans},
    {RoomEnum::PEMMOCK, &PemmockBeans},
    {RoomEnum::VESSAMORS, &VessamorBeans},
    {RoomEnum::GLIMBER, &GlimberBeans},
    {RoomEnum::THRASK, &ThraskBeans},
    {RoomEnum::PRAXLE, &PraxleBeans},
    {RoomEnum::WINTREL, &WintrelBeans},
    {RoomEnum::SUPER_VESSAMORS, &SuperVessamorsBeans},
    {RoomEnum::HALLOWEEN, &HalloweenBeans},
};
// clang-format on
} // namespace

const RoomBeansFactory& themeOf(std::string_view roomId) {
    for (const auto& [room, theme] : THEMES)
        if (idOf(room) == roomId) return *theme;
    return ClassicBingoBeans;
}

} // namespace bingo
