#include "src/gamescene/rooms/common/hiddenitems/HiddenItemMediator.h"

#include "src/gamescene/rooms/common/hiddenitems/HiddenItemCard.h"
#include "src/shared/event/app/RequestEvents.h"

namespace bingo {

void HiddenItemMediator::relay(const EventType<Event>& ofView, const EventType<Event>& ofScene) {
    on(*skin, ofView, [this, ofScene] { dispatch(ofScene); });
}

void HiddenItemMediator::onBuildCards() {
    BaseCardContainerMediator::onBuildCards();
    const RoomPtr& room = roomInfoModel->roomVO;
    const auto dealt = shufflePatterns(room->patternsVO, skin->cards().size());
    if (dealt.size() < skin->cards().size())
        logger().error("getValidCellIdFromColumn.{0}() : could not find appropriate cellId for current "
                       "pattern. Check server patterns for {1} room.",
                       setItemAt_, room->id);
    for (std::size_t i = 0; i < dealt.size(); ++i)
        dynamic_cast<HiddenItemCard&>(*skin->cards()[i]).setPattern(dealt[i]);
}

void HiddenItemMediator::onCellDaubValidated(const CardItemVO& cell) {
    auto* card = skin->card<HiddenItemCard>(cell.cardId);
    if (!card || card->cardVO().isValid) return;
    BaseCardContainerMediator::onCellDaubValidated(cell);
    if (card->checkItemAt(CellPlace::of(cell.gridPos))) onItemFound();
    if (card->hasFoundAll()) callBingo(card->cardVO());
}

void HiddenItemMediator::onBingoCallResult(const BingoCallConfirmEvent& result) {
    auto* card = skin->card<HiddenItemCard>(result->cardId);
    if (result->success != ConfirmTypeEnum::OK || !card)
        return BaseCardContainerMediator::onBingoCallResult(result);
    dispatch(SessionMEvent::LOG_ACTION, SessionMActions::BINGO);
    card->showValidBingoWhenRevealed();
}

} // namespace bingo
