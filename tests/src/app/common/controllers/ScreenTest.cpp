/*
 * Builds a stage of a given size and density, sends it the startup events and checks what comes
 * out: a layout, a canvas rectangle and the order of the layers. The controllers put their results
 * into shared models, which Start keeps as fields so that the tests can read them afterwards.
 * Changing active plays the player who leaves and comes back.
 */
#include "platform/core/Beans.h"
#include "src/app/common/controllers/RendererController.h"
#include "src/shared/event/app/AppEvents.h"

#include <gtest/gtest.h>

using namespace bingo;

namespace {

struct Start {
    Start(double width, double height, double dpi) : stage(make<platform::Stage>(width, height)) {
        beans.addAll({{make<AppEventDispatcher>()},
                      {make<NativeApplication>(*stage, active, dpi)},
                      {skeleton},
                      {screen},
                      {make<RendererController>()},
                      {make<ScreenSettingsController>()},
                      {listener}});
    }
    void say(const EventType<Event>& type) { beans.events().dispatch(Event(type)); }

    platform::Loop loop;
    platform::Beans beans;
    std::shared_ptr<platform::Stage> stage;
    platform::Observable<bool> active{true};
    std::shared_ptr<Skeleton> skeleton = make<Skeleton>();
    std::shared_ptr<ScreenModel> screen = make<ScreenModel>();
    std::shared_ptr<Bean> listener = make<Bean>();
};

TEST(ScreenTest, IsMeasuredOnce) {
    // The canvas is the largest centred rectangle of the layout's shape, 1024:683 on a phone and
    // 4:3 on a tablet. At 1280 x 720 a phone gets a width of 720 * 1024 / 683 = 1079.473, and half
    // of what is left over, 100.264, becomes its x. The last row is 2100 pixels across at 300 dpi,
    // exactly 7 inches, and is still a phone.
    const struct {
        double width, height, dpi;
        std::string_view layout;
        platform::Rect canvas;
    } screens[] = {{1024, 768, 200, "phone", {0, 42.5, 1024, 683}},
                   {1024, 768, 100, "tablet", {0, 0, 1024, 768}},
                   {1280, 800, 160, "tablet", {106.667, 0, 1066.667, 800}},
                   {1280, 720, 320, "phone", {100.264, 0, 1079.473, 720}},
                   {1680, 1260, 300, "phone", {0, 69.727, 1680, 1120.547}}};
    for (const auto& [width, height, dpi, layout, canvas] : screens) {
        Start start(width, height, dpi);
        EXPECT_EQ(idOf(start.screen->currentLayout()), "phone") << "not yet known";
        start.say(MobileStartupEvent::INIT_RENDERER);
        start.say(MobileStartupEvent::DETECT_SCREEN_CONFIG);
        EXPECT_EQ(idOf(start.screen->currentLayout()), layout);
        const auto& found = start.screen->canvasRect;
        EXPECT_NEAR(found.x, canvas.x, 0.001);
        EXPECT_NEAR(found.y, canvas.y, 0.001);
        EXPECT_NEAR(found.width, canvas.width, 0.001);
        EXPECT_NEAR(found.height, canvas.height, 0.001);
    }
}

TEST(ScreenTest, HasItsLayersAndTellsWhenThePlayerLeaves) {
    Start start(1280, 800, 160);
    std::string told;
    start.listener->on(start.beans.events(), RendererEvent::PAUSE_RENDERING, [&] { told += "pause "; });
    start.listener->on(start.beans.events(), RendererEvent::RESUME_RENDERING, [&] { told += "resume "; });
    start.say(MobileStartupEvent::INIT_RENDERER);
    EXPECT_EQ(start.stage->children().front(), start.skeleton->startupContainer);
    EXPECT_EQ(start.stage->children().back(), start.skeleton->headerContainer);
    // The value starts as true, so going to false gives the pause and going back gives the resume,
    // one event for each change.
    start.active = false;
    start.active = true;
    EXPECT_EQ(told, "pause resume ");

    // The wheel is left while the player is away.
    start.stage->handFrameTo([](auto&, const auto&) {});
    start.active = false;
    start.active = true;
    EXPECT_TRUE(start.stage->frameView()) << "the 3D view still has the frames";
    // Leaving and coming back did not take the frames from their view; this event does.
    start.say(RendererEvent::UNACTIVE_3D_RENDERING);
    EXPECT_FALSE(start.stage->frameView());
}

} // namespace
