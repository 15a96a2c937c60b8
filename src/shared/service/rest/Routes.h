#pragma once

#include "src/net/API.h"
#include "src/shared/event/rest/InputEvents.h"
#include "src/shared/event/rest/RestServiceErrorEvent.h"

#include <memory>

namespace bingo {

/// A request event's type, that of its answer, and how the answer is made of a reply: none if it can't be
/// read.
struct Exchange {
    EventKind request, answer;
    std::function<std::unique_ptr<InputRestEvent>(const Json&)> read;
};

/// The game's servers, in the order of the service's list.
enum class BackEnd { BINGO, QENT, MULTI_PLAYER };

/// Makes what has to be asked when a request of this player got no answer; none if there is nothing to ask.
using Question = std::optional<OutputRestEvent> (*)(const std::string& userId,
                                                    const RestServiceErrorEvent& error);

/// All that is asked then, again and again until it is known. There is no default, so that no route forgets
/// it.
struct WhenLost {
    template <class... More> WhenLost(Question first, More... more) : questions{first, more...} {}
    std::vector<Question> questions;
    /// Only requests that cost the player coins or cash have them: what must be known before another is sent.
    std::vector<Question> beforeSale;
    bool isSale() const { return !beforeSale.empty(); }
};

/// Where a request goes. Its fields fill the places in the path that have their names; the others are the
/// form.
struct Route {
    std::string_view action; // names the route in errors and logs
    const char *verb, *path;
    Exchange exchange;
    WhenLost whenLost;
    BackEnd server = BackEnd::BINGO;
    ResourceAuthMode auth = ResourceAuthMode::ALL;
};
extern const std::vector<Route> routes;
/// None if no route takes requests of this kind.
const Route* routeOf(const EventKind& request);

} // namespace bingo
