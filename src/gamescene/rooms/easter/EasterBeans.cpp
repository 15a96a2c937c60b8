/*
 * Supplies four replaceable parts of a bingo room: card, ball drawer, power-up meter and entry
 * popup. The card turns the moves of the shared drop logic into one timeline that ends with a
 * banner. The meter runs two things side by side: a timeline of puffs with a label at each quarter
 * of the charge, and a scene per quarter. Such a scene first sets the whole basket outright and
 * then animates one change, so it does not depend on what was shown before.
 */
#include "src/gamescene/rooms/RoomBeansFactory.h"
#include "src/gamescene/rooms/common/balldrawer/BaseBallDrawerSkin.h"
#include "src/gamescene/rooms/common/card/CoveredCell.h"
#include "src/gamescene/rooms/common/enterroompopup/EnterRoomPopup.h"
#include "src/gamescene/rooms/common/powerupanimation/BasePowerUpAnimationSkin.h"
#include "src/gamescene/rooms/zorvik/DropCard.h"

// The garden: daubs clear bushes, until a golden egg can roll down through the card.

namespace bingo {

using namespace platform;

namespace {

/// A bush. A free daub's mark goes with it.
class EasterCardCell final : public CoveredCell {
    Timeline createCover(Scenery& layer) override {
        return Timeline().at(0.3).to(layer.picture("case_card", WHOLE_CELL), 0.2, {.alpha = 0}, linear);
    }
    void fadeMarks(Timeline& opening) override {
        opening.to(daubImage, 0.1, {.alpha = 0})
            .at(0.3)
            .set({digitsContainer, digitsContainerValid}, {.alpha = 0});
    }
    void setCenterDaub() override { addPart({"case_centre", WHOLE_CELL}); }
};

/// A great egg with a banner, which bursts onto the card and stays.
struct EasterBingo final : Scenery {
    explicit EasterBingo(const TextureAtlas& atlas) : Scenery(atlas) {
        setPosition(525, 611);
        // The second picture of each pair negates all four numbers of the first. Negative sizes
        // mirror it both ways, so it looks like the first after half a turn about the egg's
        // middle.
        const auto backs = {effect("happy_easter_02", {-400, 40, 200, 200}),
                            effect("happy_easter_02", {400, -40, -200, -200})};
        const auto folds = {effect("happy_easter_03", {-344, 60, 88, 112}),
                            effect("happy_easter_03", {344, -60, -88, -112})};
        const auto egg = effect("big_golden_egg", {0, 0, 620, 620});
        const auto label = effect("happy_easter_01", {0, 0, 640, 248});
        const auto glow = effect("glow", {0, 0, 600, 600});
        const auto leaves = effect("explosion_feuille", {0, 0, 303, 304});

        timeline.set(glow, {.alpha = 1}).at(0.1).to(glow, 0.15, {.size = 1000}, linear);
        timeline.at(0.25).to(glow, 0.15, {.alpha = 0}, linear);
        timeline.at(0.05).set(leaves, {.alpha = 1}).to(leaves, 0.15, {.size = 499}, linear);
        timeline.at(0.2).to(leaves, 0.15, {.size = 760, .alpha = 0}, linear);
        // Without an at() of their own, both start at the 0.2 set for the leaves: the label is
        // full at 0.4 and the egg at 0.5.
        timeline.to(label, 0.2, {.alpha = 1}, linear).to(egg, 0.3, {.size = 832, .alpha = 1}, linear);
        timeline.at(0.3).to(folds, 0.1, {.alpha = 1}, linear).at(0.4).to(backs, 0.1, {.alpha = 1}, linear);
    }

    Timeline timeline;
};

class EasterCard final : public DropCard {
    void initialize() override {
        setCellClass<EasterCardCell>();
        DropCard::initialize();
        token = add<DropToken>(textureAtlas, "golden_egg", "golden_egg_glow");
    }

