/*
 * Checks how picture bytes become textures: decoding at once or on a worker, refusal of damaged,
 * huge or costly files, and lookup in an atlas. The helpers make their input in memory, by saving
 * a plain picture, reading hex digits or repeating a piece of a file. A failure comes back as a
 * false Picture with an error or as the missing texture, and the fixture's lines.last lets a test
 * see what was logged about it.
 */
#include "platform/core/Loop.h"
#include "platform/display/Surface.h"
#include "platform/display/TextureAtlas.h"
#include "tests/platform/core/Lines.h"

#include <SDL_image.h>
#include <gmock/gmock.h>

#include <cstdio>
#include <thread>

using namespace platform;
using testing::HasSubstr;

namespace {

using Bytes = std::vector<std::uint8_t>;

// Saves a 64 x 48 picture of one colour, as a half transparent PNG or an opaque JPEG. The stream
// writes into a fixed buffer that can't grow, so this starts larger than needed and is cut to the
// position the stream reached.
Bytes file(bool png) {
    SDL_Surface* picture = SDL_CreateRGBSurfaceWithFormat(0, 64, 48, 32, SDL_PIXELFORMAT_RGBA32);
    SDL_FillRect(picture, nullptr, SDL_MapRGBA(picture->format, 200, 100, 0, png ? 128 : 255));
    Bytes bytes(100'000);
    SDL_RWops* stream = SDL_RWFromMem(bytes.data(), static_cast<int>(bytes.size()));
    png ? IMG_SavePNG_RW(picture, stream, 0) : IMG_SaveJPG_RW(picture, stream, 0, 100);
    bytes.resize(static_cast<std::size_t>(SDL_RWtell(stream)));
    SDL_RWclose(stream);
    SDL_FreeSurface(picture);
    return bytes;
}

// Takes two digits a byte, so the text must have an even length.
Bytes fromHex(std::string_view hex) {
    Bytes bytes;
    for (; !hex.empty(); hex.remove_prefix(2))
        bytes.push_back(static_cast<std::uint8_t>(std::stoi(std::string(hex.substr(0, 2)), nullptr, 16)));
    return bytes;
}

struct Logged : testing::Test {
    Lines lines{Level::Error};
};
using Pictures = Logged;
using Atlases = Logged;

TEST_F(Pictures, AreToldByTheirContent) {
    for (const bool png : {true, false}) {
        const Picture picture = Picture::decode(file(png), "picture");
        ASSERT_TRUE(picture) << picture.error();
        EXPECT_EQ(picture.width(), 64);
        EXPECT_EQ(picture.height(), 48);
        // Colours are multiplied by alpha: the PNG's red of 200 at alpha 128 becomes 200 * 128 /
        // 255, about 100, while the opaque JPEG keeps 200. The tolerance of 3 allows for rounding
        // and JPEG loss.
        EXPECT_NEAR(picture.pixels()[0], png ? 100 : 200, 3);
    }
}

TEST_F(Pictures, ThatCantBeReadSayWhichAndWhy) {
    Bytes shortPng = file(true), shortJpeg = file(false);
    shortPng.resize(shortPng.size() / 2);
    shortJpeg.resize(shortJpeg.size() - 20);
    const std::string text = "<html>not found</html>";
    const Bytes endless =
        fromHex("89504e470d0a1a0a0000000d4948445200000020000000200806000000737a7af40000000467414d41");
    for (const Bytes& bytes : {shortPng, shortJpeg, endless, Bytes(text.begin(), text.end()), Bytes()}) {
        const Picture picture = Picture::decode(bytes, "avatar 7");
        EXPECT_FALSE(picture);
        EXPECT_THAT(picture.error(), HasSubstr("avatar 7"));
        EXPECT_EQ(lines.last, picture.error());
        EXPECT_EQ(Texture(picture), Texture::missing());
    }
    EXPECT_THAT(Picture::load("no/such.png").error(), HasSubstr("no/such.png"));
}

TEST_F(Pictures, ThatNoTextureHoldsAreRefusedByTheirHeader) {
    const Bytes png = fromHex("89504e470d0a1a0a0000000d4948445200004e2000004e200800000000c61b19e5000000"
                              "0849444154789c030000000001480689d20000000049454e44ae426082");
    Bytes jpeg = file(false);
    const Bytes frame = fromHex("ffc0001108"), size = fromHex("4e204e20");
    // Overwrites the four size bytes right behind the matched frame header, 0x4e20 being 20000.
    // The match must exist: without one, the search ends at the end of the file and the copy would
    // write past it.
    std::ranges::copy(size, std::ranges::search(jpeg, frame).end());
    for (const Bytes& huge : {png, jpeg})
        EXPECT_THAT(Picture::decode(huge, "friend").error(), HasSubstr("no texture holds 20000 x 20000"));
}

/// The picture with a part of it many times over.
Picture swollen(Bytes file, std::ptrdiff_t at, const Bytes& part, int times) {
    // Each copy goes in at the same offset, in front of the earlier ones. The position is worked
    // out anew each time because an insertion may move the bytes.
    for (int i = 0; i < times; ++i) file.insert(file.begin() + at, part.begin(), part.end());
    return Picture::decode(file, "friend");
}

TEST_F(Pictures, OfWhichFewBytesTakeLongOrFillTheMemoryAreRefused) {
    // A plain JPEG becomes a progressive one when its only scan tells no more than the first colour of each
    // block.
    Bytes jpeg = file(false);
    std::ranges::search(jpeg, fromHex("ffc0")).begin()[1] = 0xC2;
    const auto scan = std::ranges::search(jpeg, fromHex("ffda")).begin();
    // With three colours, byte 12 of the scan header is the last coefficient the scan covers; 0
    // leaves only the first.
    scan[12] = 0;
    // Leaves out the two bytes of the end marker, so that the repeated scans still stand before
    // the end of the picture.
    const Bytes again(scan, jpeg.end() - 2);
    EXPECT_TRUE(swollen(jpeg, scan - jpeg.begin(), again, 20));
    EXPECT_THAT(swollen(jpeg, scan - jpeg.begin(), again, 5000).error(), HasSubstr("scans"));

    const Bytes text = fromHex("0000000c7a545874610000789cab0000007900791a62fd4f");
    // A PNG starts with 8 bytes of signature and 25 of header chunk, so offset 33 is the first
    // place where another chunk may stand. A few texts must pass, so that ordinary files aren't
    // refused.
    EXPECT_TRUE(swollen(file(true), 33, text, 5));
    EXPECT_THAT(swollen(file(true), 33, text, 100).error(), HasSubstr("texts"));
}

TEST_F(Pictures, OfGreyWithAClearShadeStayGrey) {
    const Bytes png = fromHex("89504e470d0a1a0a0000000d4948445200000002000000010800000000d1492056000000"
                              "0274524e530007e8f7589b0000000b49444154789c634861070000d2006c96043a6e0000"
                              "000049454e44ae426082");
    const Picture picture = Picture::decode(png, "grey");
    EXPECT_EQ(Bytes(picture.pixels().begin(), picture.pixels().end()),
              (Bytes{100, 100, 100, 255, 0, 0, 0, 0}));
}

// PNG may store a row as differences from the row above. Both files must give the same two pixels,
// one under the other, whichever way their rows are stored.
TEST_F(Pictures, AreTheSameWhetherTheirRowsAreToldByTheOneAboveOrNot) {
    for (const char* png : {"89504e470d0a1a0a0000000d49484452000000010000000208060000009981b62700000012"
                            "49444154789c633a91c2f09f8981c1a81100112f02e32a1e38b80000000049454e44ae426082",
                            "89504e470d0a1a0a0000000d49484452000000010000000208060000009981b62700000012"
                            "49444154789c633a91c2f09fe1448a5103001570040c5f1c9eaf0000000049454e44ae426082"}) {
        const Picture picture = Picture::decode(fromHex(png), "two");
        EXPECT_EQ(Bytes(picture.pixels().begin(), picture.pixels().end()),
                  (Bytes{200, 100, 0, 255, 100, 50, 25, 128}));
    }
}

TEST_F(Pictures, AreDecodedOnAWorkerAndArriveBetweenFrames) {
    Loop loop;
    std::vector<Picture> arrived;
    const auto keep = [&](const Picture& picture) { arrived.push_back(picture); };
    Picture::decodeLater(file(true), "one", keep);
    // Settling after each request fixes the order of arrival; two decodes under way together could
    // finish either way round. A failed picture is delivered too, so the callback has to test it.
    loop.settle();
    Picture::decodeLater({1, 2, 3}, "two", keep);
    loop.settle();
    ASSERT_EQ(arrived.size(), 2U);
    EXPECT_TRUE(arrived[0]);
    EXPECT_FALSE(arrived[1]);
    EXPECT_THAT(lines.last, HasSubstr("two"));
}

TEST(Surfaces, AreToldApartWhicheverWorkerMadeThem) {
    std::array<std::vector<std::uint64_t>, 3> editions;
    {
        // The threads join when this block ends, so the numbers are read only after the writing is
        // over. Each thread fills its own vector and needs no lock; one number given twice would
        // leave the set smaller than 3 * 50,000.
        std::vector<std::jthread> workers;
        for (auto& own : editions)
            workers.emplace_back([&own] {
                for (int i = 0; i < 50'000; ++i) own.push_back(Surface(1, 1).edition);
            });
    }
    std::set<std::uint64_t> all;
    for (const auto& own : editions) all.insert(own.begin(), own.end());
    EXPECT_EQ(all.size(), 150'000U);
}

TEST_F(Atlases, GiveAPictureThatIsKeptSmallerItsSizeBack) {
    const TextureAtlas atlas(Texture::ofColor(64, 64, 0), R"(<TextureAtlas>
        <SubTexture name="glow" x="8" y="8" width="10" height="30" drawnWidth="40" drawnHeight="60"/></TextureAtlas>)");
    EXPECT_EQ(std::pair(atlas["glow"].width(), atlas["glow"].height()), std::pair(40.0, 60.0));
    // Parts are measured in the drawn size and cut at its edge: from (20, 20), 40 x 60 leaves 20 x
    // 40.
    const Texture rest = atlas["glow"].part({20, 20, 99, 99});
    EXPECT_EQ(std::pair(rest.width(), rest.height()), std::pair(20.0, 40.0));
}

TEST_F(Atlases, GiveTexturesByNameAndPrefix) {
    const TextureAtlas atlas(Texture::ofColor(64, 64, 0), R"(<TextureAtlas imagePath="a.png">
        <SubTexture name="flag_2" x="0" y="0" width="1" height="1"/>
        <SubTexture name="flag_1" x="0" y="0" width="1" height="1" frameX="-3" frameY="-4" frameWidth="20" frameHeight="30"/>
        <SubTexture name="flag_10" x="0" y="0" width="1" height="1"/>
        <SubTexture name="flag_pole" x="0" y="0" width="1" height="1"/>
        <SubTexture name="flame" x="0" y="0" width="1" height="1"/></TextureAtlas>)",
                             "common");
    // Frames come in the order of their numbers, not of their text, which would put flag_10 before
    // flag_2. flag_pole has the prefix but no number and is left out.
    const auto flags = atlas.frames("flag_");
    ASSERT_EQ(flags.size(), 3U);
    EXPECT_EQ(flags[2].name(), "flag_10");
    EXPECT_EQ(flags[0].name(), "flag_1");
    EXPECT_EQ(flags[0].width(), 20);
    EXPECT_EQ(lines.last, "");
    // An unknown prefix still gives one frame, the missing texture, so a caller has something to
    // show.
    EXPECT_THAT(atlas.frames("smoke"), testing::ElementsAre(Texture::missing()));
    EXPECT_THAT(lines.last, testing::AllOf(HasSubstr("common"), HasSubstr("smoke")));
    EXPECT_EQ(atlas["flog"], Texture::missing());
    EXPECT_THAT(lines.last, testing::AllOf(HasSubstr("common"), HasSubstr("flog")));
    const char* const outside = "<TextureAtlas><SubTexture name='a' width='2' height='1'/></TextureAtlas>";
    for (const char* broken : {"", "<TextureAtlas><SubTex", "<font/>", outside}) {
        // Cleared so that the message of the round before can't satisfy the check.
        lines.last.clear();
        EXPECT_TRUE(TextureAtlas(Texture::white(), broken, "menu").textures().empty());
        EXPECT_THAT(lines.last, HasSubstr("menu"));
    }
}

} // namespace
