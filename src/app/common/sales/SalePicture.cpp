/*
 * Finds the picture of a sale among its mediums and registers it in two places: with the sales
 * model, where salePicture() looks it up by its sale, and with the files, under its hash.
 */
#include "src/app/common/sales/SalePicture.h"

#include "src/app/common/assets/FileInfoModel.h"
#include "src/shared/app/MobileAppConfigModel.h"

namespace bingo {

std::optional<std::string> registerSalePicture(const platform::Beans& beans, const SalePtr& sale,
                                               std::string_view baseName) {
    const std::string& store = beans.find<MobileAppConfigModel>()->storeId;
    // For a store id "abc" and the name "banner", "abc-banner" is tried first, then plain
    // "banner".
    const SaleMedium* medium = sale->getMediumByName(store + "-" + std::string(baseName));
    if (!medium) medium = sale->getMediumByName(baseName);
    if (!medium) return {};

    beans.find<SaleModel>()->registerMediums({*medium}, sale);
    auto& files = *beans.find<FileInfoModel>();
    files.addMedium(medium->hash, medium->content, files.storeRelativePath);
    return medium->hash;
}

std::optional<std::string> salePicture(const SaleModel& sales, const SalePtr& sale) {
    const auto* mediums = sales.getMediumsBySale(sale);
    // Null and an empty list both mean that no picture was registered.
    if (!mediums || mediums->empty()) return {};
    return mediums->front().hash;
}

} // namespace bingo
