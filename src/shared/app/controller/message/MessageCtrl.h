#pragma once

#include "src/shared/app/controller/gifting/GiftServiceCtrl.h"

#include <set>

namespace bingo {

/// Fills the mailbox with friends' gifts and reward links, takes what the player collects, and sends gifts
/// back.
class MessageCtrl final : public GiftSender {
public:
    void postConstruct() override;

private:
    void onMessages(const UserIncomingMessagesResponseEvent& answer);
    void addGift(const UserIncomingMessagesSD& message);
    void addRewardLink(const UserIncomingMessagesSD& message);
    void logError(const UserIncomingMessagesSD& message);

    void claim(const std::string& id);
    void onClaimed(const UserIncomingMessageClaimsResponseEvent& answer);
    void giveBack(const DataEvent<std::string>& id);
    void onInviteAnswer(const FBFriendInviteResponseEvent& answer);

    Inject<PostalMessageModel> mailbox{this};
    Inject<RewardableLinkModel> rewardLinks{this};

    std::string givenBack_; // the message whose sender is being asked
    /// Senders whom the game doesn't know. Their gifts don't show. A new one may be a friend who has begun to
    /// play, so the friends are asked for again.
    std::set<std::string> strangers_;
    bool hasNewStranger_ = false;
};

} // namespace bingo
