#pragma once

#include "platform/core/Beans.h"
#include "platform/device/Device.h"
#include "src/payment/Sale.h"

namespace bingo {

class API;

struct TolvaneStore {
    static constexpr std::string_view GPLAY = "gplay", IOS = "ios", AMAZON = "amazon", FACEBOOK = "facebook";
};

/// Who buys, and where.
struct TolvaneConfig {
    std::string userId, appId;
    /// The servers of sales and nonces, and the one that validates.
    API *qentApi = nullptr, *gameApi = nullptr;
    /// Without any, all sales are loaded.
    std::vector<std::string> scopes;
    /// Only a canvas needs it, and finds it out if it is empty.
    std::string appNamespace;
};
using TolvaneConfigPtr = std::shared_ptr<TolvaneConfig>;

/// All that a client says to the store library, and hears of it. A start-up ends with INIT_COMPLETE or
/// INIT_FAIL, and a buy with one result.
struct TolvaneEvent {
    template <class T> using With = platform::EventType<platform::DataEvent<T>>;

    static constexpr With<TolvaneConfigPtr> INIT{"TolvaneEvent_init"};
    /// The first has no prices yet; the failure has no list if none was loaded.
    static constexpr With<SaleListPtr> LOAD_APPLICATION_SALES_COMPLETE{
        "TolvanelEvent_loadApplicationSalesComplete"},
        INIT_COMPLETE{"TolvaneEvent_initComplete"}, INIT_FAIL{"TolvaneEvent_initFail"};

    static constexpr With<SaleItemPtr> BUY{"TolvaneEvent_buy"};
    /// The servers have credited it. It carries the store's name for the transaction.
    static constexpr With<std::string> BUY_SUCCESS{"TolvaneEvent_buySuccess"};
    static constexpr platform::EventType<platform::Event> BUY_INITIATED{"TolvaneEvent_buyInitiated"},
        BUY_CANCEL{"TolvaneEvent_buyCancel"}, BUY_FAIL{"TolvaneEvent_buyFail"},
        BUY_FAIL_NO_RECEIPT{"TolvaneEvent_buyFailNoReceipt"};
    /// It is paid, and the servers haven't credited it: either they are asked again until they answer, or
    /// that is over, and only the support can help.
    static constexpr platform::EventType<platform::Event> BUY_PENDING{"TolvaneEvent_buyPending"},
        BUY_UNCREDITED{"TolvaneEvent_buyUncredited"};
    /// An earlier purchase was taken up again, so the balances may have changed.
    static constexpr platform::EventType<platform::Event> RECOVERED{"TolvaneEvent_recovered"};

    /// The player leaves. A buy that waits for its nonce still shows no sheet to the next one.
    static constexpr platform::EventType<platform::Event> LOG_OUT{"TolvaneEvent_logOut"};
};

/// The store library: it loads the sales, has the platform's store price them, runs purchases, and finishes
/// those that an earlier run left open. It knows nothing of bingo.
struct Tolvane {
    /// Its beans for a store. Where the device can't serve that one, they show the sales and sell nothing.
    static std::vector<platform::BeanEntry> forStore(std::string_view label, const platform::Device& device);
};

} // namespace bingo
