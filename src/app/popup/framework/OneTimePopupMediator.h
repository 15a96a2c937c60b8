#pragma once

#include "platform/core/Beans.h"
#include "src/app/popup/framework/FramedPopupMediator.h"
#include "src/shared/event/app/ModuleEvent.h"

namespace bingo {

/// Base of the mediators that are made for one ad or one message: `beans().add(make<AdPopup>(ad))`. It brings
/// its own skin, and both leave the container when the popup has closed, or with the lobby.
template <class PopupSkin> class OneTimePopupMediator : public FramedPopupMediator {
public:
    explicit OneTimePopupMediator(std::source_location where = std::source_location::current())
        : FramedPopupMediator(where) {}

    void postConstruct() final {
        beans().add(skin);
        on(ModuleEvent::CLEAR_LOBBY_MODULE, [this] { onClosed(); });
        setUp();
        queue();
    }
    void preDestroy() final { beans().remove(*skin); }

protected:
    /// Presents the skin and listens to it. Then the popup is queued.
    virtual void setUp() = 0;
    void onClosed() final { beans().remove(*this); }

    const std::shared_ptr<PopupSkin> skin = make<PopupSkin>();
};

} // namespace bingo
