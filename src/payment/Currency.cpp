/*
 * Writes prices with ICU's number formats. Each Currency method makes a Formatter for one locale,
 * changes its currency where needed, and calls it with the amount. The two methods that are given
 * a locale insist on isExact(), while the other two use en_US.
 */
#include "src/payment/Currency.h"

#include <unicode/dcfmtsym.h>
#include <unicode/decimfmt.h>

#include <algorithm>
#include <cmath>
#include <stdexcept>

namespace bingo::tolvane_internal {

namespace {

using icu::UnicodeString;

/// Writes amounts as a locale does.
class Formatter {
public:
    explicit Formatter(const std::string& name) {
        const icu::Locale locale(name.c_str());
        std::int32_t count = 0;
        const icu::Locale* known = icu::Locale::getAvailableLocales(count);
        format_.reset(
            static_cast<icu::DecimalFormat*>(icu::NumberFormat::createCurrencyInstance(locale, status)));
        // ICU falls back quietly for a locale it doesn't know, so the name is looked up among the
        // available ones, and the status then tells whether it was found. A failure keeps its own
        // code, for the message.
        if (U_SUCCESS(status))
            status = std::find(known, known + count, locale) == known + count ? U_USING_FALLBACK_WARNING
                                                                              : U_ZERO_ERROR;
    }

    bool isExact() const { return status == U_ZERO_ERROR; }
    bool hasCurrency(const std::string& code) const {
        return UnicodeString(format_->getCurrency()) == UnicodeString::fromUTF8(code);
    }
    void setCurrency(const std::string& code, const std::string& symbol) {
        format_->setCurrency(UnicodeString::fromUTF8(code).getTerminatedBuffer(), status);
        icu::DecimalFormatSymbols symbols = *format_->getDecimalFormatSymbols();
        symbols.setSymbol(icu::DecimalFormatSymbols::kCurrencySymbol, UnicodeString::fromUTF8(symbol));
        format_->setDecimalFormatSymbols(symbols);
    }
    void setPattern(const char* pattern) { format_->applyPattern(UnicodeString::fromUTF8(pattern), status); }

    std::string operator()(double amount) const {
        UnicodeString written;
        std::string text;
        return format_->format(amount, written).toUTF8String(text);
    }

    UErrorCode status = U_ZERO_ERROR;

private:
    std::unique_ptr<icu::DecimalFormat> format_;
};

} // namespace

std::string Currency::formatStoreKitPrice(double price, const std::string& priceLocale) {
    // The lookup needs the plain name, so "fr_CA@currency=CAD" is cut to "fr_CA". A name without
    // the keyword stays whole.
    const std::string locale = priceLocale.substr(0, priceLocale.find("@currency="));
    const Formatter format(locale);
    if (!format.isExact()) throw std::invalid_argument("[TOLVANE] Unsupported locale: " + locale);
    return format(price);
}

std::string Currency::formatFacebookPrice(double dollars, const std::string& locale,
                                          const platform::Json& currency) {
    Formatter format(locale);
    if (!format.isExact())
        throw std::invalid_argument("[TOLVANE] Unsupported locale: locale=" + locale
                                    + ", code=" + u_errorName(format.status));
    const std::string code = currency["user_currency"].text();
    if (code.empty()) throw std::invalid_argument("[TOLVANE] Currency cannot be empty");
    // The rate is what one dollar costs in the player's currency: at 0.8, 10 dollars become 8.
    const double amount = currency["usd_exchange_inverse"].number() * dollars;
    if (!std::isfinite(amount)) throw std::invalid_argument("[TOLVANE] The price is no number");
    // The locale's own symbol stays if the currency is its own. Another one has its code for a
    // symbol, so euros in en_US show "EUR".
    if (!format.hasCurrency(code)) format.setCurrency(code, code);
    return format(amount);
}

std::string Currency::formatAmazonPrice(const std::string& price) {
    // An empty price counts as 0 and gives "$0.00"; text that makes no finite number goes back as
    // it came.
    const double amount = price.empty() ? 0 : platform::Json(price).number();
    return std::isfinite(amount) ? Formatter("en_US")(amount) : price;
}

std::string Currency::formatDollars(double dollars, const std::string& symbol) {
    Formatter format("en_US");
    format.setCurrency("USD", symbol);
    // The sign ¤ is the symbol's place, so 1234.5 with "$" gives "$ 1,234.50".
    format.setPattern("¤ #,##0.00");
    return format(dollars);
}

} // namespace bingo::tolvane_internal
