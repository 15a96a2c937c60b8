#pragma once

#include "platform/controls/Button.h"
#include "platform/display/FrameClip.h"
#include "platform/display/TextureAtlas.h"
#include "platform/motion/Timeline.h"
#include "platform/text/TextField.h"
#include "src/app/common/models/ScreenModel.h"
#include "src/shared/framework/StateEvent.h"

namespace bingo {

/// The point of a part that stands at its x and y, and about which it turns and grows, in shares of its size:
/// `Pivot{0.5, 1}` is the middle of its foot.
struct Pivot {
    double x = 0, y = 0;
    static const Pivot CORNER, CENTRE;
};
inline constexpr Pivot Pivot::CORNER{0, 0}, Pivot::CENTRE{0.5, 0.5};

/// A picture of an atlas, and its place in a skin's design; a tablet may have another one. A negative width
/// or height mirrors it. A pivot and traits may follow, in any order:
///
///     {"sparks", {300, 200, 160, 160}, Pivot::CENTRE, Part::TRANSPARENT, Part::FRAMES}
struct Part {
    enum Trait {
        TRANSPARENT, ///< It starts at alpha 0.
        FRAMES,      ///< It is a FrameClip of the pictures that bear its name and a number.
    };

    constexpr Part(std::string_view picture, const platform::Rect& place, auto... how)
        : Part(picture, place, place, how...) {}
    constexpr Part(std::string_view picture, const platform::Rect& onPhone, const platform::Rect& onTablet,
                   auto... how)
        : picture(picture), onPhone(onPhone), onTablet(onTablet) {
        (take(how), ...);
    }

    /// Its picture or its clip, not yet in its place.
    std::shared_ptr<platform::Image> imageFrom(const platform::TextureAtlas& atlas) const;
    /// Gives an object the part's name, pivot and place.
    void place(platform::DisplayObject& object, bool isPhone = true) const;

    std::string_view picture;
    platform::Rect onPhone, onTablet;
    Pivot pivot;
    bool transparent = false, frames = false;

private:
    constexpr void take(Pivot wanted) { pivot = wanted; }
    constexpr void take(Trait trait) { (trait == TRANSPARENT ? transparent : frames) = true; }
};

/// What a screen shows. It builds its parts in the units of its design, and is scaled to the place that its
/// mediator gives it. What the player does there, it tells on `view->events()`.
///
///     struct DoorSkin final : Skin {
///         void initialize() override {
///             add(PICTURES);
///             write({60, 40, 700, 90}, 64, "Who is there?");
///             addButton({"closeBtn", {760, -20, 120, 120}}, DoorViewEvent::CLOSE);
///             addButton({"bell", {300, 400, 220, 120}}, &DoorSkin::ring);
///         }
///         void ring() { tween(this, &part("lamp"), 0.3, {.alpha = 1}); }
///
///         static constexpr Part PICTURES[] = {
///             {"wall", {0, 0, 820, 600}, {0, 0, 820, 680}}, // a tablet has more room
///             {"lamp", {410, 200, 90, 90}, Pivot::CENTRE, Part::TRANSPARENT},
///         };
///     };
class Skin : public platform::Bean {
public:
    const std::shared_ptr<platform::Container> view = platform::make<platform::Container>();
    platform::TextureAtlas textureAtlas;

    static constexpr double CANVAS_WIDTH = 2048;
    /// The size of the design. By default that of the whole canvas: 2048 x 1366 on a phone, x 1536 on a
    /// tablet.
    virtual platform::Point design() const;

    /// Builds the parts; the view is empty before.
    virtual void initialize() = 0;
    virtual void resize(double width, double height);
    virtual void show() { view->setVisible(true); }
    virtual void hide() { view->setVisible(false); }

protected:
    platform::Inject<ScreenModel> screenModel{this};

    /// The screen as seen from a skin that fills the canvas: it has bands beside it, or above and below.
    platform::Rect wholeScreen() const;

    /// Puts a picture, or another object that is made of a texture, into the view or into a part of it. It
    /// bears its picture's name.
    template <class T = platform::Image> std::shared_ptr<T> add(const Part& part) {
        return add<T>(*view, part);
    }
    template <class T = platform::Image>
    std::shared_ptr<T> add(platform::Container& to, const Part& part) const {
        std::shared_ptr<T> object;
        if constexpr (std::is_same_v<T, platform::FrameClip>)
            object = addClip(to, part);
        else if constexpr (std::is_same_v<T, platform::Image>)
            object = to.add(part.imageFrom(textureAtlas));
        else
            object = to.add<T>(textureAtlas[part.picture]);
        part.place(*object, screenModel->isPhone());
        return object;
    }
    /// All pictures of a table, the first at the bottom.
    void add(std::span<const Part> parts) { add(*view, parts); }
    void add(platform::Container& to, std::span<const Part> parts) const {
        for (const Part& part : parts) add(to, part);
    }
    /// Something that was added, by its name.
    template <class T = platform::DisplayObject> T& part(std::string_view name) const {
        if (auto* object = dynamic_cast<T*>(view->find(name))) return *object;
        throw std::logic_error("the skin has no part " + std::string(name));
    }

    /// A text in the game's font, in the middle of its box.
    std::shared_ptr<platform::TextField> write(const platform::Rect& box, double size, std::string text = {},
                                               std::uint32_t color = 0xFFFFFF) {
        return write(*view, box, size, std::move(text), color);
    }
    std::shared_ptr<platform::TextField> write(platform::Container& to, const platform::Rect& box,
                                               double size, std::string text = {},
                                               std::uint32_t color = 0xFFFFFF) const;

    /// A button that calls a method of the skin, or tells an event on the view.
    template <class F> std::shared_ptr<platform::Button> addButton(const Part& part, F pressed) {
        auto button = add<platform::Button>(part);
        if constexpr (std::is_convertible_v<F, EventKind>)
            on(button->events(), platform::Button::TRIGGERED,
               [this, pressed] { view->dispatch(Event(pressed)); });
        else
            on(button->events(), platform::Button::TRIGGERED, pressed);
        return button;
    }

private:
    std::shared_ptr<platform::FrameClip> addClip(platform::Container& to, const Part& part) const;
};

} // namespace bingo
