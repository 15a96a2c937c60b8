/*
 * Drives one thread's time and brings in what other threads have done. A step takes in posted
 * calls and polls, then fires the timers that are due, then tells the frame handlers. Workers run
 * jobs outside the lock and leave their results in the same map as posted calls, so that handlers
 * run on the thread that steps the loop. The mutex covers only what the workers share; timers,
 * polls and the clock have no lock and belong to the stepping thread.
 */
#include "platform/core/Loop.h"

#include "platform/core/Census.h"
#include "platform/core/Log.h"
#include "platform/core/Mistakes.h"

#include <condition_variable>
#include <deque>
#include <map>
#include <mutex>
#include <stdexcept>
#include <thread>

namespace platform {

namespace {
Loop* theLoop = nullptr;
const Logger logger("platform::Loop");
} // namespace

struct Loop::Parts {
    double now = 0, stoodStill = 0;
    bool isWatched = true;
    std::uint64_t frame = 0;
    std::vector<std::shared_ptr<Timer>> timers;
    Handlers<double> frames;
    std::vector<std::pair<std::weak_ptr<Tie>, std::shared_ptr<std::function<bool()>>>> polls;

    std::mutex mutex;
    std::condition_variable wake, arrived;
    /// By the turn in which they were asked for, whichever worker was done first.
    std::map<std::uint64_t, std::function<void()>> posted;
    std::deque<std::pair<std::uint64_t, std::function<std::function<void()>()>>> jobs;
    // Numbers jobs and posted calls in one row. If job 0 and call 1 are both there at the next
    // intake, 0 goes first; a call doesn't wait for a job that still runs.
    std::uint64_t turns = 0;
    // Jobs queued or running, counted from work() until the result is stored.
    int busy = 0;
    bool closing = false;
    std::vector<std::thread> workers;

    void worker() {
        std::unique_lock lock(mutex);
        while (true) {
            wake.wait(lock, [&] { return closing || !jobs.empty(); });
            // Jobs still in the queue are dropped at closing.
            if (closing) return;
            auto [turn, job] = std::move(jobs.front());
            jobs.pop_front();
            lock.unlock();
            std::function<void()> result;
            try {
                // What the job holds is let go first, so that the game's thread is the last to hold it.
                result = std::exchange(job, nullptr)();
            } catch (...) {
                // The error is thrown again when the result is called, so guarded() meets it on
                // the loop's thread.
                result = [error = std::current_exception()] { std::rethrow_exception(error); };
            }
            lock.lock();
            --busy;
            if (result) posted[turn] = std::move(result);
            // Needed even without a result, since settle() waits for busy to reach 0.
            arrived.notify_all();
        }
    }

    bool takeIn() {
        decltype(posted) calls;
        {
            const std::lock_guard lock(mutex);
            // The calls run without the lock, so they may post again; what they post waits for the
            // next intake.
            calls.swap(posted);
        }
        for (const auto& [turn, call] : calls) guarded(call);
        bool moved = !calls.empty();
        std::erase_if(polls, [](const auto& poll) { return poll.first.expired(); });
        // Goes by index, and holds the tie and the function, because a poll may add others and so
        // move the vector's contents.
        for (std::size_t i = 0; i < polls.size(); ++i) {
            const auto alive = polls[i].first.lock();
            if (!alive || alive->ended()) continue;
            const auto poll = polls[i].second;
            guarded([&] { moved |= (*poll)(); });
        }
        return moved;
    }

