#pragma once

#include "platform/display/Container.h"
#include "platform/display/Image.h"
#include "platform/display/TextureAtlas.h"
#include "platform/motion/Timeline.h"
#include "src/shared/app/Players.h"

namespace bingo {

/// A place on the friend bar: somebody's picture and bingos in a frame, or, without anybody, an invitation to
/// add a friend.
class BingoClubTile : public platform::Container {
public:
    static constexpr double WIDTH = 244, HEIGHT = 232;
    BingoClubTile(const platform::TextureAtlas& atlas, std::string_view frame, UserVO* user = nullptr);
};

/// A friend's tile, with a gift box that rocks while it can be collected. A tap bubbles as
/// BingoClubViewEvent::COLLECT_GIFT, until the gift of the day is known to be gone.
class BingoClubItem final : public BingoClubTile {
public:
    BingoClubItem(const platform::TextureAtlas& atlas, const platform::TextureAtlas& rewards, UserPtr user);

    const UserPtr userData;

    /// Shows what the servers have said of the gift.
    void updateGiftingState();
    /// Shows what the gift held.
    void collectGift();

private:
    void onTapped();
    void showBox(bool isAvailable);

    const platform::TextureAtlas atlas_, rewards_;
    std::shared_ptr<platform::Image> box_, emptyBox_;
    platform::Timeline rocking_{this}, collecting_{this};
};

} // namespace bingo
