/*
 * Registers a room's sounds, ties them to the events of the round and its results, and removes
 * them when the player leaves for the lobby. Effects and voices are embedded and registered at
 * once, while the music and the power-up effects are files that arrive later as a bundle. Handlers
 * that need to work on a sound itself therefore ask for it and check for null. Whether the player
 * has cards in the round decides if balls are called and if the music changes. The two lists of
 * registered ids are kept so that leaving can undo exactly what was added.
 */
#include "src/gamescene/rooms/GameSceneSoundCtrl.h"

#include "platform/core/Random.h"
#include "src/app/common/events/SoundEvent.h"
#include "src/gamescene/endgamesequence/EndOfRoundEvents.h"
#include "src/shared/event/app/NavigationEvents.h"
#include "src/shared/event/app/RequestEvents.h"
#include "src/shared/event/app/RoundEvents.h"
#include "src/spindlex/sounds/enum/MobileSpindlexSoundEnum.h"

namespace bingo {

using namespace AssetEnum;
using MobileSpindlexSoundEnum::SFX_CROWD_CHEER_1;

namespace {

// It tells this load from the others that complete with the same event.
constexpr const char* bundleId = "GameSceneSoundCtrl/roomSounds";
constexpr unsigned lastBingos = 10, balls = 75, takes = 3;

/// What simply sounds on an event.
constexpr struct {
    EventType<Event> event;
    Asset sound;
} cues[] = {
    {SoundEvent::READY, VOICE_READY},
    {SoundEvent::GO, VOICE_GO},
    {ShowFrozenCardEvent::TYPE, SFX_CARD_ANIMATE},
    {CardItemDaubedEvent::COIN, SFX_COIN_DAUB},
    {CardItemDaubedEvent::CASH, SFX_CASH_DAUB},
    {CardItemDaubedEvent::ENERGY, SFX_ENERGY_DAUB},
    {CardItemDaubedEvent::CHEST, SFX_LOCK_DAUB},
    {CardItemDaubedEvent::KEY, SFX_KEY_DAUB},
    {PlayRoundOverEvent::TYPE, SFX_ROUNDOVER},
    {PlayRoundOverEvent::TYPE, VOICE_ROUNDOVER},
    {SoundEvent::MYSTERY_LOCK_APPEAR, SFX_MYSTERY_LOCK_APPEAR},
    {SoundEvent::MYSTERY_LOCK_OPENING, SFX_MYSTERY_LOCK_OPEN},
    {CardSelectorEvent::UNIT_FILL_UP, SFX_SPINDLEX_METER_UNIT_FILLED},
    {CardSelectorEvent::METER_FULL, SFX_SPINDLEX_METER_FULL},
    {CardSelectorEvent::METER_FULL, SFX_CROWD_CHEER_1},
};

// A kind that isn't listed here makes no sound when it is used.
constexpr struct {
    PowerupEnum kind;
    Asset sound;
} powerups[] = {
    {PowerupEnum::COIN_BONUS, SFX_POWERUP_COIN},          {PowerupEnum::CHEST_BONUS, SFX_LOCK_DAUB},
    {PowerupEnum::INSTANT_BINGO, SFX_INSTANT_BINGO},      {PowerupEnum::FRIENDS_DAUB, SFX_POWERUP_DAUB},
    {PowerupEnum::DOUBLE_FRIENDS_DAUB, SFX_POWERUP_DAUB}, {PowerupEnum::DOUBLE_XP, SFX_POWERUP_DOUBLE_XP},
    {PowerupEnum::DOUBLE_COINS, SFX_POWERUP_COIN},
};

// Registering and playing both build the id here, so they can't drift apart. Ball 7 with take 2
// ends in "7_2".
std::string ballCall(long number, long take) {
    return VOICE_BALL_ID + std::to_string(number) + "_" + std::to_string(take);
}

} // namespace

void GameSceneSoundCtrl::postConstruct() {
    // The embedded sounds are registered before any event is tied to them.
    addSounds();
    for (const auto& cue : cues) playOn(cue.event, cue.sound);
    followRound();
    followResults();
    initDispatcher();
    on(AppNavigationEvent::GAMESCENE_TO_LOBBY, &GameSceneSoundCtrl::clearSounds);
}

// The sounds

GameSceneSoundCtrl::Ids GameSceneSoundCtrl::with(Ids ids, const Ids& more) {
    ids.insert(ids.end(), more.begin(), more.end());
    return ids;
}

// An embedded effect played anywhere below has to be listed here, except the numbered ones for the
// last bingos, which addSounds() appends.
GameSceneSoundCtrl::Ids GameSceneSoundCtrl::getEmbedSFX() const {
    return {SFX_ROUND_RESULT_NOBINGO,
            SFX_ROUND_RESULT_CONTESTANT,
            SFX_ROUND_RESULT_BINGO,
            SFX_ROUNDOVER,
            SFX_INSTANT_BINGO,
            SFX_POWERUP_DOUBLE_XP,
            SFX_POWERUP_COIN,
            SFX_POWERUP_DAUB,
            SFX_MYSTERYLOCK_POPUP_APPEAR,
            SFX_MYSTERY_LOCK_OPEN,
            SFX_MYSTERY_LOCK_APPEAR,
            SFX_LEVELUP,
            SFX_QEMPARO,
            SFX_REGULAR_DAUB,
            SFX_LOCK_DAUB,
            SFX_KEY_DAUB,
            SFX_COIN_DAUB,
            SFX_CASH_DAUB,
            SFX_ENERGY_DAUB,
            SFX_TIMER_10_SEC,
            SFX_CARD_ANIMATE,
            SFX_VALID_BINGO,
            SFX_INVALID_BINGO,
            SFX_BALL_POP,
            SFX_SPINDLEX_METER_FULL,
            SFX_SPINDLEX_METER_UNIT_FILLED,
            SFX_CROWD_CHEER_1};
}

GameSceneSoundCtrl::Ids GameSceneSoundCtrl::getEmbedVoices() const {
    return {VOICE_UNLOCK_YOUR_PRICES, VOICE_ROUNDOVER, VOICE_READY, VOICE_GO,
            VOICE_BELLOMAR,           VOICE_BAD_BINGO, VOICE_BINGO, VOICE_CONGRATULATIONS};
}

// onRoomSounds() also uses this list to choose the channel, so a new piece of music belongs here
// and not among the effects.
GameSceneSoundCtrl::Ids GameSceneSoundCtrl::getMusicIds() const {
    return {MUSIC_ROOM_REGULAR, MUSIC_ROOM_FASTER, MUSIC_ROOM_TRANSITION};
}

// The digit is the power-up meter's value, from which onPowerBarChargerUpdated() builds the id.
GameSceneSoundCtrl::Ids GameSceneSoundCtrl::getSfxIds() const {
    return {SFX_ROOM_POWERUP_ID + "1", SFX_ROOM_POWERUP_ID + "2", SFX_ROOM_POWERUP_ID + "3",
            SFX_ROOM_POWERUP_ID + "4"};
}

void GameSceneSoundCtrl::addSounds() {
    Ids effects = getEmbedSFX(), voices = getEmbedVoices();
    // Zero counts too, which makes eleven sounds, 0 to 10.
    for (unsigned count = 0; count <= lastBingos; ++count)
        effects.push_back(SFX_BINGO_LEFT_ID + std::to_string(count));
    // 75 balls with three takes each make 225 voices. Balls count from 1 and takes from 0.
    for (unsigned number = 1; number <= balls; ++number)
        for (unsigned take = 0; take < takes; ++take) voices.push_back(ballCall(number, take));
    soundSystem->addEmbedded(effects, SoundChannelEnum::SFX_CHANNEL_ID);
    soundSystem->addEmbedded(voices, SoundChannelEnum::VOICE_CHANNEL_ID);
    // The effects may be moved away only now, after the sound system has been given them.
    embedded_ = with(std::move(effects), voices);

    loaded_ = with(getMusicIds(), getSfxIds());
    for (const auto& id : loaded_) fileInfoModel->add(RoomSound(id), roomInfoModel->roomVO->id);
    // The listener is in place before the load is asked for, so even a bundle that completes at
    // once is heard.
    on(FileBundleToLoadEvent::COMPLETE, &GameSceneSoundCtrl::onRoomSounds);
    dispatch(FileBundleToLoadEvent::LOAD, bundleId, loaded_);
}

void GameSceneSoundCtrl::onRoomSounds(const FileBundleToLoadEvent& bundle) {
    if (bundle.id != bundleId) return;
    off(FileBundleToLoadEvent::COMPLETE, &GameSceneSoundCtrl::onRoomSounds);
    const Ids music = getMusicIds();
    // A file that yields no sound is skipped, and the rest of the room still gets its own.
    for (const auto& id : loaded_)
        if (const platform::Sound* sound = fileInfoModel->getSound(id))
            soundSystem->addSound(id, *sound,
                                  std::ranges::count(music, id) ? SoundChannelEnum::MUSIC_CHANNEL_ID
                                                                : SoundChannelEnum::SFX_CHANNEL_ID);
    // The regular music is one of the loaded files, so it can't start earlier than this.
    soundSystem->play(MUSIC_ROOM_REGULAR, -1);
}

void GameSceneSoundCtrl::clearSounds() {
    // The ties go first, so that no later event, a late bundle included, asks for a sound that is
    // being removed.
    endTies();
    for (const auto& id : loaded_) fileInfoModel->removeAsset(id);
    // Taking the lists out leaves them empty, so a second call would find nothing to remove.
    soundSystem->removeSounds(std::exchange(loaded_, {}));
    soundSystem->removeSounds(std::exchange(embedded_, {}));
}

// The round

void GameSceneSoundCtrl::followRound() {
    watch(countdownModel->seconds, &GameSceneSoundCtrl::onCountDownTimer10SecLeft);
    watch(roomInfoModel->nbBingoleft, &GameSceneSoundCtrl::onBingosLeft);
    // Either kind of card puts the player in the round, and only onRoundOver() takes them out
    // again.
    for (const auto& cardsAppear : {ShowTrashCardEvent::TYPE, ShowFrozenCardEvent::TYPE})
        on(cardsAppear, [this] { isPlaying_ = true; });
    on(SoundEvent::START_SHOW_CARD, &GameSceneSoundCtrl::onStartShowCard);
    on(BallEvent::TYPE, &GameSceneSoundCtrl::onBallPop);
    on(CardItemDaubedEvent::SQUARE, &GameSceneSoundCtrl::onItemSquareDaubed);
    on(DaubItemConfirmEvent::TYPE, &GameSceneSoundCtrl::onPowerBarChargerUpdated);
    on(BingoCallConfirmEvent::TYPE, &GameSceneSoundCtrl::onBingoCall);
    // The three confirmations differ in type but share the part that onUsePowerUp() reads.
    on(PowerupBonusConfirmEvent::TYPE,
       [this](const PowerupBonusConfirmEvent& use) { onUsePowerUp(use.data); });
    on(PowerupDaubConfirmEvent::TYPE, [this](const PowerupDaubConfirmEvent& use) { onUsePowerUp(use.data); });
    on(PowerupDoubleConfirmEvent::TYPE,
       [this](const PowerupDoubleConfirmEvent& use) { onUsePowerUp(use.data); });
    on(UpdatePlayerRankEvent::TYPE, [this](const UpdatePlayerRankEvent& player) {
        if (player->rank >= 1 && player->rank <= 4) soundSystem->play(SFX_QEMPARO);
    });
    on(PlayRoundOverEvent::TYPE, &GameSceneSoundCtrl::onRoundOver);
}

/// The sound ends two seconds after the countdown, wherever that is joined.
void GameSceneSoundCtrl::onCountDownTimer10SecLeft(int seconds) {
    BasicSound* timer = soundSystem->getSound(SFX_TIMER_10_SEC);
    // The seconds keep coming while the sound plays, and the check for that stops each of them
    // from starting it over.
    if (!timer || timer->isPlaying() || seconds <= 0 || seconds > 10) return;
    // With a sound of 12 seconds, joining at 10 starts it at 0, and joining at 7 starts it at
    // 12000 - 9000 = 3000 ms. A shorter sound can't get a negative start.
    timer->startPositionMS = std::max(0.0, timer->durationMS() - (seconds + 2) * 1000);
    timer->play();
}

void GameSceneSoundCtrl::onBallPop(const BallEvent& ball) {
    // The middle take comes twice as often as each of the others.
    if (isPlaying_)
        soundSystem->play(
            ballCall(ball->element, std::lround(platform::Random::get().between(0, takes - 1))));
}

void GameSceneSoundCtrl::onBingosLeft(std::uint32_t count) {
    // The change of music hangs on the mark itself, so the counts below it don't start the
    // transition again.
    if (isPlaying_ && count == lastBingos) {
        soundSystem->stop(MUSIC_ROOM_REGULAR);
        soundSystem->play(MUSIC_ROOM_TRANSITION);
        // The faster music is rewound in case it played before, and rises from silence while the
        // transition sounds.
        if (BasicSound* faster = soundSystem->getSound(MUSIC_ROOM_FASTER))
            faster->stop().play(-1).fadeFromTo(0, 1, 3000);
    }
    // These effects don't ask whether the player has cards. At 10 the effect sounds along with the
    // change of music.
    if (count <= lastBingos) return soundSystem->play(SFX_BINGO_LEFT_ID + std::to_string(count));
    // The count grows with the cards that are bought, and may have passed the mark on its way up.
    if (isPlaying_) playRegularMusic();
}

void GameSceneSoundCtrl::onItemSquareDaubed() { soundSystem->play(SFX_REGULAR_DAUB); }

void GameSceneSoundCtrl::onPowerBarChargerUpdated(const DaubItemConfirmEvent& daub) {
    // The meter is remembered only from a daub that succeeded, and sounds only when it changes:
    // from 2 to 3 plays the effect for 3, and another 3 is silent.
    if (daub->success == ConfirmTypeEnum::OK
        && std::exchange(lastMeter_, daub->powerupMeter) != daub->powerupMeter)
        soundSystem->play(SFX_ROOM_POWERUP_ID + std::to_string(daub->powerupMeter));
}

void GameSceneSoundCtrl::onBingoCall(const BingoCallConfirmEvent& call) {
    // Whatever isn't OK counts as a bad call. Restarting lets a call that follows closely on
    // another be heard from its beginning.
    if (call->success == ConfirmTypeEnum::OK) {
        soundSystem->restart(SFX_VALID_BINGO);
        return playBingoVoiceSound();
    }
    soundSystem->restart(SFX_INVALID_BINGO);
    soundSystem->restart(VOICE_BAD_BINGO);
}

void GameSceneSoundCtrl::playBingoVoiceSound() { soundSystem->restart(VOICE_BINGO); }

void GameSceneSoundCtrl::onUsePowerUp(const PowerupConfirmSD& use) {
    // Only NOK is turned away here, whereas onBingoCall() accepts nothing but OK.
    if (use.success == ConfirmTypeEnum::NOK) return;
    for (const auto& [kind, sound] : powerups)
        if (use.powerup == kind) soundSystem->play(sound);
}

void GameSceneSoundCtrl::onRoundOver() {
    // From now on balls aren't called, and a new count of bingos can't change the music.
    isPlaying_ = false;
    playRegularMusic();
}

void GameSceneSoundCtrl::playRegularMusic() {
    if (BasicSound* regular = soundSystem->getSound(MUSIC_ROOM_REGULAR)) {
        // Music that is already playing goes on from where it is and is only brought back to full
        // volume.
        if (!regular->isPlaying()) regular->play(-1);
        regular->fadeTo(1, 100);
    }
    // These two are stopped even if the regular music isn't there to take over.
    soundSystem->stop(MUSIC_ROOM_TRANSITION);
    soundSystem->stop(MUSIC_ROOM_FASTER);
}

// The screens after it, whose sounds end with them

void GameSceneSoundCtrl::followResults() {
    // The handler keeps its own copy of the list, as it runs long after the caller's list is gone.
    const auto stopOn = [this](const auto& hidden, const Ids& sounds) {
        on(hidden, [this, sounds] {
            for (const auto& sound : sounds) soundSystem->stop(sound);
        });
    };
    const auto playBetween = [&](const auto& shown, const auto& hidden, const Ids& sounds) {
        for (const auto& sound : sounds) playOn(shown, sound);
        stopOn(hidden, sounds);
    };
    playBetween(MysteryLocksEvent::SHOW_MYSTERY_LOCKS, MysteryLocksEvent::MYSTERY_LOCKS_COMPLETE,
                {SFX_MYSTERYLOCK_POPUP_APPEAR, VOICE_UNLOCK_YOUR_PRICES});
    playBetween(LevelUpEvent::SHOW_LEVEL_UP, LevelUpEvent::LEVEL_UP_COMPLETE,
                {SFX_LEVELUP, VOICE_CONGRATULATIONS});

    on(RoundResultEvent::SHOW_ROUND_RESULT, [this](const DataEvent<UserResultSD>& result) {
        // A player among the contestants hears the voice and the contestants' effect whether or
        // not they had a bingo. For the others, the bingos decide between two effects.
        if (!isInQemparo(result.data, leaderBoardModel->getUserRank(mainUserModel->userVO)))
            return soundSystem->play(result.data.bingos.empty() ? SFX_ROUND_RESULT_NOBINGO
                                                                : SFX_ROUND_RESULT_BINGO);
        soundSystem->play(VOICE_BELLOMAR);
        soundSystem->play(SFX_ROUND_RESULT_CONTESTANT);
    });
    // All four are stopped, because nothing records which of them were started.
    stopOn(RoundResultEvent::ROUND_RESULT_COMPLETE,
           {SFX_ROUND_RESULT_CONTESTANT, VOICE_BELLOMAR, SFX_ROUND_RESULT_BINGO, SFX_ROUND_RESULT_NOBINGO});
}

} // namespace bingo
