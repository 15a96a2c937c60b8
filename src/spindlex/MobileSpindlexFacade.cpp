/*
 * Builds the wheel's scene and rules for the selected room, and takes them down again at the end.
 * The room's rewards, collection items and spin bundle are gathered into an offer first, which
 * both the renderer and the manager are made from. After that, events drive them: new spin results
 * go to the manager, while camera, collection and rendering events go to the renderer.
 */
#include "src/spindlex/MobileSpindlexFacade.h"

#include "platform/core/Beans.h"
#include "src/shared/event/app/RequestEvents.h"
#include "src/spindlex/events/SpindlexEvents.h"

namespace bingo {

void MobileSpindlexFacade::postConstruct() {
    logger().debug("MobileSpindlexFacade > postConstruct();");
    logger().debug("MobileSpindlexFacade > create();");
    platform::Container& layer = *skeleton->spindlexContainer;
    logger().debug("SpindlexFacade > init();");
    const SpindlexManager::Offer offer = createRewardsList();
    logger().debug("SpindlexFacade > createWorldRenderer");
    world_ = make<SpindlexWorldRenderer>(layer, *assets, offer.rewardsList, offer.collectionItemsList);
    logger().debug("SpindlexFacade > initSpindlexManager");
    beans().add(manager_ = make<SpindlexManager>(world_, layer, offer));
    // The listener for new values is only added below, so the results that the model already holds
    // are handed over here.
    updateSpinResults();

    on(SpindlexEvent::SPIN_VALUES_UPDATED, [this] {
        logger().debug("MobileSpindlexFacade > spinValuesUpdated();");
        updateSpinResults();
    });
    on(SpindlexViewEvent::UPDATE_COLLECTIONS, [this] { world_->collections->generateTexture(); });
    on(SpindlexViewEvent::CHANGE_CAMERA_TO_LARGE,
       [this] { world_->updateCamera(SpindlexWorldRenderer::SIDE); });
    on(SpindlexPurchaseErrorEvent::TRY_WITH_CASH, [this] { dispatch(AppEvent::OPEN_HARD_CURRENCY_CASH); });
    on(SpindlexPurchaseErrorEvent::TRY_WITH_COINS, [this] { dispatch(AppEvent::OPEN_HARD_CURRENCY_COINS); });
    for (const auto& type : {RendererEvent::ACTIVE_3D_RENDERING, RendererEvent::RESUME_RENDERING})
        on(type, [this] { world_->startRendering(); });
    on(RendererEvent::PAUSE_RENDERING, [this] { world_->stopRendering(); });
}

void MobileSpindlexFacade::preDestroy() {
    world_->stopRendering();
    // The manager was added to the beans by hand, so it has to be taken out by hand, before the
    // last pointers to it and the scene are let go.
    beans().remove(*manager_);
    manager_ = nullptr;
    world_ = nullptr;
    skeleton->spindlexContainer->removeAll();
}

SpindlexManager::Offer MobileSpindlexFacade::createRewardsList() {
    logger().debug("SpindlexFacade > createRewardsList();");
    const RoomVO& room = *rooms->currentSelectedRoom();
    SpindlexManager::Offer offer{.goodBundleVO = goods->getSpindlexSpinAgain(room.id)};
    // The order is kept, and it counts: if a band occurs twice, getVOFromWheelValue takes the
    // later entry that has a reward.
    for (const auto& [band, id] : room.spindlexRewardIds)
        offer.rewardsList.push_back({band, rewards->getRewardById(id)});
    if (const auto suites = collections->getCollectionItemByRoomId(room.id))
        offer.collectionItemsList = suites->spindlex;
    logger().debug("SpindlexFacade > createRewardsList end");
    return offer;
}

} // namespace bingo
