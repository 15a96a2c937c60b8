#include "src/app/softcurrency/PowerUpTab.h"

#include "platform/display/FrameClip.h"
#include "src/app/common/ui/Effects.h"
#include "src/app/common/ui/SpriteUtils.h"

namespace bingo {

using namespace platform;

namespace {

constexpr double MACHINE_X = 122, MACHINE_Y = 374, MACHINE_WIDTH = 1592, MACHINE_HEIGHT = 192,
                 SLOT_WIDTH = 168, SEPARATOR_WIDTH = 8, SLOT_PITCH = SLOT_WIDTH + SEPARATOR_WIDTH;

/// Each kind's pictures and its place among the owned ones. Some places wait for kinds to come.
constexpr struct Place {
    std::optional<PowerupEnum> kind;
    std::string_view picture, label;
    Point centre;
} PLACES[] = {
    {PowerupEnum::FRIENDS_DAUB, "pu_free_daub", "label_free_daub", {230, 772}},
    {PowerupEnum::DOUBLE_FRIENDS_DAUB, "pu_double_free_daub", "label_double_free_daub", {545, 772}},
    {PowerupEnum::CHEST_BONUS, "pu_lock", "label_mystery_lock", {860, 772}},
    {PowerupEnum::COIN_BONUS, "pu_coins", "label_coin_square", {230, 980}},
    {{}, "pu_icon_coming_soon", "label_coming_soon", {545, 980}},
    {{}, "pu_icon_coming_soon", "label_coming_soon", {860, 980}},
    {PowerupEnum::DOUBLE_XP, "pu_double_xp", "label_double_xp", {1260, 772}},
    {PowerupEnum::DOUBLE_COINS, "pu_double_coins", "label_double_coins", {1590, 772}},
    {PowerupEnum::INSTANT_BINGO, "pu_instant_bingo", "label_instant_bingo", {1260, 980}},
    {{}, "pu_icon_coming_soon", "label_coming_soon", {1590, 980}},
};

std::string_view pictureOf(PowerupEnum kind) {
    const auto place = std::ranges::find(PLACES, kind, &Place::kind);
    return place == std::end(PLACES) ? "pu_icon_coming_soon" : place->picture;
}

} // namespace

/// One of the machine's nine places.
class MachineSlot final : public Container {
public:
    explicit MachineSlot(const TextureAtlas& atlas)
        : glow_(addEffect(*this, atlas["yellow_overlay"])),
          clip_(add<FrameClip>(atlas.frames("rolling_slot"))),
          result_(addEffect(*this, atlas["pu_lock"])) {
        clip_->alignPivot(0.5, 0.5);
        clip_->setSize(132, 152);
        result_->setSize(148, 148);
        result_->setName("result");
        reset();
        // clang-format off
        const double last = static_cast<double>(clip_->frames() - 1);
        roll_.set(clip_, {.alpha = 1}).fromTo(clip_, 0.3, {.frame = 0}, {.frame = last}, linear).repeat(4)
             .at(1.2).set(clip_, {.alpha = 0}).set(result_, {.alpha = 1}).fromTo(result_, 0.2, {.y = 0}, {.y = 20})
             .then().to(result_, 0.25, {.y = -4})
             .then().to(result_, 0.25, {.y = 4});
        yellow_.to(glow_, 0.2, {.alpha = 1}).then().to(glow_, 0.5, {.alpha = 0}).repeat(7);
        // clang-format on
    }

    void setResult(const Texture& picture) {
        yellow_.stop(0); // of an earlier one
        result_->setTexture(picture);
    }
    void startRolling() { roll_.play(); }
    void playYellowGlow() { yellow_.play(); }
    void reset() {
        roll_.pause();
        clip_->setAlpha(0);
        result_->setAlpha(0);
    }

private:
    std::shared_ptr<Image> glow_;
    std::shared_ptr<FrameClip> clip_;
    std::shared_ptr<Image> result_;
    Timeline roll_{this}, yellow_{this};
};

/// A kind of power-up, with how many the player has. What is gained pops out of it.
class PowerUpIcon final : public Container {
public:
    PowerUpIcon(const TextureAtlas& atlas, const Place& place) {
        setPosition(place.centre.x, place.centre.y);
        if (place.kind) setName(std::string(idOf(*place.kind)));
        picture_ = addEffect(*this, atlas[place.picture]);
        picture_->setSize(SIZE, SIZE);
        picture_->setAlpha(1);
        addEffect(*this, atlas[place.label], {0, 96})->setAlpha(1);
        const auto ring = addEffect(*this, atlas["powerup_stroke_animation"]);

        bubble_ = add<Container>();
        bubble_->setPosition(84, -38);
        bubble_->setVisible(false);
        bubble_->add(mirrored(atlas["notification_border"]))->alignPivot(0.5, 0.5);
        count_ = bubble_->add<DigitsDisplay>(digits(atlas, "nbr_white_"), 2, HAlign::Center, -1);
        count_->setLetterSpacing(-5);
        count_->place(0, -24, 46);

        gainLine_ = add<Line>(Point{}, 0.5, 2 * SIZE, -8);
        gainLine_->setAlpha(0);
        gainLine_->setName("gain");
        gainLine_->add<Image>(atlas["gain_plus"]);
        gain_ = gainLine_->add<DigitsDisplay>(digits(atlas, "gain_"), 3);
        // clang-format off
        pop_.at(0).fromTo(gainLine_, 0.3, {.y = 0, .alpha = 0}, {.y = -SIZE * 0.7, .alpha = 1})
                  .set(ring, {.alpha = 1}).fromTo(ring, 0.3, {.size = 0}, {.size = SIZE * 1.1})
            .at(0.3).to(ring, 0.3, {.alpha = 0})
            .at(0.6).to(gainLine_, 0.3, {.alpha = 0});
        // clang-format on
    }

