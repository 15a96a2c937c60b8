/*
 * Ties the wheel's cues to sounds through one table, which serves both to listen and to clear up
 * at the end. Effects and loops are added to separate channels before any cue is listened to, so a
 * cue finds its sound present.
 */
#include "src/spindlex/sounds/MobileSpindlexSoundsController.h"

#include "src/app/common/events/SoundEvent.h"
#include "src/spindlex/events/SpindlexEvents.h"
#include "src/spindlex/sounds/enum/MobileSpindlexSoundEnum.h"

namespace bingo {

namespace {
using namespace MobileSpindlexSoundEnum;
constexpr int WITHOUT_END = -1;

// A new sound needs a row here and a place in one of the two lists that postConstruct() adds.
constexpr struct {
    EventType<Event> cue;
    Asset sound;
    int repeats = 0;
} CUES[] = {
    {SpindlexSoundEvent::BEEP, SFX_WHEEL_BEEP},
    {SpindlexSoundEvent::CROWD_CHEER_1, SFX_CROWD_CHEER_1},
    {SpindlexSoundEvent::CROWD_CHEER_2, SFX_CROWD_CHEER_2},
    {SpindlexSoundEvent::CROWD_DISAPOINTED, SFX_CROWD_DISAPOINTED},
    {SpindlexSoundEvent::SCOREBOARD_UPDATE, SFX_SCOREBOARD_UPDATE},
    {SpindlexSoundEvent::USER_GOES_OVER, SFX_USER_GOES_OVER},
    {SpindlexSoundEvent::USER_SCORES_100, SFX_USER_SCORES_100},
    {SpindlexSoundEvent::CROWD_MURMUR_LOOP, LOOP_CROWD_MURMUR_LOOP, WITHOUT_END},
    {SpindlexSoundEvent::CROWD_EXCITED_LOOP, LOOP_CROWD_EXCITED, WITHOUT_END},
};
} // namespace

void MobileSpindlexSoundsController::postConstruct() {
    soundSystem->addEmbedded(getSFXValues(), SoundChannelEnum::SFX_CHANNEL_ID);
    soundSystem->addEmbedded(getLOOPValues(), SoundChannelEnum::MUSIC_CHANNEL_ID);
    // The listener may keep a reference to the row because the table is static and outlives the
    // controller.
    for (const auto& row : CUES) on(row.cue, [this, &row] { soundSystem->play(row.sound, row.repeats); });
    on(SpindlexSoundEvent::STOP_CROWD_EXCITED_LOOP, [this] { soundSystem->stop(LOOP_CROWD_EXCITED); });
}

void MobileSpindlexSoundsController::preDestroy() {
    for (const auto& row : CUES) soundSystem->removeSound(row.sound);
}

} // namespace bingo
