#pragma once

#include "src/shared/app/Catalogues.h"

#include <deque>

namespace bingo {

using platform::Observable;
using platform::ObservableItems;

struct CollectionSuiteEnum {
    static constexpr std::string_view COINS = "coins", CASH = "cash", SPINDLEX = "spindlex";
};

/// One thing to collect, with what the player has of it.
struct CollectionItemVO {
    std::string id, name;
    int index = 0;
    std::string roomId, suite;
    int suiteIndex = 0;

    Observable<int> quantity;
    Observable<double> price; // 0 can't be bought
    Observable<std::string> currency = std::string("AAAA"), bundleId;
    Observable<bool> isUnlocked;

    template <class V> void eachChange(V visit) {
        visit(quantity), visit(price), visit(currency), visit(bundleId), visit(isUnlocked);
    }
    static constexpr auto table =
        fields(field("id", &CollectionItemVO::id), field("name", &CollectionItemVO::name),
               field("index", &CollectionItemVO::index), field("room_id", &CollectionItemVO::roomId),
               field("suite", &CollectionItemVO::suite), field("suite_index", &CollectionItemVO::suiteIndex));
};
using CollectionItemPtr = std::shared_ptr<CollectionItemVO>;

/// A room's items, suite by suite.
struct CollectionSuitesVO {
    std::vector<CollectionItemPtr> coins, cash, spindlex;
    std::vector<CollectionItemPtr>* suite(std::string_view name);
};
/// How often each suite's reward was claimed.
struct CollectionCompletionVO {
    int coins = 0, cash = 0, spindlex = 0;
    bool operator==(const CollectionCompletionVO&) const = default;
    static constexpr auto table =
        fields(field("coins", &CollectionCompletionVO::coins), field("cash", &CollectionCompletionVO::cash),
               field("spindlex", &CollectionCompletionVO::spindlex));
};
struct RewardSuitesVO {
    RewardPtr coins, cash, spindlex;
};

/// Everything that can be collected, and how far the player is.
class CollectionModel final : public platform::Bean {
public:
    ObservableItems<CollectionItemVO> collectionItemList;

    /// A row that can't be read is left out.
    void setCatalogue(const Json& rows);
    /// Nothing is owned, won or claimed any more.
    void forgetPlayer();

    CollectionItemPtr getCollectionItemById(std::string_view id) const;
    // An id that is not there changes nothing. Quantities stay between 0 and the largest number.
    void setCollectionItemQuantity(std::string_view id, int quantity);
    void setCollectionItemBundleInfo(std::string_view id, std::string bundleId, double price,
                                     std::string currency);
    void setCollectionItemChestUnlock(std::string_view id, int amount, bool unlocked);
    void incrementCollectionItemQuantity(std::string_view id, std::int64_t amount);
    void decrementCollectionItemQuantity(std::string_view id, int amount) {
        incrementCollectionItemQuantity(id, -std::int64_t{amount});
    }

    /// The last four rooms asked for are kept.
    std::shared_ptr<const CollectionSuitesVO> getCollectionItemByRoomId(const std::string& roomId);

    void setCompletionForRoomId(const std::string& roomId, CollectionCompletionVO completion);
    /// All are 0 for a room that the servers haven't named.
    CollectionCompletionVO claimsIn(const std::string& roomId) const;

private:
    static constexpr std::size_t CACHE_SIZE = 4;
    std::deque<std::pair<std::string, std::shared_ptr<const CollectionSuitesVO>>> cache_;
    std::map<std::string, CollectionCompletionVO> completions_;
};

} // namespace bingo
