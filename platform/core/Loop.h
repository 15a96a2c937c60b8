#pragma once

#include "platform/core/Handlers.h"

#include <memory>

namespace platform {

/// Calls back once, a number of times, or for ever. It runs between frames and events, never inside a
/// handler, and a timer that has done its runs starts again only after a reset.
class Timer final : public Tie {
public:
    Timer(double seconds, int times, std::function<void()> handler);

    void start();
    void stop();
    /// Stops, and forgets the runs done.
    void reset();
    bool running() const { return running_; }

    /// Stops for good.
    void end() override;
    /// One that is only stopped stays its owner's, as long as somebody could start it again.
    bool ended() const override;

private:
    friend class Loop;
    double seconds_;
    int times_;
    std::function<void()> handler_;
    int runs_ = 0;
    bool running_ = false, over_ = false, isPatience_ = false;
    double due_ = 0;
    std::uint64_t notBefore_ = 0;
    std::weak_ptr<Timer> self_;
};

/// The heart of the one game thread: its clock, timers, work that comes from outside, and frames. There is
/// one at a time. The program steps it in real time, a test by hand.
class Loop {
public:
    Loop();
    ~Loop();
    Loop(const Loop&) = delete;
    static Loop& current();

    /// Seconds since the loop began.
    double now() const;
    /// The same with the standstills, as a clock on the wall would tell it. Dates go by this one.
    double wallClock() const;
    std::uint64_t frame() const;

    /// A started timer; 0 times is for ever.
    std::shared_ptr<Timer> timer(double seconds, int times, std::function<void()> handler);
    /// Called once, when the player has looked on for so long. In the background nobody's patience runs out.
    std::shared_ptr<Timer> patience(double seconds, std::function<void()> handler);
    void setWatched(bool isWatched);
    /// Called at every frame with the seconds since the last. Lower orders first.
    std::shared_ptr<Tie> onFrame(std::function<void(double)> handler, int order = 0);
    /// Asked between frames to do what has become possible, and to say whether anything was done.
    std::shared_ptr<Tie> onPoll(std::function<bool()> poll);

    /// From any thread: called between frames.
    void post(std::function<void()> call);
    /// Runs a job on a worker; what it returns is called between frames.
    void work(std::function<std::function<void()>()> job);

    /// Goes on by some time: outside work, timers in their order, then one frame.
    void step(double seconds);
    /// Time has passed without the game, as when the device slept: timers and motion go on where they were.
    void standStill(double seconds);
    /// Goes on in frames of 1/30 s.
    void run(double seconds);
    /// Sleeps for some real time, or until something comes from outside, and takes that in.
    void wait(double seconds);
    /// Lets sockets and workers finish all they can do without time passing.
    void settle();

    /// Calls something on behalf of the outside: what it throws is logged, and the program goes on.
    static void guarded(const std::function<void()>& call);

private:
    friend class Timer;
    struct Parts;
    std::unique_ptr<Parts> parts_;
};

} // namespace platform
