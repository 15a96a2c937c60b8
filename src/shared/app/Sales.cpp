#include "src/shared/app/Sales.h"

#include "platform/core/Log.h"
#include "platform/core/Random.h"
#include "src/shared/util/Find.h"

#include <cstdio>

namespace bingo {

namespace {
const platform::Logger logger("com.varno.bingo.shared.app::EndOfRoundOffersModel");
} // namespace

const SaleMedium* MediaOwner::getMediumByName(std::string_view name) const {
    const auto medium =
        std::find_if(media.begin(), media.end(), [&](const SaleMedium& other) { return other.name == name; });
    return medium == media.end() ? nullptr : &*medium;
}

std::string SaleItem::getFormattedPrice() const {
    if (!platformPrice.empty()) return platformPrice;
    if (!std::isfinite(price)) return "";
    char digits[64];
    std::snprintf(digits, sizeof digits, "%.2f", std::min(std::abs(price), 1e15));
    std::string text = digits;
    for (auto at = static_cast<int>(text.find('.')) - 3; at > 0; at -= 3)
        text.insert(static_cast<std::size_t>(at), ",");
    return (price < 0 ? "-$USD " : "$USD ") + text;
}

SaleItemPtr Sale::getItemByLabel(std::string_view wanted) const {
    return findBy(items, &SaleItem::label, wanted);
}

void SaleList::init(const Json& reply) {
    for (const Json& entry : reply["sales"].items()) {
        const auto sale = std::make_shared<Sale>();
        sale->label = entry["label"].text();
        sale->name = entry["name"].text();
        sale->scope = entry["scope"].text();
        sale->payload = entry["payload"].text();
        platform::readJson(entry["media"], sale->media);
        for (const Json& itemEntry : entry["items"].items()) {
            const auto item = std::make_shared<SaleItem>();
            if (!platform::readJson(itemEntry, *item)) continue;
            item->parentSaleLabel = sale->label;
            sale->items.push_back(item);
        }
        sales.push_back(sale);
    }
}

SalePtr SaleList::getSaleByScope(std::string_view scope) const { return findBy(sales, &Sale::scope, scope); }

std::vector<SaleItemPtr> SaleList::getItemsByLabel(std::string_view label) const {
    std::vector<SaleItemPtr> items;
    for (const SalePtr& sale : sales)
        if (const SaleItemPtr item = sale->getItemByLabel(label)) items.push_back(item);
    return items;
}

std::vector<std::string> SaleList::getItemLabels() const {
    std::vector<std::string> labels;
    for (const SalePtr& sale : sales)
        for (const SaleItemPtr& item : sale->items)
            if (std::find(labels.begin(), labels.end(), item->label) == labels.end())
                labels.push_back(item->label);
    return labels;
}

SalePtr SaleModel::getSaleByScope(std::string_view scope) const {
    return list_ ? list_->getSaleByScope(scope) : nullptr;
}

const std::vector<SaleItemPtr>* SaleModel::getSaleItemsByScope(std::string_view scope) const {
    const SalePtr sale = getSaleByScope(scope);
    return sale ? &sale->items : nullptr;
}

std::string SaleModel::getScopeBySaleItem(const SaleItem& item) const {
    if (list_)
        for (const SalePtr& sale : list_->sales)
            if (sale->getItemByLabel(item.label)) return sale->scope;
    return "";
}

SaleItemPtr SaleModel::getSaleItemByLabel(std::string_view label) const {
    const auto items = list_ ? list_->getItemsByLabel(label) : std::vector<SaleItemPtr>();
    return items.empty() ? nullptr : items.front();
}

const std::vector<SaleMedium>* SaleModel::getMediumsBySale(const SalePtr& sale) const {
    const auto mediums = mediums_.find(sale);
    return mediums == mediums_.end() ? nullptr : &mediums->second;
}

void EndOfRoundOffersModel::registerOffer(EndOfRoundOfferVO offer) {
    auto& offers = (offer.isTimed ? timed_ : untimed_).registered;
    if (findBy(offers, &EndOfRoundOfferVO::id, offer.id))
        logger.info("EndOfRoundOffersModel.registerOffer() : offer already registered");
    else
        offers.push_back(std::make_shared<EndOfRoundOfferVO>(std::move(offer)));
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
    const double last = static_cast<double>(offers.size() - 1);
    return offers[static_cast<std::size_t>(last * platform::Random::get().between(0, 1) + 0.5)];
}

void EndOfRoundOffersModel::resetAvailableOffers() {
    for (Offers* offers : {&timed_, &untimed_}) offers->available = offers->registered;
}

void EndOfRoundOffersModel::removeOfferById(std::string_view id) {
    for (Offers* offers : {&untimed_, &timed_}) {
        auto& available = offers->available;
        const auto offer = std::find_if(available.begin(), available.end(),
                                        [&](const OfferPtr& other) { return other->id == id; });
        if (offer == available.end()) continue;
        available.erase(offer);
        return;
    }
}

} // namespace bingo
