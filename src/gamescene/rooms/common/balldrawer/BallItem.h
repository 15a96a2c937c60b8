#pragma once

#include "src/app/common/ui/DigitsDisplay.h"
#include "src/gamescene/rooms/common/Scenery.h"
#include "src/shared/engine/CircleModel.h"

namespace bingo {

/// A drawn ball with its letter and number, or nothing. Its origin is its centre.
class BallItem final : public Scenery {
public:
    BallItem(const platform::TextureAtlas& atlas, double size);

    const std::optional<CircleVO>& data() const { return data_; }
    void setData(std::optional<CircleVO> ball);

private:
    const double size_;
    std::optional<CircleVO> data_;
    Picture ball_, letter_;
    std::shared_ptr<DigitsDisplay> number_;
};

} // namespace bingo
