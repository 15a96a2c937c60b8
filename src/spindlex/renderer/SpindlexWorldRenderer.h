#pragma once

#include "src/spindlex/view/views3D/Boards.h"
#include "src/spindlex/view/views3D/Spindlex.h"

namespace bingo {

/// The wheel's 3D scene, seen whole from the side, or from near in two halves: the pointer, and the rewards.
class SpindlexWorldRenderer final : public platform::Owner {
public:
    enum Camera { SIDE, FACE };

    /// Its views stand on the layer, below whatever comes later.
    SpindlexWorldRenderer(platform::Container& displayRoot, const SpindlexAssets& assets,
                          const SpindlexRewards& rewardsList,
                          const std::vector<CollectionItemPtr>& collectionItemsList);

    void updateCamera(Camera camera);
    /// Takes the stage's frames, and gives them back.
    void startRendering();
    void stopRendering();

    std::shared_ptr<Collections> collections;
    std::shared_ptr<Spindlex> wheel;
    std::shared_ptr<ScoreScreen> scoreScreen;
    std::shared_ptr<Rewards> rewards;

private:
    platform::Stage& stage_;
    std::array<std::shared_ptr<platform::View>, 3> views_;
    std::shared_ptr<platform::DisplayObject> splitBar_;
    std::shared_ptr<LightsAnimation> lights_;
};

} // namespace bingo
