#include "src/app/popup/framework/BasePopupView.h"

namespace bingo {

BasePopupView::BasePopupView() { view->setVisible(false); }

void BasePopupView::show() {
    view->setAlpha(0);
    view->setVisible(true);
    view->setTouchable(true);
    fade_.kill().to(view, 0.3, {.alpha = 1}).then(&BasePopupView::dispatchPopupShown).play();
}

void BasePopupView::hide() {
    view->setTouchable(false);
    fade_.kill().to(view, 0.3, {.alpha = 0}).then(&BasePopupView::dispatchPopupHidden).play();
}

void BasePopupView::dispatchPopupShown() { view->bubble(Event(PopupViewEvent::POPUP_SHOWN)); }

void BasePopupView::dispatchPopupHidden() {
    view->setVisible(false);
    view->bubble(Event(PopupViewEvent::POPUP_HIDDEN));
}

} // namespace bingo
