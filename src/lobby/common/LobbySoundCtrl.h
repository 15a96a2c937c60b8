#pragma once

#include "src/shared/app/Rooms.h"
#include "src/shared/framework/BaseController.h"
#include "src/soundsystem/SoundStage.h"

namespace bingo {

/// The lobby's host and band: a welcome once in a run, the chosen room's name, and music that goes on in
/// silence while the player is in a room.
class LobbySoundCtrl final : public BaseController {
public:
    void postConstruct() override;

private:
    void prepare(const std::string& sound, const std::string& channel);
    void onLobbyReady();
    void onRoomSelected(const DataEvent<std::string>& room);

    Inject<SoundStage> soundSystem{this};
    Inject<RoomModel> roomModel{this};
    bool soundPrepared_ = false, welcomePlayed_ = false;
};

} // namespace bingo
