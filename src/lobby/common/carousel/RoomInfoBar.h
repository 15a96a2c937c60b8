#pragma once

#include "platform/display/Container.h"
#include "platform/display/Image.h"
#include "platform/display/TextureAtlas.h"
#include "platform/text/TextField.h"

namespace bingo {

class CountDownDisplay;
struct RoomVO;

/// The band below the centre tile: how far the room's collections are, the letters that lead to its prize
/// wheel, and how well it pays. A tap on the collections bubbles as CarouselViewEvent::CLICK_COLLECTION.
class RoomInfoBar final : public platform::Container {
public:
    static constexpr std::string_view CHARACTERS = "SPINDLEX";

    explicit RoomInfoBar(const platform::TextureAtlas& atlas);

    void setCollectionProgress(std::string_view suite, std::size_t owned, std::size_t total);
    void setRoomData(const RoomVO& room);
    void setSpindlexProgression(int progress);
    /// Seconds until the meter is reset.
    void setRemainingTime(int seconds);

private:
    class SpindlexLobbyBall;

    void addCollections();
    void addMeter();
    void updateCountDownMessage();

    const platform::TextureAtlas atlas_;
    std::map<std::string_view, std::shared_ptr<platform::TextField>> counters_;
    std::vector<std::shared_ptr<platform::Image>> stars_;
    std::vector<std::shared_ptr<SpindlexLobbyBall>> balls_;
    std::shared_ptr<platform::Container> meter_, reset_;
    std::shared_ptr<platform::TextField> congratulations_;
    std::shared_ptr<CountDownDisplay> countDown_;
    int progress_ = 0, remainingTime_ = 0;
};

} // namespace bingo
