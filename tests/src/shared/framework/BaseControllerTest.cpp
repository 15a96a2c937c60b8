/*
 * Checks that a controller's events pass through the application's dispatcher and that its log
 * category carries the name of the derived class. A settings event wakes the controller, which
 * dispatches two events in a row.
 */
#include "src/shared/framework/BaseController.h"
#include "platform/core/Beans.h"
#include "src/shared/event/app/AppEvents.h"

#include <gtest/gtest.h>

using namespace bingo;

namespace {

struct DoorController final : BaseController {
    void postConstruct() override { on(AppEvent::OPEN_SETTINGS, &DoorController::open); }
    void open() {
        dispatch(StartupEvent::COMPLETE); // refused: the machine does not run yet
        dispatch(AppEvent::ROOM_SELECTED, "easter");
    }
    std::string category() const { return logger().category(); }
};

TEST(BaseController, SpeaksThroughTheGateUnderItsOwnName) {
    platform::Beans beans;
    const auto door = make<DoorController>();
    beans.addAll({{make<AppEventDispatcher>()}, {door}});
    std::string heard;
    door->on(beans.events(), StartupEvent::COMPLETE, [&] { heard += "passed"; });
    door->on(beans.events(), AppEvent::ROOM_SELECTED,
             [&](const DataEvent<std::string>& room) { heard += room.data; });
    beans.events().dispatch(Event(AppEvent::OPEN_SETTINGS));
    // The refused event went first, so this also shows that a refusal does not hold back the next
    // dispatch.
    EXPECT_EQ(heard, "easter");
    EXPECT_TRUE(door->category().ends_with(".shared.framework::DoorController")) << door->category();
}

} // namespace
