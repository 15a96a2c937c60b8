/*
 * Keeps the game's own mails in line with what the player can do. A guest, or a player whose
 * friends can't be fetched, gets the connecting mail; others get the inviting mail while no friend
 * has written.
 */
#include "src/lobby/mailbox/BingoMessages.h"

#include "src/shared/util/Find.h"

namespace bingo {

void BingoMessageModel::addMessage(std::string_view id) {
    if (!findBy(messageList, &BingoMessageVO::id, id)) messageList.add(std::make_shared<BingoMessageVO>(id));
}

void BingoMessageModel::removeMessage(std::string_view id) {
    messageList.remove(findBy(messageList, &BingoMessageVO::id, id));
}

void BingoMessageController::postConstruct() {
    // A changed user record means another log-in, so the former reader's mails go.
    if (std::exchange(reader_, mainUser->userVO) != mainUser->userVO) mails->messageList.reset();
    on(BingoMessageEvent::UPDATE_MESSAGES, &BingoMessageController::update);
}

void BingoMessageController::update() {
    if (mainUser->userVO->isGuest || !mainUser->canGetFbFriends()) {
        mails->addMessage(BingoMessageVO::FB_MAIL);
    } else {
        mails->removeMessage(BingoMessageVO::FB_MAIL);
        if (mailbox->hasFriendMessages())
            mails->removeMessage(BingoMessageVO::VINSA_MAIL);
        else
            mails->addMessage(BingoMessageVO::VINSA_MAIL);
    }
    // Sent even if nothing changed, because MailboxController::refresh() waits for it.
    dispatch(BingoMessageEvent::MESSAGES_UPDATED);
}

} // namespace bingo
