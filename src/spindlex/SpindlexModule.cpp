/*
 * Loads the wheel in stages, each set off by an event that ends the one before. The first spin is
 * asked for at the start; its answer leads to the file bundle, the bundle to the assets, and the
 * assets to the sounds and the facade that builds the wheel. A failed request, bundle or asset
 * ends in fail, which announces that the module couldn't start. Beans go through add, which
 * records them in parts_ for removal at the end.
 */
#include "src/spindlex/SpindlexModule.h"

#include "platform/core/Beans.h"
#include "src/app/common/assets/AssetEnum.h"
#include "src/shared/app/controller/spindlex/SpindlexCtrl.h"
#include "src/shared/event/app/ModuleEvent.h"
#include "src/shared/event/app/RequestEvents.h"
#include "src/shared/event/rest/InputEvents.h"
#include "src/shared/event/rest/OutputEvents.h"
#include "src/shared/event/rest/RestServiceErrorEvent.h"
#include "src/spindlex/MobileSpindlexFacade.h"
#include "src/spindlex/events/SpindlexEvents.h"
#include "src/spindlex/sounds/MobileSpindlexSoundsController.h"

namespace bingo {

namespace {
const std::string BUNDLE = "com.varno.bingo.spindlex::SpindlexModule";

/// The sounds come first, since the rules cue the crowd at once.
std::vector<std::shared_ptr<Bean>> SpindlexBeans() {
    return {make<MobileSpindlexSoundsController>(), make<MobileSpindlexFacade>()};
}
} // namespace

void SpindlexModule::postConstruct() {
    // The facade injects the assets and the model, so both are added well before it.
    add(assets_ = make<SpindlexAssets>(rooms->currentSelectedRoom()->id));
    add(make<SpindlexModel>());
    add(make<SpindlexCtrl>());
    flow()
        .dispatch(UserGetDataEvent::SPINDLEX_SPIN, mainUser->userVO)
        .waitFor(UserSpindlexSpinResponseEvent::TYPE, &SpindlexModule::init)
        .orElse(RestErrorFor(UserSpindlexSpinEvent::TYPE), &SpindlexModule::fail)
        .start();
}

void SpindlexModule::preDestroy() {
    // The last one added goes first, so the facade is taken down while the assets and the model
    // that it uses are still there.
    for (; !parts_.empty(); parts_.pop_back()) beans().remove(*parts_.back());
    assets_ = nullptr;
}

void SpindlexModule::init() {
    logger().debug("Spindlex Module > init(); ");
    using Bundle = FileBundleToLoadEvent;
    // Until the atlas is there, whatever loads moves the curtain.
    on(Bundle::PROGRESS, [this](const Bundle& any) {
        // Once the atlas is loaded progress_ is 0.25, and the progress of other bundles no longer
        // moves the bar.
        if (progress_ == 0) report(any.progressPercent / 4);
    });
    on(Bundle::COMPLETE, [this](const Bundle& bundle) {
        // Other bundles report through the same event, so the id tells which one is meant.
        if (bundle.id == BUNDLE) onFileBundleLoaded();
    });
    on(Bundle::FAILED, [this](const Bundle& bundle) {
        if (bundle.id == BUNDLE) fail();
    });
    on(SpindlexAssetsEvent::PROGRESS, [this](const DataEvent<double>& share) { report(share.data); });
    on(SpindlexAssetsEvent::COMPLETE, &SpindlexModule::spindlexAssetsLoadComplete);
    on(SpindlexAssetsEvent::FAILED, [this](const DataEvent<std::string>& file) {
        dispatch(MobileErrorEvent::ASSET_CORRUPT_ERROR, file.data);
        fail();
    });

    keep(textureManager->use(AssetEnum::TEXTURE_SPINDLEX));
    dispatch(AppEvent::DATA_LOADING_PROGRESS, 0.5);
    dispatch(Bundle::LOAD, BUNDLE, std::vector<std::string>{AssetEnum::TEXTURE_SPINDLEX});
}

void SpindlexModule::onFileBundleLoaded() {
    logger().debug("Spindlex Module > onFileBundleLoaded(); ");
    progress_ = 0.25;
    // The atlas is handed over before loadAssets is called.
    assets_->textureAtlas = textureManager->getTextureAtlas(AssetEnum::TEXTURE_SPINDLEX);
    assets_->loadAssets();
}

void SpindlexModule::spindlexAssetsLoadComplete() {
    logger().debug("Spindlex Module > spindlexAssetsLoadComplete(); ");
    progress_ = 0.75;
    for (auto& bean : SpindlexBeans()) add(std::move(bean));
    logger().debug("Spindlex Module > Beans added");
    report(0.25);
    dispatch(ModuleEvent::SPINDLEX_MODULE_INITIALIZED);
}

void SpindlexModule::fail() { dispatch(InitFailedEvent(ModuleEvent::INIT_SPINDLEX_MODULE)); }

void SpindlexModule::report(double share) {
    // This loading fills the upper half of the bar. With progress_ at 0.25, a share of 0.2 gives
    // 0.5 + 0.45 / 2 = 0.725; the last step, 0.75 and 0.25, gives 1.
    dispatch(AppEvent::ASSET_LOADING_PROGRESS, 0.5 + (progress_ + share) / 2);
}

void SpindlexModule::add(std::shared_ptr<Bean> bean) { beans().add(parts_.emplace_back(std::move(bean))); }

} // namespace bingo
