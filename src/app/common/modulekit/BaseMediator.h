#pragma once

#include "src/app/common/assets/ITextureAssetManager.h"
#include "src/app/common/modulekit/Skin.h"
#include "src/shared/framework/BaseController.h"

namespace bingo {

/// Base of the beans that drive a skin: they fill it from models and events, and turn what the player does
/// into events.
class BaseMediator : public BaseController {
public:
    explicit BaseMediator(std::source_location where = std::source_location::current())
        : BaseController(where) {}

protected:
    using BaseController::on;
    /// What the player does on a skin: `on(*skin, DoorViewEvent::CLOSE, &DoorMediator::close);`
    template <class E, class F> void on(Skin& skin, const EventType<E>& type, F handler) {
        on(skin.view->events(), type, handler);
    }

    Inject<ScreenModel> screenModel{this};
    Inject<ITextureAssetManager> textureManager{this};

    /// Has a skin built anew with an atlas. Without a place it gets the size of its design, in the middle of
    /// the canvas and a little low if it is smaller than that.
    void present(Skin& skin, const std::string& atlas);
    void present(Skin& skin, const std::string& atlas, const platform::Rect& place);
    static void resize(Skin& skin, const platform::Rect& place);

    /// An asset that the manager drops when the last mediator that asked for it has gone.
    platform::TextureAtlas getTextureAtlas(const std::string& asset);
    platform::Texture getTexture(const std::string& asset);

    /// A part of the canvas, given in percent, in pixels from the canvas's corner.
    platform::Rect getBounds(const platform::Rect& percent) const;
};

} // namespace bingo
