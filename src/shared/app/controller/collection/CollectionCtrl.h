#pragma once

#include "src/shared/app/Collections.h"
#include "src/shared/app/Goods.h"
#include "src/shared/app/Players.h"
#include "src/shared/framework/BaseController.h"

namespace bingo {

/// Keeps the collections as the servers have them: the catalogue, the prices, and what the player owns, buys,
/// wins and trades in. Others send the requests; it only hears the answers.
class CollectionCtrl final : public BaseController {
public:
    void postConstruct() override;

private:
    void setPrices();
    /// Tells whether that was news.
    bool setCompletion(const Json& room);
    void announceChange();

    Inject<CollectionModel> collections{this};
    Inject<GoodBundlesModel> goods{this};
    Inject<MainUserModel> mainUser{this};
};

} // namespace bingo
