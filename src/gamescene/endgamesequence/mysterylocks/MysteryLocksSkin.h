#pragma once

#include "src/app/common/ui/Line.h"
#include "src/gamescene/endgamesequence/EndOfRoundSkin.h"
#include "src/gamescene/endgamesequence/mysterylocks/Lock.h"

namespace bingo {

struct MysteryLocksViewEvent {
    static constexpr EventType<Event> CLOSE{"MysteryLocksViewEvent.CLOSE"},
        ARROW_CLICKED{"MysteryLocksViewEvent.ARROW_CLICKED"},
        MYSTERY_LOCKS_HIDDEN{"MysteryLocksViewEvent.MYSTERY_LOCKS_HIDDEN"},
        MYSTERY_LOCK_OPENING{"MYSTERY_LOCK_OPENING"};
    static constexpr EventType<DataEvent<ChestOpeningTypeEnum>> OPEN_LOCK_CLICKED{
        "MysteryLocksViewEvent.OPEN_LOCK_CLICKED"};
};

/// A band of locks, four to a page, with the player's coins and keys and the buttons that open them. It is
/// told the number of locks and their items' pictures before it is built. On a phone everything stands
/// higher.
class MysteryLocksSkin final : public EndOfRoundSkin {
public:
    std::size_t numLocks = 0;
    platform::TextureAtlas collectionAtlas;

    void initialize() override;
    void show() override;
    void hide() override;

    void setEnabled(bool enabled) { view->setTouchable(enabled); }
    /// What the player has, and the ways to pay with it.
    void offer(int userCoins, int userKeys, const LockCosts& costs);
    /// Opens one after another, page after page, and then lets the player collect.
    void openLocks(std::vector<LockVO> contents);

private:
    using Group = std::shared_ptr<platform::Container>;

    // Each adds its parts, and how they come and go.
    void addBackground();
    void addTitle();
    void addLockBand();
    void addBottomRow();

    void fillInventoryContainer(platform::Container& box, std::string_view icon, std::size_t places,
                                int value);
    /// With a number of locks it opens only so many.
    void addOpenLockButton(ChestOpeningTypeEnum openingType, int locks, std::int64_t coinCost, int keyCost);
    void addIcon(platform::Container& to, std::string_view picture, double height) const;

    std::size_t numPages() const;
    void turnBy(int pages);
    void changePage(std::size_t page);
    void openPage();

    /// Of the upper row of lamps.
    double top() const { return screenModel->isPhone() ? 250 : 290; }

    Group band_, page_, coins_, keys_;
    std::shared_ptr<Line> buttons_;
    std::shared_ptr<platform::DisplayObject> leftArrow_, rightArrow_, outOfKeys_, opening_, collect_;
    /// Those of the pages that were seen so far.
    std::vector<std::shared_ptr<Lock>> locks_;
    std::vector<LockVO> contents_;
    std::size_t pageIndex_ = 0;
    bool isOpening_ = false;
    platform::Timeline in_{this}, out_{this};
};

} // namespace bingo
