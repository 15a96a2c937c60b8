#pragma once

#include "platform/core/Bean.h"
#include "src/shared/app/Payload.h"

namespace bingo {

/// What a podium place, a special square, a level, a score on the wheel, a suite or a chip slot gives.
struct RewardVO {
    std::string id;
    int experience = 0, coins = 0, cash = 0, keys = 0, energy = 0, chests = 0;
    int powerups = 0, collectionItems = 0; // drawn at random
    int maxEnergy = 0;
    static constexpr auto table = fields(
        field("id", &RewardVO::id), field("experience", &RewardVO::experience),
        field("coins", &RewardVO::coins), field("cash", &RewardVO::cash), field("keys", &RewardVO::keys),
        field("energy", &RewardVO::energy), field("chests", &RewardVO::chests),
        field("payload.random_powerups.amount", &RewardVO::powerups),
        field("payload.random_collection_items.amount", &RewardVO::collectionItems),
        field("max_energy", &RewardVO::maxEnergy));
};
using RewardPtr = std::shared_ptr<const RewardVO>;

/// The rewards by id, as the server told them once. All who hold a reward hold the same record.
class RewardModel final : public platform::Bean {
public:
    void addReward(RewardVO reward);
    RewardPtr getRewardById(const std::string& id) const;

private:
    std::map<std::string, RewardPtr> rewards_;
};

struct LevelVO {
    int id = 0;
    int experience = 0; // at which the level begins
    std::string rewardId;
    RewardPtr rewardVO;
    static constexpr auto table = fields(field("id", &LevelVO::id), field("experience", &LevelVO::experience),
                                         field("reward_id", &LevelVO::rewardId));
};
using LevelPtr = std::shared_ptr<LevelVO>;

/// The levels in their order. They are found by place, counted from 1.
class LevelModel final : public platform::Bean {
public:
    void addLevel(LevelVO level);
    LevelPtr getLevelById(int id) const;
    /// The one after; at the top the last itself.
    LevelPtr getNextLevelById(int id) const;
    const std::vector<LevelPtr>& getAllLevels() const { return levels_; }

private:
    std::vector<LevelPtr> levels_;
};

struct PowerupVO {
    std::optional<PowerupEnum> id;
    std::string name, description;
    int coins_cost = 0, cash_cost = 0; // for one use; 0 is not sold for that
    bool enabled = false;
    static constexpr auto table =
        fields(field("id", &PowerupVO::id), field("name", &PowerupVO::name),
               field("description", &PowerupVO::description), field("coins_cost", &PowerupVO::coins_cost),
               field("cash_cost", &PowerupVO::cash_cost), field("enabled", &PowerupVO::enabled));
};
using PowerupPtr = std::shared_ptr<const PowerupVO>;

/// The power-ups as the server sells them.
class PowerupModel final : public platform::Bean {
public:
    /// A record of no known kind is left out.
    void addPowerup(PowerupVO powerup);
    PowerupPtr getPowerupById(std::optional<PowerupEnum> kind) const;
    /// Those in use, in the order of the kinds.
    std::vector<PowerupEnum> getEnabledPowerups() const;

private:
    std::map<PowerupEnum, PowerupPtr> powerups_;
};

} // namespace bingo
