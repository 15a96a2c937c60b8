#include "src/spindlex/view/screens/WheelSpinResultScreen.h"

#include "platform/core/Random.h"
#include "platform/display/Particles.h"
#include "platform/display/Patterns.h"
#include "src/spindlex/Prizes.h"
#include "src/spindlex/assets/SpindlexAssets.h"
#include "src/spindlex/events/SpindlexEvents.h"
#include "src/spindlex/view/Sheets.h"

namespace bingo {

using namespace platform;

namespace {

constexpr Point DESIGN{1760, 1420};
constexpr double MIDDLE = DESIGN.x / 2;

/// Sparks and a flash, somewhere else three times a second.
class Fireworks final : public Container {
public:
    Fireworks(const TextureAtlas& atlas, const Rect& sky)
        : flash_(atlas["fireworkFlash"]),
          sky_(sky),
          sparks_(add<Particles>(atlas["firework"], fireworkParticle())) {
        setName("fireworks");
        setTouchable(false);
        sparks_->start();
        fire();
        every(0.3, &Fireworks::fire);
    }

private:
    static ParticleSettings fireworkParticle() {
        return {.count = {400},
                .life = {1.3, 0.3},
                .size = {8},
                .endSize = {30},
                .speed = {170, 70},
                .angle = {0, 180},
                .gravityY = {130},
                .endRotation = {0, 180},
                .blend = Blend::Add};
    }

    void fire() {
        Random& chance = Random::get();
        const double x = chance.between(sky_.x, sky_.right()), y = chance.between(sky_.y, sky_.bottom());
        sparks_->settings.x = {x};
        sparks_->settings.y = {y};
        sparks_->settings.endColor = {static_cast<std::uint32_t>(chance.whole(0, 0xFFFFFF)), 0.1};

        Image* const flash = add(make<Image>(flash_), 0).get();
        flash->alignPivot(0.5, 0.5);
        flash->setPlace({x, y, 5, 5});
        flash->setRotation(chance.between(0, 360));
        Timeline(flash)
            .fromTo(flash, 0.2, {.alpha = 0}, {.alpha = 1}, cubicOut)
            .to(flash, 0.5, {.scale = 0.4, .rotation = by(160)}, cubicOut)
            .at(0.2)
            .to(flash, 0.4, {.alpha = 0})
            .then([flash] { flash->removeFromParent(); })
            .play();
    }

