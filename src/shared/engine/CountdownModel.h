#pragma once

#include "platform/core/Bean.h"

namespace bingo {

/// The seconds until the next round starts.
class CountdownModel final : public platform::Bean {
public:
    void preDestroy() override { destroy(); }

    /// How long the room counts down when the server doesn't say it, in milliseconds.
    void setDefaultTime(int milliseconds) { defaultTime_ = milliseconds / 1000; }
    /// What the server says is left, in milliseconds. From one second on it starts a countdown.
    void setCustomTime(int milliseconds);
    /// The length of the next countdown, in seconds.
    int time() const { return time_; }

    /// Begins anew, also while a countdown runs.
    void start();
    /// Stops, and forgets both times.
    void destroy();

    /// Told down to 0, and -1 from then on.
    platform::Observable<int> seconds;

private:
    void tick();

    int defaultTime_ = 0, time_ = 0;
    std::shared_ptr<platform::Timer> timer_;
};

} // namespace bingo
