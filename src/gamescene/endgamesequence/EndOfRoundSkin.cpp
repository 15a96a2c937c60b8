#include "src/gamescene/endgamesequence/EndOfRoundSkin.h"

#include "platform/core/Random.h"
#include "platform/display/Patterns.h"

namespace bingo {

using namespace platform;

std::shared_ptr<Container> EndOfRoundSkin::addBorder(double top) {
    constexpr double tileWidth = 80;
    const auto tiles = static_cast<int>(std::ceil(wholeScreen().width / tileWidth));
    const auto border = view->add<Tiles>(textureAtlas["border"], tiles);
    border->setTileSize(tileWidth, BORDER_HEIGHT);
    border->alignPivot(0.5, 0);
    border->setPosition(MIDDLE, top);
    return border;
}

std::shared_ptr<Image> EndOfRoundSkin::addBand(Container& to, std::string_view picture, double top,
                                               double height) const {
    const auto band = add(to, {picture, {MIDDLE, top, wholeScreen().width, height}, Pivot{0.5, 0}});
    band->setTouchable(false);
    return band;
}

std::shared_ptr<Image> EndOfRoundSkin::addAt(Container& to, std::string_view picture,
                                             const Point& centre) const {
    const Texture texture = textureAtlas[picture];
    const auto image = add(
        to, {picture, {centre.x, centre.y, 1.0 * texture.width(), 1.0 * texture.height()}, Pivot::CENTRE});
    image->setTouchable(false);
    return image;
}

std::shared_ptr<DigitsDisplay> EndOfRoundSkin::addNumber(Container& to, const std::string& digitPictures,
                                                         std::size_t places, std::int64_t value,
                                                         double height, const Point& centre) const {
    const auto number =
        to.add<DigitsDisplay>(digits(textureAtlas, digitPictures), places, HAlign::Center, value);
    number->place(centre.x, centre.y, height);
    number->setLetterSpacing(-height * 0.12); // their outlines may touch
    number->setPivot(0, height / 2);
    return number;
}

std::shared_ptr<Container> EndOfRoundSkin::addGroup(Container& to, const Point& at, std::string name) {
    const auto group = to.add<Container>();
    group->setPosition(at.x, at.y);
    group->setName(std::move(name));
    return group;
}

Timeline EndOfRoundSkin::confetti(const Point& from) {
    constexpr std::uint32_t colours[] = {0xFFD23A, 0xFF4FA0, 0x35C0FF, 0xA5E02D, 0xFFFFFF, 0xFF8A1C};
    const auto any = [](double low, double high) { return Random::get().between(low, high); };
    const Rect screen = wholeScreen();
    Timeline shower;
    for (std::size_t i = 0; i < 90; ++i) {
        const auto flake = addAt(*view, i % 4 ? "confetti_strip" : "confetti_star", from);
        flake->setTint(colours[i % std::size(colours)]);
        flake->setVisible(false);
        const double rise = any(0.5, 0.8), fall = any(1.8, 3.2);
        shower.at(0)
            .set(flake, {.visible = true})
            .to(flake, rise + 0.4, {.x = screen.x + any(0, screen.width)}, cubicOut)
            .to(flake, rise, {.y = from.y + any(-420, 260)}, cubicOut)
            .to(flake, rise + fall, {.rotation = any(-900, 900), .skewX = any(-720, 720)}, linear)
            .at(rise)
            .to(flake, fall, {.y = screen.y + screen.height + 60, .visible = false}, sineIn);
    }
    return shower;
}

} // namespace bingo
