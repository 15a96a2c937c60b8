#include "src/shared/app/Catalogues.h"

#include "src/shared/util/Find.h"

namespace bingo {

void RewardModel::addReward(RewardVO reward) {
    auto id = reward.id;
    rewards_[std::move(id)] = std::make_shared<RewardVO>(std::move(reward));
}

RewardPtr RewardModel::getRewardById(const std::string& id) const { return findIn(rewards_, id); }

void LevelModel::addLevel(LevelVO level) {
    const auto after = std::upper_bound(levels_.begin(), levels_.end(), level.id,
                                        [](int id, const LevelPtr& other) { return id < other->id; });
    levels_.insert(after, std::make_shared<LevelVO>(std::move(level)));
}

LevelPtr LevelModel::getLevelById(int id) const {
    return id < 1 || id > static_cast<int>(levels_.size()) ? nullptr
                                                           : levels_[static_cast<std::size_t>(id - 1)];
}

LevelPtr LevelModel::getNextLevelById(int id) const {
    if (id < 0 || levels_.empty()) return nullptr;
    return levels_[std::min(static_cast<std::size_t>(id), levels_.size() - 1)];
}

void PowerupModel::addPowerup(PowerupVO powerup) {
    if (powerup.id) powerups_[*powerup.id] = std::make_shared<PowerupVO>(std::move(powerup));
}

PowerupPtr PowerupModel::getPowerupById(std::optional<PowerupEnum> kind) const {
    return kind ? findIn(powerups_, *kind) : nullptr;
}

std::vector<PowerupEnum> PowerupModel::getEnabledPowerups() const {
    std::vector<PowerupEnum> kinds;
    for (const auto& [kind, powerup] : powerups_)
        if (powerup->enabled) kinds.push_back(kind);
    return kinds;
}

} // namespace bingo
