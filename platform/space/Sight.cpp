/*
 * Draws a scene with OpenGL ES and finds the surface under a point. The constructor walks the
 * scene once and keeps a matrix into the camera's space for each visible node that has surfaces.
 * Drawing, picking and covering all work from that list, so later moves of a node don't reach it.
 * Buffers and shaders are made when first drawn with and kept by way of the triangles. The list
 * points into the scene, which must outlive it.
 */
#include "platform/space/Sight.h"

#include "platform/display/Renderer.h"
#include "platform/display/Shaders.h"

#include <GLES3/gl3.h>
#include <glm/gtc/matrix_inverse.hpp>
#include <glm/gtc/type_ptr.hpp>
#include <glm/gtx/intersect.hpp>

#include <algorithm>
#include <map>

namespace platform {

namespace {

// Program puts the version line and the macros PICTURE, LIT and TINT in front of both shaders. The
// tint is multiplied by its alpha here, as the blending in Sight::draw expects. In the camera's
// space the eye is at the origin, so the negated direction of a point leads to the eye.
constexpr const char* vertexShader = R"(
uniform mat4 toCamera, projection;
uniform mat3 turn;
uniform vec4 region, paint;
layout(location = 0) in vec3 place;
layout(location = 1) in vec3 normal;
layout(location = 2) in vec2 texel;
layout(location = 3) in vec4 color;
out vec2 spot;
TINT out vec4 tint;
out vec4 facing; // its direction, and how much of that is towards the eye

void main() {
    vec4 seen = toCamera * vec4(place, 1.0);
    gl_Position = projection * seen;
    spot = region.xy + texel * region.zw;
    tint = paint * color;
    tint.rgb *= tint.a;
    facing.xyz = normalize(turn * normal);
    facing.w = -dot(facing.xyz, normalize(seen.xyz));
}
)";

// Shadows are warm. What is polished has dark edges, mirrors a darker band below its middle, and gleams.
constexpr const char* fragmentShader = R"(
precision highp float;
uniform sampler2D source;
uniform float polish;
in vec2 spot;
TINT in vec4 tint;
in vec4 facing;
out vec4 result;

void main() {
    result = tint;
#if PICTURE
    result *= texture(source, spot, -0.6);
#endif
#if LIT
    vec4 way = facing * inversesqrt(dot(facing.xyz, facing.xyz));
    float lamp = dot(way.xyz, vec3(-0.3, 0.45, 0.84));
    float edge = clamp((0.62 - way.w) * 3.5, 0.0, 1.0);
    float band = max(1.0 - abs(lamp - 0.68) * 5.0, 0.0);
    float light = clamp(lamp * 0.75 + 0.4, 0.0, 1.0) * (1.0 - polish * max(edge, band * 0.45));
    float gleam = clamp((lamp - 0.9) * 10.0, 0.0, 1.0);
    result.rgb *= mix(vec3(0.36, 0.13, 0.24), vec3(1.04), light);
    result.rgb += gleam * gleam * polish * polish * result.a * vec3(0.5, 0.45, 0.55);
#endif
}
)";

/// One for each kind of material: graphics in software have little time for each pixel.
struct Program {
    Program(const Renderer& renderer, bool withPicture, bool lit)
        : renderer(renderer.life()), name([&] {
              // The version has to be the very first line of a shader. A bool becomes 0 or 1,
              // which the #if lines can read.
              const std::string head = "#version 300 es\n#define PICTURE " + std::to_string(withPicture)
                                       + "\n#define LIT " + std::to_string(lit) + "\n#define TINT "
                                       + (withPicture ? "flat" : "smooth");
              return linkProgram(head + vertexShader, head + fragmentShader);
          }()) {}
    ~Program() {
        // Once the renderer is gone, its program names mean nothing and mustn't be given to
        // OpenGL.
        if (!renderer.expired()) glDeleteProgram(name);
    }
    Program(const Program&) = delete;
    GLint uniform(const char* called) const { return glGetUniformLocation(name, called); }

    const std::weak_ptr<void> renderer;
    const GLuint name;
    // These are initialised after the name above, which they need, so the order of the fields
    // matters. A uniform that a variant doesn't use, such as polish without LIT, gets -1, which
    // the glUniform calls ignore.
    const GLint toCamera = uniform("toCamera"), projection = uniform("projection"), turn = uniform("turn"),
                region = uniform("region"), paint = uniform("paint"), polish = uniform("polish");
};

