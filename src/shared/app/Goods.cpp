#include "src/shared/app/Goods.h"

#include "src/shared/util/Find.h"

namespace bingo {

std::optional<StoreBundleSourceEnum> GoodBundleVO::currency() const {
    if (cash_cost) return StoreBundleSourceEnum::CASH;
    if (coins_cost) return StoreBundleSourceEnum::COINS;
    return std::nullopt;
}

void GoodBundlesModel::registerGoodBundle(GoodBundleVO bundle) {
    auto id = bundle.id;
    bundles_[std::move(id)] = std::make_shared<GoodBundleVO>(std::move(bundle));
}

GoodBundlePtr GoodBundlesModel::getGoodBundleById(const std::string& id) const {
    return findIn(bundles_, id);
}

GoodBundlePtr GoodBundlesModel::getSpindlexSpinAgain(std::string_view roomId) const {
    return getGoodBundleById("sx_play_again_" + std::string(roomId));
}

GoodBundlePtr GoodBundlesModel::getGoodBundleByCollectionId(const std::string& itemId) const {
    for (const auto& [id, bundle] : bundles_) {
        const auto& items = bundle->payload.collection_items;
        if (items && items->amountByIdDico.contains(itemId)) return bundle;
    }
    return nullptr;
}

std::vector<StoreRowVO> GoodBundlesModel::rowsOf(Part part) const {
    std::vector<StoreRowVO> rows;
    for (const auto& [id, bundle] : bundles_)
        if (const auto& given = bundle->payload.*part)
            rows.push_back({.id = id,
                            .name = bundle->name,
                            .price = bundle->price(),
                            .amount = given->amount,
                            .source = bundle->currency()});
    std::stable_sort(rows.begin(), rows.end(),
                     [](const StoreRowVO& a, const StoreRowVO& b) { return a.price < b.price; });
    if (part == &GlobalPayloadSD::random_powerups) return rows; // packs have no bonus

    const std::int64_t unitPrice =
        rows.empty() || rows.front().amount == 0 ? 0 : std::int64_t{rows.front().price} / rows.front().amount;
    for (StoreRowVO& row : rows)
        if (unitPrice) row.special = static_cast<int>((row.amount * unitPrice - row.price) / unitPrice);
    return rows;
}

const std::vector<StoreRowVO>& GoodBundlesModel::getAllStoreTickets() {
    if (!tickets_) tickets_ = rowsOf(&GlobalPayloadSD::energy);
    return *tickets_;
}

const std::vector<StoreRowVO>& GoodBundlesModel::getAllStoreKeys() {
    if (!keys_) keys_ = rowsOf(&GlobalPayloadSD::keys);
    return *keys_;
}

const std::vector<StoreRowVO>& GoodBundlesModel::getAllStorePowerups() {
    if (!powerups_) powerups_ = rowsOf(&GlobalPayloadSD::random_powerups);
    return *powerups_;
}

} // namespace bingo
