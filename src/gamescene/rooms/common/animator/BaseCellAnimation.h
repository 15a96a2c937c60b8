#pragma once

#include "src/gamescene/rooms/common/animator/CardAnimator.h"
#include "src/gamescene/rooms/common/card/BaseCardCell.h"

namespace bingo {

/// Pictures that lie over the middle of a cell for as long as their timeline runs. A kind of animation adds
/// them, around its origin, and writes the timeline in its constructor.
class BaseCellAnimation : public Figure {
public:
    explicit BaseCellAnimation(const platform::TextureAtlas& atlas);

    virtual void play(BaseCardCell& cell);
    bool isPlaying() const { return parent() != nullptr; }

protected:
    using Object = std::shared_ptr<platform::DisplayObject>;

    /// A transparent picture at the size of its texture, or at another one that counts as its scale 1.
    std::shared_ptr<platform::Image> addEffect(std::string_view picture);
    std::shared_ptr<Figure> addIcon(std::string_view picture, platform::Point size);
    /// A picture for the middle of the cell, to be left there.
    std::shared_ptr<platform::Image> imageForCell(std::string_view picture, platform::Point size) const;

    /// Hops up and down by some passes.
    void bounce(double start, const platform::Targets& what, int passes);
    /// A ring and sparks flare up at the second beat, and shrink away until the seventh.
    void flare(const platform::Targets& ringAndSparks, double beat);

    /// The cell that it lies on. It is there whenever the timeline calls.
    BaseCardCell& cell() const { return static_cast<BaseCardCell&>(*parent()); }
    /// Calls a method at some time, unless the cell has gone meanwhile.
    template <class C> void callAt(double time, void (C::*method)()) {
        rows.at(time).call([this, method] {
            if (isPlaying()) (static_cast<C*>(this)->*method)();
        });
    }
    /// To be called last in a constructor.
    void finish();
    virtual void onComplete() { removeFromParent(); }

    platform::Timeline rows{this};
};

template <class Animation> void CardAnimator::play(BaseCardCell& cell) {
    auto free = std::ranges::find_if(pool_, [](const auto& made) {
        return !made->isPlaying() && dynamic_cast<const Animation*>(made.get());
    });
    if (free == pool_.end()) {
        if (textureAtlas.textures().empty())
            throw std::logic_error("AnimationPool.getAnimation() : A textureAtlas needs to be defined.");
        free = pool_.insert(free, platform::make<Animation>(textureAtlas));
    }
    (*free)->play(cell);
}

} // namespace bingo
