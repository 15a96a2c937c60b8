#include "src/shared/app/controller/startup/rest/BingoPatternsCtrl.h"

#include "platform/core/Beans.h"
#include "src/shared/event/app/AppEvents.h"
#include "src/shared/event/rest/OutputEvents.h"

namespace bingo {

void BingoPatternsCtrl::postConstruct() {
    on(RestStartupEvent::GET_REST_PATTERNS, &BingoPatternsCtrl::onGet);
    on(PatternsResponseEvent::TYPE, &BingoPatternsCtrl::onPatterns);
    on(StartupEvent::STARTUP_REST_SERVICES_COMPLETE, &BingoPatternsCtrl::onStartupComplete);
}

void BingoPatternsCtrl::onGet() {
    logger().info("[STARTUP] Ask rest for patterns");
    dispatch(PatternsEvent());
}

void BingoPatternsCtrl::onPatterns(const PatternsResponseEvent& answer) {
    logger().info("[STARTUP] Received patterns from Rest");
    for (BingoPatternsVO& set : extractPatternsFromData(answer.data["patterns"]))
        model->addPatterns(std::move(set));
}

void BingoPatternsCtrl::onStartupComplete() { beans().remove(*this); }

} // namespace bingo
