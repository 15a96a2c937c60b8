#include "src/lobby/dailyzorvik/DailyZorvikSoundCtrl.h"

#include "platform/core/Random.h"
#include "src/app/common/assets/AssetEnum.h"
#include "src/app/common/events/SoundEvent.h"
#include "src/lobby/dailyzorvik/DailyZorvikEvents.h"

namespace bingo {

using namespace AssetEnum;

namespace {

constexpr std::array BOUNCES{SFX_ZORVIK_BOUNCE_1, SFX_ZORVIK_BOUNCE_2, SFX_ZORVIK_BOUNCE_3};
constexpr std::array FOCUS{SFX_ZORVIK_REWARD_FOCUS, SFX_ZORVIK_REWARD_FOCUS2};

std::vector<std::string> allSounds() {
    return {SFX_ZORVIK_CROWD,
            SFX_ZORVIK_JACKPOT_CROWD,
            SFX_ZORVIK_DING,
            SFX_ZORVIK_JACKPOT_DING,
            SFX_ZORVIK_REWARD_UPDATE,
            BOUNCES[0],
            BOUNCES[1],
            BOUNCES[2],
            FOCUS[0],
            FOCUS[1]};
}

} // namespace

void DailyZorvikSoundCtrl::postConstruct() {
    soundSystem->addEmbedded(allSounds(), SoundChannelEnum::SFX_CHANNEL_ID);
    for (const std::string& sound : allSounds()) logger().debug("board sound {0} ready to be used", sound);

    const auto playOn = [this](const EventType<Event>& cue, const std::vector<std::string>& sounds) {
        on(cue, [this, sounds] {
            for (const std::string& sound : sounds) soundSystem->play(sound);
        });
    };
    playOn(ZorvikBoardEvent::WIN_PRIZE, {SFX_ZORVIK_CROWD, SFX_ZORVIK_DING});
    playOn(ZorvikBoardEvent::WIN_JACKPOT, {SFX_ZORVIK_JACKPOT_CROWD, SFX_ZORVIK_JACKPOT_DING});
    playOn(ZorvikBoardEvent::REWARD_UPDATE, {SFX_ZORVIK_REWARD_UPDATE});
    on(ZorvikBoardEvent::CHIP_BOUNCE, [this] { soundSystem->play(platform::Random::get().pick(BOUNCES)); });
    on(ZorvikBoardEvent::REWARD_FOCUS, [this] { soundSystem->play(FOCUS[++focusIndex_ % FOCUS.size()]); });
}

void DailyZorvikSoundCtrl::preDestroy() { soundSystem->removeSounds(allSounds()); }

} // namespace bingo
