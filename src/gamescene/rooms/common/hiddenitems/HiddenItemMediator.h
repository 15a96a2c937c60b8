#pragma once

#include "src/gamescene/rooms/common/card/BaseCardContainerMediator.h"

namespace bingo {

/// For rooms whose card is a HiddenItemCard: deals the hiding places, uncovers what lies under a confirmed
/// daub, calls bingo with the fifth find, and shows a good answer when the card's reveals let it.
class HiddenItemMediator : public BaseCardContainerMediator {
protected:
    /// Takes the word for hiding an item that the log uses when a room's patterns don't fit.
    explicit HiddenItemMediator(std::string_view setItemAt,
                                std::source_location where = std::source_location::current())
        : BaseCardContainerMediator(where), setItemAt_(setItemAt) {}

    virtual void onItemFound() {}
    /// What bubbles up from a card is told to the scene, for the room's sounds.
    void relay(const EventType<Event>& ofView, const EventType<Event>& ofScene);

private:
    void onBuildCards() override;
    void onCellDaubValidated(const CardItemVO& cell) override;
    void onBingoCallResult(const BingoCallConfirmEvent& result) override;

    const std::string_view setItemAt_;
};

} // namespace bingo
