#pragma once

#include "platform/display/Container.h"
#include "platform/display/Image.h"
#include "platform/display/TextureAtlas.h"
#include "platform/motion/Timeline.h"
#include "platform/text/TextField.h"

namespace bingo {

struct EndOfRoundOffersViewEvent {
    static constexpr platform::EventType<platform::Event> CLOSE{"EndOfRoundOffersViewEvent.CLOSE"},
        BUY{"EndOfRoundOffersViewEvent.BUY"}, TIMER_COMPLETE{"EndOfRoundOffersViewEvent.TIMER_COMPLETE"};
};

/// The bar that counts a timed offer's ten seconds down, turns red at five, and tells TIMER_COMPLETE.
class RemainingTime final : public platform::Container {
public:
    explicit RemainingTime(const platform::TextureAtlas& atlas);

    /// Starts, or goes on. A second that was interrupted begins anew.
    void play();
    void pause();

private:
    void tick();
    void startWarning();
    void finish();
    std::shared_ptr<platform::TextField> addLine(std::string text);

    int seconds_ = 10;
    std::shared_ptr<platform::Timer> timer_;
    std::shared_ptr<platform::Image> orange_, red_, glow_;
    std::shared_ptr<platform::TextField> time_;
    platform::Timeline pulse_{this};
};

} // namespace bingo
