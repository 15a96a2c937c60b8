/*
 * Builds a room around nine cells in the shape of an X. One list of places decides which cells get
 * a plate, which shape the mediator looks for and what the demo opens. A daubed cell of the X
 * opens its plate with a glow, and a win turns the middle over before the glow spreads outwards.
 * The meter stamps one arm for each quarter of the charge; its ending is written once, when the
 * meter is made, and played when the charge is spent.
 */
#include "src/gamescene/rooms/RoomBeansFactory.h"
#include "src/gamescene/rooms/common/balldrawer/BaseBallDrawerSkin.h"
#include "src/gamescene/rooms/common/card/SelfCallingMediator.h"
#include "src/gamescene/rooms/common/enterroompopup/EnterRoomPopup.h"
#include "src/gamescene/rooms/common/powerupanimation/BasePowerUpAnimationSkin.h"

// The factory: a card wins with an X, whose cells turn into plates.

namespace bingo {

using namespace platform;

namespace {

// These and the outer arms must stay within THE_X: a win uses their plates without a check, and
// just the cells of THE_X get one.
constexpr CellPlace INNER_ARMS[] = {{1, 1}, {1, 3}, {3, 1}, {3, 3}};
constexpr CellPlace OUTER_ARMS[] = {{0, 0}, {0, 4}, {4, 0}, {4, 4}};
/// The upper arms from the left, the lower ones, and the middle.
constexpr CellPlace THE_X[] = {{0, 0}, {1, 1}, {3, 1}, {4, 0}, {0, 4}, {1, 3}, {3, 3}, {4, 4}, FREE_CELL};

/// What lies over a cell of the X: a plate that opens from its middle, and its glow.
class DaubAnimation final : public Scenery {
public:
    explicit DaubAnimation(const TextureAtlas& atlas) : Scenery(atlas) {
        // Starts with no width in the middle of the cell. The pivot at half its width lets it open
        // to both sides alike.
        plate_ = effect("case_X", {CELL_WIDTH / 2, 0, 0, CELL_HEIGHT}, {0.5, 0});
        glow_ = effect("case_Glow", WHOLE_CELL, Pivot::CORNER);
    }

    Timeline showDaub() {
        Timeline opening(this);
        opening.set(plate_, {.alpha = 1}).to(plate_, 0.2, {.width = CELL_WIDTH});
        // The plate is open at 0.2, and the glow follows at 0.4.
        return opening.at(0.4).add(playGlow());
    }
    Timeline playGlow() { return blink(glow_); }
    Timeline hide() { return Timeline(this).set(plate_, {.alpha = 0}); }

private:
    Picture plate_, glow_;
};

// Shared by the card and the demo. The pivot in the centre makes it narrow towards its middle when
// its width goes to 0.
constexpr Part RED_CENTRE{"case_red", CENTRED_CELL, Pivot::CENTRE};

struct YstrelCardCell final : RegularCardCell {
    // Makes this a cell of the X. In the other cells the plate stays null, which is what
    // isAnimatedCell tests.
    void setAnimatedCell() { plate = add<DaubAnimation>(textureAtlas); }
    bool isAnimatedCell() const { return plate != nullptr; }
    // The red mark narrows to nothing and then the plate opens, like one piece turning over. Both
    // must exist, so setCenterDaub and setAnimatedCell have to run first.
    Timeline playCenterCell() {
        return Timeline(this).to(daubImage, 0.2, {.width = 0}).then().add(plate->showDaub());
    }

    void setCenterDaub() override { daubImage = addPart(RED_CENTRE); }
    /// A free daub's mark gives way to the plate.
    bool keepsFreeDaub() const override { return !isAnimatedCell(); }
    void onValidateDaub() override {
        RegularCardCell::onValidateDaub();
        if (isAnimatedCell()) plate->showDaub().play();
    }

