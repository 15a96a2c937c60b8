#include "src/gamescene/sidebar/controllers/SideBarController.h"

#include "src/app/common/events/SideBarEvent.h"
#include "src/app/common/events/SoundEvent.h"
#include "src/shared/event/app/RequestEvents.h"

namespace bingo {

void SideBarController::postConstruct() {
    on(SideBarEvent::OPEN_LEADERBOARD, &SideBarController::onOpenLeaderboard);
    on(SideBarEvent::OPEN_DRAWBOARD, &SideBarController::onOpenDrawboard);
    on(SideBarEvent::OPEN_CHAT, &SideBarController::onOpenChat);
    on(SideBarEvent::CLOSE_CHAT, &SideBarController::onCloseChat);
}

void SideBarController::onOpenLeaderboard() {
    dispatch(SoundEvent::BUTTON_CLICK_SOUND);
    dispatch(SideBarEvent::CLOSE_DRAWBOARD);
    dispatch(SideBarEvent::CLOSE_CHAT);
}

void SideBarController::onOpenDrawboard() {
    dispatch(SoundEvent::BUTTON_CLICK_SOUND);
    if (screen->isPhone()) return;
    dispatch(SideBarEvent::CLOSE_LEADERBOARD);
    dispatch(SideBarEvent::CLOSE_CHAT);
}

void SideBarController::onOpenChat() {
    dispatch(SoundEvent::BUTTON_CLICK_SOUND);
    dispatch(SideBarEvent::CLOSE_DRAWBOARD);
    if (!screen->isPhone()) return dispatch(SideBarEvent::CLOSE_LEADERBOARD);
    // During a round a phone's balances are out of sight anyway, and stay so.
    if (!navigation->isPlayingGame) dispatch(HeaderEvent::HIDE_INVENTORY);
    dispatch(HeaderEvent::HIDE_SETTINGS_BUTTON);
}

void SideBarController::onCloseChat() {
    if (!screen->isPhone()) return;
    dispatch(SoundEvent::BUTTON_CLICK_SOUND);
    if (!navigation->isPlayingGame) dispatch(HeaderEvent::SHOW_INVENTORY);
    dispatch(HeaderEvent::SHOW_SETTINGS_BUTTON);
}

} // namespace bingo
