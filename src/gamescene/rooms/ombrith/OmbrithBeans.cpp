/*
 * Sets up the castle room: card, sounds, ball effect, power-up meter and popup. The real card and
 * the popup's demo card share rainbowIntro(), which only builds the burst; the caller provides the
 * layers and plays it. The real card reveals its cells during the burst and then drops the pieces,
 * while the popup repeats its demo. The mediator judges wins by the patterns of the selected room,
 * which it takes up once during set-up. In the meter each step of 25 has a band with its own
 * timeline, and the title runs on another that is cut by labels.
 */
#include "platform/core/Random.h"
#include "src/app/common/assets/AssetEnum.h"
#include "src/gamescene/rooms/GameSceneSoundCtrl.h"
#include "src/gamescene/rooms/RoomBeansFactory.h"
#include "src/gamescene/rooms/common/balldrawer/BaseBallDrawerSkin.h"
#include "src/gamescene/rooms/common/card/SelfCallingMediator.h"
#include "src/gamescene/rooms/common/enterroompopup/EnterRoomPopup.h"
#include "src/gamescene/rooms/common/powerupanimation/BasePowerUpAnimationSkin.h"

// The castle: a rainbow fills each card with rewards, and any of the room's patterns wins.

namespace bingo {

using namespace platform;

namespace {

/// In what the rainbow of a real card and that of the popup differ. All but the rays come `late`.
struct RainbowTimes {
    // `lastRainbowOut` and `ringIn` are starting times that `late` still shifts: in the popup the
    // ring starts at 0.06 + 0.3 = 0.36. `ringStart` is no time but the ring's first size.
    double late, lastRainbowOut, ringIn, ringStart;
};
constexpr RainbowTimes ON_CARD{0, 0.42, 0.16, 120}, IN_POPUP{0.3, 0.32, 0.06, 160};

/// Adds the pieces of the rainbow that bursts over a card, in two layers, and gives its motion.
Timeline rainbowIntro(Scenery& below, Scenery& above, const RainbowTimes& times) {
    // A square of the given size about the free cell, from which the whole burst spreads.
    const auto sized = [](double size) { return DemoCard::centreOf(FREE_CELL, {size, size}); };
    Timeline intro;
    for (int k = 0; k < 5; ++k) {
        const auto items = below.addFourParts({"item_explosion0" + std::to_string(k + 1),
                                               DemoCard::centreOf(FREE_CELL, {912, 816}), Part::TRANSPARENT});
        // Each picture fades over 0.2 s while the next starts after 0.06 s, so they overlap; the
        // fifth runs from 1.14 to 1.35.
        intro.at(0.9 + 0.06 * k)
            .add(Timeline().to(items, 0.01, {.alpha = 1}).then().to(items, 0.2, {.alpha = 0}));
    }
    const auto ring =
        below.addFourParts({"mini_effect_mega_stroke", sized(times.ringStart), Part::TRANSPARENT});
    intro.at(times.ringIn).to(ring, 0.27, {.size = 800, .alpha = 1});
    intro.at(0.33).to(ring, 0.2, {.size = 928, .alpha = 0});

    const auto rays = below.addFourParts({"rays_Item", sized(728), Part::TRANSPARENT});
    const auto glow = below.effect("glow", sized(232));
    intro.at(0.16).to(glow, 0.14, {.size = 784, .alpha = 1}, backIn).at(0.3).to(glow, 0.4, {.size = 232});
    // The one glow pulses twice. Its jump in size from 232 to 488 happens while it is transparent,
    // and at 0.8 it is back for the second pulse.
    intro.at(0.7).set(glow, {.size = 488, .alpha = 0}).at(0.8).set(glow, {.alpha = 1});
    intro.at(0.81).to(glow, 0.26, {.size = 784}).at(1.1).to(glow, 0.3, {.size = 232, .alpha = 0});

    const auto particles = above.effect("Particules", sized(80));
    intro.at(0.15).set(particles, {.alpha = 1}).at(0.16).to(particles, 0.27, {.size = 800}, backIn);
    intro.at(0.43).to(particles, 0.27, {.size = 1000});
    intro.at(0.7).to(particles, 0.2, {.size = 80, .alpha = 0}, backIn);

    for (int k = 0; k < 4; ++k) {
        const auto rainbow = above.effect("rainbow0" + std::to_string(k + 1), {528, 330, 600, 600});
        intro.at(0.03 * k).to(rainbow, 0.1, {.alpha = 1});
        // The first three go at 0.23, 0.26 and 0.29; the fourth stays on until the time given by
        // the caller.
        intro.at(k < 3 ? 0.23 + 0.03 * k : times.lastRainbowOut).to(rainbow, 0.13, {.alpha = 0});
    }

    // The delay moves what has been added so far, so the rays have to be added after it to keep
    // their own times. They end on a full turn, at 1.13.
    intro.delay(times.late).at(0.24).to(rays, 0.2, {.rotation = 90, .alpha = 1}, backIn);
    intro.at(0.43).to(rays, 0.4, {.rotation = 180});
    return intro.at(0.83).to(rays, 0.3, {.rotation = 360, .alpha = 0}, backIn);
}

/// It collects tickets and cash too.
struct OmbrithCardCell final : RegularCardCell {
    void onValidateDaub() override {
        RegularCardCell::onValidateDaub();
        const SpecialSquarePtr& square = cellData().specialSquare;
        // A cell without a special square has nothing more to collect.
        if (!square) return;
        if (square->type == idOf(SpecialSquareRewardEnum::ENERGY)) cardAnimator->collectEnergy(*this);
        if (square->type == idOf(SpecialSquareRewardEnum::CASH)) cardAnimator->collectCash(*this);
    }
};

class OmbrithCard final : public BaseCard {
    void initialize() override {
        setCellClass<OmbrithCardCell>();
        BaseCard::initialize();
    }

