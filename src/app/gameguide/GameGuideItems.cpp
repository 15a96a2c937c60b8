/*
 * Holds the texts of the guide as constants and puts together the list for one kind of device. An
 * item names its pictures and, if it has a button, points to the view event that the button sends;
 * the skin that draws the cards needs no knowledge of a single topic. The order of the list is the
 * order on the screen, and two flags decide which items are in it and where some of them stand.
 */
#include "src/app/gameguide/GameGuideItems.h"

namespace bingo {

namespace {

constexpr GameGuideItem TapItem{
    "image_daub", "title_tap",
    "When a ball is called, look for its number on your cards and tap it to daub it. "
    "Every daub earns experience."};
// In place of a picture's name this has the PATTERNS mark, for which the skin builds a pattern
// viewer.
constexpr GameGuideItem PatternIndicatorItem{
    GameGuideItem::PATTERNS, "title_pattern",
    "The little grid beside your cards shows the shapes that win in this "
    "room. Keep an eye on it: in some rooms only a special pattern counts."};
constexpr GameGuideItem BingoItem{
    "card", "title_bingo",
    "Daubed a winning pattern? Tap the card's BINGO button before the round's bingos "
    "are gone. A false call puts that card out of the round!"};
constexpr GameGuideItem SpindlexItem{
    "spindlex", "title_spindlex",
    "Swipe down to spin the wheel and see your score and its prize. Collect it, or "
    "risk your second spin to get closer to 100. You have two spins a play."};
constexpr GameGuideItem SpindlexMeterItem{
    "spindlexMeter", "title_spindlex_meter",
    "Each bingo lights one letter of the room's meter. Light all eight before "
    "the timer runs out, and you have earned a turn at the wheel."};
// Listed on phones only.
constexpr GameGuideItem NavigateCardsItem{
    "arrow", "title_navigate",
    "With more than two cards, tap the arrow to switch between the top and the bottom ones. It glows when a "
    "number is called on a card that is out of view."};
constexpr GameGuideItem PowerUpMeterItem{
    "power_up_meter", "title_meter",
    "Every valid daub charges the meter. When it is full, tap it to use the "
    "power-up shown: free if you own one, or else for the price on the bar."};
// The last two values give the card a button: the address of the event it sends, and its label's
// picture. The button's own picture stays the default "btn". Items that end with their text have a
// null event, and so no button.
constexpr GameGuideItem PowerUpsItem{
    "power_ups", "title_powerup",
    "Get ahead and win more with free daubs, extra coins and locks on your cards, "
    "double rewards and even an instant bingo.",
    &GameGuideViewEvent::ADD_POWERUPS, "add_now_label"};
constexpr GameGuideItem SpecialSquareItem{
    "daubs", "title_squares",
    "Mystery locks, keys, coins and more lie on your cards. Daub their square "
    "to collect them. Some power-ups put more of them there."};
constexpr GameGuideItem CashItem{
    "money", "title_cash",
    "Cash buys the best things in the game: more tickets, rare collection items and the elite power-ups.",
    &GameGuideViewEvent::ADD_CASH, "add_cash_label"};
constexpr GameGuideItem CoinsItem{
    "coins", "title_coins",
    "You win coins with every bingo. Spend them on keys, collection items and standard power-ups.",
    &GameGuideViewEvent::ADD_COINS, "add_coins_label"};
// A line break in a text is kept as it is; the card grows with the height of its text.
constexpr GameGuideItem TicketItem{
    "tickets", "title_tickets",
    "Tickets buy your bingo cards.\nWin them with bingos and in mystery locks, buy "
    "more, or wait: they are refilled when the timer reaches zero.",
    &GameGuideViewEvent::ADD_TICKETS, "add_tickets_label"};
constexpr GameGuideItem KeysItem{
    "lock_keys", "title_keys",
    "After a round, keys open the mystery locks you won.\nInside are tickets, coins, "
    "power-ups or collection items.",
    &GameGuideViewEvent::ADD_KEYS, "add_keys_label"};
constexpr GameGuideItem CollectionsItem{
    "collection", "title_collections",
    "Find each room's items in mystery locks and on the wheel, or buy them.\nWith all five of a "
    "row, trade them in for a prize.",
    &GameGuideViewEvent::ADD_COLLECTIONS, "add_now_label"};
constexpr GameGuideItem GiftingItem{
    "gifting", "title_gifting",
    "Send a friend a gift from the friend bar, and you get one too. You can send each "
    "friend one a day, so more friends mean more gifts."};
constexpr GameGuideItem SessionMItem{
    "session_m", "title_sessionM",
    "Check in at the rewards portal every day and earn achievements as you play. "
    "Both bring points that you can trade for prizes."};
// The one item that replaces the default button picture.
constexpr GameGuideItem FanPageItem{
    "glove",
    "title_fan",
    "Visit our page for giveaways, tips and news. Meet other players there, and tell us what you think!",
    &GameGuideViewEvent::LIKE_US,
    "like_us_label",
    "blueBtn"};

} // namespace

// The pointers lead to constants that last as long as the program, so a caller may keep them and
// must not delete them.
std::vector<const GameGuideItem*> gameGuideItems(bool isPhone, bool sessionMEnabled) {
    std::vector items{&TapItem, &PatternIndicatorItem, &BingoItem};
    // Takes its arguments by reference, so that the addresses stored are those of the constants
    // and not of copies that end with the call. The fold appends them from left to right.
    const auto add = [&](auto&... more) { (items.push_back(&more), ...); };
    // A phone gets four items here and other devices three, with the power-up meter last on a
    // phone but first elsewhere.
    if (isPhone)
        add(SpindlexItem, SpindlexMeterItem, NavigateCardsItem, PowerUpMeterItem);
    else
        add(PowerUpMeterItem, SpindlexItem, SpindlexMeterItem);
    add(PowerUpsItem, SpecialSquareItem, CashItem, CoinsItem, TicketItem, KeysItem, CollectionsItem,
        GiftingItem);
    // With this item the list has 17 entries on a phone and 16 elsewhere; without it, 16 and 15.
    if (sessionMEnabled) add(SessionMItem);
    add(FanPageItem);
    return items;
}

} // namespace bingo
