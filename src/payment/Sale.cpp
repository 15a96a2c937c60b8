/*
 * Builds the catalogue from the back end's reply and answers lookups by linear search, with null
 * or an empty list where nothing matches. Lookups hand out the same shared items that the sales
 * hold, so a price or availability written into a found item shows in its sale too.
 */
#include "src/payment/Sale.h"

#include "src/payment/Currency.h"

#include <algorithm>

namespace bingo {

const SaleMedium* MediaOwner::getMediumByName(std::string_view name) const {
    const auto medium =
        std::find_if(media.begin(), media.end(), [&](const SaleMedium& other) { return other.name == name; });
    // Points into the vector, so it holds only until media is changed.
    return medium == media.end() ? nullptr : &*medium;
}

std::string SaleItem::getFormattedPrice() const {
    if (!platformPrice.empty()) return platformPrice;
    // The default price is NaN, which isn't finite, so an item with neither price yields an empty
    // text.
    return std::isfinite(price) ? tolvane_internal::Currency::formatDollars(price, "$USD") : "";
}

SaleItemPtr Sale::getItemByLabel(std::string_view wanted) const {
    const auto item = std::ranges::find(items, wanted, &SaleItem::label);
    return item == items.end() ? nullptr : *item;
}

// Appends without clearing, so a second reply adds to the first.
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
            // An item that can't be read is dropped alone; its sale stays, even with no items
            // left.
            if (!platform::readJson(itemEntry, *item)) continue;
            item->parentSaleLabel = sale->label;
            sale->items.push_back(item);
        }
        sales.push_back(sale);
    }
}

SalePtr SaleList::getSaleByScope(std::string_view scope) const {
    const auto sale = std::ranges::find(sales, scope, &Sale::scope);
    return sale == sales.end() ? nullptr : *sale;
}

std::vector<SaleItemPtr> SaleList::getAllItemsByLabel(std::string_view label) const {
    std::vector<SaleItemPtr> items;
    for (const SalePtr& sale : sales)
        if (const SaleItemPtr item = sale->getItemByLabel(label)) items.push_back(item);
    return items;
}

std::vector<std::string> SaleList::getLabelSet() const {
    std::vector<std::string> labels;
    // Two sales with the labels a, b and b, c give a, b, c.
    for (const SalePtr& sale : sales)
        for (const SaleItemPtr& item : sale->items)
            if (std::find(labels.begin(), labels.end(), item->label) == labels.end())
                labels.push_back(item->label);
    return labels;
}

} // namespace bingo
