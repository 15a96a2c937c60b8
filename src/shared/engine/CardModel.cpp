#include "src/shared/engine/CardModel.h"

#include "platform/core/Log.h"
#include "src/shared/util/Find.h"

namespace bingo {

namespace {
const platform::Logger logger("com.varno.bingo.shared.engine::CardModel");
/// Stands in a place that the server has left out: no ball has it.
constexpr int neverDrawn = 100;

int placeOf(int column, int row) {
    return column >= 0 && column < 5 && row >= 0 && row < 5 ? column * 5 + row : -1;
}
} // namespace

CardItemPtr CardVO::getCellByPosition(int column, int row) const {
    const int place = placeOf(column, row);
    return place < 0 ? nullptr : cells[static_cast<std::size_t>(place)];
}

Pattern::Cells CardVO::openCells() const {
    Pattern::Cells open;
    for (std::size_t place = 0; place < 25; ++place) open[place] = !cells[place]->isCovered();
    return open;
}

void CardModel::init(const std::vector<CardSD>& bought) {
    std::vector<CardPtr> made;
    for (const CardSD& record : bought) {
        const auto card = std::make_shared<CardVO>(CardVO{record.id, {}});
        for (int place = 0; place < 25; ++place)
            card->cells[static_cast<std::size_t>(place)] =
                std::make_shared<CardItemVO>(record.id, neverDrawn, PositionSD{place / 5, place % 5});
        for (const CardItemSD& item : record.cardItems) {
            const int place = placeOf(item.position.x, item.position.y);
            if (place < 0) {
                logger.warn("Card {0} has no place ({1}, {2})", record.id, item.position.x, item.position.y);
                continue;
            }
            const std::string bonus = item.bonus.value_or("");
            card->cells[static_cast<std::size_t>(place)] = std::make_shared<CardItemVO>(
                record.id, item.element, item.position,
                bonus.empty() ? nullptr : roomInfo->getSpecialSquareByType(bonus));
        }
        made.push_back(card);
    }
    cards.reset(std::move(made));
}

CardPtr CardModel::getCardById(int id) const { return findBy(cards, &CardVO::id, id); }

CardItemPtr CardModel::getCell(int cardId, PositionSD position) const {
    const CardPtr card = getCardById(cardId);
    const CardItemPtr cell = card ? card->getCellByPosition(position.x, position.y) : nullptr;
    if (!cell) logger.warn("No cell ({0}, {1}) on card {2}", position.x, position.y, cardId);
    return cell;
}

std::vector<CardItemPtr> CardModel::autoDaub(const std::vector<CircleVO>& balls) {
    std::vector<CardItemPtr> daubed;
    for (const CircleVO& ball : balls)
        for (const CardPtr& card : cards) {
            const auto cell = std::find_if(card->cells.begin(), card->cells.end(), [&](const auto& other) {
                return other->number == static_cast<int>(ball.number);
            });
            if (cell == card->cells.end()) continue;
            (*cell)->daubValid = true;
            daubed.push_back(*cell);
        }
    return daubed;
}

CardItemPtr CardModel::onDaubValid(std::optional<ConfirmTypeEnum> success, int cardId, PositionSD position) {
    const CardItemPtr cell = success == ConfirmTypeEnum::OK ? getCell(cardId, position) : nullptr;
    if (!cell) return nullptr;
    cell->daubValid = true;
    const SpecialSquarePtr square = cell->specialSquare;
    logger.info("[SPECIAL SQUARE BONUS] Card Item with positions {0} and {1} of card {2} has a bonus {3}",
                position.x, position.y, cardId, square && square->rewardVO ? square->rewardVO->id : "empty");
    return cell;
}

bool CardModel::isOver() const {
    return !cards.empty()
           && std::all_of(cards.begin(), cards.end(), [](const CardPtr& card) { return card->isOver; });
}

RegularAutoBingoValidator::RegularAutoBingoValidator(const std::vector<PatternsPtr>& sets) {
    for (const PatternsPtr& set : sets) {
        if (!set) continue; // the catalogue has none of this id
        for (const Pattern::Cells& pattern : set->patternsAsVerticalArray())
            if (pattern.any()) patterns_.push_back(pattern);
    }
}

bool RegularAutoBingoValidator::hasBingoPattern(const CardVO& card) const {
    const Pattern::Cells open = card.openCells();
    return std::any_of(patterns_.begin(), patterns_.end(),
                       [&](const Pattern::Cells& pattern) { return (pattern & open).none(); });
}

} // namespace bingo
