#pragma once

#include "src/app/common/modulekit/BaseMediator.h"
#include "src/app/common/views/Skeleton.h"

namespace bingo {

/// Dims the room while a round's results are shown. The veil takes the touches that are meant for the room.
class OverlayMediator final : public BaseMediator {
public:
    void postConstruct() override;
    void preDestroy() override { overlayView_->removeFromParent(); }

private:
    void show();
    void hide();

    Inject<Skeleton> skeleton{this};
    std::shared_ptr<platform::Quad> overlayView_;
    platform::Timeline fade_{this};
};

} // namespace bingo
