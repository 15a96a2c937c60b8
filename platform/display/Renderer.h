#pragma once

#include "platform/display/Geometry.h"

#include <cstdint>
#include <memory>
#include <utility>
#include <vector>

namespace platform {

class Stage;
class Texture;

/// Draws the stage with the OpenGL ES 3 context that is current. It draws into a picture of its own of the
/// stage's size, so that a shot is the same in a window of any size.
class Renderer {
public:
    /// A graphics card draws each frame whole, in a few calls, and smooths slanted edges with several samples
    /// a pixel. Where OpenGL is only software, it is left the 3D views and the window: the rest is drawn
    /// by Patcher and Raster, with a third of the work.
    enum class Graphics { Card, Software };
    /// Those of the current context.
    static Graphics graphics();

    Renderer(int width, int height, Graphics graphics = Renderer::graphics());
    ~Renderer();

    /// True when the system took the context, and with it all that the graphics card held. Then another
    /// renderer, in a new context, brings everything there again.
    bool isLost() const;
    /// Draws one frame. Where nothing has changed since the last one, that stays as it is.
    void render(Stage& stage);
    /// How many frames it has drawn.
    std::uint64_t frames() const;
    /// Brings the last frame into the window, as large as fits, in the middle.
    void present(int windowWidth, int windowHeight) const;
    /// Waits until the last frame is drawn, where no window shows it.
    void finish() const;
    /// The last frame: rows from the top, red, green, blue, alpha.
    std::vector<std::uint8_t> readPixels() const;

    /// OpenGL's name for the picture that a texture lies in, and which share of that it is. For 3D views.
    std::pair<unsigned, Rect> find(const Texture& texture);
    /// Expires when the renderer goes, and with it all that was put on the graphics card.
    std::weak_ptr<void> life() const;

private:
    struct Parts;
    std::unique_ptr<Parts> parts_;
};

} // namespace platform
