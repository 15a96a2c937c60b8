#pragma once

#include "src/payment/Sale.h"
#include "src/shared/app/Goods.h"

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
    /// The item that has taken this one's place in a newer catalogue, or else the same one.
    SaleItemPtr latest(const SaleItemPtr& item) const;

    /// The pictures that a feature has loaded for a sale.
    void registerMediums(std::vector<SaleMedium> mediums, const SalePtr& sale) {
        mediums_[sale] = std::move(mediums);
    }
    const std::vector<SaleMedium>* getMediumsBySale(const SalePtr& sale) const;

private:
    std::shared_ptr<const SaleList> list_;
    std::map<SalePtr, std::vector<SaleMedium>> mediums_;
};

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

/// The offers after rounds. Each is shown once in a run. An offer that is registered late is available at
/// once if the others are.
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
    bool areAvailable_ = false;
};

} // namespace bingo
