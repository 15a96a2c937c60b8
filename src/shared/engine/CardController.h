#pragma once

#include "src/shared/app/Players.h"
#include "src/shared/engine/CardModel.h"
#include "src/shared/event/multiplayer/InputEvents.h"
#include "src/shared/framework/BaseController.h"

namespace bingo {

/// Keeps the player's cards as the server confirms purchases, daubs, power-ups and bingos. It does so before
/// others hear of them.
class CardController final : public BaseController {
public:
    void postConstruct() override;

private:
    template <class Confirm> void onBought(const char* gameState, const char* log);
    void onPurchaseResult();
    void onShowTrashCard();
    void onDaub(const DaubItemConfirmEvent& daub);
    void onSquares(const PowerupBonusConfirmEvent& powerup);
    void onFriendsDaub(const PowerupDaubConfirmEvent& powerup);
    void onBingo(const BingoCallConfirmEvent& call);

    Inject<CardModel> cards{this};
    Inject<CircleModel> circles{this};
    Inject<MainUserModel> user{this};
    Json purchase_; // what analytics is told of it
};

} // namespace bingo
