// What lies on a square is revealed when its card shows, and collected when it is daubed.

#include "src/gamescene/rooms/common/animator/BaseCellAnimation.h"
#include "src/shared/app/PowerupEnum.h"

namespace bingo {

using namespace platform;

namespace {

// The full picture that moves, and the pale one that lies on the cell before it is collected. Both
// are drawn at the same size, so one can replace the other in place.
struct RewardPicture {
    std::string_view top, blank;
    Point size;
};
constexpr RewardPicture LOCK{"lock", "lock_blank", {160, 160}}, KEY{"key", "blank_key", {160, 160}},
    COIN{"coin", "blank_coin", {160, 160}}, TICKET{"icon_ticket", "icon_ticket_blank", {176, 136}},
    CASH{"icon_cash", "icon_cash_blank", {180, 148}};

// Squares from a reward and from a power-up may share a picture, as CHEST and CHEST_BONUS do. An
// id may stand here just once, because ShowRewardAnimation::play() walks the whole table and acts
// on each match. A type that is not listed shows nothing.
constexpr std::pair<std::string_view, RewardPicture> BY_SQUARE[] = {
    {idOf(SpecialSquareRewardEnum::CHEST), LOCK}, {idOf(PowerupEnum::CHEST_BONUS), LOCK},
    {idOf(SpecialSquareRewardEnum::COINS), COIN}, {idOf(PowerupEnum::COIN_BONUS), COIN},
    {idOf(SpecialSquareRewardEnum::KEYS), KEY},   {idOf(SpecialSquareRewardEnum::ENERGY), TICKET},
    {idOf(SpecialSquareRewardEnum::CASH), CASH},
};

/// The reward flashes up, and leaves its pale copy under the number.
class ShowRewardAnimation final : public BaseCellAnimation {
public:
    explicit ShowRewardAnimation(const TextureAtlas& atlas) : BaseCellAnimation(atlas) {
        const auto sparks = addEffect("effect_mini_particles"), ball = addEffect("effect_circle");
        // At a beat of 0.05 the flare is largest at 0.15, when ball and reward appear, and gone at
        // 0.35. The reward fades last, so the run ends at 0.55 + 0.3 = 0.85.
        flare({sparks, addEffect("mini_stroke")}, 0.05);
        rows.at(0).to(glow_, 0.1, {.alpha = 1}).at(0.15).to(glow_, 0.2, {.alpha = 0});
        rows.at(0.15).set({ball, top_}, {.alpha = 1}).to(ball, 0.05, {.scale = {1, 0.25}});
        rows.at(0.2).to(ball, 0.05, {.scale = {0.25, 1}});
        rows.at(0.25).to(ball, 0.05, {.scale = 0.25});
        rows.at(0.3).to(ball, 0.05, {.scale = {1, 0.25}});
        rows.at(0.35).to(ball, 0.05, {.alpha = 0});
        rows.at(0.55).to(top_, 0.3, {.alpha = 0});
        // play() moves the glow out of this figure and into the cell, so it needs the middle in
        // the cell's coordinates instead of the origin.
        glow_->setPosition(CENTRED_CELL.x, CENTRED_CELL.y);
        finish();
    }

    // Without a listed square nothing is added to the cell, and the figure stays free in the pool.
    void play(BaseCardCell& cell) override {
        const SpecialSquarePtr& square = cell.cellData().specialSquare;
        for (const auto& [type, picture] : BY_SQUARE) {
            if (!square || square->type != type) continue;
            // One object serves all kinds of reward, so picture, name and size are set anew for
            // each run. The timeline changes just the alpha of top_, so the size holds.
            top_->setTexture(textureAtlas[picture.top]);
            top_->setName(std::string(picture.top));
            top_->setSize(picture.size.x, picture.size.y);
            // Index 0 puts the glow beneath everything else in the cell, while the figure itself
            // lies on top.
            cell.add(glow_, 0);
            cell.displayRewardImage(imageForCell(picture.blank, picture.size));
            BaseCellAnimation::play(cell);
        }
    }

private:
    void onComplete() override {
        // The glow is a child of the cell, so it would stay behind when the figure leaves.
        glow_->removeFromParent();
        BaseCellAnimation::onComplete();
    }

