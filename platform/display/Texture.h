#pragma once

#include "platform/display/Geometry.h"

#include <cstdint>
#include <functional>
#include <memory>
#include <span>
#include <string>
#include <string_view>
#include <vector>

namespace platform {

/// A decoded picture in memory; copies share it. One that couldn't be read is false and tells why.
class Picture {
public:
    Picture() = default;
    /// Rows of red, green, blue and alpha bytes.
    Picture(int width, int height, std::span<const std::uint8_t> rgba, std::string name = {});

    /// PNG or JPEG, told by content. The name is for error messages.
    static Picture decode(std::span<const std::uint8_t> file, std::string name);
    static Picture load(const std::string& path);
    /// For long runs that nobody looks at: a PNG gives its size, and nothing to see.
    static inline bool areBlank = false;
    /// Decodes on a worker and hands over the picture between frames.
    static void decodeLater(std::vector<std::uint8_t> file, std::string name,
                            std::function<void(Picture)> done);

    explicit operator bool() const { return pixels_ != nullptr; }
    int width() const { return width_; }
    int height() const { return height_; }
    const std::string& name() const { return name_; }
    const std::string& error() const { return error_; }
    /// Rows of red, green, blue and alpha bytes, the colours multiplied by alpha.
    std::span<const std::uint8_t> pixels() const;

private:
    friend class Surface;
    static Picture read(std::span<const std::uint8_t> file, std::string name);
    const Picture& logged() const;

    int width_ = 0, height_ = 0;
    std::shared_ptr<const std::uint8_t[]> pixels_;
    std::string name_, error_;
};

class Surface;

/// A picture, or a part of one, for the graphics card. Copies are cheap and share it, and it lives as long as
/// somebody holds or draws it.
class Texture {
public:
    Texture() = default;
    explicit Texture(const Picture& picture);
    static Texture ofColor(double width, double height, std::uint32_t rgb, double alpha = 1);
    static const Texture& white();
    /// What is shown where a picture is missing.
    static const Texture& missing();

    /// A part of this one. If the part was cut to its content, the frame is the whole as seen from the part's
    /// corner, so its x and y are zero or less.
    Texture part(const Rect& region, std::string name = {}, const Rect& frame = {}) const;
    /// The same pixels, for others of another size.
    Texture stretched(double width, double height) const;

    explicit operator bool() const { return part_ != nullptr; }
    bool operator==(const Texture&) const = default;
    double width() const { return part_ ? part_->width : 0; }
    double height() const { return part_ ? part_->height : 0; }
    std::string_view name() const { return part_ ? std::string_view(part_->name) : std::string_view(); }

    /// Puts a picture over a part of this one, for pages of letters that grow.
    void write(int x, int y, const Picture& picture) const;

private:
    friend class Painter;
    friend class Renderer;
    friend class RenderTexture;
    /// Its pixels on the surface, the size it has for others, and where in that the pixels lie.
    struct Part {
        std::shared_ptr<Surface> surface;
        Rect region;
        double width, height;
        Rect place;
        std::string name;
    };
    explicit Texture(Part part) : part_(std::make_shared<const Part>(std::move(part))) {}

    std::shared_ptr<const Part> part_;
};

/// A point of a drawn shape, and the point of the texture that lies there as a share of its size.
struct Corner {
    Point place, texture;
    std::uint32_t rgb = 0xFFFFFF;
    double alpha = 1;
};

} // namespace platform
