#include "platform/sound/Sound.h"

#include "platform/core/Log.h"
#include "platform/core/Loop.h"

#include <AL/al.h>
#include <AL/alc.h>
#include <AL/alext.h>
#include <sndfile.h>

#include <algorithm>
#include <cmath>
#include <mutex>
#include <optional>
#include <vector>

namespace platform {

namespace {

const Logger logger("platform::Sound");

/// What was played last stays decoded up to this size, beside all that plays.
constexpr std::size_t KEPT_BYTES = 20 << 20;
/// A sound that is ready so many seconds late is still heard from its start.
constexpr double PATIENCE = 0.25;
/// A few bytes may promise gigabytes, so a longer sound isn't decoded: these are ten minutes in stereo.
constexpr sf_count_t MOST_SAMPLES = 10 * 60 * 2 * 44100;

/// The way to the loudspeakers. Workers open and fill it, since that takes a while.
class Device {
public:
    static bool ready() {
        static const Device device;
        return device.context_ != nullptr;
    }

private:
    /// Sounds add up. There is room for several, and what is still too loud is turned down, not cut off.
    static constexpr float HEADROOM = 0.8F;
    static constexpr ALCint WISHES[] = {ALC_OUTPUT_LIMITER_SOFT, ALC_TRUE, 0};

    Device()
        : device_(alcOpenDevice(nullptr)), context_(device_ ? alcCreateContext(device_, WISHES) : nullptr) {
        if (!context_) return;
        alcMakeContextCurrent(context_);
        alListenerf(AL_GAIN, HEADROOM);
    }
    ~Device() {
        alcMakeContextCurrent(nullptr);
        if (context_) alcDestroyContext(context_);
        if (device_) alcCloseDevice(device_);
    }

    ALCdevice* device_;
    ALCcontext* context_;
};

void tellSilence() {
    static bool told = false;
    if (!std::exchange(told, true)) logger.warn("there is no sound device, so the program is silent");
}

/// A file on the disk, or the content of one.
struct Source {
    const std::filesystem::path path;
    const std::optional<std::string> content = {};
};

/// A source that is open; false if it can't be. What is wrong goes into `trouble`, to be logged by the game's
/// thread.
class Reader {
public:
    Reader(const Source& source, SF_INFO& info, std::string& trouble) {
        if (source.content) content_ = *source.content;
        file_.reset(source.content ? sf_open_virtual(&inMemory_, SFM_READ, &info, this)
                                   : sf_open(source.path.c_str(), SFM_READ, &info));
        if (!file_) trouble = std::string("can't be played: ") + sf_strerror(nullptr);
        if (!file_ || info.frames <= MOST_SAMPLES / info.channels) return;
        trouble = info.frames < SF_COUNT_MAX ? "is too long" : "has no end, so it is cut short or damaged";
        file_.reset();
    }
    Reader(const Reader&) = delete;

    explicit operator bool() const { return file_ != nullptr; }
    SNDFILE* get() const { return file_.get(); }

private:
    static Reader& of(void* reader) { return *static_cast<Reader*>(reader); }
    static sf_count_t size(void* reader) { return std::ssize(of(reader).content_); }
    static sf_count_t tell(void* reader) { return of(reader).at_; }
    static sf_count_t seek(sf_count_t by, int from, void* reader) {
        const sf_count_t base = from == SEEK_CUR ? tell(reader) : from == SEEK_END ? size(reader) : 0;
        return of(reader).at_ = base + std::clamp(by, -base, size(reader) - base);
    }
    static sf_count_t read(void* to, sf_count_t most, void* reader) {
        const auto count = static_cast<sf_count_t>(of(reader).content_.copy(
            static_cast<char*>(to), static_cast<std::size_t>(most), static_cast<std::size_t>(tell(reader))));
        of(reader).at_ += count;
        return count;
    }

