#pragma once

#include "src/shared/engine/CardModel.h"
#include "src/shared/engine/GamePowerupModel.h"
#include "src/shared/event/multiplayer/InputEvents.h"
#include "src/shared/framework/BaseController.h"

namespace bingo {

/// Keeps the power-up meter as the server tells it, and has reloaded what a use has cost. The meter is empty
/// when no card can win any more.
class GamePowerupController final : public BaseController {
public:
    void postConstruct() override;

private:
    void onDaub(const DaubItemConfirmEvent& daub);
    void onUsed(const PowerupConfirmSD& use);
    void onPlayLeft();
    void onRestart();
    void emptyIfUseless();
    bool canHelp() const;
    void update(int meter, bool available);

    Inject<GamePowerupModel> model{this};
    Inject<CardModel> cards{this};
    Inject<RoomInfoModel> roomInfo{this};
    Inject<MainUserModel> user{this};
};

} // namespace bingo
