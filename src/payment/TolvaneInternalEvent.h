#pragma once

#include "src/payment/Tolvane.h"

/// What is meant for the store library alone.
namespace bingo::tolvane_internal {

using platform::DataEvent;
using platform::Event;
using platform::EventType;

/// Between the library's controller and a store's. The notices of a purchase are sent only for the buy that
/// is open: what is recovered of earlier ones is silent.
struct TolvaneInternalEvent {
    template <class T> using With = TolvaneEvent::With<T>;

    static constexpr With<TolvaneConfigPtr> UPDATE_CONFIG{"TolvaneInternalEvent_updateConfig"};
    static constexpr EventType<Event> LOAD_APPLICATION_SALES{"TolvaneInternalEvent_loadApplicationSales"},
        LOAD_APPLICATION_SALES_FAIL{"TolvaneInternalEvent_loadApplicationSalesFail"},
        INIT_PLATFORM_SDK{"TolvaneInternalEvent_initPlatformSdk"},
        CONSUME_PREVIOUS_PURCHASES{"TolvaneInternalEvent_consumePreviousPurchases"};
    static constexpr With<SaleListPtr> LOAD_APPLICATION_SALES_COMPLETE{
        "TolvaneInternalEvent_loadApplicationSalesComplete"},
        INIT_PLATFORM_SDK_COMPLETE{"TolvaneInternalEvent_initPlatformSdkComplete"},
        INIT_PLATFORM_SDK_FAIL{"TolvaneInternalEvent_initPlatformSdkFail"};

    static constexpr With<SaleItemPtr> BUY_ITEM{"TolvaneInternalEvent_buyItem"};
    /// With the store's name for the transaction, once there is one.
    using Notice = With<std::string>;
    static constexpr Notice NONCE_CREATION_COMPLETE{"TolvaneInternalEvent_nonceCreationComplete"},
        NONCE_CREATION_FAILED{"TolvaneInternalEvent_nonceCreationFailed"},
        GOOD_PURCHASE_COMPLETE{"TolvaneInternalEvent_goodPurchaseComplete"},
        GOOD_PURCHASE_FAILED{"TolvaneInternalEvent_goodPurchaseFailed"},
        GOOD_PURCHASE_FAILED_NO_RECEIPT{"TolvaneInternalEvent_goodPurchaseFailedNoReceipt"},
        GOOD_PURCHASE_CANCELLED{"TolvaneInternalEvent_goodPurchaseCancelled"},
        GOOD_PURCHASE_INITIATED{"TolvaneInternalEvent_goodPurchaseInitiated"},
        PURCHASE_VALIDATION_COMPLETE{"TolvaneInternalEvent_purchaseValidationComplete"},
        PURCHASE_VALIDATION_PENDING{"TolvaneInternalEvent_purchaseValidationPending"},
        PURCHASE_VALIDATION_FAILED{"TolvaneInternalEvent_purchaseValidationFailed"};
};

/// The steps of one purchase, with a store's own record of it.
template <class Transaction> struct PurchaseStepEvent {
    static constexpr TolvaneEvent::With<Transaction> CREATE_USER_NONCE{"createUserNonce"},
        REQUEST_PURCHASE{"requestPurchase"}, VALIDATE_TRANSACTION{"validateTransaction"};
};

} // namespace bingo::tolvane_internal
