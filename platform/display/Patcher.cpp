/*
 * Turns a drawing into the strokes that bring the last frame's pixels up to date. patch() mixes
 * the pieces into a mark for each tile they may touch, and opens the tiles whose mark differs from
 * that of the call before. It then takes the pieces from the top down: each gets strokes in the
 * tiles still open to it, and closes those it hides. As marks outlive a call, strokes that aren't
 * drawn into the frame call for forget().
 */
#include "platform/display/Patcher.h"

#include <bit>

namespace platform {

namespace {

using Piece = Drawing::Piece;
using Vertex = Drawing::Vertex;

constexpr int TILE = 32;

// The order counts, so two pieces that swap places change a tile's mark. Multiplying carries bits
// only upwards; the turn brings high ones down for the next step.
std::uint64_t mixed(std::uint64_t mark, std::uint64_t more) {
    return std::rotl((mark ^ more) * 0x9E3779B97F4A7C15, 29);
}

/// The same for pieces that look the same.
std::uint64_t markOf(const Piece& piece, const Surface& surface) {
    std::uint64_t mark = surface.edition;
    for (Vertex corner : piece) {
        // Works on a copy, so the drawing keeps its source, and pieces that differ in nothing else
        // get the same mark. The cast needs corners of exactly 32 bytes.
        corner.source = 0;
        for (const std::uint64_t word : std::bit_cast<std::array<std::uint64_t, 4>>(corner))
            mark = mixed(mark, word);
    }
    return mark;
}

bool isFull(const Vertex& corner) { return corner.color >> 24 == 255; }

/// The pixel of the piece's part of the picture that is nearest to a place: 0 across, 1 down. An empty part
/// may lie beside the picture.
int texel(const Piece& piece, const Surface& surface, std::size_t axis, float at) {
    const auto& region = piece[0].region;
    const int last = (axis == 0 ? surface.width : surface.height) - 1;
    return std::clamp(static_cast<int>(within<float>(at, region[axis], region[axis + 2] - 1)), 0, last);
}

/// What an even piece does to a tile.
Coverage::Kind coverOf(const Piece& piece, Surface& surface, int column, int row) {
    const auto& [a, b, c, d] = piece;
    const float bx = b.x - a.x, by = b.y - a.y, dx = d.x - a.x, dy = d.y - a.y, area = bx * dy - by * dx;
    // A piece smaller than a tile can't fill one. Leaving here also keeps an area of zero out of
    // the divisions below.
    if (std::abs(area) < TILE * TILE) return Coverage::Mixed;
    // Where the tile's middle lies in the piece, as shares of its sides, and how far its outer pixels are
    // from that.
    const float x = (static_cast<float>(column) + 0.5F) * TILE - a.x,
                y = (static_cast<float>(row) + 0.5F) * TILE - a.y;
    // The outermost pixels' middles are 15.5 from the tile's, so 15.75 leaves a margin. With
    // upright sides of 64 from the origin, the first tile has s = 16 * 64 / 4096 = 0.25 and a
    // reach of 0.246: just inside, so it is filled.
    const float reach = (TILE / 2 - 0.25F) / std::abs(area);
    const float s = (x * dy - y * dx) / area, sReach = (std::abs(dx) + std::abs(dy)) * reach;
    const float t = (y * bx - x * by) / area, tReach = (std::abs(bx) + std::abs(by)) * reach;
    const bool fills =
        isFull(a) && std::abs(s - 0.5F) + sReach <= 0.5F && std::abs(t - 0.5F) + tReach <= 0.5F;

    Coverage::Kind kind = a.look & Drawing::Opaque ? Coverage::Solid : Coverage::Mixed;
    if (kind == Coverage::Mixed) {
        const auto span = [&](std::size_t axis, float from, float along, float down) {
            const float middle = from + s * along + t * down;
            const float half =
                sReach * std::abs(along) + tReach * std::abs(down) + static_cast<float>(2 << levelOf(piece));
            return std::pair(texel(piece, surface, axis, middle - half),
                             texel(piece, surface, axis, middle + half));
        };
        const auto [left, right] = span(0, a.u, b.u - a.u, d.u - a.u);
        const auto [top, bottom] = span(1, a.v, b.v - a.v, d.v - a.v);
        kind = surface.coverage().of(left, top, right, bottom);
    }
    // Clear holds even where the piece doesn't fill the tile, as it shows nothing either way.
    // Solid doesn't, as what is below would show beside the piece or through its colour.
    return kind == Coverage::Solid && !fills ? Coverage::Mixed : kind;
}

/// A strip outside of a side that fades within a pixel, if that side would show steps. Most pictures fade by
/// themselves before it; and one that is seen through gets none, as it would show where two pieces meet.
std::optional<Piece> fringeOf(const Piece& piece, std::size_t side, const Surface& surface) {
    const Vertex &from = piece[side], &to = piece[(side + 1) % 4];
    const float x = to.x - from.x, y = to.y - from.y;
    // Level and upright sides show no steps. This also drops sides without length, which would
    // divide by zero below.
    if (std::min(std::abs(x), std::abs(y)) < 0.01F) return {};
    if (surface.width > 1) {
        const int middle = texel(piece, surface, 1, (from.v + to.v) / 2) * surface.width
                           + texel(piece, surface, 0, (from.u + to.u) / 2);
        const bool isSolid = from.look & Drawing::Opaque || surface.pixels()[middle * 4 + 3] > 240;
        if (!isSolid || !isFull(from) || !isFull(to)) return {};
    }
    // Its sign tells which way round the corners go, so the strip lies outside of a mirrored piece
    // too. With a positive turn, a side of (3, 4) moves its outer corners by (0.8, -0.6), which is
    // one pixel.
    const float turn = (piece[2].x - piece[0].x) * (piece[3].y - piece[1].y)
                       - (piece[2].y - piece[0].y) * (piece[3].x - piece[1].x);
    const float outwards = std::copysign(1 / std::hypot(x, y), turn);
    Piece fringe{from, to, to, from};
    for (Vertex& outer : std::span(fringe).last(2))
        outer.x += y * outwards, outer.y -= x * outwards, outer.color = 0;
    return fringe;
}

} // namespace

Patcher::Patcher(int width, int height)
    : width_(width), height_(height), across_((width + TILE - 1) / TILE), down_((height + TILE - 1) / TILE) {
    forget();
}

void Patcher::forget() { marks_.assign(static_cast<std::size_t>(across_ * down_), 0); }

Patcher::Tiles Patcher::tilesOf(const Piece& piece) const {
    const auto [left, right] = std::minmax({piece[0].x, piece[1].x, piece[2].x, piece[3].x});
    const auto [top, bottom] = std::minmax({piece[0].y, piece[1].y, piece[2].y, piece[3].y});
    const auto tile = [](float at, int count) {
        return static_cast<int>(within<float>(at / TILE, 0, count));
    };
    // Makes room for the strips of fringeOf(). The far ends are exclusive, so a tile is added
    // before rounding down: 40 to 70 gives 39 / 32 = 1 and 103 / 32 = 3, which are tiles 1 and 2.
    constexpr float fringe = 1;
    return {tile(left - fringe, across_), tile(top - fringe, down_), tile(right + fringe + TILE, across_),
            tile(bottom + fringe + TILE, down_)};
}

void Patcher::findChanges(const Drawing& drawing) {
    marksBefore_.swap(marks_);
    forget();
    placed_.clear();
    drawing.forEach([this](const Piece& piece, const std::shared_ptr<Surface>& surface) {
        const Tiles tiles = tilesOf(piece);
        // These pointers own nothing: the drawing and its surfaces must stay as they are until
        // patch() is through.
        placed_.push_back({&piece, surface.get(), tiles});
        const std::uint64_t mark = markOf(piece, *surface);
        for (int row = tiles.top; row < tiles.bottom; ++row)
            for (int tile = row * across_ + tiles.left; tile < row * across_ + tiles.right; ++tile)
                marks_[tile] = mixed(marks_[tile], mark);
    });
    open_.resize(marks_.size());
    std::ranges::transform(marks_, marksBefore_, open_.begin(), std::not_equal_to());
}

void Patcher::findWanted(const Placed& placed) {
    const auto& [left, top, right, bottom] = placed.tiles;
    const bool even = isEven(*placed.piece);
    // Asking has an effect, so it is done once for a tile and piece. A solid piece is drawn and
    // closes the tile to those below; a mixed one is drawn and leaves it open; a clear one is not
    // drawn and leaves it open.
    const auto isWanted = [&](int column, int row) {
        auto& isOpen = open_[row * across_ + column];
        if (!isOpen) return false;
        const auto cover = even ? coverOf(*placed.piece, *placed.surface, column, row) : Coverage::Mixed;
        isOpen = cover != Coverage::Solid;
        return cover != Coverage::Clear;
    };
    wanted_.clear();
    for (int row = top; row < bottom; ++row)
        for (int column = left; column < right; ++column) {
            const int first = column;
            while (column < right && isWanted(column, row)) ++column;
            if (column == first) continue;
            const auto above = std::ranges::find_if(wanted_, [&](const Tiles& tiles) {
                return tiles.bottom == row && tiles.left == first && tiles.right == column;
            });
            if (above == wanted_.end())
                wanted_.push_back({first, row, column, row + 1});
            else
                ++above->bottom;
        }
}

void Patcher::add(const Piece& piece, Surface& surface) {
    for (const auto& [left, top, right, bottom] : wanted_)
        strokes_.push_back(
            {piece,
             surface,
             {left * TILE, top * TILE, std::min(right * TILE, width_), std::min(bottom * TILE, height_)}});
}

const std::vector<Stroke>& Patcher::patch(const Drawing& drawing) {
    findChanges(drawing);
    strokes_.clear();
    // From the top down, to know what is hidden.
    for (auto placed = placed_.rbegin(); placed != placed_.rend(); ++placed) {
        findWanted(*placed);
        if (wanted_.empty()) continue;
        add(*placed->piece, *placed->surface);
        // Strips come after their piece here, so once reversed they are drawn before it and lie
        // beneath it. They share its wanted_ tiles, so findWanted() mustn't run in between.
        for (std::size_t side = 0; side < 4; ++side)
            if (const auto fringe = fringeOf(*placed->piece, side, *placed->surface))
                add(*fringe, *placed->surface);
    }
    std::ranges::reverse(strokes_);
    return strokes_;
}

} // namespace platform
