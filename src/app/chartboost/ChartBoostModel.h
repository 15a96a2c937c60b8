#pragma once

#include "platform/display/Texture.h"
#include "src/app/chartboost/AirChartBoost.h"
#include "src/shared/event/app/AppEvents.h"

namespace bingo {

/// An ad for another game, with its icon once that is loaded.
struct ChartBoostVO {
    ChartBoostAdData adData;
    std::optional<platform::Texture> texture = {};

    std::string id() const { return adData.appName(); }
    /// The name of the icon's file, without its ending.
    std::string assetHash() const;
};
using ChartBoostPtr = std::shared_ptr<ChartBoostVO>;

struct ChartBoostEvent {
    /// DATA_UPDATED answers, with a new ad in the model or without.
    static constexpr EventType<Event> GET_DATA{"ChartBoostEvent.GET_DATA"},
        DATA_UPDATED{"ChartBoostEvent.DATA_UPDATED"};
    static constexpr DataType<ChartBoostPtr> OPEN_AD{"ChartBoostEvent.OPEN_AD"};
};

/// The ad that the mailbox shows, if there is one. Ads are told apart by their game's name.
class ChartBoostModel final : public platform::Bean {
public:
    /// Whether this device can show any.
    bool chartBoostEnabled = false;
    platform::ObservableList<ChartBoostPtr> chartBoostAdList;

    ChartBoostPtr getCurrentAd() const { return chartBoostAdList.empty() ? nullptr : chartBoostAdList[0]; }
    ChartBoostPtr getAdDataByAppName(const std::string& name) const;
    void addChartBoostAdData(ChartBoostPtr ad);
    void removeChartBoostAdData(const ChartBoostVO& ad);
};

} // namespace bingo
