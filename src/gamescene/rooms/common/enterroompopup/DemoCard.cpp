#include "src/gamescene/rooms/common/enterroompopup/DemoCard.h"

#include "src/app/common/ui/DigitsDisplay.h"
#include "src/gamescene/rooms/common/card/BaseCard.h"

namespace bingo {

using namespace platform;

namespace {
// clang-format off
constexpr int NUMBERS[] = { 4, 20, 34, 58, 70,
                           12, 19, 31, 48, 68,
                           13, 30, -1, 51, 69,
                            9, 25, 33, 54, 67,
                            3, 16, 35, 47, 72};
// clang-format on
} // namespace

DemoCell::DemoCell(TextureAtlas atlas, CellPlace place) : Scenery(std::move(atlas)), place(place) {
    const Point centre = BaseCard::centreOf(place);
    setPosition(centre.x - CELL_WIDTH / 2, centre.y - CELL_HEIGHT / 2);
    setName("demo_" + std::to_string(place.column) + "_" + std::to_string(place.row));
}

std::shared_ptr<DisplayObject> DemoCell::addNumber(const std::string& digitsName, double height) {
    if (place == FREE_CELL) return group();
    auto number =
        add<DigitsDisplay>(digits(textureAtlas, digitsName), 2, HAlign::Center, NUMBERS[place.index()]);
    number->place(CELL_WIDTH / 2, (CELL_HEIGHT - height) / 2, height);
    return number;
}

void DemoCell::addPlain(bool isDaubed) {
    if (place == FREE_CELL || isDaubed) picture(place == FREE_CELL ? "daub_kuvo" : "daub", WHOLE_CELL);
    addNumber(isDaubed ? "white_number_" : "number_");
}

Rect DemoCard::centreOf(CellPlace place, Point size) {
    const Point centre = BaseCard::centreOf(place);
    return {centre.x, centre.y, size.x, size.y};
}

Rect DemoCard::naturalBounds() const { return BaseCard::FRAME; }

void DemoCard::addGrid() { picture("numberContainer", BaseCard::GRID); }

void DemoCard::addFrame() { picture("card", BaseCard::FRAME); }

Scenery::Picture DemoCard::addReward(std::string_view name, CellPlace place) {
    return picture(name, centreOf(place, {160, 160}), Pivot::CENTRE);
}

void DemoCard::addKeyAndCoin(CellPlace key, CellPlace coin) {
    addReward("blank_key", key);
    addReward("blank_coin", coin);
}

void DemoCard::addCells(const std::function<void(DemoCell&)>& draw) {
    for (const CellPlace place : ALL_CELLS) draw(*cells_.emplace_back(add<DemoCell>(textureAtlas, place)));
}

std::shared_ptr<Scenery> DemoCard::addWinOverlay() {
    const auto overlay = group();
    overlay->setAlpha(0);
    for (const CellPlace place : ALL_CELLS)
        overlay->picture("bingo_valid", centreOf(place, {CELL_WIDTH, CELL_HEIGHT}), Pivot::CENTRE);
    return overlay;
}

Timeline DemoCard::addBanner(std::string_view name, double scale, const Ease& in, const Ease& out) {
    const auto banner = effect(name, centreOf(FREE_CELL, {10 * scale, 204 * scale}));
    const auto sized = [scale](double width, double height) {
        return Look{.size = {width * scale, height * scale}};
    };
    Timeline pop(this);
    pop.to(banner, 0.02, {.alpha = 1}).then().to(banner, 0.2, sized(728, 204), in);
    pop.then().to(banner, 0.1, sized(758, 140), out).then().to(banner, 0.1, sized(624, 278), out);
    return pop.then().to(banner, 0.2, sized(748, 168), out).then().to(banner, 0.2, sized(728, 204), out);
}

} // namespace bingo
