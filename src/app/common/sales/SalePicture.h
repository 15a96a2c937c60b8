#pragma once

#include "platform/core/Beans.h"
#include "src/shared/app/Sales.h"

namespace bingo {

/// Makes a sale's picture an asset: the medium of this name that is meant for our store, else the one for all
/// stores. It answers the asset's id, or none if the sale has no such medium.
std::optional<std::string> registerSalePicture(const platform::Beans& beans, const SalePtr& sale,
                                               std::string_view baseName);

/// The id of the picture that was registered for a sale, if there is both.
std::optional<std::string> salePicture(const SaleModel& sales, const SalePtr& sale);

} // namespace bingo
