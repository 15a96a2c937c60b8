#pragma once

#include "src/shared/framework/BaseController.h"
#include "src/soundsystem/SoundStage.h"

namespace bingo {

/// The sounds of the daily board. They are in the mixer while it is open.
class DailyZorvikSoundCtrl final : public BaseController {
public:
    void postConstruct() override;
    void preDestroy() override;

private:
    Inject<SoundStage> soundSystem{this};
    std::size_t focusIndex_ = 0;
};

} // namespace bingo
