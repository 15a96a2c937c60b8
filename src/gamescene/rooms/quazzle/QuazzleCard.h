#pragma once

#include "src/gamescene/rooms/common/card/BaseCardContainerMediator.h"

namespace bingo {

/// Deals cards that stamp their confirmed daubs, and has one light its winning shape when the server confirms
/// its bingo.
class QuazzleCardContainerMediator final : public RegularCardContainerMediator {
public:
    QuazzleCardContainerMediator() : RegularCardContainerMediator(std::source_location::current()) {}
    void postConstruct() override;

private:
    void onBingoCallResult(const BingoCallConfirmEvent& result) override;
};

} // namespace bingo
