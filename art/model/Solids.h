#pragma once

#include "art/paint/Canvas.h"

#include <glm/glm.hpp>

// What models are built of, as their viewer sees it: x is right, y is up, and z comes towards the viewer.
namespace art {

using glm::mat4;
using glm::vec2;
using glm::vec3;

struct Solid {
    struct Vertex {
        vec3 place, normal;
        vec2 texture;
        Colour colour = white;
    };
    std::vector<Vertex> vertices;
    std::vector<unsigned> indices;

    Solid& operator+=(const Solid& other);
    Solid in(const Colour& colour) const;
    // Darker by what the function says for each point of its picture, from 0 to 1.
    Solid shaded(const std::function<float(float u, float v)>& shade) const;
    // Shows this part of its picture, told in shares of it.
    Solid showing(const Box& part) const;
};
Solid operator+(Solid one, const Solid& other);
Solid operator*(const mat4& placing, Solid solid);

mat4 at(float x, float y, float z);
// Degrees, against the clock for somebody at whom the axis points.
mat4 aboutX(float degrees);
mat4 aboutY(float degrees);
mat4 aboutZ(float degrees);

// A skin of so many pieces. The function gives the place for each point of a picture, which runs from 0,0 at
// the top left to 1,1; the skin's front is where the picture looks right.
Solid skin(int across, int down, const std::function<vec3(float u, float v)>& place);
// Flat, about the origin, facing the viewer.
Solid card(float width, float height);
Solid disc(float radius);
// An outline of radius and z, from the front to the back, turned about the z axis.
Solid turned(const std::vector<vec2>& outline, int sides = 48);
Solid ball(float radius);
// A round bar along a closed outline, against the clock, and along a circle.
Solid moulding(const std::vector<vec2>& outline, float thickness);
Solid hoop(float radius, float thickness, int sides = 48);
// The flat ring between two outlines of as many points.
Solid between(const std::vector<vec2>& inner, const std::vector<vec2>& outer);
// A convex outline, against the clock, whose front at z = 0 has rounded edges; and such an outline of a box.
Solid slab(const std::vector<vec2>& outline, float depth, float bevel);
std::vector<vec2> roundedBox(float width, float height, float radius);

} // namespace art
