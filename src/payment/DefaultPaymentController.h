#pragma once

#include "src/payment/BasePaymentController.h"
#include "src/payment/Currency.h"

namespace bingo::tolvane_internal {

/// Where there is no store: the sales have their prices in dollars, and nothing can be bought.
class DefaultPaymentController final : public BasePaymentController {
public:
    explicit DefaultPaymentController(std::string_view storeLabel)
        : BasePaymentController(storeLabel, "varno.payment.DefaultPaymentController") {}

private:
    static constexpr std::string_view UNSUPPORTED = "[TOLVANE] Payments are not supported on this platform";

    void initSDK() override {
        logger.error(UNSUPPORTED);
        for (const SaleItemPtr& item : items()) {
            if (std::isfinite(item->price)) item->platformPrice = Currency::formatDollars(item->price, "$");
            markUnavailable(*item);
        }
        endSetUp(true);
    }
    void buy(const SaleItemPtr&) override {
        logger.error(UNSUPPORTED);
        tell(TolvaneInternalEvent::GOOD_PURCHASE_FAILED);
    }
};

} // namespace bingo::tolvane_internal