    const Texture flash_;
    const Rect sky_;
    const std::shared_ptr<Particles> sparks_;
};

} // namespace

WheelSpinResultScreen::WheelSpinResultScreen(const SpindlexAssets& assets, const Rect& stage,
                                             const SpinResult& result)
    : WheelScreen(assets.textureAtlas, stage, DESIGN, 1) {
    backdrop->setAlpha(0);
    show_.to(backdrop, 0.2, {.alpha = 0.9});
    if (result.score == BEST_SCORE) addAbove(make<Fireworks>(atlas, screenResultRect), *backdrop);
    if (result.score <= BEST_SCORE) addRays();
    addPrize(assets, result);
    addScoreBoard(result.score);
    slideIn(*addPicture("your_prize_txt", {MIDDLE - 452, 410, 904, 208}), 0.55, 532);
    addButtons(result);
    show_.at(2.15).call([this] { onShown(); }).play();
}

void WheelSpinResultScreen::addRays() {
    const auto rays = content->add(fourParts(atlas["raylight_fx"], 629, 629));
    rays->setPosition(MIDDLE, 800);
    rays->setAlpha(0);
    show_.at(0.95).to(rays, 0.6, {.rotation = 90, .alpha = 1}, cubicOut);
}

void WheelSpinResultScreen::addPrize(const SpindlexAssets& assets, const SpinResult& result) {
    const bool isOver = result.score > BEST_SCORE;
    std::shared_ptr<DisplayObject> prize;
    if (!isOver && result.reward.collectionItems) {
        const Texture item = assets.getSymbolByNameInCollections(result.collectionID);
        prize = item ? addFitted(*content, item, {MIDDLE - 175, 607, 350, 350})
                     : addPicture("logoCollection", {MIDDLE - 170, 582, 340, 400});
    } else if (const auto shown = shownAmount(result.reward)) {
        const Texture icon = atlas[shown->icon];
        prize = content->add(amountOf(shown->icon, 400 * icon.height() / icon.width(), shown->amount,
                                      isOver ? "white_" : "gold_", 264));
        fitInto(*prize, {0, 640, DESIGN.x, 360});
    }
    if (prize) slideIn(*prize, 0.75, -560);
}

void WheelSpinResultScreen::addScoreBoard(int score) {
    const auto board = content->add<Container>(), value = make<Container>();
    const Point middle = board
                             ->add(mirrored(atlas[score > BEST_SCORE    ? "screen_red"
                                                  : score == BEST_SCORE ? "screen_green"
                                                                        : "screen_white"]))
                             ->naturalBounds()
                             .center();
    board->setPlace({MIDDLE - 335, 0, 670, 468});
    board->setAlpha(0);

    const auto write = [&](const std::string& glyph, double gap = 0) {
        const double x = value->naturalBounds().right() + gap;
        const auto image = value->add<Image>(atlas[glyph]);
        image->setPosition(x, -image->height() / 2);
    };
    if (score >= BEST_SCORE) {
        write(score > BEST_SCORE ? "screen_over" : "screen_100");
    } else {
        write("screen_dot");
        write("screen_0" + std::to_string(score / 10));
        write("screen_0" + std::to_string(score % 10), 5);
    }
    board->add(value)->alignPivot(0.5, 0.5);
    value->setPosition(middle.x, middle.y);
    value->setAlpha(0);

    show_.at(0.2).to(board, 0.2, {.alpha = 1});
    bool isLit = false;
    for (const double time : {0.3, 0.45, 0.55, 0.65, 0.75})
        show_.at(time).to(value, 0.01, {.alpha = (isLit = !isLit)});
}

void WheelSpinResultScreen::addButtons(const SpinResult& result) {
    const auto currency = result.goodBundleVO ? result.goodBundleVO->currency() : std::nullopt;
    const bool isAlone = !result.isOpen && !currency;
    const auto collect = addChoice("collect", "orange_btn", "and_return_txt", isAlone ? MIDDLE - 408 : 0, 1.4,
                                   SpindlexScreenViewEvent::COLLECT_SELECTED);
    addFitted(*collect, atlas["collect_txt"], {108, 64, 600, 130});
    if (isAlone) return;

    const auto again =
        addChoice("playAgain", "green_btn", result.isOpen ? "for_a_bigger_txt" : "for_another_prize_txt",
                  DESIGN.x - 816, 1.6, SpindlexScreenViewEvent::PLAY_AGAIN_SELECTED);
    if (result.isOpen) {
        addFitted(*again, atlas["spin_again_txt"], {78, 64, 660, 140});
    } else {
        addFitted(*again, atlas["collect_and_txt"], {78, 24, 660, 48});
        addFitted(*again, atlas["play_again_txt"], {78, 68, 660, 70});
        const char* icon = currency == StoreBundleSourceEnum::CASH ? "cash" : "coin";
        fitInto(*again->add(amountOf(icon, 98, result.goodBundleVO->price(), "green_", 88)),
                {78, 132, 660, 98});
    }
}

std::shared_ptr<Button> WheelSpinResultScreen::addChoice(const char* name, const char* face, const char* line,
                                                         double x, double time,
                                                         const EventType<Event>& pressed) {
    const auto button = addButton(name, face, {x, 1050, 816, 280}, pressed);
    const auto beneath = addPicture(line, {x, 1340, 816, 64});
    button->setScale(1.22);
    button->setAlpha(0);
    beneath->setAlpha(0);
    show_.at(time)
        .to(button, 0.2, {.scale = 0.92, .alpha = 1})
        .at(time + 0.2)
        .to(button, 0.1, {.scale = 1.03})
        .at(time + 0.3)
        .to(button, 0.15, {.scale = 1})
        .at(time + 0.35)
        .to(beneath, 0.2, {.alpha = 1});
    return button;
}

std::shared_ptr<Container> WheelSpinResultScreen::amountOf(const char* icon, double iconHeight, int amount,
                                                           const std::string& colour,
                                                           double glyphHeight) const {
    std::vector<Texture> glyphs{atlas[colour + 'x']};
    for (const char digit : std::to_string(std::max(0, amount))) glyphs.push_back(atlas[colour + digit]);
    const auto group = rowOf({atlas[icon]}, iconHeight, 0);
    const double x = group->width() + 20;
    group->add(rowOf(glyphs, glyphHeight, -5))->setPosition(x, (iconHeight - glyphHeight) / 2);
    return group;
}

void WheelSpinResultScreen::slideIn(DisplayObject& object, double time, double from) {
    show_.at(time).to(object, 0.2, {.x = object.x(), .alpha = 1}, cubicOut);
    object.setX(object.x() + from);
    object.setAlpha(0);
}

} // namespace bingo
