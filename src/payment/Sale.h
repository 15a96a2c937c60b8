#pragma once

#include "platform/data/Record.h"

#include <cmath>
#include <memory>

namespace bingo {

using platform::Json;

/// A picture: where it is, and the hash that names it here.
struct SaleMedium {
    std::string name, content, hash, mimeType;
    static constexpr auto table = platform::fields(
        platform::field("name", &SaleMedium::name), platform::field("content", &SaleMedium::content),
        platform::field("hash", &SaleMedium::hash), platform::field("mime_type", &SaleMedium::mimeType));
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

    static constexpr auto table = platform::fields(
        platform::field("label", &SaleItem::label), platform::field("name", &SaleItem::name),
        platform::field("description", &SaleItem::description), platform::field("price", &SaleItem::price),
        platform::field("payload", &SaleItem::payload), platform::field("links.self", &SaleItem::url),
        platform::Field<SaleItem, std::vector<SaleMedium>>{"media", &SaleItem::media, false, "media"});
};
using SaleItemPtr = std::shared_ptr<SaleItem>;

struct Sale : MediaOwner {
    std::string label, name, scope, payload;
    std::vector<SaleItemPtr> items;
    SaleItemPtr getItemByLabel(std::string_view label) const;
};
using SalePtr = std::shared_ptr<const Sale>;

/// The catalogue of all that is sold for real money.
struct SaleList {
    /// Adds the sales of the back end's reply.
    void init(const Json& reply);
    SalePtr getSaleByScope(std::string_view scope) const;
    /// One of each sale that has it.
    std::vector<SaleItemPtr> getAllItemsByLabel(std::string_view label) const;
    /// Each once, in the order of their first sale.
    std::vector<std::string> getLabelSet() const;

    std::vector<SalePtr> sales;
};
using SaleListPtr = std::shared_ptr<SaleList>;

} // namespace bingo
