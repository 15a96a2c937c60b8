/*
 * Mixes sound through a tree of channels with sounds at its ends. Each node keeps its own volume
 * and pan, and the mixed value is worked out on demand by multiplying upwards. A change runs down
 * through update until the sounds pass the new mix to their playbacks. SoundStage owns channels
 * and sounds in two maps by id, while the links between nodes are plain pointers, kept in step at
 * both ends by setChannel and the destructor.
 */
#include "src/soundsystem/SoundStage.h"

#include "platform/core/Mistakes.h"

#include <algorithm>
#include <sstream>

namespace bingo {

using platform::make;

namespace {
constexpr double MOMENT_MS = 20;

// The rows stand in the order of the Property enum, since check uses it as the index.
struct {
    const char* name;
    double least;
} constexpr properties[] = {{"volume", 0}, {"pan", -1}};

/// Names a misuse, put together from its parts.
template <class... Parts> std::logic_error misuse(const Parts&... parts) {
    std::ostringstream text;
    (text << ... << parts);
    return std::logic_error(text.str());
}
} // namespace

// Each setChannel(nullptr) takes the last member out of members_, which ends the loop and leaves
// no member pointing to a channel that is gone.
SignalChannel::~SignalChannel() {
    while (!members_.empty()) members_.back()->setChannel(nullptr);
    setChannel(nullptr);
}

void SignalChannel::setChannel(SignalChannel* channel) {
    if (channel_) std::erase(channel_->members_, this);
    channel_ = channel;
    if (channel_) channel_->members_.push_back(this);
    update();
}

double SignalChannel::mixed(Property property) const {
    if (!channel_) return own_[property];
    // A sound at 0.5 on a channel at 0.4 under a master at 1 gives 0.2. A muted channel gives 0,
    // so a sound that joins it later is silent too.
    return own_[property] * (property == VOLUME ? channel_->volumeMixed() : channel_->panMixed());
}

void SignalChannel::check(Property property, double value) const {
    const auto [name, least] = properties[property];
    if (value < least || value > 1)
        throw misuse("[", kind(), "].id = '", id, "'  wrong ", name, " value ", value, " (", least,
                     " -> 1 expected)");
}

void SignalChannel::set(Property property, double value) {
    // Checked before it is stored, so a refused value leaves the old one in place.
    check(property, value);
    own_[property] = value;
    update();
}

void SignalChannel::update() {
    for (auto* member : members_) member->update();
}

void SignalChannel::setMuted(bool muted) {
    if (isMuted_ == muted) return;
    isMuted_ = muted;
    // Members take on the new state whatever their own was: a sound that was muted by itself is
    // heard again once its channel is muted and unmuted.
    for (auto* member : members_) member->setMuted(muted);
    update();
}

void SignalChannel::fadeFromTo(double start, double end, double durationMS, Property property) {
    // The end is checked before anything changes; set checks the start.
    check(property, end);
    set(property, start);
    // There is one timeline for each property, so volume and pan can fade side by side, while a
    // second volume fade kills the first instead of pulling against it.
    fades_.try_emplace(property, this)
        .first->second.kill()
        .number([this, property](double value) { set(property, value); }, durationMS / 1000, start, end,
                platform::linear)
        .play();
}

BasicSound::~BasicSound() { stop(); }

BasicSound& BasicSound::play(int repeat) {
    repeat_ = repeat;
    playFrom(startPositionMS);
    return *this;
}

void BasicSound::playFrom(double positionMS) {
    // The earlier playback may go on sounding, but its end must no longer call goOn, which would
    // count down the repeats of the new one.
    if (playback_) playback_->atEnd = {};
    playback_.reset();
    // A sound without length stops here, so it neither repeats nor tells completed.
    if (durationMS() == 0) return;
    // One that runs round from its beginning is left to the device, which leaves no gap.
    const bool isLoop = repeat_ < 0 && startPositionMS == 0;
    playback_ = sound_.play(
        {.from = positionMS / 1000, .volume = volumeMixed(), .pan = panMixed(), .times = isLoop ? 0 : 1},
        [this] { goOn(); });
    // Playbacks that nobody holds any more are dropped; the others stay, so that update still
    // reaches them.
    std::erase_if(heard_, [](const auto& playback) { return playback.expired(); });
    heard_.push_back(playback_);
}

// Runs at the end of each pass. After play(2), repeat_ goes from 2 to 1 and to 0, each time with a
// new pass, and the third end tells completed. A negative repeat_ is never counted down.
void BasicSound::goOn() {
    if (repeat_ == 0) return completed.tell();
    if (repeat_ > 0) --repeat_;
    playFrom(startPositionMS);
}

BasicSound& BasicSound::stop() {
    if (!isPlaying()) return *this;
    for (auto& [property, fade] : fades_) fade.kill();
    playback_->stop();
    return *this;
}

BasicSound& BasicSound::pause() {
    if (!isPlaying() || isPaused_) return *this;
    for (auto& [property, fade] : fades_) fade.pause();
    // Noted for resume, which doesn't revive the stopped playback but starts a new one from here.
    pausePositionMS_ = currentPositionMS();
    playback_->stop();
    isPaused_ = true;
    return *this;
}

BasicSound& BasicSound::resume() {
    if (isPlaying() || !isPaused_) return *this;
    for (auto& [property, fade] : fades_) fade.resume();
    playFrom(pausePositionMS_);
    isPaused_ = false;
    return *this;
}

void BasicSound::update() {
    for (const auto& each : heard_)
        if (const auto playback = each.lock()) {
            playback->setVolume(volumeMixed());
            playback->setPan(panMixed());
        }
}

SoundStage::SoundStage(platform::Folder embedded, bool debug)
    : embedded_(std::move(embedded)), debug_(debug) {
    destroy();
    log("ready");
}

void SoundStage::destroy() {
    sounds_.clear();
    channels_.clear();
    // The master must be there again at once, since master() looks it up with at(), which throws
    // if it is missing.
    channels_[MASTER_SIGNAL_ID] = make<SignalChannel>(MASTER_SIGNAL_ID);
}

SignalChannel& SoundStage::channelOrRoot(const std::string& id) {
    auto& channel = channels_[id];
    if (!channel) channel = make<SignalChannel>(id);
    return *channel;
}

SignalChannel& SoundStage::addChannel(const std::string& id, const std::string& parent) {
    log("add channel '{0}' on '{1}'", id, parent);
    if (getChannel(id)) throw misuse("channel ", id, " is already registered");
    SignalChannel& above = channelOrRoot(parent);
    SignalChannel& channel = channelOrRoot(id);
    channel.setChannel(&above);
    return channel;
}

void SoundStage::removeChannel(const std::string& id) {
    log("channel '{0} removed", id);
    const SignalChannel* const channel = getChannel(id);
    if (!channel) throw misuse("cant't remove channel ", id, ": not registered");
    const auto next = [&] {
        return std::find_if(channels_.begin(), channels_.end(),
                            [&](const auto& entry) { return entry.second->channel() == channel; });
    };
    // The search starts afresh each time because the recursion erases entries from the map. The id
    // is copied, since the key itself goes with its entry.
    for (auto child = next(); child != channels_.end(); child = next())
        removeChannel(std::string(child->first));
    channels_.erase(id);
}

BasicSound& SoundStage::addSound(const std::string& id, platform::Sound sound, const std::string& channel) {
    log("add sound '{0} on channel {1}", id, channel);
    if (getSound(id)) throw misuse("sound ", id, "is already registered");
    const auto added = sounds_[id] = make<BasicSound>(id, std::move(sound));
    added->setChannel(&channelOrRoot(channel));
    return *added;
}

void SoundStage::addEmbedded(const std::vector<std::string>& ids, const std::string& channel) {
    for (const std::string& id : ids) {
        std::string file = id + ".ogg";
        // Only the id's own dots change, not the one before "ogg": "assets.sfx.ButtonClick"
        // becomes "assets/sfx/ButtonClick.ogg".
        std::replace(file.begin(), file.begin() + static_cast<std::ptrdiff_t>(id.size()), '.', '/');
        if (!embedded_.has(file)) platform::noteMistake("The art has no sound " + file);
        addSound(id, platform::Sound(embedded_.path(file)), channel);
    }
}

void SoundStage::removeSound(const std::string& id) {
    log("sound '{0} removed", id);
    stop(id);
    sounds_.erase(id);
}

void SoundStage::removeSounds(const std::vector<std::string>& ids) {
    for (const std::string& id : ids) removeSound(id);
}

void SoundStage::play(const std::string& id, int repeat) const {
    auto* sound = getSound(id);
    if (!sound) return;
    // In step with itself it would only be louder: four times as loud, if four cards ask for it.
    const bool hasJustBegun =
        sound->isPlaying() && sound->currentPositionMS() - sound->startPositionMS < MOMENT_MS;
    // A plain cue is dropped within 20 ms of the last start: with a start position of 1000, a
    // sound now at 1005 has played for 5. One with repeats always starts.
    if (repeat != 0 || !hasJustBegun) sound->play(repeat);
}

void SoundStage::stop(const std::string& id) const {
    if (auto* sound = getSound(id)) sound->stop();
}

void SoundStage::restart(const std::string& id) const {
    // Without this, play would drop the cue if the sound had only just begun, or else lay it over
    // the old one.
    stop(id);
    play(id);
}

} // namespace bingo
