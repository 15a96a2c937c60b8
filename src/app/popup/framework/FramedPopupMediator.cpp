#include "src/app/popup/framework/FramedPopupMediator.h"

#include "src/app/busy/BehindBusyIcon.h"
#include "src/app/common/events/SoundEvent.h"
#include "src/app/common/sales/Purchase.h"
#include "src/app/popup/framework/PopupMediator.h"
#include "src/net/Refusal.h"
#include "src/shared/event/app/RequestEvents.h"
#include "src/shared/event/rest/RestServiceErrorEvent.h"
#include "src/shared/util/Patience.h"

namespace bingo {

void FramedPopupMediator::present(FramedPopup& popup, const std::string& atlas) {
    popup_ = &popup;
    isClosing_ = false;
    BaseMediator::present(popup, atlas, popup.placeOnScreen());
    on(popup, PopupViewEvent::POPUP_HIDDEN, &FramedPopupMediator::onHidden);
}

void FramedPopupMediator::open() { dispatch(PopupEvent::ADD_POPUP, *popup_); }

void FramedPopupMediator::queue() {
    popup_->strategy = PopupStrategyEnum::QUEUE;
    open();
}

void FramedPopupMediator::close() {
    isClosing_ = true;
    dispatch(PopupEvent::CLOSE_POPUP, *popup_);
}

void FramedPopupMediator::click() { dispatch(SoundEvent::BUTTON_CLICK_SOUND); }

void FramedPopupMediator::clickAndClose() {
    click();
    close();
}

void FramedPopupMediator::onHidden() {
    if (std::exchange(isClosing_, false)) onClosed();
}

platform::Flow& FramedPopupMediator::locked() {
    platform::Flow& steps = flow();
    steps.keep(popup_->lock());
    return steps;
}

platform::Flow& FramedPopupMediator::busy() {
    platform::Flow& steps = locked();
    // Somebody else may close the icon meanwhile, and a locked popup without it looks frozen.
    steps.on(
        events(), AppEvent::CLOSE_BUSY_ICON, [this] { dispatch(AppEvent::OPEN_BUSY_ICON); }, Hears::LATE);
    return behindBusyIcon(steps, *dispatcher);
}

void FramedPopupMediator::purchase(const SaleItemPtr& item, const std::function<void()>& then) {
    bingo::purchase(locked(), item, [=, this](bool isBought) {
        if (isBought) awaitBalances(then);
    });
}

void FramedPopupMediator::awaitBalances(const std::function<void()>& then) {
    busy().waitFor(InventoryEvent::UPDATED).orGoOnAfter(BALANCES_SECONDS).call(then).start();
}

void FramedPopupMediator::awaitOutcome(const RestServiceErrorEvent& error) {
    if (!isRefusal(error.faultEvent.status)) awaitBalances();
}

} // namespace bingo
