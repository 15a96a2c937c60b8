/*
 * Answers questions about the current sale list and hands out the offers that follow a round. The
 * sale lookups go through one list that can be replaced or absent, so they return null, empty text
 * or the item they were given when nothing fits. Offers live in two separate pairs of lists, timed
 * and untimed: registering fills the first of a pair, a reset copies it to the second, and the
 * getters draw only from that second one.
 */
#include "src/shared/app/Sales.h"

#include "platform/core/Log.h"
#include "platform/core/Random.h"
#include "src/shared/util/Find.h"

namespace bingo {

namespace {
const platform::Logger logger("com.varno.bingo.shared.app::EndOfRoundOffersModel");
} // namespace

SalePtr SaleModel::getSaleByScope(std::string_view scope) const {
    return list_ ? list_->getSaleByScope(scope) : nullptr;
}

const std::vector<SaleItemPtr>* SaleModel::getSaleItemsByScope(std::string_view scope) const {
    const SalePtr sale = getSaleByScope(scope);
    // The pointer reaches into the sale and doesn't keep it alive, so don't hold it past the next
    // setSaleList().
    return sale ? &sale->items : nullptr;
}

std::string SaleModel::getScopeBySaleItem(const SaleItem& item) const {
    if (list_)
        for (const SalePtr& sale : list_->sales)
            if (sale->getItemByLabel(item.label)) return sale->scope;
    return "";
}

SaleItemPtr SaleModel::getSaleItemByLabel(std::string_view label) const {
    const auto items = list_ ? list_->getAllItemsByLabel(label) : std::vector<SaleItemPtr>();
    return items.empty() ? nullptr : items.front();
}

SaleItemPtr SaleModel::latest(const SaleItemPtr& item) const {
    // The label alone may occur in several sales, so the parent sale must match too.
    if (list_)
        for (const SaleItemPtr& other : list_->getAllItemsByLabel(item->label))
            if (other->parentSaleLabel == item->parentSaleLabel) return other;
    return item;
}

const std::vector<SaleMedium>* SaleModel::getMediumsBySale(const SalePtr& sale) const {
    const auto mediums = mediums_.find(sale);
    return mediums == mediums_.end() ? nullptr : &mediums->second;
}

void EndOfRoundOffersModel::registerOffer(EndOfRoundOfferVO offer) {
    Offers& offers = offer.isTimed ? timed_ : untimed_;
    // Ids are compared within one kind only; a timed and an untimed offer may share one.
    if (findBy(offers.registered, &EndOfRoundOfferVO::id, offer.id))
        return logger.info("EndOfRoundOffersModel.registerOffer() : offer already registered");
    offers.registered.push_back(std::make_shared<EndOfRoundOfferVO>(std::move(offer)));
    if (areAvailable_) offers.available.push_back(offers.registered.back());
}

OfferPtr EndOfRoundOffersModel::getOfferByCurrency(CurrencyEnum currency, bool timed) const {
    const auto& offers = (timed ? timed_ : untimed_).available;
    if (offers.empty()) return nullptr;
    const auto fitting = std::find_if(offers.begin(), offers.end(), [&](const OfferPtr& offer) {
        return offer->id.find(idOf(currency)) != std::string::npos;
    });
    return fitting == offers.end() ? offers.back() : *fitting;
}

OfferPtr EndOfRoundOffersModel::getRandomOffer(bool timed) const {
    const auto& offers = (timed ? timed_ : untimed_).available;
    if (offers.empty()) return nullptr;
    // The check for an empty list must come first, since size() - 1 would wrap around at 0. With
    // three offers, last is 2: a draw of 0.1 gives index 0, 0.5 gives 1 and 0.9 gives 2.
    const double last = static_cast<double>(offers.size() - 1);
    return offers[static_cast<std::size_t>(last * platform::Random::get().between(0, 1) + 0.5)];
}

void EndOfRoundOffersModel::resetAvailableOffers() {
    for (Offers* offers : {&timed_, &untimed_}) offers->available = offers->registered;
    areAvailable_ = true;
}

void EndOfRoundOffersModel::removeOfferById(std::string_view id) {
    for (Offers* offers : {&untimed_, &timed_}) {
        auto& available = offers->available;
        const auto offer = std::find_if(available.begin(), available.end(),
                                        [&](const OfferPtr& other) { return other->id == id; });
        if (offer == available.end()) continue;
        available.erase(offer);
        // Takes out one offer at most, from the untimed list first. The registered list keeps it,
        // so the next reset brings it back.
        return;
    }
}

} // namespace bingo
