#pragma once

namespace platform {

/// The device's clock, in whole milliseconds since 1970. It goes with the loop's wall clock.
double deviceTime();

} // namespace platform
