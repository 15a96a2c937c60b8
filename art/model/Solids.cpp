/*
 * Builds triangle meshes for models out of formulas and outlines. The shapes lay out their
 * vertices in rows, with a normal and a texture position each, and woven() joins neighbouring rows
 * into triangles; simple shapes such as disc, ball and hoop only prepare an outline for a general
 * one. The results are plain values, which can be coloured, shaded, placed and added up. Outlines
 * go against the clock, and the order of rows and columns decides which side of a triangle is the
 * front.
 */
#include "art/model/Solids.h"

#include <glm/gtc/matrix_transform.hpp>

namespace art {
namespace {

vec2 towards(float degrees) { return {std::cos(glm::radians(degrees)), std::sin(glm::radians(degrees))}; }

// Joins vertices that stand in rows, the first row at the top.
Solid woven(std::vector<Solid::Vertex> vertices, unsigned perRow) {
    Solid solid{std::move(vertices), {}};
    // Each vertex except those in the last column and row makes two triangles with its neighbours
    // to the right and below. Two rows of 3 give 2 cells and 12 indices. Nothing joins the last
    // column to the first, so closed shapes repeat their first point at the end of a row.
    for (unsigned i = 0; i + perRow < solid.vertices.size(); i++)
        if ((i + 1) % perRow)
            solid.indices.insert(solid.indices.end(),
                                 {i, i + perRow, i + 1, i + 1, i + perRow, i + perRow + 1});
    return solid;
}

// Which way is out at each point of a line that goes against the clock.
vec2 outwards(const vec2& before, const vec2& point, const vec2& after) {
    vec2 along(0);
    // A leg without length, as at the end of an open line, is left out because it can't be
    // normalized; at least one must remain. A leg to the right, (1, 0), has its outside below, at
    // (0, -1).
    for (const vec2 leg : {point - before, after - point})
        if (glm::length(leg) > 1e-4f) along += glm::normalize(leg);
    return glm::normalize(vec2(along.y, -along.x));
}

} // namespace

Solid& Solid::operator+=(const Solid& other) {
    // The indices must be shifted before the vertices are added, while the size still tells where
    // the new ones begin.
    for (const unsigned index : other.indices) indices.push_back(index + vertices.size());
    vertices.insert(vertices.end(), other.vertices.begin(), other.vertices.end());
    return *this;
}

Solid Solid::in(const Colour& colour) const {
    Solid result = *this;
    for (auto& vertex : result.vertices) vertex.colour = colour;
    return result;
}

Solid Solid::shaded(const std::function<float(float, float)>& shade) const {
    Solid result = *this;
    // The shade is asked at the present texture position, so it matters whether showing() has been
    // applied before.
    for (auto& [place, normal, texture, colour] : result.vertices)
        colour = colour.dark(std::clamp(shade(texture.x, texture.y), 0.0f, 1.0f));
    return result;
}

Solid Solid::showing(const Box& part) const {
    Solid result = *this;
    // Squeezes the range 0 to 1 into the part: with x = 0.25 and w = 0.5, 0 goes to 0.25 and 1 to
    // 0.75.
    for (auto& vertex : result.vertices)
        vertex.texture = vec2(part.x, part.y) + vertex.texture * vec2(part.w, part.h);
    return result;
}

Solid operator+(Solid one, const Solid& other) { return one += other; }

Solid operator*(const mat4& placing, Solid solid) {
    for (auto& vertex : solid.vertices) {
        vertex.place = placing * glm::vec4(vertex.place, 1);
        // The smaller matrix leaves out the shift, which must not move a direction. Normals keep
        // their length only if the placing doesn't scale.
        vertex.normal = glm::mat3(placing) * vertex.normal;
    }
    return solid;
}

mat4 at(float x, float y, float z) { return glm::translate(mat4(1), {x, y, z}); }
mat4 aboutX(float degrees) { return glm::rotate(mat4(1), glm::radians(degrees), {1, 0, 0}); }
mat4 aboutY(float degrees) { return glm::rotate(mat4(1), glm::radians(degrees), {0, 1, 0}); }
mat4 aboutZ(float degrees) { return glm::rotate(mat4(1), glm::radians(degrees), {0, 0, 1}); }

Solid skin(int across, int down, const std::function<vec3(float, float)>& place) {
    std::vector<Solid::Vertex> vertices;
    for (int row = 0; row <= down; row++)
        for (int column = 0; column <= across; column++) {
            const float u = static_cast<float>(column) / across, v = static_cast<float>(row) / down,
                        step = 1e-3f;
            // The slopes come from points on both sides, so place must also work slightly outside
            // 0 to 1, and must change in both directions, or the normal has no length.
            const vec3 right = place(u + step, v) - place(u - step, v),
                       up = place(u, v - step) - place(u, v + step);
            vertices.push_back({place(u, v), glm::normalize(glm::cross(right, up)), {u, v}});
        }
    return woven(vertices, across + 1);
}

Solid card(float width, float height) {
    // Row 0 is at the top, so v runs downwards while y runs upwards; the card faces +z.
    return skin(1, 1, [=](float u, float v) { return vec3((u - 0.5f) * width, (0.5f - v) * height, 0); });
}

Solid disc(float radius) { return turned({{0, 0}, {radius, 0}}); }

// Turns the outline about the z axis: x is the distance from the axis and y becomes z. The outline
// runs from the front to the back, clockwise, which is why the normal from outwards() is negated.
// At least one point must lie off the axis, as the texture is divided by the widest.
Solid turned(const std::vector<vec2>& outline, int sides) {
    float widest = 0;
    for (const vec2& point : outline) widest = std::max(widest, point.x);
    std::vector<Solid::Vertex> vertices;
    for (size_t i = 0; i < outline.size(); i++) {
        const vec2 point = outline[i], out = -outwards(outline[i ? i - 1 : 0], point,
                                                       outline[std::min(i + 1, outline.size() - 1)]);
        for (int side = 0; side <= sides; side++) {
            const vec2 way = towards(360.0f * side / sides);
            vertices.push_back({{way * point.x, point.y},
                                {way * out.x, out.y},
                                0.5f + vec2(way.x, -way.y) * point.x / widest / 2.0f});
        }
    }
    return woven(vertices, sides + 1);
}

Solid ball(float radius) {
    std::vector<vec2> outline;
    // Five points from pole to pole, each 45 degrees apart.
    for (int angle = 90; angle >= -90; angle -= 45) outline.push_back(towards(angle) * radius);
    return turned(outline, radius > 10 ? 16 : 8);
}

Solid moulding(const std::vector<vec2>& outline, float thickness) {
    const size_t count = outline.size();
    std::vector<Solid::Vertex> vertices;
    // Seven rows, of which the last repeats the first, make a closed tube with six sides around
    // the outline. The angle leans from outwards at 0 to the front at 90; counting upwards instead
    // would turn the triangles inside out.
    for (int angle = 270; angle >= -90; angle -= 60)
        for (size_t i = 0; i <= count; i++) {
            const vec2 point = outline[i % count], lean = towards(angle);
            const vec3 out(
                outwards(outline[(i + count - 1) % count], point, outline[(i + 1) % count]) * lean.x, lean.y);
            vertices.push_back({vec3(point, 0) + out * thickness / 2.0f, out, {}});
        }
    return woven(vertices, count + 1);
}

Solid hoop(float radius, float thickness, int sides) {
    std::vector<vec2> outline;
    for (int side = 0; side < sides; side++) outline.push_back(towards(360.0f * side / sides) * radius);
    return moulding(outline, thickness);
}

Solid between(const std::vector<vec2>& inner, const std::vector<vec2>& outer) {
    std::vector<Solid::Vertex> vertices;
    // Points are joined by their index, so both outlines need the same number of points and should
    // start in the same direction.
    for (const auto* outline : {&inner, &outer})
        for (size_t i = 0; i <= inner.size(); i++)
            vertices.push_back({{outline->at(i % inner.size()), 0}, {0, 0, 1}, {}});
    return woven(vertices, inner.size() + 1);
}

Solid slab(const std::vector<vec2>& outline, float depth, float bevel) {
    const size_t count = outline.size();
    vec2 middle(0);
    for (const vec2& point : outline) middle += point / static_cast<float>(count);
    // The first row is the middle, repeated for each column, so the front face becomes a fan. Each
    // point of the outline must therefore be in straight view of the middle.
    std::vector<Solid::Vertex> vertices(count + 1, {{middle, 0}, {0, 0, 1}, {}});
    // The first three angles round the edge: with a bevel of 10, the rows lie 10, 2.9 and 0 inside
    // the outline, at depths 0, 2.9 and 10. The -1 marks the end of the side wall at the full
    // depth, with a normal that is still almost straight outwards. There is no back face.
    for (const int angle : {90, 45, 0, -1})
        for (size_t i = 0; i <= count; i++) {
            const vec2 point = outline[i % count],
                       out = outwards(outline[(i + count - 1) % count], point, outline[(i + 1) % count]);
            const vec2 lean = towards(angle);
            vertices.push_back(
                {{point + out * bevel * (lean.x - 1), angle < 0 ? -depth : bevel * (lean.y - 1)},
                 {out * lean.x, lean.y},
                 {}});
        }
    return woven(vertices, count + 1);
}

std::vector<vec2> roundedBox(float width, float height, float radius) {
    std::vector<vec2> outline;
    // Each corner gives five points, 20 in all, and the signs pick its quarter. For 100 by 60 with
    // radius 10, the first arc has its centre at (40, 20) and goes from (50, 20) to (40, 30). The
    // radius must not exceed half the shorter side.
    for (int corner = 0; corner < 4; corner++)
        for (int step = 0; step <= 4; step++)
            outline.push_back(glm::sign(towards(corner * 90 + 45)) * (vec2(width, height) / 2.0f - radius)
                              + towards(corner * 90 + step * 22.5f) * radius);
    return outline;
}

} // namespace art
