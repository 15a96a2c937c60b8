#pragma once

#include "platform/display/Image.h"

namespace platform {

/// Shows one texture after another. The frame can be set, or moved by a motion; it runs by itself only after
/// play().
class FrameClip final : public Image {
public:
    explicit FrameClip(std::vector<Texture> frames, double framesPerSecond = 12);

    std::size_t frames() const { return frames_.size(); }
    void setFrames(std::vector<Texture> frames);
    /// Whole numbers count; what lies outside stops at the first or last frame.
    double frame() const { return frame_; }
    void setFrame(double frame);

    void play(bool loop = true);
    void stop();
    bool playing() const { return running_ && !running_->ended(); }
    void setFramesPerSecond(double frames) { speed_ = frames; }

private:
    std::vector<Texture> frames_;
    double frame_ = 0, speed_;
    std::shared_ptr<Tie> running_;
};

} // namespace platform
