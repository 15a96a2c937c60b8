#pragma once

#include "platform/display/Container.h"
#include "platform/display/Image.h"
#include "platform/display/TextureAtlas.h"
#include "platform/motion/Timeline.h"
#include "src/gamescene/endgamesequence/mysterylocks/LockContent.h"

namespace bingo {

/// One mystery lock, around its origin. One that was paid for takes a key and bursts open on its reward; a
/// missed one swings open on what it held, which turns grey and is crossed out.
class Lock final : public platform::Container {
public:
    explicit Lock(platform::TextureAtlas atlas);

    /// Comes with a flash, after a while.
    void show(double delay);
    /// Takes its content, and answers how it opens. The opening is to be played as a part of another
    /// timeline.
    platform::Timeline opening(const LockVO& content, const platform::TextureAtlas& collectionAtlas);

private:
    /// What a content looks like. Without an amount it is a collection item.
    struct Reward {
        platform::Texture picture;
        int amount = 0;
        double scale = 1;
    };
    Reward createRewardIcon(const LockVO& content, const platform::TextureAtlas& collectionAtlas) const;
    std::shared_ptr<Container> addLabel(int amount);
    void addKey(platform::Timeline& opening);
    std::shared_ptr<platform::Image> addCentred(const platform::Texture& picture, double y = 0);

    const platform::TextureAtlas atlas_;
    std::shared_ptr<platform::Image> left_, right_;
    std::shared_ptr<Container> shadow_;
};

} // namespace bingo
