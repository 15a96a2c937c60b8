/*
 * Puts together a room in which a chip drops through the card: its cells, card, sounds, ball
 * drawer, power-up meter and entry popup. The cells build the timelines that open their shutters,
 * and at a bingo the card sends the chip along the stretches that DropCard::moves() gives. The
 * popup plays a fixed demonstration of the same thing, sharing the chip, the bars, the shutters
 * and the white glow with the real card. The factory at the end is how the room's classes are
 * reached from outside, as the rest has internal linkage.
 */
#include "src/app/common/assets/AssetEnum.h"
#include "src/gamescene/rooms/GameSceneSoundCtrl.h"
#include "src/gamescene/rooms/RoomBeansFactory.h"
#include "src/gamescene/rooms/common/balldrawer/BaseBallDrawerSkin.h"
#include "src/gamescene/rooms/common/card/CoveredCell.h"
#include "src/gamescene/rooms/common/enterroompopup/EnterRoomPopup.h"
#include "src/gamescene/rooms/common/powerupanimation/BasePowerUpAnimationSkin.h"
#include "src/gamescene/rooms/zorvik/DropCard.h"

// The peg board: daubs clear a way on which a chip drops through the card.

namespace bingo {

using namespace platform;

namespace {

constexpr Part COVER{"anim_case", WHOLE_CELL, Part::FRAMES}, PINK_TILE{"caseRose", WHOLE_CELL};

/// The chip, and the parts of the frame that it passes behind.
std::shared_ptr<DropToken> addChipAndBars(Figure& card) {
    // Later parts are drawn over earlier ones, so the chip has to be added before the bars and the
    // title strip to pass behind them.
    const auto chip = card.add<DropToken>(card.textureAtlas, "zorvik_chip", "zorvik_Chip_Blank");
    card.addPart({"barre_haute", {0, 164, 1056, 44}});
    card.addPart({"barre_basse", {0, 1012, 1056, 44}});
    card.addPart({"titre_card", {0, 1056, 1056, 156}});
    return chip;
}

Timeline openCover(const Scenery::Picture& cover) {
    // The cast is unchecked: the cover must come from a part with Part::FRAMES, as COVER does.
    // Frames count from 0, hence the - 1.
    const auto last = static_cast<const FrameClip&>(*cover).frames() - 1;
    return Timeline().to(cover, 0.2, {.frame = last}, linear);
}

/// Shutters. A free daub's mark goes with them.
class ZorvikCardCell final : public CoveredCell {
    Timeline createCover(Scenery& layer) override {
        Timeline opening;
        // A free cell has nothing to open, so it gets no shutters and gives back an empty
        // timeline.
        if (isFree()) return opening;
        const auto shutters = layer.addPart(COVER);
        if (place() == TOP_CENTRE) opening.at(0.05).to(layer.addPart(PINK_TILE), 0.2, {.alpha = 0});
        // The tile's fade has moved the mark to 0.05, so at(0) goes back to the start. The
        // shutters open until 0.2 and are hidden at 0.25, just when the tile has faded out.
        return opening.at(0).add(openCover(shutters)).at(0.25).set(shutters, {.alpha = 0});
    }
    void setCenterDaub() override {}
    void showValidBingoOverlay() override {
        BaseCardCell::showValidBingoOverlay();
        tween(this, bingoAnimOverlay, 0.2, {.alpha = 0.7});
    }
};

class ZorvikCard final : public DropCard {
    void initialize() override {
        setCellClass<ZorvikCardCell>();
        DropCard::initialize();
        // Added after the base class has set up the card, so that the chip and the bars lie over
        // what it put there.
        token = addChipAndBars(*this);
    }

    void showValidBingo() override {
        // startDrop() throws without a path, so setValidPath() must have been called with one.
        // Each then() waits for the stretch before it, so the chip reaches its last cell before
        // the overlay and the title begin. quadIn makes it gather speed anew on each stretch.
        Timeline& bingo = startDrop("ZorvikCard", "caseGlow");
        for (const Move& move : moves()) {
            const auto [x, y] = centreOf(move.to);
            bingo.then().to(token, move.seconds, {.x = x, .y = y}, quadIn);
        }
        bingo.then().add(getOverlayTimeline()).then().add(getTitleTimeline());
        playBingo();
    }

