#pragma once

#include "platform/core/Flow.h"
#include "src/shared/app/Ads.h"
#include "src/shared/app/Extras.h"
#include "src/shared/app/Players.h"
#include "src/shared/app/Sales.h"
#include "src/shared/app/Settings.h"
#include "src/shared/framework/BaseController.h"

namespace bingo {

/// What pops up when the player comes to the lobby after a log-in: the free chip, reward links, the offer and
/// the ads, in this order. What can't come is left out.
class EnterLobbyOnceController final : public BaseController {
public:
    void postConstruct() override;

private:
    void start();
    void addPopups(platform::Flow& chain) const;
    void addAds(platform::Flow& chain) const;

    Inject<MainUserModel> mainUser{this};
    Inject<SettingsModel> settings{this};
    Inject<AdsModel> ads{this};
    Inject<SaleModel> sales{this};
    Inject<SessionMModel> sessionM{this};
};

} // namespace bingo
