#pragma once

#include "platform/display/Patterns.h"

namespace bingo {

/// Pictures that are put together from a part: a half, a quarter, or a corner and an edge.
struct SpriteUtils {
    static constexpr auto getMirorSprite = platform::mirrored;
    static constexpr auto getFourPartsSprite = platform::fourParts;

    /// A frame alone, without a background.
    static auto getBorderSprite(double width, double height, const platform::Texture& corner,
                                const platform::Texture& edge, const platform::Point& cornerSize = {60, 60},
                                const platform::Point& tileSize = {40, 60}) {
        return platform::border(width, height, corner, edge, cornerSize.x, cornerSize.y, tileSize.x,
                                tileSize.y);
    }
};

/// The frame of a popup, filled with the middle column of a picture. Touches go through it:
/// `add<PopupBackground>(1800, 1040, atlas["redBorder"], atlas["redBorderCorner"], atlas["quitBackground"])`.
class PopupBackground final : public platform::Container {
public:
    PopupBackground(double width, double height, const platform::Texture& edge,
                    const platform::Texture& corner, const platform::Texture& background, double tile = 40,
                    double cornerSize = 60) {
        const auto fill = add<platform::Image>(background);
        fill->setCorners({{{0.5, 0}, {0.5, 0}, {0.5, 1}, {0.5, 1}}});
        fill->setPlace({tile / 2, tile / 2, width - tile, height - tile});
        add(SpriteUtils::getBorderSprite(width, height, corner, edge, {cornerSize, cornerSize},
                                         {tile, cornerSize}))
            ->flatten();
        setTouchable(false);
    }
};

} // namespace bingo
