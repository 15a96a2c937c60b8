#pragma once

#include "src/shared/event/app/AppEvents.h"

namespace bingo {

/// What the wheel's 3D views and its rules tell those who made them.
struct SpindlexViewEvent {
    static constexpr EventType<Event> BEEP{"SpindlexViewEvent.BEEP"},
        START_SPIN{"SpindlexViewEvent.START_SPIN"}, SHOW_SCORE{"SpindlexViewEvent.SHOW_SCORE"},
        END_OF_SPIN{"SpindlexViewEvent.END_OF_SPIN"}, SHOW_ERROR{"SpindlexViewEvent.SHOW_ERROR"},
        CHANGE_CAMERA_TO_ZOOM{"SpindlexViewEvent.CHANGE_CAMERA_TO_ZOOM"},
        CHANGE_CAMERA_TO_LARGE{"SpindlexViewEvent.CHANGE_CAMERA_TO_LARGE"},
        UPDATE_COLLECTIONS{"SpindlexViewEvent.UPDATE_COLLECTIONS"},
        SMALL_ARROW_RESETTED{"SpindlexViewEvent.SMALL_ARROW_RESETTED"};
};

/// Told on the result screen and on the error screen.
struct SpindlexScreenViewEvent {
    static constexpr EventType<Event> VIEW_SHOWN{"SpindlexScreenViewEvent.VIEW_SHOWN"},
        VIEW_HIDDEN{"SpindlexScreenViewEvent.VIEW_HIDDEN"},
        COLLECT_SELECTED{"SpindlexScreenViewEvent.COLLECT_SELECTED"},
        PLAY_AGAIN_SELECTED{"SpindlexScreenViewEvent.PLAY_AGAIN_SELECTED"},
        TRY_AGAIN_SELECTED{"SpindlexScreenViewEvent.TRY_AGAIN_SELECTED"};
};

/// The player can't pay for another turn.
struct SpindlexPurchaseErrorEvent {
    static constexpr EventType<Event> TRY_WITH_CASH{"SpindlexPurchaseErrorEvent.TRY_WITH_CASH"},
        TRY_WITH_COINS{"SpindlexPurchaseErrorEvent.TRY_WITH_COINS"};
};

/// The cues of the wheel's rules, which know nothing of sound files.
struct SpindlexSoundEvent {
    static constexpr EventType<Event> BEEP{"SpindlexSoundEvent.BEEP"},
        CROWD_CHEER_1{"SpindlexSoundEvent.CROWD_CHEER_1"}, CROWD_CHEER_2{"SpindlexSoundEvent.CROWD_CHEER_2"},
        CROWD_DISAPOINTED{"SpindlexSoundEvent.CROWD_DISAPOINTED"},
        CROWD_EXCITED_LOOP{"SpindlexSoundEvent.CROWD_EXCITED_LOOP"},
        STOP_CROWD_EXCITED_LOOP{"SpindlexSoundEvent.STOP_CROWD_EXCITED_LOOP"},
        CROWD_MURMUR_LOOP{"SpindlexSoundEvent.CROWD_MURMUR_LOOP"},
        SCOREBOARD_UPDATE{"SpindlexSoundEvent.SCOREBOARD_UPDATE"},
        USER_GOES_OVER{"SpindlexSoundEvent.USER_GOES_OVER"},
        USER_SCORES_100{"SpindlexSoundEvent.USER_SCORES_100"};
};

struct SpindlexAssetsEvent {
    /// From 0 to a half; the model, which takes the rest, tells nothing.
    static constexpr DataType<double> PROGRESS{"SpindlexAssetsEvent.PROGRESS"};
    static constexpr EventType<Event> COMPLETE{"SpindlexAssetsEvent.COMPLETE"};
    /// With the file that is missing, broken, or not what the wheel needs.
    static constexpr DataType<std::string> FAILED{"SpindlexAssetsEvent.FAILED"};
};

} // namespace bingo
