#include "src/gamescene/endgamesequence/mysterylocks/LockContent.h"

#include "platform/core/Random.h"

namespace bingo {

namespace {
double chance() { return platform::Random::get().between(0, 1); }

/// Those of the wheel's suite are won on the wheel.
std::vector<CollectionItemPtr> leastOwnedFirst(const CollectionSuitesVO& suites) {
    std::vector<CollectionItemPtr> items = suites.coins;
    items.insert(items.end(), suites.cash.begin(), suites.cash.end());
    std::ranges::stable_sort(items, {}, [](const CollectionItemPtr& item) { return item->quantity.get(); });
    return items;
}
} // namespace

std::string LockVO::toString() const {
    std::string text = "LockVO content :";
    const auto line = [&](const std::string& name, int count) {
        text += "\n" + name + " : " + std::to_string(count);
    };
    line("coins", coins), line("energy", energy), line("keys", keys);
    for (const auto& [kind, count] : powerups.counts) line(kind, count);
    return collectionItemVO ? text + "\n" + collectionItemVO->id : text;
}

LockCosts LockCosts::of(int locks, int keys, std::int64_t coinsPerLock) {
    if (keys >= locks) return {OPEN_WITH_KEYS_ONLY, locks, 0};
    if (keys > 0) return {OPEN_WITH_COINS_AND_KEYS, keys, (locks - keys) * coinsPerLock};
    return {OPEN_WITH_COINS_ONLY, 0, locks * coinsPerLock};
}

std::vector<ChestContentSD> LockContentRandomizer::getRandomLocks(int count) const {
    if (count <= 0) return {};
    const auto all = static_cast<std::size_t>(count);
    const auto items =
        leastOwnedFirst(*collections.getCollectionItemByRoomId(rooms.currentSelectedRoom()->id));
    const std::vector<PowerupEnum> kinds = powerups.getEnabledPowerups();
    const auto tenths = [all](std::size_t share) { return (all * share + 5) / 10; };
    const std::size_t itemShare = items.empty() ? 0 : std::max<std::size_t>(1, tenths(4));
    const std::size_t powerupShare = kinds.empty() ? 0 : tenths(3);

    std::vector<ChestContentSD> contents(all);
    for (std::size_t i = 0; i < all; ++i) {
        ChestContentSD& content = contents[i];
        if (i < itemShare) {
            content.random_collection_items.emplace()[items[i % items.size()]->id] = 1;
        } else if (i < itemShare + powerupShare) {
            const auto kind = std::lround(static_cast<double>(kinds.size() - 1) * chance());
            content.random_powerups.emplace().counts[std::string(idOf(kinds.begin()[kind]))] = 1;
        } else if (chance() > 0.5) {
            content.energy = chance() < 0.5 ? 1 : 2;
        } else {
            content.coins = 1000;
        }
        logger.debug("[AdditionalLocks] {0}", ChestContentSD::toString(platform::serialize(content)));
    }
    return contents;
}

} // namespace bingo
