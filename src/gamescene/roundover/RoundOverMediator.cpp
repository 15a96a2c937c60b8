/*
 * Shows a banner at the end of a round and takes it away when the player's result comes. The
 * mediator turns room events into show() and hide() on the skin. hide() only starts the closing
 * animation; when that ends, the skin takes itself off and bubbles ANIMATION_COMPLETE, which the
 * mediator passes on as the event that lets the end of the game go on.
 */
#include "src/gamescene/roundover/RoundOverMediator.h"

#include "src/gamescene/ScenePanel.h"
#include "src/gamescene/events/GameSceneEvents.h"
#include "src/shared/event/app/RoundEvents.h"
#include "src/shared/event/rest/InputEvents.h"

namespace bingo {

using namespace platform;

namespace {

struct RoundOverViewEvent {
    static constexpr EventType<Event> ANIMATION_COMPLETE{"ANIMATION_COMPLETE"};
};

class RoundOverSkin final : public ScenePanel {
public:
    RoundOverSkin()
        : ScenePanel({{0, 19.8, 81.25, 80.2}, {1664, 1096}}, {{0, 19.7, 77.34, 80.2}, {1584, 1232}}) {}

    void initialize() override {
        view->setName("roundOver");
        view->setTouchable(false);
        const auto banner = view->add<Image>(textureAtlas["round_over"]);
        banner->alignPivot(0.5, 0.5);
        banner->setPosition(design().x / 2, design().y / 2);
        // The scale at which the banner is as wide as the design: a picture 832 wide in a design
        // of 1664 rests at 2, and comes in from 3.4 or 2.8 by layout. The width must be read
        // before any scaling.
        const double rest = design().x / banner->width();

        timelineShow_.fromTo(banner, 0.2, {.scale = rest * byLayout(1.7, 1.4), .alpha = 1},
                             {.scale = rest, .alpha = 1}, linear);
        timelineShow_.then().to(banner, 0.1, {.scale = rest * byLayout(1.02, 1.03)});
        timelineShow_.then().to(banner, 0.1, {.scale = rest}, linear);

        timelineHide_.fromTo(banner, 0.2, {.scale = rest}, {.scale = rest * 1.03}, linear);
        // The panel has to stay up until the banner has faded, so it is taken off here and not in
        // hide().
        timelineHide_.then().to(banner, 0.2, {.scale = rest * 0.28, .alpha = 0}, linear).then([this] {
            takeOff();
            view->bubble(Event(RoundOverViewEvent::ANIMATION_COMPLETE));
        });
        // The panel starts out of sight until the first show().
        takeOff();
    }

    void show() override {
        ScenePanel::show();
        timelineShow_.play();
    }
    void hide() override {
        // Both timelines set the banner's scale, so the one that shows it must stop before the
        // other starts.
        timelineShow_.pause();
        timelineHide_.play();
    }
    void takeOff() { ScenePanel::hide(); }

private:
    Timeline timelineShow_{this}, timelineHide_{this};
};

class RoundOverMediator final : public SceneMediator {
public:
    void postConstruct() override {
        present(*skin);
        on(PlayRoundOverEvent::TYPE, [this] {
            skin->show();
            logger().debug("Play RoundOver anim");
        });
        on(UserResultResponseEvent::TYPE, [this] {
            skin->hide();
            logger().debug("Hide RoundOver anim");
        });
        on(*skin, RoundOverViewEvent::ANIMATION_COMPLETE,
           [this] { dispatch(EndGameSequenceEvent::ROUND_OVER_ANIMATION_COMPLETE); });
        // The room goes on also if no result came.
        on(HideRoundOverEvent::TYPE, [this] { skin->takeOff(); });
    }

private:
    Inject<RoundOverSkin> skin{this};
};

} // namespace

PanelBeans roundOverBeans() { return {make<RoundOverSkin>(), make<RoundOverMediator>()}; }

} // namespace bingo