struct Programs {
    const Program& of(const Renderer& with, const Material& look) {
        const bool withPicture = static_cast<bool>(look.texture);
        // A program is compiled only if its pair of flags is new, so there are four at most. It is
        // built in place because it can't be copied, and a map never moves its entries, so the
        // reference stays good.
        return made.try_emplace({withPicture, look.lit}, with, withPicture, look.lit).first->second;
    }

    std::weak_ptr<void> renderer;
    std::map<std::pair<bool, bool>, Program> made = {};
};

/// What the graphics card holds for some triangles. It goes with them, and the programs with the last of
/// them.
struct Card {
    Card(const Renderer& renderer, const Triangles& triangles) {
        // This weak pointer doesn't keep the programs alive; the cards do. If the last card or the
        // renderer has gone, a new set is begun.
        static std::weak_ptr<Programs> shared;
        programs = shared.lock();
        if (!programs || programs->renderer.expired())
            shared = programs = std::make_shared<Programs>(Programs{renderer.life()});
        glGenVertexArrays(1, &corners);
        glBindVertexArray(corners);
        glGenBuffers(2, buffers.data());
        const auto fill = [](GLenum kind, GLuint buffer, const auto& list) {
            glBindBuffer(kind, buffer);
            glBufferData(kind, static_cast<GLsizeiptr>(list.size() * sizeof list[0]), list.data(),
                         GL_STATIC_DRAW);
        };
        fill(GL_ARRAY_BUFFER, buffers[0], triangles.vertices);
        // The vertex array bound above remembers this buffer, so Sight::draw has to bind nothing
        // but the array.
        fill(GL_ELEMENT_ARRAY_BUFFER, buffers[1], triangles.indices);
        GLuint field = 0;
        std::size_t offset = 0;
        // The counts follow the order of the fields in Triangles::Vertex and the locations in the
        // vertex shader: place, normal, texel, color. They start at bytes 0, 12, 24 and 32 of 48.
        // A change to one of the three needs the same change in the others.
        for (const int floats : {3, 3, 2, 4}) {
            glEnableVertexAttribArray(field);
            glVertexAttribPointer(field++, floats, GL_FLOAT, GL_FALSE, sizeof(Triangles::Vertex),
                                  reinterpret_cast<void*>(offset));
            offset += floats * sizeof(float);
        }
    }
    ~Card() {
        if (programs->renderer.expired()) return;
        glDeleteVertexArrays(1, &corners);
        glDeleteBuffers(2, buffers.data());
    }
    Card(const Card&) = delete;

    // The card is made at the first drawing, and again if the renderer it was made for has gone.
    // While it is kept, changes to the vertices or indices don't reach it.
    static const Card& of(const Renderer& renderer, const Triangles& triangles) {
        const auto* card = static_cast<const Card*>(triangles.card.get());
        if (!card || card->programs->renderer.expired())
            triangles.card = std::make_shared<Card>(renderer, triangles);
        return *static_cast<const Card*>(triangles.card.get());
    }

    std::shared_ptr<Programs> programs;
    GLuint corners = 0;
    std::array<GLuint, 2> buffers{};
};

// A point is scaled first, then turned about z, about x and by the attitude, and moved last, since
// the rightmost factor acts first. The quaternion's constructor takes w before x, y and z.
glm::mat4 matrixOf(const Node& node) {
    const auto& [x, y, z, w] = node.attitude;
    glm::mat4 matrix = glm::translate(glm::mat4(1), glm::vec3(node.x, node.y, node.z))
                       * glm::mat4_cast(glm::quat(w, x, y, z));
    matrix = glm::rotate(matrix, static_cast<float>(glm::radians(node.rotationX)), {1, 0, 0});
    matrix = glm::rotate(matrix, static_cast<float>(glm::radians(node.rotationZ)), {0, 0, 1});
    return glm::scale(matrix, glm::make_vec3(node.scale.data()));
}

/// How a node lies in the space round another one that holds it.
std::optional<glm::mat4> matrixOf(const Node& wanted, const Node& in) {
    // Nodes are told apart by address, not by name. The matrix of the outer node itself is part of
    // the result, which matches Sight::gather, where the scene's own matrix counts too.
    if (&wanted == &in) return matrixOf(in);
    for (const auto& child : in.children)
        if (const auto inner = matrixOf(wanted, *child)) return matrixOf(in) * *inner;
    return std::nullopt;
}

