/*
 * Listens for each request in a table and dispatches the paired answer as soon as it is heard,
 * taking nothing over from the request.
 */
#include "src/app/ComingFeatures.h"

#include "src/lobby/dailyzorvik/DailyZorvikEvents.h"
#include "src/shared/event/app/ModuleEvent.h"
#include "src/shared/event/app/NavigationEvents.h"
#include "src/shared/event/app/RequestEvents.h"

namespace bingo {

namespace {
using Type = EventType<Event>;

// Both columns hold plain Event types, so SHOW_COLLECTIONS is rebuilt from its text to fit.
const struct {
    Type request, answer;
} rows[] = {
    // Scenes.

    // Panels.
    {DailyZorvikPluginEvent::INIT_DAILY_ZORVIK, DailyZorvikPluginEvent::DAILY_ZORVIK_INITIALIZED},
    {ZorvikBoardEvent::OPEN_NO_CLOSE, LobbyNavigationEvent::DAILY_ZORVIK_SHOWN},
    {CollectionsPluginEvent::INIT_COLLECTIONS, CollectionsPluginEvent::COLLECTIONS_INITIALIZED},
    {CollectionsPluginEvent::CLEAR_COLLECTIONS, CollectionsPluginEvent::COLLECTIONS_CLEARED},

    // After a round.
    {Type(CollectionsEvent::SHOW_COLLECTIONS.text()), AppEvent::CLOSE_COLLECTIONS},
};
} // namespace

void ComingFeatures::postConstruct() {
    // Capturing the row by reference works because the table lives as long as the program.
    for (const auto& row : rows) on(row.request, [this, &row] { dispatch(row.answer); });
}

} // namespace bingo
