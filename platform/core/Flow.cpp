#include "platform/core/Flow.h"

#include <stdexcept>

namespace platform {

struct Flow::Step {
    using Begin = std::function<std::shared_ptr<Tie>()>;

    std::function<void()> run = {};
    std::function<std::shared_ptr<Tie>(std::size_t)> listen = {};
    EventKind kind{""};
    bool early = false, listening = false;
    std::vector<Begin> otherwise = {}, limits = {};
    std::vector<std::shared_ptr<Tie>> ties = {};
    std::function<void()> answer = {};
};

Flow::Flow(Dispatcher& heard, std::function<void(const Event&)> send, Owner* owner)
    : heard_(heard), send_(std::move(send)), owner_(owner) {
    if (!send_) send_ = [&heard](const Event& event) { heard.dispatch(event); };
}

Flow::~Flow() = default;

Owner& Flow::owner() const {
    if (!owner_) throw std::logic_error("a flow without an owner calls no methods");
    return *owner_;
}

Flow& Flow::add(Step step) {
    steps_.push_back(std::make_unique<Step>(std::move(step)));
    return *this;
}

Flow& Flow::addEvent(const Event* made) {
    return add({.run = [this, event = std::shared_ptr<const Event>(made)] { send_(*event); }});
}

Flow& Flow::addCall(const Callback& call) { return add({.run = call}); }

Flow& Flow::waitFor(const EventKind& kind) {
    return addWait(kind, &copyOf<Event>, Callback::of<>([] {}));
}

Flow& Flow::addWait(const EventKind& kind, Copy copy, const Callback& handler) {
    const auto listen = [this, kind, copy, handler](std::size_t at) {
        return heard_.add(kind, Callback::of<Event>([this, at, copy, handler](const Event& event) {
                              if (const std::shared_ptr<const Event> kept{copy(event)})
                                  arrived(at, [kept, handler] { handler(kept.get()); });
                          }));
    };
    return add({.listen = listen, .kind = kind, .early = true});
}

Flow& Flow::addFailure(const EventKind& kind, Test matches, const Callback& handler) {
    const auto onEvent = [this, matches, handler, at = steps_.size() - 1](const Event& event) {
        if (!over_ && (!matches || matches(event))) giveUp(at, handler, &event);
    };
    steps_.back()->otherwise.push_back([=, this] { return heard_.add(kind, Callback::of<Event>(onEvent)); });
    return *this;
}

Flow& Flow::addLimit(double seconds, const Callback& handler) {
    steps_.back()->limits.push_back([this, seconds, handler, at = steps_.size() - 1] {
        return Loop::current().patience(seconds, [=, this] { giveUp(at, handler, nullptr); });
    });
    return *this;
}

Flow& Flow::addOnFail(const Callback& handler) {
    failed_.push_back(handler);
    return *this;
}

void Flow::giveUp(std::size_t at, const Callback& handler, const Event* reason) {
    if (!handler) return arrived(at, [] {});
    fail();
    handler(reason);
}

Flow& Flow::wait(double seconds) {
    return add({.listen = [this, seconds](std::size_t at) -> std::shared_ptr<Tie> {
        return Loop::current().timer(seconds, 1, [this, at] { arrived(at, [] {}); });
    }});
}

Flow& Flow::all(std::vector<std::reference_wrapper<Flow>> flows) {
    std::vector<std::shared_ptr<Owner>> parts;
    for (Flow& flow : flows) parts.push_back(flow.shared_from_this());
    return add({.listen = [this, parts](std::size_t at) -> std::shared_ptr<Tie> {
        const auto left = std::make_shared<std::size_t>(parts.size());
        if (parts.empty()) arrived(at, [] {});
        for (const auto& part : parts) {
            auto& flow = static_cast<Flow&>(*part);
            flow.failed_.push_back([this] { fail(); });
            flow.done_.push_back([this, at, left] {
                if (--*left == 0) arrived(at, [] {});
            });
            keep(std::shared_ptr<Tie>(part, &flow));
        }
        for (const auto& part : parts)
            if (!over_) static_cast<Flow&>(*part).start();
        return nullptr;
    }});
}

void Flow::start() {
    if (running_ || over_) return;
    running_ = true;
    self_ = shared_from_this();
    goOn();
}

void Flow::listenAt(std::size_t at) {
    if (at >= steps_.size()) return;
    Step& step = *steps_[at];
    if (!step.listen || step.listening) return;
    if (at > at_) {
        const Step& before = *steps_[at - 1];
        if (!step.early || (before.listen && before.kind == step.kind && !before.answer)) return;
    }
    step.listening = true;
    for (const auto& other : step.otherwise) step.ties.push_back(other());
    auto tie = step.listen(at);
    if (tie) step.ties.push_back(tie);
    if (over_ || step.answer || at < at_)
        for (const auto& done : std::exchange(step.ties, {})) done->end();
}

void Flow::arrived(std::size_t at, std::function<void()> answer) {
    if (over_ || at < at_ || steps_[at]->answer) return;
    steps_[at]->answer = std::move(answer);
    for (const auto& tie : std::exchange(steps_[at]->ties, {})) tie->end();
    if (at == at_) goOn();
}

void Flow::goOn() {
    const Turn turn;
    while (!over_) {
        if (at_ == steps_.size()) {
            const auto done = std::exchange(done_, {});
            kill();
            for (const auto& call : done) call();
            return;
        }
        const std::size_t here = at_;
        Step& step = *steps_[here];
        listenAt(here + 1);
        if (!step.listen) {
            ++at_;
            std::exchange(step.run, {})();
            continue;
        }
        listenAt(here);
        if (at_ != here) continue;
        if (!step.answer) {
            if (over_) return;
            for (const auto& limit : std::exchange(step.limits, {})) step.ties.push_back(limit());
            return;
        }
        ++at_;
        if (at_ < steps_.size() && steps_[at_]->listen) {
            listenAt(at_);
            listenAt(at_ + 1);
        }
        const auto answer = step.answer;
        answer();
    }
}

void Flow::fail() {
    if (over_) return;
    const auto failed = std::exchange(failed_, {});
    kill();
    for (const auto& call : failed) call();
}

void Flow::kill() {
    if (std::exchange(over_, true)) return;
    for (const auto& step : steps_)
        for (const auto& tie : std::exchange(step->ties, {})) tie->end();
    endTies();
    const auto self = std::exchange(self_, nullptr);
}

} // namespace platform
