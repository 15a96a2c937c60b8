#pragma once

#include "src/gamescene/rooms/common/enterroompopup/EnterRoomPopup.h"

namespace bingo {

/// Stamps the thirteen winning shapes on a card, one after the other, for as long as it lives.
class QuazzleEnterRoomPopupSkin final : public BaseEnterRoomPopupSkin {
public:
    void show() override;

private:
    void createContent() override;
    void showNextShape();

    struct Cell {
        CellPlace place;
        std::shared_ptr<platform::DisplayObject> stamp, number;
    };
    std::vector<Cell> cells_;
    std::size_t shown_ = 0;
};

} // namespace bingo
