#include "tests/src/app/Play.h"

#include "desktop/LocalPlay.h"
#include "gallery/Player.h"
#include "src/app/Main.h"

#include <fstream>

namespace bingo {

void Play::play(std::initializer_list<const char*> script, std::function<void(practice::BackEnds&)> prepare) {
    for (std::ofstream file(home / "script"); const char* line : script) file << line << '\n';
    platform::Application application(
        {.offscreen = true, .fastClock = true, .drive = home / "script", .seed = 1});
    Surroundings surroundings{{files, home / "data", home / "cache"}};
    desktop::LocalPlay local(application, surroundings, {.saves = home / "servers"});
    if (prepare) prepare(*local.servers.backEnds);
    const auto game = platform::make<Main>(application, surroundings);
    const auto player = platform::make<gallery::Player>(application, game->beans);
    EXPECT_EQ(application.run(), 0);
}

} // namespace bingo