    // Picks the earliest timer anew each round, as a handler may start or stop others. Equal times
    // go in the order of starting. From 1.0 to 1.5, a timer of 0.2 s due at 1.2 fires at 1.2 and
    // 1.4, and is next due at 1.6.
    void fireTimers(double until) {
        while (true) {
            std::shared_ptr<Timer> next;
            for (const auto& timer : timers)
                if (timer->due_ <= until + 1e-9 && timer->notBefore_ <= frame
                    && (!next || timer->due_ < next->due_))
                    next = timer;
            if (!next) break;
            // The handler sees the time its timer was due, so a timer it starts counts from there
            // and may still fire in this step.
            now = std::max(now, next->due_);
            // With 3 times, the runs at 0 and 1 set a next date, and the one at 2 stops the timer.
            // This comes before the handler, which may therefore reset and start it again.
            if (next->times_ > 0 && next->runs_ + 1 >= next->times_)
                next->stop();
            else {
                next->due_ += next->seconds_;
                // Without this, a timer of 0 seconds would stay due and the loop would never end.
                if (next->seconds_ <= 0) next->notBefore_ = frame + 1;
            }
            ++next->runs_;
            guarded(next->handler_);
        }
        now = until;
    }
};

Timer::Timer(double seconds, int times, std::function<void()> handler)
    : seconds_(std::max(0.0, seconds)), times_(times), handler_(std::move(handler)) {}

// Does nothing if the timer has ended, runs already or has used up its runs. The full interval
// counts anew, whatever was left at a stop. It relies on self_, which Loop::timer() sets first.
void Timer::start() {
    if (over_ || running_ || (times_ > 0 && runs_ >= times_)) return;
    auto& parts = *Loop::current().parts_;
    running_ = true;
    due_ = parts.now + seconds_;
    notBefore_ = seconds_ > 0 ? 0 : parts.frame + 1;
    parts.timers.push_back(self_.lock());
}

void Timer::stop() {
    // A timer may outlive the loop, and then there is no list to leave.
    if (!std::exchange(running_, false) || !theLoop) return;
    std::erase_if(theLoop->parts_->timers, [&](const auto& timer) { return timer.get() == this; });
}

void Timer::end() {
    over_ = true;
    stop();
}

// A count of 1 means that only the one who asks still holds the stopped timer.
bool Timer::ended() const { return over_ || (!running_ && self_.use_count() <= 1); }

void Timer::reset() {
    stop();
    runs_ = 0;
}

Loop::Loop() : parts_(std::make_unique<Parts>()) {
    if (theLoop) throw std::logic_error("there is a loop already");
    theLoop = this;
    for (int i = 0; i < 3; ++i) parts_->workers.emplace_back([this] { parts_->worker(); });
}

// Setting closing under the lock keeps a worker from missing it just before it sleeps. Jobs
// already running are waited for, while theLoop is still set.
Loop::~Loop() {
    {
        const std::lock_guard lock(parts_->mutex);
        parts_->closing = true;
    }
    parts_->wake.notify_all();
    for (auto& worker : parts_->workers) worker.join();
    theLoop = nullptr;
}

Loop& Loop::current() {
    if (!theLoop) throw std::logic_error("no loop runs");
    return *theLoop;
}

double Loop::now() const { return parts_->now; }
double Loop::wallClock() const { return parts_->now + parts_->stoodStill; }
std::uint64_t Loop::frame() const { return parts_->frame; }

std::shared_ptr<Timer> Loop::timer(double seconds, int times, std::function<void()> handler) {
    auto timer = std::make_shared<Timer>(seconds, times, std::move(handler));
    timer->self_ = timer;
    timer->start();
    return timer;
}

std::shared_ptr<Timer> Loop::patience(double seconds, std::function<void()> handler) {
    auto timer = this->timer(seconds, 1, std::move(handler));
    timer->isPatience_ = true;
    return timer;
}

void Loop::setWatched(bool isWatched) { parts_->isWatched = isWatched; }

std::shared_ptr<Tie> Loop::onFrame(std::function<void(double)> handler, int order) {
    // Handlers tells higher priorities first, so the order is negated. Each handler is guarded by
    // itself, so an error in one doesn't keep the frame from the rest.
    return parts_->frames.add(
        [handler = std::move(handler)](double seconds) { guarded([&] { handler(seconds); }); }, -order);
}

std::shared_ptr<Tie> Loop::onPoll(std::function<bool()> poll) {
    struct Poll final : Tie {
        bool over = false;
        void end() override { over = true; }
        bool ended() const override { return over; }
    };
    auto tie = std::make_shared<Poll>();
    // Only a weak hold: whoever wants the poll to go on must keep the returned tie.
    parts_->polls.emplace_back(tie, std::make_shared<std::function<bool()>>(std::move(poll)));
    return tie;
}

void Loop::post(std::function<void()> call) {
    const std::lock_guard lock(parts_->mutex);
    parts_->posted[parts_->turns++] = std::move(call);
    parts_->arrived.notify_all();
}

void Loop::work(std::function<std::function<void()>()> job) {
    const std::lock_guard lock(parts_->mutex);
    ++parts_->busy;
    parts_->jobs.emplace_back(parts_->turns++, std::move(job));
    parts_->wake.notify_one();
}

void Loop::step(double seconds) {
    auto& parts = *parts_;
    ++parts.frame;
    parts.takeIn();
    // Moves the due time along with the clock: due at 5 when it is 3, a step of 0.1 makes it 5.1
    // at 3.1, still 2 seconds away.
    if (!parts.isWatched)
        for (const auto& timer : parts.timers)
            if (timer->isPatience_) timer->due_ += seconds;
    parts.fireTimers(parts.now + seconds);
    parts.frames.tell(seconds);
    Census::timers = static_cast<int>(parts.timers.size());
}

void Loop::standStill(double seconds) { parts_->stoodStill += seconds; }

void Loop::run(double seconds) {
    constexpr double frame = 1.0 / 30;
    // The last frame may be shorter: 0.05 s is one frame of 0.033 and one of 0.017. The tolerance
    // avoids an extra frame for a rounding error.
    for (const double until = now() + seconds; now() < until - 1e-9;) step(std::min(frame, until - now()));
}

void Loop::wait(double seconds) {
    {
        std::unique_lock lock(parts_->mutex);
        // Returns at once if something is posted already. The game's clock doesn't move, and polls
        // are asked even if the time runs out.
        parts_->arrived.wait_for(lock, std::chrono::duration<double>(seconds),
                                 [&] { return !parts_->posted.empty(); });
    }
    parts_->takeIn();
}

void Loop::settle() {
    // Ends after three quiet rounds in a row; anything done, a new job or a new call starts the
    // count again. A job that never returns would hold this up for ever.
    for (int still = 0; still < 3;) {
        {
            // Nothing is taken in while a worker runs, so that their speed decides nothing.
            std::unique_lock lock(parts_->mutex);
            parts_->arrived.wait(lock, [&] { return parts_->busy == 0; });
        }
        const bool moved = parts_->takeIn();
        const std::lock_guard lock(parts_->mutex);
        still = moved || parts_->busy > 0 || !parts_->posted.empty() ? 0 : still + 1;
    }
}

void Loop::guarded(const std::function<void()>& call) {
    const Turn turn;
    try {
        call();
    } catch (const std::exception& error) {
        // The message goes in as an argument, so that a "{0}" inside it stays as it is.
        logger.error("{0}", error.what());
        noteMistake(error.what());
    }
}

} // namespace platform
