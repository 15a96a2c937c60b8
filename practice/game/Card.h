#pragma once

#include "practice/World.h"

#include <array>

namespace practice {

// A dealt card. Its cells stand column by column, each from the top; the middle one is free.
struct Card {
    enum class Call { Open, Won, Lost };
    struct Cell {
        int number = -1;
        std::string bonus = {}; // the kind of special square, if it is one
        bool daubed = false;
    };

    std::array<Cell, 25> cells;
    Call call = Call::Open;
    int goal = -1; // the one shape that wins, for a bot where every card hides a shape of its own

    int find(int number) const; // the cell that shows it, or -1
    Shape covered() const;
    std::vector<int> open() const;  // the cells still to daub
    std::vector<int> plain() const; // those of them that hide nothing
};

// Five of its fifteen numbers in each column, and the special squares in their order.
Card deal(World& world, const std::vector<Room::Square>& squares);

} // namespace practice
