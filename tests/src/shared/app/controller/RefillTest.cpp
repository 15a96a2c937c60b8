/*
 * Checks the ticket refill timer: its countdown, its start and stop notices and its requests for
 * fresh user data. The timer's hooks and the event listeners write into one string, so an
 * expectation covers both what happened and in which order. A test calls start() first, which
 * registers beans and listeners before it sends the first event.
 */
#include "platform/core/Beans.h"
#include "src/shared/app/controller/energy/EnergyRefillController.h"
#include "src/shared/event/app/RequestEvents.h"

#include <gtest/gtest.h>

using namespace bingo;

namespace {

/// It is 12:00:00, and five tickets of twelve are left.
struct Refill : testing::Test {
    struct Hooked final : EnergyRefillController {
        void onTimerStarted() override { told += "started "; }
        void onTimerStopped() override { told += "stopped "; }
        std::string told;
    };

    platform::Loop loop;
    platform::Beans beans;
    std::shared_ptr<MainUserModel> user = make<MainUserModel>();
    std::shared_ptr<EnergyRefillModel> refill = make<EnergyRefillModel>();
    std::shared_ptr<Hooked> timer = make<Hooked>();

    void start(const char* period, const char* reference) {
        const auto settings = make<SettingsModel>();
        const auto time = make<ServerTimeModel>();
        settings->setSettingById(SettingEnum::ENERGY_AUTOREFILL_PERIOD, period);
        time->setNow(platform::parseDate("2020-01-01T12:00:00")->time_since_epoch().count());
        user->userVO = std::make_shared<UserVO>();
        user->inventory = {.energy = 5, .energy_autorefill_reference = reference, .maxEnergy = 12};
        beans.addAll({{make<AppEventDispatcher>()},
                      {make<TimeUtil>()},
                      {settings},
                      {time},
                      {user},
                      {refill},
                      {timer}});
        beans.events().listen(EnergyRefillEvent::TIMER_STARTED, [this] { timer->told += "ON "; });
        beans.events().listen(EnergyRefillEvent::TIMER_STOPPED, [this] { timer->told += "OFF "; });
        beans.events().listen(UserGetDataEvent::UPDATES, [this] { timer->told += "ask "; });
        say(EnergyRefillEvent::INITIALIZE);
    }
    void say(const EventKind& type) { beans.events().dispatch(Event(type)); }
    // Reading empties the log, so an expectation covers only what happened since the last read.
    std::string told() { return std::exchange(timer->told, {}); }
};

TEST_F(Refill, CountsDownAlsoInSleepAndAsksOnce) {
    start("900000", "2020-01-01T11:57:54.300");
    // The reference lies 125.7 seconds back; cut to 125 whole seconds, that leaves 900 - 125 =
    // 775.
    EXPECT_EQ(refill->remainingTimer, 775);
    say(EnergyRefillEvent::INITIALIZE);
    say(InventoryEvent::POWERUP_UPDATED);
    // Three events in all, yet a single ON: a timer that already runs is not announced again.
    EXPECT_EQ(told(), "started ON started ");

    loop.standStill(770);
    loop.run(2);
    EXPECT_EQ(refill->remainingTimer, 3);
    loop.run(60);
    // The 57 seconds after zero bring no second request, and running out does not call the stop
    // hook.
    EXPECT_EQ(told(), "OFF ask ");
    EXPECT_EQ(refill->remainingTimer, 0);
}

TEST_F(Refill, StopsWhenTheTicketsAreFull) {
    start("900000", "2020-01-01T12:00:05.300");
    // Exactly full and more than full must both stop the timer; the five tickets set at the end of
    // a pass start it again.
    for (const int tickets : {12, 20}) {
        // The reference is 5.3 seconds ahead, cut to 5, so 900 + 5 = 905.
        EXPECT_EQ(refill->remainingTimer, 905);
        EXPECT_EQ(told(), "started ON ");
        user->inventory.energy = tickets;
        say(InventoryEvent::UPDATED);
        EXPECT_EQ(told(), "stopped OFF ") << tickets;
        EXPECT_EQ(refill->remainingTimer, 0);
        user->inventory.energy = 5;
        say(InventoryEvent::UPDATED);
    }
}

TEST_F(Refill, AsksEverMoreRarelyWhileNothingComes) {
    start("soon", "no date");
    int asked = 0;
    // The gaps double from 2 to 32 seconds, so a seventh request would come at 126, after the loop
    // has ended.
    for (int second = 0; second < 100; ++second, loop.run(1))
        if (told().find("ask") != std::string::npos) ++asked, say(InventoryEvent::UPDATED);
    EXPECT_EQ(asked, 6); // at 0, 2, 6, 14, 30 and 62 seconds
}

} // namespace
