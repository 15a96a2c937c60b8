#pragma once

#include "src/gamescene/rooms/common/hiddenitems/HiddenItemCard.h"

namespace bingo {

struct ChristmasCardEvent {
    static constexpr EventType<Event> ELF_FOUND{"ChristmasCardEvent.ELF_FOUND"};
};

struct ChristmasCardViewEvent {
    static constexpr EventType<Event> ALL_ELVES_FOUND{"ChristmasCardViewEvent.ALL_ELVES_FOUND"};
};

class DancingElf;

/// An advent calendar. An elf that is found behind a door jumps out, and dances below its column.
class ChristmasCard final : public HiddenItemCard {
public:
    ChristmasCard() : HiddenItemCard(ChristmasCardViewEvent::ALL_ELVES_FOUND) {}
    void showValidBingo() override;

private:
    void initialize() override;
    platform::Timeline setItemAt(CellPlace place) override;
    void onFound(int column) override;

    std::shared_ptr<Scenery> hiddenElves_, foundElves_;
    std::vector<std::shared_ptr<DancingElf>> dancers_;
};

} // namespace bingo
