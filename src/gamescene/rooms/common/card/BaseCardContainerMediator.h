#pragma once

#include "src/gamescene/rooms/common/card/BaseCardContainerSkin.h"
#include "src/shared/engine/GamePowerupModel.h"
#include "src/shared/event/multiplayer/InputEvents.h"

namespace bingo {

/// Joins the card board to the round: builds, shows, freezes and hides the cards, sends daubs, and shows what
/// the server says to a bingo. How a bingo is called is up to the room:
///
///     void postConstruct() override {
///         skin->setCardClass<SevenCard>();
///         BaseCardContainerMediator::postConstruct();
///         on(DaubItemConfirmEvent::TYPE, &SevenMediator::check);
///     }
class BaseCardContainerMediator : public SceneMediator {
public:
    explicit BaseCardContainerMediator(std::source_location where = std::source_location::current())
        : SceneMediator(where) {}
    void postConstruct() override;

protected:
    /// When it returns, all cards and cells exist.
    virtual void onBuildCards();
    /// A cell's daub is both shown and confirmed: floats the experience up from it.
    virtual void onCellDaubValidated(const CardItemVO& cell);
    virtual void onBingoCallResult(const BingoCallConfirmEvent& result);

    /// For rooms without a button. A card calls once in a round, whatever comes of it.
    void callBingo(CardVO& card);

    Inject<BaseCardContainerSkin> skin{this};
    Inject<CardModel> cardModel{this};
    Inject<RoomInfoModel> roomInfoModel{this};
    Inject<GamePowerupModel> gamePowerupModel{this};

private:
    void onForceShowCard();
    void onShowFrozenCards();
    void onShowUnfrozenCards();
    void onRoundFinished();
    void onDoubleXP(bool isOn);
    int daubExperience() const;
};

/// For the rooms whose cards have a bingo button.
class RegularCardContainerMediator : public BaseCardContainerMediator {
public:
    RegularCardContainerMediator() = default;
    void postConstruct() override;

protected:
    /// For a room's own, which logs under that room's folder.
    explicit RegularCardContainerMediator(std::source_location where) : BaseCardContainerMediator(where) {}
};

} // namespace bingo
