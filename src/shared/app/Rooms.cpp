/*
 * Reads a room's special squares from JSON and keeps the list of rooms and the selected place in
 * it. The selection is an index, not a room, so a change to the list can put another room in front
 * without a word to listeners.
 */
#include "src/shared/app/Rooms.h"

#include "src/shared/util/Find.h"

namespace bingo {

bool readJson(const Json& json, std::vector<SpecialSquareSD>& squares) {
    squares.clear();
    for (const Json& item : json.items())
        if (const auto square = platform::deserialize<SpecialSquareSD>(item)) squares.push_back(*square);
    return true;
}

void RoomModel::updateCurrentRoomInfo(int players, int instances) {
    if (const RoomPtr room = currentSelectedRoom()) {
        room->nbPlayers = players;
        room->nbRooms = instances;
    }
}

RoomPtr RoomModel::getRoomById(std::string_view id) const { return findBy(rooms, &RoomVO::id, id); }

int RoomModel::getRoomIndexById(std::string_view id) const {
    const auto room =
        std::find_if(rooms.begin(), rooms.end(), [&](const RoomPtr& other) { return other->id == id; });
    // 0 is also the index of the first room, so a caller who must tell the two apart needs
    // getRoomById().
    return room == rooms.end() ? 0 : static_cast<int>(room - rooms.begin());
}

std::vector<RoomPtr> RoomModel::getRangeRoomByLevels(int low, int high) const {
    std::vector<RoomPtr> unlocked;
    for (const RoomPtr& room : rooms) {
        const auto level = static_cast<std::int64_t>(room->unlockLevel);
        // The old level is left out and the new one counts: from 4 to 6 gives the rooms of levels
        // 5 and 6.
        if (room->enabled() && level > low && level <= high) unlocked.push_back(room);
    }
    return unlocked;
}

void RoomModel::selectRoom(int index) {
    const int count = static_cast<int>(rooms.size());
    selected_ = index > count - 1 ? 0 : index < 0 ? count - 1 : index;
    selectionChanged.tell();
}

RoomPtr RoomModel::currentSelectedRoom() const {
    // With no rooms the index lies outside the list, and the answer is null.
    const auto place = static_cast<std::size_t>(selected_);
    return place < rooms.size() ? rooms[place] : nullptr;
}

void RoomModel::setFeaturedRoom(std::string_view id) {
    for (const RoomPtr& room : rooms) room->featured = room->id == id;
}

} // namespace bingo
