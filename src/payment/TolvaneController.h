#pragma once

#include "src/payment/TolvaneInternalEvent.h"

namespace bingo::tolvane_internal {

/// Runs the library's start-up, and makes one result of each buy.
class TolvaneController final : public platform::Bean {
public:
    void postConstruct() override;

private:
    void init(const DataEvent<TolvaneConfigPtr>& request);
    void onSalesLoaded(const DataEvent<SaleListPtr>& loaded);
    void onStarted(const DataEvent<SaleListPtr>& priced);
    void onNotStarted(const SaleListPtr& sales);
    void buy(const DataEvent<SaleItemPtr>& request);
    void endBuy(const Event& result);

    bool isBuying_ = false, hasBuyerLeft_ = false;
};

} // namespace bingo::tolvane_internal
