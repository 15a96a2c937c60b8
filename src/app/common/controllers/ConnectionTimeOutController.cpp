/*
 * Sets a longer server limit on a wait than on a start. Leaving a game passes the client the same
 * -1 as entering, so no limit returns.
 */
#include "src/app/common/controllers/ConnectionTimeOutController.h"

#include "src/shared/event/app/RoundEvents.h"

namespace bingo {

void ConnectionTimeOutController::postConstruct() {
    on(WaitEvent::TYPE, [this] { network->setServerInactivityTimeOut(80'000); });
    on(StartEvent::TYPE, [this] { network->setServerInactivityTimeOut(30'000); });
    on(EnterGameEvent::TYPE, [this] { network->setClientInactivityTimeOut(-1); });
    on(ExitGameEvent::TYPE, [this] { network->setClientInactivityTimeOut(-1); });
}

} // namespace bingo
