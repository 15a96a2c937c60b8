#pragma once

#include "gallery/Shop.h"

namespace gallery {

/// All that the lobby stands on, for a guest of level 17 who has played before. Nobody answers its requests.
class Lobby : public Shop {
public:
    explicit Lobby(platform::Stage& stage);

    /// The player is one of the social network, with so many friends in the bar.
    void addFriends(int count);
    /// The lobby is built, but its carousel takes no taps yet.
    void build();
    void enter();
    void leave();
};

} // namespace gallery