    std::shared_ptr<DaubAnimation> plate;
};

class YstrelCard final : public BaseCard {
    void initialize() override {
        // Chosen before the base initialises, because onCellCreated asks for cells of this class.
        setCellClass<YstrelCardCell>();
        BaseCard::initialize();
    }
    void onCellCreated() override {
        for (const CellPlace place : THE_X) cell<YstrelCardCell>(place).setAnimatedCell();
    }
    void showValidBingo() override {
        // The middle turns first. The glow then spreads: the inner arms at 1, the outer ones with
        // the overlay at 1.1, and the logo at 1.7.
        Timeline& bingo = startBingo().add(cell<YstrelCardCell>(FREE_CELL).playCenterCell());
        for (const CellPlace place : INNER_ARMS)
            bingo.at(1).add(cell<YstrelCardCell>(place).plate->playGlow());
        for (const CellPlace place : OUTER_ARMS)
            bingo.at(1.1).add(cell<YstrelCardCell>(place).plate->playGlow());
        bingo.at(1.1).add(getOverlayTimeline()).at(1.7).add(getLogoTimeline());
        playBingo();
    }
};

struct YstrelCardContainerMediator final : SelfCallingMediator {
    void postConstruct() override {
        skin->setCardClass<YstrelCard>();
        SelfCallingMediator::postConstruct();
    }
    bool hasShape(const CardVO& card) const override { return covers(card, THE_X); }
};

/// Balls come in a puff of steam.
struct YstrelBallDrawerSkin final : BaseBallDrawerSkin {
    void createElements() override {
        entry = grow(0.2, 0.1, 0.1, 10.5, -10.7, quadOut);
        // Has to follow the line above, which fills the list; just its first part is changed.
        entry.front().look.alpha = 0.3;
        rocking = rock(0.2, 0.1, quadOut);

        // Places and ways are in balls, from the middle of the new one.
        static constexpr struct {
            double x, y, width, way, start, fade;
        } clouds[] = {{0.1, -0.32, 0.4, 0.2, 0, 0.3},
                      {0.1, 0.3, 0.62, 0.2, 0, 0.4},
                      {-0.05, -0.24, 0.62, -0.18, 0, 0.2},
                      {-0.05, 0.34, 0.62, -0.18, 0.1, 0.4}};
        const auto [x, y, ball, _] = firstSlot();
        for (const auto& row : clouds) {
            // If the ball were 100 wide, the second cloud would lie 10 to the right of the middle
            // and 30 below it, 62 wide and 31 high.
            const auto cloud = above->effect(
                "nuage", {x + row.x * ball, y + row.y * ball, row.width * ball, 0.5 * row.width * ball});
            // That cloud would move 20 to the right in 0.3 and 12 more while it fades. Rows with a
            // negative way go left, so the steam parts to both sides.
            effect.at(row.start).to(cloud, 0.3, {.x = by(row.way * ball), .alpha = 1}, cubicOut);
            effect.at(row.start + 0.3).to(cloud, row.fade, {.x = by(0.6 * row.way * ball), .alpha = 0});
        }
    }
};

/// The arms of an X are stamped out one by one. When the charge is spent, the middle turns over.
class PowerUpYstrelAnimationSkin final : public BasePowerUpAnimationSkin {
    static constexpr Point MIDDLE{183, 146};

    void createElements() override {
        addPanel("frame");
        const Rect middle = fitted({MIDDLE.x, MIDDLE.y, 60, 54});
        const auto redPlate = scenery->picture("grp_plate_red", middle, Pivot::CENTRE);
        const auto xPlate = scenery->effect("grp_plate_X", middle);
        generateRedCrosses();
        // Turns a plate over: the front narrows to 0 in 0.2, then the back is shown and widens
        // from almost nothing. It goes from red to X at 0 and back at 1.65, so that the ending
        // leaves the red plate in view, as it was at first.
        const auto turn = [&](double start, const Scenery::Picture& front, const Scenery::Picture& back) {
            ending_.at(start).to(front, 0.2, {.width = 0}, cubicIn).at(start + 0.2).set(back, {.alpha = 1});
            ending_.fromTo(back, 0.2, {.width = 0.01}, {.width = middle.width}, cubicOut);
        };
        turn(0, redPlate, xPlate);
        turn(1.65, xPlate, redPlate);

        const Rect whole = fitted({MIDDLE.x, MIDDLE.y, 198, 176}),
                   small = fitted({MIDDLE.x, MIDDLE.y, 45, 40});
        const auto greenCross = scenery->effect("croix", whole);
        // The cross is stamped twice. The first is full at 0.6 and gone at 0.7, when the second
        // begins; that one stays until 1.0 on a phone and 1.5 on a tablet.
        for (const double start : {0.4, 0.7})
            ending_.at(start).fromTo(greenCross, 0.2, {.place = small}, {.place = whole, .alpha = 1});
        ending_.at(0.6)
            .to(greenCross, 0.1, {.alpha = 0})
            .at(byLayout(1.0, 1.5))
            .to(greenCross, 0.3, {.alpha = 0});

        const auto explosion = scenery->effect("explosion", middle);
        // A copy, so that the sizes can follow the layout while the other settings stay those of
        // the slow burst.
        Burst big = SLOW_BURST;
        big.grown = byLayout<Point>({292, 310}, {293, 313});
        big.swollen = byLayout<Point>({311, 332}, {313, 333});
        big.glowStart = byLayout(114, 144);
        big.glowGrown = byLayout(318, 400);
        ending_.at(0.7).add(burst(explosion, scenery->effect("glow", middle), big));
    }

