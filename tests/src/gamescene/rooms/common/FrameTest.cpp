/*
 * Checks the layers around a room's cards on a wide phone: the background, the veil that dims the
 * room, and the greeting popup. Each test adds the mediators or skins it needs to the game's
 * beans, dispatches events as the game would, and looks for the result on the stage after some
 * time. Removing a bean stands for leaving the room, and whatever it had put on the stage must go
 * with it.
 */
#include "gallery/Game.h"
#include "platform/app/Application.h"
#include "src/app/common/events/SoundEvent.h"
#include "src/app/popup/framework/PopupMediator.h"
#include "src/gamescene/events/GameSceneEvents.h"
#include "src/gamescene/overlay/OverlayMediator.h"
#include "src/gamescene/rooms/common/background/GameSceneBackground.h"
#include "src/gamescene/rooms/common/enterroompopup/EnterRoomPopup.h"
#include "src/shared/event/app/RoundEvents.h"

#include <gtest/gtest.h>

using namespace bingo;
using namespace platform;

namespace {

/// What lies under and over a room, on a phone that is wider than the canvas.
struct Frame : testing::Test {
    Application application{{.height = 720, .dpi = 320, .offscreen = true}};
    Stage& stage = application.stage();
    // Declared after the application because the room is built on its stage.
    gallery::Game& game = gallery::Game::inRoom(stage, "sollavy");

    const DisplayObject* after(double seconds, std::string_view name) {
        Loop::current().run(seconds);
        return stage.find(name);
    }
};

TEST_F(Frame, BackgroundFillsTheScreensWidthInProportion) {
    const auto skin = make<GameSceneBackgroundSkin>();
    game.beans.find<Skeleton>()->gameSceneContainer->add(skin->view);
    game.beans.addAll({skin, make<GameSceneBackgroundMediator>()});
    const Rect place = skin->view->bounds();
    EXPECT_NEAR(place.x, 0, 0.5);
    EXPECT_NEAR(place.width, 1280, 0.5);
    // At a width of 1280 the picture is 960 high, so on a screen of 720 it starts at -120 and
    // loses as much at the bottom.
    EXPECT_NEAR(place.y, (720 - 960) / 2, 0.5);
}

TEST_F(Frame, VeilTakesTouchesUntilItHasFadedOrTheRoomGoes) {
    const auto mediator = make<OverlayMediator>();
    game.beans.add(mediator);
    // Hiding a veil that was never shown must not upset the showing that follows.
    game.say(OverlayPluginEvent::HIDE_OVERLAY);
    game.say(OverlayPluginEvent::SHOW_OVERLAY);
    const DisplayObject* veil = after(1, "OverlayView");
    // A point in the corner shows that the veil reaches the edges of the screen.
    EXPECT_EQ(stage.hit({5, 715}), veil);
    EXPECT_DOUBLE_EQ(veil->alpha(), 0.7);
    game.say(OverlayPluginEvent::HIDE_OVERLAY);
    EXPECT_FALSE(after(0.4, "OverlayView"));
    game.say(OverlayPluginEvent::SHOW_OVERLAY);
    game.beans.remove(*mediator);
    // With the mediator gone the veil goes at once, without the fade.
    EXPECT_FALSE(after(0, "OverlayView"));
}

TEST_F(Frame, GreetingGoesWhenAFingerComesDownOnEitherButtonOrWithTheRoom) {
    const auto skin = make<BaseEnterRoomPopupSkin>();
    game.open(popupPlugin);
    game.beans.addAll({skin, make<EnterRoomPopupMediator>()});
    int clicks = 0;
    skin->on(game.beans.events(), SoundEvent::BUTTON_CLICK_SOUND, [&] { ++clicks; });
    for (const char* name : {"popup_btn", "closeBtn"}) {
        game.beans.events().dispatch(EnterRoomEvent());
        const Point button = after(1, name)->bounds().center();
        application.touches().down(1, button);
        // The finger is still down here, so the popup closes on the press and not on the release.
        EXPECT_FALSE(after(1, "popupOverlay")) << name;
        application.touches().up(1, button);
    }
    EXPECT_EQ(clicks, 2);
    game.beans.events().dispatch(EnterRoomEvent());
    ASSERT_TRUE(after(1, "popupOverlay"));
    // This time the greeting is open when its skin is removed.
    game.beans.remove(*skin);
    EXPECT_FALSE(after(1, "popupOverlay"));
}

} // namespace
