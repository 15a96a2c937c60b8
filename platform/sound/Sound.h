#pragma once

#include "platform/core/Tie.h"

#include <filesystem>
#include <functional>

namespace platform {

class Timer;

/// How a sound is played: from some seconds on, its volume from 0 to 1, its pan from -1 (left) to 1, and how
/// many times in all (0 is for ever). Every further time begins at the beginning.
struct Play {
    double from = 0, volume = 1, pan = 0;
    int times = 1;
};

/// A sound file of any kind, told by its content. Making one reads nothing: the length is read when it is
/// first asked for, the content is decoded when it is first played. What was played last stays decoded.
class Sound {
public:
    explicit Sound(std::filesystem::path file);
    /// The content of a file that lies nowhere. The name is for error messages.
    Sound(std::string name, std::string content);

    /// Seconds; 0 if the file is missing or can't be read.
    double length() const;
    /// Plays it, beside all that plays already. At the end it calls back, but not if it was stopped.
    std::shared_ptr<class Playback> play(const Play& how = {}, std::function<void()> atEnd = {}) const;

private:
    friend class Playback;
    struct File;
    std::shared_ptr<File> file_;
};

/// A sound that plays. Its position and its end follow the loop's clock, and the device only makes it heard:
/// without one, all goes on the same in silence. It plays on if nobody holds it, unless it is endless; an
/// Owner that keeps it stops it.
class Playback final : public Tie, public std::enable_shared_from_this<Playback> {
public:
    Playback(Sound sound, const Play& how, std::function<void()> atEnd);
    ~Playback() override;

    void stop();
    /// Seconds from the beginning of the sound.
    double position() const;
    void setVolume(double volume);
    void setPan(double pan);

    void end() override { stop(); }
    bool ended() const override { return ended_; }

    /// Called once it has played to its end.
    std::function<void()> atEnd;

private:
    friend class Sound;
    struct Voice;

    void start();
    void finish();
    void hear(std::shared_ptr<struct Samples> samples);

    Sound sound_;
    Play how_;
    double started_ = 0, stoppedAt_ = 0;
    bool ended_ = false, stopped_ = false;
    std::weak_ptr<Timer> timer_;
    std::unique_ptr<Voice> voice_;
};

} // namespace platform
