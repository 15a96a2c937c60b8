#pragma once

#include "src/shared/app/Goods.h"

#include <cmath>

namespace bingo {

/// Which feature a sale is for.
struct SaleScope {
    static constexpr std::string_view END_OF_ROUND = "end_of_round", STARTER_PACK = "lobby", STORE = "store",
                                      TIMED_END_OF_ROUND = "timed_end_of_round",
                                      STORE_DISCOUNT = "store_discount", DAILY_REWARD = "daily_reward",
                                      LOBBY_OFFER = "lobby_offer";
    static constexpr std::array all{END_OF_ROUND,   STARTER_PACK, STORE,      TIMED_END_OF_ROUND,
                                    STORE_DISCOUNT, DAILY_REWARD, LOBBY_OFFER};
};

/// The pictures of sales, by the names that the back end gives them.
struct SaleMediumBaseFileNames {
    static constexpr std::string_view END_OF_ROUND = "endofround", STORE = "store-bg",
                                      LOBBY_OFFERS = "lobbyoffer-bg";
};

/// A picture: where it is, and the hash that names it here.
struct SaleMedium {
    std::string name, content, hash, mimeType;
    static constexpr auto table =
        fields(field("name", &SaleMedium::name), field("content", &SaleMedium::content),
               field("hash", &SaleMedium::hash), field("mime_type", &SaleMedium::mimeType));
};
struct MediaOwner {
    std::vector<SaleMedium> media;
    const SaleMedium* getMediumByName(std::string_view name) const;
};

/// Something sold for real money. The platform's store adds its own words, price and availability.
struct SaleItem : MediaOwner {
    static constexpr std::string_view UNKNOWN = "unknown", UNAVAILABLE = "unavailable",
                                      AVAILABLE = "available";

    std::string label, name, description; // the label is the store's product id
    double price = std::nan("");          // in US dollars
    std::string payload, url;
    std::string parentSaleLabel;
    std::string platformName, platformDescription, platformPrice;
    std::string availability = std::string(UNKNOWN);

    /// What buying it gives; missing if the text can't be read.
    Json jsonPayload() const { return Json::parse(payload); }
    bool isAvailable() const { return availability == AVAILABLE; }
    /// As the store writes it, else in dollars; empty without either.
    std::string getFormattedPrice() const;

    static constexpr auto table =
        fields(field("label", &SaleItem::label), field("name", &SaleItem::name),
               field("description", &SaleItem::description), field("price", &SaleItem::price),
               field("payload", &SaleItem::payload), field("links.self", &SaleItem::url),
               platform::Field<SaleItem, std::vector<SaleMedium>>{"media", &SaleItem::media, false, "media"});
};
using SaleItemPtr = std::shared_ptr<SaleItem>;

struct Sale : MediaOwner {
    std::string label, name, scope, payload;
    std::vector<SaleItemPtr> items;
    SaleItemPtr getItemByLabel(std::string_view label) const;
};
using SalePtr = std::shared_ptr<const Sale>;

struct SaleList {
    /// Adds the sales of the back end's reply.
    void init(const Json& reply);
    SalePtr getSaleByScope(std::string_view scope) const;
    /// One of each sale that has it.
    std::vector<SaleItemPtr> getItemsByLabel(std::string_view label) const;
    /// Each once, in the order of their first sale.
    std::vector<std::string> getItemLabels() const;

    std::vector<SalePtr> sales;
};

/// The sales, as the features find them.
class SaleModel final : public platform::Bean {
public:
    void setSaleList(std::shared_ptr<const SaleList> list) { list_ = std::move(list); }
    SalePtr getSaleByScope(std::string_view scope) const;
    /// None without such a sale.
    const std::vector<SaleItemPtr>* getSaleItemsByScope(std::string_view scope) const;
    /// The scope of the first sale that has an item of this label; empty without one.
    std::string getScopeBySaleItem(const SaleItem& item) const;
    SaleItemPtr getSaleItemByLabel(std::string_view label) const;

    /// The pictures that a feature has loaded for a sale.
    void registerMediums(std::vector<SaleMedium> mediums, const SalePtr& sale) {
        mediums_[sale] = std::move(mediums);
    }
    const std::vector<SaleMedium>* getMediumsBySale(const SalePtr& sale) const;

private:
    std::shared_ptr<const SaleList> list_;
    std::map<SalePtr, std::vector<SaleMedium>> mediums_;
};
using ISaleModel = SaleModel;

struct HardCurrencyType {
    static constexpr std::string_view EXTRA = "CashAndCoinsType.EXTRA",
                                      DISCOUNT = "CashAndCoinsType.DISCOUNT";
};
struct InAppBillingStatus {
    static constexpr std::string_view UNAVAILABLE = "UNAVAILABLE", AVAILABLE = "AVAILABLE";
};
/// A row of the store for cash and coins.
struct HardCurrencySaleItemVO {
    SaleItemPtr saleItem;
    std::string currency;
    int amount = 0;
    double extra = 0; // the share of the amount that is a bonus: 0.2 is 20 % more
    std::string formattedPrice, previousFormattedPrice;
};

struct EndOfRoundOffersType {
    static constexpr std::string_view HARD_CURRENCY = "EndOfRoundOffersType.HARD_CURRENCY",
                                      SOFT_CURRENCY = "EndOfRoundOffersType.SOFT_CURRENCY";
};
/// An offer after a round: a sale item for money, or a goods bundle for cash or coins.
struct EndOfRoundOfferVO {
    std::string id, name;
    SaleItemPtr saleItem;
    GoodBundlePtr bundle;
    std::string hash, mediaURL;
    bool isTimed = false;
    std::string currency;
    int price = 0;
};
using OfferPtr = std::shared_ptr<const EndOfRoundOfferVO>;

/// The offers after rounds. Each is shown once in a run.
class EndOfRoundOffersModel final : public platform::Bean {
public:
    void registerOffer(EndOfRoundOfferVO offer);
    /// The first whose id names the currency, else the last.
    OfferPtr getOfferByCurrency(CurrencyEnum currency, bool timed) const;
    OfferPtr getRandomOffer(bool timed) const;
    void resetAvailableOffers();
    void removeOfferById(std::string_view id);

private:
    struct Offers {
        std::vector<OfferPtr> registered, available;
    };
    Offers timed_, untimed_;
};
using IEndOfRoundOffersModel = EndOfRoundOffersModel;

} // namespace bingo
