/*
 * Adds the loop's wall clock, in milliseconds, to a start time that is worked out once.
 */
#include "platform/device/Clock.h"

#include "platform/core/Loop.h"

#include <chrono>
#include <cmath>

namespace platform {

double deviceTime() {
    using namespace std::chrono;
    const double run = std::round(Loop::current().wallClock() * 1000);
    // Set on the first call only, so later changes to the system clock don't shift the result.
    static const double start =
        static_cast<double>(duration_cast<milliseconds>(system_clock::now().time_since_epoch()).count())
        - run;
    return start + run;
}

} // namespace platform
