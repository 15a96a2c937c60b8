#pragma once

#include "gallery/Game.h"
#include "src/gamescene/rooms/common/card/BaseCardContainerSkin.h"

namespace gallery {

/// A room's card board without a round, for looking at cards and testing them:
///
///     Cards board(Game::inRoom(stage, "sollavy"));
///     board.skin->setCardClass<SevenCard>();
///     board.deal(2, {{3, "coins"}});
///     board.record(0, 5).daubValid = true;
struct Cards {
    explicit Cards(Game& game);

    /// Builds cards with the ids 0, 1, …, each with these squares in these slots. No two have a number in the
    /// same slot.
    void deal(int count, const std::map<int, std::string>& squares = {}) const;
    bingo::CardItemVO& record(int card, int slot) const;
    /// As when a power-up puts a square there.
    void put(int card, int slot, const std::string& square) const;

    std::shared_ptr<bingo::BaseCardContainerSkin> skin;
};

} // namespace gallery
