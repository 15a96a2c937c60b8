#pragma once

#include "src/net/API.h"
#include "src/shared/app/Extras.h"
#include "src/shared/app/Players.h"
#include "src/shared/app/Sales.h"
#include "src/shared/app/Settings.h"
#include "src/shared/framework/BaseController.h"
#include "src/shared/util/Patience.h"

namespace bingo {

/// Drops chips while the board is open: those that the player has, and then bought ones, each for better
/// prizes. It answers every request with a success or a failure.
class ZorvikBoardController final : public BaseController {
public:
    static constexpr int MINIMUM_TIER = 1, MAX_TIER = 3;

    void postConstruct() override;

private:
    void countChips();
    void askForFreeChip();
    void requestDrop(const DataEvent<std::string>& position);
    void zorvikBoardDropChip();
    void onDropped(const Json& reply, const HttpAnswer& answer);
    void onFailed(const HttpAnswer& fault);

    Inject<ZorvikBoardModel> board{this};
    Inject<MainUserModel> mainUser{this};
    Inject<SaleModel> sales{this};
    Inject<Resource> delegate{this, "zorvikBoardDropChipResource"};

    /// A player's drops that failed, until balances that were asked for later tell what came of them.
    struct Failure {
        int chips = 0;          // how many the player had before
        double at = 0;          // when the latest drop failed, by the clock of `Loop`
        bool isInDoubt = false; // a chip may have fallen all the same
    };
    std::map<std::string, Failure> failures_; // by player
};

/// Finds out which event the board is played for: its look and its prizes. What is known stays until the
/// servers tell.
class ZorvikBoardSpecialEventController final : public BaseController {
public:
    void postConstruct() override;

private:
    void getZorvikBoardSpecialEvent();
    void choose(const Json& reply);

    Inject<ZorvikBoardModel> board{this};
    Inject<SettingsModel> settings{this};
    Inject<Resource> delegate{this, "zorvikBoardSpecialEventResource"};

    Owner asking_; // until the player has left
    GrowingPause pause_;
};

} // namespace bingo
