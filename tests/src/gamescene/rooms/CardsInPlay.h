#pragma once

#include "src/gamescene/rooms/common/CellPlace.h"
#include "src/shared/event/multiplayer/InputEvents.h"
#include "tests/src/app/Screen.h"

using enum bingo::ConfirmTypeEnum;
using testing::ElementsAre;
using testing::IsEmpty;

namespace bingo {

/// Shapes are drawn: five rows from the top, with a space between them.
std::vector<CellPlace> placesOf(std::string_view rows);
Pattern patternOf(std::string_view rows);

/// A room's own cards in a running round, without a server. Their ids are 7 and 3.
struct CardsInPlay : Screen {
    /// Each set of patterns is a list of shapes.
    void enter(const char* room, const std::vector<std::vector<const char*>>& sets = {},
               Device device = TABLET);
    void deal();

    void send(const Event& event) { game->beans.events().dispatch(event); }
    static void wait(double seconds) { platform::Loop::current().run(seconds); }
    CardItemVO& record(int card, CellPlace place) const {
        return *model<CardModel>().getCell(card, {place.column, place.row});
    }
    void answer(int card, ConfirmTypeEnum success) {
        send(BingoCallConfirmEvent(BingoCallConfirmSD{success, card}));
    }

    /// Confirms cells of card 7, and waits until their daubs are shown.
    void confirm(std::initializer_list<CellPlace> places);
    void charge(int percent, double seconds = 2);
    /// Those of the names that are in sight.
    std::vector<std::string> seen(std::vector<std::string> names) const;

    /// The cards that have called bingo.
    std::vector<int> calls;
};

} // namespace bingo
