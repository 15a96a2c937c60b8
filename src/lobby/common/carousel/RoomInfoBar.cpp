/*
 * Lays the band out once at fixed coordinates, and from then on changes textures, texts,
 * visibility and the height of the meter. The setters write to the pictures kept from the build
 * and can come in any order. Progress and remaining time are stored because the line under the
 * letters depends on both, so either setter ends in the same update.
 */
#include "src/lobby/common/carousel/RoomInfoBar.h"

#include "src/app/common/assets/AssetEnum.h"
#include "src/app/common/ui/CountDownDisplay.h"
#include "src/lobby/common/LobbyParts.h"
#include "src/lobby/common/carousel/CarouselViewEvent.h"
#include "src/shared/app/Collections.h"
#include "src/shared/app/Rooms.h"

namespace bingo {

using namespace platform;

namespace {

constexpr std::pair<std::string_view, std::string_view> SUITES[] = {
    {CollectionSuiteEnum::COINS, "blue_collection"},
    {CollectionSuiteEnum::CASH, "purple_collection"},
    {CollectionSuiteEnum::SPINDLEX, "gold_collection"},
};
// Stars are won in this order: the top one, left, right, then the two below. A room with 2 stars
// gilds those at x 1064 and 1026.
constexpr Point STARS[] = {{1064, 72}, {1026, 100}, {1102, 100}, {1044, 146}, {1086, 146}};

std::shared_ptr<TextField> write(Container& to, const Rect& box, double size, std::string text,
                                 HAlign align) {
    auto field =
        to.add<TextField>(box.width, box.height, std::move(text),
                          TextStyle{.font = AssetEnum::FONT_GOTHAM, .size = size, .color = 0xFFFFFF});
    field->setAlign(align, VAlign::Center);
    field->setPosition(box.x, box.y);
    return field;
}

} // namespace

/// One letter of the meter, grey until it is won.
class RoomInfoBar::SpindlexLobbyBall final : public Container {
public:
    SpindlexLobbyBall(const TextureAtlas& atlas, char letter, bool isFirst) {
        const auto paint = [&](Container& to, const std::string& metal) {
            // The link to the ball on the left, which the first one lacks. Balls are 84 wide and
            // stand 96 apart, so the gap is 12; the link, 26 wide from -19, covers it with 7 to
            // spare at either end.
            if (!isFirst) put(to, atlas["transition" + metal], {-19, 30, 26, 24});
            put(to, atlas["circle" + metal], {0, 0, 84, 84});
            put(to, atlas[letter + metal], {22, 24, 42, 38});
        };
        paint(*this, "_grey");
        paint(*(gold_ = add<Container>()), "_gold");
        setOn(false);
    }
    void setOn(bool isOn) { gold_->setVisible(isOn); }

private:
    std::shared_ptr<Container> gold_;
};

RoomInfoBar::RoomInfoBar(const TextureAtlas& atlas) : atlas_(atlas) {
    setName("band");
    put(*this, atlas["bande_cote"], {0, 0, 14, 206});
    put(*this, atlas["bande_centre"], {14, 0, 1136, 206});
    put(*this, atlas["bande_cote"], {1164, 0, -14, 206});
    for (const double x : {208, 998}) put(*this, atlas["hr"], {x, 29, 6, 148});
    put(*this, atlas["label_payout"], {1012, 24, 138, 42});
    for (const Point star : STARS)
        stars_.push_back(put(*this, atlas["grey_stars"], {star.x, star.y, 34, 34}));
    addMeter();
    // This turns off touch for what has been added so far. The collections have to come after it,
    // or their area would get no taps.
    for (const auto& part : children()) part->setTouchable(false);
    addCollections();
}

void RoomInfoBar::addCollections() {
    const auto area = add<Container>();
    area->setName("suites");
    area->add<Quad>(208, 206, 0)->setAlpha(0);
    for (double y = 19; const auto& [suite, icon] : SUITES) {
        put(*area, atlas_[icon], {24, y, 56, 56});
        counters_[suite] = write(*area, {90, y, 118, 56}, 40, "0/0", HAlign::Left);
        y += 56;
    }
    on(area->events(), Touch::TYPE, [this](const Touch& touch) {
        touch.stop();
        if (touch.phase == Touch::Ended && touch.taps == 1)
            bubble(Event(CarouselViewEvent::CLICK_COLLECTION));
    });
}

void RoomInfoBar::addMeter() {
    meter_ = add<Container>();
    meter_->setX(228);
    for (const char letter : CHARACTERS) {
        // balls_.empty() is read before the new ball is pushed, so it is true for the first letter
        // alone.
        balls_.push_back(meter_->add<SpindlexLobbyBall>(atlas_, letter, balls_.empty()));
        balls_.back()->setX(96.0 * static_cast<double>(balls_.size() - 1));
    }
    congratulations_ = write(*this, {228, 144, 756, 44}, 30, "Congratulations!", HAlign::Center);
    congratulations_->setName("congratulations");
    reset_ = add<Container>();
    reset_->setName("countdown");
    reset_->setPosition(228, 144);
    write(*reset_, {0, 0, 440, 44}, 29, "Meter will reset in: ", HAlign::Right);
    countDown_ = reset_->add<CountDownDisplay>(22, AssetEnum::FONT_GOTHAM, 29, 4, true, 0xFFFFFF, 0xFF6B6B);
    countDown_->setTime(0);
    countDown_->setPosition(446, (44 - countDown_->height()) / 2);
    updateCountDownMessage();
}

void RoomInfoBar::setCollectionProgress(std::string_view suite, std::size_t owned, std::size_t total) {
    // The suite must be one of SUITES: at() throws std::out_of_range for another.
    counters_.at(suite)->setText(std::to_string(owned) + "/" + std::to_string(total));
}

void RoomInfoBar::setRoomData(const RoomVO& room) {
    for (int index = 0; const auto& star : stars_)
        star->setTexture(atlas_[index++ < room.stars ? "golden_stars" : "grey_stars"]);
}

void RoomInfoBar::setSpindlexProgression(int progress) {
    progress_ = progress;
    for (int index = 0; const auto& ball : balls_) ball->setOn(index++ < progress);
    updateCountDownMessage();
}

void RoomInfoBar::setRemainingTime(int seconds) {
    // The raw value is kept, while the display gets no less than 0. Zero or below hides the
    // countdown.
    remainingTime_ = seconds;
    countDown_->setTime(std::max(seconds, 0));
    updateCountDownMessage();
}

// A full meter congratulates, a partly filled one with time left counts down, and otherwise there
// is no line. Without a line the meter sits at 74 and its balls reach down to 158. A line begins
// at 144, so the meter rises to 54 and ends at 138.
void RoomInfoBar::updateCountDownMessage() {
    const bool isFull = progress_ >= std::ssize(CHARACTERS);
    const bool isRunningOut = !isFull && progress_ > 0 && remainingTime_ > 0;
    congratulations_->setVisible(isFull);
    reset_->setVisible(isRunningOut);
    meter_->setY(isFull || isRunningOut ? 54 : 74);
}

} // namespace bingo
