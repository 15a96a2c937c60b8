/*
 * Checks how events reach their listeners, how observable values and lists report changes, and how
 * beans are injected, started and removed. Most tests let each listener add a mark to one string,
 * so that a single comparison shows who was called, how often and in what order. The string
 * belongs to the test and outlives the objects that write to it, which matters where an object
 * ends during a delivery.
 */
#include "platform/core/Beans.h"

#include <gtest/gtest.h>

#include <stdexcept>

using namespace platform;

namespace {

struct Ring final : Event {
    static constexpr EventType<Ring> TYPE{"ring", std::uint64_t{4}};
    static constexpr EventType<Ring> OTHER{"other ring"};
    explicit Ring(int times, const EventType<Ring>& type = TYPE) : Event(type), times(times) {}
    const int times;
};
// Has the same text as Ring::TYPE but another class, so a listener that takes a Ring must not be
// given it.
struct Stranger final : Event {
    static constexpr EventType<Stranger> TYPE{"ring"};
    Stranger() : Event(TYPE) {}
};

struct Hearer final : Owner {
    explicit Hearer(std::string& heard) : heard(heard) {}
    void ring(const Ring& ring) { heard += std::to_string(ring.times); }
    // Takes no event, so it can be called whatever class was sent.
    void any() { heard += "a"; }
    std::string& heard;
};

TEST(Events, ReachListenersInOrderOfPriorityThenOfAdding) {
    Dispatcher bus;
    std::string heard;
    const auto hearer = make<Hearer>(heard);
    hearer->on(bus, Ring::TYPE, &Hearer::any);
    hearer->on(
        bus, Ring::TYPE, [&] { heard += "z"; }, -1);
    hearer->on(bus, Ring::TYPE, &Hearer::ring);
    hearer->on(
        bus, Ring::TYPE, [&] { heard += "1"; }, 1);
    hearer->on(
        bus, Ring::TYPE, [&](const Ring&) { heard += "2"; }, 2);
    hearer->on(bus, Ring::TYPE, &Hearer::any); // counts once
    // The order is 2, 1, then the two of priority 0 as they were added, then -1. The method added
    // twice keeps its first place.
    EXPECT_TRUE(bus.dispatch(Ring(7)));
    EXPECT_EQ(heard, "21a7z");
    // The class is the same but the type is another, and nobody listens for it; dispatch tells so.
    EXPECT_FALSE(bus.dispatch(Ring(7, Ring::OTHER)));
    hearer->off(bus, Ring::TYPE, &Hearer::any);
    bus.dispatch(Stranger());
    EXPECT_EQ(heard, "21a7z1z"); // another class under the same text reaches only those who don't read it
}

TEST(Events, ReachTheMethodsOfEachBase) {
    struct Left : virtual Owner {
        virtual void hearLeft() { heard += "l"; }
        std::string heard;
    };
    struct Right : virtual Owner {
        virtual void hearRight() { heardToo += "r"; }
        std::string heardToo;
    };
    struct Both final : Left, Right {};
    Dispatcher bus;
    const auto both = make<Both>();
    both->on(bus, Ring::TYPE, &Both::hearLeft);
    // Right is not the first base of Both, so the call has to find the right part of the object. A
    // wrong one would leave its mark in the other string or nowhere.
    both->on(bus, Ring::TYPE, &Both::hearRight);
    bus.dispatch(Ring(1));
    EXPECT_EQ(both->heard + both->heardToo, "lr");
}

TEST(Events, ListenersComeAndGoWhileAnEventIsDelivered) {
    Dispatcher bus;
    std::string heard;
    auto last = make<Hearer>(heard);
    const auto first = make<Hearer>(heard);
    first->on(
        bus, Ring::TYPE,
        [&](const Ring& ring) {
            heard += "f";
            // Added during a delivery, it is passed over by that one despite its high priority,
            // and first heard in the nested one.
            first->on(
                bus, Ring::TYPE, [&] { heard += "n"; }, 9);
            last.reset();
            // The nested event has 0 times, which ends the recursion.
            if (ring.times > 0) bus.dispatch(Ring(ring.times - 1));
        },
        5);
    last->on(bus, Ring::TYPE, &Hearer::ring);
    bus.dispatch(Ring(1));
    EXPECT_EQ(heard, "fnf"); // the nested event is handled completely; the one who left hears nothing
}

TEST(Events, AHandlerMayEndItsOwnObject) {
    Dispatcher bus;
    std::string heard;
    auto self = make<Hearer>(heard);
    // A plain pointer is kept because self is empty after the reset. The dispatcher has to hold
    // the object until the handler returns; the second dispatch then finds nobody.
    self->on(bus, Ring::TYPE, [&, raw = self.get()] {
        self.reset();
        raw->any(); // still there until the delivery is over
    });
    bus.dispatch(Ring(1));
    bus.dispatch(Ring(1));
    EXPECT_EQ(heard, "a");
}

TEST(Values, TellRealChangesOnly) {
    Loop loop;
    std::string heard;
    const auto hearer = make<Hearer>(heard);
    Observable<int> value(3);
    hearer->bind(value, [&](int now) { heard += std::to_string(now); });
    hearer->watch(value,
                  [&](int now, int old) { heard += "(" + std::to_string(old) + std::to_string(now) + ")"; });
    // bind has already reported 3 at once, and the same value again is no change. The silent 4
    // calls nobody but is the old value when 5 comes, hence "(45)".
    value = 3;
    value.setSilently(4);
    value = 5;
    EXPECT_EQ(heard, "35(45)");
}

struct Item {
    Observable<int> count;
    // The list uses this to find the values whose changes it passes on.
    template <class V> void eachChange(V visit) { visit(count); }
};

TEST(Values, AListPassesOnTheChangesOfItsItems) {
    std::string heard;
    const auto hearer = make<Hearer>(heard);
    ObservableItems<Item> list;
    hearer->watch(list, [&](const ListChange<std::shared_ptr<Item>>& change) {
        heard += std::to_string(static_cast<int>(change.what)) + std::to_string(change.at) + " ";
    });
    const auto a = std::make_shared<Item>(), b = std::make_shared<Item>();
    list.reset();
    list.add(a);
    list.insert(0, b);
    a->count = 1;
    list.remove(a);
    a->count = 2;
    list.reset();
    // Each pair is the kind of change and the place. The reset of the empty list reports nothing,
    // the item's change comes from place 1 because b was put before it, and once removed it is no
    // longer heard.
    EXPECT_EQ(heard, "00 00 41 11 20 ");
}

struct Lamp {
    virtual ~Lamp() = default;
    virtual int light() const = 0;
};
struct Desk final : Bean, Lamp {
    explicit Desk(std::string& log) : log(log) {}
    int light() const override { return 5; }
    void postConstruct() override {
        log += "desk ";
        // Registered at each start, so the listener has to go when the bean is removed; otherwise
        // a desk that came back would ring twice.
        on(Ring::TYPE, &Desk::rung);
    }
    void preDestroy() override { log += "bye "; }
    void rung() { log += "ring "; }
    std::string& log;
};
struct Reader final : Bean {
    explicit Reader(std::string& log) : log(log) {}
    // Uses the lamp, so injection has to be finished before this hook is called.
    void postConstruct() override { log += "reader" + std::to_string(lamp->light()) + (none ? "!" : " "); }
    std::string& log;
    Inject<Lamp> lamp{this, "lamp"};
    Inject<Loop> none{this, Need::Optional};
};
struct Sleeper final : Bean {
    Inject<Lamp> lamp{this, "lamp", Need::Optional};
};

TEST(Beans, ForgetWhatHasGoneWhenTheyComeBack) {
    Beans beans;
    std::string log;
    const auto sleeper = make<Sleeper>();
    beans.addAll({{make<Desk>(log), "lamp"}, {sleeper}});
    EXPECT_TRUE(sleeper->lamp);
    beans.remove(*sleeper);
    // The test holds no pointer to the desk, so a sleeper that kept its old lamp would point to
    // nothing.
    beans.remove(*beans.find<Bean>("lamp"));
    beans.add(sleeper);
    EXPECT_FALSE(sleeper->lamp);
}

TEST(Beans, AreInjectedAndHookedInOrderAndMayComeBack) {
    Beans beans;
    std::string log;
    const auto desk = make<Desk>(log);
    const auto reader = make<Reader>(log);
    EXPECT_THROW(Beans().add(make<Reader>(log)), std::logic_error);
    // The reader comes before the lamp it needs, so the whole batch has to be known before
    // injection starts. The hooks then run in the order given.
    beans.addAll({{reader}, {desk, "lamp"}});
    // A bean that is already there isn't started again, just as the second remove below doesn't
    // say "bye" twice.
    beans.add(desk);
    EXPECT_EQ(log, "reader5 desk ");
    beans.remove(*desk);
    beans.remove(*desk);
    beans.events().dispatch(Ring(1));
    beans.add(desk, "lamp");
    beans.events().dispatch(Ring(1));
    EXPECT_EQ(log, "reader5 desk bye desk ring ");
    EXPECT_EQ(beans.find<Lamp>("lamp"), desk.get());
}

} // namespace