/// The corners of the box round some triangles, as a camera sees them.
std::array<glm::vec4, 8> boxOf(const Triangles& triangles, const glm::mat4& toStage) {
    std::array<glm::vec4, 8> box;
    for (int corner = 0; corner < 8; ++corner) {
        const auto side = [&](int axis) {
            // Each bit of the number chooses a side on one axis: corner 5, binary 101, takes the
            // most of x, the least of y and the most of z.
            return (corner >> axis & 1 ? triangles.most : triangles.least)[axis];
        };
        box[corner] = toStage * glm::vec4(side(0), side(1), side(2), 1);
    }
    return box;
}

// A box is out of sight if all its corners lie beyond the same edge. With x = 3 and w = 2 at every
// corner it is off to the right, as 3 > 2. Comparing with w instead of dividing by it keeps this
// right for corners behind the eye. A box that passes may still be invisible, which costs only
// some drawing.
bool isOutOfSight(const std::array<glm::vec4, 8>& box) {
    for (const int axis : {0, 1})
        for (const float side : {-1.0F, 1.0F})
            if (std::ranges::all_of(box, [&](const glm::vec4& seen) { return side * seen[axis] > seen.w; }))
                return true;
    return false;
}

} // namespace

Sight::Sight(const Node& scene, const Node& camera, const Rect& area, double near, double far) : area_(area) {
    const Node::Lens lens = camera.lens.value_or(Node::Lens{});
    const double aspect = area.width / area.height;
    // An area narrower than the lens gets a larger angle, so that the full width of the lens still
    // fits. With a lens of aspect 1 and an area of 300 by 600, the aspect is 0.5 and the tangent
    // of half the angle doubles. In a wider area the angle stays and more shows at the sides.
    const double angle = 2 * std::atan(std::tan(lens.heightAngle / 2) * std::max(1.0, lens.aspect / aspect));
    projection_ = glm::perspective(angle, aspect, near, far);
    // A camera that isn't in the scene is placed by its own values alone.
    gather(scene, glm::inverse(matrixOf(camera, scene).value_or(matrixOf(camera))));
}

void Sight::gather(const Node& node, const glm::mat4& around) {
    // A hidden node hides everything in it as well.
    if (!node.visible) return;
    const glm::mat4 matrix = around * matrixOf(node);
    if (!node.surfaces.empty()) shown_.push_back({&node, matrix});
    for (const auto& child : node.children) gather(*child, matrix);
}

