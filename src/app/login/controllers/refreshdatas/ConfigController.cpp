#include "src/app/login/controllers/refreshdatas/ConfigController.h"

namespace bingo {

void ConfigController::postConstruct() { on(MultiConfigResponseEvent::TYPE, &ConfigController::onConfig); }

void ConfigController::onConfig(const MultiConfigResponseEvent& answer) {
    for (const MultiConfigSD& server : answer.data) {
        logger().debug("{0}: {1}:{2} {3}", server.name, server.address, server.port, server.url);
        if (server.name != "SERVER_SOCKET") continue;
        config->setServerURL(server.address);
        network->init(server.address, server.port);
    }
}

} // namespace bingo
