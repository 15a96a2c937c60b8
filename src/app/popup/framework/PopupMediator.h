#pragma once

#include "src/app/common/modulekit/PluginBoot.h"
#include "src/app/popup/framework/BasePopupView.h"
#include "src/shared/event/app/AppEvents.h"

#include <set>

namespace bingo {

/// What screens ask of the popup manager; POPUP_ADDED is its answer to ADD_POPUP.
struct PopupEvent final : Event {
    using Type = EventType<PopupEvent>;
    static constexpr Type ADD_POPUP{"PopupEvent.ADD_POPUP"}, POPUP_ADDED{"PopupEvent.POPUP_ADDED"},
        CLOSE_POPUP{"PopupEvent.CLOSE_POPUP"}, REMOVE_POPUP_IN_STACK{"PopupEvent.REMOVE_POPUP_IN_STACK"};
    PopupEvent(const Type& type, BasePopupView& popup)
        : Event(type), popupView(std::static_pointer_cast<BasePopupView>(popup.shared_from_this())) {}
    const std::shared_ptr<BasePopupView> popupView;
};

/// Something that lies on the veil, below the popups.
struct OverlayEvent {
    using Type = DataType<std::shared_ptr<platform::Container>>;
    static constexpr Type ADD_CHILD_ON_OVERLAY{"OverlayViewEvent.ADD_CHILD_ON_OVERLAY"},
        REMOVE_CHILD_ON_OVERLAY{"OverlayViewEvent.REMOVE_CHILD_ON_OVERLAY"};
};

/// Shows popups one at a time over a veil that dims the screens below and takes their touches. A popup waits
/// in the line of its stack, or covers the one that is shown, which comes again later. One whose bean is
/// removed leaves its line by itself, so a scene that goes needs to close nothing.
class PopupMediator final : public BaseController {
public:
    void postConstruct() override;
    void preDestroy() override;

private:
    using Popup = std::shared_ptr<BasePopupView>;
    /// The last in the line is the top of the stack.
    struct Stack {
        PopupStackEnum id;
        std::shared_ptr<platform::Container> layer;
        std::vector<Popup> line;
    };

    void add(const PopupEvent& request);
    void place(const Popup& popup);
    void follow(BasePopupView& popup);
    void close(const PopupEvent& request);
    void hideCurrent();
    void onHidden();
    void removePopupInStack(const Popup& popup);
    void letGoOfCurrent();
    /// If none is shown, the next one comes, or the veil goes.
    void showNextPopup();
    /// One stack by its id, or all.
    void clearStacks(const std::optional<std::string>& id = {});
    void removeStacks(const std::optional<std::string>& id = {});

    Stack* stackOf(const BasePopupView& popup);
    /// The one that was put over the last, else the top of a stack; none if all are empty.
    Popup chooseNext();

    void showOverlay();
    void hideOverlay();

    Inject<Skeleton> skeleton{this};
    Inject<ScreenModel> screen{this};

    std::vector<Stack> stacks_;
    /// The popup that is shown, or that comes or goes just now, and the one that waits to cover it.
    Popup current_, next_;
    PopupStackEnum activeStack_ = PopupStackEnum::TOP;
    /// The current one was asked to hide; it leaves its line once it has.
    bool isHiding_ = false, isClosing_ = false;
    std::shared_ptr<platform::Tie> hearing_;
    /// Those whose removal will be noticed.
    std::set<const BasePopupView*> followed_;

    bool isVeiled_ = false;
    std::shared_ptr<platform::Container> overlay_;
    platform::Timeline fade_{this};
};

extern const Plugin popupPlugin;

} // namespace bingo
