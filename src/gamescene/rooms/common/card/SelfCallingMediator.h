#pragma once

#include "src/gamescene/rooms/common/card/BaseCardContainerMediator.h"

namespace bingo {

/// For rooms that are won by a shape, and have no bingo button: whenever the server has confirmed daubs, it
/// tests their cards, and calls bingo on one that passes.
///
///     struct CornersMediator final : SelfCallingMediator {
///         void postConstruct() override {
///             skin->setCardClass<CornersCard>();
///             SelfCallingMediator::postConstruct();
///         }
///         bool hasShape(const CardVO& card) const override { return covers(card, CORNERS); }
///     };
class SelfCallingMediator : public BaseCardContainerMediator {
public:
    explicit SelfCallingMediator(std::source_location where = std::source_location::current())
        : BaseCardContainerMediator(where) {}
    void postConstruct() override;

protected:
    virtual bool hasShape(const CardVO& card) const = 0;
    /// Once for a card that has passed, before its call leaves.
    virtual void beforeCall(const CardVO&) {}

private:
    void onAutoDaub();
    void onDaubConfirm(const DaubItemConfirmEvent& daub);
    void onDaubPowerUp(const PowerupDaubConfirmEvent& use);
    void checkPatternByCardId(int cardId);
};

} // namespace bingo