    // Each then() waits for what the timeline already holds, so the moves run one after another.
    // The token heads for the centre of the cell it moves to, except in row 4, the last, where it
    // rolls on to belowGrid. A move over two columns aims at a rotation of 720. The banner is
    // built at once, but its motion plays only after the token has faded.
    void showValidBingo() override {
        constexpr double belowGrid = 1066;
        Timeline& bingo = startDrop("EasterCard", "caseglow").add(blink(token->flash));
        for (const Move& move : moves()) {
            const auto [x, y] = centreOf(move.to);
            bingo.then().to(token, move.seconds,
                            {.x = x, .y = move.to.row == 4 ? belowGrid : y, .rotation = 360 * move.columns},
                            quadIn);
        }
        bingo.then().to(token->flash, 0.2, {.alpha = 1}).then().to(token, 0.2, {.alpha = 0});
        bingo.then().add(add<EasterBingo>(textureAtlas)->timeline);
        playBingo();
    }
};

struct EasterCardContainerMediator final : DropMediator {
    void postConstruct() override {
        skin->setCardClass<EasterCard>();
        DropMediator::postConstruct();
    }
};

/// A new ball comes in a glow and a burst of leaves.
struct EasterBallDrawerSkin final : BaseBallDrawerSkin {
    void createElements() override {
        const auto around = [this](Point size) { return Rect{firstSlot().x, firstSlot().y, size.x, size.y}; };
        const auto glow = above->effect("glow", around(byLayout<Point>({200, 200}, {132, 132})));
        const auto leaves = above->effect("explosion_feuille", around(byLayout<Point>({81, 80}, {58, 59})));
        effect.set(glow, {.alpha = 1}).at(0.01).to(glow, 0.3, {.size = byLayout(288, 190)}, cubicIn);
        effect.at(0.3).to(glow, 0.15, {.alpha = 0});
        effect.at(0.2).set(leaves, {.alpha = 1});
        effect.at(0.21).to(leaves, 0.3, {.size = byLayout<Aims>({304, 302}, {220, 219})}, cubicIn);
        effect.at(0.5).to(leaves, 0.15, {.size = byLayout<Aims>({360, 359}, {260, 259}), .alpha = 0});
    }
};

/// An egg on top of the basket: its middle, how far it tips off to the left and up, and to which angle.
constexpr struct {
    std::string_view picture;
    // The centre goes through fitted(), but the tips do not: eggGone() subtracts them as they are
    // from the fitted centre.
    Point centre, tipOnPhone, tipOnTablet;
    double angle;
} TOP_EGGS[] = {
    {"top_egg_01", {92, 162}, {37, 7}, {41, 7}, -45},
    {"top_egg_02", {276, 162}, {35, 4}, {40, 5}, -45},
    {"top_egg_03", {230, 126}, {34, 7}, {39, 9}, -40},
    {"top_egg_04", {152, 136}, {32, 27}, {36, 30}, -45},
};

/// Eggs tip off a basket: three leave a chick behind, and the last a rabbit.
class PowerUpEasterAnimationSkin final : public BasePowerUpAnimationSkin {
    void createElements() override {
        addPanel("brolte_bg");
        addEgg(2);
        rabbit_ = scenery->effect("rabbit", fitted({152, 132, 104, 104}));
        heart_ = scenery->effect("coeur", fitted({92, 82, 44, 44}));
        scenery->picture("eggs", fitted({104, 140, 160, 70}));
        for (const std::size_t index : {3, 1, 0}) addEgg(index);
        scenery->picture("minigame_background", fitted({43, 184, 280, 110}));
        // The heights at rest are read once the pieces stand. birds_[0] exists only after
        // addEgg(0), so this has to follow the loop.
        rabbitDown_ = rabbit_->y(), birdDown_ = birds_[0]->y();

        const auto puff = scenery->effect("explosion", {});
        const Rect basket = fitted({183, 150});
        const auto glow = scenery->effect("glow", basket);
        puffs_ = addSegments();
        // A label is the charge at which its segment begins. The stretch from "25" at 0.31 to "50"
        // at 0.62 holds the puff over egg 1, which playStep(50) tips off.
        for (std::size_t i = 0; i < eggs_.size(); ++i) {
            const double start = 0.31 * static_cast<double>(i);
            puffs_.at(start).label(std::to_string(25 * i));
            // One puff serves all the eggs and is moved while invisible. Positions are read now,
            // as the timeline is written, so the eggs must still be at home.
            puffs_.set(puff, {.place = Rect{eggs_[i]->x(), eggs_[i]->y(), 46, 50}, .alpha = 0});
            puffs_.at(start + 0.01).to(puff, 0.2, {.size = {116, 124}, .alpha = 1}, cubicOut);
            puffs_.at(start + 0.21).to(puff, 0.1, {.alpha = 0});
        }
        puffs_.at(1.74).set(puff, {.x = basket.x, .y = basket.y});
        puffs_.at(1.76).add(
            burst(puff, glow, Burst{.swell = 0.15, .fadeAt = 0.45, .glowFade = 0.25}.large()));
        puffs_.at(2.31).label("100");
    }

