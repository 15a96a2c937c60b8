#pragma once

#include "platform/core/Bean.h"
#include "platform/display/Container.h"
#include "platform/display/Image.h"
#include "platform/display/TextureAtlas.h"
#include "src/app/common/models/ScreenModel.h"

namespace bingo {

/// A picture of an atlas, and where it stands in a skin's design. A negative width mirrors it.
struct Part {
    std::string_view picture;
    platform::Rect place;
};

/// What a screen shows. It builds its parts in the units of its design, and is scaled to the place that its
/// mediator gives it. What the player does there, it tells on `view->events()`.
class Skin : public platform::Bean {
public:
    const std::shared_ptr<platform::Container> view = platform::make<platform::Container>();
    platform::TextureAtlas textureAtlas;

    /// Builds the parts; the view is empty before.
    virtual void initialize() = 0;
    virtual void resize(double width, double height);
    virtual void show() { view->setVisible(true); }
    virtual void hide() { view->setVisible(false); }

protected:
    platform::Inject<IScreenModel> screenModel{this};

    /// The size of the design. By default that of the whole canvas.
    virtual platform::Point design() const;

    /// Puts a picture, or a button made of one, into the view or into a part of it.
    template <class T = platform::Image> std::shared_ptr<T> add(const Part& part) {
        return add<T>(*view, part);
    }
    template <class T = platform::Image>
    std::shared_ptr<T> add(platform::Container& to, const Part& part) const {
        auto object = to.add<T>(textureAtlas[part.picture]);
        object->setName(std::string(part.picture));
        object->setPlace(part.place);
        return object;
    }
};
using ISkin = Skin;

} // namespace bingo
