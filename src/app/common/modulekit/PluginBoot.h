#pragma once

#include "platform/core/Beans.h"
#include "src/app/common/assets/FileBundleToLoadEvent.h"
#include "src/app/common/views/Skeleton.h"
#include "src/shared/event/app/ModuleEvent.h"
#include "src/shared/framework/BaseController.h"

namespace bingo {

/// The beans of a plug-in in the order in which they are added: skins before the mediators that drive them.
using BeanList = std::vector<std::shared_ptr<Bean>>;
template <class... Parts> BeanList beansOf(const platform::Beans&) { return {make<Parts>()...}; }

/// A screen, or anything else that comes and goes as one, in a row: what asks for it and what it answers, the
/// assets that it needs, the layer on which its skins stand, and its beans.
///
///     const Plugin headerPlugin = {.init = AppEvent::INIT_HEADER, .ready = AppEvent::HEADER_INITIALIZED,
///                                  .clear = AppEvent::CLEAR_HEADER, .cleared = AppEvent::HEADER_CLEARED,
///                                  .assets = {"header_collectionAtlas"},
///                                  .layer = &Skeleton::headerContainer,
///                                  .beans = beansOf<HeaderSkin, HeaderMediator>};
struct Plugin {
    static constexpr EventKind NONE{""};

    EventKind init, ready = NONE, clear = NONE, cleared = NONE;
    std::vector<std::string> assets = {};
    /// Assets that are known only when it is asked for, like those of the chosen room.
    std::vector<std::string> (*moreAssets)(const platform::Beans&) = nullptr;
    /// Loading moves the curtain's bar from here to its end.
    std::optional<double> progressFrom = {};
    Skeleton::Layer Skeleton::*layer = nullptr;
    bool isAtBottom = false; // below all else on the layer
    BeanList (*beans)(const platform::Beans&);

    /// New beans each time, instead of the same for the whole run.
    bool isFresh = false;
    /// The beans go in the order in which they came, as a scene's do, and not the last one first.
    bool isScene = false;
    /// When it is cleared, only the skins leave the display. The beans stay.
    bool staysAlive = false;
};

/// Loads, builds and clears a plug-in. If its bundle fails, or if it is cleared before, it answers with an
/// InitFailedEvent, and a bundle that comes later is let go. When it is removed, its parts go too.
class PluginBoot final : public BaseController {
public:
    explicit PluginBoot(const Plugin& plugin) : plugin_(plugin) {}
    void postConstruct() override;
    void preDestroy() override;

private:
    void init();
    void onProgress(const FileBundleToLoadEvent& bundle);
    void onLoaded(const FileBundleToLoadEvent& bundle);
    void onFailed(const FileBundleToLoadEvent& bundle);
    void build();
    void clear();
    void takeDown(bool beansToo);
    void say(const EventKind& answer);

    Inject<Skeleton> skeleton{this};

    const Plugin& plugin_;
    BeanList parts_;
    bool isWanted_ = false, isLoading_ = false;
};

} // namespace bingo
