#pragma once

#include "src/gamescene/rooms/common/card/BaseCardContainerMediator.h"
#include "src/gamescene/rooms/common/race/Track.h"
#include "src/gamescene/rooms/halloween/Graveyard.h"

namespace bingo {

struct HalloweenCardViewEvent {
    /// Told on a card, and no further, when its girl has walked off the grid.
    static constexpr EventType<Event> GIRL_ESCAPED{"HalloweenCardViewEvent.GIRL_ESCAPED"};
};

/// A card that hides a path under fog. A girl runs along it as it clears, with a zombie two cells behind her.
class HalloweenCard final : public BaseCard {
public:
    /// Once. Nobody stands on a card whose path is empty.
    void setPattern(Path path);
    const Path& path() const { return path_; }

    void playCenterCell();
    /// Sends the girl on over all cells that are ready. The moves are played one after another.
    void moveCharacters();
    /// From the moment in which she is sent to the last cell.
    bool girlEscaped() const { return characters_ && girlPosition_ == path_.lastStep(); }
    /// When she is seen to have left.
    bool hasEscapeAnimationComplete() const { return characters_ && shownPosition_ == path_.lastStep(); }

    void showValidBingo() override;

private:
    void initialize() override;
    void playNextMove();
    void writeStep(platform::Timeline& move, Walker& walker, int step) const;
    void characterMoveEnd();

    Path path_;
    std::shared_ptr<Scenery> ground_;
    std::optional<Characters> characters_;
    /// The step that she has been sent to, and the one that she has reached.
    int girlPosition_ = AT_THE_START, shownPosition_ = AT_THE_START;
};

/// Deals the room's paths to the cards, calls bingo when a girl gets through, and holds the celebration back
/// until she is seen to.
class HalloweenCardContainerMediator final : public BaseCardContainerMediator {
public:
    void postConstruct() override;

private:
    void onBuildCards() override;
    void onCellDaubValidated(const CardItemVO& cell) override;
    void onBingoCallResult(const BingoCallConfirmEvent& result) override;
};

} // namespace bingo
