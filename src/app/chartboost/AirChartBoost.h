#pragma once

#include "src/boilerplate/ExtensionProxy.h"
#include "src/shared/framework/StateEvent.h"

namespace bingo {

/// An ad for another game, as the extension tells it.
struct ChartBoostAdData {
    platform::Json source;

    std::string adId() const { return source["ad_id"].text(); }
    std::string appName() const { return source["name"].text(); }
    std::string messageText() const { return source["more_apps"]["featured_text"].text(); }
    std::string buttonText() const { return source["more_apps"]["button_text"].text(); }
    std::string appURL() const { return source["link"].text(); }
    std::string smallIconURL() const { return source["icons"]["sm"].text(); }
};

/// Carries nothing if there is no ad.
using AdReceivedEvent = EventOf<Event, "AdReceivedEvent.AD_RECEIVED", 0, std::optional<ChartBoostAdData>>;
using AdBatchReceivedEvent =
    EventOf<Event, "AdBatchReceivedEvent.AD_BATCH_RECEIVED", 0, std::vector<ChartBoostAdData>>;
using AdShownEvent = EventOf<Event, "AdShownEvent.AD_DATA_SHOWN", 0, platform::Json>;
/// Carries the extension's words.
using AdCallFailedEvent = EventOf<Event, "AdCallFailedEvent.AD_CALL_FAILED", 0, std::string>;

/// The cross-promotion extension. It answers later, on `events`.
class AirChartBoost final : public platform::Owner {
public:
    static constexpr const char* ID = "varno.chartboost.AirChartBoost";
    static bool isSupported(const platform::Device& device);

    /// Throws std::runtime_error if the device lacks the extension.
    explicit AirChartBoost(const platform::Device& device);

    void startSession(const std::string& appId, const std::string& signature) const;
    void getData(const std::string& location) const;
    void getBatchData(const std::string& location, int count) const;
    void showedAdData(const std::string& adId) const;

    platform::Dispatcher events;

private:
    void statusHandler(const platform::DeviceNotice& notice);

    const std::shared_ptr<ExtensionProxy> proxy_;
};

} // namespace bingo
