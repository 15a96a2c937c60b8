#pragma once

#include "src/shared/app/Players.h"
#include "src/shared/event/app/RequestEvents.h"
#include "src/shared/event/rest/InputEvents.h"
#include "src/shared/framework/BaseController.h"

namespace bingo {

/// Asks the servers for one kind of the signed-in player's data when somebody wants it fresh, and writes the
/// answers into the player's record.
class MainUserCtrl final : public BaseController {
public:
    void postConstruct() override;

private:
    template <class Request> void ask(const UserGetDataEvent::Type& kind);
    void apply(const InputRestEvent& answer, const UserInventorySD& record);
    void onPowerups(const UserPowerupsResponseEvent& answer);
    void onSummary(const UserSummaryResponseEvent& answer);

    Inject<MainUserModel> mainUser{this};
    Inject<LevelModel> levels{this};
    Inject<PowerupModel> powerups{this};

    NewestAnswer balances_;
    bool hasAskedForBalances_ = false; // since the log-in
};

/// Loads all of the player's data at once, after each log-in.
class StartupMainUserCtrl final : public BaseController {
public:
    void postConstruct() override;

private:
    void load();

    Inject<MainUserModel> mainUser{this};
};

} // namespace bingo