    void show() override {
        const auto pieces = add<Scenery>(textureAtlas);
        Timeline intro(pieces.get());
        // One scene serves as both layers, since nothing has to lie between them here.
        intro.add(rainbowIntro(*pieces, *pieces, ON_CARD));
        // Cells appear from 1.2 on, amid the explosions. Only a special square moves the time on:
        // the first such cell shows at 1.21, and a plain one shows together with the cell before
        // it.
        for (double time = 1.2; const auto& each : cells()) {
            if (each->cellData().specialSquare.get()) time += 0.01;
            intro.at(time).call([&shown = *each] { shown.show(); });
        }
        // Comes after the last piece of the intro, be it the glow that ends at 1.4 or a late cell;
        // 24 special squares would take until 1.44.
        intro.then([&gone = *pieces] { gone.removeFromParent(); }).play();
    }

    void showValidBingo() override {
        // The timeline from startBingo() is filled first, with the logo at 0.2, and only then
        // played.
        startBingo().add(getOverlayTimeline()).at(0.2).add(getLogoTimeline());
        playBingo();
    }
};

class OmbrithCardContainerMediator final : public SelfCallingMediator {
    void postConstruct() override {
        skin->setCardClass<OmbrithCard>();
        SelfCallingMediator::postConstruct();
        // The patterns depend on the room selected at this moment; the validator is not rebuilt if
        // the selection changes later.
        validator_.emplace(roomModel->currentSelectedRoom()->patternsVO);
    }
    // Must not be called before postConstruct() has finished, as the validator is empty until
    // then.
    bool hasShape(const CardVO& card) const override { return validator_->hasBingoPattern(card); }

    Inject<RoomModel> roomModel{this};
    std::optional<RegularAutoBingoValidator> validator_;
};

struct OmbrithRoomSoundController final : GameSceneSoundCtrl {
    Ids getSfxIds() const override {
        return with(GameSceneSoundCtrl::getSfxIds(), {AssetEnum::SFX_OMBRITH_CARD_FILL});
    }
    void onStartShowCard() override { soundSystem->restart(AssetEnum::SFX_OMBRITH_CARD_FILL); }
};

/// A gleam runs over each new ball, and a star turns on it.
struct OmbrithBallDrawerSkin final : BaseBallDrawerSkin {
    void createElements() override {
        const auto [x, y, ball, _] = firstSlot();
        effect.at(0.4).add(shine(above->clip("reflet_ball", firstSlot())));
        // On a ball of 100 the star is 25 wide and sits 30 to the right of the slot's point and 30
        // above it.
        const auto star = above->effect("fx_etoile", {x + 0.3 * ball, y - 0.3 * ball, ball / 4, ball / 4});
        effect.at(0.4).to(star, 0.1, {.rotation = 90, .alpha = 1}, linear);
        effect.at(0.5).to(star, 0.2, {.rotation = 180}, linear);
        effect.at(0.7).to(star, 0.1, {.rotation = 270, .alpha = 0}, linear);
    }
};

/// A rainbow grows over the room's title, a band at each step.
class PowerUpOmbrithAnimationSkin final : public BasePowerUpAnimationSkin {
    /// What the bands go round.
    static constexpr Point HUB{183, 200};

