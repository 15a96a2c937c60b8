/*
 * Adds pictures to a figure and builds the motions that rooms share. Pictures, effects and clips
 * all pass through addPart and differ in their flags; groups and windows are further sceneries
 * that use the same texture atlas.
 */
#include "src/gamescene/rooms/common/Scenery.h"

namespace bingo {

using namespace platform;

Scenery::Picture Scenery::picture(std::string_view name, const Rect& place, Pivot pivot) {
    return addPart({name, place, pivot});
}

Scenery::Picture Scenery::effect(std::string_view name, const Rect& place, Pivot pivot) {
    return addPart({name, place, pivot, Part::TRANSPARENT});
}

Scenery::Clip Scenery::clip(std::string_view name, const Rect& place, Pivot pivot) {
    // The cast isn't checked at run time; it relies on Part::FRAMES making addPart create a
    // FrameClip.
    return std::static_pointer_cast<FrameClip>(
        addPart({name, place, pivot, Part::TRANSPARENT, Part::FRAMES}));
}

std::shared_ptr<Scenery> Scenery::group(Point origin) {
    const auto group = add<Scenery>(textureAtlas);
    group->setPosition(origin.x, origin.y);
    return group;
}

std::shared_ptr<Scenery> Scenery::window(const Rect& opening) {
    const auto seen = group({opening.x, opening.y});
    // The rectangle starts at 0, 0 because it is measured from the group's own origin, which
    // already lies at the opening.
    seen->setClip(Rect{0, 0, opening.width, opening.height});
    return seen;
}

Timeline blink(const Scenery::Picture& light, int times, double in, double out) {
    Timeline blinks(light.get());
    // Each then() waits for the fade before it; two blinks of 0.2 s in and out take 0.8 s.
    for (int i = 0; i < times; ++i)
        blinks.then().to(light, in, {.alpha = 1}).then().to(light, out, {.alpha = 0});
    return blinks;
}

Timeline shine(const Scenery::Clip& clip, std::optional<double> seconds, const Ease& ease) {
    // The seconds decide when the clip is hidden; the run through the frames isn't told of them.
    return Timeline(clip.get())
        .set(clip, {.alpha = 1})
        .frames(clip, ease)
        .at(seconds.value_or(secondsOf(*clip)))
        .set(clip, {.alpha = 0});
}

Timeline burst(const Scenery::Picture& particles, const Scenery::Picture& glow, const Burst& how) {
    const auto size = [](Point point) { return Aims(point.x, point.y); };
    const double alpha = how.fadesIn ? 0 : 1;
    Timeline all(particles.get());
    all.fromTo(particles, how.grow, {.size = size(how.start), .alpha = alpha},
               {.size = size(how.grown), .alpha = 1}, cubicIn);
    // Swelling starts where growing ends. By default that is 0.3 s, the fade follows at 0.5 s, and
    // the particles are gone at 0.6 s.
    all.at(how.grow).to(particles, how.swell, {.size = size(how.swollen)}, cubicOut);
    all.at(how.fadeAt).to(particles, how.fade, {.alpha = 0}, cubicOut);
    if (!glow) return all;
    all.at(0).fromTo(glow, how.grow, {.size = how.glowStart, .alpha = alpha},
                     {.size = how.glowGrown, .alpha = 1}, cubicIn);
    return all.at(how.glowFadeAt).to(glow, how.glowFade, {.alpha = 0}, cubicOut);
}

} // namespace bingo
