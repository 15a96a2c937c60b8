#pragma once

#include "platform/core/Flow.h"

namespace bingo {

/// Steps that follow each other. A bean begins one with `flow()`: see there.
using Sequence = platform::Flow;

} // namespace bingo