    void createElements() override {
        addPanel("mini_background");
        // The order of colours is the order of steps: green belongs to 25, yellow to 100.
        for (int band = 0; const std::string colour : {"green", "blue", "red", "yellow"})
            addRainbowItem(band++, colour);
        const Rect centre = fitted({HUB.x, 140});
        const auto particles = scenery->effect("explosion", centre);
        burst_.add(burst(particles, scenery->effect("glow", centre)));
        addTitle();
    }

    void addRainbowItem(int band, const std::string& colour) {
        // From the left foot over the top to the right one.
        static constexpr struct {
            // Offsets from HUB, and the second at which the piece starts to fade in: the first
            // piece lies at 73, 130.
            double x, y, start;
        } pieces[] = {{-110, -70, 0.3}, {-70, -110, 0.4}, {70, -110, 0.46}, {110, -70, 0.53}};
        Timeline life = addItem(25 * (band + 1), 0.1 * band);
        for (int number = 1; const auto& [x, y, start] : pieces) {
            const auto piece = scenery->effect(colour + "_rainbow_0" + std::to_string(number++),
                                               fitted({HUB.x + x, HUB.y + y, 140, 140}));
            // The fading out at 1.9 lies between END and FINISHED, so a band that is played only
            // as far as END stays in sight.
            life.at(start).to(piece, 0.17, {.alpha = 1}).at(1.9).to(piece, 0.1, {.alpha = 0});
        }
        life.at(1.7).label("END").at(2.5).label("FINISHED");
    }

    void addTitle() {
        std::vector<Scenery::Picture> arches;
        for (const char* name : {"white_frame_01", "white_frame_02", "white_frame_03", "white_frame_04"})
            arches.push_back(scenery->effect(name, fitted({HUB.x, HUB.y, 360, 180}), {0.5, 1}));
        scenery->picture("mini_logo", fitted({10, 150, 346, 100}));
        const auto gleam = scenery->clip("reflet_titre_", fitted({HUB.x, 208, 180, 44}));
        // Two are enough for all steps, one for each foot; they get their place anew every time,
        // so none is given here.
        const Scenery::Picture sparkles[] = {scenery->effect("explosion", {}),
                                             scenery->effect("explosion", {})};

        // All times count from the start of the whole title, not of the step. A step must be over
        // before the next row's start, where the next label falls.
        static constexpr struct {
            double start, shine, sparkle[2], arch;
        } steps[] = {{0, 0.16, {0.3, 0.53}, 0.7},
                     {1.2, 1.36, {1.53, 1.76}, 1.9},
                     {2.36, 2.56, {2.73, 2.9}, 3.06},
                     {3.53, 3.7, {3.86, 4.0}, 4.23}};
        Timeline title = addSegments();
        for (std::size_t i = 0; i < std::size(steps); ++i) {
            // Each label names the value from which its stretch starts: the one from "0" to "25"
            // goes with the green band, and so on.
            title.at(steps[i].start).label(std::to_string(25 * i));
            title.at(steps[i].shine)
                .add(shine(gleam, 0.26))
                .at(steps[i].arch)
                .add(blink(arches[i], 1, 0.13, 0.13));
            // They pop at the band's left foot, then at its right one.
            const double radius = 100 + 19 * static_cast<double>(i);
            for (const std::size_t side : {0, 1}) {
                const Rect foot = fitted({HUB.x + (side ? radius : -radius), HUB.y - 20});
                const double start = steps[i].sparkle[side];
                // Sets the size back as well, since the step before left the sparkle at 116 by
                // 124.
                title.at(start).set(sparkles[side], {.place = Rect{foot.x, foot.y, 46, 50}});
                title.to(sparkles[side], 0.27, {.size = {116, 124}}).to(sparkles[side], 0.17, {.alpha = 1});
                // Gone at 0.24 after its start, just before it reaches full size at 0.27.
                title.at(start + 0.17).to(sparkles[side], 0.07, {.alpha = 0});
            }
        }
        static constexpr std::pair<double, double> flashes[] = {{4.4, 4.53},  {4.46, 4.59}, {4.53, 4.66},
                                                                {4.6, 4.73},  {4.8, 4.83},  {4.86, 4.99},
                                                                {4.93, 5.06}, {5.0, 5.13}};
        // Eight flashes over four arches make two rounds. The last is over at 5.26, in time for
        // the label at 5.3.
        for (std::size_t i = 0; const auto& [in, out] : flashes) {
            const auto& arch = arches[i++ % arches.size()];
            title.at(in).to(arch, 0.13, {.alpha = 1}).at(out).to(arch, 0.13, {.alpha = 0});
        }
        title.at(5.3).label("100");
    }

