#pragma once

#include "src/app/common/views/Skeleton.h"
#include "src/shared/app/Rooms.h"
#include "src/spindlex/manager/SpindlexManager.h"

namespace bingo {

/// Builds the wheel of the selected room, its scene and its rules, and joins them to the rest of the game.
class MobileSpindlexFacade final : public BaseController {
public:
    void postConstruct() override;
    void preDestroy() override;

private:
    SpindlexManager::Offer createRewardsList();
    void updateSpinResults() { manager_->setSpinValues(spinModel->spinResults); }

    Inject<Skeleton> skeleton{this};
    Inject<SpindlexAssets> assets{this};
    Inject<SpindlexModel> spinModel{this};
    Inject<GoodBundlesModel> goods{this};
    Inject<RewardModel> rewards{this};
    Inject<RoomModel> rooms{this};
    Inject<CollectionModel> collections{this};
    std::shared_ptr<SpindlexWorldRenderer> world_;
    std::shared_ptr<SpindlexManager> manager_;
};

} // namespace bingo
