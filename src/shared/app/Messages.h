#pragma once

#include "src/shared/app/Players.h"
#include "src/shared/util/Find.h"

namespace bingo {

using platform::ObservableItems;

enum class MessageTypeEnum {
    FRIEND_BAR_GIFT,
    MAILBOX_GIFT,
    REWARDABLE_LINK,
    REWARDABLE_LINK_FAILURE,
    REWARDABLE_LINK_ERROR
};
constexpr std::array<std::string_view, 5> enumIds(MessageTypeEnum) {
    return {"friend_bar_gift", "mailbox_gift", "rewardable_link", "rewardable_link_failure",
            "rewardable_link_error"};
}

/// What became of the request that goes with a gift.
struct MessageStatus {
    static constexpr std::string_view SENT = "Sent", CANCELED = "Canceled", NOT_SHOWN = "NotShown";
};

/// A friend's gift in the mailbox.
struct PostalMessageItemVO {
    std::string id, status, senderId;
    std::optional<MessageTypeEnum> type;
    std::string rewardId;
    Observable<UserPtr> senderVO;
    // Known once it is claimed.
    Observable<int> incomingGiftAmount;
    Observable<std::string> incomingGiftCurrency;

    template <class V> void eachChange(V visit) {
        visit(senderVO), visit(incomingGiftAmount), visit(incomingGiftCurrency);
    }
};

/// A reward that came by a link, or why it did not.
struct RewardableLinkVO {
    std::string id, status, datetime;
    std::optional<MessageTypeEnum> type;
    std::optional<GlobalPayloadSD> payload;
    std::string error;

    bool isAlreadyUsed() const {
        return error.find("Failed to create rewardable link visit") != std::string::npos;
    }
    template <class V> void eachChange(V) {}
};

/// Messages of one kind, in the order they came.
template <class Message> class MessageList : public platform::Bean {
public:
    using MessagePtr = std::shared_ptr<Message>;

    void addMessage(MessagePtr message) { messageList.add(std::move(message)); }
    MessagePtr getMessageById(std::string_view id) const { return findBy(messageList, &Message::id, id); }
    void removeMessage(std::string_view id) {
        if (const MessagePtr message = getMessageById(id)) messageList.remove(message);
    }

    ObservableItems<Message> messageList;
};
using PostalMessageModel = MessageList<PostalMessageItemVO>;
using RewardableLinkModel = MessageList<RewardableLinkVO>;

} // namespace bingo