    void setCount(int count) {
        if (const auto before = count_->value(); before >= 0 && count > before) {
            gain_->setValue(count - before);
            gainLine_->arrange();
            pop_.play();
        }
        count_->setValue(count);
    }
    void setEnabled(bool enabled) {
        bubble_->setVisible(enabled);
        picture_->setTint(enabled ? 0xFFFFFF : 0x707080);
    }

private:
    static constexpr double SIZE = 144;

    std::shared_ptr<Image> picture_;
    std::shared_ptr<Container> bubble_;
    std::shared_ptr<Line> gainLine_;
    std::shared_ptr<DigitsDisplay> count_, gain_;
    Timeline pop_{this};
};

PowerUpTab::PowerUpTab(const TextureAtlas& atlas, std::span<const StoreRowVO> rows)
    : StorePage(atlas, "tab3_popUp") {
    centre(*this, "label_power_up", {920, 306});
    addMachine();
    packs_ = add<Container>();
    rows = rows.first(std::min<std::size_t>(rows.size(), 3));
    for (double x = 928 - 264 * static_cast<double>(rows.size()); const StoreRowVO& row : rows)
        addPackButton(row, std::exchange(x, x + 528));

    addPanel("blue", 50, 990, {"label_my", "label_power_ups"});
    addPanel("orange", 1060, 730, {"label_my", "label_elite", "label_power_ups"});
    for (const Place& place : PLACES)
        if (const auto icon = add<PowerUpIcon>(atlas, place); place.kind) icons_[*place.kind] = icon;
}

void PowerUpTab::addMachine() {
    window_ = add<Container>();
    window_->setPosition(MACHINE_X, MACHINE_Y);
    put(*window_, "powerUp_roll_background", {0, 0, MACHINE_WIDTH, MACHINE_HEIGHT});
    for (std::size_t i = 0; i < NUM_SLOT; ++i) {
        const double x = SLOT_PITCH * static_cast<double>(i);
        if (i > 0) put(*window_, "separator", {x, 0, SEPARATOR_WIDTH, MACHINE_HEIGHT});
        slots_.push_back(window_->add<MachineSlot>(atlas));
        slots_.back()->setPosition(x + SEPARATOR_WIDTH + SLOT_WIDTH / 2, MACHINE_HEIGHT / 2);
    }
    overlay_ = put(*window_, "black_overlay", {MACHINE_WIDTH, 0, 0, MACHINE_HEIGHT});
    add(SpriteUtils::getBorderSprite(1640, 240, atlas["yellow_border_corner"], atlas["yellow_border"]))
        ->setPosition(MACHINE_X - 24, MACHINE_Y - 24);
}

void PowerUpTab::addPackButton(const StoreRowVO& row, double x) {
    const auto button = addBuyButton(*packs_, "big_btn", row);
    button->setPosition(x, MACHINE_Y + 6);
    const auto amount = button->add<Line>(Point{254, 50}, 0.5, 440);
    addNumber(*amount, "green_nbr_", row.amount)->setHeight(56);
    amount->add<Image>(atlas["random_label"]);
    amount->arrange();
    const auto price = button->add<Line>(Point{254, 106}, 0.5, 440);
    put(*price, "coin_icon", {0, 0, 56, 56});
    addNumber(*price, "green_nbr_", row.price)->setHeight(56);
    price->arrange();
}

void PowerUpTab::addPanel(const std::string& colour, double x, double width,
                          std::vector<std::string_view> heading) {
    constexpr double y = 608, height = 512, corner = 40;
    put(*this, colour + "_background", {x + corner, y, width - 2 * corner, height});
    put(*this, colour + "_corner", {x, y, corner, height});
    put(*this, colour + "_corner", {x + width, y, -corner, height});
    put(*this, colour + "_rays", {x + 8, y + 8, width - 16, height - 16});
    const auto line = add<Line>(Point{x + width / 2, y + 48}, 0.5, width);
    for (const auto word : heading) line->add<Image>(atlas[word]);
    line->arrange();
}

void PowerUpTab::setCurrentPowerUps(const std::vector<UserPowerupVO>& owned) {
    for (const auto& [kind, icon] : icons_) {
        const auto entry = std::ranges::find(owned, kind, &UserPowerupVO::id);
        icon->setEnabled(entry != owned.end());
        if (entry != owned.end()) icon->setCount(entry->count);
    }
}

void PowerUpTab::setPurchasedPowerUps(std::span<const PowerUpSlotVO> result) {
    constexpr double LAST_START = 2.5, SHOWN_FOR = 4.2;
    clearMachine();
    packs_->setVisible(false);
    result_.kill();
    double fillers = NUM_SLOT;
    for (std::size_t i = 0; i < std::min(result.size(), NUM_SLOT); ++i) {
        MachineSlot* slot = slots_[i].get();
        slot->setResult(atlas[pictureOf(result[i].id)]);
        result_.at(0.1 + 0.3 * static_cast<double>(i)).call([slot] { slot->startRolling(); });
        if (!result[i].rewarded) continue;
        result_.at(LAST_START).call([slot] { slot->playYellowGlow(); });
        --fillers;
    }
    overlay_->setWidth(-fillers * SLOT_PITCH);
    result_.at(LAST_START).call([this] { bubble(Event(SoftCurrencyViewEvent::POWERUP_ANIMATION_COMPLETE)); });
    result_.at(LAST_START + SHOWN_FOR).call(&PowerUpTab::clearMachine).play();
}

void PowerUpTab::clearMachine() {
    for (const auto& slot : slots_) slot->reset();
    overlay_->setWidth(0);
    packs_->setVisible(true);
}

} // namespace bingo
