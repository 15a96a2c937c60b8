/*
 * Ties the ball drawer to the course of a round. postConstruct() presents the skin, hides it,
 * gives it the list of drawn balls and sets up the listeners. When the buying of cards closes, the
 * phase decides: in PLAY the drawer shows at once, in WAIT it shows with the first ball, and
 * otherwise it stays as it is.
 */
#include "src/gamescene/rooms/common/balldrawer/BallDrawerMediator.h"

#include "src/gamescene/events/GameSceneEvents.h"
#include "src/gamescene/rooms/common/balldrawer/BaseBallDrawerSkin.h"
#include "src/shared/engine/RoomInfoModel.h"
#include "src/shared/event/app/RoundEvents.h"
#include "src/shared/event/multiplayer/InputEvents.h"

namespace bingo {

namespace {

class BallDrawerMediator final : public SceneMediator {
public:
    void postConstruct() override {
        present(*skin);
        skin->hide();
        skin->setCircles(circleModel->circles);
        showAndHideOn(*skin, GameSceneEvent::SHOW_BALL_DRAWER, GameSceneEvent::HIDE_BALL_DRAWER);
        // The countdown needs its place, also after a round whose results never came.
        on(ShowBuycardEvent::TYPE, [this] { skin->hide(); });
        on(HideBuycardEvent::TYPE, &BallDrawerMediator::onCardsBought);
    }

private:
    void onCardsBought() {
        const auto phase = roomInfoModel->roomState.get();
        if (phase == RoomTagEnum::PLAY) skin->show();
        if (phase == RoomTagEnum::WAIT) on(BallEvent::TYPE, &BallDrawerMediator::onFirstBall);
    }

    void onFirstBall() {
        // One ball is enough. Still listening, later balls would show the drawer again after an
        // event had hidden it.
        off(BallEvent::TYPE, &BallDrawerMediator::onFirstBall);
        skin->show();
    }

    Inject<BaseBallDrawerSkin> skin{this};
    Inject<CircleModel> circleModel{this};
    Inject<RoomInfoModel> roomInfoModel{this};
};

} // namespace

PanelBeans ballDrawerBeans() { return {nullptr, make<BallDrawerMediator>()}; }

} // namespace bingo
