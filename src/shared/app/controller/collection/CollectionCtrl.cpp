/*
 * Turns server answers about collections into changes of the collection model and tells listeners
 * when quantities or completions move. Two kinds of answer meet here: results carry whole counts
 * that replace the model's, while purchases and claims carry differences that are added or taken
 * away. Results are announced only if they differ from the model. Purchases and claims are
 * announced at once, and then the server's own counts are requested, which come back as results.
 */
#include "src/shared/app/controller/collection/CollectionCtrl.h"

#include "src/shared/event/app/RequestEvents.h"
#include "src/shared/event/rest/InputEvents.h"

namespace bingo {

void CollectionCtrl::postConstruct() {
    on(
        CollectionResponseEvent::TYPE,
        [this](const CollectionResponseEvent& answer) {
            collections->setCatalogue(answer.data["collection_items"]);
        },
        Hears::EARLY);
    on(StartupEvent::CROSS_MODEL_DATA, &CollectionCtrl::setPrices);

    on(UserCollectionItemsResultEvent::TYPE, [this](const UserCollectionItemsResultEvent& answer) {
        bool isNews = false;
        for (const auto& [id, quantity] : answer.data["collection_items"].members()) {
            const CollectionItemPtr item = collections->getCollectionItemById(id);
            // Compare before the setter below overwrites the old quantity. An id without an item
            // in the catalogue never counts as news.
            isNews |= item && item->quantity != quantity.integer();
            collections->setCollectionItemQuantity(id, quantity.integer());
        }
        if (isNews) dispatch(CollectionItemsEvent::QUANTITY_UPDATED);
    });
    on(UserCollectionCompletionsResultEvent::TYPE,
       [this](const UserCollectionCompletionsResultEvent& answer) {
           bool isNews = false;
           // The |= calls setCompletion() for every room, where || would stop storing after the
           // first change.
           for (const Json& room : answer.data["collection_completions"].items())
               isNews |= setCompletion(room);
           if (isNews) dispatch(CollectionItemsEvent::QUANTITY_UPDATED);
       });
    on(UserCollectionBundlePurchaseResponseEvent::TYPE,
       [this](const UserCollectionBundlePurchaseResponseEvent& purchase) {
           if (const auto& bought = purchase->reified_payload.collectionItems)
               for (const auto& [id, amount] : *bought)
                   collections->incrementCollectionItemQuantity(id, amount);
           // Announced once after the whole bundle, so listeners don't see it half added.
           announceChange();
       });
    on(UserCollectionRewardClaimResponseEvent::TYPE,
       [this](const UserCollectionRewardClaimResponseEvent& claim) {
           // Whether this was news doesn't matter here, since the traded items change in any case
           // and announceChange() follows.
           setCompletion(claim.data);
           for (const auto& [id, amount] : claim.data["collection_items"].members())
               collections->decrementCollectionItemQuantity(id, amount.integer());
           announceChange();
       });
    on(CollectionItemsEvent::CHEST_UNLOCK, [this](const DataEvent<std::vector<CollectionItemPtr>>& won) {
        for (const CollectionItemPtr& item : won.data)
            collections->setCollectionItemChestUnlock(item->id, 1, true);
    });
}

// Walks the items already in the catalogue, so that must be filled first. An item without a
// bundle, or whose bundle has no currency, is passed over.
void CollectionCtrl::setPrices() {
    for (const CollectionItemPtr& item : collections->collectionItemList)
        if (const GoodBundlePtr bundle = goods->getGoodBundleByCollectionId(item->id))
            if (const auto currency = bundle->currency())
                collections->setCollectionItemBundleInfo(item->id, bundle->id, bundle->price(),
                                                         std::string(idOf(*currency)));
}

bool CollectionCtrl::setCompletion(const Json& room) {
    const std::string id = room["room_id"].text();
    const auto counts = platform::deserialize<CollectionCompletionVO>(room["completions"]);
    // Counts that can't be read and counts already known both give false and leave the model as it
    // is.
    if (!counts || *counts == collections->claimsIn(id)) return false;
    collections->setCompletionForRoomId(id, *counts);
    return true;
}

void CollectionCtrl::announceChange() {
    dispatch(CollectionItemsEvent::QUANTITY_UPDATED);
    // The quantities too: an answer that crossed this one may have counted the change already.
    for (const auto& kind : {UserGetDataEvent::INVENTORY, UserGetDataEvent::COLLECTION_ITEMS})
        if (mainUser->userVO) dispatch(kind, mainUser->userVO);
}

} // namespace bingo
