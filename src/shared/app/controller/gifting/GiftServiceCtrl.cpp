/*
 * Carries a friend's gift from the network's closed window to the servers, and their answer back
 * to the friend and to analytics. GiftSender::send notes in requests_ how the window ended and
 * tells the servers; onSent reads that note, turns the payload into a GiftObject and marks the
 * friend as served. onHistory works out the same flags again from the messages of the last day.
 */
#include "src/shared/app/controller/gifting/GiftServiceCtrl.h"

#include "platform/data/Date.h"

namespace bingo {

namespace {
constexpr Moment day = 24 * 60 * 60 * 1000;

bool isSent(const Json& result) {
    return result["request"].exists() || result["params"].text().find("request") != std::string::npos;
}
} // namespace

// The order of balances must follow CurrencyTypeEnum, whose value is the index: TICKETS is 3 and
// reads energy. Only one thing is returned, so 50 coins with a power-up give 50 coins, and
// power-ups count only when no balance is above 0.
GiftObject GiftObject::of(const std::optional<GlobalPuchasedPayloadSD>& payload) {
    if (!payload) return {};
    const int balances[] = {payload->coins, payload->cash, payload->keys, payload->energy};
    for (const auto currency : getValues<CurrencyTypeEnum>())
        if (const int amount = balances[static_cast<int>(currency)]; amount > 0)
            return {amount, std::string(idOf(currency))};
    for (const auto kind : getValues<PowerupEnum>())
        if (const int count = payload->random_powerups ? payload->random_powerups->of(kind) : 0; count > 0)
            return {count, std::string(idOf(kind))};
    return {};
}

std::string GiftObject::readableCurrency() const {
    std::string readable = currency;
    // Only the first underscore becomes a space, so a_b_c reads A b_c.
    if (const auto gap = readable.find('_'); gap != readable.npos) readable[gap] = ' ';
    if (!readable.empty() && readable[0] >= 'a') readable[0] = static_cast<char>(readable[0] - 'a' + 'A');
    return readable;
}

std::string GiftObject::text() const {
    return amount ? std::to_string(amount) + " " + readableCurrency() : std::string();
}

bool GiftSender::send(MessageTypeEnum type, const FBInviteAnswer& answer) {
    const UserPtr user = users->getUserByFacebookId(answer.sent.to);
    if (!user) return false;
    const std::string_view status = isSent(answer.result) ? MessageStatus::SENT : MessageStatus::CANCELED;
    // Noted before the dispatch, since the handling of the answer reads it. The map holds views,
    // so a status must be a constant that outlives it.
    requests_[user->id] = status;
    logger().debug("[FBFriendInvite] send fb user {0} status: {1}", answer.sent.to, status);
    dispatch(UserSendOutgoingMessageEvent(mainUser->userID(), user->id, type, status));
    return true;
}

bool GiftSender::wasSent(const std::string& friendId) const {
    const auto request = requests_.find(friendId);
    return request != requests_.end() && request->second == MessageStatus::SENT;
}

Json GiftSender::facts(const GiftObject& gift, const std::string& friendId) {
    // extract takes the entry out, so a second call for the same friend gives NOT_SHOWN, as does a
    // gift that no window went with.
    const auto request = requests_.extract(friendId);
    Json facts;
    facts.member("reward") = gift.text();
    facts.member("fbRequestSent") = request ? request.mapped() : MessageStatus::NOT_SHOWN;
    return facts;
}

void GiftServiceCtrl::postConstruct() {
    on(FBFriendInviteResponseEvent::TYPE, &GiftServiceCtrl::onInviteAnswer);
    on(UserSendOutgoingMessageResponseEvent::TYPE, &GiftServiceCtrl::onSent);
    on(UserGetOutgoingMessagesForFriendResponseEvent::TYPE, &GiftServiceCtrl::onHistory);
}

void GiftServiceCtrl::onInviteAnswer(const FBFriendInviteResponseEvent& answer) {
    const auto type = MessageTypeEnum::FRIEND_BAR_GIFT;
    // MessageCtrl hears the same event, and the type in sent.data tells whose window it was.
    if (!answer->sent.to.empty() && answer->sent.data == idOf(type)) send(type, answer.data);
}

void GiftServiceCtrl::onSent(const UserSendOutgoingMessageResponseEvent& answer) {
    const UserPtr user = users->getUserById(answer->to_user_id);
    if (!user) return;
    if (answer->type == idOf(MessageTypeEnum::FRIEND_BAR_GIFT)) {
        // Has to come before facts, which removes the entry that wasSent looks up.
        if (wasSent(user->id)) dispatch(SessionMEvent::LOG_ACTION, SessionMActions::BINGO_CLUB_GIFT);
        const GiftObject gift = GiftObject::of(answer->reified_payload);
        user->gifting.giftAmount = gift.amount;
        user->gifting.giftCurrency = gift.currency;
        user->gifting.sendState = GiftSendStateEnum::NOT_AVAILABLE;
        Json bonus = facts(gift, user->id);
        bonus.member("isAppFriend") = user->isAppUser;
        dispatch(MixPanelEvent::TRACK_COLLECT_FRIEND_BAR, bonus);
    }
    user->gifting.canBeGifted = false;
}

void GiftServiceCtrl::onHistory(const UserGetOutgoingMessagesForFriendResponseEvent& answer) {
    const UserPtr user = users->getUserById(answer->to_user_id);
    if (!user) return;
    bool canCollect = true, canBeGifted = true;
    for (const UserOutgoingMessageSD& message : answer->outgoing_messages) {
        const auto sent = platform::parseDate(message.datetime);
        // A message exactly 24 hours old no longer counts, nor does one whose date can't be read.
        // A mailbox gift sent 2 hours ago stops further gifts but leaves the bonus to collect.
        if (!sent || serverTime->calculateNow() - sent->time_since_epoch().count() >= day) continue;
        canBeGifted = false;
        if (message.type == idOf(MessageTypeEnum::FRIEND_BAR_GIFT)) canCollect = false;
    }
    user->gifting.canBeGifted = canBeGifted;
    user->gifting.sendState = canCollect ? GiftSendStateEnum::AVAILABLE : GiftSendStateEnum::NOT_AVAILABLE;
}

} // namespace bingo
