#include "platform/display/FrameClip.h"

#include <cmath>

namespace platform {

FrameClip::FrameClip(std::vector<Texture> frames, double framesPerSecond)
    : frames_(std::move(frames)), speed_(framesPerSecond) {
    if (frames_.empty()) frames_.push_back(Texture::missing());
    setFrame(0);
}

void FrameClip::setFrame(double frame) {
    frame_ = std::clamp(frame, 0.0, static_cast<double>(frames_.size() - 1));
    // A motion may end a hair below the frame that it aims at.
    const Texture& now = frames_[static_cast<std::size_t>(frame_ + 1e-6)];
    if (now != texture()) setTexture(now);
}

void FrameClip::play(bool loop) {
    stop();
    const double length = static_cast<double>(frames_.size());
    double passed = frame_;
    running_ = Loop::current().onFrame([this, loop, length, passed](double seconds) mutable {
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
