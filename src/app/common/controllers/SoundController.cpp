/*
 * Sets up the sound channels and turns sound events into calls on the sound system. Two tables
 * drive it: one for the channels a player can mute, one for the effects any screen can trigger.
 * Saved mutes are applied when the start-up completes, and changes are written when the settings
 * close. Silencing everything goes through the master volume, apart from those mutes.
 */
#include "src/app/common/controllers/SoundController.h"

#include "src/app/common/assets/AssetEnum.h"
#include "src/app/common/events/SoundEvent.h"
#include "src/shared/event/app/AppEvents.h"

namespace bingo {

namespace {

// Ties a channel to its toggle event and to its key in the saved settings. A renamed key would
// lose the choice that players have stored under the old one.
constexpr struct {
    const char* channel;
    SoundEvent::Type toggle;
    std::string_view setting;
} switches[] = {
    {SoundChannelEnum::SFX_CHANNEL_ID, SoundEvent::SFX_TOGGLE_MUTE, "sfxMuted"},
    {SoundChannelEnum::VOICE_CHANNEL_ID, SoundEvent::VOICE_TOGGLE_MUTE, "voiceMuted"},
    {SoundChannelEnum::MUSIC_CHANNEL_ID, SoundEvent::MUSIC_TOGGLE_MUTE, "musicMuted"},
};

constexpr struct {
    SoundEvent::Type cue;
    Asset sound;
} effects[] = {
    {SoundEvent::STORE_BUY_SOUND, AssetEnum::SFX_STORE_PURCHASE},
    {SoundEvent::POWERUP_SOUND_ANIMATION, AssetEnum::SFX_POWER_UP_SLOT},
    {SoundEvent::BUTTON_CLICK_SOUND, AssetEnum::SFX_BUTTON_CLICK},
};

} // namespace

void SoundController::postConstruct() {
    for (const auto& each : switches) {
        soundSystem->addChannel(each.channel);
        // Capturing by reference is fine here: it refers to the table's row, which lives as long
        // as the program, not to a loop copy.
        on(each.toggle, [this, &each] { toggleMute(each.channel); });
    }
    for (const auto& effect : effects) {
        soundSystem->addEmbedded({effect.sound}, SoundChannelEnum::SFX_CHANNEL_ID);
        on(effect.cue, [this, &effect] { soundSystem->play(effect.sound); });
    }
    // Works on the master volume so that the channels keep their own mute state, which is what
    // gets saved.
    const auto hear = [this](bool isHeard) { soundSystem->master().setVolume(isHeard ? 1 : 0); };
    on(SoundEvent::MUTE_ALL_SOUNDS, [hear] { hear(false); });
    on(SoundEvent::UNMUTE_ALL_SOUNDS, [hear] { hear(true); });
    watch(application->active, hear);

    on(AppEvent::CLOSE_SETTINGS, &SoundController::saveSettings);
    on(StartupEvent::COMPLETE, &SoundController::applySavedSettings);
}

void SoundController::toggleMute(const std::string& id) {
    auto* const channel = soundSystem->getChannel(id);
    if (!channel) return;
    channel->isMuted() ? channel->unMute() : channel->mute();
    soundSettingsChanged_ = true;
}

void SoundController::saveSettings() {
    // Closing the settings without having toggled a channel writes nothing.
    if (!std::exchange(soundSettingsChanged_, false)) return;
    // Only these three members are overwritten, so whatever else was read from the store is
    // written back with them.
    for (const auto& each : switches)
        savedSettings_.member(each.setting) = soundSystem->getChannel(each.channel)->isMuted();
    if (!dataStorage->save(SavedDataEnum::SAVED_SOUND_SETTINGS_ID, savedSettings_))
        logger().error("Error when saving sound settings");
}

void SoundController::applySavedSettings() {
    savedSettings_ = dataStorage->read(SavedDataEnum::SAVED_SOUND_SETTINGS_ID);
    // Mutes directly and not through toggleMute(), so applying saved values doesn't count as a
    // change to save.
    for (const auto& each : switches)
        if (savedSettings_[each.setting].flag()) soundSystem->getChannel(each.channel)->mute();
}

} // namespace bingo
