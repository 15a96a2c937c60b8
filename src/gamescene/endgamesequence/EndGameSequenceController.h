#pragma once

#include "src/app/common/modulekit/PluginBoot.h"
#include "src/gamescene/endgamesequence/EndOfRoundEvents.h"
#include "src/shared/app/Players.h"
#include "src/shared/app/Rooms.h"
#include "src/shared/engine/LeaderBoardModel.h"

namespace bingo {

/// Leads the player from the end of a round back to buying cards: result, level up, mystery locks, won items,
/// meter, rating, one offer. A step that can't be had soon is left out, and without a result all of them are.
class EndGameSequenceController final : public BaseController {
public:
    void postConstruct() override;

private:
    using Step = void (EndGameSequenceController::*)();

    /// While the round is played, so that nobody waits for it afterwards.
    void fetchArt();

    void awaitResult(double seconds);
    void stopWaiting();
    void onNoResult();
    void goOnWithoutResult();
    void onUserResultResponseEvent(const UserResultSD& result);

    void hideGameScene();
    void showLevelUp();
    void showMysteryLocks();
    void showWonItems();
    void updateSpindlexRoomProgression();
    void showGameScene();
    void offer();
    void refreshBalances();
    void chainComplete();

    /// Sets a screen up, shows it until the player is done with it, takes it down, and goes on. One that
    /// can't be had is left out.
    void showScreen(const Plugin& plugin, const DataType<UserResultSD>& show, const EventKind& complete,
                    Step next, Step without);

    Inject<MainUserModel> mainUser{this};
    Inject<RoomModel> rooms{this};
    Inject<LeaderBoardModel> leaderBoard{this};

    /// They run while the round is over and its result hasn't come: one gives up, the other asks again.
    std::shared_ptr<platform::Timer> patience_, asking_;
    UserResultSD result_;
    std::vector<std::string> wonItems_;
};

/// The sequence, and those who answer its steps.
BeanList endOfRoundBeans();

} // namespace bingo
