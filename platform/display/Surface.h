#pragma once

#include "platform/core/Census.h"
#include "platform/display/Coverage.h"
#include "platform/display/Painter.h"

#include <optional>

namespace platform {

/// The pixels that textures are parts of. They stay here when a graphics card has them, so that a new card
/// can have them again.
class Surface {
public:
    /// The pixels at a size that was halved `level` times.
    struct Copy {
        const std::uint8_t* pixels;
        int width, height, level;
    };

    explicit Surface(const Picture& picture);
    /// A clear one.
    Surface(int width, int height);
    Surface(const Surface&) = delete;
    ~Surface() { --Census::surfaces; }

    const std::uint8_t* pixels() const { return pixels_.get(); }
    /// The pixels, for the caller to change these rows at once.
    std::uint8_t* change(int firstRow, int rows);
    void write(int x, int y, const Picture& picture);

    /// The smallest is one pixel. Each is made when it is first asked for, as is the coverage.
    Copy copy(int level);
    void forgetCopies() { copies_.clear(); }
    const Coverage& coverage();

    const int width, height;
    /// No other surface has the same, nor this one after a change.
    std::uint64_t edition = ++editions_;
    /// The first row that the card lacks, and the first after it that it has.
    int changedFrom = 0, changedTo = 0;
    /// What the renderer keeps for it.
    std::shared_ptr<void> card;

private:
    static inline std::atomic<std::uint64_t> editions_; // workers make surfaces too

    std::shared_ptr<const std::uint8_t[]> pixels_;
    std::vector<std::shared_ptr<const std::uint8_t[]>> copies_;
    std::optional<Coverage> coverage_;
};

} // namespace platform
