#pragma once

#include "src/app/common/models/ScreenModel.h"
#include "src/app/common/views/Skeleton.h"
#include "src/shared/app/NativeApplication.h"
#include "src/shared/framework/BaseController.h"

namespace bingo {

/// Puts the layers on the stage, and tells the game when the player leaves and comes back.
class RendererController final : public BaseController {
public:
    void postConstruct() override;

private:
    void init();
    void onActive(bool isActive);

    Inject<NativeApplication> application{this};
    Inject<Skeleton> skeleton{this};
};

/// Measures the screen, once: which layout it gets, and the part of it that the design fills.
class ScreenSettingsController final : public BaseController {
public:
    /// Width by height of the designs: 2048 x 1536 and 2048 x 1366.
    static constexpr double TABLET_BASE_RATIO = 4.0 / 3, PHONE_BASE_RATIO = 2048.0 / 1366;

    void postConstruct() override;

private:
    void detect();

    Inject<NativeApplication> application{this};
    Inject<Skeleton> skeleton{this};
    Inject<ScreenModel> screen{this};
};

} // namespace bingo
