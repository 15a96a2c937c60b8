#pragma once

#include "platform/display/Image.h"

namespace platform {

/// Shows one texture after another. The frame can be set, or moved by a motion; it runs by itself only after
/// play().
class FrameClip final : public Image {
public:
    explicit FrameClip(std::vector<Texture> frames, double framesPerSecond = 12);

    std::size_t frames() const { return frames_.size(); }
    /// Shows other textures, at the size it has. It keeps its frame, and runs on if it runs.
    void setFrames(std::vector<Texture> frames);
    /// Whole numbers count; what lies outside stops at the first or last frame.
    double frame() const { return frame_; }
    void setFrame(double frame);

    void play(bool loop = true);
    void stop();
    bool playing() const { return running_ && !running_->ended(); }

private:
    std::vector<Texture> frames_;
    const double speed_;
    double frame_ = 0;
    std::shared_ptr<Tie> running_;
};

} // namespace platform
