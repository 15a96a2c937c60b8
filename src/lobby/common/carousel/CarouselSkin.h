#pragma once

#include "src/app/common/assets/ITextureAssetManager.h"
#include "src/app/common/modulekit/Skin.h"
#include "src/lobby/common/carousel/RoomInfoBar.h"

#include <array>

namespace bingo {

class CarouselRoomItem;
class DigitsDisplay;

/// All rooms on a ring, seen through five tiles that are filled anew at each turn. The room in the centre is
/// presented: it can be played, is locked, or is coming soon. What happens there is a CarouselViewEvent.
class CarouselSkin final : public Skin {
public:
    std::vector<std::shared_ptr<RoomVO>> rooms;
    int userLevel = 0;
    std::shared_ptr<RoomInfoBar> band;

    void initialize() override;
    void show() override;
    /// Until then only swipes turn the ring, and no room can be played.
    void activeLobbyButtons();

    int selectedRoomIndex() const { return centre_; }
    /// Any number: the ring wraps. There must be a room.
    void setSelectedRoomIndex(int index);
    void updateRoomStats();
    /// After a new level, or a new featured room.
    void updateLocks();

private:
    enum class RoomState { OPEN, LOCKED, COMING_SOON };
    enum Way { PREVIOUS, NEXT };
    static constexpr int SLOTS = 5, CENTRE = 2;

    /// Something that is hidden until its motion brings it.
    struct PopIn {
        std::shared_ptr<platform::DisplayObject> object;
        platform::Timeline motion;
        void play();
        void reset();
    };

    double yAlign() const { return screenModel->isPhone() ? 584 : 662; }
    platform::Look slot(int index) const;
    const RoomVO& roomAt(int index) const;
    RoomState stateOf(const RoomVO& room) const;

    void addArrows();
    void addBadge();
    void addSigns();
    void buildMove(Way way);

    void move(Way way);
    void beforeMove();
    void hideSigns();
    void moveComplete(Way way);
    void presentCentre();
    void onCentreTapped();

    platform::Inject<ITextureAssetManager> assetManager{this};
    std::array<std::shared_ptr<CarouselRoomItem>, SLOTS> tiles_;
    std::array<std::shared_ptr<platform::Image>, 2> arrows_;
    std::shared_ptr<DigitsDisplay> players_, unlockLevel_;
    PopIn play_{{}, platform::Timeline(this)}, lock_{{}, platform::Timeline(this)},
        unlock_{{}, platform::Timeline(this)}, comingSoon_{{}, platform::Timeline(this)},
        badge_{{}, platform::Timeline(this)};
    platform::Timeline moves_[2]{platform::Timeline(this), platform::Timeline(this)};
    platform::Timeline nudge_{this}, latePlay_{this};
    int centre_ = 0;
    bool isMoving_ = false;
};

} // namespace bingo
