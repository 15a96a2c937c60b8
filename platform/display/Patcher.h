#pragma once

#include "platform/display/Painter.h"

namespace platform {

/// Graphics in software take long for each pixel and hardly any time for a draw call. For them it makes of
/// each drawing a patch for the frame before. The frame is looked at in tiles: one whose pieces are the same
/// as last time is left alone, and in the others no piece is drawn that is hidden there or shows nothing.
/// It knows nothing of OpenGL.
class Patcher {
public:
    /// What is done for each pixel: it is only looked up; or also kept within its picture and tinted; or has
    /// a look too.
    enum class Work { Copy, Tint, All };
    /// Which picture, which of its smaller copies, and whether nothing shows through.
    struct Manner {
        const Surface* surface;
        int level;
        bool hides;
        Work work;
        bool operator==(const Manner&) const = default;
    };
    /// So many pieces in a row are drawn in the same manner.
    struct Run {
        Manner manner;
        std::size_t count;
    };

    Patcher(int width, int height);

    /// Its pieces must cover the frame, unless forget() came before.
    void patch(const Drawing& drawing);
    /// Something else was drawn into the frame.
    void forget();

    const std::vector<Drawing::Piece>& pieces() const { return pieces_; }
    const std::vector<Run>& runs() const { return runs_; }

private:
    /// Columns and rows of tiles, up to those before right and bottom.
    struct Tiles {
        int left, top, right, bottom;
    };
    struct Placed {
        const Drawing::Piece* piece;
        Surface* surface;
        Tiles tiles;
    };

    Tiles tilesOf(const Drawing::Piece& piece) const;
    void findChanges(const Drawing& drawing);
    /// Fills wanted_ with the tiles in which the piece is to be drawn, and says whether those are all of its
    /// own.
    bool findWanted(const Placed& placed);
    void add(const Drawing::Piece& piece, const Surface& surface, bool isWhole);

    const int across_, down_;
    /// For each tile, a number made of all its pieces; and whether it is still to be drawn.
    std::vector<std::uint64_t> marks_, marksBefore_;
    std::vector<std::uint8_t> open_;
    std::vector<Placed> placed_;
    std::vector<Tiles> wanted_;
    std::vector<Drawing::Piece> pieces_;
    std::vector<Run> runs_;
};

} // namespace platform
