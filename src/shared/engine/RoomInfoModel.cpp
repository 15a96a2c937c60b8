/*
 * Finds a special square by its type in the current room's list, and gives none while no room is
 * set.
 */
#include "src/shared/engine/RoomInfoModel.h"

#include "src/shared/util/Find.h"

namespace bingo {

SpecialSquarePtr RoomInfoModel::getSpecialSquareByType(std::string_view type) const {
    return roomVO.get() ? findBy(roomVO->specialSquaresVO, &SpecialSquareVO::type, type) : nullptr;
}

} // namespace bingo
