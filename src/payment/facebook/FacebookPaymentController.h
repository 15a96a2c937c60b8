#pragma once

#include "src/payment/BasePaymentController.h"
#include "src/payment/facebook/FacebookJSBridge.h"

namespace bingo::tolvane_internal {

/// Sells on a canvas, through the social network's pay dialog, in the player's own currency.
class FacebookPaymentController final : public BasePaymentController {
public:
    static constexpr int ERROR_USER_CANCELED = 1383010;
    static constexpr std::string_view STATUS_COMPLETED = "completed", STATUS_INITIATED = "initiated";

    FacebookPaymentController();

private:
    void initSDK() override;
    void onPlayer(const Json& player);
    /// The set-up fails with it.
    void ask(const std::function<std::shared_ptr<Call>()>& request, std::function<void(const Json&)> then);

    void buy(const SaleItemPtr& item) override;
    void onNotPaid(const HttpAnswer& fault);
    void onPayment(const Json& payment);
    void validate(const Json& payment, const std::string& id);

    platform::Inject<FacebookJSBridge> bridge{this};
};

} // namespace bingo::tolvane_internal
