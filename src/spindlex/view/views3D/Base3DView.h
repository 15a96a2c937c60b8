#pragma once

#include "platform/core/Owner.h"
#include "platform/space/Node.h"

namespace bingo {

class SpindlexAssets;

/// What drives one container of the wheel's model. The model outlives it.
class Base3DView : public platform::Owner {
public:
    explicit Base3DView(platform::Node& container) : container(container) {}
    platform::Dispatcher events;

protected:
    platform::Node& part(std::string_view name) const { return *container.find(name); }
    /// Shows a picture with all that is clear in it.
    static void show(platform::Node& mesh, const platform::Texture& picture) {
        mesh.setMaterial({.texture = picture, .blended = true});
    }

    platform::Node& container;
};

} // namespace bingo
