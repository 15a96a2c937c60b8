/*
 * Builds a plain SVG text from a drawing of the library and renders it with librsvg. The
 * constructor parses the source, gathers the values that formulas may use, and lets a Copier walk
 * the tree, filling in formulas, unrolling repeats and turning colour words into gradients. A
 * paint element is laid on a canvas of its own and embedded as a picture; that may lead to another
 * drawing, so a depth counter travels with the values. Once built, the text stays as it is, and
 * paint() can be called repeatedly.
 */
#include "art/paint/Drawing.h"

#include "art/paint/Looks.h"

#include <algorithm>
#include <cmath>
#include <librsvg/rsvg.h>
#include <pugixml.hpp>
#include <sstream>
#include <stdexcept>

namespace art {
namespace {

using Node = pugi::xml_node;

// Ways to light a body of one colour. Given several colours, they run through those instead.
struct Shading {
    std::string_view gradient;
    Stops (*stops)(const Colour& colour);
};
const std::map<std::string, Shading> shadings{
    {"lit",
     {"<linearGradient x2='0' y2='1'/>",
      [](const Colour& c) {
          return Stops{{0, c.lit(0.42)}, {0.45, c}, {1, c.dark(0.24)}};
      }}},
    {"tube",
     {"<linearGradient/>",
      [](const Colour& c) {
          return Stops{{0, c.dark(0.2)}, {0.28, c.lit(0.55)}, {0.55, c}, {1, c.dark(0.4)}};
      }}},
    {"metal",
     {"<linearGradient x2='1' y2='1'/>",
      [](const Colour& c) {
          return Stops{{0, c.lit(0.75)}, {0.35, c}, {0.55, c.lit(0.5)}, {0.7, c}, {1, c.dark(0.35)}};
      }}},
    {"ball",
     {"<radialGradient cx='.38' cy='.28' r='.8'/>",
      [](const Colour& c) {
          return Stops{{0, c.lit(0.55)}, {0.5, c}, {1, c.dark(0.45)}};
      }}},
    {"glow",
     {"<radialGradient/>",
      [](const Colour& c) {
          return Stops{{0, c}, {0.35, c.fade(0.6)}, {0.7, c.fade(0.15)}, {1, c.fade(0)}};
      }}},
};

std::string dataAddress(const Canvas& canvas) {
    const std::string png = canvas.png();
    const std::unique_ptr<char, decltype(&g_free)> coded(
        g_base64_encode(reinterpret_cast<const guchar*>(png.data()), png.size()), g_free);
    return std::string("data:image/png;base64,") + coded.get();
}

// The file's own values, then those round the row, then the row's.
Values valuesOf(const Recipe& row, const std::string& source, Node svg, const Box& box) {
    Values values = row.around;
    values["w"] = std::to_string(std::lround(box.w)), values["h"] = std::to_string(std::lround(box.h));
    if (row.colours() > 0) values["colour"] = row.colour(0, white).code();
    if (row.colours() > 1) values["colour2"] = row.colour(1, white).code();
    for (auto& name : namesIn(source))
        if (row.has(name)) values[name] = row.word(name);
    // A default is set where no value stands yet, and it may use those before it: with "n=3
    // m={n}", m becomes 3 too.
    for (auto& pair : tokens(svg.attribute("values").value())) {
        const size_t equals = pair.find('=');
        if (!values.contains(pair.substr(0, equals)))
            values[pair.substr(0, equals)] = filled(pair.substr(equals + 1), values, row.library->colours());
    }
    return values;
}

// Copies a drawing's elements as plain SVG.
class Copier {
public:
    // The defs element goes in before the drawing's children are copied. The row is kept by
    // reference and has to outlive the copier.
    Copier(const Recipe& row, Node svg) : row_(row), definitions_(svg.append_child("defs")) {}

    // Has to be set before copyChildren(), because paint() takes the size of its canvases from it.
    double scale = 1; // pixels to a unit of the drawing

    void copyAttributes(Node from, Node to, const Values& values) {
        for (auto attribute : from.attributes()) {
            const std::string name = attribute.name();
            std::string value = fill(attribute.value(), values);
            if (name == "fill" || name == "stroke" || name.ends_with("color")) value = paintOf(value);
            to.append_attribute(name.c_str()) = value.c_str();
        }
    }

    // An element without "if" yields an empty text, which isn't "0", so it is kept. A style is
    // copied unfilled, since its braces are CSS and not formulas.
    void copyChildren(Node from, Node to, const Values& values) {
        for (Node child : from) {
            const std::string_view kind = child.name();
            if (child.type() != pugi::node_element)
                to.append_child(pugi::node_pcdata).set_value(fill(child.value(), values).c_str());
            else if (fill(child.attribute("if").value(), values) == "0")
                continue;
            else if (kind == "repeat")
                repeat(child, to, values);
            else if (kind == "style")
                to.append_copy(child);
            else {
                Node copy = to.append_child(kind == "paint" ? "image" : child.name());
                // The attributes come first: paint() reads the width and height from the copy,
                // where formulas are already filled in.
                copyAttributes(child, copy, values);
                kind == "paint" ? paint(child, copy, values) : copyChildren(child, copy, values);
            }
        }
    }

private:
    std::string fill(const std::string& text, const Values& values) const {
        return filled(text, values, row_.library->colours());
    }

    // The values are a copy, so the counter, named by the first attribute, ends with the repeat,
    // while repeats inside it still see it.
    void repeat(Node from, Node to, Values values) {
        const auto counter = from.first_attribute();
        for (auto& item : listed(fill(counter.value(), values))) {
            values[counter.name()] = item;
            copyChildren(from, to, values);
        }
    }

