#pragma once

#include "src/app/common/modulekit/Skin.h"
#include "src/app/common/ui/DigitsDisplay.h"

namespace bingo {

/// What the screens after a round share: bands that reach across the whole screen between two rows of lamps,
/// and confetti. Their pictures are painted at the size of their places, so a scale of 1 is the full size.
class EndOfRoundSkin : public Skin {
protected:
    static constexpr double MIDDLE = CANVAS_WIDTH / 2, BORDER_HEIGHT = 44;

    /// A row of lamps that unfolds from its middle.
    std::shared_ptr<platform::Container> addBorder(double top);
    /// A picture from edge to edge of the screen. It grows from its middle, and from its top.
    std::shared_ptr<platform::Image> addBand(platform::Container& to, std::string_view picture, double top,
                                             double height) const;
    /// A picture at its own size, around a point.
    std::shared_ptr<platform::Image> addAt(platform::Container& to, std::string_view picture,
                                           const platform::Point& centre = {}) const;
    /// A number around a point.
    std::shared_ptr<DigitsDisplay> addNumber(platform::Container& to, const std::string& digitPictures,
                                             std::size_t places, std::int64_t value, double height,
                                             const platform::Point& centre = {}) const;
    static std::shared_ptr<platform::Container> addGroup(platform::Container& to, const platform::Point& at,
                                                         std::string name = {});

    /// Throws confetti from a point, and lets it sink through the screen.
    platform::Timeline confetti(const platform::Point& from);
    /// For timelines that end by telling something on the view.
    auto telling(const EventKind& notice) {
        return [this, notice] { view->dispatch(Event(notice)); };
    }
};

} // namespace bingo
