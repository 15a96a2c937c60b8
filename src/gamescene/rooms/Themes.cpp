/*
 * Looks up the theme that belongs to a room's id. The records are defined in the themes' own
 * folders and merely declared here, and the table refers to them without copying, so the reference
 * that themeOf returns stays valid while the program runs. Ids are compared row by row; one that
 * matches no row ends in an exception, not in a default theme.
 */
#include "src/gamescene/rooms/RoomBeansFactory.h"
#include "src/shared/app/Rooms.h"

namespace bingo {

extern const RoomBeansFactory TullixBeans, DravelBeans, VessamorBeans, PemmockBeans, SollavyBeans,
    GlimberBeans, YstrelBeans, ZorvikBeans, ClassicBingoBeans, ChristmasBeans, WintrelBeans, EasterBeans,
    ThraskBeans, PraxleBeans, CrovaneBeans, QuazzleBeans, SuperVessamorsBeans, OmbrithBeans, HalloweenBeans,
    HobbanetBeans, OrvantaBeans;

const RoomBeansFactory& themeOf(std::string_view roomId) {
    using enum RoomEnum;
    static const std::pair<RoomEnum, const RoomBeansFactory&> themes[] = {
        {TULLIX, TullixBeans},
        {DRAVEL, DravelBeans},
        {VESSAMORS, VessamorBeans},
        {PEMMOCK, PemmockBeans},
        {SOLLAVY, SollavyBeans},
        {GLIMBER, GlimberBeans},
        {YSTREL, YstrelBeans},
        {ZORVIK, ZorvikBeans},
        {CLASSIC_BINGO, ClassicBingoBeans},
        {CHRISTMAS, ChristmasBeans},
        {WINTREL, WintrelBeans},
        {EASTER, EasterBeans},
        {THRASK, ThraskBeans},
        {PRAXLE, PraxleBeans},
        {CROVANE, CrovaneBeans},
        {QUAZZLE, QuazzleBeans},
        {SUPER_VESSAMORS, SuperVessamorsBeans},
        {OMBRITH, OmbrithBeans},
        {HALLOWEEN, HalloweenBeans},
        {HOBBANET, HobbanetBeans},
        {ORVANTA, OrvantaBeans},
    };
    // The rows are counted at compile time, so a room added to RoomEnum without a row here stops
    // the build.
    static_assert(std::size(themes) == enumIds(RoomEnum()).size(), "Each room needs a theme");

    for (const auto& [room, theme] : themes)
        if (idOf(room) == roomId) return theme;
    throw std::invalid_argument("There is no theme for the room " + std::string(roomId));
}

} // namespace bingo