    std::string_view content_;
    sf_count_t at_ = 0;
    SF_VIRTUAL_IO inMemory_{size, seek, read, nullptr, tell};
    std::unique_ptr<SNDFILE, decltype(&sf_close)> file_{nullptr, sf_close};
};

} // namespace

/// A decoded sound on the device.
struct Samples {
    explicit Samples(const Source& source) {
        SF_INFO info{};
        const Reader file(source, info, trouble);
        if (!file) return;
        std::vector<short> all, some(1 << 16);
        all.reserve(static_cast<std::size_t>(info.frames * info.channels));
        // Compressed files know their length only roughly.
        while (std::ssize(all) <= MOST_SAMPLES) {
            const auto read = sf_read_short(file.get(), some.data(), 1 << 16);
            if (read == 0) break;
            all.insert(all.end(), some.begin(), some.begin() + read);
        }
        if (static_cast<double>(all.size()) < 0.9 * static_cast<double>(info.frames * info.channels))
            trouble = "is cut short or damaged";
        bytes = all.size() * sizeof(short);
        alGenBuffers(1, &buffer);
        alBufferData(buffer, info.channels == 1 ? AL_FORMAT_MONO16 : AL_FORMAT_STEREO16, all.data(),
                     static_cast<ALsizei>(bytes), info.samplerate);
    }
    Samples(const Samples&) = delete;
    ~Samples() { alDeleteBuffers(1, &buffer); }

    ALuint buffer = 0;
    std::size_t bytes = 0;
    std::string trouble;
};

struct Sound::File {
    explicit File(Source source) : source(std::move(source)) {}

    const Source source;
    std::optional<double> length;
    std::shared_ptr<Samples> kept;

    void tell(std::string& trouble) const {
        if (!trouble.empty()) logger.error("{0} {1}", source.path.string(), std::exchange(trouble, {}));
    }

    /// On a worker. Who comes while another one decodes gets the same.
    std::shared_ptr<Samples> decoded() {
        const std::lock_guard lock(mutex);
        auto samples = last.lock();
        if (!samples) last = samples = std::make_shared<Samples>(source);
        return samples;
    }

    /// Keeps a sound decoded, and lets go of those played longest ago.
    static void keep(const std::shared_ptr<File>& file, std::shared_ptr<Samples> samples) {
        static std::vector<std::weak_ptr<File>> recent;
        file->kept = std::move(samples);
        std::erase_if(recent, [&](const auto& other) { return other.expired() || other.lock() == file; });
        recent.push_back(file);
        std::size_t bytes = 0;
        for (auto at = recent.rbegin(); at != recent.rend(); ++at) {
            const auto other = at->lock();
            if (other->kept) bytes += other->kept->bytes;
            if (bytes > KEPT_BYTES) other->kept.reset();
        }
    }

private:
    std::mutex mutex;
    std::weak_ptr<Samples> last;
};

/// One sound that the device plays.
struct Playback::Voice {
    Voice(std::shared_ptr<Samples> played, const Play& how, double from) : samples(std::move(played)) {
        alGenSources(1, &source);
        alSourcei(source, AL_SOURCE_RELATIVE, AL_TRUE);
        alSourcef(source, AL_ROLLOFF_FACTOR, 0);
        if (how.times > 0) {
            const std::vector<ALuint> all(static_cast<std::size_t>(how.times), samples->buffer);
            alSourceQueueBuffers(source, how.times, all.data());
        } else {
            alSourcei(source, AL_BUFFER, static_cast<ALint>(samples->buffer));
            alSourcei(source, AL_LOOPING, AL_TRUE);
        }
        set(how);
        alSourcef(source, AL_SEC_OFFSET, static_cast<float>(from));
        alSourcePlay(source);
    }
    Voice(const Voice&) = delete;
    ~Voice() { alDeleteSources(1, &source); }

    void set(const Play& how) const {
        const float pan = std::clamp(static_cast<float>(how.pan), -1.0F, 1.0F);
        alSourcef(source, AL_GAIN, std::max(0.0F, static_cast<float>(how.volume)));
        alSource3f(source, AL_POSITION, pan, 0, -std::sqrt(1 - pan * pan));
        alSourcei(source, AL_SOURCE_SPATIALIZE_SOFT, pan != 0 ? AL_TRUE : AL_AUTO_SOFT);
    }

