#pragma once

#include "platform/display/Container.h"
#include "platform/display/Image.h"
#include "src/app/common/assets/ITextureAssetManager.h"

namespace bingo {

struct RoomVO;

/// A tile of the carousel: a room's picture in a frame of lights. It takes the art of whichever room it is
/// given, and answers to that room's id. Its position is its centre.
class CarouselRoomItem final : public platform::Container {
public:
    static constexpr double WIDTH = 1456, HEIGHT = 792;
    /// Where the middle of the title lies: on the picture, or lifted onto the frame.
    static constexpr double TITLE_MIDDLE = 426, TITLE_TOP = 40;

    CarouselRoomItem(const platform::TextureAtlas& lobbyAtlas, ITextureAssetManager& assets);

    /// The lights go out.
    void setRoomVO(const RoomVO& room);
    void setFeatured(bool isFeatured) { featured_->setVisible(isFeatured); }
    void startBlinking();
    void stopBlinking();

    /// The veil over a room that can't be played, and the room's name.
    std::shared_ptr<platform::Image> overlay, title;

private:
    static constexpr double BLINK_DELAY = 0.2;

    std::shared_ptr<platform::Image> addRoomPart(Container& to, std::string_view picture,
                                                 const platform::Rect& place);
    void addLights();
    void onTimerTick();

    ITextureAssetManager& assets_;
    const platform::Texture blank_;
    std::vector<std::pair<std::string_view, platform::Image*>> roomParts_;
    std::shared_ptr<platform::Container> smallLights_, bigLights_[2];
    std::shared_ptr<platform::Image> featured_, vip_;
    std::shared_ptr<platform::Timer> blink_;
};

} // namespace bingo
