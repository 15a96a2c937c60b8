#pragma once

#include "practice/game/Card.h"

namespace practice {

// How a card wins in one room: any of these shapes, once covered.
struct Rule {
    std::vector<Shape> shapes = {};
    bool button = true;    // the player calls the bingo; elsewhere the card does, as soon as it is won
    bool ownShape = false; // every card hides one of the shapes, and the player's game chooses which

    bool won(const Card& card) const;
};

Rule ruleOf(const World& world, const Room& room);

} // namespace practice
