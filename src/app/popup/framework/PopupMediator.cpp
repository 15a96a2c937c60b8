#include "src/app/popup/framework/PopupMediator.h"

#include "src/shared/event/app/NavigationEvents.h"

namespace bingo {

const Plugin popupPlugin = {.init = AppEvent::INIT_POPUP, .beans = beansOf<PopupMediator>};

void PopupMediator::postConstruct() {
    auto& layer = *skeleton->popupsContainer;
    for (const auto id : getValues<PopupStackEnum>())
        stacks_.push_back({id, layer.add<platform::Container>()});
    on(layer.events(), PopupViewEvent::POPUP_HIDDEN, &PopupMediator::onHidden);
    overlay_ = make<platform::Container>();
    overlay_->setName("popupOverlay");
    overlay_->setAlpha(0);
    overlay_->add<platform::Quad>(screen->screenWidth, screen->screenHeight, 0)->setAlpha(0.7);

    using Stack = DataEvent<std::string>;
    using Child = DataEvent<std::shared_ptr<platform::Container>>;
    on(PopupEvent::ADD_POPUP, &PopupMediator::add);
    on(PopupEvent::CLOSE_POPUP, &PopupMediator::close);
    on(PopupEvent::REMOVE_POPUP_IN_STACK,
       [this](const PopupEvent& asked) { removePopupInStack(asked.popupView); });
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
    const bool isFirst = isEmpty();
    auto& line = stackOf(*popup)->line;
    if (popup->strategy == PopupStrategyEnum::QUEUE) {
        line.insert(line.begin(), popup);
    } else {
        line.push_back(popup);
        next_ = popup;
        if (const Popup covered = current_; covered && covered != popup) covered->hide();
    }
    if (!isFirst) return;
    showOverlay();
    next_ = popup;
    showNextPopup();
}

void PopupMediator::close(const PopupEvent& asked) {
    const Popup& popup = asked.popupView;
    if (popup != current_) {
        removePopupInStack(popup);
    } else {
        if (const Popup next = nextAfter(popup)) next_ = next;
        closing_ = popup;
    }
    popup->hide();
}

void PopupMediator::onHidden() {
    if (const Popup gone = std::exchange(closing_, nullptr)) removePopupInStack(gone);
    if (isEmpty())
        hideOverlay();
    else if (next_)
        showNextPopup();
}

void PopupMediator::showNextPopup() {
    Popup popup = std::exchange(next_, nullptr);
    const auto* stack = stackOf(*popup);
    // It may have left its line meanwhile.
    if (!stack || !std::ranges::count(stack->line, popup)) popup = nextAfter(popup);
    const auto layer = stackOf(*popup)->layer;
    current_ = popup;
    popup->show();
    layer->add(popup->view);
}

void PopupMediator::removePopupInStack(const Popup& popup) {
    Stack* stack = stackOf(*popup);
    if (!stack) return;
    const auto found = std::ranges::find(stack->line, popup);
    if (found == stack->line.end()) return;
    popup->view->removeFromParent();
    stack->line.erase(found);
}

void PopupMediator::clearStacks(const std::optional<std::string>& id) {
    for (Stack& stack : stacks_) {
        if (id && idOf(stack.id) != *id) continue;
        if (std::ranges::count(stack.line, closing_)) closing_ = nullptr;
        for (const Popup& popup : std::exchange(stack.line, {})) popup->view->removeFromParent();
    }
    if (isEmpty()) hideOverlay();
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

bool PopupMediator::isEmpty() const {
    return std::ranges::all_of(stacks_, [](const Stack& stack) { return stack.line.empty(); });
}

PopupMediator::Popup PopupMediator::nextAfter(const Popup& popup) {
    if (const Stack* stack = stackOf(*popup)) {
        const auto found = std::ranges::find(stack->line, popup);
        if (found != stack->line.end() && found != stack->line.begin()) return *std::prev(found);
    }
    // The tops of its own stack and those below, then those above.
    std::vector<Stack*> others;
    for (Stack& stack : stacks_)
        others.insert(stack.id <= popup->stackID ? others.begin() : others.end(), &stack);
    for (const Stack* stack : others)
        if (!stack->line.empty() && stack->line.back() != popup) return stack->line.back();
    return nullptr;
}

void PopupMediator::showOverlay() {
    skeleton->popupsContainer->add(overlay_, 0);
    fade_.kill().to(overlay_, 0.5, {.alpha = 1}, platform::cubicOut).play();
}

void PopupMediator::hideOverlay() {
    current_ = nullptr;
    fade_.kill()
        .to(overlay_, 0.3, {.alpha = 0}, platform::cubicOut)
        .then([this] { overlay_->removeFromParent(); })
        .play();
}

} // namespace bingo
