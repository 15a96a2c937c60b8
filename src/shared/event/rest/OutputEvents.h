#pragma once

#include "platform/data/Record.h"
#include "platform/net/Http.h"
#include "src/shared/framework/StateEvent.h"

namespace bingo {

/// A request to a server. It goes to the REST service, and to no listener.
class OutputRestEvent : public StateEvent {
public:
    explicit OutputRestEvent(const EventKind& kind, platform::HttpFields fields = {})
        : StateEvent(kind), fields(std::move(fields)) {}
    const platform::HttpFields fields;
};

/// A value as it stands in a request: a flag as "true", an enumeration as its id, none as an empty text.
template <class T> std::string requestText(const T& value) {
    platform::Json json;
    using platform::writeJson;
    writeJson(json, value);
    return json.text();
}

/// A request event in one line: its type, where it may pass, and its fields as the server names them. Those
/// that stand in the route's path fill it, the others are the request's form.
///
///     using JoinEvent = RestRequest<"events/output/join_event", EVERYWHERE_GATE, "userId", "room_id">;
///     dispatch(JoinEvent(user->userID(), room->id));
template <Text text, StateTag gate, Text... names> class RestRequest final : public OutputRestEvent {
public:
    static constexpr EventType<RestRequest> TYPE{text, gate};
    template <class... Values>
    requires(sizeof...(Values) == sizeof...(names)) explicit RestRequest(const Values&... values)
        : OutputRestEvent(TYPE, {{std::string(std::string_view(names)), requestText(values)}...}) {}
};

// All that can be asked of the servers. The game doesn't need every one.

// What is the same for everybody.
using ServerTimeEvent = RestRequest<"events/output/server_time_event", EVERYWHERE_GATE>;
using SettingsEvent = RestRequest<"events/output/settings_event", EVERYWHERE_GATE, "storeId">;
/// Takes a SettingEnum first.
using SettingEvent = RestRequest<"events/output/setting_event", EVERYWHERE_GATE, "value", "storeId">;
using PatternsEvent = RestRequest<"events/output/patterns_event", in(INIT_TAG)>;
using RewardsEvent = RestRequest<"events/output/rewards_event", in(INIT_TAG)>;
using RoomsEvent = RestRequest<"events/output/rooms_event", in(INIT_TAG), "storeId">;
using BotsEvent = RestRequest<"events/output/bots_event", in(INIT_TAG)>;
using LevelsEvent = RestRequest<"events/output/levels_event", in(INIT_TAG)>;
using PowerupsEvent = RestRequest<"events/output/powerups_event", in(INIT_TAG)>;
using GoodBundlesEvent = RestRequest<"events/output/good_bundles_event", in(INIT_TAG)>;
using CollectionEvent = RestRequest<"events/output/collection_event", in(INIT_TAG)>;
using EndOfRoundOffersEvent =
    RestRequest<"events/output/end_of_round_offers_event", EVERYWHERE_GATE, "storeId">;
using ZorvikBoardSpecialEventsEvent =
    RestRequest<"events/output/zorvik_board_special_events", EVERYWHERE_GATE, "eventId">;
using AdsEvent = RestRequest<"events/output/ads_event", EVERYWHERE_GATE, "applicationId">;
using AppInfoEvent = RestRequest<"events/output/app_info_event", EVERYWHERE_GATE>;
using UsersEvent = RestRequest<"events/output/users_event", in(LOBBY_TAG)>;
using BotInfoEvent = RestRequest<"events/output/bot_info_event", in(GAME_TAG) | during(PLAY_TAG), "botId">;

// The player's data.
using UserInventoryEvent = RestRequest<"events/output/user_inventory_event", EVERYWHERE_GATE, "userId">;
using UserUpdateEvent = RestRequest<"events/output/user_update_event", EVERYWHERE_GATE, "userId">;
using UserDailyRewardEvent = RestRequest<"events/output/user_daily_reward_event", EVERYWHERE_GATE, "userId">;
using UserSummaryEvent = RestRequest<"events/output/user_summary_event", EVERYWHERE_GATE, "userId">;
using UserPowerupsEvent = RestRequest<"events/output/user_powerups_event", EVERYWHERE_GATE, "userId">;
/// Takes a SortAppFriendEnum last.
using UserAppFriendEvent =
    RestRequest<"events/output/user_app_friend_event", EVERYWHERE_GATE, "userId", "sort">;
using UserStatsEvent = RestRequest<"events/output/user_stats_event", EVERYWHERE_GATE, "userId">;
using UserDailyConnectionEvent =
    RestRequest<"events/output/user_connection_event", EVERYWHERE_GATE, "userId">;
using UserTutorialCompletionEvent =
    RestRequest<"events/output/user_tutorial_completion_event", in(LOBBY_TAG), "userId">;
using UserIdEvent = RestRequest<"events/output/user_id_event", in(INIT_TAG), "facebookId">;
using QentUpdateUserToken =
    RestRequest<"events/output/qent_update_user_token_event", in(INIT_TAG), "userId", "oauth_token">;
/// Takes the address that the game server has given.
using UserResultEvent = RestRequest<"events/output/user_result_event", EVERYWHERE_GATE, "url">;

// Purchases and prizes.
using UserZorvikBoardDropChipEvent = RestRequest<"events/output/user_zorvik_board_drop_chip", EVERYWHERE_GATE,
                                                 "userId", "position", "tier", "event_id">;
/// Takes the round result's datetime and a ChestOpeningTypeEnum.
using UserChestOpeningEvent = RestRequest<"events/output/user_chest_opening_event", EVERYWHERE_GATE, "userId",
                                          "game_result_datetime", "source">;
/// Takes a StoreBundleSourceEnum last.
using UserStoreBundlePurchaseEvent = RestRequest<"events/output/user_store_bundle_purchase_event",
                                                 EVERYWHERE_GATE, "userId", "goods_bundle_id", "source">;
using UserCollectionBundlePurchaseEvent = RestRequest<"events/output/user_collection_bundle_purchase_event",
                                                      EVERYWHERE_GATE, "userId", "goods_bundle_id", "source">;
using UserCardPurchaseEvent = RestRequest<"events/output/user_card_purchase_event", EVERYWHERE_GATE>;
using UserCollectionItemsEvent =
    RestRequest<"events/output/user_collection_items_event", EVERYWHERE_GATE, "userId">;
using UserCollectionCompletionsEvent =
    RestRequest<"events/output/user_collection_completions_event", EVERYWHERE_GATE, "userId">;
/// The suite may be empty.
using UserCollectionRewardClaimEvent = RestRequest<"events/output/user_collection_reward_claim_event",
                                                   EVERYWHERE_GATE, "userId", "room_id", "suite">;

// The prize wheel.
using UserSpindlexProgressionsEvent =
    RestRequest<"events/output/user_spindlex_progressions", EVERYWHERE_GATE, "userId">;
using UserSpindlexRoomProgressionEvent =
    RestRequest<"events/output/user_spindlex_room_progression", EVERYWHERE_GATE, "userId", "roomId">;
using UserSpindlexSpinEvent =
    RestRequest<"events/output/user_spindlex_spin", in(SPINDLEX_TAG), "userId", "room_id">;
using UserSpindlexPurchases =
    RestRequest<"events/output/user_spindlex_purchases", EVERYWHERE_GATE, "userId", "roomId">;
using UserSpindlexPurchasesAnotherSpinEvent =
    RestRequest<"events/output/user_spindlex_purchases_another_spin", in(SPINDLEX_TAG), "userId", "room_id">;
/// The collection item may be empty.
using UserSpindlexClaimRewardEvent =
    RestRequest<"events/output/user_spindlex_reward", in(SPINDLEX_TAG), "userId", "reward_id", "score",
                "used_2nd_spin", "room_id", "collection_item_id">;

// Messages.
/// Takes the friend's player id, a MessageTypeEnum and a MessageStatus.
using UserSendOutgoingMessageEvent = RestRequest<"events/output/user_send_outgoing_message_event",
                                                 EVERYWHERE_GATE, "userId", "to_user_id", "type", "status">;
using UserGetOutgoingMessagesForFriendEvent =
    RestRequest<"events/output/user_get_outgoing_messages_for_friend_event", EVERYWHERE_GATE, "userId",
                "friendId">;
using UserIncomingMessagesEvent =
    RestRequest<"events/output/mail_box_incoming_messages", EVERYWHERE_GATE, "userId">;
using UserIncomingMessageClaimsEvent =
    RestRequest<"events/output/mail_box_claim_gift", EVERYWHERE_GATE, "userId", "message_id">;

// The multiplayer service.
using MultiConfigEvent = RestRequest<"events/output/multi_config_event", in(INIT_TAG)>;
using MultiRoomInfosEvent = RestRequest<"events/output/multi_room_infos_event", EVERYWHERE_GATE, "roomId">;
using MultiInfoEvent = RestRequest<"events/output/multi_info_event", EVERYWHERE_GATE>;

} // namespace bingo
