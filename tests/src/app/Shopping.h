/*
 * Gives tests a shop on a chosen device, with the balances and sales that its screens need.
 */
#pragma once

#include "gallery/Shop.h"
#include "tests/src/app/Screen.h"

namespace bingo {

using testing::ElementsAre;
using testing::IsEmpty;

/// Screens that show the player's balances, or sell something.
struct Shopping : Screen {
    void enter(Device device, std::initializer_list<std::string_view> sales = {}) {
        shop.emplace(open(device), sales);
        game = &shop->game;
    }
    static void wait(double seconds) { platform::Loop::current().run(seconds); }
    bingo::SaleItemPtr item(std::string_view label) const {
        return model<SaleModel>().getSaleItemByLabel(label);
    }

    // The fixture's game pointer leads into this, so enter() must come before anything that uses
    // the game.
    std::optional<gallery::Shop> shop;
};

} // namespace bingo
