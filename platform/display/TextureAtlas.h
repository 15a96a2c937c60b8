#pragma once

#include "platform/display/Texture.h"

#include <map>
#include <vector>

namespace platform {

/// Many named textures in one picture, described by an XML text. Copies are cheap, and textures taken from it
/// outlive it.
class TextureAtlas {
public:
    using Textures = std::map<std::string, Texture, std::less<>>;

    TextureAtlas() = default;
    /// A description that can't be read gives an empty atlas and a log line.
    TextureAtlas(const Texture& whole, std::string_view xml, std::string name = {});
    /// Reads NAME.png and NAME.xml.
    static TextureAtlas load(const std::string& path);

    /// An unknown name gives the "missing" texture and a log line.
    Texture operator[](std::string_view name) const;
    bool has(std::string_view name) const { return textures_->contains(name); }
    /// Those that go on with nothing but a number, in its order: "spark7" or "spark_07", not "sparkle". If
    /// there are none: the "missing" texture and a log line.
    std::vector<Texture> frames(std::string_view name) const;
    const Textures& textures() const { return *textures_; }

private:
    std::string name_;
    std::shared_ptr<const Textures> textures_ = std::make_shared<const Textures>();
};

} // namespace platform
