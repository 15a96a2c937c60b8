/*
 * Carries a plug-in from the request for it to the answer. init() asks for a bundle, onLoaded()
 * leads to build(), and takeDown() undoes what was built or withdraws what was asked. Two flags
 * hold the state between these events: isWanted_ while a request waits for its answer, isLoading_
 * while a bundle is on its way. They are separate because a request can be withdrawn while its
 * bundle is still loading.
 */
#include "src/app/common/modulekit/PluginBoot.h"

#include "src/app/common/modulekit/Skin.h"
#include "src/shared/event/app/AppEvents.h"

#include <algorithm>

namespace bingo {

namespace {
template <class F> void forEachSkin(const BeanList& parts, F call) {
    for (const auto& part : parts)
        if (auto* skin = dynamic_cast<Skin*>(part.get())) call(*skin);
}
} // namespace

void PluginBoot::postConstruct() {
    on(EventType<Event>(plugin_.init.text()), &PluginBoot::init);
    if (plugin_.clear != Plugin::NONE) on(EventType<Event>(plugin_.clear.text()), &PluginBoot::clear);
    on(FileBundleToLoadEvent::PROGRESS, &PluginBoot::onProgress);
    on(FileBundleToLoadEvent::COMPLETE, &PluginBoot::onLoaded);
    on(FileBundleToLoadEvent::FAILED, &PluginBoot::onFailed);
}

// With isLoading_ reset first, takeDown() sends no FORGO; a request that still waits is answered
// with an InitFailedEvent all the same.
void PluginBoot::preDestroy() {
    isLoading_ = false;
    takeDown(true);
}

void PluginBoot::init() {
    isWanted_ = true;
    // A second request during a load only renews the wish; the bundle on its way serves both.
    if (isLoading_) return;
    auto assets = plugin_.assets;
    if (plugin_.moreAssets)
        for (auto& asset : plugin_.moreAssets(beans())) assets.push_back(std::move(asset));
    if (assets.empty()) return build();
    isLoading_ = true;
    dispatch(FileBundleToLoadEvent::LOAD, std::string(plugin_.init.text()), std::move(assets));
}

void PluginBoot::onProgress(const FileBundleToLoadEvent& bundle) {
    // Bundle events reach every plug-in's boot, so each handler compares the id, which is the text
    // of the init event.
    if (!isWanted_ || !plugin_.progressFrom || bundle.id != plugin_.init.text()) return;
    const double from = *plugin_.progressFrom;
    // From 0.4, a bundle that is half loaded gives 0.4 + 0.6 * 0.5 = 0.7.
    dispatch(AppEvent::DATA_LOADING_PROGRESS, from + (1 - from) * bundle.progressPercent);
}

void PluginBoot::onLoaded(const FileBundleToLoadEvent& bundle) {
    if (bundle.id != plugin_.init.text()) return;
    isLoading_ = false;
    if (isWanted_) build();
}

void PluginBoot::onFailed(const FileBundleToLoadEvent& bundle) {
    if (bundle.id != plugin_.init.text()) return;
    isLoading_ = false;
    // A request that was cleared has had its answer in takeDown(), so it gets no second one here.
    if (std::exchange(isWanted_, false)) dispatch(InitFailedEvent(plugin_.init));
}

void PluginBoot::build() {
    isWanted_ = false;
    // Parts kept from an earlier build are used again; only a fresh plug-in, whose list is emptied
    // in takeDown(), gets new ones each time.
    if (parts_.empty()) parts_ = plugin_.beans(beans());
    // A skin that already has a parent stays where it is. At the bottom the index counts up from
    // 0, so the skins keep their order among themselves.
    if (plugin_.layer)
        forEachSkin(parts_, [&, at = std::size_t{0}](Skin& skin) mutable {
            if (skin.view->parent()) return;
            (*skeleton.*plugin_.layer)->add(skin.view, plugin_.isAtBottom ? at++ : platform::Container::TOP);
        });
    // The loop runs over a copy: if adding a bean led to clear(), parts_ could be emptied under
    // it.
    for (const auto& part : BeanList(parts_)) beans().add(part);
    say(plugin_.ready);
}

void PluginBoot::clear() {
    takeDown(!plugin_.staysAlive);
    say(plugin_.cleared);
}

void PluginBoot::takeDown(bool beansToo) {
    if (std::exchange(isWanted_, false)) dispatch(InitFailedEvent(plugin_.init));
    if (isLoading_) dispatch(FileBundleToLoadEvent::FORGO, std::string(plugin_.init.text()));
    BeanList leaving = plugin_.isFresh ? std::exchange(parts_, {}) : parts_;
    // Skins come first in the list, so the reversed order removes the mediators before the skins
    // they drive.
    if (!plugin_.isScene) std::ranges::reverse(leaving);
    if (beansToo)
        for (const auto& part : leaving) beans().remove(*part);
    forEachSkin(leaving, [&](Skin& skin) {
        skin.view->removeFromParent();
        // A plug-in that stays alive keeps the contents of its views.
        if (beansToo) skin.view->removeAll();
    });
}

void PluginBoot::say(const EventKind& answer) {
    if (answer != Plugin::NONE) dispatch(Event(answer));
}

} // namespace bingo