void Sight::draw(Renderer& renderer, double stageHeight) const {
    struct Piece {
        // These pointers lead into shown_ and the scene, neither of which changes during the
        // drawing.
        const glm::mat4* matrix;
        const Node::Surface* surface;
        std::pair<unsigned, Rect> picture;
        /// What hides comes first, and the nearest of that, so that little is drawn in vain.
        std::pair<bool, float> turn;
    };
    std::vector<Piece> pieces;
    for (const auto& [node, matrix] : shown_)
        for (const Node::Surface& surface : node->surfaces) {
            const Material& look = surface.material;
            const auto box = boxOf(*surface.triangles, projection_ * matrix);
            if (look.alpha <= 0 || isOutOfSight(box)) continue;
            // In a perspective projection w is the distance ahead of the camera, so this is the
            // depth of the farthest corner.
            const float farthest = std::ranges::max(box, {}, [](const glm::vec4& seen) { return seen.w; }).w;
            // False sorts before true, so blended surfaces come last. Ahead of the camera z is
            // negative, so among them a node at -20 comes before one at -5.
            pieces.push_back({&matrix,
                              &surface,
                              renderer.find(look.texture),
                              {look.blended, look.blended ? matrix[3].z : farthest}});
        }
    // Stable, so that the blended surfaces of one node keep their order.
    std::ranges::stable_sort(pieces, {}, &Piece::turn);

    const auto whole = [](double value) { return static_cast<GLint>(std::lround(value)); };
    // OpenGL counts from the bottom, the stage from the top: on a stage 480 high, an area that
    // ends at 360 starts at 120.
    glViewport(whole(area_.x), whole(stageHeight - area_.bottom()), whole(area_.width), whole(area_.height));
    glEnable(GL_DEPTH_TEST);
    glEnable(GL_CULL_FACE);
    // The shaders give colours already multiplied by alpha, so the source counts in full.
    glBlendFunc(GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
    for (const auto& [matrix, surface, picture, turn] : pieces) {
        const Material& look = surface->material;
        const Card& card = Card::of(renderer, *surface->triangles);
        const Program& program = card.programs->of(renderer, look);
        const Rect& region = picture.second;
        const glm::vec3 color =
            glm::vec3(look.color >> 16 & 0xFF, look.color >> 8 & 0xFF, look.color & 0xFF) / 255.0F;
        look.blended ? glEnable(GL_BLEND) : glDisable(GL_BLEND);
        // Blended surfaces are still hidden by solid ones in front, but leave no depth of their
        // own, so they don't hide what is drawn after them.
        glDepthMask(!look.blended);
        glUseProgram(program.name);
        glUniformMatrix4fv(program.projection, 1, GL_FALSE, glm::value_ptr(projection_));
        glUniformMatrix4fv(program.toCamera, 1, GL_FALSE, glm::value_ptr(*matrix));
        // The inverse transpose keeps normals upright on their surfaces where the scale is uneven;
        // the plain matrix would tilt them.
        glUniformMatrix3fv(program.turn, 1, GL_FALSE,
                           glm::value_ptr(glm::inverseTranspose(glm::mat3(*matrix))));
        glUniform4fv(program.region, 1,
                     glm::value_ptr(glm::vec4(region.x, region.y, region.width, region.height)));
        glUniform4fv(program.paint, 1, glm::value_ptr(glm::vec4(color, look.alpha)));
        glUniform1f(program.polish, static_cast<float>(look.polish));
        glBindTexture(GL_TEXTURE_2D, picture.first);
        glBindVertexArray(card.corners);
        glDrawElements(GL_TRIANGLES, static_cast<GLsizei>(surface->triangles->indices.size()),
                       GL_UNSIGNED_INT, nullptr);
    }
}

// None if the node was hidden, has no surfaces or isn't in the scene.
const Sight::Placed* Sight::placeOf(const Node& node) const {
    const auto found = std::ranges::find(shown_, &node, &Placed::node);
    return found == shown_.end() ? nullptr : &*found;
}

const Node::Surface* Sight::pick(const Node& node, Point point) const {
    // This spares most points the test of every triangle. It also guards the next line, which
    // needs the node to have a place: the cover of one without a place is empty.
    if (!cover(node).contains(point)) return nullptr;
    const glm::mat4 toNode = glm::inverse(placeOf(node)->matrix);
    // The eye and the ray are brought into the node's space, so the triangles can be tested as
    // they are stored. Dividing by the projection's scale undoes the perspective: the middle of
    // the area gives (0, 0, -1). The last 0 makes it a direction, which the node's position
    // doesn't move.
    const glm::vec3 eye = toNode[3],
                    ray =
                        toNode
                        * glm::vec4(((point.x - area_.x) / area_.width * 2 - 1) / projection_[0][0],
                                    (1 - (point.y - area_.y) / area_.height * 2) / projection_[1][1], -1, 0);
    const Node::Surface* nearest = nullptr;
    float least = std::numeric_limits<float>::infinity();
    for (const Node::Surface& surface : node.surfaces) {
        const Triangles& all = *surface.triangles;
        const auto corner = [&](std::size_t i) {
            return glm::make_vec3(all.vertices[all.indices[i]].place.data());
        };
        for (std::size_t i = 0; i < all.indices.size(); i += 3) {
            glm::vec2 within;
            float distance = 0;
            // Hits behind the eye don't count, and at equal distance the earlier surface stays.
            // Other nodes in front aren't considered.
            if (glm::intersectRayTriangle(eye, ray, corner(i), corner(i + 1), corner(i + 2), within, distance)
                && distance > 0 && distance < least)
                least = distance, nearest = &surface;
        }
    }
    return nearest;
}

Rect Sight::cover(const Node& node) const {
    const Placed* placed = placeOf(node);
    if (!placed) return {};
    // Each starts at the opposite edge, so that the first corner in view can replace it.
    glm::vec2 low(1), high(-1);
    for (const Node::Surface& surface : node.surfaces)
        for (const glm::vec4& seen : boxOf(*surface.triangles, projection_ * placed->matrix))
            if (seen.w > 0)
                low = glm::min(low, glm::vec2(seen) / seen.w),
                high = glm::max(high, glm::vec2(seen) / seen.w);
    // The range from -1 to 1 becomes the area, with y turned over. In an area 640 wide from 0, x
    // from -0.5 to 0.5 gives a left edge of 160 and a width of 320.
    return Rect{area_.x + (1 + low.x) / 2 * area_.width, area_.y + (1 - high.y) / 2 * area_.height,
                (high.x - low.x) / 2 * area_.width, (high.y - low.y) / 2 * area_.height}
        .common(area_);
}

} // namespace platform
