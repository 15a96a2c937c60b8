#pragma once

#include "platform/core/Bean.h"
#include "platform/core/Log.h"
#include "platform/files/Folders.h"
#include "platform/motion/Timeline.h"
#include "platform/sound/Sound.h"

#include <map>

namespace bingo {

/// A channel, or the sound at the end of one. Its volume (0 to 1) and pan (-1, left, to 1) are multiplied
/// with those of the channel that it is on, and so on up to the master.
class SignalChannel : public platform::Owner {
public:
    enum Property { VOLUME, PAN };

    explicit SignalChannel(std::string id) : id(std::move(id)) {}
    ~SignalChannel() override;

    const std::string id;

    /// On a channel, or on none.
    void setChannel(SignalChannel* channel);
    SignalChannel* channel() const { return channel_; }

    double volume() const { return own_[VOLUME]; }
    double pan() const { return own_[PAN]; }
    void setVolume(double volume) { set(VOLUME, volume); }
    void setPan(double pan) { set(PAN, pan); }
    double volumeMixed() const { return isMuted_ ? 0 : mixed(VOLUME); }
    double panMixed() const { return mixed(PAN); }

    /// Goes evenly to a value, from where it stands or from another one. A newer fade takes an older one's
    /// place.
    void fadeTo(double end, double durationMS, Property property = VOLUME) {
        fadeFromTo(own_[property], end, durationMS, property);
    }
    void fadeFromTo(double start, double end, double durationMS, Property property = VOLUME);

    /// All that is on the channel is muted with it, and heard again with it.
    void mute() { setMuted(true); }
    void unMute() { setMuted(false); }
    bool isMuted() const { return isMuted_; }

protected:
    std::map<Property, platform::Timeline> fades_;

    /// What is heard of it has changed.
    virtual void update();

private:
    virtual const char* kind() const { return "Channel"; }
    void check(Property property, double value) const;
    void set(Property property, double value);
    void setMuted(bool muted);
    double mixed(Property property) const;

    SignalChannel* channel_ = nullptr;
    std::vector<SignalChannel*> members_;
    double own_[2] = {1, 0};
    bool isMuted_ = false;
};

/// A registered sound: `soundSystem->getSound(id)->play(-1).fadeFromTo(0, 1, 3000)`.
class BasicSound final : public SignalChannel {
public:
    BasicSound(std::string id, platform::Sound sound)
        : SignalChannel(std::move(id)), sound_(std::move(sound)) {}
    ~BasicSound() override;

    /// Plays once and so many times more, or for ever (-1), each time from the start position. If it plays
    /// already, that time goes on beside the new one, where no stop reaches it; an endless one ends.
    BasicSound& play(int repeat = 0);
    /// Ends its fades too, where they stand.
    BasicSound& stop();
    BasicSound& pause();
    BasicSound& resume();
    bool isPlaying() const { return playback_ && !playback_->ended(); }

    double durationMS() const { return sound_.length() * 1000; }
    double currentPositionMS() const { return playback_ ? playback_->position() * 1000 : 0; }
    double startPositionMS = 0;

    /// It has played to its end, the last time.
    platform::Handlers<> completed;

private:
    const char* kind() const override { return "BasicSound"; }
    void update() override;
    void playFrom(double positionMS);
    void goOn();

    const platform::Sound sound_;
    std::shared_ptr<platform::Playback> playback_;
    /// Every time that it may still be heard.
    std::vector<std::weak_ptr<platform::Playback>> heard_;
    int repeat_ = 0;
    bool isPaused_ = false;
    double pausePositionMS_ = 0;
};

/// The mixer: a tree of channels below the master, and the sounds on them, all known by their ids.
class SoundStage final : public platform::Bean {
public:
    static constexpr const char* MASTER_SIGNAL_ID = "MASTER";

    /// The folder holds the sounds that came with the program.
    explicit SoundStage(platform::Folder embedded, bool debug = false);

    /// The channel above all. Its volume and mute are those of the whole game.
    SignalChannel& master() const { return *channels_.at(MASTER_SIGNAL_ID); }

    /// A parent that isn't known is made, as a root of its own.
    SignalChannel& addChannel(const std::string& id, const std::string& parent = MASTER_SIGNAL_ID);
    SignalChannel* getChannel(const std::string& id) const { return find(channels_, id); }
    /// With all channels on it. Their sounds stay, on no channel.
    void removeChannel(const std::string& id);

    BasicSound& addSound(const std::string& id, platform::Sound sound,
                         const std::string& channel = MASTER_SIGNAL_ID);
    /// Adds sounds that came with the program. Their ids say where they lie: "assets.sfx.ButtonClick".
    void addEmbedded(const std::vector<std::string>& ids, const std::string& channel);
    BasicSound* getSound(const std::string& id) const { return find(sounds_, id); }
    /// Stops them first. Unknown ones change nothing.
    void removeSound(const std::string& id);
    void removeSounds(const std::vector<std::string>& ids);

    /// For cues: a sound that isn't there is silent, one that is asked for several times at once is heard
    /// once.
    void play(const std::string& id, int repeat = 0) const;
    void stop(const std::string& id) const;
    void restart(const std::string& id) const;

    /// Ends all sound and forgets it.
    void destroy();

private:
    template <class T> using Registry = std::map<std::string, std::shared_ptr<T>>;
    template <class T> static T* find(const Registry<T>& all, const std::string& id) {
        const auto found = all.find(id);
        return found == all.end() ? nullptr : found->second.get();
    }
    template <class... Args> void log(std::string_view text, const Args&... args) const {
        if (debug_) logger_.info(text, args...);
    }
    SignalChannel& channelOrRoot(const std::string& id);

    const platform::Folder embedded_;
    const bool debug_;
    const platform::Logger logger_{"-SoundStage-"};
    Registry<SignalChannel> channels_;
    Registry<BasicSound> sounds_;
};

} // namespace bingo
