/*
 * Lays out the header from a table of balances and slides its two groups, the bars and the
 * settings button, in and out from above. initialize joins the objects to a group with their
 * places for the device at hand, and slide later moves a whole group between its two heights.
 * Inventories go down to the level and to the bars, which are found by currency; a press comes up
 * the other way, from a bar to the view. The bars exist once initialize has run, so updates must
 * come after it.
 */
#include "src/app/header/HeaderSkin.h"

namespace bingo {

namespace {

using Inventory = const InventoryVO&;

// clang-format off
const struct {
    // BalanceBar keeps a reference to kind, so the rows have to live as long as the bars, as this
    // static table does.
    CurrencyEnum currency;
    double onPhone, onTablet;
    // After the getter come the limit, the number's right end and the middle's width: coins pulse
    // at 500 or less, and their number ends at 268 in a middle of 180.
    BalanceBar::Kind kind;
} BALANCES[] = {
    {CurrencyEnum::ENERGY, 280, 544, {"EnergyBar", "icon_tickets", [](Inventory all) { return all.energy; },
                                      5, 250, 180, HeaderViewEvent::CLICK_TICKET_BUTTON}},
    {CurrencyEnum::CASH, 656, 858, {"CashBar", "icon_cash", [](Inventory all) { return all.cash; },
                                    1, 246, 180, HeaderViewEvent::CLICK_CASH_BUTTON}},
    {CurrencyEnum::COINS, 1032, 1176, {"CoinBar", "icon_coins", [](Inventory all) { return all.coins; },
                                       500, 268, 180, HeaderViewEvent::CLICK_COIN_BUTTON}},
    {CurrencyEnum::KEYS, 1440, 1520, {"KeyBar", "icon_keys", [](Inventory all) { return all.keys; },
                                      3, 152, 100, HeaderViewEvent::CLICK_KEY_BUTTON}},
    {CurrencyEnum::POWERUPS, 1696, 1752, {"PowerUpBar", "icon_powers", [](Inventory all) { return all.totalPowerups(); },
                                          3, 237, 140, HeaderViewEvent::CLICK_POWERUP_BUTTON}},
};
// clang-format on

constexpr double SHOW_TIME = 0.6, HIDE_TIME = 0.3;

} // namespace

void HeaderSkin::initialize() {
    const bool isPhone = screenModel->isPhone();
    // The groups hold plain pointers. Without this, slide would also move the objects of an
    // earlier run.
    bars_.members.clear();
    buttons_.members.clear();

    // Gear and house share one container that slides, so their swap doesn't disturb a slide under
    // way.
    const auto place = view->add<platform::Container>();
    join(buttons_, *place, {8, 8, -162}, {16, 16, -104});
    const auto button = [&](std::string_view picture) {
        return place->add(
            addButton({picture, {0, 18, 128, 124}, {0, 0, 176, 96}}, HeaderViewEvent::OPEN_SETTINGS));
    };
    gear_ = button("gear");
    home_ = button("settings");

    level_ = view->add<LevelBar>(textureAtlas, !isPhone);
    join(bars_, *level_, {152, 32, -148}, {228, 12, -128});
    for (const auto& [currency, onPhone, onTablet, kind] : BALANCES) {
        // A reference into the map, so the assignment below enters the bar. tickets_ holds the
        // same bar under its own type, for the countdown.
        auto& bar = balances_[currency];
        if (currency == CurrencyEnum::ENERGY)
            bar = tickets_ = view->add<EnergyBar>(textureAtlas, kind);
        else
            bar = view->add<BalanceBar>(textureAtlas, kind);
        join(bars_, *bar, {onPhone, 26, -154}, {onTablet, 12, -128});
        on(bar->events(), EventType<Event>(kind.pressed.text()),
           [this](const Event& pressed) { view->dispatch(pressed); });
    }
    // The settings button isn't among these, and so isn't made smaller on a tablet.
    for (const auto& member : bars_.members) member.first->setScale(isPhone ? 1 : 0.8);
}

void HeaderSkin::join(Group& group, platform::DisplayObject& object, const Slide& onPhone,
                      const Slide& onTablet) {
    const Slide& way = screenModel->isPhone() ? onPhone : onTablet;
    // Begins where a hide would leave it, so that the first show slides in like later ones.
    object.setPosition(way.x, way.hiddenY);
    object.setVisible(false);
    group.members.emplace_back(&object, way);
}

void HeaderSkin::slide(Group& group, bool isShown) {
    // Ends a slide still under way. A hide left running would pull against the show and could
    // still make the object invisible.
    group.motion.kill();
    for (const auto& [object, way] : group.members)
        if (isShown) {
            object->setVisible(true);
            group.motion.to(object, SHOW_TIME, {.y = way.shownY});
        } else {
            group.motion.to(object, HIDE_TIME, {.y = way.hiddenY, .visible = false});
        }
    group.motion.play();
}

void HeaderSkin::show() { slide(bars_, true); }
void HeaderSkin::hide() { slide(bars_, false); }
void HeaderSkin::showSettingsButton() { slide(buttons_, true); }
void HeaderSkin::hideSettingsButton() { slide(buttons_, false); }

void HeaderSkin::updateSettingsButtonSkin(bool inLobby) {
    gear_->setVisible(inLobby);
    home_->setVisible(!inLobby);
}

void HeaderSkin::setInventory(const InventoryVO& inventory, bool welcomeFill) {
    level_->updateInventory(inventory, welcomeFill);
    for (const auto& row : BALANCES) balances_.at(row.currency)->updateInventory(inventory, welcomeFill);
}

void HeaderSkin::updateBalance(CurrencyEnum currency, const InventoryVO& inventory) {
    // Passing true gives the burst even if the balance is the same, and a changed one doesn't
    // pulse.
    balances_.at(currency)->updateInventory(inventory, true);
}

} // namespace bingo
