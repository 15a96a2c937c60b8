/*
 * Runs one script against a fresh game and local servers, and expects the program to end with 0.
 * What must outlast the run lies in the fixture's home folder, so a test may call this repeatedly
 * to play later starts.
 */
#include "tests/src/app/Play.h"

#include "desktop/LocalPlay.h"
#include "gallery/Player.h"
#include "src/app/Main.h"

#include <fstream>

namespace bingo {

void Play::play(const std::vector<std::string>& script, std::function<void(practice::BackEnds&)> prepare) {
    // The stream lives just as long as the loop, so the file is complete and closed before the
    // script is read.
    for (std::ofstream file(home / "script"); const std::string& line : script) file << line << '\n';
    const char* const seed = std::getenv("PLAY_SEED");
    platform::Application application({.height = isPhone ? 720 : 800,
                                       .dpi = isPhone ? 320.0 : 160.0,
                                       .offscreen = true,
                                       .fastClock = true,
                                       .log = log,
                                       .drive = home / "script",
                                       .seed = seed ? std::stoi(seed) : 1});
    // The loop counts in seconds: 2 hours become 7200.
    platform::Loop::current().standStill(hoursLater * 3600);
    Surroundings surroundings{{files, home / "data", home / "cache"}};
    desktop::LocalPlay local(application, surroundings, {.saves = home / "servers"});
    local.phone.order(phoneOrders);
    local.servers.backEnds->givesDailyChip = false;                     // its board would cover every lobby
    local.servers.backEnds->featuredSince = local.servers.world.date(); // the same room on any date
    // Comes before the game is made, so that faults set here already meet its first requests.
    if (prepare) prepare(*local.servers.backEnds);
    const auto game = platform::make<Main>(application, surroundings);
    const auto player = platform::make<gallery::Player>(application, game->beans);
    for (const auto& [name, command] : commands)
        application.commands[name] = std::bind_front(command, std::ref(game->beans));
    EXPECT_EQ(application.run(), 0);
}

} // namespace bingo
