#pragma once

#include "src/lobby/common/LobbyParts.h"

namespace platform {
class ScrollContainer;
}

namespace bingo {

class BingoClubItem;
class UserVO;

/// The friend bar: the player, a row of friends or a button that asks for them, and a tile that invites more.
/// It waits below the screen. What the player does there is a BingoClubViewEvent.
class BingoClubSkin final : public StripSkin {
public:
    // What it is built of.
    platform::TextureAtlas rewardTextureAtlas;
    bool canGetFbFriends = false;
    std::shared_ptr<UserVO> playerData;
    std::optional<std::vector<std::shared_ptr<UserVO>>> friends;

    void preDestroy() override;
    /// Builds the bar in its place, from where it slides away unless it is shown.
    void initialize() override;
    void show() override;
    void hide() override { slide_.forward(); }
    bool isOpen() const { return isOpen_; }

    void updateCurrentPageGiftingState(const std::string& friendId);
    void collectGift(const std::string& friendId);

private:
    void addCloseTab(platform::Container& bar);
    void addList(platform::Container& bar);
    void addConnectButton(platform::Container& bar);
    void tellTap(platform::DisplayObject& object, const EventType<Event>& event);
    void onClosed();

    std::shared_ptr<platform::ScrollContainer> list_;
    std::map<std::string, std::shared_ptr<BingoClubItem>> items_;
    platform::Timeline slide_{this};
    bool isOpen_ = false;
};

} // namespace bingo
