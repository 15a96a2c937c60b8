#pragma once

#include <functional>

namespace art {

// Does it for every number below the count, on all cores. The first exception stops the rest and is thrown
// here.
void inParallel(size_t count, const std::function<void(size_t)>& action);

} // namespace art
