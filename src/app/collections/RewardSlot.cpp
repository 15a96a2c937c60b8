/*
 * Draws the card that a suite is traded for and builds its animations. Two equal cards lie among
 * the light effects: the real one, and a hidden ghost that swells and fades as an after-image.
 * Callers set reward and enabled, then call validateProperties(), which puts both on the two cards
 * and starts or stops the pulse. A press on the claim button goes out as CLAIM_CLICKED. The
 * timelines for completing and claiming are returned to the caller, not played here.
 */
#include "src/app/collections/RewardSlot.h"

#include "src/app/common/ui/DigitsDisplay.h"
#include "src/app/common/ui/Effects.h"
#include "src/app/common/ui/Line.h"

namespace bingo {

using namespace platform;

/// The card itself.
class RewardSlotBackground final : public Figure {
public:
    // The grey and the coloured versions of card and button share the same rectangles, so
    // setEnabled() can swap them by visibility alone. The pivot at 150, 149 lets the card scale
    // around its middle.
    RewardSlotBackground(TextureAtlas atlas, std::string_view background) : Figure(std::move(atlas)) {
        constexpr Rect CARD{0, 0, 300, 298}, BUTTON{28, 198, 244, 84};
        grey_ = addPart({"slot_desactivated", CARD});
        coloured_ = addPart({background, CARD});
        btn = add<Button>(textureAtlas["btn_claim_enabled"]);
        Part("btn_claim_enabled", BUTTON).place(*btn);
        greyButton_ = addPart({"btn_claim_disabled", BUTTON});
        buttonGlow = addPart({"claimBtnGlow", {4, 174, 292, 132}, Part::TRANSPARENT});
        prize_ = add<Container>();
        setPivot(CARD.width / 2, CARD.height / 2);
    }

    std::shared_ptr<Button> btn;
    std::shared_ptr<Image> buttonGlow;

    void setEnabled(bool isClaimable) {
        coloured_->setVisible(isClaimable);
        btn->setVisible(isClaimable);
        grey_->setVisible(!isClaimable);
        greyButton_->setVisible(!isClaimable);
    }

    // Shows one kind of prize, the first that isn't zero: with 500 coins and 3 cash, just the
    // coins appear. The old prize is cleared first, so repeated calls don't pile up.
    void setReward(const RewardVO& reward) {
        prize_->removeAll();
        if (reward.coins) {
            prize_->add(imageOf({"bigCoin", {150, 76, 108, 108}, Pivot::CENTRE}));
            addAmount(160, {}, "amount_multiply", reward.coins);
        } else if (reward.cash) {
            addAmount(110, "bigCash", "amount_multiply", reward.cash);
        } else if (reward.maxEnergy) {
            addAmount(84, "bigTickets", "amount_plus", reward.maxEnergy);
            prize_->add(imageOf({"nbr_new_ticket_limit", {26, 144, 248, 48}}));
        }
    }

private:
    // Coins pass no picture, because theirs is placed apart, above the line. arrange() comes last,
    // when sign and digits are in.
    void addAmount(double y, std::string_view picture, std::string_view sign, int amount) {
        const auto line = prize_->add<Line>(Point{150, y}, 0.5, 250, picture.empty() ? 8 : 0);
        if (!picture.empty()) line->add(imageOf({picture, {0, 0, 128, 128}}));
        line->add(imageOf({sign, {0, 0, 42, 64}}));
        line->add<DigitsDisplay>(digits(textureAtlas, "amount_"), 10, HAlign::Left, amount)
            ->setLetterSpacing(-10);
        line->arrange();
    }

