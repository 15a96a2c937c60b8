#pragma once

#include "src/payment/BasePaymentController.h"
#include "src/payment/StoreExtension.h"

namespace bingo::tolvane_internal {

/// Apple's store, as far as it is needed. A product has "id", "title", "description", "price" and "locale"; a
/// transaction has "id", "productId", "receipt" and "error".
class AppleStore final : public StoreExtension {
public:
    static constexpr const char* ID = "store.apple";
    /// With "products" and the "invalid" identifiers; the failure has an "error" instead of products.
    static constexpr StoreNoticeType DETAILS{"DETAILS"}, NO_DETAILS{"NO_DETAILS"};
    /// With the transaction.
    static constexpr StoreNoticeType PURCHASED{"PURCHASED"}, CANCELLED{"CANCELLED"}, FAILED{"FAILED"};
    /// With a list of identifiers.
    static constexpr StoreNoticeType FINISHED{"FINISHED"};

    explicit AppleStore(std::shared_ptr<platform::DeviceService> service)
        : StoreExtension(std::move(service), "varno.payment.apple.AppleStore",
                         {DETAILS, NO_DETAILS, PURCHASED, CANCELLED, FAILED, FINISHED}) {}

    void requestDetails(const std::vector<std::string>& ids) { request("details", listOf(ids), NO_DETAILS); }
    void purchase(const std::string& productId) { request("purchase", {productId}, FAILED); }
    /// All that it hasn't been told to finish, in this run or an earlier one.
    Json::List pendingTransactions() { return call("pending").value_or(Json()).items(); }
    bool finish(const std::string& transactionId) { return call("finish", {transactionId}).has_value(); }
};

/// Sells through Apple's store, without nonces. After each purchase and at each start-up, all unfinished
/// transactions go to the servers, and are finished once those have accepted them.
class IosPaymentController final : public BasePaymentController {
public:
    IosPaymentController();
    void postConstruct() override;

private:
    void initSDK() override;
    void onDetails(const StoreNotice& answer);
    void consumePreviousPurchases() override;
    void buy(const SaleItemPtr& item) override;
    void awaitPurchase(const SaleItemPtr& item);
    /// The transaction that was just bought, if any, is the only one whose outcome is told.
    void processPending(const Json& bought = {}, const std::string& saleLabel = {});
    void process(const Json& transaction, bool isBought, const std::string& saleLabel);

    platform::Inject<AppleStore> store{this};
};

} // namespace bingo::tolvane_internal
