/*
 * Draws and moves the bank's card: bars that sink into their holes, a wheel and a light for each
 * column, and the vault that opens on a win. initialize() builds the layers, setItemAt() adds a
 * bar and returns its motion, and onFound() runs the wheel kept for that column. Motions are
 * timelines in seconds, where at() sets the point from which the next pieces start. They also send
 * the view events that lead to the room's sounds, so a motion and its event must be shifted
 * together.
 */
#include "src/gamescene/rooms/hobbanet/HobbanetCard.h"

namespace bingo {

using namespace platform;

namespace {

/// Turns a wheel a little too far, and lets it settle in another 0.2 s.
Timeline spin(const Scenery::Picture& wheel, double seconds, double degrees) {
    Timeline turn;
    // The net turn is `degrees` - 10: 370 gives exactly one turn, so a small wheel ends as it
    // began, while 790 gives 780, two turns and 60 degrees.
    turn.to(wheel, seconds, {.rotation = by(degrees)}, linear);
    turn.then().to(wheel, 0.1, {.rotation = by(-20)}, linear);
    return turn.then().to(wheel, 0.1, {.rotation = by(10)}, linear);
}

/// The vault that opens over the grid of a card that has won.
void playHobbanetBingo(Scenery& scene) {
    const auto [x, y] = BaseCard::GRID.center();
    const auto vault = scene.effect("bg_bingo", BaseCard::GRID, Pivot::CORNER);
    const auto label = scene.effect("bingo_label", {x, 860, 800, 250});
    const auto door = scene.effect("valid_bingo_door", BaseCard::GRID, Pivot::CORNER);
    const auto shadow = scene.effect("shadow_wheel", {x, y + 20, 500, 500});
    const auto wheel = scene.effect("spindlex", {x, y, 480, 480});
    const auto hub = scene.effect("spindlex_center", {x, y, 150, 150});

    Timeline all(&scene);
    all.to(door, 0.1, {.alpha = 1});
    all.at(0.1).to({shadow, wheel, hub}, 0.1, {.alpha = 1}).add(spin(wheel, 0.6, 790));
    // Still at 0.1, so the event goes out as the wheel starts; the wheel comes to rest at 0.9.
    all.add(tell(scene, HobbanetViewEvent::SPINDLEX_START_ROTATION));
    // The shifts add up to 0, which brings the hub back to the middle at 0.9, together with the
    // wheel.
    for (int shake = 0; const double way : {-3, 10, -7})
        all.at(0.6 + 0.1 * shake++).to(hub, 0.1, {.x = by(way)});

    all.at(1.3).to({door, shadow, wheel, hub}, 0.15, {.alpha = 0}).to({vault, label}, 0.01, {.alpha = 1});
    // Also at 1.3. The label goes from y 860 up to 402, drops to 463 and settles at 432.
    all.add(tell(scene, HobbanetViewEvent::SPINDLEX_END_ROTATION)).to(label, 0.3, {.y = by(-458)}, linear);
    all.at(1.6).to(label, 0.1, {.y = by(61)}, linear);
    all.at(1.7).to(label, 0.1, {.y = by(-31)}, linear);

    static constexpr std::pair<double, Rect> sparkles[] = {{1.7, {250, 800, 80, 80}},
                                                           {1.8, {770, 760, 80, 80}},
                                                           {1.9, {440, 690, 53, 53}},
                                                           {2.0, {590, 850, 80, 80}},
                                                           {2.2, {880, 350, 53, 53}}};
    // Each sparkle lasts 0.4 s, so the last one ends the whole motion at 2.6.
    for (const auto& [time, place] : sparkles) {
        const auto sparkle = scene.effect("shiningStar", place);
        all.at(time)
            .to(sparkle, 0.1, {.alpha = 1}, linear)
            .at(time + 0.3)
            .to(sparkle, 0.1, {.alpha = 0}, linear);
    }
    all.play();
}

} // namespace

SafeBar::SafeBar(TextureAtlas atlas, CellPlace place) : Scenery(std::move(atlas)) {
    const auto [x, y] = BaseCard::centreOf(place);
    const std::string bar = colourOf(place.column) + "_bar_0";
    setPosition(x, y);
    picture("hole", {0, 0, 176, 160}, Pivot::CENTRE);
    picture(bar + "1", {-48, 48, 96, 20});
    // The pivot is on the lower edge: from y 48 a height of 85 reaches up to -37, where upperEnd_
    // sits, and a change of height moves only the top.
    shaft_ = picture(bar + "2", {-48, 48, 96, 85}, {0, 1});
    shaft_->setSmoothing(false);
    upperEnd_ = picture(bar + "1", {-48, -37, 96, -20});
    cap_ = picture(bar + "3", {-52, -76, 104, 56});
}

Timeline SafeBar::slide() {
    Timeline sink;
    // The end piece doesn't sink with the shaft, so it is hidden first or it would hang in the
    // air.
    sink.at(0.8).to(upperEnd_, 0.01, {.alpha = 0}).add(tell(*this, HobbanetViewEvent::SAFE_BAR_SHOW_START));
    // Cap and shaft must keep together through all three moves: the cap ends 83 - 14 + 6 = 75
    // lower, and the shaft, going from 85 over 3 and 16 to 11, loses 74.
    sink.to(cap_, 0.2, {.y = by(83)}, linear).to(shaft_, 0.2, {.height = 3}, linear);
    sink.at(1.0).to(cap_, 0.1, {.y = by(-14)}, linear).to(shaft_, 0.1, {.height = 16}, linear);
    return sink.at(1.1).to(cap_, 0.1, {.y = by(6)}, linear).to(shaft_, 0.1, {.height = 11}, linear);
}

SafeWheelAndLight::SafeWheelAndLight(TextureAtlas atlas, int column, bool isLit) : Scenery(std::move(atlas)) {
    setX(BaseCard::centreOf({column, 0}).x);
    light_ = effect("light_" + colourOf(column), {0, 104, 192, 160});
    light_->setAlpha(isLit ? 1 : 0);
    picture("shadow_wheel", {0, 1124, 156, 156}, Pivot::CENTRE);
    wheel_ = picture("wheel_" + colourOf(column), {0, 1116, 150, 150}, Pivot::CENTRE);
}

void SafeWheelAndLight::show() {
    Timeline all(this);
    all.at(1).add(spin(wheel_, 0.5, 370)).add(tell(*this, HobbanetViewEvent::SMALL_WHEEL_START_ROTATING));
    all.at(1.6).to(light_, 0.1, {.alpha = 1}).add(tell(*this, HobbanetViewEvent::SHOW_LIGHT));
    // Alpha goes 0, 1, 0, 1 from 1.7 on; the number of flickers must be even for the light to stay
    // on.
    for (int flicker = 0; flicker < 4; ++flicker)
        all.at(1.7 + 0.05 * flicker).to(light_, 0.01, {.alpha = flicker % 2}, linear);
    all.play();
}

void HobbanetCard::initialize() {
    setCellClass<TileCell>();
    addPart(GRID_IMAGE);
    // The order of adding is the depth: bars lie over the grid's picture but under the cells,
    // which hide them.
    safeBarContainer_ = addLayer();
    add(gridContainer);
    addPart(FRAME_IMAGE);
    const auto safeWheelContainer = addLayer();
    // Filled in column order, as onFound() takes the column for the index.
    for (int column = 0; column < 5; ++column)
        safeWheels_.push_back(safeWheelContainer->add<SafeWheelAndLight>(textureAtlas, column));
}

Timeline HobbanetCard::setItemAt(CellPlace place) {
    // The motion is only built here; playing it is left to the caller.
    return safeBarContainer_->add<SafeBar>(textureAtlas, place)->slide();
}

// at() throws for a column outside 0 to 4, and for a negative one too, since the cast makes it
// huge.
void HobbanetCard::onFound(int column) { safeWheels_.at(static_cast<std::size_t>(column))->show(); }

void HobbanetCard::showValidBingo() { playHobbanetBingo(*addLayer()); }

} // namespace bingo
