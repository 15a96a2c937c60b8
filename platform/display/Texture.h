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
    /// Rows of red, green, blue and alpha bytes, alpha not multiplied in.
    Picture(int width, int height, std::span<const std::uint8_t> rgba, std::string name = {});

    /// PNG or JPEG, told by content. The name is for error messages.
    static Picture decode(std::span<const std::uint8_t> file, std::string name);
    static Picture load(const std::string& path);
    /// Decodes on a worker and hands over the picture between frames.
    static void decodeLater(std::vector<std::uint8_t> file, std::string name,
                            std::function<void(Picture)> done);

    explicit operator bool() const { return pixels_ != nullptr; }
    int width() const { return width_; }
    int height() const { return height_; }
    const std::string& name() const { return name_; }
    const std::string& error() const { return error_; }
    std::span<const std::uint8_t> rgba() const;

private:
    int width_ = 0, height_ = 0;
    std::shared_ptr<const std::vector<std::uint8_t>> pixels_;
    std::string name_, error_;
};

class Surface;

/// A picture, or a part of one, for the graphics card. Copies are cheap and share it, and it lives as long as
/// somebody holds or draws it.
class Texture {
public:
    Texture() = default;
    explicit Texture(const Picture& picture);
    static Texture ofColor(int width, int height, std::uint32_t rgb, double alpha = 1);
    /// What is drawn where a picture is missing.
    static Texture missing();

    /// A part of this one. A frame says how the part, cut to its content, lies in the whole: the frame's x
    /// and y are those of its corner seen from the part's, so zero or less.
    Texture part(const Rect& region, std::string name = {}, const Rect& frame = {}) const;

    /// Puts a picture over a part of this one. The letters of an outline font come into their sheet so.
    void write(int x, int y, const Picture& picture);

    explicit operator bool() const { return surface_ != nullptr; }
    bool operator==(const Texture&) const = default;
    double width() const { return frame_.width; }
    double height() const { return frame_.height; }
    std::string_view name() const { return name_ ? std::string_view(*name_) : std::string_view(); }

private:
    friend class Painter;
    std::shared_ptr<Surface> surface_;
    Rect region_, frame_;
    std::shared_ptr<const std::string> name_;
};

} // namespace platform
