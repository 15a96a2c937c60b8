#pragma once

#include "src/shared/framework/StateEvent.h"

namespace bingo {

/// The channels that sounds are on. The player can switch each off.
struct SoundChannelEnum {
    static constexpr const char *SFX_CHANNEL_ID = "channel/sfx", *VOICE_CHANNEL_ID = "channel/voice",
                                *MUSIC_CHANNEL_ID = "channel/music";
};

/// What screens ask of the sound, and cues that the room's sounds answer: `dispatch(SoundEvent::READY)`.
struct SoundEvent {
    using Type = EventType<Event>;
    static constexpr Type SFX_TOGGLE_MUTE{"SFX_TOGGLE_MUTE"}, VOICE_TOGGLE_MUTE{"VOICE_TOGGLE_MUTE"},
        MUSIC_TOGGLE_MUTE{"MUSIC_TOGGLE_MUTE"}, MUTE_ALL_SOUNDS{"MUTE_ALL_SOUNDS"},
        UNMUTE_ALL_SOUNDS{"UNMUTE_ALL_SOUNDS"};

    // Heard on every screen.
    static constexpr Type BUTTON_CLICK_SOUND{"BUTTON_CLICK_SOUND"}, STORE_BUY_SOUND{"STORE_BUY_SOUND"},
        POWERUP_SOUND_ANIMATION{"POWERUP_SOUND_ANIMATION"};

    // A room's.
    static constexpr Type READY{"READY"}, GO{"GO"}, START_SHOW_CARD{"START_SHOW_CARD"},
        MYSTERY_LOCK_APPEAR{"MYSTERY_LOCK_APPEAR"}, MYSTERY_LOCK_OPENING{"MYSTERY_LOCK_OPENING"};
};

} // namespace bingo
