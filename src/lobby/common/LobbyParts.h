#pragma once

#include "src/app/common/modulekit/BaseMediator.h"

namespace bingo {

/// The asset that holds a room's tile and badge.
std::string lobbyAtlasOf(const std::string& roomId);

/// Leads into a room, and tells analytics which control has done that.
void chooseRoom(const platform::Beans& beans, const std::string& id, const char* clickSource);

/// Adds a picture at a place. A negative width or height mirrors it.
std::shared_ptr<platform::Image> put(platform::Container& to, const platform::Texture& picture,
                                     const platform::Rect& place, Pivot pivot = Pivot::CORNER);
/// The same for a picture of which there is only the left half.
std::shared_ptr<platform::Container> putMirrored(platform::Container& to, const platform::Texture& half,
                                                 const platform::Rect& place);

/// Writes how a gift box asks for attention: it rests, shakes, and so on for ever.
platform::Timeline& wiggle(platform::Timeline& timeline, platform::DisplayObject& box, double rest);

/// A skin in the strip along the canvas's bottom.
class StripSkin : public Skin {
public:
    static constexpr double HEIGHT = 308, STRIPE_HEIGHT = 44;
    platform::Point design() const override { return {CANVAS_WIDTH, HEIGHT}; }
    /// The strip on the stage.
    platform::Rect strip() const;

protected:
    /// A background from some height down, and the stripe along the top, both as wide as the screen.
    std::shared_ptr<platform::Image> addGround(platform::Container& to, std::string_view background,
                                               double top) const;
};

/// Base of the lobby's mediators.
class LobbyMediator : public BaseMediator {
public:
    explicit LobbyMediator(std::source_location where = std::source_location::current())
        : BaseMediator(where) {}

protected:
    /// Has a skin built anew, touchable, at a place on the stage.
    void build(Skin& skin, const std::string& atlas, const platform::Rect& place);
    /// Where a rectangle of the canvas's design lies on the stage.
    platform::Rect onStage(const platform::Rect& onPhone, const platform::Rect& onTablet) const;
    /// The skin takes no more touches when a room has been chosen.
    void restOnRoomChoice(Skin& skin);
    void click();
};

} // namespace bingo
