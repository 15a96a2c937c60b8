/*
 * Builds a carousel tile out of blank images and dresses it in a room's art on demand. Each image
 * that differs between rooms is entered in roomParts_ with the name of its picture, and setRoomVO
 * walks that list to swap the textures, so a tile passes from room to room without being rebuilt.
 * The veil and the ribbons stay out of the list. For blinking, a timer swaps two sets of big
 * lights above the small ones.
 */
#include "src/lobby/common/carousel/CarouselRoomItem.h"

#include "src/lobby/common/LobbyParts.h"
#include "src/shared/engine/RoomInfoModel.h"

namespace bingo {

using namespace platform;

namespace {

constexpr Rect PICTURE{136, 128, 1184, 640};

// A negative width mirrors the piece to the left of its x: the right corner covers 1456 - 196 =
// 1260 to 1456, just where the top bar ends (196 + 1064 = 1260).
constexpr struct {
    std::string_view picture;
    Rect place;
    bool isStretched = false;
} FRAME[] = {
    {"frame_B", {0, 0, 196, 196}},          {"frame_B", {1456, 0, -196, 196}},
    {"frame_D", {0, 196, 148, 404}, true},  {"frame_D", {1456, 196, -148, 404}, true},
    {"frame_A", {0, 600, 728, 192}},        {"frame_A", {1456, 600, -728, 192}},
    {"frame_C", {196, 0, 1064, 140}, true},
};

/// The corners of the 51 lights, from the bottom left over the top to the bottom right.
std::vector<Point> lightPlaces() {
    std::vector<Point> places;
    // Steps of 44 are exact in a double, so both ends are included: 9 lights up the side, 4 round
    // the corner, 25 along the top, then 4 and 9 again, 51 in all.
    for (double y = 528; y >= 176; y -= 44) places.push_back({30, y});
    places.insert(places.end(), {{34, 130}, {50, 92}, {78, 60}, {116, 38}});
    for (double x = 160; x <= 1216; x += 44) places.push_back({x, 30});
    places.insert(places.end(), {{1268, 38}, {1306, 60}, {1334, 92}, {1350, 130}});
    for (double y = 176; y <= 528; y += 44) places.push_back({1354, y});
    return places;
}

std::shared_ptr<Image> addRibbon(Container& to, const Texture& picture, Point corner) {
    auto ribbon = to.add<Image>(picture);
    // The width is read while the scale is still 1; a picture 185 wide gets a scale of 2, and its
    // height grows with it.
    ribbon->setScale(370 / ribbon->width());
    ribbon->setPosition(corner.x, corner.y);
    return ribbon;
}

} // namespace

CarouselRoomItem::CarouselRoomItem(const TextureAtlas& lobbyAtlas, ITextureAssetManager& assets)
    : assets_(assets), blank_(lobbyAtlas["blank"]) {
    setPivot(WIDTH / 2, HEIGHT / 2);
    addRoomPart(*this, "background", PICTURE)->setBlend(Blend::Opaque);
    // Added after the picture and before the frame, so it darkens the picture alone. It bypasses
    // addRoomPart, or setRoomVO would give it room art.
    overlay = put(*this, blank_, PICTURE);
    overlay->setName("veil");
    overlay->setTouchable(false);
    for (const auto& piece : FRAME)
        addRoomPart(*this, piece.picture, piece.place)->setSmoothing(!piece.isStretched);
    addLights();
    title = addRoomPart(*this, "logo", {WIDTH / 2, TITLE_MIDDLE, 1020, 168});
    title->alignPivot(0.5, 0.5);
    featured_ = addRibbon(*this, lobbyAtlas["ribbon_feat"], {1125, 390});
    vip_ = addRibbon(*this, lobbyAtlas["ribbon_vip"], {1114, 300});
}

std::shared_ptr<Image> CarouselRoomItem::addRoomPart(Container& to, std::string_view picture,
                                                     const Rect& place) {
    auto image = put(to, blank_, place);
    // The list holds plain pointers and relies on the container to keep the image alive, so a part
    // taken out of the tile must leave the list too. The name is a view and needs text that lasts,
    // such as a literal.
    roomParts_.emplace_back(picture, image.get());
    return image;
}

void CarouselRoomItem::addLights() {
    const auto offLights = add<Container>();
    smallLights_ = add<Container>();
    for (auto& set : bigLights_) set = add<Container>();
    for (std::size_t index = 0; const Point corner : lightPlaces()) {
        const Rect place{corner.x, corner.y, 72, 72};
        addRoomPart(*offLights, "light_off", place);
        addRoomPart(*smallLights_, "light_A", place);
        // Neighbours fall into different sets, the first light into set 1, the second into set 0,
        // so that swapping the sets makes the lights seem to run.
        addRoomPart(*bigLights_[++index % 2], "light_B", place);
    }
}

void CarouselRoomItem::setRoomVO(const RoomVO& room) {
    const TextureAtlas atlas = assets_.getTextureAtlas(lobbyAtlasOf(room.id));
    // Checked before anything is changed, so a failure leaves the tile with its former room.
    if (atlas.textures().empty()) throw std::logic_error(room.id + "Atlas not found");
    setName(room.id);
    for (const auto& [picture, image] : roomParts_) image->setTexture(atlas[picture]);
    setFeatured(room.featured);
    vip_->setVisible(room.type == GameplayType::SPECIAL_GAMEPLAY_VIP);
    // Needs the VIP ribbon's visibility from the line above. If that ribbon shows, this one moves
    // up from 390 to half a ribbon's height above it: a height of 200 gives 300 - 100 = 200.
    featured_->setY(vip_->visible() ? vip_->y() - vip_->height() / 2 : 390);
    stopBlinking();
}

void CarouselRoomItem::startBlinking() {
    // Ends a timer that may still run, since two of them would both toggle the sets. It also
    // leaves both sets dark, so lighting set 0 alone lets each tick swap them.
    stopBlinking();
    smallLights_->setVisible(true);
    bigLights_[0]->setVisible(true);
    blink_ = every(BLINK_DELAY, &CarouselRoomItem::onTimerTick);
}

void CarouselRoomItem::onTimerTick() {
    for (const auto& set : bigLights_) set->setVisible(!set->visible());
}

void CarouselRoomItem::stopBlinking() {
    if (blink_) blink_->end();
    for (const auto& set : {smallLights_, bigLights_[0], bigLights_[1]}) set->setVisible(false);
}

} // namespace bingo
