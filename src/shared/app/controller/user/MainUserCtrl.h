#pragma once

#include "src/shared/app/Players.h"
#include "src/shared/event/app/RequestEvents.h"
#include "src/shared/event/rest/InputEvents.h"
#include "src/shared/framework/BaseController.h"

namespace bingo {

struct RestServiceErrorEvent;

/// Asks the servers for one kind of the signed-in player's data when somebody wants it fresh, and writes the
/// answers into the player's record. A lost answer leaves the balances in doubt: every change of scene asks
/// for them anyway, and for who stays in the lobby they are asked for again.
class MainUserCtrl final : public BaseController {
public:
    void postConstruct() override;

private:
    template <class Request> void ask(const UserGetDataEvent::Type& kind);
    void onNoAnswer(const RestServiceErrorEvent& error);
    void settleDoubt();
    void apply(const UserInventorySD& record);
    void onPowerups(const UserPowerupsResponseEvent& answer);
    void onSummary(const UserSummaryResponseEvent& answer);

    Inject<IMainUserModel> mainUser{this};
    Inject<ILevelModel> levels{this};
    Inject<IPowerupModel> powerups{this};

    bool isInDoubt_ = false;
};

/// Loads all of the player's data at once, after each log-in.
class StartupMainUserCtrl final : public BaseController {
public:
    void postConstruct() override;

private:
    void load();

    Inject<IMainUserModel> mainUser{this};
};

} // namespace bingo
