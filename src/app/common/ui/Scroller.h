#pragma once

#include "platform/controls/ScrollContainer.h"
#include "platform/display/Image.h"

namespace bingo {

/// A list that has no momentum and can follow what is added: `lines->items().add<TextField>(…);
/// lines->scrollToBottom();`
class Scroller final : public platform::ScrollContainer {
public:
    Scroller(double width, double height, Flow flow = Flow::Down) : ScrollContainer(width, height, flow) {
        setFeel({.flings = false, .yields = false, .showsGlides = false});
    }
    void scrollToBottom() { glide(end(), 1.5); }
};

/// A scroll bar of pictures: a body that is as long as it must, and a cap that also lies, turned over, at the
/// bottom. `lines->setBar(make<ScrollBar>(atlas["scrollbar_bottom"], atlas["scrollbar_top"]))`.
class ScrollBar final : public platform::Container {
public:
    explicit ScrollBar(const platform::Texture& body, const platform::Texture& cap = {});

    void setHeight(double height) override;

private:
    std::shared_ptr<platform::Image> middle_, top_, bottom_;
};

} // namespace bingo
