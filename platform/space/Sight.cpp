#include "platform/space/Sight.h"

#include "platform/display/Renderer.h"
#include "platform/display/Shaders.h"

#include <GLES3/gl3.h>
#include <glm/gtc/matrix_inverse.hpp>
#include <glm/gtc/type_ptr.hpp>
#include <glm/gtx/intersect.hpp>

#include <algorithm>

namespace platform {

namespace {

// Light is worked out at the corners: graphics in software have little time for each pixel.
constexpr const char* vertexShader = R"(#version 300 es
uniform mat4 toCamera, projection;
uniform mat3 turn;
uniform vec4 region, paint;
uniform vec2 finish; // whether it is lit, and its polish
layout(location = 0) in vec3 place;
layout(location = 1) in vec3 normal;
layout(location = 2) in vec2 texel;
layout(location = 3) in vec4 color;
out vec2 spot;
out vec4 tint;
out float gleam;

void main() {
    vec4 seen = toCamera * vec4(place, 1.0);
    gl_Position = projection * seen;
    spot = region.xy + texel * region.zw;
    vec3 facing = normalize(turn * normal), lamp = normalize(vec3(-0.2, 0.42, 0.88));
    vec3 light = mix(vec3(0.56, 0.3, 0.5), vec3(1.08, 1.05, 1.0), max(dot(facing, lamp) * 0.8 + 0.2, 0.0));
    tint = paint * color;
    tint.rgb *= mix(vec3(1.0), light, finish.x) * tint.a;
    float mirrored = max(dot(facing, normalize(lamp - normalize(seen.xyz))), 0.0);
    gleam = finish.x * finish.y * pow(mirrored, 60.0) * 0.55;
}
)";

constexpr const char* fragmentShader = R"(
precision highp float;
uniform sampler2D source;
in vec2 spot;
in vec4 tint;
in float gleam;
out vec4 result;

void main() {
    result = tint;
#ifdef PICTURE
    result *= texture(source, spot, -0.6);
#endif
    result.rgb += gleam * result.a;
}
)";

struct Program {
    Program(const Renderer& renderer, bool withPicture)
        : renderer(renderer.life()),
          name(linkProgram(vertexShader, std::string("#version 300 es\n")
                                             + (withPicture ? "#define PICTURE" : "") + fragmentShader)) {}
    ~Program() {
        if (!renderer.expired()) glDeleteProgram(name);
    }
    Program(const Program&) = delete;
    GLint uniform(const char* called) const { return glGetUniformLocation(name, called); }

    const std::weak_ptr<void> renderer;
    const GLuint name;
    const GLint toCamera = uniform("toCamera"), projection = uniform("projection"), turn = uniform("turn"),
                region = uniform("region"), paint = uniform("paint"), finish = uniform("finish");
};

struct Programs {
    explicit Programs(const Renderer& renderer) : plain(renderer, false), withPicture(renderer, true) {}
    const Program plain, withPicture;
};

/// What the graphics card holds for some triangles. It goes with them, and the programs with the last of
/// them.
struct Card {
    Card(const Renderer& renderer, const Triangles& triangles) {
        static std::weak_ptr<Programs> shared;
        programs = shared.lock();
        if (!programs || programs->plain.renderer.expired())
            shared = programs = std::make_shared<Programs>(renderer);
        glGenVertexArrays(1, &corners);
        glBindVertexArray(corners);
        glGenBuffers(2, buffers.data());
        const auto fill = [](GLenum kind, GLuint buffer, const auto& list) {
            glBindBuffer(kind, buffer);
            glBufferData(kind, static_cast<GLsizeiptr>(list.size() * sizeof list[0]), list.data(),
                         GL_STATIC_DRAW);
        };
        fill(GL_ARRAY_BUFFER, buffers[0], triangles.vertices);
        fill(GL_ELEMENT_ARRAY_BUFFER, buffers[1], triangles.indices);
        GLuint field = 0;
        std::size_t offset = 0;
        for (const int floats : {3, 3, 2, 4}) {
            glEnableVertexAttribArray(field);
            glVertexAttribPointer(field++, floats, GL_FLOAT, GL_FALSE, sizeof(Triangles::Vertex),
                                  reinterpret_cast<void*>(offset));
            offset += floats * sizeof(float);
        }
    }
    ~Card() {
        if (programs->plain.renderer.expired()) return;
        glDeleteVertexArrays(1, &corners);
        glDeleteBuffers(2, buffers.data());
    }
    Card(const Card&) = delete;

    static const Card& of(const Renderer& renderer, const Triangles& triangles) {
        const auto* card = static_cast<const Card*>(triangles.card.get());
        if (!card || card->programs->plain.renderer.expired())
            triangles.card = std::make_shared<Card>(renderer, triangles);
        return *static_cast<const Card*>(triangles.card.get());
    }

