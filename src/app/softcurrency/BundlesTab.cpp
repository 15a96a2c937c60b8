#include "src/app/softcurrency/BundlesTab.h"

#include "platform/controls/Button.h"

namespace bingo {

using namespace platform;

StorePage::StorePage(TextureAtlas atlas, std::string_view panel) : atlas(std::move(atlas)) {
    put(*this, panel, {18, 256, 1804, 886});
}

std::shared_ptr<Image> StorePage::put(Container& to, std::string_view picture, const Rect& place) {
    const auto image = to.add<Image>(atlas[picture]);
    image->setPlace(place);
    return image;
}

std::shared_ptr<Image> StorePage::centre(Container& to, std::string_view picture, const Point& at) {
    const auto image = to.add<Image>(atlas[picture]);
    image->alignPivot(0.5, 0.5);
    image->setPosition(at.x, at.y);
    return image;
}

std::shared_ptr<DigitsDisplay> StorePage::addNumber(Container& to, const std::string& prefix, int value) {
    const auto number = to.add<DigitsDisplay>(digits(atlas, prefix), 10, HAlign::Left, value);
    number->setLetterSpacing(-number->height() / 8);
    return number;
}

std::shared_ptr<Container> StorePage::addBuyButton(Container& to, std::string_view picture,
                                                   const StoreRowVO& row) {
    const auto button = to.add<Button>(atlas[picture]);
    button->setName(row.id);
    on(button->events(), Button::TRIGGERED,
       [this, row] { bubble(DataEvent(SoftCurrencyViewEvent::BUY, row)); });
    return button;
}

const BundlesTab::Kind BundlesTab::TicketTab = {"tab1_popUp",       "more_ticket_label", "ticket_icon",
                                                "nbr_brown_",       "icon_ticket_",      "container_orange",
                                                "nbr_grey_tickets", "cash_icon"},
                       BundlesTab::KeyTab = {"tab2_popUp", "master_key_label", "key_icon",      "nbr_white_",
                                             "icon_key_",  "container_red",    "nbr_grey_keys", "coin_icon"};

BundlesTab::BundlesTab(const TextureAtlas& atlas, const Kind& kind, std::span<const StoreRowVO> rows)
    : StorePage(atlas, kind.panel), kind_(kind) {
    centre(*this, kind.heading, {920, 338});
    for (std::size_t i = 0; i < std::min<std::size_t>(rows.size(), 4); ++i) addCard(i, rows[i]);

    balanceLine_ = add<Line>(Point{1770, 338}, 1, 340, 2);
    balanceLine_->setName("balance");
    put(*balanceLine_, kind.icon, {0, 0, 96, 96});
    balanceLine_->add<Image>(atlas[kind.balanceDigits + "x"]);
    balance_ = addNumber(*balanceLine_, kind.balanceDigits, 0);
}

void BundlesTab::setBalance(int balance) {
    balance_->setValue(balance);
    balanceLine_->arrange();
}

void BundlesTab::addCard(std::size_t place, const StoreRowVO& row) {
    const auto card = add<Container>();
    card->setPosition(66 + 436 * static_cast<double>(place), 414);
    put(*card, kind_.card + "_background", {48, 0, 304, 690});
    put(*card, kind_.card + "_border", {0, 0, 48, 690});
    put(*card, kind_.card + "_border", {400, 0, -48, 690});
    centre(*card, kind_.pictures + std::to_string(place + 1), {200, 320});

    const auto amount = card->add<Line>(Point{200, 88}, 0.5, 344);
    addNumber(*amount, "nbr_grey_", row.amount);
    amount->add<Image>(atlas[kind_.word]);
    amount->arrange();

    const auto button = addBuyButton(*card, "buy_btn", row);
    button->setPosition(32, 520);
    const auto price = button->add<Line>(Point{168, 60}, 0.5, 280);
    put(*price, kind_.currency, {0, 0, 80, 80});
    addNumber(*price, "green_nbr_", row.price);
    price->arrange();

    if (row.special <= 0) return;
    const auto tag = card->add<Container>();
    centre(*tag, "tag", {});
    const auto bonus = tag->add<Line>(Point{0, -18}, 0.5, 108, -6);
    addNumber(*bonus, "tag_nbr_", row.special);
    bonus->arrange();
    tag->setPosition(326, 440);
    tag->setRotation(-25);
    tag->setTouchable(false);
}

} // namespace bingo
