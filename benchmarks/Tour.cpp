/*
 * Plays the game off screen by a script and reports its speed, draw calls, allocations and memory.
 * Each figure is registered as a benchmark of its own before main; the first to run plays the
 * whole tour, and the others look up their value in the map it left. The script's words reach the
 * functions here through the application's commands. What they measure goes to note, which drops
 * it until the first round is over.
 */
#include "benchmarks/Allocations.h"
#include "benchmarks/WorkingTime.h"
#include "desktop/LocalPlay.h"
#include "gallery/Player.h"
#include "platform/display/Painter.h"
#include "practice/BackEnds.h"
#include "src/app/Main.h"
#include "src/shared/app/Ads.h"
#include "src/shared/event/app/AppEvents.h"
#include "src/shared/event/app/NavigationEvents.h"
#include "tests/TemporaryFolder.h"

#include <benchmark/benchmark.h>
#include <nlohmann/json.hpp>

#include <fstream>
#include <iostream>

using namespace bingo;
using namespace platform;

namespace {

constexpr double FRAME = 1.0 / 30;

/// A line of the system's report on this program.
double megabytes(const std::string& what) {
    std::ifstream status("/proc/self/status");
    double kilobytes = 0;
    // Goes through the report word by word; the number after the label is in kilobytes, so 204800
    // gives 200. The label needs its colon, and one that isn't found gives 0.
    for (std::string word; status >> word;)
        if (word == what) status >> kilobytes;
    return kilobytes / 1024;
}

/// The real game, played twice through `benchmarks/tour.txt` and all rooms. The second time, when the art is
/// in the cache, it measures. Each figure is the worst that it met.
class Tour {
public:
    static const std::map<std::string, double>& figures() {
        // A static local, so the tour is played once however many figures are asked for.
        static const auto found = Tour().play();
        return found;
    }

private:
    std::string script() const {
        std::ofstream file(home_ / "script");
        const auto data = [](const std::string& name) {
            return nlohmann::json::parse(std::ifstream("practice/data/" + name + ".json")).at(name);
        };
        file << "play benchmarks/start.txt\n";
        for (const int level : {60, 61}) {
            // The tour's round brings the next level.
            const int experience = data("levels").at(level).at("experience").get<int>() - 1;
            file << "servers " << nlohmann::json{{"player", {{"level", level}, {"experience", experience}}}}
                 << '\n';
            file << "play benchmarks/tour.txt\n";
            for (const auto& room : data("rooms"))
                file << "enter " << room.at("id").get<std::string>() << "\nplay benchmarks/room.txt\n";
            file << "toured\n";
        }
        return home_ / "script";
    }

    std::map<std::string, double> play() {
        // Writing 5 has the kernel set VmHWM back to the present size. The stream is a temporary,
        // so it is written out by the end of this statement.
        std::ofstream("/proc/self/clear_refs") << 5; // the peak of what ran before
        Application application({.offscreen = true, .fastClock = true, .drive = script(), .seed = 1});
        Surroundings surroundings{{"build/app", home_ / "data", home_ / "cache"}};
        desktop::LocalPlay local(application, surroundings, {});
        local.servers.backEnds->featuredSince = local.servers.world.date(); // the same room on any date
        const auto game = make<Main>(application, surroundings);
        const auto player = make<gallery::Player>(application, game->beans);
        auto& commands = application.commands;
        // The commands hold references to locals of this function, which is enough because they
        // are called while run is under way below.
        commands["enter"] = [&](const std::string& room) { enter(application, game->beans.events(), room); };
        commands["measure"] = [&](const std::string& screen) { measure(application, screen); };
        commands["look"] = [&](auto&) { application.drawNow(); };
        commands["open"] = [&](const std::string& popup) { open(game->beans, popup); };
        commands["toured"] = [&](auto&) { toured(); };
        // Without a buffer std::cout drops what the game prints. Putting the buffer back also
        // clears the error state this leaves.
        auto* const console = std::cout.rdbuf(nullptr);
        const int status = application.run();
        std::cout.rdbuf(console);
        // An empty map makes every line report that the tour broke off.
        return status == 0 ? figures_ : decltype(figures_){};
    }

    void note(const std::string& name, double value) {
        if (!afterFirst_) return;
        // A new entry starts at 0, so a figure never falls below that: memory that shrank is
        // reported as a growth of 0.
        figures_[name] = std::max(figures_[name], value);
        if (std::getenv("BENCH_EACH")) std::cerr << place_ << ' ' << name << ' ' << value << '\n';
    }

    /// Up to its first picture, which readies the art for drawing.
    void enter(Application& application, Dispatcher& events, const std::string& room) {
        bool isBuilt = false;
        // Listens before the command is given, so the event isn't missed if it comes during it.
        // The handler refers to isBuilt and is therefore ended before this function returns.
        const auto hearing = events.listen(AppEvent::GAME_SCENE_INITIALIZED, [&] { isBuilt = true; });
        Loop& loop = Loop::current();
        place_ = room;
        const double seconds = workingTime([&] {
            application.commands["room"](room);
            // Gives up after 30 seconds of the loop's own clock, about 900 steps, not of real
            // time.
            for (const double end = loop.now() + 30; !isBuilt && loop.now() < end; loop.step(FRAME))
                loop.settle();
            application.drawNow();
        });
        hearing->end();
        if (!isBuilt) throw std::runtime_error("the room isn't built");
        note("room_entry", seconds * 1000);
    }

