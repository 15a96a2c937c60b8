#pragma once

#include "src/shared/app/Players.h"
#include "src/shared/app/Settings.h"
#include "src/shared/event/app/RequestEvents.h"
#include "src/shared/event/facebook/FBEvents.h"
#include "src/shared/event/rest/InputEvents.h"
#include "src/shared/event/rest/OutputEvents.h"
#include "src/shared/framework/BaseController.h"

namespace bingo {

/// The balances that a gift can be paid in.
enum class CurrencyTypeEnum { COINS, CASH, KEYS, TICKETS };
constexpr std::array<std::string_view, 4> enumIds(CurrencyTypeEnum) {
    return {"coins", "cash", "keys", "energy"};
}

/// What the server gave: the first thing of it. Without one it is nothing of no kind.
struct GiftObject {
    int amount = 0;
    std::string currency = {}; // a balance, or a kind of power-up

    static GiftObject of(const std::optional<GlobalPuchasedPayloadSD>& payload);
    /// "Double xp" for "double_xp"
    std::string readableCurrency() const;
    /// "50 Coins"
    std::string text() const;
};

/// What gifts of all kinds have in common: a request of the social network may go with them.
class GiftSender : public BaseController {
public:
    explicit GiftSender(std::source_location where = std::source_location::current())
        : BaseController(where) {}

protected:
    /// Tells the servers of a gift when the network's window has closed. False if there is no such friend.
    bool send(MessageTypeEnum type, const FBInviteAnswer& answer);
    /// What analytics wants to know of a gift. That forgets what became of the request.
    Json facts(const GiftObject& gift, const std::string& friendId);
    bool wasSent(const std::string& friendId) const;

    Inject<MainUserModel> mainUser{this};
    Inject<UserModel> users{this};

private:
    std::map<std::string, std::string_view> requests_; // a MessageStatus by the friend's player id
};

/// The bonus that the player collects from each friend in the lobby's bar, once a day.
class GiftServiceCtrl final : public GiftSender {
public:
    void postConstruct() override;

private:
    void onInviteAnswer(const FBFriendInviteResponseEvent& answer);
    void onSent(const UserSendOutgoingMessageResponseEvent& answer);
    void onHistory(const UserGetOutgoingMessagesForFriendResponseEvent& answer);

    Inject<ServerTimeModel> serverTime{this};
};

} // namespace bingo
