#pragma once

#include "src/gamescene/rooms/common/hiddenitems/HiddenItemCard.h"

namespace bingo {

struct OrvantaCardEvent {
    static constexpr EventType<Event> LETTER_APPEAR{"OrvantaEvent.LETTER_APPEAR"},
        LETTER_APPEAR_AT_BOTTOM{"OrvantaEvent.LETTER_APPEAR_AT_BOTTOM"},
        BEE_FLYING{"OrvantaEvent.BEE_FLYING"};
};

struct OrvantaViewEvent {
    /// These bubble.
    static constexpr EventType<Event> LETTER_APPEAR{"OrvantaViewEvent.LETTER_APPEAR"},
        LETTER_AT_BOTTOM{"OrvantaViewEvent.LETTER_AT_BOTTOM"}, BEE_FLYING{"OrvantaViewEvent.BEE_FLYING"};
    static constexpr EventType<Event> ALL_LETTER_FOUND{"OrvantaViewEvent.ALL_LETTER_FOUND"};
};

/// A honeycomb under tiles. A letter that is found pops out, and drops into the slot below its column.
class OrvantaCard final : public HiddenItemCard {
public:
    OrvantaCard() : HiddenItemCard(OrvantaViewEvent::ALL_LETTER_FOUND) {}
    void showValidBingo() override;

    /// The picture of a column's letter, and where it stands once it is in its slot.
    static Part letterInSlot(int column);

private:
    void initialize() override;
    platform::Timeline setItemAt(CellPlace place) override;

    std::shared_ptr<Scenery> hiddenLetters_, letters_;
    std::vector<platform::Timeline> dropIns_;
};

} // namespace bingo
