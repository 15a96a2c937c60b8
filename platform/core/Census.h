#pragma once

#include <atomic>

namespace platform {

/// How many of these there are just now, for tests that look for what a scene leaves behind.
struct Census {
    /// Beans, display objects, flows, sounds.
    static inline std::atomic<int> owners;
    /// Whole pictures that textures are cut from.
    static inline std::atomic<int> surfaces;
    /// Those that ran in the loop's last step.
    static inline std::atomic<int> timers;
};

} // namespace platform
