/*
 * Registers the lobby's voices and music with the sound system once, then follows two events: the
 * ready lobby brings the music to full volume, and a chosen room has its name spoken while the
 * music fades out. Both handlers count on postConstruct having prepared the sounds they ask for.
 */
#include "src/lobby/common/LobbySoundCtrl.h"

#include "src/app/common/assets/AssetEnum.h"
#include "src/app/common/events/SoundEvent.h"
#include "src/shared/event/app/AppEvents.h"

namespace bingo {

namespace {
constexpr double FADE_MS = 1000;
}

void LobbySoundCtrl::postConstruct() {
    // The exchange returns the old flag, so the sounds are prepared in the first call only, while
    // the listeners below are registered in every call.
    if (!std::exchange(soundPrepared_, true)) {
        prepare(AssetEnum::VOICE_LOBBY_WELCOME, SoundChannelEnum::VOICE_CHANNEL_ID);
        for (const RoomPtr& room : roomModel->rooms)
            prepare(AssetEnum::VOICE_LOBBY_ROOM_PREFIX + room->id, SoundChannelEnum::VOICE_CHANNEL_ID);
        prepare(AssetEnum::MUSIC_LOBBY, SoundChannelEnum::MUSIC_CHANNEL_ID);
    }
    on(AppEvent::LOBBY_READY, &LobbySoundCtrl::onLobbyReady);
    on(AppEvent::ROOM_SELECTED, &LobbySoundCtrl::onRoomSelected);
}

void LobbySoundCtrl::prepare(const std::string& sound, const std::string& channel) {
    if (soundSystem->getSound(sound)) return; // a room that the catalogue lists twice
    soundSystem->addEmbedded({sound}, channel);
    logger().debug("lobby sound {0} ready to be used", sound);
}

void LobbySoundCtrl::onLobbyReady() {
    if (!std::exchange(welcomePlayed_, true)) soundSystem->play(AssetEnum::VOICE_LOBBY_WELCOME);
    // Dereferenced without a check, because prepare has put the music there before LOBBY_READY is
    // listened to.
    BasicSound& music = *soundSystem->getSound(AssetEnum::MUSIC_LOBBY);
    if (!music.isPlaying()) music.play(-1);
    music.fadeTo(1, FADE_MS);
}

void LobbySoundCtrl::onRoomSelected(const DataEvent<std::string>& room) {
    soundSystem->play(AssetEnum::VOICE_LOBBY_ROOM_PREFIX + room.data);
    soundSystem->getSound(AssetEnum::MUSIC_LOBBY)->fadeTo(0, FADE_MS);
}

} // namespace bingo
