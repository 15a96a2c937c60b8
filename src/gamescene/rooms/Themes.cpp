#include "src/gamescene/rooms/RoomBeansFactory.h"
#include "src/shared/app/Rooms.h"

namespace bingo {

extern const RoomBeansFactory TullixBeans, DravelBeans, VessamorBeans, PemmockBeans, SollavyBeans,
    GlimberBeans, YstrelBeans, ZorvikBeans, ClassicBingoBeans, ChristmasBeans, WintrelBeans, EasterBeans,
    ThraskBeans, PraxleBeans, CrovaneBeans, QuazzleBeans, SuperVessamorsBeans, OmbrithBeans, HalloweenBeans,
    HobbanetBeans, OrvantaBeans;

const RoomBeansFactory& themeOf(std::string_view roomId) {
    if (const auto room = getEnum<RoomEnum>(roomId)) {
        using enum RoomEnum;
        switch (*room) {
        case TULLIX:
            return TullixBeans;
        case DRAVEL:
            return DravelBeans;
        case VESSAMORS:
            return VessamorBeans;
        case PEMMOCK:
            return PemmockBeans;
        case SOLLAVY:
            return SollavyBeans;
        case GLIMBER:
            return GlimberBeans;
        case YSTREL:
            return YstrelBeans;
        case ZORVIK:
            return ZorvikBeans;
        case CLASSIC_BINGO:
            return ClassicBingoBeans;
        case CHRISTMAS:
            return ChristmasBeans;
        case WINTREL:
            return WintrelBeans;
        case EASTER:
            return EasterBeans;
        case THRASK:
            return ThraskBeans;
        case PRAXLE:
            return PraxleBeans;
        case CROVANE:
            return CrovaneBeans;
        case QUAZZLE:
            return QuazzleBeans;
        case SUPER_VESSAMORS:
            return SuperVessamorsBeans;
        case OMBRITH:
            return OmbrithBeans;
        case HALLOWEEN:
            return HalloweenBeans;
        case HOBBANET:
            return HobbanetBeans;
        case ORVANTA:
            return OrvantaBeans;
        }
    }
    throw std::invalid_argument("There is no theme for the room " + std::string(roomId));
}

} // namespace bingo
