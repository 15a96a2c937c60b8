#include "src/shared/engine/RoomInfoModel.h"

#include <algorithm>

namespace bingo {

SpecialSquarePtr RoomInfoModel::getSpecialSquareByType(std::string_view type) const {
    if (!roomVO.get()) return nullptr;
    const auto& squares = roomVO->specialSquaresVO;
    const auto square = std::find_if(squares.begin(), squares.end(),
                                     [&](const SpecialSquarePtr& other) { return other->type == type; });
    return square == squares.end() ? nullptr : *square;
}

} // namespace bingo
