/*
 * Draws the store's two tabs and keeps a selected pack for each. initialize() builds both tabs
 * with their pages, and must run before the other methods, which use those parts. A new list
 * replaces the rows of both tabs and tries to keep the player's selection; a tap on a row changes
 * it. Buying sends the selection of the tab whose button was tapped. Switching tabs only shows the
 * other page, so the hidden one keeps its rows and its selection.
 */
#include "src/app/hardcurrency/HardCurrencySkin.h"

#include "src/app/common/assets/AssetEnum.h"
#include "src/app/common/ui/DigitsDisplay.h"
#include "src/app/common/ui/Line.h"

namespace bingo {

using namespace platform;

namespace {

// Rows are 102 high with a gap of 1. Six of them need 5 * 103 + 102 = 617, the height of the lines
// and of the coloured columns.
constexpr double LIST_X = 216, LIST_Y = 350, ROW_WIDTH = 1408, ROW_HEIGHT = 102, ROW_PITCH = 103;
constexpr std::size_t ROW_PLACES = 6;
// The three buttons share the list's width: 216 to 616, 636 to 1036, and 1064 to 1624, where the
// rows end too.
constexpr Rect BUY_BUTTON{1064, 982, 560, 144}, FIRST_OFFER{216, 990, 400, 128},
    SECOND_OFFER{636, 990, 400, 128};

/// The tabs, in the order of the states. Their pictures' names hold the currency's.
const struct {
    std::string currency, icon;
    double x;
    EventKind pressed, offerWall, video;
} TABS[] = {
    {"cash", "cash_icon", 176, HardCurrencyViewEvent::CASH_TAB_CLICKED,
     HardCurrencyViewEvent::FREE_CASH_OFFER_CLICKED, HardCurrencyViewEvent::FREE_CASH_EARN_CLICKED},
    {"coins", "coin_icon", 924, HardCurrencyViewEvent::COINS_TAB_CLICKED,
     HardCurrencyViewEvent::FREE_COINS_OFFER_CLICKED, HardCurrencyViewEvent::FREE_COINS_EARN_CLICKED},
};

constexpr Part BONUS_COLUMN[] = {{"red_background", {LIST_X + 360, LIST_Y, 180, 617}},
                                 {"free_label", {LIST_X + 360, LIST_Y - 58, 180, 52}}},
               PRICE_COLUMN[] = {{"red_lines", {LIST_X + 1000, LIST_Y, 408, 617}},
                                 {"new_price", {LIST_X + 1044, LIST_Y - 58, 320, 52}}},
               SIGNS[] = {{"cash_coins_digit_plus", {308, 29, 44, 44}},
                          {"cash_coins_digit_equal", {548, 29, 44, 44}}};

/// Whether a new list has the pack that was selected: as much for no more money, as when a sale begins.
bool isStillThere(const HardCurrencySaleItemVO& selected, const HardCurrencySaleItemVO& item) {
    // After 500 for 9.99, a pack of 500 for 4.99 matches, and one for 11.99 doesn't. With nothing
    // selected the first test fails, and no price is read.
    return selected.saleItem && item.amount == selected.amount
           && !(item.saleItem->price > selected.saleItem->price);
}

std::string getStringFromValue(long value) {
    // Puts in commas from the right: 1234567 becomes 1234,567 and then 1,234,567. The index is
    // signed because it may run below zero, here to -2, which ends the loop. A negative number
    // stops one place earlier, so that -123456 gives -123,456 and no comma follows the minus.
    std::string text = std::to_string(value);
    for (auto at = std::ssize(text) - 3; at > (value < 0); at -= 3)
        text.insert(static_cast<std::size_t>(at), ",");
    return text;
}

} // namespace

void HardCurrencySkin::initialize() {
    background_ = addBackground(textureAtlas["pop_up_background"]);
    section_ = add({"cash_background", {176, 280, 1488, 862}});
    add({"lines", {LIST_X, LIST_Y, ROW_WIDTH, 617}});
    // The columns are added before the tabs' pages, so the rows' texts lie on top of them.
    add(*(bonusColumn_ = view->add<Container>()), BONUS_COLUMN);
    add(*(priceColumn_ = view->add<Container>()), PRICE_COLUMN);
    // Sits inside the first offer's place. The offer buttons are added later and lie over it, so
    // it shows when both kinds of offer are switched off.
    add({"secure_icon", {FIRST_OFFER.x + 30, FIRST_OFFER.y + 20, 340, 84}});
    addFrame("yellow_border_corner", "yellow_border");
    addTab(STATE_COINS);
    addTab(STATE_CASH);
    addCloseButton(HardCurrencyViewEvent::CLOSE_BTN_CLICKED);
    // Comes after both tabs, since it shows one page and hides the other.
    setCurrentState(STATE_CASH);
}

void HardCurrencySkin::addTab(State state) {
    const auto& [currency, icon, x, pressed, offerWall, video] = TABS[state];
    const auto header = view->add<Container>();
    header->setName(currency + "Tab");
    // The header is 740 wide: a corner of 40, a middle of 660, and the corner again with a
    // negative width, drawn back from 740. The icon and label are centred on 370.
    header->setPosition(x, 170);
    add(*header, {currency + "_tab_background", {40, 0, 660, 110}});
    add(*header, {currency + "_tab_corner", {0, 0, 40, 110}});
    add(*header, {currency + "_tab_corner", {740, 0, -40, 110}});
    const auto line = header->add<Line>(Point{370, 60}, 0.5, 660, 16);
    for (const auto& picture : {icon, currency + "_label"}) line->add<Image>(textureAtlas[picture]);
    // Called once both pictures are in the line.
    line->arrange();
    on(header->events(), Tap::TYPE, [this, pressed = pressed] { view->dispatch(Event(pressed)); });

    Tab& tab = tabs_[state];
    tab.page = view->add<Container>();
    tab.buy = add<Button>(*tab.page, {"big_btn", BUY_BUTTON});
    add(*tab.buy, {"buy_" + currency + "_label", {BUY_BUTTON.width / 2, 65, 440, 80}, Pivot::CENTRE});
    // Reads the selection at the moment of the tap. It holds a reference to the tab, so the
    // elements of tabs_ must stay where they are.
    on(tab.buy->events(), Button::TRIGGERED, [this, &tab] {
        // None while there is nothing on sale, and the player is told so.
        view->dispatch(DataEvent(HardCurrencyViewEvent::BUY_BUTTON_CLICKED, tab.selected.saleItem));
    });
    tab.offerWall = tab.page->add(addButton({"free_" + currency + "_check", FIRST_OFFER}, offerWall));
    tab.video = tab.page->add(addButton({"free_" + currency + "_earn", SECOND_OFFER}, video));
    tab.rows = tab.page->add<Container>();
    tab.rows->setPosition(LIST_X, LIST_Y);
}

void HardCurrencySkin::setCurrentState(State state) {
    // Both tabs share this one background, so its texture is swapped.
    section_->setTexture(textureAtlas[TABS[state].currency + "_background"]);
    for (const Tab& tab : tabs_) tab.page->setVisible(&tab == &tabs_[state]);
}

void HardCurrencySkin::setFreeOffers(bool tapJoyEnabled, bool adColonyEnabled) {
    for (const Tab& tab : tabs_) {
        tab.offerWall->setVisible(tapJoyEnabled);
        tab.video->setVisible(adColonyEnabled);
        // With the offer wall hidden, the video button moves to the first place and leaves no gap.
        tab.video->setX((tapJoyEnabled ? SECOND_OFFER : FIRST_OFFER).x);
    }
}

void HardCurrencySkin::setSaleItems(std::string_view saleType,
                                    const std::vector<HardCurrencySaleItemVO>& items) {
    // The two columns also tell which layout the rows get: the price column's visibility is passed
    // to addRow() below.
    bonusColumn_->setVisible(saleType == HardCurrencyType::EXTRA);
    priceColumn_->setVisible(saleType == HardCurrencyType::DISCOUNT);
    for (const State state : {STATE_CASH, STATE_COINS}) {
        Tab& tab = tabs_[state];
        // Must be read before the old rows are removed. An emptied list counts as none, so the
        // list after it selects its top row.
        const bool isFirstList = tab.rows->size() == 0;
        const auto before = std::exchange(tab.selected, {});
        tab.rows->removeAll();
        for (const auto& item : items) {
            // Rows beyond the sixth of a currency are dropped; the caller's order decides which
            // those are.
            if (item.currency != TABS[state].currency || tab.rows->size() == ROW_PLACES) continue;
            const Row& row = addRow(tab, item, priceColumn_->visible());
            // On the first list the first row is selected, later the rows that match the earlier
            // selection. If several match, the last one stays selected.
            if (isFirstList ? tab.rows->size() == 1 : isStillThere(before, item)) select(tab, row, item);
        }
        // With rows but no selection the button waits for a tap on a row. With no rows it stays
        // enabled, and a tap sends a null item.
        tab.buy->setEnabled(tab.selected.saleItem || tab.rows->size() == 0);
    }
}

HardCurrencySkin::Row& HardCurrencySkin::addRow(Tab& tab, const HardCurrencySaleItemVO& item,
                                                bool isDiscount) {
    // Taken before the row is added, so the first row gets place 0 and y 0, and the sixth place 5
    // and y 515.
    const std::size_t place = tab.rows->size();
    Row& row = *tab.rows->add<Row>();
    row.setName(item.saleItem->label);
    row.setY(ROW_PITCH * static_cast<double>(place));
    // select() finds the picture again by this name.
    add(row, {"check", {10, 11, 80, 80}})->setName("radio");
    isDiscount ? fillDiscount(row, item) : fillExtra(row, item, place);
    add(row, {"arrow", {915, 25, 56, 52}});

    // All of the row takes the touch, but no badge that reaches over its neighbours.
    for (const auto& part : row.children()) part->setTouchable(false);
    // Invisible, and added after the loop so that it stays touchable: it alone gives the row its
    // touch area.
    row.add<Quad>(ROW_WIDTH, ROW_HEIGHT, 0)->setAlpha(0);
    // The item is copied, because the caller's list may be gone by the time of the tap.
    row.on(row.events(), Tap::TYPE, [this, &tab, &row, item] {
        view->dispatch(Event(HardCurrencyViewEvent::ITEM_SELECTED));
        select(tab, row, item);
    });
    return row;
}

void HardCurrencySkin::fillExtra(Row& row, const HardCurrencySaleItemVO& item, std::size_t place) {
    // The amount includes the bonus, so the base is worked back: 1500 with an extra of 0.5 reads
    // 1000 + 50% = 1500. Rounding hides the small errors of the division.
    addText(row, 95, 300, getStringFromValue(std::lround(item.amount / (1 + item.extra))));
    add(row, SIGNS);
    const auto bonus = row.add<Line>(Point{450, ROW_HEIGHT / 2}, 0.5, 168, -6);
    bonus
        ->add<DigitsDisplay>(digits(textureAtlas, "percent_"), 3, HAlign::Left, std::lround(item.extra * 100))
        ->setLetterSpacing(-7);
    bonus->add<Image>(textureAtlas["percent_percent"]);
    bonus->arrange();
    addIcon(row, item, 645);
    addText(row, 695, 905, getStringFromValue(item.amount));
    addText(row, 1135, ROW_WIDTH - 16, item.formattedPrice);
    // The first and the fourth row carry a patch. It is 156 high and starts at -27, so it stands
    // out of the 102-high row by 27 above and below.
    if (place == 0 || place == 3)
        add(row, {place == 0 ? "bestValue_patch" : "topChoice_patch", {975, -27, 156, 156}});
}

void HardCurrencySkin::fillDiscount(Row& row, const HardCurrencySaleItemVO& item) {
    addText(row, 95, 390, getStringFromValue(item.amount));
    addIcon(row, item, 450);
    // A pack with no regular counterpart shows just its new price. The stroke, from 600 to 840,
    // has the same middle as the old price's box, 720.
    if (!item.previousFormattedPrice.empty()) {
        addText(row, 570, 870, item.previousFormattedPrice, HAlign::Center);
        add(row, {"red_stroke", {600, 29, 240, 48}});
    }
    addText(row, 1016, ROW_WIDTH - 16, item.formattedPrice, HAlign::Center, 75);
}

void HardCurrencySkin::addIcon(Row& row, const HardCurrencySaleItemVO& item, double x) {
    // The pivot makes x the middle of the icon, so the two sizes line up in the column.
    add(row, item.currency == "cash" ? Part{"cash_icon", {x, ROW_HEIGHT / 2, 90, 81}, Pivot::CENTRE}
                                     : Part{"coin_icon", {x, ROW_HEIGHT / 2, 78, 78}, Pivot::CENTRE});
}

void HardCurrencySkin::addText(Row& row, double from, double to, const std::string& text, HAlign align,
                               double size) {
    // The text stays on one line and shrinks to fit between from and to, so a long price can't run
    // into the next column.
    const TextStyle style{.font = AssetEnum::FONT_GOTHAM,
                          .size = size,
                          .color = 0xFFFFFF,
                          .hAlign = align,
                          .wrap = false,
                          .shrink = true};
    row.add<TextField>(to - from, ROW_HEIGHT, text, style)->setX(from);
}

void HardCurrencySkin::select(Tab& tab, const Row& row, const HardCurrencySaleItemVO& item) {
    // The row must be in the tab's list already, or no row would be shown as checked.
    tab.selected = item;
    tab.buy->setEnabled(true);
    // Goes through the whole list, which unchecks the earlier row as well. The casts hold as long
    // as the list contains nothing but rows from addRow(), with their "radio" image.
    for (const auto& each : tab.rows->children())
        static_cast<Image*>(static_cast<Row&>(*each).find("radio"))
            ->setTexture(textureAtlas[each.get() == &row ? "check_checked" : "check"]);
}

} // namespace bingo
