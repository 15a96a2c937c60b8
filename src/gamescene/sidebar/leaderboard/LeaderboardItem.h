#pragma once

#include "platform/display/Container.h"
#include "platform/display/TextureAtlas.h"
#include "src/shared/app/Players.h"

namespace bingo {

/// One bingo on the leaderboard. It slides in as soon as it is made.
class LeaderboardItem : public platform::Container {
public:
    /// The places that have a background of their own, and a reward.
    static constexpr std::size_t PODIUM = 4;

    virtual void setReward(const RewardVO&) {}

protected:
    LeaderboardItem(UserVO& user, const platform::TextureAtlas& atlas, std::size_t place,
                    platform::Point size, const platform::Rect& picture);

    /// What slides in, and what fades in when that has come to rest.
    const std::shared_ptr<platform::Container> sliding, late;
};

/// Picture and place.
class LeaderboardPhoneItem final : public LeaderboardItem {
public:
    LeaderboardPhoneItem(const UserPtr& user, const platform::TextureAtlas& atlas, std::size_t place);
};

/// Place, picture, name and what the podium wins.
class LeaderboardTabletItem final : public LeaderboardItem {
public:
    LeaderboardTabletItem(UserPtr user, const platform::TextureAtlas& atlas, std::size_t place);
    void setReward(const RewardVO& reward) override;

private:
    void addName(bool isOnPodium);
    void addAmount(std::string_view icon, int amount, double x, double width);

    const UserPtr user_;
    const platform::TextureAtlas atlas_;
    std::shared_ptr<platform::Container> reward_;
};

} // namespace bingo
