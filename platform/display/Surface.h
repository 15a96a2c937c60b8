#pragma once

#include "platform/core/Census.h"
#include "platform/display/Coverage.h"
#include "platform/display/Painter.h"

#include <optional>

namespace platform {

/// A picture as the graphics card sees it. The pixels stay here too, so that a new card can have them again.
class Surface {
public:
    explicit Surface(const Picture& picture);
    /// One that is drawn on.
    Surface(int width, int height) : width(width), height(height) { ++Census::surfaces; }
    Surface(const Surface&) = delete;
    ~Surface() { --Census::surfaces; }

    void write(int x, int y, const Picture& picture);
    /// To be called when it will look different.
    void changed();

    const int width, height;
    std::shared_ptr<const std::uint8_t[]> pixels;
    /// No other surface has the same, nor this one after a change.
    std::uint64_t edition = ++editions_;
    /// Of its pixels, once somebody has needed it.
    std::optional<Coverage> coverage;
    /// The first row that the card lacks, and the first after it that it has.
    int changedFrom = 0, changedTo = 0;
    /// What is still to be drawn on it.
    std::vector<Drawing> drawings;
    /// What the renderer keeps for it.
    std::shared_ptr<void> card;

private:
    static inline std::uint64_t editions_ = 0;
};

} // namespace platform
