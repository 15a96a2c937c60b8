#pragma once

#include "src/shared/app/Ads.h"
#include "src/shared/app/MobileAppConfigModel.h"
#include "src/shared/app/Sales.h"
#include "src/shared/framework/BaseController.h"

namespace bingo {

/// Gathers the offers that may follow a round, once in a run: the items of two sales, and the goods bundles
/// that have an ad for their picture. Sales, bundles and ads may come in any order, and sales that can't be
/// had hold nothing up.
class EndOfRoundOffersLoader final : public BaseController {
public:
    void postConstruct() override;

private:
    void checkForTearDown();
    void registerOfferFromSale(std::string_view scope);
    void registerOfferFromBundle(const GoodBundleVO& bundle);

    Inject<EndOfRoundOffersModel> offers{this};
    Inject<SaleModel> sales{this};
    Inject<AdsModel> ads{this};
    Inject<MobileAppConfigModel> config{this};

    std::optional<std::vector<GoodBundleVO>> bundles_;
    bool hasSales_ = false, hasAds_ = false, haveAdsFailed_ = false, isStartupOver_ = false,
         areAvailable_ = false;
};

} // namespace bingo
