#pragma once

#include "src/gamescene/ScenePanel.h"
#include "src/shared/engine/CircleModel.h"
#include "src/shared/engine/CountdownModel.h"
#include "src/shared/engine/RoomInfoModel.h"

namespace bingo {

/// Base of those that tell when the player can play next: in so many seconds, within so many balls, or after
/// so many bingos, as the room's phase is.
class NextRoundMediator : public SceneMediator {
public:
    explicit NextRoundMediator(std::source_location where = std::source_location::current())
        : SceneMediator(where) {}
    void preDestroy() override { stopFollowing(); }

protected:
    /// Tells how things stand, and each change until stopFollowing().
    void follow();
    void stopFollowing() { following_.endTies(); }

    virtual void secondsLeft(int seconds) = 0;
    virtual void ballsLeft(int balls) = 0;
    virtual void bingosLeft(int bingos) = 0;

    bool isIn(RoomTagEnum phase) const { return roomInfoModel->roomState.get() == phase; }

    Inject<RoomInfoModel> roomInfoModel{this};

private:
    void tellCount();
    void tellBalls();

    Inject<CountdownModel> countdownModel{this};
    Inject<CircleModel> circleModel{this};
    platform::Owner following_;
};

} // namespace bingo