    std::shared_ptr<Image> grey_, coloured_, greyButton_;
    std::shared_ptr<Container> prize_;
};

RewardSlot::RewardSlot(TextureAtlas atlas, const Suite& suite) : Figure(std::move(atlas)) {
    const auto addLight = [this](const char* picture) { return addEffect(*this, textureAtlas[picture]); };
    setName(std::string(suite.id) + "_reward");
    backGlow_ = addLight("bigWhiteFrame");
    card_ = add<RewardSlotBackground>(textureAtlas, suite.card);
    ghost_ = add<RewardSlotBackground>(textureAtlas, suite.card);
    ghost_->setVisible(false);
    // The ghost has a claim button too, but nobody listens to it. It must not catch touches meant
    // for the real one.
    ghost_->setTouchable(false);
    frontGlow_ = addLight("bigWhiteFrame");
    burst_ = addLight("glow");
    particles_ = addLight("explosion");
    ring_ = addLight("cercle");

    // The handler keeps a reference to the suite, which must therefore outlive the slot, as the
    // entries of SUITES do. enabled is read at the press, not when the handler is made.
    on(card_->btn->events(), Button::TRIGGERED, [this, &suite] {
        if (enabled) dispatch(DataEvent<std::string>(CLAIM_CLICKED, std::string(suite.id)));
    });
    const Targets glows{backGlow_, card_->buttonGlow};
    pulse_.to(glows, 0.5, {.alpha = 1}, linear).then().to(glows, 0.5, {.alpha = 0}, linear).repeat();
}

// The ghost gets the same content as the card, so that an after-image matches what it rises from.
void RewardSlot::validateProperties() {
    for (const auto& card : {card_, ghost_}) {
        card->setReward(reward ? *reward : RewardVO());
        card->setEnabled(enabled);
    }
    enabled ? playGlow() : stopGlow();
}

// A pulse that already runs is left alone, so repeated validation doesn't start it over.
void RewardSlot::playGlow() {
    if (enabled && !pulse_.running()) pulse_.play();
}

void RewardSlot::stopGlow() { pulse_.stop(0); }

// The ghost is reset first, since the run before left it large and hidden. With 0.5 seconds it is
// gone at 0.51.
Timeline RewardSlot::afterImage(double seconds) const {
    Timeline fading;
    fading.set(ghost_, {.scale = 1, .alpha = 1, .visible = true});
    return fading.at(0.01).to(ghost_, seconds, {.scale = 1.25, .alpha = 0, .visible = false}, linear);
}

Timeline RewardSlot::getSuiteCompleteTimeline() const {
    Timeline flash;
    flash.set(frontGlow_, {.scale = 1, .alpha = 1}).add(afterImage(0.5));
    return flash.at(0.05).to(frontGlow_, 0.3, {.alpha = 0}, linear);
}

// The card swells away by 0.3, returns under the burst and bounces through 0.75 and 1.12 back to 1
// at 0.71. The call at 0.91 shows reward and enabled as they are by then, just before the
// after-image needs them on the ghost. The slot must outlive the timeline, which calls back into
// it.
Timeline RewardSlot::getClaimedPrizeTimeline() {
    // clang-format off
    return Timeline()
        .at(0).set(frontGlow_, {.scale = 1, .alpha = 0})
              .to(card_, 0.3, {.scale = 1.25, .alpha = 0}, linear)
        .at(0.01).to(frontGlow_, 0.2, {.scale = 1.12, .alpha = 1}, linear)
        .at(0.21).to(frontGlow_, 0.2, {.scale = 1, .alpha = 0}, linear)
        .at(0.3).set(card_, {.scale = 1, .alpha = 1})
                .set({burst_, particles_, ring_}, {.size = 120, .alpha = 1})
        .at(0.31).to({burst_, particles_}, 0.3, {.size = 620}, linear)
                 .to(ring_, 0.3, {.size = 480}, linear)
        .at(0.41).to(card_, 0.1, {.scale = 0.75}, linear)
        .at(0.51).to(card_, 0.1, {.scale = 1.12}, linear)
        .at(0.61).to(card_, 0.1, {.scale = 1}, linear)
                 .to(burst_, 0.3, {.alpha = 0}, linear)
                 .to(ring_, 0.3, {.size = 720, .alpha = 0}, linear)
        .at(0.76).to(particles_, 0.15, {.alpha = 0}, linear)
        .at(0.91).call([this] { validateProperties(); })
                 .add(afterImage(0.3))
        .at(1.0).to(frontGlow_, 0.15, {.scale = 1.12, .alpha = 1}, linear)
        .at(1.15).to(frontGlow_, 0.15, {.scale = 1.24, .alpha = 0}, linear);
    // clang-format on
}

} // namespace bingo
