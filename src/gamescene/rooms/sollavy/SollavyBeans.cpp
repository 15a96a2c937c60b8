/*
 * Supplies the card, ball drawer, power-up meter and entry popup of a room that is won by covering
 * a 7. SEVEN ties the card together: it decides which cells get a door, which cells the mediator
 * checks for a win, and in what order they glow. The card and the popup share DaubAnimation, so a
 * change to its timing shows in both. The factory at the end hands the four classes to the room.
 */
#include "src/gamescene/rooms/RoomBeansFactory.h"
#include "src/gamescene/rooms/common/balldrawer/BaseBallDrawerSkin.h"
#include "src/gamescene/rooms/common/card/SelfCallingMediator.h"
#include "src/gamescene/rooms/common/enterroompopup/EnterRoomPopup.h"
#include "src/gamescene/rooms/common/powerupanimation/BasePowerUpAnimationSkin.h"

// The slot machine: a card wins with a 7, whose cells open like doors onto dollars.

namespace bingo {

using namespace platform;

namespace {

/// From its foot up the diagonal, and back along the top row.
constexpr CellPlace SEVEN[] = {{0, 4}, {1, 3}, {2, 2}, {3, 1}, {4, 0}, {3, 0}, {2, 0}, {1, 0}, {0, 0}};

/// What lies over a cell of the 7: a door that sweeps across it and leaves a dollar. That of the free cell is
/// shut from the start.
class DaubAnimation final : public Scenery {
public:
    // An open door starts with no width, so that playDoor can widen it; a shut one already has the
    // full width. The reverse door hangs from its right edge, so narrowing it uncovers the cell
    // from the left.
    DaubAnimation(const TextureAtlas& atlas, bool isShut) : Scenery(atlas) {
        dollarCase_ = effect("dollarCase", WHOLE_CELL, Pivot::CORNER);
        door_ = picture("door_Card", {0, 0, isShut ? CELL_WIDTH : 0, CELL_HEIGHT});
        door_->setAlpha(isShut);
        reverseDoor_ = effect("door_Card", {CELL_WIDTH, 0, CELL_WIDTH, CELL_HEIGHT}, {1, 0});
        glow_ = effect("dollarGlow", WHOLE_CELL, Pivot::CORNER);
    }

    // The door widens for 0.3 seconds, then the reverse door takes its place at full width and
    // narrows to nothing by 0.46. The dollar is switched on at 0.32, while the reverse door still
    // hides most of it.
    Timeline playDoor() {
        Timeline sweep(this);
        sweep.set(door_, {.alpha = 1}).to(door_, 0.3, {.width = CELL_WIDTH});
        sweep.at(0.3).set(door_, {.alpha = 0}).set(reverseDoor_, {.alpha = 1});
        sweep.at(0.31).to(reverseDoor_, 0.15, {.width = 0}).at(0.32).set(dollarCase_, {.alpha = 1});
        return sweep.at(0.4).add(playGlow());
    }
    Timeline playGlow() { return blink(glow_); }
    Timeline hide() {
        // The door's alpha is read when this timeline is built, not when it plays. Built before
        // any door has moved, it brings back the starting state: 1 for a shut door, 0 for the
        // others.
        return Timeline(this).set(dollarCase_, {.alpha = 0}).set(door_, {.alpha = door_->alpha()});
    }

private:
    Picture dollarCase_, door_, reverseDoor_, glow_;
};

struct SollavyCardCell final : RegularCardCell {
    void setSollavyIcon() { icon = add<DaubAnimation>(textureAtlas, isFree()); }
    bool isSollavyIcon() const { return icon != nullptr; }

    void setCenterDaub() override {}
    /// A free daub's mark gives way to the dollar.
    bool keepsFreeDaub() const override { return !isSollavyIcon(); }
    void onValidateDaub() override {
        RegularCardCell::onValidateDaub();
        // Cells off the 7 have no icon and keep just the regular daub.
        if (isSollavyIcon()) icon->playDoor().play();
    }

    std::shared_ptr<DaubAnimation> icon;
};

class SollavyCard final : public BaseCard {
    void initialize() override {
        setCellClass<SollavyCardCell>();
        BaseCard::initialize();
    }
    void onCellCreated() override {
        // Icons exist only on these cells, so other code has to check isSollavyIcon or stay within
        // SEVEN.
        for (const CellPlace place : SEVEN) cell<SollavyCardCell>(place).setSollavyIcon();
    }
    void showValidBingo() override {
        // The free cell has to be part of SEVEN, or it would have no icon to open here.
        Timeline& bingo = startBingo().add(cell<SollavyCardCell>(FREE_CELL).icon->playDoor());
        // The glow climbs from the foot at 0.3 to the top left corner at 1.1, the moment at which
        // the overlay begins.
        for (int turn = 0; const CellPlace place : SEVEN)
            bingo.at(0.3 + 0.1 * turn++).add(cell<SollavyCardCell>(place).icon->playGlow());
        bingo.at(1.1).add(getOverlayTimeline()).at(1.7).add(getLogoTimeline());
        playBingo();
    }
};

struct SollavyCardContainerMediator final : SelfCallingMediator {
    void postConstruct() override {
        skin->setCardClass<SollavyCard>();
        SelfCallingMediator::postConstruct();
    }
    bool hasShape(const CardVO& card) const override { return covers(card, SEVEN); }
};

/// A light sweeps over each new ball.
struct SollavyBallDrawerSkin final : BaseBallDrawerSkin {
    void createElements() override {
        // A ball overshoots to 1.2 of its size before it settles at 1.
        entry = {{0, {.scale = 0.3, .alpha = 0.3}},
                 {0.3, {.scale = 0.9, .alpha = 1}, cubicIn},
                 {0.1, {.scale = 1.2}},
                 {0.2, {.scale = 1}}};
        rocking = {};
        slide.ease = cubicIn;

        const auto [x, y, size, _] = firstSlot();
        // For a slot 100 wide the light starts 30 left of the slot's place, is brightest on it and
        // fades out 55 to the right.
        const auto sweep = above->effect("effect", {x - 0.3 * size, y, size, size});
        effect.to(sweep, 0.3, {.x = x, .alpha = 1}, cubicIn);
        effect.then().to(sweep, 0.3, {.x = x + 0.55 * size, .alpha = 0}, cubicOut);
        effect.at(0.5).add(shine(above->clip("ball_effect", firstSlot())));
    }
};

/// Four doors slide aside, each from a seven of the machine.
class PowerUpSollavyAnimationSkin final : public BasePowerUpAnimationSkin {
    struct Door {
        Scenery::Picture leaf;
        double shutAt;
    };

