/*
 * Draws a peg board taller than its window and builds the timelines of one drop: the fall, and the
 * change of prizes after it. calculatePath() has to come first, because both timelines read path_
 * while they are built, not while they play. The path holds columns, and a slot is centred on
 * twice its number, which ties pegs, hops and the won slot together. The timelines are returned
 * without being played, and report their progress through cues.
 */
#include "src/lobby/dailyzorvik/Board.h"

#include "platform/core/Random.h"
#include "platform/display/Particles.h"
#include "src/lobby/dailyzorvik/TierReward.h"
#include "src/lobby/dailyzorvik/ZorvikBoardViewEvent.h"

namespace bingo {

using namespace platform;

namespace {

// HOP_SECONDS is the length of what hop() builds: its last motion starts at 0.3 and takes 0.08.
// Change them together, or the hops overlap or pause.
constexpr double CHIP_SIZE = 121, HOP_SECONDS = 0.38, PRIZES_Y = 2310;

int upTo(int most) { return Random::get().whole(0, most); }
int eitherSign() { return upTo(1) ? 1 : -1; }

/// How many steps a slot is from the middle. Its two neighbours come and pulse together with it.
int stepsOut(std::size_t slot) {
    return std::max(1, std::abs(static_cast<int>(slot) - PegGrid::JACKPOT_SLOT));
}

} // namespace

/// It spins and jolts around its position, which others move.
class Chip final : public Container {
public:
    explicit Chip(const Texture& picture) {
        setName("falling_chip");
        setAlpha(0);
        // Jolts go to the outer layer and turns to the inner picture, so neither disturbs the x
        // and y that a hop moves on the chip itself. The centred pivot makes the chip's position
        // its middle.
        jolting_ = add<Container>();
        spinning_ = jolting_->add<Image>(picture);
        spinning_->alignPivot(0.5, 0.5);
        spinning_->setSize(CHIP_SIZE, CHIP_SIZE);
    }

    void playRightRotation() { spinTo(360); }
    void playLeftRotation() { spinTo(-360); }
    void stopRotation() { spin_.kill(); }
    void playBounce() {
        bounce_.kill().to(jolting_, 0.05, {.x = eitherSign() * 10, .y = -18 - upTo(1)}, linear);
        bounce_.then().to(jolting_, 0.1, {.x = 0, .y = 0}, linear).play();
    }

private:
    void spinTo(double angle) {
        spin_.kill().to(spinning_, 2.3, {.rotation = angle}, linear).repeat().play();
    }