    Timeline getTitleTimeline() {
        const auto [x, y] = GRID.center();
        // The title is added while the bingo is being built, long before its turn comes, so it has
        // to start transparent. It opens from a 24 wide sliver to 948 x 280, then is squashed and
        // stretched around that size and settles on it again.
        const auto title = addPart({"zorvik", Rect{x, y, 24, 280}, Pivot::CENTRE, Part::TRANSPARENT});
        Timeline pop;
        pop.to(title, 0.01, {.alpha = 1}).then().to(title, 0.2, {.size = {948, 280}}, quadIn);
        pop.then().to(title, 0.1, {.size = {1008, 188}}).then().to(title, 0.1, {.size = {828, 320}});
        return pop.then().to(title, 0.2, {.size = {960, 260}}).then().to(title, 0.2, {.size = {948, 280}});
    }
};

struct ZorvikCardContainerMediator final : DropMediator {
    void postConstruct() override {
        // The cards must derive from DropCard, as DropMediator::beforeCall() asks the skin for
        // them by that type and leaves out a card it doesn't get.
        skin->setCardClass<ZorvikCard>();
        DropMediator::postConstruct();
    }
};

struct ZorvikRoomSoundController final : GameSceneSoundCtrl {
    Ids getEmbedVoices() const override {
        Ids voices = GameSceneSoundCtrl::getEmbedVoices();
        // The room's own voice takes the place of the usual one in the list, and
        // playBingoVoiceSound() then plays that voice.
        std::ranges::replace(voices, std::string(AssetEnum::VOICE_BINGO),
                             std::string(AssetEnum::VOICE_ZORVIK));
        return voices;
    }
    void playBingoVoiceSound() override { soundSystem->restart(AssetEnum::VOICE_ZORVIK); }
};

/// A gleam runs over each new ball.
struct ZorvikBallDrawerSkin final : BaseBallDrawerSkin {
    void createElements() override { effect.at(0.4).add(shine(above->clip("ball_effect", firstSlot()))); }
};

/// Four prize cards fold down, each from a chip. At the full charge the chips jump up and burst.
class PowerUpZorvikAnimationSkin final : public BasePowerUpAnimationSkin {
    // COLUMNS holds the centres of the cards. The dollar face stands on the HINGE, from 158 - 76 =
    // 82 down to 158, and the win face hangs from it down to 234. createElements() and flash()
    // count on four columns.
    static constexpr double COLUMNS[] = {58, 141, 225, 308}, HINGE = 158, FACE = 76;

    struct CardItem {
        Scenery::Picture dollar, win;
        double height;
    };

    void createElements() override {
        addPanel("minigame_background");
        const double size = byLayout(64, 74), top = byLayout(54, 61);
        std::vector<Scenery::Picture> chips, blanks;
        // The chips are added before the cards, so they stay hidden behind the dollar faces until
        // the ending lifts them.
        for (const double column : COLUMNS) {
            const Rect home = fitted({column, HINGE - FACE / 2});
            chips.push_back(scenery->picture("zorvik_chip", {home.x, home.y, size, size}, Pivot::CENTRE));
        }
        for (const auto& chip : chips)
            blanks.push_back(scenery->effect("zorvik_Chip_Blank", {chip->x(), top, size, size}));
        for (int i = 0; i < 4; ++i) addCardItem(i);

        // The chips start at 1, 1.1, 1.2 and 1.3 s. The first waits for 1 s because that is how
        // long a card takes to open. chip->y() is read now, while the chip is still at home, so
        // the last step takes it back there once it has faded.
        for (double start = 1; const auto& chip : chips) {
            ending_.at(start).to(chip, 0.2, {.y = top}, cubicIn);
            ending_.at(start + 0.2).to(chip, 0.1, {.y = byLayout(62, 65)}, cubicOut);
            ending_.at(start + 0.3).to(chip, 0.1, {.y = byLayout(54, 63)});
            ending_.at(start + 0.4).to(chip, 0.2, {.alpha = 0}).at(start + 0.6).set(chip, {.y = chip->y()});
            start += 0.1;
        }
        flash(blanks);
        const Rect centre = fitted({183, 140});
        const auto glow = scenery->effect("glow", centre);
        ending_.at(1.6).add(
            burst(scenery->effect("explosion", centre), glow, byLayout(Burst{}, Burst{}.large())));
    }

