/*
 * Fetches one ad at a time, loads its icon and tells the rest of the game when there is something
 * new to show. After startup it opens the extension; a request then leads through onAdReceived()
 * to a bundle load for the icon, and the end of that load to DATA_UPDATED. The ways out without an
 * ad or after a failure dispatch DATA_UPDATED too, so a listener needs just that one event.
 */
#include "src/app/chartboost/ChartBoostController.h"

#include "src/app/chartboost/ChartBoostModel.h"
#include "src/app/common/assets/FileInfoModel.h"
#include "src/app/common/assets/ITextureAssetManager.h"
#include "src/shared/Build.h"
#include "src/shared/app/MobileAppConfigModel.h"
#include "src/shared/event/app/AppEvents.h"

namespace bingo {

namespace {

/// The partner names its files, so they are kept apart from the game's own.
std::string iconOf(const ChartBoostVO& ad) { return "chartboost/" + ad.assetHash(); }

class ChartBoostController final : public BaseController {
public:
    void postConstruct() override {
        on(StartupEvent::COMPLETE, &ChartBoostController::startSession);
        on(ChartBoostEvent::GET_DATA, &ChartBoostController::getData);
        on(ChartBoostEvent::OPEN_AD, &ChartBoostController::openAd);
        // Success and failure share a handler, because both end the wait for the icon.
        for (const auto& end : {FileBundleToLoadEvent::COMPLETE, FileBundleToLoadEvent::FAILED})
            on(end, &ChartBoostController::onChartBoostIconLoaded);
    }

private:
    void startSession() try {
        // Off until the session has started. If the extension is lacking, its constructor throws,
        // the flag stays false and the game goes on.
        model->chartBoostEnabled = false;
        extension_ = make<AirChartBoost>(*device);
        on(extension_->events, AdReceivedEvent::TYPE, &ChartBoostController::onAdReceived);
        on(extension_->events, AdShownEvent::TYPE,
           [this](const AdShownEvent& shown) { logger().debug("{0}", shown.data.print()); });
        on(extension_->events, AdCallFailedEvent::TYPE,
           [this](const AdCallFailedEvent& failure) { onAdCallFailed(failure.data); });
        extension_->startSession(config->chartboostAppId, config->chartboostAppSignature);
        model->chartBoostEnabled = true;
    } catch (const std::runtime_error& missing) {
        logger().warn("Going on without {0}: {1}", AirChartBoost::ID, missing.what());
    }

    void getData() try {
        logger().debug("ChartBoostController.getData()");
        extension_->getData("Default");
    } catch (const std::runtime_error& problem) {
        // An exception is handled like a failure that the extension reports later, so the listener
        // gets its answer in both cases.
        onAdCallFailed(problem.what());
    }

    void onAdReceived(const AdReceivedEvent& received) {
        if (!received.data) {
            logger().debug("ChartBoostController.onAdReceived() : No ad received");
            return dispatch(ChartBoostEvent::DATA_UPDATED);
        }
        // The old ad goes before the new one is added. The local pointer keeps it alive while
        // clearAd() takes it out of the model.
        if (const ChartBoostPtr last = model->getCurrentAd()) clearAd(*last);
        const auto ad = std::make_shared<ChartBoostVO>(*received.data);
        model->addChartBoostAdData(ad);
        logger().debug("ChartBoostController.onAdReceived : {0}", ad->id());
        // The file's address is registered under its icon name first, as the load that follows
        // asks for it by that name alone.
        files->addTextureFromURL(iconOf(*ad), ad->adData.smallIconURL());
        dispatch(FileBundleToLoadEvent::LOAD, std::string(AssetEnum::CHARTBOOST), std::vector{iconOf(*ad)});
    }

    /// An ad whose icon can't be had is shown without it.
    void onChartBoostIconLoaded(const FileBundleToLoadEvent& bundle) {
        // Other bundles end with the same events and are ignored.
        if (bundle.id != std::string(AssetEnum::CHARTBOOST)) return;
        if (bundle.is(FileBundleToLoadEvent::COMPLETE)) {
            logger().debug("ChartBoostController.onChartBoostIconLoaded : icon loaded");
            for (const ChartBoostPtr& ad : model->chartBoostAdList)
                ad->texture = textureManager->getTexture(iconOf(*ad));
        }
        dispatch(ChartBoostEvent::DATA_UPDATED);
    }

    void onAdCallFailed(const std::string& error) {
        logger().error("ChartBoostController.onAdCallFailed : {0}", error);
        dispatch(ChartBoostEvent::DATA_UPDATED);
    }

    // The event's pointer still holds the ad after clearAd(), so its id can be read for the
    // report.
    void openAd(const DataEvent<ChartBoostPtr>& chosen) {
        const ChartBoostVO& ad = *chosen.data;
        device->openLink(ad.adData.appURL());
        logger().debug("ChartBoostController.showedAdData : {0}", ad.id());
        clearAd(ad);
        extension_->showedAdData(ad.adData.adId());
    }

    // Frees the texture, then forgets the file, then the ad. Both icon steps use the name made
    // from the ad's hash, the same as when it was loaded.
    void clearAd(const ChartBoostVO& ad) {
        logger().debug("ChartBoostController.clearAd : {0}", ad.assetHash());
        textureManager->disposeTexture(iconOf(ad));
        files->removeAsset(iconOf(ad));
        model->removeChartBoostAdData(ad);
    }

    Inject<ChartBoostModel> model{this};
    Inject<MobileAppConfigModel> config{this};
    Inject<ITextureAssetManager> textureManager{this};
    Inject<FileInfoModel> files{this};
    Inject<platform::Device> device{this};

    std::shared_ptr<AirChartBoost> extension_;
};

} // namespace

// The model is in the list on every platform, so code that needs it finds it. The controller joins
// only on Android with the extension supported; elsewhere nothing here sets the model's flag or
// fills its list.
BeanList chartBoostBeans(const platform::Beans& beans) {
    const bool canShowAds = Build::PLATFORM == PlatformEnum::ANDROID
                            && AirChartBoost::isSupported(*beans.find<platform::Device>());
    return canShowAds ? beansOf<ChartBoostModel, ChartBoostController>(beans)
                      : beansOf<ChartBoostModel>(beans);
}

} // namespace bingo
