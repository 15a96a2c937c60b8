#pragma once

#include "src/shared/app/Players.h"
#include "src/shared/event/app/AppEvents.h"
#include "src/spindlex/assets/SpindlexAssets.h"
#include "src/spindlex/renderer/SpindlexWorldRenderer.h"
#include "src/spindlex/view/screens/WheelSpinResultScreen.h"

namespace bingo {

struct RestServiceErrorEvent;

/// The rules of a visit to the wheel. A turn is two values that the server has drawn. The player keeps the
/// first, or gives it up for the sum of both; one reward is claimed for it, and another turn can be bought.
class SpindlexManager final : public BaseController {
public:
    /// What the room's wheel has to give, and what another turn costs.
    struct Offer {
        SpindlexRewards rewardsList;
        std::vector<CollectionItemPtr> collectionItemsList;
        GoodBundlePtr goodBundleVO;
    };
    SpindlexManager(std::shared_ptr<SpindlexWorldRenderer> world, platform::Container& displayRoot,
                    Offer offer)
        : world_(std::move(world)), displayRoot_(displayRoot), offer_(std::move(offer)) {}

    void postConstruct() override;
    /// Begins a turn.
    void setSpinValues(const std::vector<int>& values);

private:
    void onShowScore();
    void onEndOfSpin();
    void onCollect();
    void onPlayAgain();
    void onShowError();
    void buyAnotherSpin();
    /// The purchase of a turn failed, or its answer was lost. If it went through, the turn is open.
    void lookForTurn();
    void onNoTurn(const RestServiceErrorEvent& error);
    void playOn(platform::Flow& turn);
    void claim();
    void sendClaim();
    void onClaimFailed(const RestServiceErrorEvent& error);
    /// The servers refuse a claim after a try whose answer was lost. If they granted that one, the prize is
    /// among what the player has.
    void lookForPrize();
    void onClaimed();
    void onAlertClosed(const DataEvent<AlertAnswer>& answer);
    void createResultScreen();
    void showScreen(std::shared_ptr<WheelScreen> screen, std::function<void()> hidden);
    void randomizeCollections();
    void leave();
    /// Steps that go on also if they fail.
    platform::Flow& refreshBalances(platform::Flow& steps) const;
    platform::Flow& refreshItems(platform::Flow& steps) const;

    bool isFirstSpin() const { return spun_ < 2; }
    /// The score can still be given up for a second spin.
    bool isOpen() const { return isFirstSpin() && firstSpinValue_ != BEST_SCORE; }
    int score() const { return isFirstSpin() ? firstSpinValue_ : finalSpinValue_; }
    RewardVO reward() const { return getVOFromWheelValue(offer_.rewardsList, bandOf(score())); }
    /// What the score wins, if its reward holds an item.
    CollectionItemPtr item() const;
    CollectionItemPtr wonItem() const { return reward().collectionItems ? item() : nullptr; }
    /// How much the player has of what the score wins.
    int held() const;

    Inject<MainUserModel> mainUser{this};
    Inject<SpindlexAssets> assets{this};
    const std::shared_ptr<SpindlexWorldRenderer> world_;
    platform::Container& displayRoot_;
    const Offer offer_;

    int firstSpinValue_ = 0, finalSpinValue_ = 0, spun_ = 0, heldBeforeClaim_ = 0;
    bool isClaimInDoubt_ = false, isPurchaseInDoubt_ = false;
    /// One for each of the two scores.
    std::vector<CollectionItemPtr> randomCollectionIds_;
    std::vector<std::string> itemsCollected_;
    std::shared_ptr<WheelScreen> screen_;
};

} // namespace bingo
