/*
 * Wraps the ad extension: calls go out through the proxy, and the answers come back as device
 * notices, which statusHandler() turns into typed events on the public dispatcher. A caller
 * therefore has to listen there before it asks.
 */
#include "src/app/chartboost/AirChartBoost.h"

namespace bingo {

using platform::Json;

bool AirChartBoost::isSupported(const platform::Device& device) { return ExtensionProxy::isMobile(device); }

AirChartBoost::AirChartBoost(const platform::Device& device)
    : proxy_(platform::make<ExtensionProxy>(device, ID)) {
    on(proxy_->context->events, platform::DeviceNotice::TYPE, &AirChartBoost::statusHandler);
}

void AirChartBoost::startSession(const std::string& appId, const std::string& signature) const {
    proxy_->call("startSession", {appId, signature});
}

void AirChartBoost::getData(const std::string& location) const { proxy_->call("getData", {location}); }

void AirChartBoost::getBatchData(const std::string& location, int count) const {
    proxy_->call("getBatchData", {location, count});
}

void AirChartBoost::showedAdData(const std::string& adId) const {
    proxy_->logger.debug("showedAdData ( {0} )", adId);
    proxy_->context->attempt("showedAdData", {adId});
}

// A notice with a code other than the four below is logged and dropped.
void AirChartBoost::statusHandler(const platform::DeviceNotice& notice) {
    proxy_->logger.debug("statusHandler : {0} , {1}", notice.code, notice.text);
    const Json told = Json::parse(notice.text);
    if (notice.code == "AD_RECEIVED") {
        // Stays empty unless the status is the text 200. The event goes out either way, so whoever
        // asked learns that there is no ad.
        std::optional<ChartBoostAdData> ad;
        if (told["status"].text() == "200")
            ad = {told};
        else
            proxy_->logger.debug("AdReceived with message {0} and status {1}", told["message"].text(),
                                 told["status"].text());
        events.dispatch(AdReceivedEvent(ad));
    } else if (notice.code == "AD_BATCH_RECEIVED") {
        std::vector<ChartBoostAdData> batch;
        // There is no status check here; an empty list gives an event with an empty batch.
        for (const Json& ad : told.items()) batch.push_back({ad});
        events.dispatch(AdBatchReceivedEvent(batch));
    } else if (notice.code == "AD_DATA_SHOWN") {
        events.dispatch(AdShownEvent(told));
    } else if (notice.code == "AD_CALL_FAILED") {
        // Passes on the text as it came, not the parsed form.
        events.dispatch(AdCallFailedEvent(notice.text));
    }
}

} // namespace bingo
