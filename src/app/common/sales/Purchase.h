#pragma once

#include "platform/core/Flow.h"
#include "src/shared/app/Sales.h"

namespace bingo {

/// Buys an item for real money, as the one step of a flow that ends with the answer for this very item.
/// Alerts, the busy icon and the new balances are not the buyer's business. A popup has a purchase() of its
/// own.
///
///     purchase(flow(), item, [this](bool isBought) { if (isBought) drop(); });
void purchase(platform::Flow& flow, const SaleItemPtr& item, std::function<void(bool isBought)> then = {});

} // namespace bingo
