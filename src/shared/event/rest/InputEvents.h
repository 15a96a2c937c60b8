/*
 * Turns the REST servers' answers into typed events: each alias joins a type text, a gate and a
 * payload, which is a record, a list, raw Json or nothing. They share the base InputRestEvent and
 * so carry askedAt, the time of the request rather than of the arrival. Because answers can
 * overtake each other, a receiver that keeps figures can hold a NewestAnswer, pass an answer to
 * takes() before using it, and call outdate() when the figures change by other means. Catalogue
 * answers such as levels and rewards pass only in INIT_TAG, while the inventory may arrive in any
 * state.
 */
#pragma once

#include "src/shared/app/Settings.h"
#include "src/shared/framework/StateEvent.h"
#include "src/shared/service/rest/sd/MessageRecords.h"
#include "src/shared/service/rest/sd/PlayerRecords.h"
#include "src/shared/service/rest/sd/ServiceRecords.h"

namespace bingo {

/// A server's answer to the request of nearly the same name.
class InputRestEvent : public StateEvent {
public:
    using StateEvent::StateEvent;
    /// By the clock of `Loop`. The answer tells how things stood then.
    double askedAt = 0;
};

/// Keeps figures from being replaced by those that were asked for earlier.
class NewestAnswer {
public:
    // Judges by when the question was asked, not by when the answer came. Say A is asked at 10 and
    // B at 11, and B arrives first: B is taken and the mark moves to 11, then A is refused, as 10
    // < 11, and the newer figures stay. If A arrives first, both are taken. A true result has
    // already moved the mark, so call this only for an answer that will be used. Keep one object
    // for each set of figures, or an answer about something else could shut out a good one.
    bool takes(const InputRestEvent& answer) {
        // The comparison is strict, so an answer asked for at exactly the marked time is taken.
        // This matters after outdate(): a request sent right after the change may have the same
        // clock reading, say 12.5 against 12.5, and its answer must not be lost. Of two answers
        // with equal times, both are taken and the later arrival wins. One whose askedAt was left
        // at 0 is refused as soon as the mark is above 0.
        if (answer.askedAt < since_) return false;
        // The mark can only rise or stay here, since a smaller time has already returned. A
        // refused answer doesn't touch it and so has no influence on those that follow.
        since_ = answer.askedAt;
        // The caller may now store the figures. After false it should drop the whole answer, for
        // mixing its values with newer ones would give a state that never existed.
        return true;
    }
    /// Something has changed that answers on their way don't tell of.
    void outdate() { since_ = platform::Loop::current().now(); }

private:
    // The time of the newest request whose answer was taken, or of the last outdate() if that came
    // later. At 0 the first answer passes, even one whose askedAt was never set. Both times must
    // come from the clock of Loop, or comparing them means nothing. For example, an inventory is
    // asked for at 20, coins are spent, and outdate() sets 21: the answer on its way is refused,
    // and only a request made at 21 or later can refresh the figures.
    double since_ = 0;
};

/// An answer event in one line. A record is read by `answer->coins`, a list or a raw reply by `answer.data`.
template <Text type, StateTag gate, class Data = void> using RestAnswer =
    EventOf<InputRestEvent, type, gate, Data>;

// What is the same for everybody.
/// "utc_now"
using ServerTimeResponseEvent = RestAnswer<"events/input/server_time_response_event", EVERYWHERE_GATE, Json>;
using SettingsResponseEvent =
    RestAnswer<"events/input/settings_response_event", EVERYWHERE_GATE, std::vector<SettingSD>>;
using SettingResponseEvent = RestAnswer<"events/input/setting_response_event", EVERYWHERE_GATE, SettingSD>;
/// "patterns"
using PatternsResponseEvent = RestAnswer<"events/input/patterns_response_event", in(INIT_TAG), Json>;
using RewardsResponseEvent =
    RestAnswer<"events/input/rewards_response_event", in(INIT_TAG), std::vector<RewardVO>>;
/// "rooms"
using RoomsResponseEvent = RestAnswer<"events/input/rooms_response_event", in(INIT_TAG), Json>;
using BotsResponseEvent =
    RestAnswer<"events/input/bots_response_event", in(INIT_TAG), std::vector<BotInfoSD>>;
using LevelsResponseEvent =
    RestAnswer<"events/input/levels_response_event", in(INIT_TAG), std::vector<LevelVO>>;
using PowerupsResponseEvent =
    RestAnswer<"events/input/powerups_response_event", in(INIT_TAG), std::vector<PowerupVO>>;
using GoodBundlesResponseEvent =
    RestAnswer<"events/input/good_bundles_response_event", in(INIT_TAG), std::vector<GoodBundleVO>>;
/// "collection_items"
using CollectionResponseEvent = RestAnswer<"events/input/collection_response_event", in(INIT_TAG), Json>;
using EndOfRoundOffersResponseEvent =
    RestAnswer<"events/input/end_of_round_offers_response_event", EVERYWHERE_GATE, std::vector<GoodBundleVO>>;
using ZorvikBoardSpecialEventsResponseEvent = RestAnswer<"events/input/zorvik_board_special_events_response",
                                                         EVERYWHERE_GATE, ZorvikBoardSpecialEventSD>;
using AdsResponseEvent = RestAnswer<"events/input/ads_response_event", EVERYWHERE_GATE, std::vector<AdSD>>;
using AppInfoResponseEvent = RestAnswer<"events/input/app_info_response_event", EVERYWHERE_GATE, AppInfosSD>;
using UsersResponseEvent =
    RestAnswer<"events/input/users_response_event", in(LOBBY_TAG), std::vector<UserInventorySD>>;
using BotInfoResponseEvent =
    RestAnswer<"events/input/bot_info_response_event", in(GAME_TAG) | during(PLAY_TAG), BotInfoSD>;

// The player's data.
using UserInventoryResponseEvent =
    RestAnswer<"events/input/user_inventory_response_event", EVERYWHERE_GATE, UserInventorySD>;
using UserUpdateResponseEvent =
    RestAnswer<"events/input/user_update_response_event", EVERYWHERE_GATE, UserUpdateSD>;
using UserDailyRewardResponseEvent =
    RestAnswer<"events/input/user_daily_reward_response_event", EVERYWHERE_GATE>;
using UserSummaryResponseEvent =
    RestAnswer<"events/input/user_summary_response_event", EVERYWHERE_GATE, UserSummarySD>;
using UserPowerupsResponseEvent =
    RestAnswer<"events/input/user_powerups_response_event", EVERYWHERE_GATE, std::vector<UserPowerupVO>>;
using UserAppFriendResponseEvent =
    RestAnswer<"events/input/app_friend_response_event", EVERYWHERE_GATE, std::vector<UserAppFriendSD>>;
using UserStatsResponseEvent =
    RestAnswer<"events/input/user_stats_response_event", EVERYWHERE_GATE, UserStatSD>;
using UserDailyConnectionResponseEvent =
    RestAnswer<"events/input/user_connection_response_event", EVERYWHERE_GATE, UserDailyConnectionSD>;
using UserTutorialCompletionResponseEvent =
    RestAnswer<"events/input/user_tutorial_completion_response_event", in(LOBBY_TAG)>;
using UserIdResponseEvent = RestAnswer<"events/input/user_id_response_event", in(INIT_TAG), UserIdSD>;
using QentUserLoginResponseEvent = RestAnswer<"events/input/qent_user_login_response_event", in(INIT_TAG)>;
using UserResultResponseEvent =
    RestAnswer<"events/input/user_result_response_event", EVERYWHERE_GATE, UserResultSD>;

// Purchases and prizes.
using UserZorvikBoardDropChipResponseEvent =
    RestAnswer<"events/input/user_zorvik_board_drop_chip_response", EVERYWHERE_GATE, UserZorvikBoardSD>;
using UserChestOpeningResponseEvent =
    RestAnswer<"events/input/user_chest_opening_response_event", EVERYWHERE_GATE, UserChestOpeningSD>;
using UserStoreBundlePurchaseResponseEvent =
    RestAnswer<"events/input/user_store_bundle_purchase_response_event", EVERYWHERE_GATE,
               UserStoreBundlePurchaseSD>;
using UserCollectionBundlePurchaseResponseEvent =
    RestAnswer<"events/input/user_collections_bundle_purchase_response_event", EVERYWHERE_GATE,
               UserStoreBundlePurchaseSD>;
using UserCardPurchaseResponseEvent =
    RestAnswer<"events/input/user_card_purchase_response_event", EVERYWHERE_GATE, Json>;
/// "collection_items": counts by id
using UserCollectionItemsResultEvent =
    RestAnswer<"events/input/user_collection_items_response_event", EVERYWHERE_GATE, Json>;
/// "collection_completions"
using UserCollectionCompletionsResultEvent =
    RestAnswer<"events/input/user_collection_completions_response_event", EVERYWHERE_GATE, Json>;
/// "room_id", "completions" by suite, "collection_items": the counts used up, by id
using UserCollectionRewardClaimResponseEvent =
    RestAnswer<"events/input/user_collection_reward_claim_response_event", EVERYWHERE_GATE, Json>;

// The prize wheel.
using UserSpindlexProgressionsResponseEvent =
    RestAnswer<"events/input/user_spindlex_progressions_response_event", EVERYWHERE_GATE,
               std::vector<SpindlexRoomProgressionVO>>;
using UserSpindlexRoomProgressionResponseEvent =
    RestAnswer<"events/input/user_spindlex_room_progression_response_event", EVERYWHERE_GATE,
               SpindlexRoomProgressionVO>;
using UserSpindlexSpinResponseEvent = RestAnswer<"events/input/user_spindlex_spin_response_event",
                                                 in(GAME_TAG, SPINDLEX_TAG), UserSpindlexSpinSD>;
using UserSpindlexPurchasesResponseEvent =
    RestAnswer<"events/input/user_spindlex_purchases_response_event", EVERYWHERE_GATE>;
using UserSpindlexPurchasesAnotherSpinResponseEvent =
    RestAnswer<"events/input/user_spindlex_purchases_another_spin_response_event", in(GAME_TAG, SPINDLEX_TAG),
               UserSpindlexSpinSD>;
using SpindlexClaimRewardResponseEvent = RestAnswer<"events/input/spindlex_claim_reward_response_event",
                                                    in(GAME_TAG, SPINDLEX_TAG), UserSpindlexRewardSD>;

// Messages.
using UserSendOutgoingMessageResponseEvent =
    RestAnswer<"events/input/user_send_outgoing_message_response_event", EVERYWHERE_GATE,
               UserOutgoingMessageSD>;
using UserGetOutgoingMessagesForFriendResponseEvent =
    RestAnswer<"events/input/user_get_outgoing_messages_for_friend_response_event", EVERYWHERE_GATE,
               UserOutgoingMessagesForFriendSD>;
using UserIncomingMessagesResponseEvent = RestAnswer<"UserIncomingMessagesResponseEvent.TYPE",
                                                     EVERYWHERE_GATE, std::vector<UserIncomingMessagesSD>>;
using UserIncomingMessageClaimsResponseEvent =
    RestAnswer<"UserIncomingMessageClaimsResponseEvent.TYPE", EVERYWHERE_GATE, UserIncomingMessageClaimstSD>;

// The multiplayer service.
using MultiConfigResponseEvent =
    RestAnswer<"events/input/multi_config_response_event", EVERYWHERE_GATE, std::vector<MultiConfigSD>>;
using MultiRoomInfosResponseEvent =
    RestAnswer<"events/input/multi_room_infos_response_event", EVERYWHERE_GATE, MultiRoomInfosSD>;
using MultiInfoResponseEvent =
    RestAnswer<"events/input/multi_info_response_event", EVERYWHERE_GATE, MultiInfoSD>;

} // namespace bingo
