#pragma once

#include "src/gamescene/rooms/common/Scenery.h"
#include "src/gamescene/rooms/halloween/Path.h"

// What a real card and the popup's card are both made of.

namespace bingo {

/// Draws a card's 25 tiles, and on each its piece of the path or its grass.
void addGround(Scenery& card, const Path& path);

/// A wisp of fog: where it shows, the x that it drifts to, and how long that takes. A negative width mirrors
/// it.
struct FogParams {
    std::string_view picture;
    platform::Rect start;
    double endX, seconds;
};
/// Draws wisps, and gives the motion in which they show at an opacity and drift off.
platform::Timeline addWisps(Scenery& scenery, std::span<const FogParams> wisps, double alpha = 1);
/// Draws the fog on a cell, and gives the motion in which it clears.
platform::Timeline addFog(Scenery& cell);
/// Draws the ghost of the free cell, and gives the motion in which it flies off, so many times its usual
/// size.
platform::Timeline addGhost(Scenery& cell, double scale = 1);

/// Somebody who is seen from the front or from the side, and moves their legs while they walk.
class Walker final : public platform::Container {
public:
    /// Its pictures bear its name, then "_face" or "_profil", and a number.
    Walker(platform::TextureAtlas atlas, std::string name, double width);

    /// Going down leaves it mirrored as it was.
    void changeDirection(Path::Direction direction);
    void setMirrored(bool isMirrored) { setScaleX(isMirrored ? -1 : 1); }
    void setWalking(bool isWalking);

    /// Writes a straight walk; it turns first, if it is given a direction.
    void writeWalk(platform::Timeline& walk, platform::Point to, double seconds,
                   std::optional<Path::Direction> direction);

private:
    const platform::TextureAtlas atlas_;
    const std::string name_;
    std::shared_ptr<platform::FrameClip> clip_;
};

/// The girl above the first cell of her path, and the zombie in his grave beside her.
struct Characters {
    static constexpr double CHARACTER_ANIM_TIME = 0.4;

    Characters(Scenery& card, CellPlace firstCell);
    void setZombieAwake(bool isAwake) const;

    Scenery::Picture sleeper;
    std::shared_ptr<Walker> zombie, girl;
    platform::Point start;
};

} // namespace bingo
