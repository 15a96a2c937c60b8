/*
 * Sends the payment requests: for sales, for nonces, and for the receipts of four stores.
 * buildResources() has to run before the others, since they go through the resources it makes. A
 * missing required argument throws std::invalid_argument before anything is sent, while a server's
 * fault comes later, through the Call returned. Fields that a resource's path names fill that
 * path, and the rest become the form.
 */
#include "src/payment/PaymentDelegate.h"

#include <openssl/evp.h>

#include <stdexcept>

namespace bingo::tolvane_internal {

namespace {

using platform::make;

void require(bool isGiven, const std::string& name) {
    if (!isGiven) throw std::invalid_argument("[TOLVANE] " + name + " cannot be null");
}

/// In lines of 76 letters.
std::string base64(std::string_view bytes) {
    // 57 bytes make exactly 76 letters, and as a multiple of 3 they need no padding before the
    // last line. 60 bytes give a line of 76, a line break and 4 letters more.
    constexpr std::size_t LINE = 57;
    std::string text;
    for (std::size_t at = 0; at < bytes.size(); at += LINE) {
        const std::string_view part = bytes.substr(at, LINE);
        unsigned char line[80];
        const int size = EVP_EncodeBlock(line, reinterpret_cast<const unsigned char*>(part.data()),
                                         static_cast<int>(part.size()));
        // The break goes before each line but the first, so the text doesn't end with one.
        text.append(at ? "\n" : "").append(line, line + size);
    }
    return text;
}

} // namespace

void PaymentDelegate::buildResources(API* gameApi, API* qentApi) {
    if (!gameApi) throw std::invalid_argument("gameAPI cannot be null");
    // A Resource keeps only a reference, so both APIs must outlive these. The sale label stands in
    // the query, which the signature covers along with the form.
    validationRoute = make<Resource>(*gameApi, "/users/[userId]/[store]?sale_label=[saleLabel]");
    fbValidationRoute = make<Resource>(*gameApi, "/[namespace]/orders/[paymentId]");
    if (!qentApi) throw std::invalid_argument("qentApi cannot be null");
    salesResource = make<Resource>(*qentApi, "/applications/[appId]/stores/[storeLabel]/sales");
    nonceResource = make<Resource>(*qentApi, "/applications/[appId]/users/[userId]/nonce");
}

PaymentDelegate::Token PaymentDelegate::loadSales(Text appId, Text storeLabel,
                                                  const std::vector<std::string>& scopes) {
    require(!storeLabel.empty(), "storeLabel");
    require(!appId.empty(), "saleId");
    HttpFields fields{{"appId", appId}, {"storeLabel", storeLabel}};
    // The path has no place for "scope", so each scope is a form field of its own, and the name
    // may repeat.
    for (const std::string& scope : scopes) fields.emplace_back("scope", scope);
    return salesResource->get(fields);
}

PaymentDelegate::Token PaymentDelegate::createNonce(Text userId, Text appId) {
    require(!userId.empty(), "userId");
    require(!appId.empty(), "appId");
    return nonceResource->post({{"appId", appId}, {"userId", userId}});
}

PaymentDelegate::Token PaymentDelegate::validateGoogleReceipt(Text userId, int responseCode,
                                                              Text purchaseData, Text signature,
                                                              Text saleLabel) {
    // Only the user and the signature are required here; empty purchase data or an empty sale
    // label goes out as it is.
    require(!userId.empty(), "userId");
    require(!signature.empty(), "signature");
    return validate(userId, "google_orders", saleLabel,
                    {{"inapp_data_signature", signature},
                     {"inapp_purchase_data", purchaseData},
                     {"response_code", std::to_string(responseCode)}});
}

PaymentDelegate::Token PaymentDelegate::validateAppleReceipt(Text userId, Text receipt, Text saleLabel) {
    require(!userId.empty(), "userId");
    require(!receipt.empty(), "receipt");
    return validate(userId, "apple_orders", saleLabel, {{"receipt", base64(receipt)}});
}

PaymentDelegate::Token PaymentDelegate::validateAmazonReceipt(Text userId, const AmazonOrder& order,
                                                              Text saleLabel) {
    require(!userId.empty(), "userId");
    require(order.receipt.exists(), "params");
    return validate(
        userId, "amazon_orders", saleLabel,
        {{"amazon_user_id", order.amazonUserId}, {"nonce", order.nonce}, {"receipt", order.receipt.print()}});
}

PaymentDelegate::Token PaymentDelegate::validate(Text userId, Text store, Text saleLabel, HttpFields form) {
    // These three fill the path, so user 34 with "google_orders" gets "/users/34/google_orders",
    // and only the receipt's own fields are left for the form.
    form.insert(form.begin(), {{"userId", userId}, {"store", store}, {"saleLabel", saleLabel}});
    return validationRoute->post(form);
}

PaymentDelegate::Token PaymentDelegate::validateFacebookReceipt(Text appNamespace, const Json& payment) {
    require(!appNamespace.empty(), "appNamespace");
    require(payment.exists(), "fbPayment");
    // paymentId fills the path, while the payment's own payment_id goes into the form with its
    // other members, texts as they are and other values as JSON.
    HttpFields fields{{"namespace", appNamespace}, {"paymentId", payment["payment_id"].text()}};
    for (const auto& [name, value] : payment.members())
        fields.emplace_back(name, value.isText() ? value.text() : value.print());
    return fbValidationRoute->put(fields);
}

} // namespace bingo::tolvane_internal
