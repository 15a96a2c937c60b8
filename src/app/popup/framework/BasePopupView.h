#pragma once

#include "src/app/common/modulekit/Skin.h"

namespace bingo {

/// The lines in which popups wait, from the bottom to the top.
enum class PopupStackEnum { BOTTOM, MIDDLE, TOP };
constexpr std::array<std::string_view, 3> enumIds(PopupStackEnum) {
    return {"PopupStackEnum.BOTTOM", "PopupStackEnum.MIDDLE", "PopupStackEnum.TOP"};
}

/// How a popup joins its line: behind all that wait (QUEUE), or at once, over the one that is shown (TOP);
/// and whether it can be in it once (UNIQUE) or several times.
enum class PopupStrategyEnum { QUEUE, TOP, UNIQUE, MULTIPLE };

/// Told by a popup on its view when it has come, and when it has gone.
struct PopupViewEvent {
    static constexpr EventType<Event> POPUP_SHOWN{"PopupViewEvent.POPUP_SHOWN"},
        POPUP_HIDDEN{"PopupViewEvent.POPUP_HIDDEN"};
};

/// A skin that is shown over a veil, alone: `dispatch(PopupEvent::ADD_POPUP, *skin)`. It fades in and out,
/// and comes again when a popup that covered it has gone. While it hides it takes no touches.
class BasePopupView : public Skin {
public:
    PopupStackEnum stackID = PopupStackEnum::TOP;
    PopupStrategyEnum strategy = PopupStrategyEnum::TOP, uniqueStrategy = PopupStrategyEnum::UNIQUE;

    BasePopupView();
    void show() override;
    void hide() override;

protected:
    /// For popups that come and go in their own way: to be called at the end of it.
    void dispatchPopupShown();
    void dispatchPopupHidden();

private:
    platform::Timeline fade_{this};
};

} // namespace bingo
