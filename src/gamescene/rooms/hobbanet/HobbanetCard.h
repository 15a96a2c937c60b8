#pragma once

#include "src/gamescene/rooms/common/hiddenitems/HiddenItemCard.h"

namespace bingo {

struct HobbanetCardEvent {
    static constexpr EventType<Event> SAFE_BAR_SLIDING{"HobbanetCardEvent.SAFE_BAR_SLIDING"},
        SMALL_WHEEL_TURNING{"HobbanetCardEvent.SMALL_WHEEL_TURNING"},
        LETTER_LIGHT_UP{"HobbanetCardEvent.LETTER_LIGHT_UP"},
        SPINDLEX_START_ROTATION{"HobbanetCardEvent.SPINDLEX_START_ROTATION"},
        SPINDLEX_END_ROTATION{"HobbanetCardEvent.SPINDLEX_END_ROTATION"};
};

struct HobbanetViewEvent {
    /// These bubble.
    static constexpr EventType<Event> SAFE_BAR_SHOW_START{"HobbanetViewEvent.SAFE_BAR_SHOW_START"},
        SMALL_WHEEL_START_ROTATING{"HobbanetViewEvent.SMALL_WHEEL_START_ROTATING"},
        SHOW_LIGHT{"HobbanetViewEvent.SHOW_LIGHT"},
        SPINDLEX_START_ROTATION{"HobbanetViewEvent.SPINDLEX_START_ROTATION"},
        SPINDLEX_END_ROTATION{"HobbanetViewEvent.SPINDLEX_END_ROTATION"};
    static constexpr EventType<Event> SAFE_OPENED{"HobbanetViewEvent.SAFE_OPENED"};
};

/// One of the bars that hold the vault shut, standing in its hole in a cell.
class SafeBar final : public Scenery {
public:
    SafeBar(platform::TextureAtlas atlas, CellPlace place);
    /// From the find until it has sunk into its hole.
    platform::Timeline slide();

private:
    Picture shaft_, upperEnd_, cap_;
};

/// The small wheel below a column, and the letter's light above it.
class SafeWheelAndLight final : public Scenery {
public:
    SafeWheelAndLight(platform::TextureAtlas atlas, int column, bool isLit = false);
    void show();

private:
    Picture light_, wheel_;
};

/// A wall of safe doors. A bar that is found behind one sinks, turns its column's wheel and lights its
/// letter.
class HobbanetCard final : public HiddenItemCard {
public:
    HobbanetCard() : HiddenItemCard(HobbanetViewEvent::SAFE_OPENED) {}
    void showValidBingo() override;

private:
    void initialize() override;
    platform::Timeline setItemAt(CellPlace place) override;
    void onFound(int column) override;

    std::shared_ptr<Scenery> safeBarContainer_;
    std::vector<std::shared_ptr<SafeWheelAndLight>> safeWheels_;
};

} // namespace bingo
