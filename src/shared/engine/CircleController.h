#pragma once

#include "src/shared/engine/CircleModel.h"
#include "src/shared/event/multiplayer/InputEvents.h"
#include "src/shared/framework/BaseController.h"

namespace bingo {

/// Keeps the drawn balls as the server calls them.
class CircleController final : public BaseController {
public:
    void postConstruct() override;

private:
    void onJoin(const JoinRoomConfirmEvent& join);
    void onBall(const BallEvent& ball);
    void onClean();
    void onShow();
    void onHide();

    Inject<CircleModel> model{this};
};

} // namespace bingo
