#pragma once

#include "src/net/API.h"

namespace bingo::tolvane_internal {

using platform::Json;

/// What Amazon says of a purchase.
struct AmazonOrder {
    std::string amazonUserId, nonce;
    Json receipt;
};

/// All that the store library asks of the servers. An argument that is missing throws std::invalid_argument,
/// and nothing is sent.
class PaymentDelegate final : public platform::Bean {
public:
    using Token = std::shared_ptr<Call>;
    using Text = const std::string&;

    void buildResources(API* gameApi, API* qentApi);

    Token loadSales(Text appId, Text storeLabel, const std::vector<std::string>& scopes);
    Token createNonce(Text userId, Text appId);
    Token validateGoogleReceipt(Text userId, int responseCode, Text purchaseData, Text signature,
                                Text saleLabel = {});
    Token validateAppleReceipt(Text userId, Text receipt, Text saleLabel = {});
    Token validateAmazonReceipt(Text userId, const AmazonOrder& order, Text saleLabel = {});
    Token validateFacebookReceipt(Text appNamespace, const Json& payment);

private:
    Token validate(Text userId, Text store, Text saleLabel, HttpFields form);

    std::shared_ptr<Resource> salesResource, nonceResource, validationRoute, fbValidationRoute;
};

} // namespace bingo::tolvane_internal
