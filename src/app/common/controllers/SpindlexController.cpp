/*
 * Builds the spindlex module once the maintenance check lets it, and takes it down on request.
 * Success and failure of the module are passed on as the application's own events. Both a new init
 * and a clear go through dropModule(), so at most one module is held.
 */
#include "src/app/common/controllers/SpindlexController.h"

#include "platform/core/Beans.h"
#include "src/app/login/CheckMaintenanceEvent.h"
#include "src/shared/event/app/AppEvents.h"
#include "src/shared/event/app/ModuleEvent.h"
#include "src/spindlex/SpindlexModule.h"

namespace bingo {

void SpindlexController::postConstruct() {
    on(AppEvent::INIT_SPINDLEX, &SpindlexController::init);
    on(ModuleEvent::SPINDLEX_MODULE_INITIALIZED, [this] { dispatch(AppEvent::SPINDLEX_INITIALIZED); });
    on(InitFailedEvent::TYPE, [this](const InitFailedEvent& failure) {
        // The filter also keeps fail() from setting itself off, since it dispatches the same event
        // type with another value.
        if (failure.data == ModuleEvent::INIT_SPINDLEX_MODULE) fail();
    });
    on(AppEvent::CLEAR_SPINDLEX, [this] {
        dropModule();
        dispatch(AppEvent::SPINDLEX_CLEARED);
    });
}

void SpindlexController::init() {
    dropModule();
    // A fresh owner for each attempt; dropping it makes a late answer to an earlier check void.
    entry_ = make<Owner>();
    const auto goOn = [this] { beans().add(module_ = make<SpindlexModule>()); };
    dispatch(CheckMaintenanceEvent(entry_.get(), goOn, [this] { fail(); }));
}

void SpindlexController::fail() { dispatch(InitFailedEvent(AppEvent::INIT_SPINDLEX)); }

void SpindlexController::dropModule() {
    entry_ = nullptr;
    // The member is cleared before the removal runs, while the temporary pointer keeps the module
    // alive until remove() returns.
    if (module_) beans().remove(*std::exchange(module_, nullptr));
}

} // namespace bingo
