#include "practice/game/Card.h"

#include <algorithm>
#include <numeric>

namespace practice {

int Card::find(int number) const {
    const auto cell = std::ranges::find(cells, number, &Cell::number);
    return cell == cells.end() ? -1 : int(cell - cells.begin());
}

Shape Card::covered() const {
    Shape covered;
    for (size_t i = 0; i < cells.size(); ++i) covered[i] = cells[i].daubed || cells[i].number < 0;
    return covered;
}

std::vector<int> Card::open() const {
    std::vector<int> open;
    for (size_t i = 0; i < cells.size(); ++i)
        if (!cells[i].daubed && cells[i].number > 0) open.push_back(int(i));
    return open;
}

std::vector<int> Card::plain() const {
    std::vector<int> plain = open();
    std::erase_if(plain, [&](int cell) { return !cells[cell].bonus.empty(); });
    return plain;
}

Card deal(World& world, const std::vector<Room::Square>& squares) {
    Card card;
    for (int column = 0; column < 5; ++column) {
        std::array<int, 15> numbers;
        std::iota(numbers.begin(), numbers.end(), column * 15 + 1);
        std::ranges::shuffle(numbers, world.random);
        for (int row = 0; row < 5; ++row) card.cells[column * 5 + row].number = numbers[row];
    }
    card.cells[12].number = -1;
    for (const auto& square : squares)
        for (int left = square.perCard > 0 ? square.perCard : world.roll(3) == 0; left > 0; --left)
            if (const auto plain = card.plain(); !plain.empty())
                card.cells[plain[world.roll(int(plain.size()))]].bonus = square.type;
    return card;
}

} // namespace practice
