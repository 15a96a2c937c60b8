#pragma once

#include "platform/display/DisplayObject.h"
#include "platform/display/Texture.h"

#include <array>
#include <optional>

namespace platform {

/// Pieces of pictures ready for the graphics card, four corners each, in few draw calls.
struct Drawing {
    struct Vertex {
        float x, y;
        /// The pixel of the surface that lies there, and the left, top, right and bottom that it may not
        /// pass.
        float u, v;
        std::array<std::uint16_t, 4> region;
        std::uint32_t color;
        std::uint8_t source, look, level, unused;
    };
    /// Its corners go round.
    using Piece = std::array<Vertex, 4>;
    enum Look : std::uint8_t { Opaque = 1, Rough = 2, RoughAcross = 4, RoughDown = 8 };

    /// Inside is where x a + y b + c isn't negative.
    struct Edge {
        float a, b, c;
        float operator()(const Vertex& at) const { return at.x * a + at.y * b + c; }
    };

    static constexpr std::size_t SOURCES = 8;
    struct Call {
        std::array<std::shared_ptr<Surface>, SOURCES> sources;
        std::size_t used = 0, end = 0;
        /// A bit for each source that is drawn so small that it needs smaller copies.
        unsigned reduced = 0;
    };

    std::vector<Piece> pieces;
    std::vector<Call> calls;
    /// Those of the clips, while it is painted.
    std::vector<Edge> edges;
    /// The lists keep their room when a new drawing begins, so these tell what counts.
    std::size_t size = 0, callCount = 0;
    /// Whether edges run across pixels, so that it takes several samples a pixel to make them smooth.
    bool slanted = false;

    /// Hands over each piece with its surface, the lowest first.
    template <class Take> void forEach(const Take& take) const {
        for (std::size_t call = 0, at = 0; call < callCount; ++call)
            for (; at < calls[call].end; ++at) take(pieces[at], calls[call].sources[pieces[at][0].source]);
    }
};

/// Turns display objects into a drawing. It knows nothing of OpenGL.
class Painter {
public:
    /// What lies wholly outside the visible rectangle is left out.
    explicit Painter(Drawing& drawing, const std::optional<Rect>& visible = {});

    /// An object in its place in the one that is being drawn.
    void draw(const DisplayObject& object) {
        constexpr double unseen = 0.01;
        if (object.visible_ && object.alpha_ > unseen) drawSeen(object);
    }
    /// A texture over a rectangle in own units. The corners say which point of it lies at each, clockwise.
    void draw(const Texture& texture, const Rect& place, const std::array<Point, 4>* corners = nullptr,
              bool smoothing = true);
    /// A piece with four corners that go round.
    void draw(const Texture& texture, const std::array<Corner, 4>& corners, bool smoothing = true);
    /// A whole drawing again.
    void draw(const Drawing& drawing);

    /// While it lives, only what lies in a rectangle in own units is drawn.
    class Clipped {
    public:
        Clipped(Painter& painter, const std::optional<Rect>& clip);
        ~Clipped() { painter_.edges_.resize(before_); }
        Clipped(const Clipped&) = delete;

    private:
        Painter& painter_;
        std::size_t before_;
    };

private:
    using Vertex = Drawing::Vertex;
    using Piece = Drawing::Piece;
    struct Color {
        float r = 1, g = 1, b = 1, a = 1;
    };
    struct State {
        Matrix matrix;
        Color color;
        Blend blend = Blend::Over;
    };

    void drawSeen(const DisplayObject& object);
    std::uint32_t packed(const Color& color) const;
    std::uint8_t look(bool smoothing) const;
    std::uint8_t sourceOf(const std::shared_ptr<Surface>& surface);
    void put(Piece& piece, const std::shared_ptr<Surface>& surface);
    /// Appends, in pieces, what lies inside all edges.
    void appendInside(const Piece& piece);
    void append(const Piece& piece);

    Drawing& drawing_;
    State state_;
    std::vector<Drawing::Edge>& edges_ = drawing_.edges;
    float left_, top_, right_, bottom_;
};

} // namespace platform
