#pragma once

#include "src/gamescene/endgamesequence/EndOfRoundSkin.h"
#include "src/shared/app/Rooms.h"

namespace bingo {

struct LevelUpViewEvent {
    static constexpr EventType<Event> CLOSE_BUTTON_CLICKED{"LevelUpViewEvent.CLOSE_BUTTON_CLICKED"},
        LEVEL_UP_SHOWN{"LevelUpViewEvent.LEVEL_UP_SHOWN"},
        LEVEL_UP_HIDDEN{"LevelUpViewEvent.LEVEL_UP_HIDDEN"};
};

/// The hostess presents the new level, and its rewards pop up on a red band: cash, coins, tickets, and last a
/// new room behind two doors, which open when its picture is there. It is told what to show before it is
/// built.
class LevelUpSkin final : public EndOfRoundSkin {
public:
    UserLevelUpPopUpVO levelUpData;

    void initialize() override;
    void show() override { in_.play(); }
    void hide() override { out_.play(); }
    /// The atlas has one picture for each room.
    void showRoom(const platform::TextureAtlas& unlockedRoomAtlas);

private:
    /// Where a layout has its rows.
    struct Layout {
        double title, level, girl, upperStripe, ribbon, band, tiles, lowerStripe, collect, leftOfThreeTiles;
    };
    static constexpr Layout onPhone{192, 428, 200, 604, 628, 648, 708, 1032, 1224, 496},
        onTablet{236, 468, 368, 654, 680, 700, 760, 1082, 1360, 568};

    // Each adds its parts, and how they come and go.
    void addRedBand(const Layout& layout);
    void addHeading(const Layout& layout);
    void addRewards(const Layout& layout);
    void addCollectButton(const Layout& layout);

    /// The next tile of the row. Its origin is the middle of its top.
    std::shared_ptr<platform::Container> addTile(platform::Container& row, std::string name, double time);
    void addRewardBg(platform::Container& tile, std::string_view half) const;
    void addCurrencyReward(platform::Container& tile, std::string_view icon, std::int64_t amount) const;
    void addTicketReward(platform::Container& tile) const;
    void addRoomReward(platform::Container& tile);
    void openDoors();

    std::shared_ptr<platform::Image> room_;
    bool areDoorsDue_ = false;
    platform::Timeline in_{this}, doors_{this}, out_{this};
};

} // namespace bingo