    std::shared_ptr<Programs> programs;
    GLuint corners = 0;
    std::array<GLuint, 2> buffers{};
};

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
    if (&wanted == &in) return matrixOf(in);
    for (const auto& child : in.children)
        if (const auto inner = matrixOf(wanted, *child)) return matrixOf(in) * *inner;
    return std::nullopt;
}

} // namespace

Sight::Sight(const Node& scene, const Node& camera, const Rect& area, double near, double far) : area_(area) {
    const Node::Lens lens = camera.lens.value_or(Node::Lens{});
    const double aspect = area.width / area.height;
    const double angle = 2 * std::atan(std::tan(lens.heightAngle / 2) * std::max(1.0, lens.aspect / aspect));
    projection_ = glm::perspective(angle, aspect, near, far);
    gather(scene, glm::inverse(matrixOf(camera, scene).value_or(matrixOf(camera))));
}

void Sight::gather(const Node& node, const glm::mat4& around) {
    if (!node.visible) return;
    const glm::mat4 matrix = around * matrixOf(node);
    if (!node.surfaces.empty()) shown_.push_back({&node, matrix});
    for (const auto& child : node.children) gather(*child, matrix);
}

void Sight::draw(Renderer& renderer, double stageHeight) const {
    struct Piece {
        const glm::mat4* matrix;
        const Node::Surface* surface;
        std::pair<unsigned, Rect> picture;
    };
    std::vector<Piece> pieces;
    for (const auto& [node, matrix] : shown_)
        for (const Node::Surface& surface : node->surfaces)
            if (const Material& look = surface.material; look.alpha > 0)
                pieces.push_back({&matrix, &surface, renderer.find(look.texture)});
    std::ranges::stable_sort(pieces, {}, [](const Piece& piece) {
        return piece.surface->material.blended ? (*piece.matrix)[3].z
                                               : -std::numeric_limits<float>::infinity();
    });

    const auto whole = [](double value) { return static_cast<GLint>(std::lround(value)); };
    glViewport(whole(area_.x), whole(stageHeight - area_.bottom()), whole(area_.width), whole(area_.height));
    glEnable(GL_DEPTH_TEST);
    glEnable(GL_CULL_FACE);
    glBlendFunc(GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
    for (const auto& [matrix, surface, picture] : pieces) {
        const Material& look = surface->material;
        const Card& card = Card::of(renderer, *surface->triangles);
        const Program& program = look.texture ? card.programs->withPicture : card.programs->plain;
        const Rect& region = picture.second;
        const glm::vec3 color =
            glm::vec3(look.color >> 16 & 0xFF, look.color >> 8 & 0xFF, look.color & 0xFF) / 255.0F;
        look.blended ? glEnable(GL_BLEND) : glDisable(GL_BLEND);
        glDepthMask(!look.blended);
        glUseProgram(program.name);
        glUniformMatrix4fv(program.projection, 1, GL_FALSE, glm::value_ptr(projection_));
        glUniformMatrix4fv(program.toCamera, 1, GL_FALSE, glm::value_ptr(*matrix));
        glUniformMatrix3fv(program.turn, 1, GL_FALSE,
                           glm::value_ptr(glm::inverseTranspose(glm::mat3(*matrix))));
        glUniform4fv(program.region, 1,
                     glm::value_ptr(glm::vec4(region.x, region.y, region.width, region.height)));
        glUniform4fv(program.paint, 1, glm::value_ptr(glm::vec4(color, look.alpha)));
        glUniform2f(program.finish, look.lit, static_cast<float>(look.polish));
        glBindTexture(GL_TEXTURE_2D, picture.first);
        glBindVertexArray(card.corners);
        glDrawElements(GL_TRIANGLES, static_cast<GLsizei>(surface->triangles->indices.size()),
                       GL_UNSIGNED_INT, nullptr);
    }
}

const Sight::Placed* Sight::placeOf(const Node& node) const {
    const auto found = std::ranges::find(shown_, &node, &Placed::node);
    return found == shown_.end() ? nullptr : &*found;
}

const Node::Surface* Sight::pick(const Node& node, Point point) const {
    if (!cover(node).contains(point)) return nullptr;
    const glm::mat4 toNode = glm::inverse(placeOf(node)->matrix);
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
    const glm::mat4 toStage = projection_ * placed->matrix;
    glm::vec2 low(1), high(-1);
    for (const Node::Surface& surface : node.surfaces)
        for (int corner = 0; corner < 8; ++corner) {
            const auto side = [&](int axis) {
                return (corner >> axis & 1 ? surface.triangles->most : surface.triangles->least)[axis];
            };
            const glm::vec4 seen = toStage * glm::vec4(side(0), side(1), side(2), 1);
            if (seen.w > 0)
                low = glm::min(low, glm::vec2(seen) / seen.w),
                high = glm::max(high, glm::vec2(seen) / seen.w);
        }
    return Rect{area_.x + (1 + low.x) / 2 * area_.width, area_.y + (1 - high.y) / 2 * area_.height,
                (high.x - low.x) / 2 * area_.width, (high.y - low.y) / 2 * area_.height}
        .common(area_);
}

} // namespace platform
