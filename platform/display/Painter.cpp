/*
 * Flattens display objects into a Drawing, a list of four-cornered pieces and the calls that name
 * their surfaces. drawSeen() folds an object's matrix, alpha, tint and blend into state_ and lets
 * it draw itself. The draw() methods for textures and drawings turn their input into pieces with
 * places, surface pixels and packed colours. put() drops what can't be seen, settles look, level
 * and source, and passes the rest to append(), by way of appendInside() if a clip cuts it.
 * sourceOf() has to run before append(), which writes to the last call.
 */
#include "platform/display/Painter.h"

#include "platform/display/Surface.h"

#include <bit>
#include <cmath>

namespace platform {

namespace {

constexpr float channel(std::uint32_t rgb, int shift) {
    return static_cast<float>(rgb >> shift & 0xFF) * (1.0F / 255);
}

/// Red, green, blue and alpha, worked out at once.
using Channels = float __attribute__((vector_size(16)));
using Bytes = std::int32_t __attribute__((vector_size(16)));

// Packed colours hold red in the lowest byte and alpha in the highest, unlike the rgb numbers that
// channel() reads, where red is at bit 16.
Channels channels(std::uint32_t color) {
    const auto byte = [color](int shift) { return static_cast<std::int32_t>(color >> shift & 0xFF); };
    return __builtin_convertvector(Bytes{byte(0), byte(8), byte(16), byte(24)}, Channels) * (1.0F / 255);
}

std::uint32_t bytes(Channels color) {
    const Channels none{}, full = none + 1;
    // Both bounds are needed, as a value outside 0 to 1 would spill into the next byte. The added
    // half rounds: 0.5 becomes 128.
    color = color > none ? color : none;
    const Bytes all = __builtin_convertvector((color < full ? color : full) * 255 + 0.5F, Bytes);
    return static_cast<std::uint32_t>(all[0] | all[1] << 8 | all[2] << 16 | all[3] << 24);
}

/// Roughly, read off the number's bits.
int eighthsOfLog2(float value) { return (std::bit_cast<int>(value) - std::bit_cast<int>(1.0F)) >> 20; }

std::uint16_t whole(double value) { return static_cast<std::uint16_t>(static_cast<int>(value + 0.5)); }

// The edges are kept as 16-bit pixel numbers, so a region has to lie between 0 and 65535.
std::array<std::uint16_t, 4> limits(const Rect& region) {
    return {whole(region.x), whole(region.y), whole(region.right()), whole(region.bottom())};
}

} // namespace

Painter::Painter(Drawing& drawing, const std::optional<Rect>& visible) : drawing_(drawing) {
    constexpr double far = 1e9;
    const Rect area = visible.value_or(Rect{-far, -far, 2 * far, 2 * far});
    left_ = static_cast<float>(area.x);
    top_ = static_cast<float>(area.y);
    right_ = static_cast<float>(area.right());
    bottom_ = static_cast<float>(area.bottom());
    // The last drawing lets go of its pictures here.
    for (std::size_t i = 0; i < drawing.callCount; ++i) drawing.calls[i] = {};
    // Old pieces stay in the list and are overwritten. The edges need no reset, since each Clipped
    // takes back those it added.
    drawing.size = drawing.callCount = 0;
    drawing.slanted = false;
}

void Painter::drawSeen(const DisplayObject& object) {
    const State outer = state_;
    // The stored matrix serves until the object has moved. The object's own matrix applies first,
    // then that of its surroundings.
    state_.matrix = outer.matrix * (object.moved_ ? object.matrix() : object.matrix_);
    state_.color.a *= static_cast<float>(object.alpha_);
    if (object.tint_ != 0xFFFFFF) {
        state_.color.r *= channel(object.tint_, 16);
        state_.color.g *= channel(object.tint_, 8);
        state_.color.b *= channel(object.tint_, 0);
    }
    // Over counts as no choice of its own, so a child with Over inside an Add parent is added too.
    if (object.blend_ != Blend::Over) state_.blend = object.blend_;
    object.draw(*this);
    // Without this, the next sibling would inherit this object's place and colour.
    state_ = outer;
}

std::uint32_t Painter::packed(const Color& color) const {
    // Colour is multiplied by alpha here. Add stores alpha 0, so blending that keeps (1 - alpha)
    // of what lies below adds light and covers nothing. White at alpha 0.5 gives 128 in all four
    // bytes, or alpha 0 with Add.
    const float alpha = std::min(1.0F, color.a);
    return bytes(Channels{color.r, color.g, color.b, state_.blend == Blend::Add ? 0.0F : 1.0F} * alpha);
}

void Painter::draw(const Texture& texture, const Rect& place, const std::array<Point, 4>* corners,
                   bool smoothing) {
    if (!texture) return;
    const Texture::Part& part = *texture.part_;
    const Matrix& m = state_.matrix;
    // A part may fill only some of its texture's full size. If that is 100 wide and the part
    // starts at 10 and is 50 wide, a place 200 wide gives across = 2: the part starts 20 in and is
    // 100 wide.
    const double across = place.width / part.width, down = place.height / part.height;
    const double width = part.place.width * across, height = part.place.height * down;
    const Point start = m.apply(Point{place.x + part.place.x * across, place.y + part.place.y * down});

    const float x = static_cast<float>(start.x), y = static_cast<float>(start.y);
    const float ax = static_cast<float>(m.a * width), ay = static_cast<float>(m.b * width);
    const float dx = static_cast<float>(m.c * height), dy = static_cast<float>(m.d * height);
    const Rect& region = part.region;
    const float u = static_cast<float>(region.x), v = static_cast<float>(region.y);
    const float right = static_cast<float>(region.right()), bottom = static_cast<float>(region.bottom());
    const auto limit = limits(region);
    const std::uint32_t color = packed(state_.color);
    const std::uint8_t look = this->look(smoothing);

    // The matrix keeps parallel sides parallel, so one mapped corner and two side vectors give all
    // four corners, going round from the top left.
    Piece piece{{{x, y, u, v, limit, color, 0, look, 0, 0},
                 {x + ax, y + ay, right, v, limit, color, 0, look, 0, 0},
                 {x + ax + dx, y + ay + dy, right, bottom, limit, color, 0, look, 0, 0},
                 {x + dx, y + dy, u, bottom, limit, color, 0, look, 0, 0}}};
    if (corners) {
        for (std::size_t i = 0; i < 4; ++i) {
            piece[i].u = static_cast<float>(region.x + (*corners)[i].x * region.width);
            piece[i].v = static_cast<float>(region.y + (*corners)[i].y * region.height);
        }
    }
    put(piece, part.surface);
}

void Painter::draw(const Texture& texture, const std::array<Corner, 4>& corners, bool smoothing) {
    if (!texture) return;
    const Rect& region = texture.part_->region;
    const auto limit = limits(region);
    const std::uint8_t look = this->look(smoothing);
    Piece piece;
    std::uint32_t color = 0;
    for (std::size_t i = 0; i < 4; ++i) {
        const auto& [place, share, rgb, alpha] = corners[i];
        // A corner coloured like the one before reuses its packed colour, so a piece of one colour
        // is packed once.
        if (i == 0 || rgb != corners[i - 1].rgb || alpha != corners[i - 1].alpha)
            color = packed({state_.color.r * channel(rgb, 16), state_.color.g * channel(rgb, 8),
                            state_.color.b * channel(rgb, 0), state_.color.a * static_cast<float>(alpha)});
        const Point at = state_.matrix.apply(place);
        piece[i] = {static_cast<float>(at.x),
                    static_cast<float>(at.y),
                    static_cast<float>(region.x + share.x * region.width),
                    static_cast<float>(region.y + share.y * region.height),
                    limit,
                    color,
                    0,
                    look};
    }
    put(piece, texture.part_->surface);
}

void Painter::draw(const Drawing& drawing) {
    const auto& [r, g, b, a] = state_.color;
    // The stored colours are already multiplied by their alpha, so the tint has to be as well, in
    // all four channels.
    const Channels tint = Channels{r, g, b, state_.blend == Blend::Add ? 0.0F : 1.0F} * a;
    // The piece is taken by value: the stored drawing stays as it is and can be drawn again
    // elsewhere.
    drawing.forEach([&](Piece piece, const std::shared_ptr<Surface>& surface) {
        for (Vertex& corner : piece) {
            const Point place = state_.matrix.apply(Point{corner.x, corner.y});
            corner.x = static_cast<float>(place.x);
            corner.y = static_cast<float>(place.y);
            corner.color = bytes(channels(corner.color) * tint);
        }
        put(piece, surface);
    });
}

std::uint8_t Painter::look(bool smoothing) const {
    return static_cast<std::uint8_t>((state_.blend == Blend::Opaque ? Drawing::Opaque : 0)
                                     | (smoothing ? 0 : Drawing::Rough));
}

void Painter::put(Piece& piece, const std::shared_ptr<Surface>& surface) {
    const auto [left, right] = std::minmax({piece[0].x, piece[1].x, piece[2].x, piece[3].x});
    const auto [top, bottom] = std::minmax({piece[0].y, piece[1].y, piece[2].y, piece[3].y});
    // Written as a negation so that a piece with NaN places, for which each comparison fails, is
    // dropped too.
    if (!(right > left_ && left < right_ && bottom > top_ && top < bottom_)) return;
    bool crossed = false;
    for (const auto& edge : edges_) {
        int inside = 0;
        for (const Vertex& corner : piece) inside += edge(corner) >= 0;
        // Four corners beyond the same edge leave nothing to see. A piece that misses the clip
        // without this goes on to appendInside(), which ends up with no corners.
        if (inside == 0) return;
        crossed |= inside < 4;
    }
    drawing_.slanted |= piece[0].x != piece[1].x && piece[0].y != piece[1].y;

    // Pixels of the picture for each pixel of the screen, squared, along the first two sides.
    const auto density = [&](int from, int to) {
        const Vertex &a = piece[static_cast<std::size_t>(from)], &b = piece[static_cast<std::size_t>(to)];
        const float u = b.u - a.u, v = b.v - a.v, x = b.x - a.x, y = b.y - a.y;
        // The tiny addend keeps a side of no length from dividing by zero.
        return (u * u + v * v) / (x * x + y * y + 1e-12F);
    };
    const float across = density(0, 1), down = density(1, 2);
    // Only these two bits are kept. The others and the level depend on the size on screen, which
    // may differ when a stored drawing is drawn again.
    std::uint8_t look = piece[0].look & (Drawing::Opaque | Drawing::Rough), level = 0;
    // A density below 1 means that the picture is enlarged along that side.
    if (look & Drawing::Rough)
        look |= (across < 1 ? Drawing::RoughAcross : 0) | (down < 1 ? Drawing::RoughDown : 0);
    constexpr float sharp = 4;
    // Densities are squares, so 4 means shrunk to half. A picture shrunk to a quarter has 16, and
    // 16 / 4 = 4 gives level 16, eight for each doubling. The lesser density decides, so a picture
    // squeezed one way only stays sharp.
    if (const float both = std::min(across, down); both > sharp && surface->width > 2)
        level = static_cast<std::uint8_t>(std::min(255, eighthsOfLog2(both / sharp)));
    // Asked for only after the checks above, so that a dropped piece takes no slot and opens no
    // call.
    const std::uint8_t source = sourceOf(surface);
    for (Vertex& corner : piece) corner.source = source, corner.look = look, corner.level = level;
    if (crossed)
        appendInside(piece);
    else
        append(piece);
}

/// Pieces of several pictures share a draw call.
std::uint8_t Painter::sourceOf(const std::shared_ptr<Surface>& surface) {
    Drawing& drawing = drawing_;
    // Only the last call may take more pieces. Joining an earlier one would paint the piece
    // beneath those that came between.
    if (drawing.callCount > 0) {
        auto& call = drawing.calls[drawing.callCount - 1];
        for (std::size_t i = 0; i < call.used; ++i)
            if (call.sources[i] == surface) return static_cast<std::uint8_t>(i);
        if (call.used < Drawing::SOURCES) {
            call.sources[call.used] = surface;
            return static_cast<std::uint8_t>(call.used++);
        }
    }
    if (drawing.callCount == drawing.calls.size()) drawing.calls.emplace_back();
    // A call used again here was emptied by the constructor, so its reduced bits start at 0. It
    // begins where the one before ends.
    auto& call = drawing.calls[drawing.callCount++];
    call.sources[0] = surface;
    call.used = 1;
    call.end = drawing.size;
    return 0;
}

void Painter::append(const Piece& piece) {
    Drawing& drawing = drawing_;
    if (drawing.size == drawing.pieces.size())
        drawing.pieces.resize(std::max<std::size_t>(16, drawing.size * 2));
    drawing.pieces[drawing.size++] = piece;
    auto& call = drawing.calls[drawing.callCount - 1];
    call.end = drawing.size;
    // One corner speaks for all, because put() gives the four the same source and level.
    if (piece[0].level > 0) call.reduced |= 1U << piece[0].source;
}

void Painter::appendInside(const Piece& piece) {
    const auto between = [](const Vertex& from, const Vertex& to, float share) {
        const auto mixed = [share](auto a, auto b) { return a + (b - a) * share; };
        Vertex result = from;
        result.x = mixed(from.x, to.x);
        result.y = mixed(from.y, to.y);
        result.u = mixed(from.u, to.u);
        result.v = mixed(from.v, to.v);
        result.color = bytes(mixed(channels(from.color), channels(to.color)));
        return result;
    };
    // Each edge adds at most one corner. Rounding may add another, which may be left out.
    std::array<Vertex, 32> now, next;
    std::size_t count = 4;
    std::copy(piece.begin(), piece.end(), now.begin());
    // Each edge cuts the outline that the last one left: corners inside stay, and a side that
    // crosses gets a new corner on the edge. Once nothing is left, the remaining rounds do
    // nothing.
    for (const auto& edge : edges_) {
        std::size_t left = 0;
        for (std::size_t i = 0; i < count && left + 2 < next.size(); ++i) {
            const Vertex &from = now[i], &to = now[(i + 1) % count];
            const float here = edge(from), there = edge(to);
            if (here >= 0) next[left++] = from;
            // Exactly one end is inside, so the divisor can't be 0. With 3 here and -1 there, the
            // cut lies at 3 / 4 of the way.
            if ((here >= 0) != (there >= 0)) next[left++] = between(from, to, here / (here - there));
        }
        std::copy_n(next.begin(), count = left, now.begin());
    }
    // Splits the outline into pieces that share its first corner. Five corners give 0 1 2 3 and 0
    // 3 4 4, the last one repeated to fill the piece. Fewer than three give none.
    for (std::size_t i = 1; i + 1 < count; i += 2)
        append({now[0], now[i], now[i + 1], now[std::min(i + 2, count - 1)]});
}

// Edges of nested clips add up, and the destructor cuts the list back to its former length, so
// clips must end in the reverse order of their making.
Painter::Clipped::Clipped(Painter& painter, const std::optional<Rect>& clip)
    : painter_(painter), before_(painter.edges_.size()) {
    if (!clip) return;
    const Matrix& m = painter.state_.matrix;
    const std::array<Point, 4> corners{
        m.apply(Point{clip->x, clip->y}), m.apply(Point{clip->right(), clip->y}),
        m.apply(Point{clip->right(), clip->bottom()}), m.apply(Point{clip->x, clip->bottom()})};
    // A mirroring matrix makes the corners go round the other way. The sign turns the edges back,
    // so that inside stays positive. For an upright clip, the top edge from (0, 0) to (10, 0)
    // gives a = 0, b = 1, c = 0, which means y >= 0.
    const double turn = m.determinant() < 0 ? -1 : 1;
    for (std::size_t i = 0; i < 4; ++i) {
        const Point &from = corners[i], &to = corners[(i + 1) % 4];
        const double length = std::hypot(to.x - from.x, to.y - from.y);
        // An empty clip has no edges to speak of, and lets nothing through.
        const double a = length > 0 ? turn * (from.y - to.y) / length : 0;
        const double b = length > 0 ? turn * (to.x - from.x) / length : 0;
        painter.edges_.push_back({static_cast<float>(a), static_cast<float>(b),
                                  static_cast<float>(length > 0 ? -a * from.x - b * from.y : -1)});
    }
}

} // namespace platform
