#pragma once

#include <algorithm>
#include <string_view>

namespace bingo {

/// How a gift shows what it held: rays of the screen's own atlas behind an icon of the rewards atlas.
struct GiftPictures {
    std::string_view currency, rays, icon;
};

/// None for what has no pictures.
inline const GiftPictures* giftPictures(std::string_view currency) {
    static constexpr GiftPictures ALL[] = {
        {"coins", "ray_coins", "icon_coin"},
        {"cash", "ray_cash", "icon_cash"},
        {"keys", "ray_keys", "icon_key"},
        {"energy", "ray_tickets", "icon_ticket"},
        {"double_coins", "ray_power_up", "icon_2x_coins"},
        {"double_xp", "ray_power_up", "icon_dbl_xp"},
        {"double_friends_daub", "ray_power_up", "icon_dbl_daub"},
        {"friends_daub", "ray_power_up", "icon_daub"},
        {"instant_bingo_square", "ray_power_up", "icon_instant"},
        {"chest_square", "ray_power_up", "icon_lock"},
        {"coins_square", "ray_power_up", "icon_coin_bag"},
    };
    const auto found = std::ranges::find(ALL, currency, &GiftPictures::currency);
    return found == std::end(ALL) ? nullptr : found;
}

} // namespace bingo
