#include "src/payment/gplay/MobileStore.h"

namespace bingo::tolvane_internal {

namespace {

using enum platform::Level;

/// Notices that carry nothing, or the extension's own words.
constexpr struct {
    StoreNoticeType type;
    platform::Level level;
    std::string_view line;
    bool carriesText = false;
} PLAIN[] = {
    {MobileStoreEvent::PURCHASE_SUPPORTED, Warn, "Purchase is supported on this platform"},
    {MobileStoreEvent::PURCHASE_UNSUPPORTED, Warn, "Purchase is not supported on this platform"},
    {MobileStoreEvent::DETAILS_NOT_OBTAINED, Debug, "", true},
    {MobileStoreEvent::PURCHASE_CANCELED, Warn, "Purchase canceled"},
    {MobileStoreEvent::PURCHASE_ERROR, Warn, "Purchase error: {0}", true},
    {MobileStoreEvent::PURCHASE_ITEM_ALREADY_OWNED, Warn, "Item already owned"},
    {MobileStoreEvent::PENDING_TRANSACTIONS_NOT_OBTAINED, Warn, "Pending transactions not retrieved"},
    {MobileStoreEvent::CONSUMPTION_SUCCESS, Debug, "Items consumed"},
    {MobileStoreEvent::CONSUMPTION_FAILURE, Warn, "Items not consumed: {0}"},
    {MobileStoreEvent::LOG, Debug, "{0}", true},
};

/// Notices that carry JSON, and what they become if it can't be read. Purchases stay out of the log.
constexpr struct {
    StoreNoticeType type;
    std::string_view line;
    StoreNoticeType fallback;
    std::string_view warning;
} PARSED[] = {
    {MobileStoreEvent::DETAILS_OBTAINED, "Products obtained: {0}", MobileStoreEvent::DETAILS_NOT_OBTAINED,
     "Products not obtained: {0}"},
    {MobileStoreEvent::PURCHASE_COMPLETE, "Purchase complete", MobileStoreEvent::PURCHASE_ERROR,
     "Purchase error: {0}"},
    {MobileStoreEvent::PENDING_TRANSACTIONS_OBTAINED, "Pending transactions obtained",
     MobileStoreEvent::PENDING_TRANSACTIONS_NOT_OBTAINED, "Pending transactions not retrieved: {0}"},
};

} // namespace

bool MobileStore::isSupported(const platform::Device& device) {
    return device.manufacturer.find("Android") != std::string::npos && device.open(ID);
}

MobileStore::MobileStore(const platform::Device& device)
    : StoreExtension(device.open(ID), "varno.payment.MobileStore") {}

void MobileStore::requestSupportStatus() {
    request("requestSupportStatus", {}, MobileStoreEvent::PURCHASE_UNSUPPORTED);
}

void MobileStore::requestProductsInfo(const std::vector<std::string>& productIds) {
    request("requestProductsInfo", Json::List(1, listOf(productIds)), MobileStoreEvent::DETAILS_NOT_OBTAINED);
}

void MobileStore::requestPurchase(const std::string& productId, const std::string& developerPayload) {
    request("requestPurchase", {productId, developerPayload}, MobileStoreEvent::PURCHASE_ERROR);
}

void MobileStore::requestPendingTransactions() {
    request("requestPendingTransactions", {}, MobileStoreEvent::PENDING_TRANSACTIONS_NOT_OBTAINED);
}

void MobileStore::requestConsumption(Json::List purchases) {
    for (Json& purchase : purchases)
        if (!purchase.isText()) purchase = purchase.print();
    request("requestConsumption", Json::List(1, purchases), MobileStoreEvent::CONSUMPTION_FAILURE);
}

void MobileStore::onNotice(const platform::DeviceNotice& notice) {
    for (const auto& row : PLAIN) {
        if (row.type.text() != notice.code) continue;
        if (!row.line.empty()) logger.log(row.level, row.line, notice.text);
        return tell(row.type, row.carriesText ? Json(notice.text) : Json());
    }
    for (const auto& row : PARSED) {
        if (row.type.text() != notice.code) continue;
        const Json data = Json::parse(notice.text);
        if (data == Json()) {
            logger.warn(row.warning, "The text is no JSON");
            return tell(row.fallback);
        }
        logger.debug(row.line, notice.text);
        return tell(row.type, data);
    }
    StoreExtension::onNotice(notice);
}

} // namespace bingo::tolvane_internal
