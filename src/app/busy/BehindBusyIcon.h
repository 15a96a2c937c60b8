#pragma once

#include "src/shared/event/app/AppEvents.h"
#include "src/shared/framework/AppEventDispatcher.h"
#include "src/shared/util/AtEnd.h"

namespace bingo {

/// Asks and waits: the busy icon shows from the flow's first step until it is over, by its answer, by its
/// failure, or with its owner.
///
///     behindBusyIcon(flow(), *dispatcher).dispatch(request).waitFor(AnswerEvent::TYPE, &Shop::show)
///         .orElse(RestErrorFor(request), &Shop::sayNo).start();
inline platform::Flow& behindBusyIcon(platform::Flow& flow, AppEventDispatcher& bus) {
    flow.keep(atEnd([&bus] { bus.dispatchEvent(Event(AppEvent::CLOSE_BUSY_ICON)); }));
    return flow.dispatch(AppEvent::OPEN_BUSY_ICON);
}

/// Nobody says it. A flow's last step waits for it to end by one of the events that follow, each with a test
/// of whose it is: `.waitFor(EITHER).orElse(COMPLETE, isOurs, &Ad::show).orElse(FAILED, isOurs, &Ad::skip)`.
inline constexpr EventKind EITHER{"either"};

} // namespace bingo
