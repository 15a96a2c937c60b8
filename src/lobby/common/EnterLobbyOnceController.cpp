/*
 * Puts together one chain of steps that greets the player in the lobby, then starts it. The
 * helpers only append to the chain, so the order of the calls is the order on the screen. A step
 * that waits for an answer also names the error that lets the chain go on, so one failed popup
 * doesn't hold back the rest.
 */
#include "src/lobby/common/EnterLobbyOnceController.h"

#include "src/app/popup/framework/PopupMediator.h"
#include "src/app/rewardable/RewardableEvent.h"
#include "src/lobby/mailbox/MailboxEvents.h"
#include "src/shared/event/app/NavigationEvents.h"
#include "src/shared/event/app/RequestEvents.h"
#include "src/shared/event/rest/RestServiceErrorEvent.h"

namespace bingo {

void EnterLobbyOnceController::postConstruct() {
    on(LobbyAdsEvent::INIT_LOBBY_STARTUP, &EnterLobbyOnceController::start);
}

void EnterLobbyOnceController::start() {
    platform::Flow& chain = flow().dispatch(PushNotificationEvent::EVALUATE_PUSH_NOTIFICATION_STATUS);
    // Inexperienced players get no popups or ads; unless they are guests, their mailbox is still
    // updated.
    if (mainUser->customerType() != CustomerTypeEnum::INEXPERIENCED_USER) {
        addPopups(chain);
        addAds(chain);
        if (!mainUser->userVO->isGuest) chain.dispatch(SessionMEvent::LOG_ACTION, SessionMActions::FB_LOGIN);
    } else if (!mainUser->userVO->isGuest) { // friends' gifts wait from the first day on
        chain.dispatch(MailboxEvent::UPDATE_MAILBOX);
    }
    chain.start();
}

void EnterLobbyOnceController::addPopups(platform::Flow& chain) const {
    // Without a spin left the step is not added at all, so the chain has nothing to wait for.
    if (mainUser->inventory.spins >= 1)
        chain.dispatch(LobbyNavigationEvent::SHOW_DAILY_ZORVIK, true)
            .waitFor(LobbyNavigationEvent::DAILY_ZORVIK_SHOWN)
            .orGoOn(InitErrorFor(LobbyNavigationEvent::SHOW_DAILY_ZORVIK));

    // The offers below wait until the rewards are updated or the request for messages has failed.
    chain.dispatch(MailboxEvent::UPDATE_MAILBOX)
        .waitFor(RewardableEvent::REWARDABLE_UPDATED)
        .orGoOn(RestErrorFor(UserIncomingMessagesEvent::TYPE));

    // Adds nothing if the scope has no sale items, since no popup would come to end the wait. The
    // request also names the error to listen for, so the two always match.
    const auto offer = [&](std::string_view scope, const EventType<Event>& request) {
        if (sales->getSaleItemsByScope(scope))
            chain.dispatch(request).waitFor(PopupEvent::POPUP_ADDED).orGoOn(InitErrorFor(request));
    };
    offer(SaleScope::LOBBY_OFFER, LobbyNavigationEvent::SHOW_OFFERS_POPUP);
    // The starter pack is for players who have spent nothing, and it gives way to a special sale,
    // which has its own row in addAds.
    if (!settings->specialSaleEnabled && mainUser->totalSpent <= 0)
        offer(SaleScope::STARTER_PACK, LobbyNavigationEvent::SHOW_STARTER_PACK);
}

/// An ad is queued at once, so nothing waits for it.
void EnterLobbyOnceController::addAds(platform::Flow& chain) const {
    using enum AdPositionEnum;
    // The order of the rows is the order of the ads. The switches are read while the chain is
    // built, not when a step's turn comes.
    const struct {
        AdPositionEnum position;
        DataType<AdPtr> request;
        bool isOn = true;
    } rows[] = {
        {EL_SALE, LobbyAdsEvent::SHOW_SALE_POPUP, settings->specialSaleEnabled},
        {EL_TAPJOY, LobbyAdsEvent::SHOW_TAPJOY_AD_POPUP, settings->tapjoyEnabled()},
        {EL_FEATURED_ROOM, LobbyAdsEvent::SHOW_FEATURED_ROOM_POPUP, settings->featuredRoomEnabled()},
        {EL_AD_NEW_ROOM, LobbyAdsEvent::SHOW_NEW_ROOM_POPUP},
        {EL_STORE, LobbyAdsEvent::SHOW_STORE_POPUP},
        {EL_AD, LobbyAdsEvent::SHOW_GENERIC_AD_POPUP},
        {EL_FAN_PAGE, LobbyAdsEvent::SHOW_FAN_PAGE_AD_POPUP},
        {EL_SESSION_M, LobbyAdsEvent::SHOW_SESSION_M_AD_POPUP,
         settings->sessionMEnabled() && sessionM->isEnabled},
    };
    for (const auto& row : rows) {
        if (!row.isOn) continue;
        // Each ad at a position gets a request of its own: two for EL_AD make two steps, and none
        // makes no step.
        for (const AdPtr& ad : ads->getAdByPosition(row.position)) {
            chain.dispatch(row.request, ad);
            if (row.position == EL_FEATURED_ROOM) break; // there is only one such room
        }
    }
}

} // namespace bingo
