#pragma once

#include "src/payment/StoreExtension.h"

namespace bingo::tolvane_internal {

struct MobileStoreEvent {
    static constexpr StoreNoticeType PURCHASE_SUPPORTED{"PURCHASE_SUPPORTED"},
        PURCHASE_UNSUPPORTED{"PURCHASE_UNSUPPORTED"}, DETAILS_OBTAINED{"DETAILS_OBTAINED"},
        DETAILS_NOT_OBTAINED{"DETAILS_NOT_OBTAINED"},
        PURCHASE_ITEM_ALREADY_OWNED{"PURCHASE_ITEM_ALREADY_OWNED"}, PURCHASE_ERROR{"PURCHASE_ERROR"},
        PURCHASE_COMPLETE{"PURCHASE_COMPLETE"}, PURCHASE_CANCELED{"PURCHASE_CANCELED"},
        PENDING_TRANSACTIONS_OBTAINED{"PENDING_TRANSACTIONS_OBTAINED"},
        PENDING_TRANSACTIONS_NOT_OBTAINED{"PENDING_TRANSACTIONS_NOT_OBTAINED"},
        CONSUMPTION_SUCCESS{"CONSUMPTION_SUCCESS"}, CONSUMPTION_FAILURE{"CONSUMPTION_FAILURE"}, LOG{"LOG"};
};

/// Google Play's billing, by the game's own extension. Each request is answered by a MobileStoreEvent.
class MobileStore final : public StoreExtension {
public:
    static constexpr const char* ID = "com.varno.client.loot";
    static bool isSupported(const platform::Device& device);

    explicit MobileStore(const platform::Device& device);

    void requestSupportStatus();
    void requestProductsInfo(const std::vector<std::string>& productIds);
    void requestPurchase(const std::string& productId, const std::string& developerPayload = {});
    void requestPendingTransactions();
    void requestConsumption(Json::List purchases);
    /// Every request fails from now on.
    void dispose() { context.reset(); }

private:
    void onNotice(const platform::DeviceNotice& notice) override;
};

} // namespace bingo::tolvane_internal
