/*
 * Makes one load of a bundle fail by catching its request ahead of the loader and reporting the
 * failure a moment later.
 */
#include "tests/src/app/LostArt.h"

#include "src/app/common/assets/FileBundleToLoadEvent.h"
#include "src/shared/framework/AppEventDispatcher.h"

namespace bingo {

void loseBundle(platform::Beans& beans, std::string_view id) {
    using Bundle = FileBundleToLoadEvent;
    constexpr int first = 255;
    const auto fail = [&beans, id = std::string(id),
                       isDue = std::make_shared<bool>(true)](const Bundle& asked) {
        // The id is compared first, so another bundle doesn't use up the one failure; copies of
        // the listener share the flag.
        if (asked.id != id || !std::exchange(*isDue, false)) return;
        asked.stop();
        beans.find<AppEventDispatcher>()->after(
            0.1, [&beans, id] { beans.events().dispatch(Bundle(Bundle::FAILED, id)); });
    };
    beans.events().listen(Bundle::LOAD, fail, first);
}

} // namespace bingo
