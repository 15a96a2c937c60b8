/*
 * Cuts one picture into named textures as an XML text tells, and finds them by name or as numbered
 * frames. The table is filled once, in the constructor, and from then on only read, so copies of
 * an atlas can share it. A lookup that finds nothing is logged, noted as a mistake and answered
 * with the "missing" texture, so callers always get something to draw.
 */
#include "platform/display/TextureAtlas.h"

#include "platform/core/Log.h"
#include "platform/core/Mistakes.h"

#include <charconv>
#include <pugixml.hpp>

#include <fstream>

namespace platform {

namespace {
const Logger logger("platform::TextureAtlas");

Rect read(const pugi::xml_node& node, const char* x, const char* y, const char* width, const char* height) {
    return {node.attribute(x).as_double(), node.attribute(y).as_double(), node.attribute(width).as_double(),
            node.attribute(height).as_double()};
}

Texture lacking(const std::string& what) {
    logger.error("{0}", what);
    noteMistake(what);
    return Texture::missing();
}
} // namespace

TextureAtlas::TextureAtlas(const Texture& whole, std::string_view xml, std::string name)
    : name_(std::move(name)) {
    pugi::xml_document document;
    const auto result = document.load_buffer(xml.data(), xml.size());
    const pugi::xml_node root = document.child("TextureAtlas");
    // Leaves `textures_` as the empty table it starts with, so lookups still work and find
    // nothing.
    if (!result || !root) {
        logger.error("The atlas \"{0}\" can't be read: {1}", name_,
                     result ? "it has no TextureAtlas element" : result.description());
        return;
    }
    const auto textures = std::make_shared<Textures>();
    const Rect all{0, 0, whole.width(), whole.height()};
    for (const pugi::xml_node& node : root.children("SubTexture")) {
        std::string part = node.attribute("name").as_string();
        const Rect region = read(node, "x", "y", "width", "height");
        if (region.empty() || (whole != Texture::missing() && region.common(all) != region)) {
            logger.error("The atlas \"{0}\" has \"{1}\" outside its picture", name_, part);
            continue;
        }
        // Absent attributes read as 0, which makes an empty frame, and `part` then takes the
        // region itself as the whole.
        const Texture texture =
            whole.part(region, part, read(node, "frameX", "frameY", "frameWidth", "frameHeight"));
        // Only the width and height matter here: the size to show the pixels at, if it differs
        // from the one they have in the picture.
        const Rect drawn = read(node, "x", "y", "drawnWidth", "drawnHeight");
        (*textures)[part] = drawn.empty() ? texture : texture.stretched(drawn.width, drawn.height);
    }
    textures_ = textures;
}

TextureAtlas TextureAtlas::load(const std::string& path) {
    std::ifstream file(path + ".xml", std::ios::binary);
    const std::string xml{std::istreambuf_iterator<char>(file), {}};
    return {Texture(Picture::load(path + ".png")), xml, path};
}

Texture TextureAtlas::operator[](std::string_view name) const {
    const auto found = textures_->find(name);
    if (found != textures_->end()) return found->second;
    return lacking(withArguments("The atlas \"{0}\" has no texture \"{1}\"", {name_, std::string(name)}));
}

std::vector<Texture> TextureAtlas::frames(std::string_view name) const {
    std::map<unsigned, Texture> numbered;
    // The table is sorted by name, so all that start with `name` stand together from here on.
    for (auto at = textures_->lower_bound(name); at != textures_->end() && at->first.starts_with(name);
         ++at) {
        std::string_view rest = std::string_view(at->first).substr(name.size());
        if (rest.starts_with('_')) rest.remove_prefix(1);
        unsigned number = 0;
        const auto [end, error] = std::from_chars(rest.begin(), rest.end(), number);
        // The number has to reach the end: for "spark", "spark_07" gives 7, while "sparkle",
        // "spark_7b" and "spark" itself are left out. Sorting by number puts 10 after 9, unlike
        // the names. If "spark7" and "spark_07" both exist, the first by name, "spark7", stays.
        if (error == std::errc{} && end == rest.end()) numbered.emplace(number, at->second);
    }
    if (numbered.empty())
        return {
            lacking(withArguments("The atlas \"{0}\" has no frames of \"{1}\"", {name_, std::string(name)}))};
    std::vector<Texture> found;
    for (const auto& [number, texture] : numbered) found.push_back(texture);
    return found;
}

} // namespace platform
