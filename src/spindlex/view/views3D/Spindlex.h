#pragma once

#include "platform/space/View.h"
#include "platform/touch/Touch.h"
#include "src/spindlex/view/views3D/SmallArrow.h"
#include "src/spindlex/view/views3D/SwipeValues.h"

namespace bingo {

/// The wheel. The player swipes it downwards or presses the button beside it, and it stops on the value that
/// it was told. A swipe that is too weak gives an error spin; anything else turns it back. Forward lowers its
/// angle.
class Spindlex final : public Base3DView {
public:
    /// It takes its touches through the view.
    Spindlex(platform::Node& container, const SpindlexAssets& assets, platform::View& view);

    void lock();
    void unlock();
    void caseToGo(int value) { target_ = value; }
    void resetWheel() { putAt(0); }
    /// Ends an error spin where the finger took the wheel, and unlocks.
    void forceResetWheelAfterError();

private:
    void onWheelTouch(const platform::Touch& touch);
    void grab(const platform::Touch& touch);
    void drag(const platform::Touch& touch);
    void release(const platform::Touch& touch);
    void onButtonTouch(const platform::Touch& touch);

    void spin(int turns);
    void errorSpin(double strength);
    void turnBack();
    platform::Timeline& turn(double from, double to, double seconds);
    void setAngle(double angle);
    void putAt(double angle);
    void tell(const platform::EventType<platform::Event>& type) { events.dispatch(platform::Event(type)); }

    void showHelp(bool shown);
    bool isFree() const { return !isLocked_ && !motion_.running(); }

    platform::Node &wheel_, &swipeArrow_, &button_;
    const std::shared_ptr<SmallArrow> pointer_;
    const platform::Texture face_, glowingFace_;
    const double stageHeight_;

    bool isLocked_ = true;
    int target_ = 100;
    platform::Timeline motion_{this}, bobbing_{this};
    std::shared_ptr<platform::Timer> help_;

    std::optional<int> finger_;
    double startAngle_ = 0, dragAngle_ = 0;
    bool isForward_ = false;
    SwipeValues samples_;
};

} // namespace bingo
