/*
 * Turns a request to see a panel into steps that load its plugin and open it, and the news that it
 * is hidden into the event that clears it. Two tables hold the events for this, while the daily
 * panel is bound by hand because its request carries a flag that picks the open event. All
 * openings run through show(), which keeps a set of the panels still loading.
 */
#include "src/lobby/common/LobbyNavigationController.h"

#include "src/lobby/dailyzorvik/DailyZorvikEvents.h"
#include "src/lobby/mailbox/MailboxEvents.h"
#include "src/lobby/offers/OffersEvents.h"
#include "src/lobby/starterpack/StarterPackEvents.h"
#include "src/lobby/welcome/WelcomeEvents.h"
#include "src/shared/event/app/ModuleEvent.h"
#include "src/shared/event/app/NavigationEvents.h"
#include "src/shared/util/Patience.h"

namespace bingo {

namespace {

// The request comes from outside, init loads the plugin, ready tells that it is there and open
// shows it. A new panel also needs a row in closings and a PluginBoot in the lobby's beans.
constexpr struct {
    EventType<Event> request, init, ready, open;
} openings[] = {
    {LobbyNavigationEvent::SHOW_OFFERS_POPUP, OffersPluginEvent::INIT_OFFERS,
     OffersPluginEvent::OFFERS_INITIALIZED, OffersEvent::OPEN},
    {LobbyNavigationEvent::SHOW_STARTER_PACK, StarterPackPluginEvent::INIT_STARTER_PACK,
     StarterPackPluginEvent::STARTER_PACK_INITIALIZED, StarterPackEvent::OPEN},
    {LobbyNavigationEvent::SHOW_WELCOME, WelcomePluginEvent::INIT_WELCOME,
     WelcomePluginEvent::WELCOME_INITIALIZED, WelcomeEvent::OPEN},
};

constexpr struct {
    EventType<Event> hidden, clear;
} closings[] = {
    {LobbyNavigationEvent::DAILY_ZORVIK_HIDDEN, DailyZorvikPluginEvent::CLEAR_DAILY_ZORVIK},
    {LobbyNavigationEvent::OFFERS_HIDDEN, OffersPluginEvent::CLEAR_OFFERS},
    {LobbyNavigationEvent::STARTER_PACK_HIDDEN, StarterPackPluginEvent::CLEAR_STARTER_PACK},
    {LobbyNavigationEvent::WELCOME_HIDDEN, WelcomePluginEvent::CLEAR_WELCOME},
    {LobbyNavigationEvent::CLOSE_MAILBOX, MailboxPluginEvent::CLEAR_MAILBOX}, // it opens by itself
};

} // namespace

void LobbyNavigationController::postConstruct() {
    // These beans serve every stay. A name left from a stay that ended in the middle of loading
    // would block its panel from then on.
    loading_.clear();
    on(LobbyNavigationEvent::SHOW_DAILY_ZORVIK, [this](const DataEvent<bool>& noClose) {
        show(noClose.kind(), DailyZorvikPluginEvent::INIT_DAILY_ZORVIK,
             DailyZorvikPluginEvent::DAILY_ZORVIK_INITIALIZED,
             noClose.data ? ZorvikBoardEvent::OPEN_NO_CLOSE : ZorvikBoardEvent::OPEN_DEFAULT);
    });
    // The rows are captured by reference, which works because the tables last as long as the
    // program.
    for (const auto& row : openings)
        on(row.request, [this, &row] { show(row.request, row.init, row.ready, row.open); });
    for (const auto& row : closings) on(row.hidden, [this, &row] { dispatch(row.clear); });
}

void LobbyNavigationController::show(const EventKind& request, const Type& init, const Type& ready,
                                     const Type& open) {
    // A second request while the first is loading ends here, and the first one opens the panel.
    if (!loading_.insert(init.text()).second) return;
    // Runs on success and on failure, so the panel can be asked for again either way.
    const auto loaded = [this, init] { loading_.erase(init.text()); };
    // Names the request and not the init event, because whoever asked waits for an error of its
    // own request.
    const auto failed = [this, request] { dispatch(InitFailedEvent(request)); };
    flow()
        .dispatch(init)
        .waitFor(ready, loaded)
        .orElse(InitErrorFor(init), failed)
        .orElseAfter(OPTIONAL_STEP_SECONDS, failed) // the next request may find it there
        .onFail(loaded)
        .dispatch(open)
        .start();
}

} // namespace bingo