    /// The four arms, each with its own glow and explosion.
    void generateRedCrosses() {
        // The arms go round from the upper left to the lower left, the lower right and the upper
        // right. The first centre is 183 - 64 = 119 and 146 - 57 = 89.
        for (int value = 0; const Point arm : {Point{-1, -1}, {-1, 1}, {1, 1}, {1, -1}}) {
            const Point centre{MIDDLE.x + 64 * arm.x, MIDDLE.y + 57 * arm.y};
            const auto cross = scenery->effect("X", fitted({centre.x, centre.y, 60, 54}));
            const auto glow = scenery->effect("glow", fitted({centre.x, centre.y, 150, 150}));
            const auto explosion = scenery->effect("explosion", fitted({centre.x, centre.y}));
            explosion->setScale(0.03);

            // The value is raised before it is passed on, so the arms get 25, 50, 75 and 100.
            Timeline showCross = addItem(value += 25);
            showCross.to(cross, 0.2, {.alpha = 1}).add(blink(glow));
            // The explosion grows from 0.03 to 0.7 by 0.3, a little further by 0.45, and has faded
            // by 0.6, where END is set.
            showCross.to(explosion, 0.3, {.scale = 0.7, .alpha = 1});
            showCross.at(0.3).to(explosion, 0.15, {.scale = 0.77});
            showCross.at(0.45).to(explosion, 0.15, {.alpha = 0}).then().label("END");
            crosses_.push_back(cross);
        }
    }

    void playStepEnd(Timeline& scene) override {
        finishOpening();
        scene.to(crosses_, 0.2, {.alpha = 0});
        // The ending runs on its own timeline, beside the scene that fades the arms, and so
        // onSameValue can rewind it by itself.
        ending_.play();
    }
    void onSameValue() override { ending_.rewind(); }

    std::vector<Scenery::Picture> crosses_;
    Timeline ending_{this};
};

/// On its card a whole X is daubed.
struct YstrelEnterRoomPopupSkin final : BaseEnterRoomPopupSkin {
    void createContent() override {
        // None of these places is on the X, so they fill the card around it without touching the
        // cells that get plates.
        static constexpr CellPlace daubed[] = {{3, 0}, {0, 1}, {4, 1}, {4, 2}, {1, 4}};
        addExplanation(5);
        DemoCard& card = addDemoCard(0.645, {70, 144});
        card.addGrid();
        card.addKeyAndCoin({2, 1}, {1, 2});
        // The free cell is passed over because it gets the red centre instead.
        card.addCells([](DemoCell& cell) {
            if (cell.place != FREE_CELL) cell.addPlain(cell.place.isAmong(daubed));
        });
        const auto redCentre = card.cell(FREE_CELL).addPart(RED_CENTRE);
        card.addFrame();
        addBurst();

        // THE_X ends with the free cell, so its plate opens at 8 * 0.7 = 5.6, just when the red
        // centre has narrowed to 0. A change to the list's order or length would break this match
        // with the 5.4 below.
        for (int flip = 0; const CellPlace place : THE_X) {
            const auto plate = card.cell(place).add<DaubAnimation>(textureAtlas);
            demo.at(0.7 * flip++).add(plate->showDaub()).at(7.9).add(plate->hide());
            // The middle is left out, as its own opening already glows at 6.0, before the inner
            // arms at 6.2 and the outer ones at 6.3.
            if (place != FREE_CELL) demo.at(place.isAmong(INNER_ARMS) ? 6.2 : 6.3).add(plate->playGlow());
        }
        // The red centre gets its width back at 7.1 while the plate still covers it, so it is in
        // view again when the plates are hidden at 7.9.
        demo.at(5.4).to(redCentre, 0.2, {.width = 0}).at(7.1).set(redCentre, {.width = CELL_WIDTH});
        repeatDemo(9.5);
    }
};

} // namespace

extern const RoomBeansFactory YstrelBeans = {
    .powerupMeter = beansOf<PowerUpYstrelAnimationSkin>,
    .ballDrawer = beansOf<YstrelBallDrawerSkin>,
    .enterRoomPopup = beansOf<YstrelEnterRoomPopupSkin>,
    .cardMediator = beansOf<YstrelCardContainerMediator>,
};

} // namespace bingo
