#pragma once

#include "platform/core/Bean.h"
#include "platform/core/Observable.h"
#include "platform/display/Stage.h"

namespace bingo {

/// The running program as the game's parts see it.
class NativeApplication final : public platform::Bean {
public:
    NativeApplication(platform::Stage& stage, platform::Observable<bool>& active, double dpi = 160)
        : stage(stage), active(active), dpi(dpi) {}

    platform::Stage& stage;
    /// False in the background.
    platform::Observable<bool>& active;
    /// The screen's density.
    const double dpi;
};

} // namespace bingo