    /// Five seconds in which nobody touches anything. A frame is still if no ball or message comes in it, as
    /// in most. The script doesn't listen meanwhile.
    void measure(Application& application, const std::string& screen) {
        const auto script = std::exchange(Dispatcher::overhear, nullptr);
        Drawing drawing;
        // 150 frames at 30 a second are the five seconds. A fixed array takes no memory from the
        // heap, so keeping the counts doesn't add to them.
        std::array<std::size_t, 150> asked;
        std::size_t calls = 0;
        const double step = workingTime([&] {
            for (std::size_t& count : asked) {
                const std::size_t before = allocations();
                Loop::current().step(FRAME);
                Painter(drawing, application.stage().naturalBounds()).draw(application.stage());
                // Counts both the step and the painting of the frame.
                count = allocations() - before;
                calls = std::max(calls, drawing.callCount);
            }
        });
        std::ranges::sort(asked);
        note(screen + "_step", step * 1000 / asked.size());
        note(screen + "_draws", static_cast<double>(calls));
        // The median: frames with a ball or a message sort to the upper end and don't touch it
        // while more than half are still.
        note(screen + "_still_frame_allocations", static_cast<double>(asked[asked.size() / 2]));

        // One drawing ahead of the timing, so that whatever the first one has to prepare isn't
        // counted.
        application.drawNow();
        // The first round's values are dropped anyway, so one frame is enough there.
        const int frames = afterFirst_ ? 30 : 1;
        const double drawn = workingTime([&] {
            for (int i = 0; i < frames; ++i) Loop::current().step(FRAME), application.drawNow();
        });
        note(screen + "_frame", drawn * 1000 / frames);
        Dispatcher::overhear = script;
    }

    /// Those that no button of a newcomer's lobby leads to.
    static void open(Beans& beans, const std::string& popup) {
        // The names are tried one after another, the last four by how the event's text ends. One
        // that fits nothing opens nothing and gives no error.
        Dispatcher& events = beans.events();
        if (popup == "ad")
            events.dispatch(DataEvent<std::shared_ptr<const AdVO>>(
                LobbyAdsEvent::SHOW_FEATURED_ROOM_POPUP, beans.find<AdsModel>()->getAdById("ad_1")));
        if (popup == "board")
            events.dispatch(DataEvent<bool>(LobbyNavigationEvent::SHOW_DAILY_ZORVIK, false));
        if (popup == "collections")
            events.dispatch(DataEvent<std::vector<std::string>>(AppEvent::OPEN_COLLECTIONS, {}));
        for (const auto& type :
             {LobbyNavigationEvent::SHOW_OFFERS_POPUP, LobbyNavigationEvent::SHOW_STARTER_PACK,
              AppEvent::OPEN_GAME_GUIDE, AppEvent::OPEN_FACEBOOK_REWARD})
            if (std::string_view(type.text()).ends_with(popup)) events.dispatch(Event(type));
    }

    void toured() {
        note("tour_peak_memory", megabytes("VmHWM:"));
        // Must come before the next line, which replaces the value it compares with. With 300
        // after the first round and 310 after the second, the growth is 10; in the first round
        // note drops it.
        note("tour_memory_growth", megabytes("VmRSS:") - afterFirst_.value_or(0));
        afterFirst_ = megabytes("VmRSS:");
    }

    const TemporaryFolder home_;
    std::map<std::string, double> figures_;
    // Resident megabytes at the end of the latest round; while it is empty the first round is
    // still running.
    std::optional<double> afterFirst_;
    std::string place_; // the room that was entered last
};

/// Before all other benchmarks, whose leavings would count as its memory.
[[gnu::constructor(101)]] void registerLines() {
    // Static, because the benchmarks refer to these entries long after this function has returned.
    // Each name must equal one passed to note, where the part before the underscore may be the
    // screen given to measure; otherwise the line reports a broken tour.
    static constexpr std::pair<const char*, const char*> lines[] = {
        {"room_step", "ms"},        {"room_draws", "calls"},
        {"lobby_draws", "calls"},   {"room_still_frame_allocations", "allocations"},
        {"room_entry", "ms"},       {"room_frame", "ms"},
        {"lobby_frame", "ms"},      {"wheel_frame", "ms"},
        {"tour_peak_memory", "MB"}, {"tour_memory_growth", "MB"}};
    for (const auto& line : lines)
        benchmark::RegisterBenchmark(line.first, [&line = line](benchmark::State& state) {
            if (!Tour::figures().contains(line.first)) return state.SkipWithError("the tour broke off");
            // The figure is in the counter; the time shown beside it is only that of the lookup.
            for (auto _ : state) state.counters[line.second] = Tour::figures().at(line.first);
        })->Iterations(1);
}

} // namespace
