#pragma once

#include "src/app/login/SavedDataEnum.h"
#include "src/shared/app/NativeApplication.h"
#include "src/shared/framework/BaseController.h"
#include "src/soundsystem/SoundStage.h"

namespace bingo {

/// Makes the three channels, plays what every screen may ask for, silences the game while the player is
/// elsewhere, and remembers which channels the player has switched off.
class SoundController final : public BaseController {
public:
    void postConstruct() override;
    void preDestroy() override { soundSystem->destroy(); }

private:
    void toggleMute(const std::string& channel);
    void saveSettings();
    void applySavedSettings();

    Inject<SoundStage> soundSystem{this};
    Inject<platform::Store> dataStorage{this};
    Inject<NativeApplication> application{this};

    /// As it was read, with what other versions may have put there.
    platform::Json savedSettings_;
    bool soundSettingsChanged_ = false;
};

} // namespace bingo
