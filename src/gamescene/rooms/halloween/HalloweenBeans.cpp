/*
 * Supplies the graveyard room's parts, of which the ball drawer and the entry popup are written
 * here. The popup plays a looping demo on one timeline: drawCell() adds the clearing of the path's
 * cells to it, and writeChase() adds the walks. Nothing links the two but their times, so the
 * tables for cells, girl and zombie have to be changed together.
 */
#include "src/gamescene/rooms/RoomBeansFactory.h"
#include "src/gamescene/rooms/common/balldrawer/BaseBallDrawerSkin.h"
#include "src/gamescene/rooms/common/enterroompopup/EnterRoomPopup.h"
#include "src/gamescene/rooms/halloween/HalloweenBackgroundSkin.h"
#include "src/gamescene/rooms/halloween/HalloweenCard.h"
#include "src/gamescene/rooms/halloween/PowerUpHalloweenAnimationSkin.h"

// The graveyard: a girl flees from a zombie through the fog, in a thunderstorm.

namespace bingo {

using namespace platform;

namespace {

/// A new ball rises out of the fog.
struct HalloweenBallDrawerSkin final : BaseBallDrawerSkin {
    static constexpr struct {
        // The first two are added to the slot's y. The last row is all rest values, so the ball
        // ends exactly in its slot.
        double belowOnPhone, belowOnTablet, rotation, alpha, scaleY;
    } RISING[] = {{80, 49, -2, 0.2, 0.5}, {63, 39, 2, 0.4, 0.59}, {57, 34, -2, 0.6, 0.67},
                  {41, 24, 2, 1, 0.75},   {33, 20, -2, 1, 0.83},  {17, 10, 2, 1, 0.92},
                  {0, 0, 0, 1, 1}};
    /// About the middle of a ball of 240.
    static constexpr FogParams FOGS[] = {
        {"fog_b", {-110, 10, 150, 54}, -150, 0.53}, {"fog_b", {-100, 44, 230, 82}, -170, 0.6},
        {"fog_a", {-80, -50, 170, 70}, -10, 0.5},   {"fog_b", {70, 76, -150, 54}, 150, 0.53},
        {"fog_a", {120, -14, -170, 70}, 50, 0.46},
    };

    void createElements() override {
        const Rect slot = firstSlot();
        // Without this the looks would be appended to whatever entry already holds.
        entry.clear();
        for (const auto& [onPhone, onTablet, rotation, alpha, scaleY] : RISING)
            entry.push_back({0.07,
                             {.y = slot.y + byLayout(onPhone, onTablet),
                              .scaleY = scaleY,
                              .rotation = rotation,
                              .alpha = alpha}});

        const auto fog = above->group({slot.x, slot.y});
        // The fog is laid out for a ball of 240, so a slot 120 wide halves its distances and
        // sizes.
        fog->setScale(slot.width / 240);
        effect.add(addWisps(*fog, FOGS, 0.3));
    }
};

/// On its card a girl gets away.
class HalloweenEnterRoomPopupSkin final : public BaseEnterRoomPopupSkin {
    using enum Path::Direction;

    /// The path, and when each of its cells clears: out of order, so that the girl has to wait.
    static constexpr std::pair<CellPlace, double> DAUBS[] = {{{2, 0}, 0.4}, {{2, 1}, 3.8}, {FREE_CELL, 4.2},
                                                             {{3, 2}, 1.2}, {{4, 2}, 2.9}, {{4, 3}, 2.1},
                                                             {{4, 4}, 6.9}};
    static constexpr std::pair<std::string_view, CellPlace> ITEMS[] = {
        {"lock_blank", {1, 1}}, {"blank_coin", {0, 4}}, {"blank_key", {3, 4}}};

    struct Walk {
        double start, seconds;
        Path::Direction direction;
        CellPlace to;
    };
    // She walks a cell in 0.4. She reaches {4, 3} at 5.8 + 0.4 = 6.2 and waits there until {4, 4}
    // clears at 6.9; row 5 then takes her off the card.
    static constexpr Walk GIRL[] = {{1, 0.4, DOWN, {2, 0}},
                                    {4.2, 0.8, DOWN, {2, 2}},
                                    {5, 0.8, RIGHT, {4, 2}},
                                    {5.8, 0.4, DOWN, {4, 3}},
                                    {6.9, 0.8, DOWN, {4, 5}}};
    // He first steps to {2, -1}, where she stood at the start, and then follows her way. Both stop
    // at 6.2 and at 7.7.
    static constexpr Walk ZOMBIE[] = {{4.2, 0.4, RIGHT, {2, -1}},
                                      {4.6, 1.2, DOWN, {2, 2}},
                                      {5.8, 0.4, RIGHT, {3, 2}},
                                      {6.9, 0.4, RIGHT, {4, 2}},
                                      {7.3, 0.4, DOWN, {4, 3}}};

    void createContent() override {
        Path path;
        for (const auto& [place, time] : DAUBS) path.cells.push_back(place);

        DemoCard& card = addDemoCard(0.645, {68, 152});
        addExplanation(3);
        addGround(card, path);
        card.addCells([this](DemoCell& cell) { drawCell(cell); });
        card.addFrame();
        addBurst();
        writeChase(Characters(card, path.cells.front()));
        // Has to come last, as the length is complete only when cells and walks are written. The
        // last wisps, from 6.9, are gone at 7.74.
        repeatDemo(demo.length() + 2);
    }

    // Each cell gets a clearing motion, but only those in DAUBS have it added to the demo; the
    // others stay in their fog. The free cell has a ghost in place of a number.
    void drawCell(DemoCell& cell) {
        Timeline hideAnimation = addFog(cell);
        for (const auto& [picture, place] : ITEMS)
            if (place == cell.place) cell.picture(picture, {96, 84, 160, 160}, Pivot::CENTRE);
        if (cell.place == FREE_CELL)
            hideAnimation.at(0).add(addGhost(cell, 4.0 / 3));
        else
            hideAnimation.at(0.1).to(cell.addNumber("number_", 107), 0.02, {.alpha = 0});
        for (const auto& [place, time] : DAUBS)
            if (place == cell.place) demo.at(time).add(hideAnimation);
    }

    void writeChase(const Characters& both) {
        demo.at(0).call([both] { both.setZombieAwake(false); });
        // When the demo repeats he still faces down from his last leg, so he is turned before he
        // is shown at 1.
        demo.at(0.6).call([both] { both.zombie->changeDirection(RIGHT); });
        demo.at(1).call([both] { both.setZombieAwake(true); });
        const auto write = [this](Walker& walker, std::span<const Walk> walks) {
            for (const auto& [start, seconds, direction, to] : walks)
                walker.writeWalk(demo.at(start), BaseCard::centreOf(to), seconds, direction);
            // One list serves both walkers: 1.4 ends the girl's first leg, while he is still in
            // his grave.
            for (const double rest : {1.4, 6.2, 7.7})
                demo.at(rest).call([&walker] { walker.setWalking(false); });
        };
        write(*both.girl, GIRL);
        write(*both.zombie, ZOMBIE);
    }
};

} // namespace

// The fields must be named in the order in which the factory declares them.
extern const RoomBeansFactory HalloweenBeans = {
    .background = beansOf<HalloweenBackgroundSkin>,
    .powerupMeter = beansOf<PowerUpHalloweenAnimationSkin>,
    .ballDrawer = beansOf<HalloweenBallDrawerSkin>,
    .enterRoomPopup = beansOf<HalloweenEnterRoomPopupSkin>,
    .cardMediator = beansOf<HalloweenCardContainerMediator>,
};

} // namespace bingo
