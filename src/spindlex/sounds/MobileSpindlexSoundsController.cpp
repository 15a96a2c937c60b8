#include "src/spindlex/sounds/MobileSpindlexSoundsController.h"

#include "src/app/common/events/SoundEvent.h"
#include "src/spindlex/events/SpindlexEvents.h"

namespace bingo {

namespace {
using Cue = SpindlexSoundEvent;

/// The loops follow the switch for music.
constexpr struct MobileSpindlexSoundEnum {
    EventType<Event> cue;
    const char* name;
    bool isLoop = false;
    std::string id() const { return std::string("assets.sfx.spindlex.") + name; }
} EXCITED{Cue::CROWD_EXCITED_LOOP, "Crowd_excited_loop", true},
    SOUNDS[] = {
        {Cue::BEEP, "Beep"},
        {Cue::CROWD_CHEER_1, "Crowd_cheer1"},
        {Cue::CROWD_CHEER_2, "Crowd_cheer2"},
        {Cue::CROWD_DISAPOINTED, "Crowd_disapointed"},
        {Cue::SCOREBOARD_UPDATE, "Scoreboard_update"},
        {Cue::USER_GOES_OVER, "User_goes_over"},
        {Cue::USER_SCORES_100, "User_scores_100"},
        {Cue::CROWD_MURMUR_LOOP, "Crowd_murmur_loop", true},
        EXCITED,
};
} // namespace

void MobileSpindlexSoundsController::postConstruct() {
    for (const auto& sound : SOUNDS) {
        soundSystem->addEmbedded({sound.id()}, sound.isLoop ? SoundChannelEnum::MUSIC_CHANNEL_ID
                                                            : SoundChannelEnum::SFX_CHANNEL_ID);
        on(sound.cue, [this, &sound] { soundSystem->play(sound.id(), sound.isLoop ? -1 : 0); });
    }
    on(Cue::STOP_CROWD_EXCITED_LOOP, [this] { soundSystem->stop(EXCITED.id()); });
}

void MobileSpindlexSoundsController::preDestroy() {
    for (const auto& sound : SOUNDS) soundSystem->removeSound(sound.id());
}

} // namespace bingo
