#pragma once

#include "src/app/common/modulekit/Skin.h"

namespace bingo {

/// Something that is put together from pictures of one atlas, and is no skin: a card, a runner on its track,
/// a page of the collections. It is the same on phones and tablets.
class Figure : public platform::Container {
public:
    Figure() = default;
    explicit Figure(platform::TextureAtlas atlas) : textureAtlas(std::move(atlas)) {}

    platform::TextureAtlas textureAtlas;

    /// Adds a picture on top, or at a depth. It lets touches through.
    std::shared_ptr<platform::Image> addPart(const Part& part, std::size_t at = TOP) {
        return add(imageOf(part), at);
    }
    /// The same picture, for somewhere else.
    std::shared_ptr<platform::Image> imageOf(const Part& part) const {
        auto image = part.imageFrom(textureAtlas);
        part.place(*image);
        image->setTouchable(false);
        return image;
    }
    /// Adds a picture that is the same on all four sides, from its top left quarter. The part gives the
    /// centre and the whole size.
    std::shared_ptr<platform::Container> addFourParts(const Part& part);
};

} // namespace bingo