    void paint(Node from, Node image, Values values) const {
        std::string& depth = values[" depth"];
        // One dot for each level of nesting. The values go on into the recipe of what is painted,
        // so a drawing that holds itself reaches nine dots and stops with an error instead of
        // recursing without end.
        depth += '.';
        if (depth.size() > 8) throw std::runtime_error("it is made of itself");
        auto pixels = [&](const char* side) {
            // A width of 40 at a scale of 1.5 makes 60 pixels; a missing or tiny one still makes
            // 1.
            return std::max(1.0, std::ceil(image.attribute(side).as_double() * scale));
        };
        std::string words = fill(from.child_value(), values);
        std::replace(words.begin(), words.end(), '\n', ' ');
        values.erase("colour"), values.erase("colour2"); // all else holds for what is painted, too
        Canvas canvas(pixels("width"), pixels("height"));
        lay(canvas, Recipe(tokens(words), row_.library, values));
        // Rounding up to whole pixels can change the proportions a little; this makes the picture
        // fill its place all the same.
        image.append_attribute("preserveAspectRatio") = "none";
        image.append_attribute("href") = dataAddress(canvas).c_str();
    }

    std::string codeOf(const std::string& word) const {
        const Values& colours = row_.library->colours();
        return colours.contains(word) ? colours.at(word) : word;
    }

    // The game's colours go by their names, and "lit red" becomes a gradient.
    std::string paintOf(const std::string& value) {
        const auto words = tokens(value);
        // A lone word such as "none", or words that don't begin with a shading, pass through as
        // they are or as a named colour.
        if (words.size() < 2 || !shadings.contains(words[0])) return codeOf(value);
        const Shading& shading = shadings.at(words[0]);
        Stops stops;
        // Three colours after the shading's name stand at 0, 0.5 and 1. For a single one the
        // divisor would be 0, so it is held at 1.
        for (size_t i = 1; i < words.size(); i++)
            stops.emplace_back((i - 1) / std::max(1.0, words.size() - 2.0), Colour::hex(codeOf(words[i])));
        // A single colour gives way to the stops its shading derives from it.
        if (stops.size() == 1) stops = shading.stops(stops[0].second);

        const std::string id = "shading" + std::to_string(++shadings_);
        definitions_.append_buffer(shading.gradient.data(), shading.gradient.size());
        Node gradient = definitions_.last_child();
        gradient.append_attribute("id") = id.c_str();
        for (auto& [offset, colour] : stops) {
            Node stop = gradient.append_child("stop");
            stop.append_attribute("offset") = offset;
            stop.append_attribute("stop-color") = colour.code().c_str();
        }
        return "url(#" + id + ")";
    }

    const Recipe& row_;
    Node definitions_;
    int shadings_ = 0;
};

} // namespace

Drawing::Drawing(const Recipe& row, const Box& box) : view_(box) {
    const auto source = row.library->drawings().find(row.text);
    if (source == row.library->drawings().end())
        throw std::runtime_error("there is no drawing \"" + row.text + "\"");
    try {
        const std::string& text = source->second;
        pugi::xml_document written, plain;
        if (const auto result = written.load_string(text.c_str()); !result)
            throw std::runtime_error(
                "line " + std::to_string(1 + std::count(text.begin(), text.begin() + result.offset, '\n'))
                + ": " + result.description());
        const Node from = written.document_element();
        const Values values = valuesOf(row, text, from, box);
        Node svg = plain.append_child("svg");
        Copier copier(row, svg);
        copier.copyAttributes(from, svg, values);
        // Without a size of its own the drawing takes that of the viewport it is rendered into.
        // The namespace is set anew below, so that it stands there once, whether the file had it
        // or not.
        for (const char* own : {"width", "height", "xmlns"}) svg.remove_attribute(own);
        svg.append_attribute("xmlns") = "http://www.w3.org/2000/svg";
        // The larger ratio counts, so that pictures inside have enough pixels in both directions:
        // a box of 400 by 100 over a view of 200 by 100 gives 2.
        if (std::istringstream view(svg.attribute("viewBox").value());
            view >> view_.x >> view_.y >> view_.w >> view_.h)
            copier.scale = std::max(box.w / view_.w, box.h / view_.h);
        else
            svg.append_attribute("viewBox") = filled("0 0 {w} {h}", values, {}).c_str();
        if (row.has("stretch")) svg.append_attribute("preserveAspectRatio") = "none";
        copier.copyChildren(from, svg, values);
        std::ostringstream all;
        plain.save(all, "", pugi::format_raw);
        svg_ = all.str();
    } catch (const std::exception& error) {
        throw std::runtime_error(row.text + ".svg: " + error.what());
    }
}

void Drawing::paint(Canvas& canvas) const { paintSvg(canvas, svg_); }

void paintSvg(Canvas& canvas, const std::string& svg) {
    GError* error = nullptr;
    const std::unique_ptr<GInputStream, decltype(&g_object_unref)> stream(
        g_memory_input_stream_new_from_data(svg.data(), svg.size(), nullptr), g_object_unref);
    // Embedded pictures make very long attributes, and the flag lifts the parser's limits on size.
    const std::unique_ptr<RsvgHandle, decltype(&g_object_unref)> handle(
        rsvg_handle_new_from_stream_sync(stream.get(), nullptr, RSVG_HANDLE_FLAG_UNLIMITED, nullptr, &error),
        g_object_unref);
    const RsvgRectangle all{0, 0, canvas.box().w, canvas.box().h};
    // Both calls report through the same error: a failed load leaves the handle null and skips the
    // rendering.
    if (handle) rsvg_handle_render_document(handle.get(), canvas, &all, &error);
    if (!error) return;
    const std::unique_ptr<GError, decltype(&g_error_free)> failure(error, g_error_free);
    throw std::runtime_error(failure->message);
}

} // namespace art
