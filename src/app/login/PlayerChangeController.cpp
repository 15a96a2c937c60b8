#include "src/app/login/PlayerChangeController.h"

#include "src/shared/event/app/LoginEvents.h"

namespace bingo {

void PlayerChangeController::postConstruct() {
    on(
        LoginStatusEvent::LOGIN_COMPLETE,
        [this](const DataEvent<LoginSession>& session) {
            const std::string& id = session.data.userId;
            if (std::exchange(playerId_, id) != id) forgetPlayer();
        },
        Hears::EARLY); // before anything is asked for the next player
}

void PlayerChangeController::forgetPlayer() {
    mainUser->inventory = {};
    mainUser->thirdPartyId.clear();
    mainUser->totalSpent = 0;
    mainUser->dailyFirstConnection = false;
    users->forgetPlayer();
    friends->forgetPlayer();
    rooms->lastRoomPlayed.clear();
    collections->forgetPlayer();
    meters->forgetPlayer();
    mailbox->messageList.reset();
    rewardLinks->messageList.reset();
}

} // namespace bingo
