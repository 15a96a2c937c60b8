/*
 * Builds the store's title and its row of tab buttons, and swaps the pages beneath them. A touch
 * on a button only dispatches its event on the view; the mediator answers by calling one of the
 * show methods, which builds the page if it is missing and hides its siblings. Balances and rolled
 * power-ups are passed on to the pages that exist by then.
 */
#include "src/app/softcurrency/SoftCurrencySkin.h"

namespace bingo {

using namespace platform;

namespace {

// A negative width mirrors a picture and makes x its right edge: {1670, 74, -440, 16} covers 1230
// to 1670, the counterpart of 170 to 610 on the left.
constexpr Part TITLE[] = {
    {"title_line", {170, 74, 440, 16}},   {"title_line", {1670, 74, -440, 16}},
    {"title_flower", {620, 46, 72, 72}},  {"title_flower", {1148, 46, 72, 72}},
    {"title_store", {710, 32, 420, 100}},
};

// From left to right as on the screen, although the names count down. The label has to be last in
// content, since initialize() resizes all pictures but the last.
const struct {
    std::string tab;
    std::vector<std::string_view> content;
    EventKind pressed;
} TAB_BUTTONS[] = {
    {"tab4", {"ticket_icon", "ticket_label"}, SoftCurrencyViewEvent::TICKETS_TAB_CLICKED},
    {"tab3", {"key_icon", "keys_label"}, SoftCurrencyViewEvent::KEYS_TAB_CLICKED},
    {"tab2", {"power_up_icon", "powerUp_label"}, SoftCurrencyViewEvent::POWERUPS_TAB_CLICKED},
    {"tab1", {"cash_icon", "coin_icon", "cash_coins_label"}, SoftCurrencyViewEvent::RIVAVAZAZ_TAB_CLICKED},
};

} // namespace

void SoftCurrencySkin::initialize() {
    addBackground(textureAtlas["pop_up_background"]);
    add(TITLE);
    for (double x = 36; const auto& [tab, content, pressed] : TAB_BUTTONS) {
        const auto button = view->add<Container>();
        button->setName(tab);
        // std::exchange() returns the old x and stores the next, so the buttons stand at 36, 480,
        // 924 and 1368. Each is 436 wide, which leaves gaps of 8.
        button->setPosition(std::exchange(x, x + 444), 140);
        add(*button, {tab + "_background", {40, 0, 356, 116}});
        add(*button, {tab + "_corner", {0, 0, 40, 116}});
        add(*button, {tab + "_corner", {436, 0, -40, 116}});
        const auto line = button->add<Line>(Point{218, 62}, 0.5, 396);
        for (const auto picture : content) {
            const auto image = line->add<Image>(textureAtlas[picture]);
            if (picture != content.back()) image->setSize(84, 84);
        }
        line->arrange();
        on(button->events(), Touch::TYPE, [this, pressed = pressed](const Touch& touch) {
            if (touch.phase == Touch::Began) view->dispatch(Event(pressed));
        });
    }
    // The pages belong to this container. Clearing the pointers makes the show methods build new
    // pages in it, rather than keep those of an earlier initialize().
    tabs_ = view->add<Container>();
    tickets_ = keys_ = nullptr;
    powerUps_ = nullptr;
    addFrame("green_border_corner", "green_border");
    addCloseButton(SoftCurrencyViewEvent::CLOSE_CLICKED);
}

void SoftCurrencySkin::showTicketsTab(std::span<const StoreRowVO> rows) {
    if (!tickets_) tickets_ = tabs_->add<BundlesTab>(textureAtlas, BundlesTab::TicketTab, rows);
    showOnly(*tickets_);
}

void SoftCurrencySkin::showKeysTab(std::span<const StoreRowVO> rows) {
    if (!keys_) keys_ = tabs_->add<BundlesTab>(textureAtlas, BundlesTab::KeyTab, rows);
    showOnly(*keys_);
}

void SoftCurrencySkin::showPowerupsTab(std::span<const StoreRowVO> rows) {
    if (!powerUps_) powerUps_ = tabs_->add<PowerUpTab>(textureAtlas, rows);
    showOnly(*powerUps_);
}

void SoftCurrencySkin::showOnly(const DisplayObject& tab) {
    // Pages are told apart by address, so tab must be a child of tabs_; otherwise all of them
    // would be hidden.
    for (const auto& each : tabs_->children()) each->setVisible(each.get() == &tab);
}

void SoftCurrencySkin::setBalances(const InventoryVO& inventory) {
    // What the store calls tickets is the inventory's energy.
    if (tickets_) tickets_->setBalance(inventory.energy);
    if (keys_) keys_->setBalance(inventory.keys);
    if (powerUps_) powerUps_->setCurrentPowerUps(inventory.powerups);
}

bool SoftCurrencySkin::setPurchasedPowerUps(std::span<const PowerUpSlotVO> result) {
    if (powerUps_) powerUps_->setPurchasedPowerUps(result);
    return powerUps_ != nullptr;
}

} // namespace bingo
