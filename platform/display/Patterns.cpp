/*
 * Builds larger pictures out of small textures. Most of it composes containers of images, where a
 * negative width or height in a place mirrors the image about that place's origin. NineSlice has
 * no children: it cuts its texture into nine parts once, and works out where they go at each
 * draw() from its present size.
 */
#include "platform/display/Patterns.h"

#include "platform/display/Painter.h"

#include <cmath>

namespace platform {

std::shared_ptr<Container> mirrored(const Texture& half) {
    auto whole = make<Container>();
    whole->add<Image>(half);
    const auto right = whole->add<Image>(half);
    // Scaled by -1 it runs leftwards from its position: a half 50 wide sits at 100 and fills 50 to
    // 100.
    right->setX(2 * half.width());
    right->setScaleX(-1);
    return whole;
}

std::shared_ptr<Container> fourParts(const Texture& quarter, double width, double height) {
    auto whole = make<Container>();
    for (const double down : {1, -1})
        for (const double across : {1, -1})
            whole->add<Image>(quarter)->setPlace(
                {-across * width, -down * height, across * width, down * height});
    return whole;
}

Tiles::Tiles(Texture texture, int across, int down)
    : texture_(std::move(texture)),
      across_(across),
      down_(down),
      tileWidth_(texture_.width()),
      tileHeight_(texture_.height()) {
    build();
}

void Tiles::setTileSize(double width, double height) {
    tileWidth_ = width;
    tileHeight_ = height;
    build();
}

void Tiles::build() {
    // Starts afresh, so images from an earlier build() and whatever else was added to this
    // container are gone.
    removeAll();
    for (int row = 0; row < down_; ++row)
        for (int column = 0; column < across_; ++column)
            add<Image>(texture_)->setPlace({column * tileWidth_, row * tileHeight_, tileWidth_, tileHeight_});
}

std::shared_ptr<Container> border(double width, double height, const Texture& corner, const Texture& edge,
                                  double cornerWidth, double cornerHeight, double tileWidth,
                                  double tileHeight) {
    auto frame = make<Container>();
    for (const auto& [right, bottom] : {std::pair(0, 0), {1, 0}, {1, 1}, {0, 1}})
        frame->add<Image>(corner)->setPlace({right * width, bottom * height,
                                             right ? -cornerWidth : cornerWidth,
                                             bottom ? -cornerHeight : cornerHeight});
    // Rounded up, so no gap is left: a width of 200 with corners of 20 and tiles of 30 gives 160 /
    // 30, so 6 tiles that reach 20 into the corner. Corners that leave no room give no tiles.
    const int across = static_cast<int>(std::ceil((width - 2 * cornerWidth) / tileWidth));
    // Divided by the tile's width too, as the strips at the sides are turned and their tiles'
    // widths run down the frame.
    const int down = static_cast<int>(std::ceil((height - 2 * cornerHeight) / tileWidth));
    const auto strip = [&](int count, double turn, double x, double y) {
        const auto tiles = frame->add<Tiles>(edge, count);
        tiles->setTileSize(tileWidth, tileHeight);
        tiles->setRotation(turn);
        tiles->setPosition(x, y);
    };
    // Each strip turns about its own start and goes clockwise round the frame, which brings its
    // tiles' tops outwards.
    strip(across, 0, cornerWidth, 0);
    strip(across, 180, width - cornerWidth, height);
    strip(down, -90, 0, height - cornerHeight);
    strip(down, 90, width, cornerHeight);
    return frame;
}

NineSlice::NineSlice(Texture texture, const Rect& middle)
    : texture_(std::move(texture)), middle_(middle), width_(texture_.width()), height_(texture_.height()) {
    // Still the texture's own size here, so the cuts are in its pixels. Later sizes leave the
    // parts alone.
    const std::array columns{0.0, middle.x, middle.right(), width_},
        rows{0.0, middle.y, middle.bottom(), height_};
    for (std::size_t i = 0; i < parts_.size(); ++i) {
        const std::size_t row = i / 3, column = i % 3;
        parts_[i] = texture_.part(
            {columns[column], rows[row], columns[column + 1] - columns[column], rows[row + 1] - rows[row]});
    }
}

void NineSlice::setWidth(double width) {
    width_ = std::max(0.0, boxSize(width, scaleX()));
    changed();
}

void NineSlice::setHeight(double height) {
    height_ = std::max(0.0, boxSize(height, scaleY()));
    changed();
}

std::string_view NineSlice::name() const {
    const std::string_view own = DisplayObject::name();
    return own.empty() ? texture_.name() : own;
}

void NineSlice::draw(Painter& painter) const {
    // Corners that don't fit are drawn smaller.
    const auto cuts = [](double from, double to, double whole, double size) {
        // With a texture of 30 and a middle from 10 to 20, a size of 50 is cut at 0, 10, 40 and
        // 50. A size of 10 halves the corners: 0, 5, 5 and 10, and the empty middle is skipped
        // below.
        const double fixed = from + whole - to, scale = fixed > size ? size / fixed : 1;
        return std::array{0.0, from * scale, size - (whole - to) * scale, size};
    };
    const auto columns = cuts(middle_.x, middle_.right(), texture_.width(), width_);
    const auto rows = cuts(middle_.y, middle_.bottom(), texture_.height(), height_);
    for (std::size_t i = 0; i < parts_.size(); ++i) {
        const std::size_t row = i / 3, column = i % 3;
        const Rect place{columns[column], rows[row], columns[column + 1] - columns[column],
                         rows[row + 1] - rows[row]};
        if (!place.empty()) painter.draw(parts_[i], place);
    }
}

} // namespace platform
