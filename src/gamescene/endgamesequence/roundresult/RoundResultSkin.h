#pragma once

#include "src/gamescene/endgamesequence/EndOfRoundSkin.h"
#include "src/shared/app/Players.h"
#include "src/shared/service/rest/sd/PrizeRecords.h"

namespace bingo {

struct RoundResultViewEvent {
    static constexpr EventType<Event> CLOSE{"RoundResultViewEvent.CLOSE"},
        ROUND_RESULT_SHOWN{"RoundResultViewEvent.ROUND_RESULT_SHOWN"},
        ROUND_RESULT_HIDDEN{"RoundResultViewEvent.ROUND_RESULT_HIDDEN"};
};

/// A title drops in, a band unrolls, and the round's six amounts pop up on it one by one. It is told what to
/// show before it is built. On a tablet everything stands a little lower.
class RoundResultSkin final : public EndOfRoundSkin {
public:
    /// No bingo, a bingo, or a bingo among the first four.
    enum State { ROUND_RESULT, BINGO, BELLOMAR };
    State state = ROUND_RESULT;
    UserResultSD resultsData;
    std::vector<UserPtr> userRankings;
    std::string mainUserId;
    bool doubleCoinsEnabled = false, doubleXPEnabled = false;

    void initialize() override;
    void show() override { in_.play(); }
    void hide() override { out_.play(); }

private:
    // Each adds its parts, and how they come and go.
    void addBackground();
    void addTitle();
    void addItems(double start);
    void addBottomRow(double start);
    void addPodium();
    std::shared_ptr<platform::Container> addPodiumItem(std::size_t place);

    /// Of the band's upper row of lamps.
    double top() const { return screenModel->isPhone() ? 408 : 496; }

    platform::Timeline in_{this}, out_{this};
};

} // namespace bingo
