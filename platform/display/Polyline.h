#pragma once

#include "platform/display/DisplayObject.h"

#include <vector>

namespace platform {

/// Lines through points, each point with its own width, colour and opacity. All lines are one object.
class Polyline final : public DisplayObject {
public:
    struct Spot {
        Point place;
        double width = 1;
        std::uint32_t rgb = 0xFFFFFF;
        double alpha = 1;
    };

    void clear();
    /// The first point of another line.
    void begin(const Spot& spot);
    void add(const Spot& spot);
    std::size_t size() const { return spots_.size(); }

    Rect naturalBounds() const override;
    void draw(Painter& painter) const override;

private:
    std::vector<Spot> spots_;
    std::vector<std::size_t> begins_;
};

} // namespace platform
