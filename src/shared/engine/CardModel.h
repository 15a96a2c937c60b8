#pragma once

#include "platform/core/Bean.h"
#include "src/shared/engine/CircleModel.h"
#include "src/shared/engine/RoomInfoModel.h"

namespace bingo {

/// The kinds of special squares that rooms have. Those that a power-up puts are named by its id.
enum class SpecialSquareRewardEnum { COINS, CHEST, KEYS, CASH, ENERGY, INSTANT_BINGO };
constexpr std::array<std::string_view, 6> enumIds(SpecialSquareRewardEnum) {
    return {"coins", "chest", "keys", "cash", "energy", "instant_bingo"};
}

/// One cell of a card. Its daub counts once the server has confirmed it.
struct CardItemVO {
    CardItemVO(int cardId, int number, PositionSD gridPos, SpecialSquarePtr square = nullptr)
        : cardId(cardId), number(number), gridPos(gridPos), specialSquare(std::move(square)) {}
    const int cardId;
    const int number; // -1 on the free cell
    const PositionSD gridPos;
    platform::Observable<bool> daubValid;
    platform::Observable<SpecialSquarePtr> specialSquare;

    bool isCovered() const { return daubValid || number <= 0; }
};
using CardItemPtr = std::shared_ptr<CardItemVO>;

/// A bought card with its 25 cells, column by column, each from the top.
struct CardVO {
    const int id;
    /// None for a place outside the card.
    CardItemPtr getCellByPosition(int column, int row) const;
    /// Those that are neither confirmed nor free.
    Pattern::Cells openCells() const;

    std::array<CardItemPtr, 25> cells;
    bool isValid = false; // a room that calls bingo by itself has called it on this card
    bool isOver = false;  // the server has judged its bingo
};
using CardPtr = std::shared_ptr<CardVO>;

/// The player's cards of this round, or of the last one until new ones are bought.
class CardModel final : public platform::Bean {
public:
    void init(const std::vector<CardSD>& bought);
    CardPtr getCardById(int id) const;
    /// The cell that the server names. Logs one that isn't there.
    CardItemPtr getCell(int cardId, PositionSD position) const;
    /// Covers the cells of balls that were drawn before the cards came, and gives them.
    std::vector<CardItemPtr> autoDaub(const std::vector<CircleVO>& balls);
    /// Takes the server's word on a daub, and gives the cell if it counts.
    CardItemPtr onDaubValid(std::optional<ConfirmTypeEnum> success, int cardId, PositionSD position);
    /// Whether all cards are over.
    bool isOver() const;
    void reset() { cards.reset(); }

    platform::ObservableList<CardPtr> cards;

private:
    platform::Inject<RoomInfoModel> roomInfo{this};
};

/// Tells whether a card covers one of the room's patterns, for rooms without a bingo button.
class RegularAutoBingoValidator {
public:
    explicit RegularAutoBingoValidator(const std::vector<PatternsPtr>& sets);
    bool hasBingoPattern(const CardVO& card) const;

private:
    std::vector<Pattern::Cells> patterns_;
};

} // namespace bingo