    void addCardItem(int index) {
        const double x = COLUMNS[index];
        const Rect face = fitted({x - FACE / 2, HINGE, FACE, FACE});
        const Rect whole = fitted({x, HINGE - FACE / 2, 150, 150});
        // A hundredth of the full size around the same centre, so that the circle and the
        // particles grow outwards from the middle of the dollar face.
        const Rect speck{whole.x, whole.y, whole.width / 100, whole.height / 100};
        const auto circle = scenery->effect("zorvik_FX_Cercle", speck);
        const auto particles = scenery->effect("explosion", speck);
        const auto dollar = scenery->picture("case_dollar", face, {0, 1});
        const auto win = scenery->picture("case_win", {face.x, face.y, face.width, 0});

        // The cards belong to the charges 25, 50, 75 and 100.
        Timeline life = addItem(25 * (index + 1));
        // The dollar face shrinks to nothing on the hinge by 0.2 s, and only then does the win
        // face grow down from it, so the two look like one card folding over.
        life.to(dollar, 0.2, {.height = 0}, cubicIn).at(0.2).to(win, 0.3, {.height = face.height}, bounceOut);
        life.at(0.5).set({circle, particles}, {.alpha = 1});
        life.to(circle, 0.5, {.place = whole}, cubicOut).to(particles, 0.3, {.place = whole}, cubicOut);
        life.at(0.8).to({circle, particles}, 0.2, {.alpha = 0});
        life.at(1).label("END");
        // The full height is kept because the win face has none at first and the dollar face loses
        // its own; playStepEnd() needs it to raise the dollar face again.
        cards_.push_back({dollar, win, face.height});
    }

    /// A white chip shoots along the row, and the last one pops.
    void flash(const std::vector<Scenery::Picture>& blanks) {
        // The first blank shoots to the right from 1.4 to 1.7 s. The second and third light up for
        // a moment as it passes, and the fourth appears small at 1.48, swells from 1.6 and fades
        // out while growing until 1.9.
        ending_.at(1.3).to(blanks[0], 0.1, {.alpha = 1});
        ending_.at(1.4).to(blanks[0], 0.3,
                           {.x = byLayout(310, 360), .size = byLayout<Aims>({92, 22}, {106, 26})}, cubicIn);
        ending_.at(1.65).to(blanks[0], 0.1, {.alpha = 0});
        ending_.at(1.4).to(blanks[1], 0.1, {.alpha = 1}).at(1.5).set(blanks[1], {.alpha = 0});
        ending_.at(1.47).to(blanks[2], 0.1, {.alpha = 1}).at(1.57).set(blanks[2], {.alpha = 0});
        ending_.at(1.48).to(blanks[3], 0.1, {.size = byLayout(34, 40), .alpha = 1});
        ending_.at(1.6).to(blanks[3], 0.2, {.size = byLayout(64, 74)});
        ending_.at(1.8).to(blanks[3], 0.1, {.size = byLayout(94, 108), .alpha = 0});
    }

    /// The open cards fold up again, from the right.
    void playStepEnd(Timeline& scene) override {
        finishOpening();
        for (double start = 0; const auto& [dollar, win, height] : std::views::reverse(cards_)) {
            scene.at(start).to(win, 0.1, {.height = 0});
            // start moves on by 0.1 here, so the next card's win face begins to close while this
            // dollar face is still rising. Four cards take 0.5 s instead of 0.8.
            scene.at(start += 0.1).to(dollar, 0.1, {.height = height});
        }
    }

    /// Any new charge has its chips back behind their cards.
    void onCharge(int value) override {
        // Rewinding comes first for every value, so an ending that has run or is still running is
        // undone before a full charge plays it from the start.
        ending_.rewind();
        if (value == 100) ending_.play();
    }
    void onSameValue() override { ending_.rewind(); }

