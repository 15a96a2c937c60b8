/*
 * Shows an Image's textures by number: setFrames() makes sure there is one, setFrame() picks it,
 * and play() counts time in a frame callback that calls setFrame().
 */
#include "platform/display/FrameClip.h"

#include <cmath>

namespace platform {

FrameClip::FrameClip(std::vector<Texture> frames, double framesPerSecond) : speed_(framesPerSecond) {
    setFrames(std::move(frames));
}

void FrameClip::setFrames(std::vector<Texture> frames) {
    frames_ = std::move(frames);
    if (frames_.empty()) frames_.push_back(Texture::missing());
    setFrame(frame_);
}

void FrameClip::setFrame(double frame) {
    frame_ = std::clamp(frame, 0.0, static_cast<double>(frames_.size() - 1));
    // A motion may end a hair below the frame that it aims at.
    const Texture& now = frames_[static_cast<std::size_t>(frame_ + 1e-6)];
    if (now != texture()) setTexture(now);
}

void FrameClip::play(bool loop) {
    stop();
    // The callback counts in its own variable because setFrame() gets whole numbers here. At 12
    // frames a second, a step of 1/60 s adds 0.2, which reading frame_ back would lose.
    double passed = frame_;
    running_ = Loop::current().onFrame([this, loop, passed](double seconds) mutable {
        const double length = static_cast<double>(frames_.size());
        passed += seconds * speed_;
        if (loop) passed = std::fmod(passed, length);
        setFrame(std::floor(passed + 1e-6));
        if (!loop && passed >= length - 1) stop();
    });
    keep(running_);
}

void FrameClip::stop() {
    if (running_) running_->end();
}

} // namespace platform
