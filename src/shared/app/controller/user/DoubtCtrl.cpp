#include "src/shared/app/controller/user/DoubtCtrl.h"

#include "src/net/Refusal.h"
#include "src/shared/event/rest/RestServiceErrorEvent.h"

#include <algorithm>

namespace bingo {

namespace {

constexpr double afterChange = 1, afterQuestion = 5; // seconds

std::string fieldOf(const OutputRestEvent& request, std::initializer_list<std::string_view> names) {
    for (const auto& [name, value] : request.fields)
        if (std::ranges::count(names, name)) return value;
    return {};
}

/// Makes a question about the player for the request that left it open.
using Question = std::optional<OutputRestEvent> (*)(const std::string& userId, const OutputRestEvent& lost);

template <class Request>
std::optional<OutputRestEvent> all(const std::string& userId, const OutputRestEvent&) {
    return Request(userId);
}
template <class Request, Text... names>
std::optional<OutputRestEvent> one(const std::string& userId, const OutputRestEvent& lost) {
    const std::string id = fieldOf(lost, {names...});
    if (id.empty()) return {};
    return Request(userId, id);
}

constexpr Question BALANCES = all<UserInventoryEvent>, POWERUPS = all<UserPowerupsEvent>,
                   ITEMS = all<UserCollectionItemsEvent>, CLAIMS = all<UserCollectionCompletionsEvent>,
                   MAIL = all<UserIncomingMessagesEvent>,
                   METER = one<UserSpindlexRoomProgressionEvent, "roomId", "room_id">,
                   SENT_GIFTS = one<UserGetOutgoingMessagesForFriendEvent, "to_user_id">;

/// What a request may have changed.
const struct {
    EventKind request;
    std::vector<Question> questions;
} CHANGES[] = {
    {UserDailyRewardEvent::TYPE, {BALANCES}},
    {UserTutorialCompletionEvent::TYPE, {BALANCES}},
    {UserStoreBundlePurchaseEvent::TYPE, {BALANCES, POWERUPS, ITEMS}},
    {UserCollectionBundlePurchaseEvent::TYPE, {BALANCES, ITEMS}},
    {UserCollectionRewardClaimEvent::TYPE, {BALANCES, POWERUPS, ITEMS, CLAIMS}},
    {UserChestOpeningEvent::TYPE, {BALANCES, POWERUPS, ITEMS}},
    {UserSpindlexPurchases::TYPE, {BALANCES, METER}},
    {UserSpindlexSpinEvent::TYPE, {METER}},
    {UserSpindlexPurchasesAnotherSpinEvent::TYPE, {BALANCES, METER}},
    {UserSpindlexClaimRewardEvent::TYPE, {BALANCES, POWERUPS, ITEMS, METER}},
    {UserSendOutgoingMessageEvent::TYPE, {BALANCES, POWERUPS, SENT_GIFTS}},
    {UserIncomingMessageClaimsEvent::TYPE, {BALANCES, POWERUPS, MAIL}},
};

/// The questions themselves.
const EventKind QUESTIONS[] = {
    UserInventoryEvent::TYPE,
    UserPowerupsEvent::TYPE,
    UserCollectionItemsEvent::TYPE,
    UserCollectionCompletionsEvent::TYPE,
    UserIncomingMessagesEvent::TYPE,
    UserSpindlexRoomProgressionEvent::TYPE,
    UserGetOutgoingMessagesForFriendEvent::TYPE,
};

} // namespace

void DoubtCtrl::postConstruct() { on(RestServiceErrorEvent::NO_ANSWER, &DoubtCtrl::onNoAnswer); }

void DoubtCtrl::onNoAnswer(const RestServiceErrorEvent& error) {
    const OutputRestEvent& lost = error.request;
    for (const auto& change : CHANGES)
        if (lost.is(change.request))
            for (const Question question : change.questions)
                if (const auto open = question(mainUser->userID(), lost)) askSoon(*open, afterChange);
    // One without fields didn't pass in the present state. The player's own data must come, but a friend or a
    // room that the servers don't know stays unknown.
    const bool isUnknown = lost.fields.size() > 1 && isRefusal(error.faultEvent.status);
    if (std::ranges::count(QUESTIONS, lost.kind()) && !lost.fields.empty() && !isUnknown)
        askSoon(lost, afterQuestion);
}

void DoubtCtrl::askSoon(const OutputRestEvent& question, double seconds) {
    const auto isSame = [question](const OutputRestEvent& other) {
        return other.is(question.kind()) && other.fields == question.fields;
    };
    if (std::ranges::any_of(questions_, isSame)) return;
    questions_.push_back(question);
    after(seconds, [=, this] {
        questions_.remove_if(isSame);
        if (fieldOf(question, {"userId"}) != mainUser->userID()) return;
        // What friends were sent is told only in the lobby.
        if (question.is(UserGetOutgoingMessagesForFriendEvent::TYPE) && !dispatcher->isIn(LOBBY_TAG))
            return askSoon(question, afterQuestion);
        dispatch(question);
    });
}

} // namespace bingo