    std::shared_ptr<Container> jolting_;
    std::shared_ptr<Image> spinning_;
    Timeline spin_{this}, bounce_{this};
};

Board::Board(TextureAtlas atlas, const TextureAtlas& rewardsAtlas, bool isSpecial)
    : Figure(std::move(atlas)), boardContainer(add<Figure>(textureAtlas)) {
    setClip(Rect{0, 0, WINDOW.x, WINDOW.y});
    setTouchable(false);
    addBackground();
    if (isSpecial) addTrail();
    // Later children are drawn over earlier ones: the trail lies behind the chip, the pegs in
    // front of it, and the slots above the darkness, so that prizes stay bright when the board is
    // dimmed.
    chip_ = boardContainer->add<Chip>(textureAtlas["chip"]);
    addPegs();
    darkness_ =
        boardContainer->addPart({"black_overlay", {0, 1400, WINDOW.x, HEIGHT - 1400}, Part::TRANSPARENT});
    rays_ = boardContainer->addFourParts({"rays", {0, 2300, 820, 820}, Part::TRANSPARENT});
    addSlots(rewardsAtlas);
}

void Board::addMirrored(const Part& leftHalf) {
    boardContainer->addPart(leftHalf);
    const auto right = boardContainer->addPart(leftHalf);
    // The copy is flipped about the middle of the window, 1832 / 2 = 916. A half at 140 that is
    // 776 wide ends there, and its twin goes on to 1692.
    right->setX(WINDOW.x - right->x());
    right->setScaleX(-right->scaleX());
}

void Board::addBackground() {
    addMirrored({"bottom", {0, 2143, 916, 440}});
    for (double y = 160; y < 2100; y += 248) addMirrored({"sides", {0, y, 142, 248}});
    addMirrored({"board_background", {140, 160, 776, 1990}});
    addMirrored({"board_bottom", {140, 1990, 776, 160}});
    addMirrored({"logo_container", {0, 0, 916, 220}});
    boardContainer->addPart({"zorvik_logo", {916, 100, 600, 168}, Pivot::CENTRE});
}

void Board::addTrail() {
    trail_ = boardContainer->add<Particles>(textureAtlas["particle_chip"],
                                            ParticleSettings{.count = {40},
                                                             .life = {0.7, 0.1},
                                                             .size = {CHIP_SIZE},
                                                             .endSize = {0.8 * CHIP_SIZE},
                                                             .speed = {40, 30},
                                                             .angle = {-90, 180},
                                                             .rotation = {0, 180},
                                                             .endRotation = {0, 180},
                                                             .color = {0xFFFFFF, 0.8},
                                                             .endColor = {0xFF8A1C, 0}});
}

/// A picture holds one row of pegs or two. Those of the last row are the heads of the dividers.
void Board::addPegs() {
    const auto addRows = [this](std::string_view picture, int first, int rows) {
        addMirrored({picture, {140, PegGrid::y(first) + 14, 776, rows * PegGrid::PIN_VERTICAL_GAP}});
    };
    addRows("board_up", 0, 1);
    for (int row = 1; row < 9; row += 2) addRows("board", row, 2);
    addRows("board_down", 9, 2);
    addMirrored({"metal_side", {122, 214, 28, 1936}});
    addMirrored({"metal_bottom", {108, 2128, 808, 40}});
    // Dividers stand on odd columns, because the slots are centred on even ones.
    for (int column = 1; column < PegGrid::NUM_COLS; column += 2)
        boardContainer->addPart({"peaks", {PegGrid::x(column) - 24, PegGrid::y(11) + 54, 48, 176}});
}

void Board::addSlots(const TextureAtlas& rewardsAtlas) {
    for (int slot = 0; slot < PegGrid::NUM_SLOTS; ++slot) {
        // The slots fan out from the middle: one step to the right adds 14 pixels and a turn of -5
        // degrees, one to the left the opposite. They start transparent and 200 too low, for
        // introRewardTimeline() to raise.
        const int right = slot - PegGrid::JACKPOT_SLOT, out = std::abs(right);
        const auto prize = boardContainer->add<TierReward>(textureAtlas, rewardsAtlas, 1 - 0.05 * out,
                                                           out == PegGrid::JACKPOT_SLOT);
        prize->setName("prize_" + std::to_string(slot + 1));
        prize->setPosition(PegGrid::x(2 * slot) + 14 * right, PRIZES_Y + 200);
        prize->setRotation(-5 * right);
        prize->setAlpha(0);
        slots_.push_back(prize);
    }
}

void Board::setTierRewards(const TierRewards& rewards) {
    for (std::size_t i = 0; i < slots_.size(); ++i) slots_[i]->reward = rewards[i];
}

void Board::showTierRewards() {
    for (const auto& slot : slots_) slot->updateReward();
}

Timeline Board::introRewardTimeline() const {
    Timeline intro;
    // The middle slot and the two on either side of it start at 0.1, slots three steps out at 0.2,
    // and so on outwards.
    for (std::size_t i = 0; i < slots_.size(); ++i)
        intro.at(0.1 * std::max(1, stepsOut(i) - 1))
            .to(slots_[i], 0.01, {.alpha = 1})
            .to(slots_[i], 0.2, {.y = PRIZES_Y});
    return intro;
}

void Board::calculatePath(std::string_view position, int slot) {
    path_ = randomPath(position, slot);
    chip_->setPosition(PegGrid::x(path_.front()), 100);
}

std::function<void()> Board::cue(const EventKind& kind) {
    // The callback holds its own copy of the kind, since it runs after this call has returned.
    return [this, kind] { bubble(Event(kind)); };
}

Timeline Board::getBoardTimeline() {
    Timeline fall;
    // The chip may still be visible from an earlier fall, so it is hidden before it fades in. The
    // drop to row 0 ends at 0.01 + 0.2 = 0.21, where the first hop begins.
    fall.to(chip_, 0.01, {.alpha = 0}, linear);
    fall.at(0.01).to(chip_, 0.2, {.y = PegGrid::y(0), .alpha = 1}, linear);
    fall.at(0.2).call(cue(ZorvikBoardViewEvent::BOUNCE));
    for (int row = 1; row <= PegGrid::NUM_ROWS; ++row) fall.at(0.21 + HOP_SECONDS * (row - 1)).add(hop(row));
    fall.then().add(landing());
    // 0.51 is the length of landing(), 0.01 + 0.15 + 0.15 + 0.1 + 0.1, so the trail lasts until
    // the chip lies still.
    if (trail_) fall.at(0.21).add(trail(HOP_SECONDS * PegGrid::NUM_ROWS + 0.51));
    return fall;
}

Timeline Board::hop(int row) {
    const int from = path_[static_cast<std::size_t>(row - 1)], to = path_[static_cast<std::size_t>(row)];
    const int way = to > from ? 1 : -1;
    // The chip stops up to 9 short of its new column, on the side it comes from. It first drifts
    // sideways at the height of the row above, to about a third of a gap before x, then falls,
    // springs up by 8 to 12 and settles. These random offsets are fixed when the timeline is
    // built.
    const double x = PegGrid::x(to) - way * upTo(9), y = PegGrid::y(row);
    const double drift = x - way * PegGrid::PIN_HORIZONTAL_GAP / 3 + upTo(2);
    // clang-format off
    return Timeline()
        .at(0).call([this, way] { way > 0 ? chip_->playRightRotation() : chip_->playLeftRotation(); })
              .to(chip_, 0.12, {.x = drift, .y = PegGrid::y(row - 1) - 1}, linear)
        .at(0.12).to(chip_, 0.1, {.x = x, .y = y}, linear)
        .at(0.22).call([this] { chip_->playBounce(); }).call(cue(ZorvikBoardViewEvent::BOUNCE))
                 .to(chip_, 0.08, {.x = x + eitherSign() * upTo(4), .y = y - 8 - upTo(4)}, linear)
        .at(0.3).to(chip_, 0.08, {.x = x + eitherSign() * upTo(1), .y = y}, linear);
    // clang-format on
}

Timeline Board::landing() {
    static constexpr struct {
        double seconds, top;
    } BOUNCES[] = {{0.01, 2003}, {0.15, 1960}, {0.15, 2008}, {0.1, 1989}, {0.1, 2008}};
    Timeline settling;
    settling.call([this] { chip_->stopRotation(); });
    // A top is where the chip's upper edge goes, while its position is its middle: the last one,
    // 2008, puts the chip at 2068.5.
    for (const auto& [seconds, top] : BOUNCES)
        settling.then().to(chip_, seconds, {.y = top + CHIP_SIZE / 2}, linear);
    return settling;
}

Timeline Board::trail(double seconds) {
    // The tweened number is ignored; it just makes this run again and again. The chip's position
    // can be copied as it is, because both are children of boardContainer. The call before start()
    // keeps the first particles from appearing where the trail last was.
    const auto follow = [this](double) {
        trail_->settings.x = {chip_->x()};
        trail_->settings.y = {chip_->y()};
    };
    const auto vanish = [this] {
        trail_->stop();
        trail_->clear();
    };
    return Timeline()
        .call(follow, 0)
        .call([this] { trail_->start(); })
        .number(follow, seconds, 0, 1)
        .then(vanish);
}

Timeline Board::getRewardTimeline() {
    // The path ends on an even column, twice the slot's number: column 6 means slot 3.
    const auto won = slots_[static_cast<std::size_t>(path_.back() / 2)];
    auto others = slots_;
    std::erase(others, won);
    // Lift and scale go to the slot's container, which leaves the place, tilt and alpha of the
    // slot itself to other motions.
    const auto& prize = won->container;
    // clang-format off
    Timeline reward = Timeline()
        .at(0).set(rays_, {.x = won->x(), .rotation = 0}).to(rays_, 0.15, {.alpha = 1})
        .at(0.15).to(rays_, 0.5, {.rotation = -47.9}, linear)
        .at(0.2).to(darkness_, 0.2, {.alpha = 1}, linear)
        .at(0.4).to(prize, 0.2, {.y = -prize->height() / 3, .scale = {1.2, 1.6}}, linear)
        .at(0.5).to(others, 0.2, {.alpha = 0.5}, linear)
        .at(0.6).to(prize, 0.1, {.scale = {2, 1.2}})
        .at(0.65).to(rays_, 0.5, {.rotation = -90}, linear)
        .at(0.7).to(prize, 0.1, {.scale = {1.4, 1.6}})
        .at(0.85).to(prize, 0.15, {.scale = 1.5}, linear)
        .at(1.15).to(rays_, 0.15, {.alpha = 0})
        .at(1.7).to(others, 0.2, {.alpha = 1}, linear)
        .at(2.0).to(prize, 0.15, {.y = 0, .scale = 1}, linear)
        .at(4.1).to(darkness_, 0.4, {.alpha = 0}, linear)
        .at(4.15).call([this] { showTierRewards(); }).call(cue(ZorvikBoardViewEvent::REWARD_UPDATE));
    // clang-format on
    for (const double pulse : {5.0, 5.7}) {
        reward.at(pulse).call(cue(ZorvikBoardViewEvent::REWARD_FOCUS));
        for (std::size_t i = 0; i < slots_.size(); ++i) {
            // A wave from the middle outwards: in the pulse at 5.0 the middle three swell at 5.1,
            // and slots two steps out at 5.2. A swell takes 0.4 and the pulses are 0.7 apart, so a
            // slot is back at scale 1 before its next one.
            const double start = pulse + 0.1 * stepsOut(i);
            reward.at(start).to(slots_[i]->container, 0.2, {.scale = 1.5}, linear);
            reward.at(start + 0.2).to(slots_[i]->container, 0.2, {.scale = 1}, linear);
        }
    }
    return reward;
}

} // namespace bingo
