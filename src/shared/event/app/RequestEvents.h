/*
 * Gives screens and services a shared set of event constants for player data, mail, purchases, the
 * wheel, adverts and analytics, so that neither side has to hold the other. The structs only group
 * compile-time constants and keep no state; SpindlexClaim is the exception, a payload filled at
 * run time. An EventType<Event> constant announces something bare, while a DataType<T> constant
 * fixes the type of what travels with it. Where an answer is bare, the listener has to read the
 * result from wherever the service stored it.
 */
#pragma once

#include "src/shared/app/Collections.h"
#include "src/shared/app/Players.h"
#include "src/shared/app/Sales.h"
#include "src/shared/event/app/AppEvents.h"

namespace bingo {

// What screens ask of services, and what services tell. None of it is gated.

/// Asks for one kind of the signed-in player's data.
struct UserGetDataEvent {
    using Type = DataType<UserPtr>;
    // The payload is the same for all of these, so only the constant chosen tells which kind of
    // data is wanted. No answers are declared beside them, unlike FbGetEvent and FriendDataEvent,
    // which name their own completion.
    static constexpr Type STATS{"app/mainUser/stats"}, DAILY_CONNECTION{"app/mainUser/connection"},
        INVENTORY{"app/mainUser/inventory"}, UPDATES{"app/mainUser/updates"},
        POWERUPS{"app/mainUser/powerups"}, SUMMARY{"app/mainUser/summary"},
        DAILY_REWARD{"app/mainUser/daily_reward"}, COLLECTION_ITEMS{"app/mainUser/collection/items"},
        COLLECTION_COMPLETIONS{"app/mainUser/collection/completion"},
        SPINDLEX_PROGRESSIONS{"app/mainUser/spindlex_progressions"},
        SPINDLEX_ROOM_PROGRESSION{"app/mainUser/spindlex_room_progression"},
        SPINDLEX_SPIN{"app/mainUser/spindlex_spin"};
};

/// Asks the social network for a player's names, or for the friends.
struct FbGetEvent {
    static constexpr DataType<UserPtr> USER_INFOS{"facebook/get/userInfos"};
    // These carry no player, unlike USER_INFOS. Their strings begin with "app/mainUser/" like
    // those of UserGetDataEvent, so a search by that prefix finds both groups.
    static constexpr EventType<Event> FRIENDS_INFOS{"app/mainUser/get_friends_infos"},
        FRIENDS_INFOS_COMPLETE{"app/mainUser/get_friends_infos_complete"};
};

struct FriendDataEvent {
    // RETRIEVE and COMPLETE differ only by the string's "_complete" ending. COMPLETE is bare, so
    // whoever waits for it must fetch the friends' data from where it is kept.
    static constexpr EventType<Event> RETRIEVE{"user/get/friends_datas"},
        COMPLETE{"user/get/friends_datas_complete"}, RENEW{"user/renew/friends_datas"};
};

/// Commands for the mailbox. A message is told by its id.
struct MessageEvent {
    static constexpr EventType<Event> GET{"message/get"};
    // These act on one message and so need its id; GET concerns the mailbox as a whole and carries
    // none.
    static constexpr DataType<std::string> CLAIM{"message/claim"}, DELETE{"message/delete"},
        GIVE_BACK{"mailbox/gift/giveBack"};
};

/// The player's balances or power-ups were written anew from a server's answer.
struct InventoryEvent {
    // Both are bare and say only that something changed. The new values must be in place before
    // either is sent, or listeners would read the old ones.
    static constexpr EventType<Event> UPDATED{"InventoryEvent_updated"},
        POWERUP_UPDATED{"InventoryEvent_PowerUp_updated"};
};

struct CollectionItemsEvent {
    // None of these names the item or suite concerned, so a listener has to look through the
    // collection again. The string of QUANTITY_UPDATED speaks of prices; refer to the constant,
    // not to its text.
    static constexpr EventType<Event> QUANTITY_UPDATED{"CollectionItemsEvent_updatePrices"},
        SUITE_COMPLETE{"CollectionItemsEvent_suiteComplete"},
        SUITE_CLAIMED{"CollectionItemsEvent_suiteClaimed"};
    /// Carries what the opened locks held.
    static constexpr DataType<std::vector<CollectionItemPtr>> CHEST_UNLOCK{
        "CollectionItemsEvent_chestUnlock"};
};

struct ZorvikBoardRequestEvent {
    // The failure carries no reason and no slot. A screen that must undo its chip has to remember
    // the slot it sent with REQUEST_DROP_CHIP.
    static constexpr EventType<Event> REQUEST_SPECIAL_EVENT{"ZorvikBoard.REQUEST_SPECIAL_EVENT"},
        REQUEST_DROP_CHIP_FAILED{"ZorvikBoard.REQUEST_DROP_CHIP_FAILED"};
    /// Carries the slot that the player chose.
    static constexpr DataType<std::string> REQUEST_DROP_CHIP{"ZorvikBoard.DROP_CHIP"};
    /// Carries the server's record of the drop.
    static constexpr DataType<Json> REQUEST_DROP_CHIP_SUCCESS{"ZorvikBoard.REQUEST_DROP_CHIP_SUCCES"};
};

/// Buys for real money. The answer carries the item; a feature knows its own by the sale's scope.
struct TransactionEvent {
    static constexpr EventType<Event> INITIALIZE{"TransactionEvent.INITIALIZE"},
        INITIALIZATION_COMPLETE{"TransactionEvent.INITIALIZATION_COMPLETE"};
    // A request can end in any of the four outcomes that follow it, and a wait for SUCCESS alone
    // isn't ended by the other three. As all share one payload type, the compiler won't notice if
    // one outcome is used in place of another.
    static constexpr DataType<SaleItemPtr> REQUEST_TRANSACTION{"TransactionEvent.REQUEST_TRANSACTION"},
        SUCCESS{"TransactionEvent.TRANSACTION_SUCCESS"}, FAILED{"TransactionEvent.TRANSACTION_FAILED"},
        CANCELED{"TransactionEvent.TRANSACTION_CANCELED"},
        UNAVAILABLE{"TransactionEvent.TRANSACTION_UNAVAILABLE"};
};

struct HeaderEvent {
    // The inventory and the settings button are switched separately, so a screen that hides both
    // has to send two events, and two more to bring them back.
    static constexpr EventType<Event> SHOW_INVENTORY{"showInventory"}, HIDE_INVENTORY{"hideInventory"},
        SHOW_SETTINGS_BUTTON{"showSettingsButton"}, HIDE_SETTINGS_BUTTON{"hideSettingsButton"};
};

/// What the player keeps of a visit to the wheel.
struct SpindlexClaim {
    // The order of the fields matters to brace initialization: SpindlexClaim{user, id, 50, true}
    // sets score to 50 and used2ndSpin to true, and leaves collectionItemId empty.
    UserPtr userVO;
    std::string rewardId;
    // The initializers here and on used2ndSpin keep a claim that is filled in step by step from
    // holding indeterminate values; the strings start empty by themselves.
    int score = 0;
    bool used2ndSpin = false;
    std::string collectionItemId;
};
struct SpindlexEvent {
    static constexpr EventType<Event> SPIN_VALUES_UPDATED{"SpindlexEvent.SPIN_VALUES_UPDATED"},
        PURCHASES{"SpindlexEvent.PURCHASES"}, PROGRESS_UPDATED{"SpindlexEvent.PROGRESS_UPDATED"};
    static constexpr DataType<SpindlexClaim> CLAIM_REWARD{"SpindlexEvent.CLAIM_REWARD"};
    // Carries the player, whereas PURCHASES above is bare; the two can't stand in for each other.
    static constexpr DataType<UserPtr> PURCHASES_ANOTHER_SPIN{"SpindlexEvent.PURCHASES_ANOTHER_SPIN"};
};

struct EndOfRoundOffersBuyEvent {
    static constexpr DataType<OfferPtr> REQUEST_BUY{"EndOfRoundOffersBuyEvent.REQUEST_BUY"};
    // Neither answer tells which offer it concerns, so whoever sends REQUEST_BUY must keep the
    // offer until one of them comes.
    static constexpr EventType<Event> REQUEST_BUY_CANCELED{"EndOfRoundOffersBuyEvent.REQUEST_BUY_CANCELED"},
        REQUEST_BUY_COMPLETE{"EndOfRoundOffersBuyEvent.REQUEST_BUY_COMPLETE"};
};

struct CardSelectorEvent {
    static constexpr EventType<Event> UNIT_FILL_UP{"CardSelectorEvent.UNIT_FILL_UP"},
        METER_FULL{"CardSelectorEvent.METER_FULL"};
};

/// The rewards portal, its badge, and the actions it counts.
struct SessionMEvent {
    static constexpr EventType<Event> INIT{"SessionMEvent.INIT"},
        OPEN_SESSION_M{"SessionMEvent.OPEN_SESSION_M"}, LOCK_NOTIFICATION{"SessionMEvent.LOCK_NOTIFICATION"},
        UNLOCK_NOTIFICATION{"SessionMEvent.UNLOCK_NOTIFICATION"},
        SHOW_NOTIFICATION{"SessionMEvent.SHOW_NOTIFICATION"},
        HIDE_NOTIFICATION{"SessionMEvent.HIDE_NOTIFICATION"};
    // A string_view doesn't own its characters. The constants in SessionMActions view string
    // literals, which last as long as the program; a view of a temporary string would dangle if
    // the event outlived it.
    static constexpr DataType<std::string_view> LOG_ACTION{"SessionMEvent.LOG_ACTION"};
};
struct SessionMActions {
    static constexpr std::string_view FB_LOGIN = "fbLogin", BINGO_CLUB_GIFT = "bingoClubGift",
                                      PLAY_BINGO_ROUND = "playBingoRound", BINGO = "bingo",
                                      BINGO_QEMPARO = "bingoQemparo", POWER_UP = "powerUp", CHAT = "chat",
                                      LEVEL_UP = "levelUp", TRADE_COLLECTION = "tradeCollection",
                                      START_BINGO_ROUND = "startBingoRound",
                                      DAILY_ZORVIK_GRAND_PRIZE = "dailyZorvikGrandPrize";
};

struct LocalNotificationEvent {
    // These strings have no struct name in front, so nothing in their spelling keeps them apart
    // from a like-named event elsewhere. NOTIFY_FREE_CHIP carries no delay, unlike
    // NOTIFY_ENERGY_REFILL, where 90 minutes would be 5400000.
    static constexpr EventType<Event> ALLOW_LOCAL_NOTIFICATION{"ALLOW_LOCAL_NOTIFICATION"},
        BLOCK_LOCAL_NOTIFICATION{"BLOCK_LOCAL_NOTIFICATION"}, NOTIFY_FREE_CHIP{"NOTIFY_FREE_CHIP"},
        CANCEL_NOTIFY_ENERGY_REFILL{"CANCEL_NOTIFY_ENERGY_REFILL"};
    /// Carries the milliseconds until the tickets are full.
    static constexpr DataType<double> NOTIFY_ENERGY_REFILL{"NOTIFY_ENERGY_REFILL"};
};

struct PushNotificationEvent {
    // SET_USER_ID carries no id; its handler has to get the player from elsewhere, so the player
    // must be known by then.
    static constexpr EventType<Event> EVALUATE_PUSH_NOTIFICATION_STATUS{
        "PushNotificationEvent.EVALUATE_PUSH_NOTIFICATION_STATUS"},
        INIT_URBAN_AIRSHIP{"PushNotificationEvent.INIT_URBAN_AIRSHIP"},
        SET_USER_ID{"PushNotificationEvent.SET_USER_ID"};
};

struct RateMeEvent {
    static constexpr EventType<Event> INIT{"RateMeEvent.INIT"}, RATE_ME_SHOWN{"RateMeEvent.RATE_ME_SHOWN"};
    /// Carries the player's new level.
    static constexpr DataType<int> SHOW_RATE_ME_PROMPT{"RateMeEvent.SHOW_RATE_ME_PROMPT"};
};

struct TapJoyBingoEvent {
    // Coins and cash have an event each because no payload tells the currency. The third-party id
    // isn't carried either.
    static constexpr EventType<Event> INIT{"TapJoyBingoEvent.INIT"},
        SET_TAPJOY_THIRD_PARTY_ID{"TapJoyBingoEvent.SET_TAPJOY_THIRD_PARTY_ID"},
        SHOW_TAPJOY_COINS_OFFERS{"TapJoyBingoEvent.SHOW_TAPJOY_COINS_OFFERS"},
        SHOW_TAPJOY_CASH_OFFERS{"TapJoyBingoEvent.SHOW_TAPJOY_CASH_OFFERS"};
};

struct AdColonyBingoEvent {
    // Has the same shape as TapJoyBingoEvent, but its own constants and strings, so a request
    // reaches one advert provider and not the other.
    static constexpr EventType<Event> INIT{"AdColonyBingoEvent.INIT"},
        SET_AD_COLONY_THIRD_PARTY_ID{"AdColonyBingoEvent.SET_AD_COLONY_THIRD_PARTY_ID"},
        SHOW_AD_COLONY_COINS_OFFERS{"AdColonyBingoEvent.SHOW_AD_COLONY_COINS_OFFERS"},
        SHOW_AD_COLONY_CASH_OFFERS{"AdColonyBingoEvent.SHOW_AD_COLONY_CASH_OFFERS"};
};

struct MobileUtilsEvent {
    static constexpr EventType<Event> OPEN_FB_FAN_PAGE{"MobileUtilsEvent.OPEN_FB_FAN_PAGE"};
};

/// Things that analytics counts or times. Some come with properties.
struct MixPanelEvent {
    using Type = EventType<Event>;
    // Of the clocks started here, only the REST startup one has a stop event of its own.
    static constexpr Type CONNECT{"mixpanel/connect"}, LOGIN{"mixpanel/login"},
        RECORD_STARTUP_START_TIME_STAMP{"mixpanel/record/global/start"},
        RECORD_ROOM_ENTER_START_TIME_STAMP{"mixpanel/record/room/start"},
        RECORD_REST_STARTUP_START_TIME_STAMP{"mixpanel/record/rest/startup/start"},
        STOP_RECORD_REST_STARTUP_START_TIME_STAMP{"mixpanel/record/rest/startup/stop"},
        TRACK_WELCOME_POPUP_SHOWN{"mixpanel/track/welcome_popup_shown"},
        TRACK_WELCOME_POPUP_CLICKED{"mixpanel/track/welcome_popup_clicked"},
        TRACK_STARTUP_APP{"mixpanel/track/startup_app"}, TRACK_ENTER_APP{"mixpanel/track/enter_app"},
        TRACK_ENTER_ROOM{"mixpanel/track/enter_room"};
    // These bring their properties as Json, which has no fixed fields: a misspelt or absent
    // property passes the compiler, so sender and tracker must agree on the keys.
    static constexpr DataType<Json> TRACK_BUY_CARDS{"mixpanel/track/buy_cards"},
        TRACK_ROUND_END{"mixpanel/track/round_end"}, TRACK_TUTORIAL_END{"mixpanel/track/tutorial_end"},
        TRACK_COLLECT_FRIEND_BAR{"mixpanel/track/collect_friend_bar"},
        TRACK_COLLECT_MAIL_BOX{"mixpanel/track/collect_mail_box"},
        TRACK_CUSTOM_ADS{"mixpanel/track/custom_ads"}, TRACK_BACK_TO_LOBBY{"mixpanel/track/back_to_lobby"},
        TRACK_CLICK_ENTER_ROOM{"mixpanel/track/click_enter_room"};
};

} // namespace bingo
