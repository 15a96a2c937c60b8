#include "src/app/common/controllers/SpindlexController.h"

#include "platform/core/Beans.h"
#include "src/app/login/CheckMaintenanceEvent.h"
#include "src/shared/event/app/AppEvents.h"
#include "src/shared/event/app/ModuleEvent.h"
#include "src/shared/event/app/RequestEvents.h"
#include "src/shared/event/rest/InputEvents.h"
#include "src/shared/event/rest/OutputEvents.h"
#include "src/shared/event/rest/RestServiceErrorEvent.h"
#include "src/spindlex/SpindlexModule.h"

namespace bingo {

void SpindlexController::postConstruct() {
    on(AppEvent::INIT_SPINDLEX, &SpindlexController::init);
    on(AppEvent::CLEAR_SPINDLEX, [this] {
        dropModule();
        dispatch(AppEvent::SPINDLEX_CLEARED);
    });
}

void SpindlexController::init() {
    dropModule();
    entry_ = make<Owner>();
    dispatch(CheckMaintenanceEvent(
        entry_.get(), [this] { spin(); }, [this] { fail(); }));
}

void SpindlexController::spin() {
    beans().add(module_ = make<SpindlexModule>(rooms->currentSelectedRoom()->id));
    platform::Flow& steps = flow();
    entry_->keep(std::static_pointer_cast<platform::Flow>(steps.shared_from_this()));
    steps.dispatch(UserGetDataEvent::SPINDLEX_SPIN, mainUser->userVO)
        .waitFor(UserSpindlexSpinResponseEvent::TYPE)
        .orElse(RestErrorFor(UserSpindlexSpinEvent::TYPE), &SpindlexController::fail)
        .dispatch(ModuleEvent::INIT_SPINDLEX_MODULE)
        .waitFor(ModuleEvent::SPINDLEX_MODULE_INITIALIZED)
        .orElse(InitErrorFor(ModuleEvent::INIT_SPINDLEX_MODULE), &SpindlexController::fail)
        .dispatch(AppEvent::SPINDLEX_INITIALIZED)
        .start();
}

void SpindlexController::fail() { dispatch(InitFailedEvent(AppEvent::INIT_SPINDLEX)); }

void SpindlexController::dropModule() {
    entry_ = nullptr;
    if (module_) beans().remove(*std::exchange(module_, nullptr));
}

} // namespace bingo
