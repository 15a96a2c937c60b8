#include "src/app/popup/framework/PopupMediator.h"

#include "src/shared/event/app/NavigationEvents.h"
#include "src/shared/util/AtEnd.h"

namespace bingo {

const Plugin popupPlugin = {.init = AppEvent::INIT_POPUP, .beans = beansOf<PopupMediator>};

void PopupMediator::postConstruct() {
    auto& layer = *skeleton->popupsContainer;
    for (const auto id : getValues<PopupStackEnum>())
        stacks_.push_back({id, layer.add<platform::Container>()});
    overlay_ = make<platform::Container>();
    overlay_->setName("popupOverlay");
    overlay_->setAlpha(0);
    overlay_->add<platform::Quad>(screen->screenWidth, screen->screenHeight, 0)->setAlpha(0.7);

    using Stack = DataEvent<std::string>;
    using Child = DataEvent<std::shared_ptr<platform::Container>>;
    on(PopupEvent::ADD_POPUP, &PopupMediator::add);
    on(PopupEvent::CLOSE_POPUP, &PopupMediator::close);
    on(PopupEvent::REMOVE_POPUP_IN_STACK, [this](const PopupEvent& asked) {
        removePopupInStack(asked.popupView);
        showNextPopup();
    });
    on(PopupStackEvent::CLEAR_STACK, [this](const Stack& asked) { clearStacks(asked.data); });
    on(PopupStackEvent::CLEAR_ALL_STACKS, [this] { clearStacks(); });
    on(PopupStackEvent::REMOVE_STACK, [this](const Stack& asked) { removeStacks(asked.data); });
    on(PopupStackEvent::REMOVE_ALL_STACKS, [this] { removeStacks(); });
    on(OverlayEvent::ADD_CHILD_ON_OVERLAY, [this](const Child& asked) { overlay_->add(asked.data); });
    on(OverlayEvent::REMOVE_CHILD_ON_OVERLAY, [this](const Child& asked) { overlay_->remove(*asked.data); });
}

void PopupMediator::preDestroy() {
    removeStacks();
    overlay_->removeFromParent();
}

void PopupMediator::add(const PopupEvent& asked) {
    const Popup& popup = asked.popupView;
    const bool isOnce = popup->uniqueStrategy == PopupStrategyEnum::UNIQUE;
    if (stackOf(*popup) && !(isOnce && popup == current_)) {
        if (isOnce) removePopupInStack(popup);
        place(popup);
    }
    dispatch(PopupEvent::POPUP_ADDED, *popup);
}

void PopupMediator::place(const Popup& popup) {
    follow(*popup);
    auto& line = stackOf(*popup)->line;
    if (popup->strategy == PopupStrategyEnum::QUEUE) {
        line.insert(line.begin(), popup);
    } else {
        line.push_back(popup);
        next_ = popup;
        if (current_ && current_ != popup) hideCurrent();
    }
    showNextPopup();
}

void PopupMediator::follow(BasePopupView& popup) {
    if (!followed_.insert(&popup).second) return;
    popup.keep(atEnd([this, life = weak_from_this(), gone = &popup] {
        if (life.expired()) return;
        followed_.erase(gone);
        for (Stack& stack : stacks_)
            std::erase_if(stack.line, [&](const Popup& held) { return held.get() == gone; });
        if (next_.get() == gone) next_ = nullptr;
        if (current_.get() != gone) return;
        letGoOfCurrent();
        after(0, &PopupMediator::showNextPopup); // those that wait may go with it
    }));
}

void PopupMediator::close(const PopupEvent& asked) {
    if (asked.popupView == current_) {
        isClosing_ = true;
        hideCurrent();
    } else {
        removePopupInStack(asked.popupView);
        asked.popupView->hide();
    }
}

void PopupMediator::hideCurrent() {
    if (std::exchange(isHiding_, true)) return;
    current_->view->setTouchable(false);
    Popup(current_)->hide();
}

void PopupMediator::onHidden() {
    if (!isHiding_) return; // it hid by itself, and keeps its place
    isClosing_ ? removePopupInStack(Popup(current_)) : letGoOfCurrent();
    showNextPopup();
}

void PopupMediator::removePopupInStack(const Popup& popup) {
    Stack* stack = stackOf(*popup);
    if (!stack) return;
    if (const auto found = std::ranges::find(stack->line, popup); found != stack->line.end())
        stack->line.erase(found);
    if (popup == next_) next_ = nullptr;
    if (popup == current_) letGoOfCurrent();
}

void PopupMediator::letGoOfCurrent() {
    hearing_->end();
    isHiding_ = isClosing_ = false;
    std::exchange(current_, nullptr)->view->removeFromParent();
}

void PopupMediator::showNextPopup() {
    if (current_) return;
    const Popup popup = current_ = chooseNext();
    if (!popup) return hideOverlay();
    showOverlay();
    activeStack_ = popup->stackID;
    // After all that its own mediator does about it.
    keep(hearing_ = popup->view->events().listen(
             PopupViewEvent::POPUP_HIDDEN, [this] { onHidden(); }, Hears::LATE));
    popup->view->setTouchable(true);
    popup->show();
    if (popup == current_) stackOf(*popup)->layer->add(popup->view);
}

void PopupMediator::clearStacks(const std::optional<std::string>& id) {
    for (Stack& stack : stacks_)
        while ((!id || idOf(stack.id) == *id) && !stack.line.empty()) {
            const Popup last = stack.line.back();
            stack.line.pop_back();
            removePopupInStack(last);
        }
    showNextPopup();
}

void PopupMediator::removeStacks(const std::optional<std::string>& id) {
    clearStacks(id);
    std::erase_if(stacks_, [&](const Stack& stack) {
        if (id && idOf(stack.id) != *id) return false;
        stack.layer->removeFromParent();
        return true;
    });
}

PopupMediator::Stack* PopupMediator::stackOf(const BasePopupView& popup) {
    const auto found = std::ranges::find(stacks_, popup.stackID, &Stack::id);
    return found == stacks_.end() ? nullptr : &*found;
}

PopupMediator::Popup PopupMediator::chooseNext() {
    if (next_) return std::exchange(next_, nullptr);
    // The stack of the last one and those below, then those above.
    std::vector<const Stack*> order;
    for (const Stack& stack : stacks_)
        order.insert(stack.id <= activeStack_ ? order.begin() : order.end(), &stack);
    for (const Stack* stack : order)
        if (!stack->line.empty()) return stack->line.back();
    return nullptr;
}

void PopupMediator::showOverlay() {
    if (std::exchange(isVeiled_, true)) return;
    skeleton->popupsContainer->add(overlay_, 0);
    fade_.kill().to(overlay_, 0.5, {.alpha = 1}, platform::cubicOut).play();
}

void PopupMediator::hideOverlay() {
    if (!std::exchange(isVeiled_, false)) return;
    fade_.kill()
        .to(overlay_, 0.3, {.alpha = 0}, platform::cubicOut)
        .then([this] { overlay_->removeFromParent(); })
        .play();
}

} // namespace bingo