    void playStep(int value, Timeline&) override {
        if (value == 100) burst_.play();
    }
    void onSameValue() override { burst_.play(); }

    // Filled once by createElements() and started again for each burst, so it has to outlive that
    // method.
    Timeline burst_{this};
};

/// The rainbow fills its card with rewards, again and again.
class OmbrithEnterRoomPopupSkin final : public BaseEnterRoomPopupSkin {
    void createContent() override {
        addBody();
        const auto rays =
            mainContainer->window({806, 182, 868, 716})->addFourParts({"rays_popup", {434, 600, 560, 560}});
        mainContainer->picture("popup_s1", {830, 194, 820, 96});
        mainContainer->picture("popup_s2", {830, 300, 820, 186});
        mainContainer->picture("popup_s3", {830, 486, 820, 186});
        mainContainer->picture("ombrith_items", {830, 690, 820, 190});

        DemoCard& card = addDemoCard();
        card.addGrid();
        // Made before the cells so that the rewards lie under them, though it is filled later.
        const auto rewards = card.group();
        card.addCells([](DemoCell& cell) { cell.addPlain(); });
        std::vector<std::string_view> items = shuffleDistribution();
        // Takes one item for each cell but the free one. The list must hold at least 24, as back()
        // on an empty vector is undefined.
        for (const CellPlace place : ALL_CELLS)
            if (place != FREE_CELL) {
                rewards->add(card.addReward(items.back(), place));
                items.pop_back();
            }
        // The frame comes between the two layers of the rainbow: this one is under it, and the
        // group made for the intro below is over it.
        const auto below = card.group();
        card.addFrame();

        rewards->setAlpha(0);
        // The rewards show all at once at 1.4, under cover of the explosions, which `late` moves
        // to between 1.2 and 1.65.
        demo.add(rainbowIntro(*below, *card.group(), IN_POPUP)).at(1.4).set(rewards, {.alpha = 1});
        repeatDemo(3.5);
        demo.at(0).add(Timeline().to(rays, 2, {.rotation = 90}, linear).repeat());
    }

    /// One for each cell with a number.
    static std::vector<std::string_view> shuffleDistribution() {
        // 2 + 8 + 14 = 24, the 25 cells less the free one; a change to one number has to be made
        // up in another.
        std::vector<std::string_view> items(2, "blank_key");
        items.insert(items.end(), 8, "lock_blank");
        items.insert(items.end(), 14, "blank_coin");
        Random::get().shuffle(items);
        return items;
    }
};

} // namespace

// The classes named here are local to this file, so this table is the way for the rest of the
// program to reach them.
extern const RoomBeansFactory OmbrithBeans = {
    .sounds = beansOf<OmbrithRoomSoundController>,
    .powerupMeter = beansOf<PowerUpOmbrithAnimationSkin>,
    .ballDrawer = beansOf<OmbrithBallDrawerSkin>,
    .enterRoomPopup = beansOf<OmbrithEnterRoomPopupSkin>,
    .cardMediator = beansOf<OmbrithCardContainerMediator>,
};

} // namespace bingo
