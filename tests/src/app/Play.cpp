#include "tests/src/app/Play.h"

#include "gallery/Player.h"
#include "src/app/Main.h"
#include "src/shared/app/Players.h"

#include <fstream>

namespace bingo {

void Play::play(std::initializer_list<const char*> script, std::function<void(practice::BackEnds&)> prepare) {
    for (std::ofstream file(home / "script"); const char* line : script) file << line << '\n';
    platform::Application application(
        {.offscreen = true, .fastClock = true, .drive = home / "script", .seed = 1});
    Servers servers({}, home / "servers");
    FbOpenGraph::baseURL = servers.url() + "/social/";
    if (prepare) prepare(*servers.backEnds);
    const auto game = platform::make<Main>(
        application, Surroundings{{files, home / "data", home / "cache"},
                                  {"practice.test:80:127.0.0.1:" + std::to_string(servers.port())}});
    const auto player = platform::make<gallery::Player>(application, game->beans);
    EXPECT_EQ(application.run(), 0);
}

} // namespace bingo