    // The bird is added before its egg, so the egg covers it. Egg 3 gets none, as birds_ holds
    // three. Bird 0 sits 14 lower than its egg's centre, and it is the one that rises later.
    void addEgg(std::size_t index) {
        const auto [x, y] = TOP_EGGS[index].centre;
        if (index < birds_.size())
            birds_[index] = scenery->clip("bird", fitted({x, y + (index == 0 ? 14 : -4), 64, 68}));
        eggs_[index] = scenery->picture(TOP_EGGS[index].picture, fitted({x, y, 62, 80}), Pivot::CENTRE);
    }

    // Sets the same four values as eggGone(), so moving to one look fully undoes the other.
    Look eggAtHome(std::size_t index) const {
        const Rect home = fitted({TOP_EGGS[index].centre.x, TOP_EGGS[index].centre.y});
        return {.x = home.x, .y = home.y, .rotation = 0, .alpha = 1};
    }
    Look eggGone(std::size_t index) const {
        const Look home = eggAtHome(index);
        const Point way = byLayout(TOP_EGGS[index].tipOnPhone, TOP_EGGS[index].tipOnTablet);
        return {.x = home.x.value - way.x,
                .y = home.y.value - way.y,
                .rotation = TOP_EGGS[index].angle,
                .alpha = 0};
    }
    double birdUp() const { return birdDown_ - byLayout(18, 20); }
    double rabbitUp() const { return rabbitDown_ - byLayout(26, 30); }

    /// How the basket looks when so many eggs have gone.
    void showAfter(std::size_t steps, Timeline& scene) {
        // With 2 steps, eggs 0 and 1 are gone and their birds show in frame 0. Only 4 steps switch
        // the birds to frame 1 and show the rabbit and the heart.
        const bool isFull = steps == eggs_.size();
        for (std::size_t i = 0; i < eggs_.size(); ++i)
            scene.set(eggs_[i], i < steps ? eggGone(i) : eggAtHome(i));
        for (std::size_t i = 0; i < birds_.size(); ++i)
            scene.set(birds_[i], {.alpha = i < steps, .frame = isFull});
        scene.set(birds_[0], {.y = steps > 0 ? birdUp() : birdDown_});
        scene.set(rabbit_, {.y = isFull ? rabbitUp() : rabbitDown_})
            .set({rabbit_, heart_}, {.alpha = isFull});
    }

