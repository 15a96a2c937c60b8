#include "gallery/Gallery.h"
#include "platform/controls/Button.h"
#include "platform/controls/ScrollContainer.h"
#include "platform/controls/TextInput.h"
#include "platform/display/FrameClip.h"
#include "platform/display/Particles.h"
#include "platform/display/Patterns.h"
#include "platform/display/Polyline.h"
#include "platform/display/RenderTexture.h"
#include "platform/motion/Timeline.h"
#include "platform/text/TextField.h"

#include <cmath>
#include <numbers>

using namespace platform;

namespace gallery {

namespace {

constexpr double width = 1280, height = 800, cellWidth = 246, cellHeight = 250;
const TextStyle caption{.size = 18, .color = 0xC8B8F0}, title{.font = "gotham-black", .size = 34};

struct Corner {
    const char* name;
    /// Fills some 226 by 200 units.
    void (*fill)(Container& place, const TextureAtlas& art);
};

std::shared_ptr<Image> ball(Container& place, const TextureAtlas& art, double x, double y, double size) {
    const auto ball = place.add<Image>(art["loading_logo"]);
    ball->alignPivot(0.5, 0.5);
    ball->setPlace({x, y, size * 0.9, size});
    return ball;
}

void images(Container& place, const TextureAtlas& art) {
    ball(place, art, 60, 55, 100);
    ball(place, art, 165, 55, 100)->setTint(0x60FF80);
    ball(place, art, 60, 155, 80)->setAlpha(0.4);
    const auto leaning = ball(place, art, 165, 155, 80);
    leaning->setWidth(-leaning->width());
    leaning->setSkewX(30);
}

void quads(Container& place, const TextureAtlas&) {
    for (int i = 0; i < 6; ++i) {
        const auto quad = place.add<Quad>(120, 60, 0xFF4060 + static_cast<std::uint32_t>(i) * 0x1800);
        quad->alignPivot(0.5, 0.5);
        quad->setPosition(113, 100);
        quad->setRotation(i * 30);
        quad->setScale(1.5 - i * 0.2);
    }
}

void clips(Container& place, const TextureAtlas& art) {
    const auto running = place.add<FrameClip>(art.frames("number_"), 4);
    running->setPlace({20, 20, 90, 120});
    running->play();
    const auto still = place.add<FrameClip>(art.frames("number_"));
    still->setFrame(7);
    still->setPlace({120, 20, 90, 120});
}

void patterns(Container& place, const TextureAtlas& art) {
    const auto bar = place.add<NineSlice>(art["alert_button"], Rect{60, 50, 240, 20});
    bar->setPlace({10, 10, 206, 60});
    place.add(border(206, 110, art["yellow_border_corner"], art["yellow_border"], 30, 30, 20, 30))
        ->setPosition(10, 85);
    const auto tiles = place.add<Tiles>(art["pattern_cell"], 5, 1);
    tiles->setPosition(50, 120);
    tiles->setTileSize(25, 25);
}

void texts(Container& place, const TextureAtlas&) {
    const auto shadowed = place.add<TextField>(226, 50, "Gotham 123", title);
    shadowed->setColor(0xFFD040);
    shadowed->setShadow({0, 3}, 0x300010);
    const auto outlined = place.add<TextField>(226, 50, "Outline", title);
    outlined->setPosition(0, 50);
    outlined->setColor(0xFFFFFF);
    outlined->setOutline(3, 0xD02080);
    place
        .add<TextField>(226, 100,
                        "The system's font breaks lines between words, and stands where it is told.",
                        TextStyle{.size = 17, .color = 0xFFFFFF, .hAlign = HAlign::Right})
        ->setY(100);
}

void controls(Container& place, const TextureAtlas& art) {
    const auto button = place.add<Button>(art["alert_button"]);
    button->setName("press");
    button->setPlace({13, 5, 200, 62});
    const auto label =
        button->add<TextField>(360, 110, "Press me", TextStyle{.font = "gotham-black", .size = 50});
    label->setColor(0xFFFFFF);
    label->setTouchable(false);
    button->on(button->events(), Button::TRIGGERED,
               [label, times = 0]() mutable { label->setText("Pressed " + std::to_string(++times)); });
    const auto off = place.add<Button>(art["closeBtn"]);
    off->setPlace({83, 75, 60, 60});
    off->setEnabled(false);
    place.add<Quad>(200, 40, 0xFFFFFF)->setPosition(13, 145);
    const auto input = place.add<TextInput>(190, 40, TextStyle{.size = 20, .hAlign = HAlign::Left});
    input->setName("input");
    input->setPosition(18, 145);
    input->setPrompt("Write here", 0x909090);
}

void list(Container& place, const TextureAtlas& art) {
    place.add<Quad>(206, 190, 0x20103C)->setPosition(10, 5);
    const auto list = place.add<ScrollContainer>(206, 190);
    list->setName("list");
    list->setPosition(10, 5);
    list->setGaps(6, 6, 6);
    for (int i = 1; i <= 20; ++i) {
        const auto row = list->items().add<Container>();
        row->add<Quad>(186, 44, i % 2 ? 0x6040A0 : 0x503090);
        ball(*row, art, 28, 22, 36);
        row->add<TextField>(130, 44, "Row " + std::to_string(i), TextStyle{.size = 20, .color = 0xFFFFFF})
            ->setX(50);
    }
    list->setBar(make<Quad>(6, 10, 0xFFD040), true);
    list->jump(30);
}

void clipped(Container& place, const TextureAtlas& art) {
    const auto window = place.add<Container>();
    window->setPosition(113, 100);
    window->setRotation(20);
    window->setScale(1, 0.8);
    window->setClip(Rect{-80, -80, 160, 160});
    window->add<Quad>(400, 400, 0x2080C0)->setPosition(-200, -200);
    for (int i = 0; i < 9; ++i) ball(*window, art, (i % 3 - 1) * 90, (i / 3 - 1) * 90, 80);
}

void blends(Container& place, const TextureAtlas& art) {
    place.add<Quad>(226, 60, 0x702030)->setY(70);
    int x = 38;
    for (const Blend blend : {Blend::Over, Blend::Add, Blend::Opaque}) {
        const auto one = ball(place, art, x, 100, 74);
        one->setBlend(blend);
        one->setAlpha(0.7);
        x += 75;
    }
}

Texture spark() {
    constexpr int size = 32;
    std::vector<std::uint8_t> pixels;
    for (int i = 0; i < size * size; ++i) {
        const double far = std::hypot(i % size - size / 2.0, i / size - size / 2.0) / (size / 2.0);
        pixels.insert(pixels.end(), {255, 255, 255, static_cast<std::uint8_t>(255 * std::max(0.0, 1 - far))});
    }
    return Texture(Picture(size, size, pixels));
}

void particles(Container& place, const TextureAtlas&) {
    ParticleSettings settings{
        .count = {120}, .x = {0, 8}, .life = {1.4, 0.4}, .size = {18, 8}, .endSize = {4}};
    settings.speed = {190, 40};
    settings.angle = {-90, 22};
    settings.gravityY = {230};
    settings.color = {0xFFE060, 1};
    settings.endColor = {0xFF2040, 0};
    settings.blend = Blend::Add;
    const auto fountain = place.add<Particles>(spark(), settings);
    fountain->setPosition(113, 190);
    fountain->start();
}

void lines(Container& place, const TextureAtlas&) {
    const auto line = place.add<Polyline>();
    for (int i = 0; i <= 180; ++i) {
        const double turn = i * std::numbers::pi / 30, way = i * 0.5;
        const Polyline::Spot spot{
            {113 + way * std::cos(turn), 100 + way * std::sin(turn)}, 1 + i / 18.0, 0x60E0FF, i / 180.0};
        i == 0 ? line->begin(spot) : line->add(spot);
    }
}

void prints(Container& place, const TextureAtlas& art) {
    const RenderTexture paper(226, 200);
    const auto stamp = make<Image>(art["loading_logo"]);
    stamp->alignPivot(0.5, 0.5);
    for (int i = 0; i < 12; ++i) {
        stamp->setPlace({20.0 + i * 17, 100 + 60 * std::sin(i * 0.6), 45, 50});
        stamp->setRotation(i * 30);
        paper.draw(*stamp);
    }
    place.add<Image>(paper.texture());
}

void motion(Container& place, const TextureAtlas& art) {
    const struct {
        const char* name;
        Ease ease;
    } rows[] = {{"quad", quadOut}, {"back", backOut}, {"elastic", elasticOut}, {"bounce", bounceOut}};
    double y = 25;
    for (const auto& [name, ease] : rows) {
        place.add<TextField>(80, 30, name, caption)->setY(y - 15);
        const auto runner = ball(place, art, 95, y, 40);
        Timeline(runner.get())
            .to(runner, 1.5, {.x = 200, .rotation = by(360)}, ease)
            .alternate(0, 0.5)
            .play();
        y += 50;
    }
}

void timeline(Container& place, const TextureAtlas& art) {
    const auto star = ball(place, art, 113, 100, 60);
    Timeline(star.get())
        .to(star, 0.4, {.size = {140, 155}, .tint = 0xFF60A0}, backOut)
        .at(0.6)
        .to(star, 0.3, {.y = by(-30), .rotation = 180})
        .at(0.9)
        .to(star, 0.3, {.y = by(30), .rotation = 360}, bounceOut)
        .at(1.4)
        .to(star, 0.4, {.alpha = 0.2})
        .then()
        .to(star, 0.2, {.size = {54, 60}, .alpha = 1, .tint = 0xFFFFFF})
        .repeat()
        .play();
}

void mirrors(Container& place, const TextureAtlas& art) {
    const auto shield = place.add(mirrored(art["barContainer_corner"]));
    shield->setPlace({10, 10, 206, 80});
    place.add(fourParts(art["redBorderCorner"], 90, 45))->setPosition(113, 145);
}

constexpr Corner corners[] = {
    {"Images: tint, alpha, skew", images},
    {"Quads: pivot, turn, scale", quads},
    {"Frame clips", clips},
    {"Slices, border, tiles", patterns},
    {"Mirrored parts", mirrors},
    {"Texts", texts},
    {"Buttons and entry", controls},
    {"List", list},
    {"Clip, turned and uneven", clipped},
    {"Blend: over, add, opaque", blends},
    {"Particles", particles},
    {"Line", lines},
    {"Render texture", prints},
    {"Eases", motion},
    {"Timeline", timeline},
};

} // namespace

void everything(Stage& stage) {
    useFont("gotham-black");
    const TextureAtlas art = atlas("common/highRes/rivavazaz_settings_loadingbarAtlas");
    stage.setColor(0x2A1650);
    const auto all = stage.add<Container>();
    const double scale = std::min(stage.width() / width, stage.height() / height);
    all->setScale(scale);
    all->setPosition((stage.width() - width * scale) / 2, (stage.height() - height * scale) / 2);
    int at = 0;
    for (const Corner& corner : corners) {
        const auto place = all->add<Container>();
        place->setPosition(25 + at % 5 * cellWidth, 25 + at / 5 * cellHeight);
        place->add<Quad>(cellWidth - 10, cellHeight - 10, 0x3C2470)->setPosition(-5, -5);
        place->add<TextField>(cellWidth - 20, 24, corner.name, caption)->setY(206);
        corner.fill(*place, art);
        ++at;
    }
}

const Scene everythingScene{"everything", everything};

} // namespace gallery
