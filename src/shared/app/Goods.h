#pragma once

#include "src/shared/app/Catalogues.h"

namespace bingo {

/// The balances by name.
enum class CurrencyEnum { ENERGY, KEYS, POWERUPS, COINS, CASH };
constexpr std::array<std::string_view, 5> enumIds(CurrencyEnum) {
    return {"energy", "keys", "powerups", "coins", "cash"};
}

/// What a goods bundle is paid with.
enum class StoreBundleSourceEnum { COINS, CASH };
constexpr std::array<std::string_view, 2> enumIds(StoreBundleSourceEnum) { return {"coins", "cash"}; }

/// A pack that the player buys for cash or coins.
struct GoodBundleVO {
    std::string id, name;
    int cash_cost = 0, coins_cost = 0;
    bool displayable = false;
    GlobalPayloadSD payload;

    /// In cash if it costs cash, else in coins.
    int price() const { return cash_cost ? cash_cost : coins_cost; }
    std::optional<StoreBundleSourceEnum> currency() const;

    static constexpr auto table =
        fields(field("id", &GoodBundleVO::id), field("name", &GoodBundleVO::name),
               field("cash_cost", &GoodBundleVO::cash_cost), field("coins_cost", &GoodBundleVO::coins_cost),
               field("displayable", &GoodBundleVO::displayable), field("payload", &GoodBundleVO::payload));
};
using GoodBundlePtr = std::shared_ptr<const GoodBundleVO>;

/// One row of the store for tickets, keys and power-ups.
struct StoreRowVO {
    std::string id, name;
    int price = 0, amount = 0;
    int special = 0; // units more than the price would buy at the cheapest row's rate
    std::optional<StoreBundleSourceEnum> source;
};

/// All packs, and the store's rows made of them.
class GoodBundlesModel final : public platform::Bean {
public:
    void registerGoodBundle(GoodBundleVO bundle);
    GoodBundlePtr getGoodBundleById(const std::string& id) const;
    /// One more spin of the wheel in a room.
    GoodBundlePtr getSpindlexSpinAgain(std::string_view roomId) const;
    GoodBundlePtr getGoodBundleByCollectionId(const std::string& itemId) const;

    /// Cheapest first. Each list is made once.
    const std::vector<StoreRowVO>& getAllStoreTickets();
    const std::vector<StoreRowVO>& getAllStoreKeys();
    const std::vector<StoreRowVO>& getAllStorePowerups();

private:
    using Part = std::optional<PayloadSD> GlobalPayloadSD::*;
    std::vector<StoreRowVO> rowsOf(Part part) const;

    std::map<std::string, GoodBundlePtr> bundles_;
    std::optional<std::vector<StoreRowVO>> tickets_, keys_, powerups_;
};

} // namespace bingo
