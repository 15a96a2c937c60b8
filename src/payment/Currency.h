#pragma once

#include "platform/data/Json.h"

namespace bingo::tolvane_internal {

/// Prices as the player reads them. A locale or a currency that isn't known throws std::invalid_argument.
struct Currency {
    /// In the locale's own currency: "fr_CA@currency=CAD" gives "1,99 $".
    static std::string formatStoreKitPrice(double price, const std::string& priceLocale);
    /// In the player's currency, which has "user_currency" and "usd_exchange_inverse".
    static std::string formatFacebookPrice(double dollars, const std::string& locale,
                                           const platform::Json& currency);
    /// A bare number is dollars, and any other text stays as it is.
    static std::string formatAmazonPrice(const std::string& price);
    /// The symbol, a blank, and the amount.
    static std::string formatDollars(double dollars, const std::string& symbol);
};

} // namespace bingo::tolvane_internal