    std::vector<CardItem> cards_;
    Timeline ending_{this};
};

/// On its card a way is cleared, and the chip drops.
class ZorvikEnterRoomPopupSkin final : public BaseEnterRoomPopupSkin {
    // Three of these cells, {1, 0}, {0, 0} and {2, 4}, lie off the glowing way. The last cell
    // starts to open at 1.35 + 0.4 * 7 = 4.15 s and is clear at 4.55, when the first glow starts.
    static constexpr CellPlace CLEARING_ORDER[] = {{1, 0}, {0, 0}, {2, 4}, {1, 3},
                                                   {1, 4}, {2, 0}, {2, 1}, {1, 2}};
    static constexpr CellPlace GLOW_ORDER[] = {{1, 4}, {1, 3}, {1, 2}, {2, 2}, {2, 1}, {2, 0}};

    void createContent() override {
        DemoCard& card = addDemoCard(0.75 * 0.86, {70, 144});
        card.addGrid();
        card.addKeyAndCoin({3, 1}, {0, 2});
        card.addReward("lock_blank", {3, 3});
        card.addCells([this](DemoCell& cell) { addAnimatedCell(cell); });
        for (int turn = 0; const CellPlace place : GLOW_ORDER)
            demo.at(4.55 + 0.1 * turn++).add(playWhiteGlow(card.cell(place), "caseGlow"));
        demo.at(7.1).to(card.addWinOverlay(), 0.3, {.alpha = 0.7});
        card.addFrame();
        dropChip(*addChipAndBars(card));
        demo.at(7.1).add(card.addBanner("zorvik", 1 / 0.75, cubicIn, cubicOut));
        repeatDemo(10);
        addExplanation(5);
        addBurst();
    }

    /// A shuttered cell. Those of the CLEARING_ORDER open in their turn.
    void addAnimatedCell(DemoCell& cell) {
        if (cell.place == FREE_CELL) return;
        const auto cover = cell.addPart(COVER);
        // The tile and the number share a group above the shutters, so that one fade takes both
        // away while the shutters open beneath.
        const auto face = cell.group();
        if (cell.place == TOP_CENTRE) face->addPart(PINK_TILE);
        face->add(cell.addNumber());
        if (!cell.place.isAmong(CLEARING_ORDER)) return;
        // The check above makes sure that find() succeeds, so the difference is the cell's turn:
        // {2, 0} has step 5 and opens at 1.35 + 0.4 * 5 = 3.35 s.
        const auto step = static_cast<double>(std::ranges::find(CLEARING_ORDER, cell.place) - CLEARING_ORDER);
        const double start = 1.35 + 0.4 * step;
        demo.at(start).to(face, 0.3, {.alpha = 0}).add(openCover(cover));
        demo.at(start + 0.2).to(cover, 0.2, {.alpha = 0}, linear);
    }

    void dropChip(DropToken& chip) {
        // The chip falls to the middle of row 2, rolls into column 1, then falls to the floor and
        // bounces twice. These cells have to agree with GLOW_ORDER, or the chip leaves the lit
        // way.
        const Point corner = BaseCard::centreOf({1, 2});
        const double floor = BaseCard::centreOf({1, 4}).y + 21;
        Timeline drop;
        drop.add(blink(chip.flash))
            .then()
            .to(chip, 0.3, {.y = corner.y})
            .then()
            .to(chip, 0.2, {.x = corner.x});
        drop.then().to(chip, 0.3, {.y = floor}).then().to(chip, 0.15, {.y = floor - 20});
        drop.then().to(chip, 0.1, {.y = floor - 9}).then().to(chip, 0.1, {.y = floor});
        // The sixth glow starts at 5.05 s and lasts 0.4, so the way has gone dark again just
        // before the drop at 5.5.
        demo.at(0).add(chip.intro()).at(5.5).add(drop);
    }
};

} // namespace

// A const at namespace scope has internal linkage by default; extern lets other sources link to
// it.
extern const RoomBeansFactory ZorvikBeans = {
    .sounds = beansOf<ZorvikRoomSoundController>,
    .powerupMeter = beansOf<PowerUpZorvikAnimationSkin>,
    .ballDrawer = beansOf<ZorvikBallDrawerSkin>,
    .enterRoomPopup = beansOf<ZorvikEnterRoomPopupSkin>,
    .cardMediator = beansOf<ZorvikCardContainerMediator>,
};

} // namespace bingo