    void createElements() override {
        addPanel("minigame_background");
        // The strip is as wide as four doors of 76, which is 304. The doors' centres, 38, 114, 190
        // and 266, count from its own left edge.
        const auto strip = scenery->window(fitted({31, 100, 304, 108}));
        for (int i = 0; i < 4; ++i) {
            const Rect place = fitted({38 + 76.0 * i, 54, 76, 108});
            const auto leaf = strip->picture("minigame_door", place, Pivot::CENTRE);
            // The doors belong to the charges 25, 50, 75 and 100. Each slides right by its own
            // width and is then made transparent.
            Timeline opening = addItem(25 * (i + 1));
            opening.to(leaf, 0.3, {.x = place.x + place.width}).at(0.3).set(leaf, {.alpha = 0});
            opening.at(0.31).add(shine(strip->clip("minigame_effect", place))).at(0.6).label("END");
            // The shut position is kept because the opening moves the leaf away from it.
            doors_.push_back({leaf, place.x});
        }
        const Rect centre = fitted({183, 150});
        const auto explosion = scenery->effect("explosion", centre);
        burst_.add(burst(explosion, scenery->effect("glow", centre), SLOW_BURST));
    }

    void playStepEnd(Timeline& scene) override {
        finishOpening();
        // The doors shut from the last to the first, each starting as the one before it arrives:
        // at 0, 0.2, 0.4 and 0.6. They have to be made visible first, since their opening left
        // them transparent.
        for (int turn = 0; const auto& [leaf, shutAt] : std::views::reverse(doors_))
            scene.at(0.2 * turn++).set(leaf, {.alpha = 1}).to(leaf, 0.2, {.x = shutAt});
        burst_.play();
    }
    // The burst plays on its own timeline, outside the scene, and so has to be rewound by itself.
    void onSameValue() override { burst_.rewind(); }

    std::vector<Door> doors_;
    Timeline burst_{this};
};

/// On its card a whole 7 is daubed.
struct SollavyEnterRoomPopupSkin final : BaseEnterRoomPopupSkin {
    void createContent() override {
        // These daubs lie off the 7, as do the key, the coin and the lock, so no door covers them.
        static constexpr CellPlace daubed[] = {{0, 1}, {4, 2}, {2, 3}};
        static constexpr CellPlace daubOrder[] = {{0, 0}, {1, 0}, {2, 0}, {3, 0},   {4, 0},
                                                  {0, 4}, {1, 3}, {3, 1}, FREE_CELL};
        addExplanation(5);
        DemoCard& card = addDemoCard();
        card.addGrid();
        card.addKeyAndCoin({2, 1}, {1, 2});
        card.addReward("lock_blank", {3, 3});
        card.addCells([](DemoCell& cell) { cell.addPlain(cell.place.isAmong(daubed)); });
        card.addFrame();
        addBurst();

        for (int turn = 0; const CellPlace place : daubOrder) {
            const auto door = card.cell(place).add<DaubAnimation>(textureAtlas, place == FREE_CELL);
            // Doors open in the order of daubOrder, but glow in that of SEVEN: {0, 0} opens first,
            // at 0.3, and glows last, at 7.2. A place outside SEVEN would get index 9.
            const auto glowOrder = static_cast<double>(std::ranges::find(SEVEN, place) - SEVEN);
            demo.at(0.3 + 0.7 * turn++).add(door->playDoor());
            // The last door starts at 5.9 and the glows at 6.4. Everything is hidden at 8.8, just
            // before the demo starts over at 9.
            demo.at(6.4 + 0.1 * glowOrder).add(door->playGlow()).at(8.8).add(door->hide());
        }
        repeatDemo(9);
    }
};

} // namespace

extern const RoomBeansFactory SollavyBeans = {
    .powerupMeter = beansOf<PowerUpSollavyAnimationSkin>,
    .ballDrawer = beansOf<SollavyBallDrawerSkin>,
    .enterRoomPopup = beansOf<SollavyEnterRoomPopupSkin>,
    .cardMediator = beansOf<SollavyCardContainerMediator>,
};

} // namespace bingo
