#include "src/gamescene/rooms/common/card/SelfCallingMediator.h"

#include "src/shared/event/app/RoundEvents.h"

#include <set>

namespace bingo {

void SelfCallingMediator::postConstruct() {
    on(AutoDaubEvent::TYPE, &SelfCallingMediator::onAutoDaub);
    on(DaubItemConfirmEvent::TYPE, &SelfCallingMediator::onDaubConfirm);
    on(PowerupDaubConfirmEvent::TYPE, &SelfCallingMediator::onDaubPowerUp);
    BaseCardContainerMediator::postConstruct();
}

void SelfCallingMediator::onAutoDaub() {
    for (const CardPtr& card : cardModel->cards) checkPatternByCardId(card->id);
}

void SelfCallingMediator::onDaubConfirm(const DaubItemConfirmEvent& daub) {
    if (daub->success == ConfirmTypeEnum::OK) checkPatternByCardId(daub->cardId);
}

void SelfCallingMediator::onDaubPowerUp(const PowerupDaubConfirmEvent& use) {
    std::set<int> cardIds;
    for (const auto& item : use->items) cardIds.insert(item.cardId);
    for (const int cardId : cardIds) checkPatternByCardId(cardId);
}

void SelfCallingMediator::checkPatternByCardId(int cardId) {
    const CardPtr card = cardModel->getCardById(cardId);
    if (!card || card->isValid || !hasShape(*card)) return;
    beforeCall(*card);
    callBingo(*card);
}

} // namespace bingo
