#pragma once

#include "src/app/common/ui/Figure.h"

namespace bingo {

/// One of the three places to drop a chip from: a chip over an arrow, and whether it is free. It bears the
/// name of its position.
class Arrow final : public Figure {
public:
    Arrow(platform::TextureAtlas atlas, std::string_view position) : Figure(std::move(atlas)) {
        setName(std::string(position));
        layer_->add(imageOf({"arrow", {-130, -30, 130, 210}}));
        layer_->add(imageOf({"arrow", {130, -30, -130, 210}}));
        layer_->add(imageOf({"chip", {0, -52, 121, 121}, Pivot::CENTRE}));
        label_ = layer_->add(imageOf({"free_label", {0, 0, 190, 72}, Pivot::CENTRE}));
        for (const auto& picture : layer_->children()) picture->setTouchable(true);
        bobbing_.to(layer_, 0.5, {.y = 75}, platform::linear)
            .then()
            .to(layer_, 0.5, {.y = 0}, platform::linear)
            .repeat();
    }

    std::string position() const { return std::string(name()); }
    void setFree(bool isFree) {
        const char* picture = isFree ? "free_label" : "money_label";
        label_->setTexture(textureAtlas[picture]);
        label_->setName(picture);
        label_->setY(isFree ? 58 : 64);
    }
    void playLoopAnimation() { bobbing_.play(); }
    void stopLoopAnimation() { bobbing_.stop(0); }

private:
    const std::shared_ptr<platform::Container> layer_ = add<platform::Container>();
    std::shared_ptr<platform::Image> label_;
    platform::Timeline bobbing_{this};
};

} // namespace bingo