    // Initialised before the constructor's body runs, so both lie below the sparks and the ball
    // that are added there. COIN.top merely gives top_ a texture until play() picks one.
    const std::shared_ptr<Image> glow_ = addEffect("effect_yellow"), top_ = addEffect(COIN.top);
};

/// Takes the pale copy away, and shows the reward in its place.
class CollectAnimation : public BaseCellAnimation {
public:
    void play(BaseCardCell& cell) override {
        cell.hideRewardImage();
        BaseCellAnimation::play(cell);
    }

protected:
    // Writes the first row only. A derived constructor adds its own and then calls finish(), which
    // would come too early here.
    CollectAnimation(const TextureAtlas& atlas, const RewardPicture& picture, double fadeIn = 0.2)
        : BaseCellAnimation(atlas), icon(addIcon(picture.top, picture.size)) {
        rows.to(icon, fadeIn, {.alpha = 1});
    }
    const Object icon;
};

// The picture is a template argument, so coin and lock are distinct classes, and the pool's
// dynamic_cast does not take one for the other. Five hops from 0.2 last until 0.7, when the icon
// swells and fades until 0.9.
template <const RewardPicture& picture> struct BouncingAnimation final : CollectAnimation {
    explicit BouncingAnimation(const TextureAtlas& atlas) : CollectAnimation(atlas, picture) {
        bounce(0.2, icon, 5);
        rows.at(0.7).to(icon, 0.2, {.scale = 1.25, .alpha = 0});
        finish();
    }
};
using CollectCoinAnimation = BouncingAnimation<COIN>;
using CollectLockAnimation = BouncingAnimation<LOCK>;

// The key rises by 12, rests from 0.4 to 0.7, then grows and fades until 1.1.
struct CollectKeyAnimation final : CollectAnimation {
    explicit CollectKeyAnimation(const TextureAtlas& atlas) : CollectAnimation(atlas, KEY) {
        rows.at(0.2).to(icon, 0.2, {.y = by(-12)});
        rows.at(0.7).to(icon, 0.4, {.scale = 1.7, .alpha = 0});
        finish();
    }
};

/// The bundle falls apart into notes that fly past the cell's corners, twice.
struct CollectCashAnimation final : CollectAnimation {
    explicit CollectCashAnimation(const TextureAtlas& atlas) : CollectAnimation(atlas, CASH) {
        static constexpr std::pair<Point, Point> flights[] = {
            {{6, 26}, {-56, 158}}, {{12, 38}, {160, 158}}, {{6, 26}, {-56, -38}}, {{8, 12}, {160, -38}}};
        // The flights give upper left corners as measured in the cell. This figure's origin is the
        // cell's middle, so CENTRED_CELL is taken off.
        const auto inCell = [](Point corner, double width, double height) {
            return Rect{corner.x - CENTRED_CELL.x, corner.y - CENTRED_CELL.y, width, height};
        };
        rows.at(0.4).set(icon, {.alpha = 0});
        for (const double burst : {0.4, 0.6})
            for (const auto& [from, to] : flights) {
                // Each burst needs its own four notes: those of the first fly until 0.4 + 0.01 +
                // 0.3 = 0.71, but the second starts at 0.6.
                const auto note = addPart({"icon_cash_unit", inCell(from, 176, 120), Part::TRANSPARENT});
                rows.at(burst).set(note, {.alpha = 1});
                // The small gap keeps the fade after the row that makes the note visible, as both
                // set its alpha.
                rows.at(burst + 0.01).to(note, 0.3, {.place = inCell(to, 88, 60), .alpha = 0});
            }
        finish();
    }
};

/// The ticket flips over twice, the first time with a white flash.
struct CollectEnergyAnimation final : CollectAnimation {
    // A fade-in of 0 shows the ticket at once, since the first flip starts right away. The height
    // folds to 0 at 0.15, opens upside down to -1 at 0.3, folds again by 0.5 and is upright at
    // 0.8. The white copy covers the icon until 0.3, as it was added later.
    explicit CollectEnergyAnimation(const TextureAtlas& atlas) : CollectAnimation(atlas, TICKET, 0) {
        const auto white = addIcon("icon_ticket_white", TICKET.size);
        rows.at(0).to(white, 0.15, {.scaleY = 0, .alpha = 1}, cubicIn);
        rows.at(0.01).to(icon, 0.15, {.scaleY = 0}, cubicIn);
        rows.at(0.15).to({white, icon}, 0.15, {.scaleY = -1}, cubicOut);
        rows.at(0.3).set(white, {.alpha = 0}).to(icon, 0.2, {.scaleY = 0}, cubicIn);
        rows.at(0.5).to(icon, 0.3, {.scaleY = 1}, cubicOut);
        rows.at(0.8).to(icon, 0.15, {.alpha = 0});
        finish();
    }
};

} // namespace

void CardAnimator::showReward(BaseCardCell& cell) { play<ShowRewardAnimation>(cell); }
void CardAnimator::collectCoin(BaseCardCell& cell) { play<CollectCoinAnimation>(cell); }
void CardAnimator::collectKey(BaseCardCell& cell) { play<CollectKeyAnimation>(cell); }
void CardAnimator::collectLock(BaseCardCell& cell) { play<CollectLockAnimation>(cell); }
void CardAnimator::collectEnergy(BaseCardCell& cell) { play<CollectEnergyAnimation>(cell); }
void CardAnimator::collectCash(BaseCardCell& cell) { play<CollectCashAnimation>(cell); }

} // namespace bingo
