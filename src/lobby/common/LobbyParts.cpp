/*
 * Holds what the lobby's views have in common: places and pictures, a shaking motion, the bottom
 * strip and the way into a room. The designs for phone and tablet share their width but not their
 * height, so places are scaled from the design to the real canvas, across and down separately.
 * Mediators first work out a place with onStage() and then pass it to build().
 */
#include "src/lobby/common/LobbyParts.h"

#include "platform/core/Beans.h"
#include "platform/display/Patterns.h"
#include "src/app/common/assets/AssetEnum.h"
#include "src/app/common/events/SoundEvent.h"
#include "src/shared/app/Rooms.h"
#include "src/shared/event/app/RequestEvents.h"

namespace bingo {

using namespace platform;

namespace {
double canvasHeight(const ScreenModel& screen) { return screen.isPhone() ? 1366 : 1536; }
} // namespace

std::string lobbyAtlasOf(const std::string& roomId) { return AssetEnum::LOBBY_PREFIX + roomId + "Atlas"; }

// The place's x and y say where the pivot lies: the corner by default, the middle with
// Pivot::CENTRE.
std::shared_ptr<Image> put(Container& to, const Texture& picture, const Rect& place, Pivot pivot) {
    auto image = to.add<Image>(picture);
    image->alignPivot(pivot.x, pivot.y);
    image->setPlace(place);
    return image;
}

std::shared_ptr<Container> putMirrored(Container& to, const Texture& half, const Rect& place) {
    auto whole = to.add(mirrored(half));
    whole->setPlace(place);
    return whole;
}

Timeline& wiggle(Timeline& timeline, DisplayObject& box, double rest) {
    timeline.kill().at(rest).to(box, 0.2, {.rotation = -9.7}, cubicIn);
    for (const double angle : {8.8, -9.7, 8.8, -9.7}) timeline.then().to(box, 0.1, {.rotation = angle});
    return timeline.then().to(box, 0.2, {.rotation = 0}).repeat();
}

Rect StripSkin::strip() const {
    const Rect& canvas = screenModel->canvasRect;
    // On a phone canvas 683 high, half the design's 1366, the strip is 154 high and starts that
    // far above the bottom.
    const double height = canvas.height * HEIGHT / canvasHeight(*screenModel);
    return {canvas.x, canvas.bottom() - height, canvas.width, height};
}

std::shared_ptr<Image> StripSkin::addGround(Container& to, std::string_view background, double top) const {
    constexpr double TILE = 80;
    const Rect screen = wholeScreen();
    const auto ground = add(to, {background, {screen.x, top, screen.width, HEIGHT - top}});
    // Rounded up so that the stripe isn't narrower than the screen: 1000 takes 13 tiles, 1040 in
    // all. Centring it on the canvas shares out what is too much between both sides.
    const int tiles = static_cast<int>(std::ceil(screen.width / TILE));
    const auto stripe = to.add<Tiles>(textureAtlas["border"], tiles);
    stripe->setTileSize(TILE, STRIPE_HEIGHT);
    stripe->setX((CANVAS_WIDTH - tiles * TILE) / 2);
    stripe->setTouchable(false);
    return ground;
}

void LobbyMediator::build(Skin& skin, const std::string& atlas, const Rect& place) {
    skin.view->setTouchable(true);
    present(skin, atlas, place);
}

// A phone place with y 667 and height 392 on a canvas 683 high lies 333.5 below the canvas's top
// and is 196 high.
Rect LobbyMediator::onStage(const Rect& onPhone, const Rect& onTablet) const {
    const Rect &canvas = screenModel->canvasRect, &place = screenModel->isPhone() ? onPhone : onTablet;
    const double across = canvas.width / Skin::CANVAS_WIDTH,
                 down = canvas.height / canvasHeight(*screenModel);
    return {canvas.x + place.x * across, canvas.y + place.y * down, place.width * across,
            place.height * down};
}

void LobbyMediator::restOnRoomChoice(Skin& skin) {
    // The listener keeps a reference, so the skin must outlive it. The next build() makes the view
    // touchable again.
    on(AppEvent::ROOM_SELECTED, [&skin] { skin.view->setTouchable(false); });
}

void LobbyMediator::click() { dispatch(SoundEvent::BUTTON_CLICK_SOUND); }

// The room is noted before the events go out, so that listeners can read it.
// LobbyController::enterRoom() takes up the first event; the second is only for analytics.
void chooseRoom(const platform::Beans& beans, const std::string& id, const char* clickSource) {
    beans.find<RoomModel>()->lastRoomPlayed = id;
    Json facts;
    facts.member("clickSource") = clickSource;
    facts.member("roomName") = id;
    auto& bus = *beans.find<AppEventDispatcher>();
    bus.dispatchEvent(DataEvent(AppEvent::ROOM_SELECTED, id));
    bus.dispatchEvent(DataEvent(MixPanelEvent::TRACK_CLICK_ENTER_ROOM, facts));
}

} // namespace bingo
