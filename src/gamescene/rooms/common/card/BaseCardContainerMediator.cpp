/*
 * Wires the card board to the rest of the game in postConstruct(): events from the skin go out as
 * requests or sounds, and round events and power-up flags come back as calls on the skin. It keeps
 * no state of its own; the cards live in the skin, their records in the card model. onBuildCards()
 * has to come before the other events of a round, as their handlers work on the cards it made.
 */
#include "src/gamescene/rooms/common/card/BaseCardContainerMediator.h"

#include "src/app/common/events/SoundEvent.h"
#include "src/gamescene/events/GameSceneEvents.h"
#include "src/gamescene/rooms/common/card/CardContainerViewEvent.h"
#include "src/shared/event/app/RequestEvents.h"
#include "src/shared/event/app/RoundEvents.h"
#include "src/shared/event/multiplayer/OutputEvents.h"

namespace bingo {

void BaseCardContainerMediator::postConstruct() {
    using Self = BaseCardContainerMediator;
    using OfCell = DataEvent<CardItemPtr>;
    present(*skin);

    on(*skin, CardContainerViewEvent::CELL_DAUB, [this](const OfCell& tapped) {
        const CardItemVO& cell = *tapped.data;
        dispatch(DaubItemEvent(cell.cardId, cell.gridPos.x, cell.gridPos.y));
    });
    on(*skin, CardContainerViewEvent::CELL_DAUB_VALIDATED,
       [this](const OfCell& validated) { onCellDaubValidated(*validated.data); });
    on(*skin, CardContainerViewEvent::ARROW_CLICKED, [this] { dispatch(SoundEvent::BUTTON_CLICK_SOUND); });
    on(*skin, CardContainerViewEvent::START_SHOW_CARD, [this] { dispatch(SoundEvent::START_SHOW_CARD); });

    watch(gamePowerupModel->doubleXPEnabled, &Self::onDoubleXP);
    watch(gamePowerupModel->doubleCoinsEnabled, [this](bool isOn) {
        if (isOn) skin->showDoubleCoinsAnimation();
    });

    on(BuildCardEvent::TYPE, &Self::onBuildCards);
    on(EnterGameEvent::TYPE, [this] { skin->show(); });
    showAndHideOn(*skin, GameSceneEvent::SHOW_CARD_CONTAINER, GameSceneEvent::HIDE_CARD_CONTAINER);
    on(BingoCallConfirmEvent::TYPE, &Self::onBingoCallResult);
    on(ShowTrashCardEvent::TYPE, &Self::onForceShowCard);
    on(ShowFrozenCardEvent::TYPE, &Self::onShowFrozenCards);
    on(ShowUnfrozenCardEvent::TYPE, &Self::onShowUnfrozenCards);
    on(HideCardEvent::TYPE, &Self::onRoundFinished);
    on(BallEvent::TYPE, [this](const BallEvent& ball) { skin->showHint(ball->element); });
}

void BaseCardContainerMediator::onBuildCards() {
    skin->createXPAnim(daubExperience());
    skin->createCards(cardModel->cards.items());
    // The cards are built out of sight; EnterGameEvent or onShowFrozenCards() brings the board
    // back.
    skin->hide();
}

void BaseCardContainerMediator::onForceShowCard() {
    skin->showCards();
    skin->unfreezeCards();
}

void BaseCardContainerMediator::onShowFrozenCards() {
    skin->show();
    skin->showCards();
    // Freezing only takes the touches away, so the reveal that showCards() has started goes on.
    skin->freezeCards();
    logger().info("Show cards as frozen");
}

void BaseCardContainerMediator::onShowUnfrozenCards() {
    skin->unfreezeCards();
    logger().info("Show cards as unfrozen");
}

void BaseCardContainerMediator::onRoundFinished() {
    // The cards are only hidden here; createCards() removes them when the next ones are built.
    skin->hideCards();
    logger().info("Hide and clean cards");
}

void BaseCardContainerMediator::onCellDaubValidated(const CardItemVO& cell) {
    skin->displayRewardXP(cell.cardId, cell.gridPos);
}

void BaseCardContainerMediator::onBingoCallResult(const BingoCallConfirmEvent& result) {
    if (result->success != ConfirmTypeEnum::OK) return skin->showInvalidBingoCalled(result->cardId);
    dispatch(SessionMEvent::LOG_ACTION, SessionMActions::BINGO);
    skin->showValidBingoCalled(result->cardId);
}

void BaseCardContainerMediator::callBingo(CardVO& card) {
    // The flag is set with the first call, before any answer, and isn't taken back here, so a
    // refused bingo can't be called again on the same record.
    if (!std::exchange(card.isValid, true)) dispatch(BingoCallEvent(card.id));
}

void BaseCardContainerMediator::onDoubleXP(bool isOn) {
    // Switching off keeps the doubled label; the next onBuildCards() puts the plain amount back.
    // With 5 for a daub, switching on makes it 10.
    if (!isOn) return;
    skin->showDoubleXPAnimation();
    skin->createXPAnim(2 * daubExperience());
}

int BaseCardContainerMediator::daubExperience() const {
    // Without a room or its reward the amount is 0, and the label can still be built.
    const RoomPtr& room = roomInfoModel->roomVO;
    return room && room->daubRewardVO ? room->daubRewardVO->experience : 0;
}

void RegularCardContainerMediator::postConstruct() {
    // RegularCard disables itself before it bubbles this, which keeps a second tap from sending
    // the call again; callBingo() and its flag play no part.
    on(*skin, CardContainerViewEvent::CALL_BINGO, [this](const DataEvent<int>& card) {
        dispatch(SoundEvent::BUTTON_CLICK_SOUND);
        dispatch(BingoCallEvent(card.data));
    });
    BaseCardContainerMediator::postConstruct();
}

} // namespace bingo
