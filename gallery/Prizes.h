#pragma once

#include "gallery/Lobby.h"

namespace bingo {
class ZorvikBoardSkin;
}

namespace gallery {

/// The lobby's player with the servers' rewards, and a collection of the first room that is well under way:
/// its first suite is complete, and the second lacks only its first item.
class Collector : public Lobby {
public:
    explicit Collector(platform::Stage& stage);
    void showCollections(const std::vector<std::string>& wonItems = {});
};

/// The daily board's screen alone, with the first prizes of a special event or of an ordinary day.
bingo::ZorvikBoardSkin& showChipBoard(Game& game, bool isSpecial, bool hasFreeChip);

} // namespace gallery
