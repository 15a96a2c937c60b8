/*
 * Gathers end-of-round offers from two sources, the sales and the goods bundles with their ads,
 * and registers them with the offers model. The answers may come in any order: each handler stores
 * what it learned and calls checkForTearDown(), which does nothing until the sales, the bundles
 * and the outcome of the ads are all there.
 */
#include "src/gamescene/endofroundoffers/EndOfRoundOffersLoader.h"

#include "src/shared/event/app/RequestEvents.h"
#include "src/shared/event/rest/InputEvents.h"
#include "src/shared/event/rest/RestServiceErrorEvent.h"

namespace bingo {

void EndOfRoundOffersLoader::postConstruct() {
    // Makes a handler that keeps a reference to the flag, so it must be given members and not
    // locals.
    const auto note = [this](bool& fact) {
        return [this, &fact] {
            fact = true;
            checkForTearDown();
        };
    };
    on(AdsResponseEvent::TYPE, note(hasAds_));
    // Errors of other services arrive here too, so those that do not belong to the ads request are
    // filtered out.
    on(RestErrorFor::TYPE, [noteFailure = note(haveAdsFailed_)](const RestServiceErrorEvent& error) {
        if (RestErrorFor(AdsEvent::TYPE)(error)) noteFailure();
    });
    // A new attempt forgets the failure of the last one, which would otherwise settle the ads
    // before their new answer.
    on(StartupEvent::STARTUP_REST_SERVICES_BEGIN, [this] { haveAdsFailed_ = false; });
    on(StartupEvent::STARTUP_REST_SERVICES_COMPLETE, note(isStartupOver_));
    on(TransactionEvent::INITIALIZATION_COMPLETE, note(hasSales_));
    on(EndOfRoundOffersResponseEvent::TYPE, [this](const EndOfRoundOffersResponseEvent& answer) {
        bundles_ = answer.data;
        checkForTearDown();
    });
}

void EndOfRoundOffersLoader::checkForTearDown() {
    // A start-up that fails is tried again, and asks for the ads once more.
    const bool areAdsSettled = hasAds_ || (haveAdsFailed_ && isStartupOver_);
    // Tests whether the bundles have arrived, not how many there are: an empty list is enough to
    // go on.
    if (!hasSales_ || !areAdsSettled || !bundles_) return;
    registerOfferFromSale(SaleScope::END_OF_ROUND);
    registerOfferFromSale(SaleScope::TIMED_END_OF_ROUND);
    for (const GoodBundleVO& bundle : *bundles_) registerOfferFromBundle(bundle);
    // This point can be reached again while billing is unavailable, since endTies() is then not
    // called. The exchange lets the reset happen on the first pass alone, after the offers are
    // registered.
    if (!std::exchange(areAvailable_, true)) offers->resetAvailableOffers();
    if (config->inAppBillingStatus != InAppBillingStatus::UNAVAILABLE) endTies(); // else the sales come later
}

void EndOfRoundOffersLoader::registerOfferFromSale(std::string_view scope) {
    const SalePtr sale = sales->getSaleByScope(scope);
    if (!sale) return logger().info("No sale for the scope {0}", scope);
    if (sale->items.empty()) return logger().info("No sale items for the scope {0}", scope);
    for (const SaleItemPtr& item : sale->items) {
        // Takes the part of the label after its last dot, so "pack.small" gives "small". Without a
        // dot rfind() returns npos, npos + 1 wraps to 0, and the whole label is used.
        const std::string name = std::string(SaleMediumBaseFileNames::END_OF_ROUND) + "-"
                                 + item->label.substr(item->label.rfind('.') + 1);
        // A medium made for this store is preferred to the common one. An item with neither is
        // skipped, and the rest of the sale goes on.
        const SaleMedium* medium = sale->getMediumByName(config->storeId + "-" + name);
        if (!medium) medium = sale->getMediumByName(name);
        if (!medium) {
            logger().error("No medium could be found for the sale {0} in the store {1}", sale->label,
                           config->storeId);
            continue;
        }
        offers->registerOffer({.id = item->label,
                               .name = item->name,
                               .saleItem = item,
                               .hash = medium->hash,
                               .mediaURL = medium->content,
                               .isTimed = scope == SaleScope::TIMED_END_OF_ROUND,
                               .currency = std::string(EndOfRoundOffersType::HARD_CURRENCY)});
    }
}

void EndOfRoundOffersLoader::registerOfferFromBundle(const GoodBundleVO& bundle) {
    const std::vector<AdPtr> fitting = ads->getAdByAction(bundle.id);
    if (fitting.empty()) return logger().debug("No ad for the goods bundle {0}", bundle.id);
    if (fitting.size() > 1)
        logger().info("Several ads for the goods bundle {0}: the first is taken", bundle.id);
    // The position of the ad decides whether the offer is timed; an ad for any other place makes
    // no offer.
    const AdVO& ad = *fitting.front();
    const bool isTimed = ad.position == AdPositionEnum::TIMED_END_OF_ROUND;
    if (!isTimed && ad.position != AdPositionEnum::END_OF_ROUND) return;
    const auto currency = bundle.currency();
    // The offer gets its own copy of the bundle, so it does not depend on the list held here.
    offers->registerOffer({.id = bundle.id,
                           .name = ad.name,
                           .bundle = std::make_shared<GoodBundleVO>(bundle),
                           .hash = ad.hash,
                           .mediaURL = ad.mediaUrl,
                           .isTimed = isTimed,
                           .currency = std::string(currency ? idOf(*currency) : ""),
                           .price = bundle.price()});
}

} // namespace bingo
