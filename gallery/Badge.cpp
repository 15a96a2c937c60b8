#include "gallery/Badge.h"

#include "gallery/Gallery.h"
#include "src/app/sessionMNotification/SessionMNotifMediator.h"
#include "src/shared/app/Extras.h"
#include "src/shared/event/app/RequestEvents.h"

namespace gallery {

using namespace bingo;

Game& withBadge(platform::Stage& stage) {
    Game& game = Game::on(stage);
    auto& portal = game.need<SessionMModel>();
    portal.isEnabled = true;
    portal.unclaimedAchievementCount = 7;
    game.open(sessionMNotifPlugin);
    return game;
}

const Scene badge{"badge",
                  [](platform::Stage& stage) { withBadge(stage).say(SessionMEvent::SHOW_NOTIFICATION); }};

} // namespace gallery
