#pragma once

#include "platform/display/Image.h"
#include "src/app/common/ui/DigitsDisplay.h"
#include "src/app/common/ui/Line.h"
#include "src/app/softcurrency/SoftCurrencyViewEvent.h"

#include <span>

namespace bingo {

/// A page of the store. It is laid out in the store's own units, and what happens on it bubbles.
class StorePage : public platform::Container {
protected:
    StorePage(platform::TextureAtlas atlas, std::string_view panel);

    std::shared_ptr<platform::Image> put(Container& to, std::string_view picture,
                                         const platform::Rect& place);
    /// At its own size.
    std::shared_ptr<platform::Image> centre(Container& to, std::string_view picture,
                                            const platform::Point& at);
    std::shared_ptr<DigitsDisplay> addNumber(Container& to, const std::string& digits, int value);
    /// A button that buys a row, and bears its id as its name.
    std::shared_ptr<Container> addBuyButton(Container& to, std::string_view picture, const StoreRowVO& row);

    const platform::TextureAtlas atlas;
};

/// Four cards with bundles of one good, and how much of it the player has.
class BundlesTab final : public StorePage {
public:
    /// The pictures in which the tabs for tickets and for keys differ.
    struct Kind {
        std::string panel, heading, icon, balanceDigits, pictures, card, word, currency;
    };
    static const Kind TicketTab, KeyTab;

    BundlesTab(const platform::TextureAtlas& atlas, const Kind& kind, std::span<const StoreRowVO> rows);
    void setBalance(int balance);

private:
    /// A bundle: its amount, picture and price, and a tag if it gives more for the money.
    void addCard(std::size_t place, const StoreRowVO& row);

    const Kind& kind_;
    std::shared_ptr<Line> balanceLine_;
    std::shared_ptr<DigitsDisplay> balance_;
};

} // namespace bingo