    // Values of 25, 50, 75 and 100 give steps 0 to 3; a value below 25 would give no valid index.
    // The scene jumps to the state before this egg, then tips the egg off.
    void playStep(int value, Timeline& scene) override {
        const auto step = static_cast<std::size_t>(value / 25 - 1);
        showAfter(step, scene);
        scene.at(value < 100 ? 0.2 : 0.4).to(eggs_[step], 0.25, eggGone(step), cubicIn);
        // The return is needed: step 3 has no bird, so birds_[3] would be out of range.
        if (value == 100) return welcomeRabbit(scene);
        scene.at(0.29).set(birds_[step], {.alpha = 1});
        if (step == 0) scene.at(0.3).to(birds_[0], 0.2, {.y = birdUp()}, cubicOut);
        // The frames run 1, 0, 1, 0 and so end on the one that showAfter() gives an unfinished
        // basket.
        for (int beat = 0; const double time : {0.5, 0.7, 0.8, 0.9})
            scene.at(time).set(birds_[step], {.frame = ++beat % 2});
    }

    void welcomeRabbit(Timeline& scene) {
        for (int turn = 0; const auto& bird : std::views::reverse(birds_))
            scene.at(0.15 * turn++).set(bird, {.frame = 1});
        scene.at(0.5).to(rabbit_, 0.25, {.y = rabbitUp(), .alpha = 1}).at(0.7).to(heart_, 0.2, {.alpha = 1});
    }

    // Starts from the full basket and refills it backwards: egg 3 returns at 0.1, then eggs 2, 1
    // and 0 at 0.4, 0.6 and 0.8, each 0.1 after its bird begins to fade.
    void playStepEnd(Timeline& scene) override {
        puffs_.rewind();
        showAfter(eggs_.size(), scene);
        scene.to(heart_, 0.1, {.alpha = 0}).to(rabbit_, 0.2, {.y = rabbitDown_, .alpha = 0});
        scene.at(0.1).to(eggs_[3], 0.2, eggAtHome(3), cubicIn);
        for (const auto& [index, start] : {std::pair{2u, 0.3}, {1u, 0.5}, {0u, 0.7}}) {
            scene.at(start).to(birds_[index], 0.2, {.alpha = 0});
            scene.at(start + 0.1).to(eggs_[index], 0.2, eggAtHome(index));
        }
        scene.at(0.7).to(birds_[0], 0.2, {.y = birdDown_});
    }
    // A charge of 30 rewinds the puffs; 50 leaves them alone, and so does 0, which is a multiple
    // of 25 too.
    void onCharge(int value) override {
        if (value % 25 != 0) puffs_.rewind();
    }

    std::array<Scenery::Picture, 4> eggs_;
    std::array<Scenery::Clip, 3> birds_;
    Scenery::Picture rabbit_, heart_;
    double rabbitDown_ = 0, birdDown_ = 0;
    Timeline puffs_;
};

/// On its card a way is cleared, and the egg lies at its end.
struct EasterEnterRoomPopupSkin final : BaseEnterRoomPopupSkin {
    void createContent() override {
        static constexpr CellPlace path[] = {{2, 0}, {2, 1}, {2, 2}, {1, 2}, {1, 3}, {1, 4}};
        addExplanation(4);
        DemoCard& card = addDemoCard();
        card.addGrid();
        card.addCells([](DemoCell& cell) {
            if (cell.place.isAmong(path)) return;
            cell.picture("case_card", WHOLE_CELL);
            cell.addNumber("white_number_", 94);
        });
        card.addFrame();
        // Column 1 is where the path ends, and 1066 is the height that showValidBingo() uses below
        // the grid, so a new path needs a new column here.
        card.picture("golden_egg", {BaseCard::centreOf({1, 4}).x, 1066, 208, 208}, Pivot::CENTRE);
        addBurst();
    }
};

} // namespace

// Without extern, a const at namespace scope could not be linked to from other files.
extern const RoomBeansFactory EasterBeans = {
    .powerupMeter = beansOf<PowerUpEasterAnimationSkin>,
    .ballDrawer = beansOf<EasterBallDrawerSkin>,
    .enterRoomPopup = beansOf<EasterEnterRoomPopupSkin>,
    .cardMediator = beansOf<EasterCardContainerMediator>,
};

} // namespace bingo
