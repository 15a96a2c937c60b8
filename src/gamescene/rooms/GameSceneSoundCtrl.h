#pragma once

#include "src/app/common/assets/FileBundleToLoadEvent.h"
#include "src/app/common/assets/FileInfoModel.h"
#include "src/shared/engine/CountdownModel.h"
#include "src/shared/engine/LeaderBoardModel.h"
#include "src/shared/engine/RoomInfoModel.h"
#include "src/shared/event/multiplayer/InputEvents.h"
#include "src/soundsystem/SoundStage.h"

namespace bingo {

/// All that is heard in a room: music, ball calls, effects and voices. They are in the mixer for as long as
/// the player stays. A theme adds to the lists, answers one event otherwise, or hears more of them:
///
///     struct HarbourRoomSoundController final : GameSceneSoundCtrl {
///         Ids getSfxIds() const override { return with(GameSceneSoundCtrl::getSfxIds(), {SFX_HORN}); }
///         void initDispatcher() override { playOn(HarbourEvent::SHIP_CAME, SFX_HORN); }
///     };
class GameSceneSoundCtrl : public BaseController {
public:
    void postConstruct() final;
    void preDestroy() final { clearSounds(); }

protected:
    using Ids = std::vector<std::string>;
    static Ids with(Ids ids, const Ids& more);

    /// What came with the program; the counts and the ball calls are added to it.
    virtual Ids getEmbedSFX() const;
    virtual Ids getEmbedVoices() const;
    /// What lies in the room's folder.
    virtual Ids getMusicIds() const;
    virtual Ids getSfxIds() const;

    /// For a theme's own cues.
    virtual void initDispatcher() {}
    template <class E> void playOn(const EventType<E>& cue, std::string sound) {
        on(cue, [this, sound] { soundSystem->play(sound); });
    }

    virtual void onStartShowCard() {}
    virtual void onItemSquareDaubed();
    virtual void onPowerBarChargerUpdated(const DaubItemConfirmEvent& daub);
    virtual void onBingoCall(const BingoCallConfirmEvent& call);
    virtual void playBingoVoiceSound();

    Inject<SoundStage> soundSystem{this};

private:
    void addSounds();
    void onRoomSounds(const FileBundleToLoadEvent& bundle);
    void clearSounds();

    void followRound();
    void followResults();
    void onBallPop(const BallEvent& ball);
    void onBingosLeft(std::uint32_t count);
    void onCountDownTimer10SecLeft(int seconds);
    void onUsePowerUp(const PowerupConfirmSD& use);
    void onRoundOver();
    void playRegularMusic();

    Inject<FileInfoModel> fileInfoModel{this};
    Inject<LeaderBoardModel> leaderBoardModel{this};
    Inject<MainUserModel> mainUserModel{this};
    Inject<RoomInfoModel> roomInfoModel{this};
    Inject<CountdownModel> countdownModel{this};

    Ids embedded_, loaded_;
    /// The player's cards take part in this round, or in the coming one.
    bool isPlaying_ = false;
    std::optional<int> lastMeter_;
};

} // namespace bingo
