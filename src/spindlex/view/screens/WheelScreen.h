#pragma once

#include "platform/controls/Button.h"
#include "platform/display/Image.h"
#include "platform/display/TextureAtlas.h"
#include "platform/motion/Timeline.h"

namespace bingo {

/// A screen over the wheel, which takes all touches from it. It tells SpindlexScreenViewEvent.
class WheelScreen : public platform::Container {
public:
    /// Fades out, and tells VIEW_HIDDEN.
    void hide();
    /// Each press makes them inactive.
    void activeButtons(bool active);

protected:
    /// The content has the units of a design, which takes a share of the stage's width if its height allows.
    WheelScreen(platform::TextureAtlas atlas, const platform::Rect& stage, platform::Point design,
                double share);

    std::shared_ptr<platform::Image> addPicture(std::string_view name, const platform::Rect& box);
    /// Its face is a picture of its left half.
    std::shared_ptr<platform::Button> addButton(const char* name, const char* face,
                                                const platform::Rect& place,
                                                const platform::EventType<platform::Event>& pressed);
    void onShown();

    const platform::TextureAtlas atlas;
    /// The part of the stage that the content may have.
    const platform::Rect screenResultRect;
    const std::shared_ptr<platform::Quad> backdrop;
    const std::shared_ptr<platform::Container> content = add<platform::Container>();

private:
    std::vector<std::shared_ptr<platform::Button>> buttons_;
};

/// Says that the swipe was too weak.
class WheelSpinErrorScreen final : public WheelScreen {
public:
    WheelSpinErrorScreen(const platform::TextureAtlas& atlas, const platform::Rect& stage);
};

} // namespace bingo
