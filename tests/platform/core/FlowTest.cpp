/*
 * Runs flows of steps on a bus and a loop and checks what they did by one string. The fixture owns
 * the loop, the bus and the log; callbacks append short marks to the log, so comparing it whole
 * proves which steps ran and in what order. Events are dispatched by hand, and time passes only
 * when a test runs or steps the loop. Later tests cover timers, background work and log filters.
 */
#include "platform/core/Flow.h"
#include "tests/platform/core/Lines.h"

#include <gtest/gtest.h>

#include <future>
#include <stdexcept>

using namespace platform;

namespace {

struct Note final : Event {
    static constexpr EventType<Note> ASK{"ask"}, ANSWER{"answer"}, MORE{"more"}, BROKEN{"broken"};
    explicit Note(const EventType<Note>& type, int value = 0) : Event(type), value(value) {}
    const int value;
};

// Carries its event type and its condition together, so it can be handed to orElse or orGoOn as
// one argument: Broken{2} accepts a BROKEN note of value 2 and no other.
struct Broken {
    static constexpr auto TYPE = Note::BROKEN;
    bool operator()(const Note& note) const { return note.value == what; }
    int what;
};

struct Flows : testing::Test, Owner {
    Loop loop;
    Dispatcher bus;
    std::string log;

    // Returns a reference although the local pointer ends here, so the flow lives on only through
    // keep().
    Flow& flow() {
        const auto made = make<Flow>(bus);
        keep(made);
        return *made;
    }
    auto add(std::string text) {
        return [this, text] { log += text; };
    }
    auto addValue() {
        return [this](const Note& note) { log += std::to_string(note.value); };
    }
    // Ties end before the members go: callbacks capture this and write to the log, and the Owner
    // base is destroyed only after loop, bus and log.
    ~Flows() override { endTies(); }
};

TEST_F(Flows, HearAnAnswerGivenInsideTheRequest) {
    // Answers while the request is still being dispatched, so the flow must already hear ANSWER
    // before its own dispatch step is over: 4 + 1 gives "5".
    on(bus, Note::ASK, [this](const Note& ask) { bus.dispatch(Note(Note::ANSWER, ask.value + 1)); });
    flow().dispatch(Note::ASK, 4).waitFor(Note::ANSWER, addValue()).call(add("end")).start();
    EXPECT_EQ(log, "5end");
}

TEST_F(Flows, CompleteOnlyTheWaitOfTheEventsType) {
    flow()
        .waitFor(Note::ANSWER, addValue())
        .waitFor(Note::MORE, addValue())
        .waitFor(Note::MORE, addValue())
        .call(add("end"))
        .start();
    bus.dispatch(Note(Note::MORE, 1)); // early: kept for its turn
    EXPECT_EQ(log, "");
    bus.dispatch(Note(Note::ANSWER, 2));
    // Note 2 completes the first wait, then the kept note 1 completes the second at once; the
    // third wait is still open.
    EXPECT_EQ(log, "21");
    bus.dispatch(Note(Note::MORE, 3));
    // Note 3 has ended the last wait and the flow, so note 4 finds nobody and leaves no mark.
    bus.dispatch(Note(Note::MORE, 4));
    EXPECT_EQ(log, "213end");
}

TEST_F(Flows, GoOnAfterACallbackThatRaisesTheNextAnswer) {
    // MORE is raised inside the callback of the wait before it. If the flow listened for it only
    // after that callback returned, it would wait forever.
    flow()
        .waitFor(Note::ANSWER, [this] { bus.dispatch(Note(Note::MORE)); })
        .waitFor(Note::MORE, add("more"))
        .start();
    bus.dispatch(Note(Note::ANSWER));
    EXPECT_EQ(log, "more");
}

TEST_F(Flows, FailByTheNamedEventTimeOrPart) {
    const auto isTwo = [](const Note& note) { return note.value == 2; };
    flow()
        .waitFor(Note::ANSWER)
        .orElse(Note::BROKEN, isTwo, addValue())
        .onFail(add("!"))
        .call(add("never"))
        .start();
    bus.dispatch(Note(Note::BROKEN, 1));
    bus.dispatch(Note(Note::BROKEN, 2));
    bus.dispatch(Note(Note::ANSWER));
    // Value 1 fails the condition and value 2 ends the flow. The onFail step runs before the
    // callback of orElse, hence "!" before "2", and the later ANSWER revives nothing.
    EXPECT_EQ(log, "!2");
    flow().waitFor(Note::ANSWER).orElseAfter(5, add("late")).start();
    // 4.9 seconds stay under the limit of 5; the next 0.2 pass it.
    loop.run(4.9);
    EXPECT_EQ(log, "!2");
    loop.run(0.2);
    EXPECT_EQ(log, "!2late");
    log.clear();
    flow()
        .all({flow().waitFor(Note::MORE), flow().waitFor(Note::ANSWER).orElse(Note::BROKEN, add("b"))})
        .onFail(add("f"))
        .call(add("never"))
        .start();
    bus.dispatch(Note(Note::MORE));
    bus.dispatch(Note(Note::BROKEN));
    // One failed part fails the whole, though the other part was completed by MORE. The outer
    // onFail is heard before the part's own callback.
    EXPECT_EQ(log, "fb");
}

TEST_F(Flows, LosePatienceOnlyWhileThePlayerLooksOn) {
    flow().waitFor(Note::ANSWER).orElseAfter(5, add("late")).start();
    after(5, add("timer "));
    // Watched time adds up to 2.0, 4.9 and 5.1 seconds, so the limit of 5 passes in the last round
    // only, whatever the unwatched hours add. The plain timer may fire in an earlier round, which
    // the check inside the loop allows.
    for (const double stay : {2.0, 2.9, 0.2}) {
        EXPECT_TRUE(log.empty() || log == "timer ");
        loop.setWatched(false);
        loop.run(3600);
        loop.setWatched(true);
        loop.run(stay);
    }
    EXPECT_EQ(log, "timer late");
}

TEST_F(Flows, GoOnWithoutWhatTheyCanMiss) {
    flow()
        .waitFor(Note::ANSWER, add("never"))
        .orGoOn(Broken{1})
        .call(add("on"))
        .waitFor(Note::MORE)
        .orElse(Broken{2}, add("!"))
        .start();
    // The first 2 does nothing, as Broken{2} belongs to the later wait. The first 1 skips the
    // ANSWER wait without its callback and logs "on"; the second 1 no longer matters, and the last
    // 2 fails the MORE wait.
    for (const int what : {2, 1, 1, 2}) {
        log += std::to_string(what);
        bus.dispatch(Note(Note::BROKEN, what));
    }
    EXPECT_EQ(log, "21on12!");
}

TEST_F(Flows, RunPartsTogetherAndEndWithTheirOwner) {
    flow()
        .all({flow().dispatch(Note(Note::ASK)).waitFor(Note::MORE, add("m")),
              flow().waitFor(Note::ANSWER, add("a"))})
        .wait(1)
        .call(add("end"))
        .start();
    // The parts run side by side: the second is answered first, and the one-second wait begins
    // only when both are done.
    bus.dispatch(Note(Note::ANSWER));
    bus.dispatch(Note(Note::MORE));
    EXPECT_EQ(log, "am");
    loop.run(1.1);
    EXPECT_EQ(log, "amend");
    flow().waitFor(Note::ANSWER, add("never")).start();
    endTies();
    bus.dispatch(Note(Note::ANSWER));
    EXPECT_EQ(log, "amend");
}

TEST_F(Flows, TimersFireInOrderBetweenFrames) {
    const auto twice = timer(0.25, 2, add("t"));
    // The inner timer counts from 0.3, the moment of its parent, and not from the end of the
    // frame. So the step of one second gives t at 0.25, n at 0.4 and t at 0.5 before the frame
    // callback adds its bar.
    after(0.3, [this] { after(0.1, add("n")); });
    after(0, add("0"));
    loop.onFrame([this](double) { log += "|"; });
    loop.step(0);
    loop.step(1);
    EXPECT_EQ(log, "0|tnt|");
    // Both runs are used up, so start() alone does nothing; after reset() the timer fires again at
    // 0.25.
    twice->start();
    loop.step(1);
    EXPECT_EQ(log, "0|tnt||");
    twice->reset();
    twice->start();
    loop.step(0.3);
    EXPECT_EQ(log, "0|tnt||t|");
}

TEST_F(Flows, WorkersDoNotDelayTheEndOfWhatIsLetGo) {
    std::promise<void> begun, over;
    loop.work([&]() -> std::function<void()> {
        begun.set_value();
        over.get_future().wait();
        return {};
    });
    begun.get_future().wait();
    struct Guest final : Owner {
        explicit Guest(bool& gone) : gone(gone) {}
        ~Guest() override { gone = true; }
        bool& gone;
    };
    bool gone = false;
    // The result is dropped at once, so the guest must be destroyed right here while the worker is
    // still blocked.
    make<Guest>(gone);
    EXPECT_TRUE(gone);
    // Must come before settle(), or the worker would stay blocked; settling before the end of the
    // test matters because the worker refers to the local promises.
    over.set_value();
    loop.settle();
}

TEST_F(Flows, ErrorsFromOutsideStopAtTheirCall) {
    // The error at 0.1 must not keep the timer at 0.2 from firing in the same step, nor one failed
    // work the next one.
    after(0.1, [] { throw std::runtime_error("broken"); });
    after(0.2, add("on"));
    loop.work([]() -> std::function<void()> { throw std::runtime_error("broken"); });
    loop.work([this] { return add("worked"); });
    loop.settle();
    loop.step(1);
    EXPECT_EQ(log, "workedon");
}

TEST(Logs, ReachTargetsByFilterAndThreshold) {
    Lines lines(Level::Info, "game.*");
    const Logger inside("game.room::Card"), outside("net::Http");
    inside.warn("{0} of {1}, {2}", 3, true);
    inside.debug("quiet");
    outside.error("elsewhere");
    lines.threshold = Level::Off;
    inside.fatal("off");
    // A placeholder without an argument, {2}, stays as written. The debug line falls below the
    // threshold, the net logger outside the filter, and Off silences even fatal.
    EXPECT_EQ(lines.text, "warn game.room::Card 3 of true, {2}\n");
}

} // namespace
