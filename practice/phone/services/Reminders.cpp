/*
 * Keeps reminders by code and fires those whose time has come. The schedule and cancel calls only
 * edit the kept data through change(). A pass of fire() at start and then on a repeating timer
 * finds what is due, logs it and moves or removes it. What falls due outside play is parked in
 * missed_ until showMissed() hangs it as a banner.
 */
#include "platform/device/Clock.h"
#include "practice/phone/Service.h"

namespace practice::phone {

namespace {

/// The phone's reminders. One that falls due while the player is away hangs as a banner when they are back;
/// one that finds them playing is only a log line. Any repeat counts as weekly.
class Reminders final : public Service {
    void start() override {
        answer("schedule", [this](const Arguments& given) {
            change([&](auto& all) { all[given[0].text()] = given[1]; });
        });
        answer("cancel",
               [this](const Arguments& given) { change([&](auto& all) { all.erase(given[0].text()); }); });
        answer("cancelAll", [this](const Arguments&) { change([](auto& all) { all.clear(); }); });

        // Whatever is already due at start counts as missed, whether or not the game is active by
        // now.
        fire(true);
        every(1, [this] {
            fire(!phone().isGameActive);
            if (phone().isGameActive) showMissed();
        });
    }

    void change(const std::function<void(Json::Object&)>& how) {
        Json::Object all = kept.members();
        how(all);
        // A change without effect, such as cancelling an unknown code, writes nothing.
        if (kept == Json(all)) return;
        kept = all;
        save();
    }

    void fire(bool isMissed) {
        const double now = platform::deviceTime(), week = 7 * 24 * 3600e3;
        // The loop needs its own copy, because change() replaces kept while it runs.
        const Json pending = kept;
        for (const auto& [code, reminder] : pending.members()) {
            if (reminder["fireDate"].number() > now) continue;
            logger().info("Reminder: {0}", reminder["body"].text());
            // There is one slot, so of several missed in one pass the last one visited gets the
            // banner.
            if (isMissed) missed_ = {code, reminder};
            change([&, &code = code](Json::Object& all) {
                // The next date counts from now, not from the old date: a weekly reminder three
                // weeks overdue fires once and is next due in seven days.
                if (all[code]["repeat"].flag())
                    all[code].member("fireDate") = now + week;
                else
                    all.erase(code);
            });
        }
    }

    void showMissed() {
        // Emptying the slot while reading it makes each banner show once; an empty code means that
        // nothing waits.
        const auto [code, reminder] = std::exchange(missed_, {});
        if (code.empty()) return;
        phone().screen.showBanner(reminder["title"].text(), reminder["body"].text(),
                                  [this, code = code] { notify("opened", code); });
    }

    std::pair<std::string, Json> missed_;
};

const Installed reminders = install<Reminders>("reminders", "local.notifications");

} // namespace

} // namespace practice::phone
