#pragma once

#include "src/shared/framework/BaseController.h"
#include "src/soundsystem/SoundStage.h"

namespace bingo {

/// Has the wheel's sounds in the mixer for one stay, and plays them on their cues.
class MobileSpindlexSoundsController final : public BaseController {
public:
    void postConstruct() override;
    void preDestroy() override;

private:
    Inject<SoundStage> soundSystem{this};
};

} // namespace bingo
