#include "src/shared/app/Collections.h"

#include "platform/core/Log.h"
#include "src/shared/util/Find.h"

namespace bingo {

namespace {
const platform::Logger logger("com.varno.bingo.shared.app::CollectionModel");
}

std::vector<CollectionItemPtr>* CollectionSuitesVO::suite(std::string_view name) {
    return name == CollectionSuiteEnum::COINS      ? &coins
           : name == CollectionSuiteEnum::CASH     ? &cash
           : name == CollectionSuiteEnum::SPINDLEX ? &spindlex
                                                   : nullptr;
}

void CollectionModel::setCatalogue(const Json& rows) {
    std::vector<CollectionItemPtr> items;
    for (const Json& row : rows.items())
        if (const auto item = std::make_shared<CollectionItemVO>(); readJson(row, *item))
            items.push_back(item);
    cache_.clear();
    collectionItemList.reset(std::move(items));
}

void CollectionModel::forgetPlayer() {
    for (const CollectionItemPtr& item : collectionItemList) {
        item->quantity = 0;
        item->isUnlocked = false;
    }
    completions_.clear();
}

CollectionItemPtr CollectionModel::getCollectionItemById(std::string_view id) const {
    return findBy(collectionItemList, &CollectionItemVO::id, id);
}

void CollectionModel::setCollectionItemQuantity(std::string_view id, int quantity) {
    if (const auto item = getCollectionItemById(id)) item->quantity = std::max(quantity, 0);
}

void CollectionModel::setCollectionItemBundleInfo(std::string_view id, std::string bundleId, double price,
                                                  std::string currency) {
    const auto item = getCollectionItemById(id);
    if (!item) return;
    item->bundleId = std::move(bundleId);
    item->price = price;
    item->currency = std::move(currency);
}

void CollectionModel::setCollectionItemChestUnlock(std::string_view id, int amount, bool unlocked) {
    incrementCollectionItemQuantity(id, amount);
    if (const auto item = getCollectionItemById(id)) item->isUnlocked = unlocked;
}

void CollectionModel::incrementCollectionItemQuantity(std::string_view id, std::int64_t amount) {
    constexpr std::int64_t most = std::numeric_limits<int>::max();
    if (const auto item = getCollectionItemById(id))
        item->quantity = static_cast<int>(std::clamp<std::int64_t>(item->quantity + amount, 0, most));
}

std::shared_ptr<const CollectionSuitesVO>
CollectionModel::getCollectionItemByRoomId(const std::string& roomId) {
    const auto known =
        std::find_if(cache_.begin(), cache_.end(), [&](const auto& entry) { return entry.first == roomId; });
    if (known != cache_.end()) {
        std::rotate(known, known + 1, cache_.end());
        return cache_.back().second;
    }
    const auto suites = std::make_shared<CollectionSuitesVO>();
    for (const CollectionItemPtr& item : collectionItemList)
        if (auto* suite = item->roomId == roomId ? suites->suite(item->suite) : nullptr)
            suite->push_back(item);
    for (auto* suite : {&suites->coins, &suites->cash, &suites->spindlex})
        std::stable_sort(suite->begin(), suite->end(),
                         [](const CollectionItemPtr& a, const CollectionItemPtr& b) {
                             return a->suiteIndex < b->suiteIndex;
                         });
    cache_.emplace_back(roomId, suites);
    if (cache_.size() > CACHE_SIZE) cache_.pop_front();
    return suites;
}

void CollectionModel::setCompletionForRoomId(const std::string& roomId, CollectionCompletionVO completion) {
    completions_[roomId] = completion;
}

CollectionCompletionVO CollectionModel::claimsIn(const std::string& roomId) const {
    const auto completion = completions_.find(roomId);
    return completion == completions_.end() ? CollectionCompletionVO() : completion->second;
}

} // namespace bingo
