#pragma once

#include "gallery/Game.h"
#include "src/shared/app/Players.h"
#include "src/shared/app/Sales.h"

namespace gallery {

/// A player with balances, the local servers' catalogues, and the header over them: what stores and offers
/// stand on. There is never maintenance, and nobody answers a purchase.
class Shop {
public:
    /// The sales of these scopes are on.
    explicit Shop(platform::Stage& stage, std::initializer_list<std::string_view> scopes = {});

    /// Tells the screens that the inventory has changed.
    void refresh();
    void setSales(std::initializer_list<std::string_view> scopes);
    void showHeader();

    Game& game;
    bingo::MainUserModel& user;
    bingo::InventoryVO& inventory;
};

} // namespace gallery
