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

    struct Failure {
        int chips = 0;          // that the player had before
        double at = 0;          // the latest one
        bool isInDoubt = false; // one may have been carried out all the same
    };
    /// A player's failed drops, until balances that were asked for later tell what came of them.
    std::map<std::string, Failure> failures_;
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
