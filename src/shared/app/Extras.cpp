#include "src/shared/app/Extras.h"

#include "platform/core/Log.h"
#include "src/shared/util/Find.h"

namespace bingo {

namespace {
const platform::Logger logger("com.varno.bingo.shared.app::SpindlexProgressionModel");
}

void SpindlexProgressionModel::registerRoomProgression(SpindlexRoomProgressionVO progression) {
    const std::string id = progression.roomId;
    if (rooms_.contains(id))
        logger.info(
            "SpindlexProgressionModel.registerRoomProgression() : room with id {0} already registered", id);
    rooms_[id] = std::move(progression);
}

int SpindlexProgressionModel::getProgressionByRoomId(const std::string& roomId) const {
    return findIn(rooms_, roomId).progress;
}

std::string SpindlexProgressionModel::getGoodBundleIdByRoomId(const std::string& roomId) const {
    return findIn(rooms_, roomId).goodBundleId;
}

void SpindlexProgressionModel::updateProgression(int progress, const std::string& goodBundleId,
                                                 const std::string& roomId) {
    const auto room = rooms_.find(roomId);
    if (room == rooms_.end())
        return logger.error(
            "SpindlexProgressionModel.updateProgression() : room with id {0} is not registered", roomId);
    room->second.progress = progress;
    room->second.goodBundleId = goodBundleId;
}

} // namespace bingo
