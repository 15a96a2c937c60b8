/*
 * Keeps the ads in a list where no two entries share an app name. Adding and removing both look
 * the name up first, and log an error when it is already there or not there.
 */
#include "src/app/chartboost/ChartBoostModel.h"

#include "src/shared/logging/CustomLogger.h"

#include <algorithm>

namespace bingo {

namespace {
const platform::Logger logger(logCategory(typeid(ChartBoostModel), __FILE__));
}

// An address ending in "/ab12.png" gives "ab12". Without a slash, npos + 1 wraps to 0 and the
// whole address counts as the file.
std::string ChartBoostVO::assetHash() const {
    const std::string address = adData.smallIconURL(), file = address.substr(address.rfind('/') + 1);
    return file.substr(0, file.rfind('.'));
}

ChartBoostPtr ChartBoostModel::getAdDataByAppName(const std::string& name) const {
    const auto found = std::ranges::find(chartBoostAdList, name, &ChartBoostVO::id);
    return found == chartBoostAdList.end() ? nullptr : *found;
}

void ChartBoostModel::addChartBoostAdData(ChartBoostPtr ad) {
    if (getAdDataByAppName(ad->id()))
        return logger.error("ChartBoostModel.addChartBoostAdData : list already registered.");
    chartBoostAdList.add(std::move(ad));
}

void ChartBoostModel::removeChartBoostAdData(const ChartBoostVO& ad) {
    // What is removed is the stored entry of that name, which needn't be the object passed in.
    if (!chartBoostAdList.remove(getAdDataByAppName(ad.id())))
        logger.error("ChartBoostModel.removeChartBoostAdData : list was not registered.");
}

} // namespace bingo
