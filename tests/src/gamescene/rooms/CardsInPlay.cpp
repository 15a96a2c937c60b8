/*
 * Puts two cards of a room into a running round, with the test in the server's place. enter()
 * opens the room, loads the drawn patterns, adds the beans and ends with deal(). After that a test
 * changes cell records, lets the loop run, and looks at the screen or at the bingo calls recorded
 * so far.
 */
#include "tests/src/gamescene/rooms/CardsInPlay.h"

#include "gallery/Round.h"
#include "src/gamescene/rooms/RoomBeansFactory.h"
#include "src/gamescene/rooms/common/card/BaseCardContainerSkin.h"
#include "src/shared/engine/GamePowerupModel.h"
#include "src/shared/event/app/RoundEvents.h"
#include "src/shared/event/multiplayer/OutputEvents.h"
#include "src/shared/framework/StateMachine.h"

namespace bingo {

using namespace platform;

std::vector<CellPlace> placesOf(std::string_view rows) {
    std::vector<CellPlace> places;
    // A drawn row takes five characters and a space, so the row is added to the index: column 3 of
    // row 2 has index 13 and stands at character 15. A drawing that is too short makes at() throw.
    for (const CellPlace place : ALL_CELLS)
        if (rows.at(static_cast<std::size_t>(place.index() + place.row)) == '#') places.push_back(place);
    return places;
}

Pattern patternOf(std::string_view rows) {
    Pattern::Cells cells;
    for (const CellPlace place : placesOf(rows)) cells.set(static_cast<std::size_t>(place.index()));
    return Pattern(cells);
}

void CardsInPlay::enter(const char* room, const std::vector<std::vector<const char*>>& sets, Device device) {
    // The game state points to the inner list, so both lists are static and outlast this call.
    static const std::vector<State> round{{"play", during(PLAY_TAG)}},
        states{{.id = "game", .tag = in(GAME_TAG), .inner = &round}};
    game = &gallery::roundIn(open(device), room);
    model<AppEventDispatcher>().run(states);
    model<AppEventDispatcher>().sendTo<BingoCallEvent>(
        [this](const auto& call) { calls.push_back(call.data); });

    RoomVO& record = *model<RoomModel>().currentSelectedRoom();
    record.patternsId = {"unknown"};
    for (const auto& shapes : sets) {
        // The drawing of the first shape serves as the set's id, so a list must hold at least one
        // shape.
        BingoPatternsVO set{shapes.front(), {}};
        for (const char* shape : shapes) set.patterns.push_back(patternOf(shape));
        game->need<BingoPatternModel>().addPatterns(set);
        record.patternsId.push_back(set.id);
        record.patternsVO.push_back(model<BingoPatternModel>().getPatternsVOByID(set.id));
    }
    // Without sets the loop above never asks for the model, so it is asked for here.
    game->need<BingoPatternModel>();
    const auto board = cardContainerSkin(device == PHONE);
    model<Skeleton>().gameSceneContainer->add(board->view);
    game->beans.addAll(
        {make<CardModel>(), make<CardAnimator>(), board, themeOf(room).cardMediator(game->beans).front()});
    // Has to come last: it fills the CardModel added just above, and its events are meant for the
    // beans added with it.
    deal();
}

void CardsInPlay::deal() {
    CardSD card{7, {}};
    for (const CellPlace place : ALL_CELLS)
        card.cardItems.push_back({place == FREE_CELL ? -1 : place.slot() + 1, {place.column, place.row}, {}});
    model<CardModel>().init({card, {3, card.cardItems}});
    game->say(BuildCardEvent::TYPE);
    game->say(ShowFrozenCardEvent::TYPE);
    calls.clear();
}

void CardsInPlay::confirm(std::initializer_list<CellPlace> places) {
    // No event is sent. The game has to notice the changed record by itself while the loop runs.
    for (const CellPlace place : places) record(7, place).daubValid = true;
    wait(0.35);
}

void CardsInPlay::charge(int percent, double seconds) {
    model<GamePowerupModel>().powerupBarPercent = percent;
    wait(seconds);
}

std::vector<std::string> CardsInPlay::seen(std::vector<std::string> names) const {
    std::erase_if(names, [this](const auto& name) { return !sees(name); });
    return names;
}

} // namespace bingo
