#pragma once

#include "src/shared/app/Ads.h"
#include "src/shared/app/Extras.h"
#include "src/shared/app/Players.h"
#include "src/shared/app/Sales.h"
#include "src/shared/app/Settings.h"
#include "src/shared/framework/BaseController.h"
#include "src/shared/util/Sequence.h"

namespace bingo {

/// What pops up when the player comes to the lobby after a log-in: the free chip, reward links, the offer and
/// the ads, in this order. What can't come is left out.
class EnterLobbyOnceController final : public BaseController {
public:
    void postConstruct() override;

private:
    void start();
    void addPopups(Sequence& chain) const;
    void addAds(Sequence& chain) const;

    Inject<IMainUserModel> mainUser{this};
    Inject<ISettingsModel> settings{this};
    Inject<IAdsModel> ads{this};
    Inject<ISaleModel> sales{this};
    Inject<ISessionMModel> sessionM{this};
};

} // namespace bingo
