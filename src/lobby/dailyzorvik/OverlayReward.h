#pragma once

#include "src/app/common/ui/Figure.h"

namespace bingo {

class DigitsDisplay;
class Explosion;
class Line;
struct GlobalPuchasedPayloadSD;

/// What a chip has won, for two seconds on a ribbon across the board. It stands around its position, and
/// shows nothing between its timelines.
class OverlayReward final : public Figure {
public:
    OverlayReward(platform::TextureAtlas atlas, platform::TextureAtlas rewardsAtlas);

    void setPayload(const GlobalPuchasedPayloadSD& payload);
    platform::Timeline overlayTimeline() const;
    /// Of the first, second or third explosion, counted from 0.
    platform::Timeline explosionTimeline(std::size_t which) const;

private:
    void arrangeIcons();

    const platform::TextureAtlas rewardsAtlas_;
    std::shared_ptr<platform::DisplayObject> ribbon_, banner_, rays_;
    std::shared_ptr<platform::Container> amount_, icons_;
    std::shared_ptr<Line> line_;
    std::shared_ptr<DigitsDisplay> number_;
    std::vector<std::shared_ptr<Explosion>> explosions_;
};

} // namespace bingo
