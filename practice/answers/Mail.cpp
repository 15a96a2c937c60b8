/*
 * Passes gifts and reward links through the players' mailboxes and pays out what they hold.
 * sendMessage records a message in the sender's outbox and may put a copy in the friend's inbox.
 * messages lists the unread ones after deliverGifts has added those from people of the network,
 * and claimMessage marks one as read and gives its loot. Claimed messages stay in the inbox, since
 * their dates decide when the next daily gift is due.
 */
#include "practice/answers/Answers.h"

#include "platform/core/Secure.h"

#include <algorithm>

namespace practice {

namespace {

constexpr double day = 24 * 3600;

Json written(const Message& message) {
    return {{"id", message.id},
            {"datetime", isoDate(message.date)},
            {"from_user_id", message.from},
            {"to_user_id", message.to},
            {"type", message.type},
            {"status", message.status}};
}

// The name is also a key of world.rewards, where sendMessage and claimMessage look up the loot.
std::string mysteryGift(Call& call) { return "friend_bar_gift_" + std::to_string(call.world.roll(4) + 1); }

Json linkPayload(Call& call, const std::string& id) {
    for (const Json& link : call.home.rows("reward_links"))
        if (link["id"] == id) return link["payload"];
    return nullptr;
}

// Some people on the social network send each of their friends a gift a day, unless the last is still
// unopened.
void deliverGifts(Call& call) {
    Account& player = call.player();
    if (player.facebookId.empty()) return;
    for (const Json& person : call.home.rows("people")) {
        if (!person.value("sends_gifts", false) || person["id"] == player.facebookId) continue;
        // Messages name players, so the sender is the person's player id, not the one on the
        // network.
        const std::string sender = person["player"]["id"];
        const auto isRecent = [&](const Message& gift) {
            // An unread gift holds back the next one however old it is. A gift opened after 2
            // hours holds it back until 24 hours after it came.
            return gift.from == sender && (gift.status == "unread" || call.world.date() - gift.date < day);
        };
        if (std::ranges::any_of(player.inbox, isRecent)) continue;
        player.inbox.push_back({.id = platform::uniqueId(),
                                .from = sender,
                                .to = player.id,
                                .type = "friend_bar_gift",
                                .status = "unread",
                                .rewardId = mysteryGift(call),
                                .date = call.world.date()});
    }
}

} // namespace

// A gift from the friend bar rewards its sender, once a day for each friend. The friend finds one in the
// mailbox when the social network's request went out.
Json sendMessage(Call& call) {
    Account& player = call.player();
    const bool fromBar = call["type"] == "friend_bar_gift";
    if (!fromBar && call["type"] != "mailbox_gift") throw Refusal{404};
    Message message{.id = platform::uniqueId(),
                    .from = player.id,
                    .to = call["to_user_id"],
                    .type = call["type"],
                    .status = call["status"],
                    .rewardId = fromBar ? mysteryGift(call) : "mailbox_gift",
                    .date = call.world.date()};
    // Written before the status changes to unread below, so the sender gets back the status it
    // sent.
    Json answer = written(message);
    answer["sender_rewarded"] = fromBar;
    answer["reward_id"] = message.rewardId;
    if (fromBar) {
        // This check comes before anything is given or stored, so a second gift within the day
        // brings no reward and leaves no message.
        for (const Message& sent : player.outbox)
            if (sent.to == message.to && sent.type == message.type && message.date - sent.date < day)
                throw Refusal{409};
        answer["reified_payload"] = granted(call.world.give(player, call.world.rewards[message.rewardId]));
    }
    // The outbox keeps the message whatever its status, so it counts towards the day's limit. A
    // copy reaches the friend only if that account exists and the status is Sent.
    player.outbox.push_back(message);
    Account* friendly = call.world.byId(message.to);
    if (friendly && message.status == "Sent") {
        message.status = "unread";
        friendly->inbox.push_back(message);
    }
    return answer;
}

Json sentMessages(Call& call) {
    Json list = Json::array();
    for (const Message& message : call.player().outbox)
        if (message.to == call.path["friend"]) list.push_back(written(message));
    return {
        {"from_user_id", call.player().id}, {"to_user_id", call.path["friend"]}, {"outgoing_messages", list}};
}

Json messages(Call& call) {
    deliverGifts(call);
    Json list = Json::array();
    for (const Message& message : call.player().inbox) {
        if (message.status != "unread") continue;
        list.push_back(written(message));
        if (!message.rewardId.empty()) list.back()["rewardId"] = message.rewardId;
        // An error takes the place of the link's payload.
        if (!message.error.empty())
            list.back()["error"] = message.error;
        else if (!message.link.empty())
            list.back()["link_payload"] = linkPayload(call, message.link);
    }
    return {{"incoming_messages", list}};
}

Json claimMessage(Call& call) {
    Account& player = call.player();
    const auto message = std::ranges::find(player.inbox, call["message_id"], &Message::id);
    if (message == player.inbox.end() || message->status != "unread") throw Refusal{404};
    // Marked before the loot is given, so a second claim finds no unread message and gets 404.
    message->status = "read";
    // Stays empty for a message that carries an error and no reward.
    Loot loot;
    if (!message->rewardId.empty())
        loot = call.world.rewards[message->rewardId];
    else if (message->error.empty())
        loot = offered(linkPayload(call, message->link));
    return {{"message_id", message->id}, {"reified_payload", granted(call.world.give(player, loot))}};
}

} // namespace practice
