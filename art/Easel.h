#pragma once

#include "art/Table.h"
#include "art/paint/Canvas.h"

#include <mutex>
#include <optional>

namespace art {

// Paints the rows of sheets, also from several threads. A picture that many sheets hold is painted once, and
// kept until the last of them has had it.
class Easel {
public:
    // To be said of all sheets before the first is painted.
    void expect(const Sheet& sheet);
    std::vector<Canvas> paint(const Sheet& sheet);

private:
    struct Shared {
        std::mutex mutex;
        int wanted = 0;
        std::optional<Canvas> picture;
    };
    Canvas pictureOf(const Row& row);

    std::map<size_t, Shared> shared_;
};

} // namespace art
