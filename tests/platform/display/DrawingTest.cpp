/*
 * Draws small stages and checks the pixels that come out. The Drawn tests run once with each kind
 * of Graphics, so both renderers must meet the same expectations. The remaining tests compare the
 * renderers, thread counts and redrawn patches with one another. A stage is turned into a Drawing
 * by a Painter, a Patcher picks what has to be drawn again, and a Raster fills the pixels. Reading
 * a pixel from the Screen draws a frame first, so changes made just before are seen.
 */
#include "tests/platform/display/Screen.h"

#include "platform/display/Mesh.h"
#include "platform/display/Particles.h"
#include "platform/display/Patcher.h"
#include "platform/display/Patterns.h"
#include "platform/display/Polyline.h"
#include "platform/display/RenderTexture.h"
#include "platform/display/TextureAtlas.h"

#include <gtest/gtest.h>

using namespace platform;

namespace {

/// A texture of coloured columns, 0xRRGGBBAA each.
Texture columns(std::initializer_list<std::uint32_t> colors, int height = 1) {
    // Each row repeats the same colours, stored in the byte order red, green, blue, alpha; the
    // cast keeps the lowest eight bits.
    std::vector<std::uint8_t> pixels;
    for (int row = 0; row < height; ++row)
        for (const std::uint32_t color : colors)
            for (const int shift : {24, 16, 8, 0})
                pixels.push_back(static_cast<std::uint8_t>(color >> shift));
    return Texture(Picture(static_cast<int>(colors.size()), height, pixels));
}

constexpr std::uint32_t red = 0xFF0000, green = 0x00FF00, blue = 0x0000FF, white = 0xFFFFFF;

void expectNear(std::uint32_t color, std::uint32_t expected) {
    // Compares each channel by itself and allows two steps for rounding.
    for (const int shift : {0, 8, 16})
        EXPECT_NEAR(color >> shift & 0xFF, expected >> shift & 0xFF, 2)
            << std::hex << color << " " << expected;
}

/// Another renderer, drawing the stage whole, comes so near to every byte of the screen.
void expectAsDrawnAnew(Screen& screen, Renderer::Graphics graphics, int nearness) {
    const auto shown = screen.pixels();
    // Starts without an earlier frame, while the screen may have redrawn only what changed.
    Renderer other(static_cast<int>(screen.stage->width()), static_cast<int>(screen.stage->height()),
                   graphics);
    other.render(*screen.stage);
    const auto expected = other.readPixels();
    for (std::size_t i = 0; i < shown.size(); ++i) ASSERT_NEAR(shown[i], expected[i], nearness) << i;
}

using Drawn = testing::TestWithParam<Renderer::Graphics>;
INSTANTIATE_TEST_SUITE_P(By, Drawn, testing::Values(Renderer::Graphics::Card, Renderer::Graphics::Software));

TEST_P(Drawn, MixesColoursAsTheirAlphaSays) {
    Screen screen(80, 10, GetParam());
    screen.stage->setColor(0x0000FF);
    struct Row {
        std::uint32_t color;
        double alpha;
        std::uint32_t tint;
        Blend blend;
        std::uint32_t seen;
    };
    // The alphas are multiplied: 0x80 is about a half, so red over blue gives 0x80007F, and with
    // an image alpha of 0.5 a quarter, 0x4000BF. Add leaves the blue behind untouched. The last
    // row shows that the image's alpha still counts with Opaque.
    const Row rows[] = {
        {0xFF0000FF, 1, white, Blend::Over, red},          {0xFF0000FF, 0, white, Blend::Over, blue},
        {0xFF000080, 1, white, Blend::Over, 0x80007F},     {0xFF000080, 0.5, white, Blend::Over, 0x4000BF},
        {0xFFFFFFFF, 1, 0x804020, Blend::Over, 0x804020},  {0xFF000080, 1, white, Blend::Add, 0x8000FF},
        {0xFF0000FF, 0.5, white, Blend::Opaque, 0x80007F},
    };
    double x = 0;
    for (const Row& row : rows) {
        const auto image = screen.stage->add<Image>(columns({row.color}));
        image->setPlace({x, 0, 10, 10});
        image->setAlpha(row.alpha);
        image->setTint(row.tint);
        image->setBlend(row.blend);
        expectNear(screen.at(static_cast<int>(x) + 5, 5), row.seen);
        x += 10;
    }
}

TEST_P(Drawn, ShowsAPictureOfItsOwnSizePixelByPixel) {
    constexpr int size = 16;
    std::vector<std::uint8_t> pixels;
    for (int i = 0; i < size * size; ++i)
        for (const int value : {i * 7, i * 31, i * 101, 255})
            pixels.push_back(static_cast<std::uint8_t>(value));
    Screen screen(40, 30, GetParam());
    screen.stage->add<Image>(Texture(Picture(size, size, pixels)))->setPosition(3, 5);
    const auto expectExact = [&] {
        // At natural size and a whole position the bytes must come through exactly, with no
        // tolerance; every fifth pixel is a sufficient sample.
        for (int i = 0; i < size * size; i += 5) {
            const auto* pixel = &pixels[static_cast<std::size_t>(i) * 4];
            ASSERT_EQ(screen.at(3 + i % size, 5 + i / size),
                      static_cast<std::uint32_t>(pixel[0] << 16 | pixel[1] << 8 | pixel[2]));
        }
    };
    expectExact();
    // A turned neighbour, which does not overlap the picture, must not cost it this exactness.
    const auto turned = screen.stage->add<Quad>(5, 5, red);
    turned->setPosition(30, 5);
    turned->setRotation(30);
    expectExact();
}

TEST_P(Drawn, LeavesNoDarkFringesAndNothingOfNeighbours) {
    Screen screen(100, 60, GetParam());
    screen.stage->setColor(white);
    // What is transparent has the colour black, as painting programs leave it.
    const auto soft = screen.stage->add<Image>(columns({0xFFFFFFFF, 0x00000000, 0xFFFFFFFF}));
    // Mixing the colours without regard to their alpha would bring in the black of the clear pixel
    // and show grey on the white stage.
    soft->setSize(90, 10);
    for (int x = 0; x < 90; x += 5) expectNear(screen.at(x, 5), white);

    const Texture whole = columns(
        {0xFF0000FF, 0xFF0000FF, 0x00FF00FF, 0x00FF00FF, 0x00FF00FF, 0x00FF00FF, 0xFF0000FF, 0xFF0000FF}, 4);
    double x = 0;
    // The green part has red columns on both sides in the same picture. Smoothing at its edges
    // must not reach into them, whether it is enlarged or shrunk.
    for (const double scale : {8.0, 1.0, 0.7, 0.5}) {
        const auto part = screen.stage->add<Image>(whole.part({2, 0, 4, 4}));
        part->setPosition(x, 20);
        part->setScale(scale);
        for (int at = static_cast<int>(x); at < static_cast<int>(x + 4 * scale); ++at)
            expectNear(screen.at(at, 20), green);
        x += 40;
        // Keeps the last part within the 100 pixels of the screen.
        if (x > 90) x = 90;
    }
}

TEST_P(Drawn, ShowsABackdropWithNothingOfItsNeighbours) {
    Screen screen(8, 8, GetParam());
    const Texture whole =
        columns({0xFF0000FF, 0x00FF00FF, 0x00FF00FF, 0x00FF00FF, 0x00FF00FF, 0xFF0000FF}, 4);
    const auto backdrop = screen.stage->add<Image>(whole.part({1, 0, 4, 4}));
    backdrop->setBlend(Blend::Opaque);
    // The second place begins and ends inside pixels. Those at its edges must still be pure green,
    // with neither the red neighbours nor the empty stage mixed in.
    for (const Rect& place : {Rect{0, 0, 3, 3}, {0.4, 0, 3.2, 3}, {0, 0, 8, 3}}) {
        backdrop->setPlace(place);
        for (int x = 0; x < place.width; ++x) expectNear(screen.at(x, 1), green);
    }
}

TEST_P(Drawn, SmoothsEnlargedPixelsUnlessToldNotTo) {
    Screen screen(40, 10, GetParam());
    const auto image = screen.stage->add<Image>(columns({0xFF0000FF, 0x0000FFFF}));
    image->setSize(40, 10);
    // Just left of the middle the two colours are almost evenly mixed; without smoothing the
    // change falls sharply between pixels 19 and 20.
    expectNear(screen.at(19, 5), 0x83007C);
    image->setSmoothing(false);
    EXPECT_EQ(screen.at(19, 5), red);
    EXPECT_EQ(screen.at(20, 5), blue);
    // Swaps left and right of the texture while the image stays in place.
    image->setCorners({{{1, 0}, {0, 0}, {0, 1}, {1, 1}}});
    EXPECT_EQ(screen.at(19, 5), blue);
}

TEST_P(Drawn, SmoothsSlantedEdges) {
    Screen screen(20, 20, GetParam());
    const auto quad = screen.stage->add<Quad>(40, 40, white);
    quad->setPosition(10, 0);
    quad->setRotation(45);
    EXPECT_EQ(screen.at(10, 10), white);
    // The edge runs through the middle of pixel (15, 5), which a card covers by half. In software
    // the next pixel is compared: its centre lies 0.707 outside the edge, and 1 - 0.707 = 0.293 of
    // 255 is 0x4B.
    GetParam() == Renderer::Graphics::Card ? expectNear(screen.at(15, 5), 0x808080)
                                           : expectNear(screen.at(16, 5), 0x4B4B4B);
}

TEST_P(Drawn, KeepsToTheClipInItsOwnUnits) {
    Screen screen(100, 100, GetParam());
    const auto box = screen.stage->add<Container>();
    box->add<Quad>(100, 100, white);
    box->setPosition(50, 50);
    box->setClip(Rect{0, 0, 10, 20});
    // The clip grows with the box: 10 by 20 units cover x from 50 to 90 and y from 50 to 70.
    // Mirrored, x runs from 10 to 50; turned by 180 degrees, y runs from 30 to 50 as well.
    box->setScale(4, 1);
    EXPECT_EQ(screen.at(89, 69), white);
    EXPECT_EQ(screen.at(91, 69), 0U);
    EXPECT_EQ(screen.at(89, 71), 0U);
    box->setScale(-4, 1);
    EXPECT_EQ(screen.at(11, 69), white);
    EXPECT_EQ(screen.at(9, 69), 0U);
    box->setScale(4, 1);
    box->setRotation(180);
    EXPECT_EQ(screen.at(11, 31), white);
    EXPECT_EQ(screen.at(9, 31), 0U);
    const auto inner = box->add<Container>();
    inner->add<Quad>(100, 100, red);
    // Only what lies in both clips is seen: x from 5 to 10 in the box's units, which is 10 to 30
    // on the turned stage.
    inner->setClip(Rect{5, 0, 10, 10});
    EXPECT_EQ(screen.at(11, 41), red);
    EXPECT_EQ(screen.at(31, 41), white);
    EXPECT_EQ(screen.at(9, 41), 0U);
    // An empty clip hides everything; it does not mean that there is no clip.
    box->setClip(Rect{});
    EXPECT_EQ(screen.at(49, 49), 0U);
}

TEST_P(Drawn, NeedsNobodyElseToHoldATexture) {
    Screen screen(10, 10, GetParam());
    {
        // The atlas ends with this block, so the image alone must keep the picture alive until it
        // is drawn.
        const TextureAtlas atlas(
            columns({0xFF0000FF, 0x00FF00FF}),
            "<TextureAtlas><SubTexture name='g' x='1' y='0' width='1' height='1'/></TextureAtlas>");
        screen.stage->add<Image>(atlas["g"])->setSize(10, 10);
    }
    EXPECT_EQ(screen.at(5, 5), green);
}

TEST_P(Drawn, PlacesWhatAnAtlasHasCut) {
    Screen screen(40, 40, GetParam());
    // The frame says that the single pixel stood in column 1, row 2 of a 4 by 4 picture. Enlarged
    // tenfold and mirrored about x = 40 it covers x from 20 to 30 and y from 20 to 30.
    const Texture cut = columns({0xFF0000FF}).part({0, 0, 1, 1}, "", {-1, -2, 4, 4});
    const auto image = screen.stage->add<Image>(cut);
    image->setSize(-40, 40);
    image->setX(40);
    EXPECT_EQ(screen.at(25, 25), red);
    for (const auto& [x, y] : {std::pair(15, 25), {35, 25}, {25, 15}, {25, 35}})
        EXPECT_EQ(screen.at(x, y), 0U);
}

TEST_P(Drawn, KeepsWhatWasDrawnIntoATexture) {
    Screen screen(20, 10, GetParam());
    const RenderTexture page(20, 10);
    screen.stage->add<Image>(page.texture());
    const auto pen = make<Quad>(10, 10, red);
    page.draw(*pen);
    // What was drawn is a copy of the moment, so later changes to the pen do not reach the page.
    // The second draw adds to the page without clearing it.
    pen->setTint(green);
    pen->setX(10);
    EXPECT_EQ(screen.at(5, 2), red);
    page.draw(*pen);
    EXPECT_EQ(screen.at(5, 2), red);
    EXPECT_EQ(screen.at(15, 2), green);
    page.clear();
    EXPECT_EQ(screen.at(5, 2), 0U);
}

TEST_P(Drawn, ShowsAFlatContainerAsItWas) {
    Screen screen(20, 10, GetParam());
    const auto box = screen.stage->add<Container>();
    const auto quad = box->add<Quad>(10, 10, red);
    // Freezes the look of the children but not the place of the container: the new tint stays
    // unseen, the move shows.
    box->flatten();
    quad->setTint(green);
    box->setX(10);
    EXPECT_EQ(screen.at(15, 5), red);
    EXPECT_EQ(screen.at(5, 5), 0U);
    box->unflatten();
    EXPECT_EQ(screen.at(15, 5), green);
}

TEST_P(Drawn, MirrorsQuartersAndStretchesSlices) {
    Screen screen(60, 20, GetParam());
    const Texture quarter = columns({0xFF0000FF, 0x00FF00FF});
    // The quarter is mirrored about the middle at x = 10, so its red edge appears on both outer
    // sides and green meets green inside.
    const auto whole = screen.stage->add(fourParts(quarter, 10, 10));
    whole->setPosition(10, 10);
    for (const int y : {5, 15}) {
        EXPECT_EQ(screen.at(1, y), red);
        EXPECT_EQ(screen.at(9, y), green);
        EXPECT_EQ(screen.at(18, y), red);
    }
    const auto slices = screen.stage->add<NineSlice>(
        columns({0xFF0000FF, 0xFF0000FF, 0x00FF00FF, 0x0000FFFF}), Rect{2, 0, 1, 1});
    slices->setPosition(20, 0);
    // The outer slices keep their pixel widths, two red on the left and one blue on the right; the
    // green middle takes the other 37.
    slices->setSize(40, 20);
    EXPECT_EQ(screen.at(21, 10), red);
    EXPECT_EQ(screen.at(22, 10), green);
    EXPECT_EQ(screen.at(58, 10), green);
    EXPECT_EQ(screen.at(59, 10), blue);
}

TEST_P(Drawn, GivesEachPointOfALineItsWidthAndAlpha) {
    Screen screen(100, 40, GetParam());
    const auto line = screen.stage->add<Polyline>();
    // Width and alpha run evenly between the points: at x = 5 the line is about 19 wide and
    // reaches row 12, at x = 90 under 6 and does not. Halfway the alpha is about a half, hence
    // 0x7F.
    line->begin({{0, 20}, 20, red, 1});
    line->add({{100, 20}, 4, red, 0});
    expectNear(screen.at(0, 20), 0xFE0000);
    expectNear(screen.at(50, 20), 0x7F0000);
    EXPECT_NE(screen.at(5, 12), 0U);
    EXPECT_EQ(screen.at(90, 12), 0U);
}

TEST_P(Drawn, GivesTheFrameToA3DViewThatDrawsBelow) {
    Screen screen(20, 10, GetParam());
    screen.stage->add<Quad>(10, 10, red);
    int frames = 0;
    // The view decides when the stage is drawn within the frame. It is called once for the pixel
    // read and once for draw(), which makes two.
    screen.stage->handFrameTo([&](Renderer&, const auto& drawStage) {
        ++frames;
        drawStage();
    });
    EXPECT_EQ(screen.at(5, 5), red);
    screen.draw();
    EXPECT_EQ(frames, 2);
    // An empty function takes the frame back, so the count stays at two.
    screen.stage->handFrameTo({});
    screen.stage->overlay().add<Quad>(10, 10, blue);
    EXPECT_EQ(screen.at(5, 5), blue);
    EXPECT_EQ(frames, 2);
}

TEST_P(Drawn, ParticlesKeepTheColourOfTheirBirth) {
    Loop loop;
    Screen screen(8, 8, GetParam());
    const auto sparks = screen.stage->add<Particles>(
        Texture::white(),
        ParticleSettings{.count = {1}, .rate = {100}, .life = {9}, .color = {red}, .endColor = {red}});
    sparks->start();
    loop.run(0.1);
    // One particle lives for nine seconds, so the one seen was born under the red setting and must
    // not follow the change.
    sparks->settings.color = sparks->settings.endColor = {blue};
    expectNear(screen.at(2, 2), red);
}

TEST_P(Drawn, CoversEachPixelOnceWhereTwoPiecesMeet) {
    Screen screen(64, 64, GetParam());
    const auto row = screen.stage->add<Container>();
    // The strips are 7.5 wide, so every second seam falls inside a pixel. A pixel covered twice
    // would show about 192 instead of 128, and one left out 0.
    for (int i = 0; i < 30; ++i) {
        const auto strip = row->add<Image>(columns({0xFFFFFF80, 0xFFFFFF80}));
        strip->setPlace({i * 7.5 - 100, -100, 7.5, 300});
    }
    for (const double degrees : {0, 17, 45}) {
        row->setRotation(degrees);
        const auto pixels = screen.pixels();
        for (std::size_t i = 0; i < pixels.size(); i += 4)
            ASSERT_NEAR(pixels[i], 128, 2) << degrees << " " << i;
    }
}

TEST_P(Drawn, MixesWhatIsDrawnMuchSmaller) {
    Screen screen(8, 8, GetParam());
    std::vector<std::uint8_t> stripes;
    // One column in four is white. A screen pixel covers 16 columns, so the mean is a quarter,
    // 0x40; picking single pixels would give black or white.
    for (int i = 0; i < 128 * 128; ++i) stripes.insert(stripes.end(), 4, i % 4 ? 0 : 255);
    screen.stage->add<Image>(Texture(Picture(128, 128, stripes)))->setSize(8, 8);
    expectNear(screen.at(4, 4), 0x404040);
}

TEST_P(Drawn, KeepsWhatIsDrawnSmallerInItsPlace) {
    Screen screen(8, 8, GetParam());
    std::vector<std::uint8_t> edge;
    // Pixel 6 covers columns 48 to 55, and white begins at 52, so exactly half is white. Shrinking
    // that shifts the picture would change this value.
    for (int i = 0; i < 64 * 64; ++i) edge.insert(edge.end(), 4, i % 64 < 52 ? 0 : 255);
    screen.stage->add<Image>(Texture(Picture(64, 64, edge)))->setSize(8, 8);
    expectNear(screen.at(6, 4), 0x808080);
}

TEST_P(Drawn, SurvivesPlacesThatMakeNoSense) {
    Screen screen(33, 17, GetParam());
    const auto image = screen.stage->add<Image>(columns({0xFF0000FF, 0xFF0000FF, 0xFF0000FF}, 2));
    // Sizes from nothing to infinity and NaN must neither stop the drawing nor touch pixels
    // outside the image.
    for (const double size : {0.0, 1e-30, 1e12, 1e30, 1e300, double{INFINITY}, double{NAN}})
        for (const double degrees : {0, 30}) {
            image->setPlace({5, 5, size, 10});
            image->setRotation(degrees);
            EXPECT_EQ(screen.at(1, 1), 0U) << size;
            // Spans the screen on both sides of the origin; here it counts only that drawing comes
            // to an end.
            image->setPlace({-size, -size, 2 * size, 2 * size});
            screen.draw();
        }
}

TEST_P(Drawn, ReadsNothingBesideAPictureForAPartThatLiesThere) {
    Screen screen(40, 40, GetParam());
    const auto mesh = screen.stage->add<Mesh>();
    const Texture picture = columns({0xFF0000FF, 0xFF0000FF}, 2);
    // The picture is two pixels wide, so each of these parts begins beyond its right edge.
    for (double x = 3; x < 30; x += 3) mesh->add(picture.part({x, 1, 4, 4}), Rect{10, 10, 20, 20});
    mesh->setRotation(10);
    EXPECT_EQ(screen.at(1, 1), 0U);
}

TEST(Graphics, InSoftwareShowWhatACardShows) {
    Screen screen(97, 61);
    std::mt19937 chance(1);
    // Gives multiples of an eighth below the limit.
    const auto upTo = [&](unsigned most) { return static_cast<double>(chance() % (most * 8)) / 8; };
    const Texture picture = columns({0xFF0000FF, 0x00FF00C0, 0x2040FFFF, 0xFFFFFF00, 0x808000FF}, 3);
    for (int i = 0; i < 12; ++i) {
        const auto image = screen.stage->add<Image>(i % 2 ? picture : picture.part({1, 0, 3, 2}));
        // The odd 0.06 keeps edges made of eighths off the pixel centres, where rounding could
        // decide differently in each renderer. Values in braces are evaluated from left to right,
        // so the random numbers fall to the same places in each run.
        image->setPlace(
            {upTo(90) - 10.06, upTo(50) - 10.06, (i % 5 ? 1 : -1) * (upTo(60) + 20), upTo(40) + 9});
        image->setTint(i % 3 ? white : static_cast<std::uint32_t>(chance() & white));
        image->setAlpha(i % 4 ? 1 : 0.6);
        image->setBlend(i == 7 ? Blend::Add : Blend::Over);
    }
    expectAsDrawnAnew(screen, Renderer::Graphics::Card, 5);
}

TEST(Rasters, LookTheSameHoweverManyThreadsShareThem) {
    constexpr int side = 1001;
    const auto stage = make<Stage>(side, side);
    for (const double degrees : {0, 10, -20}) {
        const auto image = stage->add<Image>(columns({0xFF000080, 0x00FF00C0}));
        image->setSize(side, side);
        image->setRotation(degrees);
    }
    Drawing drawing;
    Painter(drawing).draw(*stage);
    const auto drawnBy = [&](int threads) {
        std::vector<std::uint8_t> pixels(side * side * 4);
        // A new Patcher for each run, since a used one would return only what changed since its
        // last drawing, here nothing.
        Raster{pixels.data(), side * 4}.draw(Patcher(side, side).patch(drawing), threads);
        return pixels;
    };
    const auto alone = drawnBy(1);
    // Proves that the picture reaches its last pixel, so that two empty results cannot pass as
    // equal.
    EXPECT_NE(alone.back(), 0);
    EXPECT_TRUE(alone == drawnBy(3));
}

TEST(Patches, LeaveTheFrameAsIfItWereDrawnAnew) {
    Screen screen(200, 150);
    const Texture pictures[] = {columns({0xFF0000FF, 0x00FF00FF}), columns({0x0000FF80, 0xFFFFFFFF}),
                                columns({0})};
    std::vector<std::shared_ptr<Image>> images;
    for (int i = 0; i < 9; ++i) images.push_back(screen.stage->add<Image>(pictures[i % 3]));
    std::mt19937 chance(1);
    const auto upTo = [&](unsigned most) { return static_cast<double>(chance() % most); };
    for (int frame = 0; frame < 60; ++frame) {
        // One image changes per frame, sometimes reaching past the screen, turned, half clear,
        // invisible or brought to the top. Errors left behind in the kept frame would add up over
        // the 60 rounds.
        Image& image = *images[chance() % images.size()];
        image.setPlace({upTo(200) - 30, upTo(150) - 30, upTo(150) + 1, upTo(120) + 1});
        image.setRotation(frame % 3 ? 0 : upTo(90));
        image.setAlpha(frame % 4 ? 1 : upTo(2) / 2);
        if (frame % 5 == 0) screen.stage->bringToTop(image);
        // A failed ASSERT leaves only the function it stands in; this wrapper ends the test as
        // well and names the frame.
        ASSERT_NO_FATAL_FAILURE(expectAsDrawnAnew(screen, Renderer::Graphics::Software, 2)) << frame;
    }
}

TEST(Patches, HoldNothingThatIsUnchangedHiddenOrClear) {
    const auto stage = make<Stage>(320, 320);
    stage->add<Quad>(320, 320, red);
    stage->add<Quad>(320, 320, green);
    stage->add<Image>(columns({0}))->setSize(320, 320);
    const auto dot = stage->add<Quad>(4, 4, blue);
    Patcher patcher(320, 320);
    const auto pixelsDrawn = [&] {
        Drawing drawing;
        Painter(drawing).draw(*stage);
        double sum = 0;
        // Adds up the area of each piece within its box. Two opposite corners are enough, as
        // nothing here is turned.
        for (const auto& [piece, surface, box] : patcher.patch(drawing)) {
            const Rect place{piece[0].x, piece[0].y, piece[2].x - piece[0].x, piece[2].y - piece[0].y};
            const Rect drawn = place.common(
                {1.0 * box.left, 1.0 * box.top, 1.0 * box.right - box.left, 1.0 * box.bottom - box.top});
            sum += drawn.width * drawn.height;
        }
        return sum;
    };
    // The green quad hides the red one and the clear image adds nothing, which leaves 102400
    // pixels and the 16 of the dot. The order of these checks matters, as the patcher compares
    // each drawing with the one before.
    EXPECT_NEAR(pixelsDrawn(), 320 * 320 + 16, 1);
    EXPECT_EQ(pixelsDrawn(), 0);
    dot->setPosition(10, 10);
    // Moving the dot redraws a square of 32 by 32 that holds both its old and its new place, and
    // the dot itself: 1024 + 16.
    EXPECT_NEAR(pixelsDrawn(), 32 * 32 + 16, 1);
}

} // namespace
