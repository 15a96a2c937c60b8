#pragma once

#include "src/net/API.h"
#include "src/shared/event/rest/InputEvents.h"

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

/// Where a request goes. Its fields fill the places in the path that have their names; the others are the
/// form.
struct Route {
    std::string_view action; // names the route in errors and logs
    const char *verb, *path;
    Exchange exchange;
    BackEnd server = BackEnd::BINGO;
    ResourceAuthMode auth = ResourceAuthMode::ALL;
};
extern const std::vector<Route> routes;

} // namespace bingo
