/*
 * Keeps the mailbox in step with the servers and claims what the player collects. Incoming
 * messages are sorted by type into gifts, reward links and errors, and a gift from a new unknown
 * sender has the friends loaded again. A claim goes out at once on CLAIM, or after GIVE_BACK when
 * the network's window has closed, and onClaimed writes the reward into the message in the
 * mailbox.
 */
#include "src/shared/app/controller/message/MessageCtrl.h"

namespace bingo {

void MessageCtrl::postConstruct() {
    on(MessageEvent::GET, [this] { dispatch(UserIncomingMessagesEvent(mainUser->userID())); });
    on(UserIncomingMessagesResponseEvent::TYPE, &MessageCtrl::onMessages);
    on(MessageEvent::CLAIM, [this](const DataEvent<std::string>& id) { claim(id.data); });
    on(UserIncomingMessageClaimsResponseEvent::TYPE, &MessageCtrl::onClaimed);
    on(MessageEvent::DELETE, [this](const DataEvent<std::string>& id) { mailbox->removeMessage(id.data); });
    on(AppEvent::LOG_IN_OUT, [this] { strangers_.clear(); });
    on(MessageEvent::GIVE_BACK, &MessageCtrl::giveBack);
    on(FBFriendInviteResponseEvent::TYPE, &MessageCtrl::onInviteAnswer);
}

void MessageCtrl::onMessages(const UserIncomingMessagesResponseEvent& answer) {
    static const struct {
        MessageTypeEnum type;
        void (MessageCtrl::*take)(const UserIncomingMessagesSD& message);
    } rows[] = {
        {MessageTypeEnum::FRIEND_BAR_GIFT, &MessageCtrl::addGift},
        {MessageTypeEnum::MAILBOX_GIFT, &MessageCtrl::addGift},
        {MessageTypeEnum::REWARDABLE_LINK, &MessageCtrl::addRewardLink},
        {MessageTypeEnum::REWARDABLE_LINK_FAILURE, &MessageCtrl::addRewardLink},
        {MessageTypeEnum::REWARDABLE_LINK_ERROR, &MessageCtrl::logError},
    };
    for (const UserIncomingMessagesSD& message : answer.data)
        for (const auto& row : rows)
            if (row.type == message.type) (this->*row.take)(message);
    // However many new senders there were, the friends are asked for once. The gifts left out come
    // in only with a later answer that lists them.
    if (std::exchange(hasNewStranger_, false)) dispatch(FriendDataEvent::RETRIEVE);

    // The servers list what is unread. One that they paid out, though their answer got lost, is gone.
    const std::vector gifts(mailbox->messageList.begin(), mailbox->messageList.end());
    // Goes through a copy because removeMessage changes the mailbox's list. A gift with a currency
    // was claimed through onClaimed and stays, though the servers no longer list it.
    for (const auto& gift : gifts)
        if (gift->incomingGiftCurrency.get().empty()
            && std::ranges::count(answer.data, gift->id, &UserIncomingMessagesSD::id) == 0)
            mailbox->removeMessage(gift->id);
}

void MessageCtrl::addGift(const UserIncomingMessagesSD& message) {
    const UserPtr sender = users->getUserById(message.fromId);
    if (!sender || sender->isGuest) { // guests send no gifts, so this one has connected since
        // insert gives true only for a sender not yet in strangers_, so a gift that is listed
        // again and again triggers a single RETRIEVE. The |= keeps what an earlier message of the
        // same answer found.
        hasNewStranger_ |= strangers_.insert(message.fromId).second;
        return;
    }
    // Unread gifts can be listed again by a later answer, and the one already held must not be
    // doubled.
    if (mailbox->getMessageById(message.id)) return;
    if (sender->firstname.get() == UserVO::HUMAN_FIRSTNAME) dispatch(FbGetEvent::USER_INFOS, sender);
    const auto gift = std::make_shared<PostalMessageItemVO>();
    gift->id = message.id;
    gift->status = message.status;
    gift->senderId = message.fromId;
    gift->type = message.type;
    gift->rewardId = message.rewardId;
    gift->senderVO = sender;
    mailbox->addMessage(gift);
}

void MessageCtrl::addRewardLink(const UserIncomingMessagesSD& message) {
    if (rewardLinks->getMessageById(message.id)) return;
    rewardLinks->addMessage(std::make_shared<RewardableLinkVO>(RewardableLinkVO{
        message.id, message.status, message.datetime, message.type, message.link_payload, message.error}));
}

void MessageCtrl::logError(const UserIncomingMessagesSD& message) {
    logger().error("RewardableLink Error message_id={0} error={1} dateTime={2}", message.id, message.error,
                   message.datetime);
}

void MessageCtrl::claim(const std::string& id) {
    dispatch(UserIncomingMessageClaimsEvent(mainUser->userID(), id));
}

void MessageCtrl::onClaimed(const UserIncomingMessageClaimsResponseEvent& answer) {
    if (const auto message = mailbox->getMessageById(answer->id)) {
        const GiftObject gift = GiftObject::of(answer->reified_payload);
        // A currency that isn't empty also keeps the gift from being removed by onMessages.
        message->incomingGiftCurrency = gift.currency;
        message->incomingGiftAmount = gift.amount;
        dispatch(MixPanelEvent::TRACK_COLLECT_MAIL_BOX, facts(gift, message->senderId));
        logger().debug("gift claimed : amount = {0} - currency = {1}", gift.amount, gift.currency);
    } else if (rewardLinks->getMessageById(answer->id)) {
        logger().debug("rewardable link claimed");
    }
    // Asked for whatever the id matched, since a reward may be a balance or a power-up.
    dispatch(UserGetDataEvent::INVENTORY, mainUser->userVO);
    dispatch(UserGetDataEvent::POWERUPS, mainUser->userVO);
}

void MessageCtrl::giveBack(const DataEvent<std::string>& id) {
    const auto message = mailbox->getMessageById(id.data);
    if (!message) return;
    // The window's answer is matched by type and names no message, so the id is kept here. Another
    // GIVE_BACK before the answer replaces it.
    givenBack_ = message->id;
    dispatch(FBFriendInviteEvent(FBInviteStaticInfos::TITLE, FBInviteStaticInfos::SINGLE_INVITE_MESSAGE,
                                 message->senderVO->facebookId.value_or(""),
                                 std::string(idOf(MessageTypeEnum::MAILBOX_GIFT))));
}

void MessageCtrl::onInviteAnswer(const FBFriendInviteResponseEvent& answer) {
    const auto type = MessageTypeEnum::MAILBOX_GIFT;
    if (givenBack_.empty() || answer->sent.data != idOf(type)) return;
    // Emptied before the claim, so a second answer can't claim again. send is true for a cancelled
    // request as well, so the gift is claimed even if the player sends nothing back. It stays
    // unclaimed when the recipient is unknown.
    const std::string id = std::exchange(givenBack_, {});
    if (send(type, answer.data)) claim(id);
}

} // namespace bingo
