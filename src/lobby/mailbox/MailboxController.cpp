/*
 * Collects what the mailbox shows and leads the way to its opening. A request passes the
 * maintenance check, then refresh() asks each source in turn and announces MAILBOX_UPDATED, and
 * only then is the mailbox plugin started and told to open. isOpen_ records whether rows are on
 * the screen: it decides if the list may change freely and who deletes claimed gifts.
 */
#include "src/lobby/mailbox/MailboxController.h"

#include "src/app/busy/BehindBusyIcon.h"
#include "src/app/login/CheckMaintenanceEvent.h"
#include "src/lobby/mailbox/MailboxEvents.h"
#include "src/shared/event/app/ModuleEvent.h"
#include "src/shared/event/app/RequestEvents.h"
#include "src/shared/event/rest/InputEvents.h"
#include "src/shared/event/rest/RestServiceErrorEvent.h"
#include "src/shared/util/Patience.h"

namespace bingo {

void MailboxController::postConstruct() {
    isOpen_ = false;
    deleteClaimed(); // some may have been paid out when there was no lobby
    mailbox->registerItemList(gifts->messageList);
    mailbox->registerItemList(crossPromotion->chartBoostAdList);
    mailbox->registerItemList(mails->messageList);
    // Advertisements go before everything else. Two advertisements, or two items of other kinds,
    // count as equal.
    mailbox->sortingFunction = [](const MailboxModel::Item& one, const MailboxModel::Item& other) {
        return std::holds_alternative<ChartBoostPtr>(one) && !std::holds_alternative<ChartBoostPtr>(other);
    };

    on(MailboxEvent::REQUEST_SHOW_MAILBOX, &MailboxController::requestOpen);
    on(MailboxEvent::UPDATE_MAILBOX, &MailboxController::refresh);
    on(FbGetEvent::FRIENDS_INFOS_COMPLETE, &MailboxController::refresh);
    on(FbGetEvent::FRIENDS_INFOS, [this] { // the player wants to see what the friends have sent
        flow()
            .waitFor(FbGetEvent::FRIENDS_INFOS_COMPLETE)
            .orElseAfter(OPTIONAL_STEP_SECONDS, [] {})
            .call(&MailboxController::requestOpen)
            .start();
    });

    on(UserIncomingMessagesResponseEvent::TYPE, &MailboxController::onGifts);

    on(MailboxEvent::OPEN, [this] { isOpen_ = true; });
    on(MailboxPluginEvent::MAILBOX_CLEARED, [this] {
        // With the mailbox gone, no row is left to reveal a claimed gift and delete it, so that
        // falls to this class.
        isOpen_ = false;
        deleteClaimed();
    });
    on(UserIncomingMessageClaimsResponseEvent::TYPE, [this] {
        if (!isOpen_) deleteClaimed();
    });
}

void MailboxController::refresh() {
    // A failed or late answer from the gift server or the advertisements doesn't stop the chain.
    // The last wait has no time limit: BingoMessageController::update() sends its answer on either
    // branch.
    platform::Flow& steps = flow();
    steps.dispatch(MessageEvent::GET)
        .waitFor(UserIncomingMessagesResponseEvent::TYPE)
        .orGoOn(RestErrorFor(UserIncomingMessagesEvent::TYPE))
        .orGoOnAfter(OPTIONAL_ANSWER_SECONDS);
    if (settings->chartboostEnabled() && crossPromotion->chartBoostEnabled)
        steps.dispatch(ChartBoostEvent::GET_DATA)
            .waitFor(ChartBoostEvent::DATA_UPDATED)
            .orGoOnAfter(OPTIONAL_ANSWER_SECONDS);
    else
        logger().debug("ChartBoost is disabled.");
    steps.dispatch(BingoMessageEvent::UPDATE_MESSAGES)
        .waitFor(BingoMessageEvent::MESSAGES_UPDATED)
        .dispatch(MailboxEvent::MAILBOX_UPDATED)
        .start();
}

/// Gifts may come later than the rest of the mail. An open mailbox then gets the gifts only: if the game's
/// own mails changed too, rows would move under the player's finger.
void MailboxController::onGifts() {
    if (!isOpen_) dispatch(BingoMessageEvent::UPDATE_MESSAGES);
    // Asks once for each gift, so a friend who sent two is asked about twice.
    for (const auto& gift : gifts->messageList)
        dispatch(UserGetOutgoingMessagesForFriendEvent(mainUser->userID(), gift->senderVO->id));
}

// open() is handed to the check instead of being called here, so nothing opens before the check
// has run it.
void MailboxController::requestOpen() { dispatch(CheckMaintenanceEvent(this, &MailboxController::open)); }

void MailboxController::open() {
    // OPEN must come after MAILBOX_INITIALIZED, since it is the plugin's mediator that hears it,
    // fills the list and opens the popup.
    behindBusyIcon(flow(), *dispatcher)
        .call(&MailboxController::refresh)
        .waitFor(MailboxEvent::MAILBOX_UPDATED)
        .dispatch(MailboxPluginEvent::INIT_MAILBOX)
        .waitFor(MailboxPluginEvent::MAILBOX_INITIALIZED)
        .orElse(InitErrorFor(MailboxPluginEvent::INIT_MAILBOX), [] {})
        .dispatch(MailboxEvent::OPEN)
        .start();
}

void MailboxController::deleteClaimed() {
    // Goes over a copy, because a deletion may change the list during the loop. A gift whose
    // currency is still empty hasn't been paid out and stays.
    for (const auto& gift : std::vector(gifts->messageList.begin(), gifts->messageList.end()))
        if (!gift->incomingGiftCurrency.get().empty()) dispatch(MessageEvent::DELETE, gift->id);
}

} // namespace bingo
