#pragma once

#include "src/shared/app/Catalogues.h"

namespace bingo {

using platform::Observable;

/// How many of a room's eight letters are lit, and the bundle that buys the wheel's spin there.
struct SpindlexRoomProgressionVO {
    std::string roomId;
    int progress = 0;
    std::string goodBundleId;
    static constexpr auto table = fields(field("room_id", &SpindlexRoomProgressionVO::roomId),
                                         field("progress", &SpindlexRoomProgressionVO::progress),
                                         field("goods_bundle_id", &SpindlexRoomProgressionVO::goodBundleId));
};

/// The way to the prize wheel, room by room.
class SpindlexProgressionModel final : public platform::Bean {
public:
    void registerRoomProgression(SpindlexRoomProgressionVO progression);
    int getProgressionByRoomId(const std::string& roomId) const;
    std::string getGoodBundleIdByRoomId(const std::string& roomId) const;
    void updateProgression(int progress, const std::string& goodBundleId, const std::string& roomId);
    void forgetPlayer() { rooms_.clear(); }

private:
    std::map<std::string, SpindlexRoomProgressionVO> rooms_;
};

/// What the server drew for this visit to the wheel.
struct SpindlexModel final : platform::Bean {
    std::vector<int> spinResults;
};

struct SpindlexRewardVO {
    std::string wheelValue;
    RewardPtr rewardVO;
};

enum class ZorvikBoardEventEnum { DEFAULT, CASH, KEYS, COINS, ENERGY };
constexpr std::array<std::string_view, 5> enumIds(ZorvikBoardEventEnum) {
    return {"default_event", "cash_event", "keys_event", "coins_event", "energy_event"};
}

/// The daily chip board: where the chip falls from, and what is played for.
struct ZorvikBoardModel final : platform::Bean {
    std::string positionSelected;
    int tier = 0;
    bool hasChip = false; // free or bought
    /// The id of a player who has paid for a chip that hasn't fallen yet.
    std::string chipPaidBy;

    /// Empty until the servers have told them. While they are asked, what they told last may be out of date.
    std::string rewardPrefix, eventType;
    bool isEventPending = false;
    bool isSpecial() const { return !eventType.empty() && eventType != idOf(ZorvikBoardEventEnum::DEFAULT); }
};

/// The rewards portal's badge.
struct SessionMModel final : platform::Bean {
    Observable<bool> isEnabled;
    Observable<int> unclaimedAchievementCount;
    int pendingAchievements = 0;
};

} // namespace bingo