    /// The device may be a little behind the clock, and then ends its sounds by itself.
    static void letRing(std::unique_ptr<Voice> voice) {
        static std::vector<std::unique_ptr<Voice>> ringing;
        std::erase_if(ringing, [](const auto& other) {
            ALint state = AL_STOPPED;
            alGetSourcei(other->source, AL_SOURCE_STATE, &state);
            return state != AL_PLAYING;
        });
        ringing.push_back(std::move(voice));
    }

    std::shared_ptr<Samples> samples;
    ALuint source = 0;
};

Sound::Sound(std::filesystem::path file) : file_(std::make_shared<File>(Source{std::move(file)})) {}

Sound::Sound(std::string name, std::string content)
    : file_(std::make_shared<File>(Source{std::move(name), std::move(content)})) {}

double Sound::length() const {
    if (file_->length) return *file_->length;
    file_->length = 0;
    SF_INFO info{};
    std::string trouble;
    if (const Reader file(file_->source, info, trouble); file) {
        char notes[4096] = {};
        sf_command(file.get(), SFC_GET_LOG_INFO, notes, sizeof notes);
        if (std::string_view(notes).find("should be") != std::string_view::npos)
            trouble = "is cut short or damaged";
        if (info.channels > 2)
            trouble = "has more than two channels";
        else
            file_->length = static_cast<double>(info.frames) / info.samplerate;
    }
    file_->tell(trouble);
    return *file_->length;
}

std::shared_ptr<Playback> Sound::play(const Play& how, std::function<void()> atEnd) const {
    auto playback = std::make_shared<Playback>(*this, how, std::move(atEnd));
    playback->start();
    return playback;
}

Playback::Playback(Sound sound, const Play& how, std::function<void()> atEnd)
    : atEnd(std::move(atEnd)), sound_(std::move(sound)), how_(how) {}

Playback::~Playback() = default;

void Playback::start() {
    auto& loop = Loop::current();
    const double length = sound_.length();
    how_.from = std::clamp(how_.from, 0.0, length);
    started_ = loop.now();
    const auto self = shared_from_this();
    if (how_.times > 0 || length == 0)
        timer_ = loop.timer(std::max(1, how_.times) * length - how_.from, 1, [self] { self->finish(); });
    else
        atEnd = {};
    if (length == 0) return;
    if (sound_.file_->kept) return hear(sound_.file_->kept);
    // A worker may be the last to let go of it. Whom it calls back is forgotten by then.
    loop.work([self]() -> std::function<void()> {
        if (!Device::ready()) return tellSilence;
        return [self, samples = self->sound_.file_->decoded()] { self->hear(samples); };
    });
}

void Playback::hear(std::shared_ptr<Samples> samples) {
    sound_.file_->tell(samples->trouble);
    Sound::File::keep(sound_.file_, samples);
    const double late = Loop::current().now() - started_;
    if (stopped_ || (ended_ && late > PATIENCE)) return;
    double from = how_.from + (late > PATIENCE ? late : 0);
    if (how_.times == 0) from = std::fmod(from, sound_.length());
    voice_ = std::make_unique<Voice>(std::move(samples), how_, from);
    if (ended_) Voice::letRing(std::move(voice_));
}

void Playback::finish() {
    stoppedAt_ = sound_.length();
    ended_ = true;
    if (voice_) Voice::letRing(std::move(voice_));
    if (const auto call = std::exchange(atEnd, {})) call();
}

void Playback::stop() {
    stopped_ = true;
    if (ended_) return;
    stoppedAt_ = position();
    ended_ = true;
    atEnd = {};
    voice_.reset();
    if (const auto timer = timer_.lock()) timer->stop();
}

double Playback::position() const {
    if (ended_) return stoppedAt_;
    const double length = sound_.length(), at = how_.from + Loop::current().now() - started_;
    return at < length || how_.times == 1 ? std::min(at, length) : std::fmod(at, length);
}

void Playback::setVolume(double volume) {
    how_.volume = volume;
    if (voice_) voice_->set(how_);
}

void Playback::setPan(double pan) {
    how_.pan = pan;
    if (voice_) voice_->set(how_);
}

} // namespace platform
