#pragma once

#include "platform/display/Image.h"
#include "platform/display/TextureAtlas.h"

namespace bingo {

/// So much of what a picture of the rewards' atlas shows.
struct PrizeAmount {
    std::string_view icon;
    int amount = 0;
};

/// The currencies of a reward or a payload, in the order in which the board looks at them.
std::vector<PrizeAmount> currenciesOf(const auto& prize) {
    return {{"icon_cash", prize.cash},
            {"icon_coin", prize.coins},
            {"icon_ticket", prize.energy},
            {"icon_key", prize.keys}};
}

/// It stands around its position. Tickets are tilted.
inline std::shared_ptr<platform::Image> prizeIcon(const platform::TextureAtlas& rewardsAtlas,
                                                  std::string_view name, double size) {
    auto icon = platform::make<platform::Image>(rewardsAtlas[name]);
    icon->alignPivot(0.5, 0.5);
    icon->setSize(size, size);
    if (name == "icon_ticket") icon->setRotation(-18);
    return icon;
}

} // namespace bingo
