#pragma once

#include "platform/display/Raster.h"

namespace platform {

/// Without a graphics card, each pixel takes long. So this makes of each drawing a patch for the frame
/// before. The frame is looked at in tiles: one whose pieces are the same as last time is left alone, and in
/// the others no piece is drawn that is hidden there or shows nothing.
class Patcher {
public:
    Patcher(int width, int height);

    /// What is to be drawn, the lowest first. The drawing must cover the frame, unless forget() came before.
    const std::vector<Stroke>& patch(const Drawing& drawing);
    /// Something else was drawn into the frame.
    void forget();

private:
    using Tiles = Box;
    struct Placed {
        const Drawing::Piece* piece;
        Surface* surface;
        Tiles tiles;
    };

    Tiles tilesOf(const Drawing::Piece& piece) const;
    void findChanges(const Drawing& drawing);
    /// Fills wanted_ with the tiles in which the piece is to be drawn.
    void findWanted(const Placed& placed);
    void add(const Drawing::Piece& piece, Surface& surface);

    const int width_, height_, across_, down_;
    /// For each tile, a number made of all its pieces; and whether it is still to be drawn.
    std::vector<std::uint64_t> marks_, marksBefore_;
    std::vector<std::uint8_t> open_;
    std::vector<Placed> placed_;
    std::vector<Tiles> wanted_;
    std::vector<Stroke> strokes_;
};

} // namespace platform
