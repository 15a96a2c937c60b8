#pragma once

#include "src/payment/BasePaymentController.h"
#include "src/payment/StoreExtension.h"

namespace bingo::tolvane_internal {

/// Amazon's store, as far as it is needed.
class AmazonStore final : public StoreExtension {
public:
    static constexpr const char* ID = "store.amazon";
    /// With "items", each "sku", "price", "title" and "description", and the SKUs "unavailable" and
    /// "revoked".
    static constexpr StoreNoticeType ITEMS{"ITEMS"}, NO_ITEMS{"NO_ITEMS"};
    /// With "receipts", each "sku", "itemType" and "purchaseToken"; with "sandbox"; with the "sku".
    static constexpr StoreNoticeType PURCHASED{"PURCHASED"}, ALREADY_ENTITLED{"ALREADY_ENTITLED"},
        FAILED{"FAILED"}, INVALID_SKU{"INVALID_SKU"};
    /// With a "line" of its own log.
    static constexpr StoreNoticeType LOG{"LOG"};

    explicit AmazonStore(std::shared_ptr<platform::DeviceService> service)
        : StoreExtension(std::move(service), "varno.payment.amazon.AmazonStore",
                         {ITEMS, NO_ITEMS, PURCHASED, ALREADY_ENTITLED, FAILED, INVALID_SKU, LOG}) {}

    /// At least one.
    void loadItemData(const std::vector<std::string>& skus) { request("items", listOf(skus), NO_ITEMS); }
    void purchase(const std::string& sku) { request("purchase", {sku}, FAILED); }
    /// Empty if it knows none.
    std::string currentUser() { return call("user").value_or(Json()).text(); }
};

/// The extension may be made only once.
struct AmazonPurchaseProvider {
    /// Nothing on a device without it.
    static std::shared_ptr<AmazonStore> get(const platform::Device& device);
};

struct AmazonTransaction {
    SaleItemPtr item;
    std::string nonce;
};

/// Sells through Amazon's store: nonce, purchase, validation. That store tells a cancelled purchase as a
/// failed one, and keeps nothing for a second try.
class AmazonPaymentController final : public BasePaymentController {
public:
    AmazonPaymentController();
    void postConstruct() override;

private:
    using Step = DataEvent<AmazonTransaction>;

    void initSDK() override;
    void onItemData(const StoreNotice& answer);
    void buy(const SaleItemPtr& item) override;
    void createUserNonce(const Step& step);
    void requestPurchase(const Step& step);
    void awaitPurchase(const AmazonTransaction& transaction);
    void validate(const AmazonTransaction& paid, const Json& receipt);

    platform::Inject<AmazonStore> store{this};
};

} // namespace bingo::tolvane_internal
