/*
 * Runs the art maker on small tables in a temporary folder and checks what comes out: packed
 * pages, pictures with their descriptions, sounds and error messages. ArtTest's table() replaces
 * the one table file, make() builds from it and returns how many results had to be made anew, and
 * rows() and strip() look at the tables or at one painted picture without a build. Tests that call
 * make() repeatedly rely on the build folder staying as the previous call left it.
 */
#include "art/Output.h"
#include "art/Studio.h"
#include "art/paint/Icons.h"
#include "art/paint/Looks.h"
#include "art/paint/Shapes.h"
#include "src/shared/Build.h"
#include "tests/TemporaryFolder.h"

#include <fstream>
#include <gdk-pixbuf/gdk-pixbuf.h>
#include <gmock/gmock.h>
#include <pugixml.hpp>
#include <sndfile.h>

namespace art {
namespace {

namespace fs = std::filesystem;
using testing::ElementsAre;
using testing::HasSubstr;

// A studio of its own with one table, and the game's painter and packages.
class ArtTest : public testing::Test {
protected:
    // The fixed parts are links to the real ones, found from the current directory, so the tests
    // must start in the folder that holds art. Writing below a linked part would change the real
    // one. Drawings are not linked: a test sees just those that it wrote itself.
    ArtTest() {
        fs::create_directories(folder_ / "art/tables");
        for (const char* part : {"model", "paint", "sound", "node_modules", "package-lock.json"})
            fs::create_symlink(fs::absolute("art") / part, folder_ / "art" / part);
    }

    void write(const std::string& file, const std::string& text) {
        fs::create_directories((folder_ / "art" / file).parent_path());
        // The stream is a temporary, so the file is closed and complete at the end of this
        // statement. An existing file is replaced.
        std::ofstream(folder_ / "art" / file) << text;
    }
    void table(const std::string& text) { write("tables/one.txt", text); }
    // The name and the words of each row of a sheet.
    std::vector<std::string> rows(size_t sheet) {
        std::vector<std::string> all;
        // The sheets get a name in the loop's head because the rows lie inside them; a mere
        // temporary would be gone before the first row is read.
        for (const auto sheets = readTables(folder_ / "art"); auto& row : sheets.at(sheet).rows)
            all.push_back(row.name + " " + row.text);
        return all;
    }
    // A picture that is one pixel high, as a letter for each: r, g or b, and a dot where it is empty.
    std::string strip(const std::string& words) {
        // The words follow the row's name, so they begin with a size, and they may add lines of
        // their own. Red is a named colour and blue is the room's main one, so a b in the answer
        // shows that {main} was filled in.
        table("colour red #f00\nroom moon main=#00f\natlas shipped moon\n    strip " + words);
        const Canvas canvas = paint(readTables(folder_ / "art").at(0).rows.at(0));
        std::string letters;
        // A pixel is four bytes: blue, green, red and alpha. The largest of the first three picks
        // the letter, so 0, 0, 255, 255 has its maximum at index 2 and gives r. An alpha below 128
        // counts as empty.
        for (const unsigned char* pixel = canvas.pixels(); std::ssize(letters) < canvas.width(); pixel += 4)
            letters += pixel[3] < 128 ? '.' : "bgr"[std::max_element(pixel, pixel + 3) - pixel];
        return letters;
    }
    int make() { return makeAll({folder_ / "art", folder_ / "build"}); }
    std::string failure() {
        try {
            make();
        } catch (const std::exception& error) {
            return error.what();
        }
        // A build that succeeds gives no words, so a test that looks for some in them fails.
        return "";
    }

    // Its name depends on the process alone, so a second TemporaryFolder in the same process would
    // empty this one.
    const TemporaryFolder folder_;
};

TEST(Pack, KeepsPicturesApartAndInside) {
    std::vector<Spot> wanted;
    // A fixed mixture, 5 to 194 wide and 5 to 144 high. For i = 6, 222 % 190 is 32 and 318 % 140
    // is 38, which makes 37x43.
    for (int i = 0; i < 300; i++) wanted.push_back({0, 0, 5 + i * 37 % 190, 5 + i * 53 % 140});
    auto spots = pack(wanted);
    // The answer has one spot more than was asked for: the last is the page itself. It has to go
    // before the others are compared with the wishes by index.
    Spot page = spots.back();
    spots.pop_back();
    std::vector<int> used(page.width * page.height);
    for (size_t i = 0; i < spots.size(); i++) {
        ASSERT_EQ(std::pair(spots[i].width, spots[i].height), std::pair(wanted[i].width, wanted[i].height));
        ASSERT_LE(spots[i].x + spots[i].width, page.width);
        ASSERT_LE(spots[i].y + spots[i].height, page.height);
        // Each pixel of the page counts the pictures on it. The increment yields the old value, so
        // the second picture to claim a pixel fails here.
        for (int y = 0; y < spots[i].height; y++)
            for (int x = 0; x < spots[i].width; x++)
                ASSERT_EQ(used[(spots[i].y + y) * page.width + spots[i].x + x]++, 0);
    }
    // Side by side these two need 8000 pixels and one above the other 4200, and pack() has to
    // refuse instead of returning a page too large.
    EXPECT_THROW(pack(std::vector<Spot>(2, {0, 0, 4000, 2100})), std::runtime_error);
}

TEST(Words, FillTheirBoxHoweverLongTheyAre) {
    usePackages("art/node_modules");
    for (const char* text : {"7", "Bingo!", "Two|lines",
                             "A headline that goes on and on until nobody can remember how it once began"}) {
        Box box{10, 20, 800, 60}, ink = bounds(words(text, box));
        EXPECT_GE(ink.x, box.x - 1);
        EXPECT_LE(ink.right(), box.right() + 1);
        // The ink must nearly fill the box in one direction: more than 792 of its 800 pixels
        // across or more than 42 of its 60 down. A lone 7 can only manage the height, and a long
        // headline the width.
        EXPECT_TRUE(ink.w > box.w - 8 || ink.h > box.h * 0.7) << text << " " << ink.w << "x" << ink.h;
    }
}

TEST_F(ArtTest, DescriptionNamesThePicturesWhereTheyAre) {
    // Flat colours, so that the blue channel alone tells the bars, with 255, from the red picture,
    // with 0.
    table("atlas shipped common/two\n    red 30x20 fill #ff0000\n    bars_{1..2} 16x8 fill #0000ff\n");
    EXPECT_EQ(make(), 1);
    std::unique_ptr<GdkPixbuf, decltype(&g_object_unref)> png(
        gdk_pixbuf_new_from_file((folder_ / "build/app/assets/common/two.png").c_str(), nullptr),
        g_object_unref);
    pugi::xml_document description;
    ASSERT_TRUE(description.load_file((folder_ / "build/app/assets/common/two.xml").c_str()));
    std::map<std::string, int> blueAt;
    for (auto& picture : description.child("TextureAtlas")) {
        // The last pixel that still belongs to the picture: one that starts at 10 and is 30 wide
        // ends at 39. Looking at the far corner checks place and size together.
        auto last = [&](const char* start, const char* length) {
            return picture.attribute(start).as_int() + picture.attribute(length).as_int() - 1;
        };
        int x = last("x", "width"), y = last("y", "height");
        // Rows may be padded, so the step down comes from the library and not from the width. The
        // step of 4 across counts on an alpha channel.
        const guchar* pixel =
            gdk_pixbuf_read_pixels(png.get()) + y * gdk_pixbuf_get_rowstride(png.get()) + x * 4;
        EXPECT_EQ(pixel[3], 255);
        blueAt[picture.attribute("name").value()] = pixel[2];
    }
    EXPECT_THAT(blueAt, testing::ElementsAre(testing::Pair("bars_1", 255), testing::Pair("bars_2", 255),
                                             testing::Pair("red", 0)));
}

TEST_F(ArtTest, LargeAndSoftPicturesAreKeptWithFewerPixels) {
    table("atlas shipped a\n    large 400x200 shape #f00\n    small 100x60 shape #f00\n    soft 100x60 fill "
          "#f00\n");
    make();
    const std::string description = contents(folder_ / "build/app/assets/a.xml");
    // The large picture keeps 300 of 400 pixels across and the flat one 25 of 100, each with the
    // size at which it is drawn. For the small one, the closing mark right after its height proves
    // that no drawn size follows.
    for (const char* sizes :
         {R"(width="300" height="150" drawnWidth="400" drawnHeight="200"/>)", R"( width="100" height="60"/>)",
          R"(width="25" height="15" drawnWidth="100" drawnHeight="60"/>)"})
        EXPECT_THAT(description, HasSubstr(sizes));
}

TEST_F(ArtTest, MakesNoPictureThatTheGameWouldRefuse) {
    // The limit holds for a packed atlas and for pictures in files of their own, and the message
    // has to name both the limit and the picture.
    for (const char* heading : {"atlas shipped long", "pictures shipped *.png"}) {
        table(std::string(heading)
              + "\n    long 8x6000 shape #f00\n        + shape #00f at=0,3000 size=8x8\n");
        EXPECT_THAT(failure(), testing::AllOf(HasSubstr("4096"), HasSubstr("long")));
    }
}

TEST_F(ArtTest, PaintsOnlyWhatChanged) {
    // Only the first atlas uses the named colour. The second is remote, so its files go to the
    // content folder under the build's version and not into the app.
    std::string first = "atlas shipped a\n    dot 8x8 shape red\n",
                second = "atlas remote b\n    dot 8x8 shape\n";
    const fs::path fetched = folder_ / "build/content/zq/mobile/assets" / bingo::Build::VERSION / "b.xml";
    table("colour red #f00\n" + first + second);
    EXPECT_EQ(make(), 2);
    EXPECT_EQ(make(), 0);
    EXPECT_TRUE(fs::exists(fetched));
    // An atlas that leaves the table takes its built files with it, but that counts as nothing
    // made.
    table("colour red #f00\n" + first);
    EXPECT_EQ(make(), 0);
    EXPECT_FALSE(fs::exists(fetched));
    // The atlas is word for word the same; only what red means has changed.
    table("colour red #e00\n" + first);
    EXPECT_EQ(make(), 1);
    // A lost result is made again although the table stayed the same.
    fs::remove(folder_ / "build/app/assets/a.png");
    EXPECT_EQ(make(), 1);
}

TEST_F(ArtTest, RoomsAndLayoutsFillTheSameRows) {
    table("room moon \"Moon\" main=#112233\nroom sun \"Sun\" main=#445566\n"
          "atlas remote {layout}/{room}/cardAtlas\n    square 8x8/16x16 fill {main}\n");
    // Two layouts times two rooms. The layout changes slowest, so sheets 0 and 1 are the first
    // layout's and 2 and 3 the tablet's. Of the sizes 8x8/16x16, sheet 1 therefore takes 8 and
    // sheet 3 takes 16.
    EXPECT_EQ(make(), 4);
    auto sheets = readTables(folder_ / "art");
    EXPECT_EQ(sheets[3].path, "tablet/sun/cardAtlas");
    EXPECT_EQ(sheets[3].rows[0].width, 16);
    EXPECT_EQ(sheets[1].rows[0].width, 8);
}

TEST_F(ArtTest, FilesShareAnAtlasAndARoomsOwnRowsWin) {
    write("tables/a/moon.txt", "atlas remote moon/cards\n    card 9x9 fill {main}\n");
    table("room moon main=#111\nroom sun main=#222\n"
          "atlas remote {room}/cards\n    card 8x8 shape\n    dot 8x8 shape\n");
    // The same dot as in the other table apart from its spacing: equal rows merge into one instead
    // of counting as a mistake. The moon's card is 9x9 because its own file writes the path out,
    // while the sun falls back on the 8x8 of {room}.
    write("tables/two.txt", "atlas remote {room}/cards\n    dot   8x8   shape\n    {room}_x 4x4 fill\n");
    EXPECT_THAT(rows(0), ElementsAre("card 9x9 fill #111", "dot 8x8 shape", "moon_x 4x4 fill"));
    EXPECT_THAT(rows(1), ElementsAre("card 8x8 shape", "dot 8x8 shape", "sun_x 4x4 fill"));
}

TEST_F(ArtTest, EveryFrameHasItsOwnNumbersAndAllLayers) {
    // The three frames keep their leading zero and share out each range: the turn becomes -8, 0, 8
    // and the first coordinate 0, 4, 0. The slash parts the layouts, and in the second one frame
    // 10 gets {n * 2} = 20. In the label, $1 is the first brace's value and $ the number, while
    // the range inside the quotes stays as it is.
    table("atlas remote {layout}/a\n    f_{08..10} 8x8 shape turn=-8..8\n        + fill at=0..4..0,1/0,{n * "
          "2}\n"
          "    {a,b}{1..1} 8x8 label \"$1 $ 1..2\"\n");
    EXPECT_THAT(rows(0),
                ElementsAre("f_08 8x8 shape turn=-8 + fill at=0,1", "f_09 8x8 shape turn=0 + fill at=4,1",
                            "f_10 8x8 shape turn=8 + fill at=0,1", "a1 8x8 label \"a 1 1..2\"",
                            "b1 8x8 label \"b 1 1..2\""));
    EXPECT_EQ(rows(1)[2], "f_10 8x8 shape turn=8 + fill at=0,20");
}

TEST_F(ArtTest, DrawingsAndLayersLieWhereTheirRowsSay) {
    write("drawings/a/dots.svg", R"(<svg values="count=1 coat=red">
        <repeat i="1..{count}"><rect x="{(i - 1) * 2}" width="1" height="1" fill="{coat}"/></repeat>
        <paint if="{count > 1}" x="{w - 1}" width="1" height="1">fill {main}</paint></svg>)");
    // With count=2 the squares lie at 0 and 2, and the room's blue is added at w - 1 = 5; with the
    // default of 1 it is left out. A layer that is "within" colours only what is painted already,
    // so the gaps stay empty. The eraser takes columns 3 and 4, and the last case replaces the red
    // of its look by green.
    const std::pair<const char*, const char*> cases[] = {
        {"6x1 drawing \"a/dots\"", "r....."},
        {"6x1 drawing \"a/dots\" count=2 coat=#0f0", "g.g..b"},
        {"6x1 drawing \"a/dots\" count=2 mirror", "b..r.r"},
        {"6x1 drawing \"a/dots\" count=2\n    + fill #0f0 at=1,0 within", "r.g..g"},
        {"6x1 fill red\n    + fill size=2x1 shift=3,0 erase", "rrr..r"},
        {"2x1 blot\n    + blot #0f0 at=1,0\nlook blot fill red", "rg"},
    };
    for (auto& [row, picture] : cases) EXPECT_EQ(strip(row), picture) << row;
}

TEST_F(ArtTest, ADrawingRepaintsOnlyTheFilesThatShowIt) {
    write("drawings/icons/dot.svg", "<svg/>");
    write("drawings/frame1.svg", R"(<svg><paint width="4" height="4">icon "dot" rim={main}</paint></svg>)");
    // The first atlas depends on the icon by way of the frame, and on the room's main colour by
    // way of the icon's rim. The second uses neither and must never be counted after the first
    // build.
    const std::string rows =
        "atlas shipped moon\n    a 8x8 drawing \"frame1\"\natlas shipped b\n    b 8x8 shape\n";
    table("room moon main=#111\n" + rows);
    EXPECT_EQ(make(), 2);
    write("drawings/icons/dot.svg", "<svg><g/></svg>");
    EXPECT_EQ(make(), 1);
    table("room moon main=#222\n" + rows);
    EXPECT_EQ(make(), 1);
    // A new colour and a new room value that no row uses make nothing out of date.
    table("colour new #123\nroom moon main=#222 deep=#333\n" + rows);
    EXPECT_EQ(make(), 0);
}

TEST_F(ArtTest, SoundsAreAsLongAndLoudAsTheirRowsSay) {
    // Five steps of 0.25 seconds last 1.25, but the loop has to fill exactly 2, hence the equal
    // bounds below. The spoken word gets a wide range instead.
    table("sounds shipped sfx/*.ogg\n"
          "    Steps tick \"C4 C4 C4 - C4\" step=0.25 loop=2 level=-20\n"
          "    Word  say \"Bingo!\" level=-20\n          + bell \"C5/E5 G5\" at=0.3\n");
    EXPECT_EQ(make(), 2);
    for (auto& [name, shortest, longest] : {std::tuple{"Steps", 2.0, 2.0}, {"Word", 0.6, 3.0}}) {
        // The library wants this zeroed before a file is opened for reading.
        SF_INFO info{};
        std::unique_ptr<SNDFILE, decltype(&sf_close)> file(
            sf_open((folder_ / "build/app/assets/sfx" / (std::string(name) + ".ogg")).c_str(), SFM_READ,
                    &info),
            sf_close);
        ASSERT_TRUE(file) << name;
        double seconds = double(info.frames) / info.samplerate, peak = 0;
        EXPECT_GE(seconds, shortest) << name;
        EXPECT_LE(seconds, longest) << name;
        sf_command(file.get(), SFC_CALC_SIGNAL_MAX, &peak, sizeof peak);
        EXPECT_GT(peak, 0.15) << name;
        EXPECT_LT(peak, 0.7) << name << " leaves no room for others";
    }
}

TEST_F(ArtTest, MistakesAreNamedWithTheirLine) {
    const std::pair<const char*, const char*> cases[] = {
        {"    coin 8x8 icon \"coyn\"", "one.txt:2: coin: there is no emoji \"coyn\""},
        {"    coin 8x8 icno", "one.txt:2: coin: there is no look \"icno\""},
        {"    coin 8x8 shape rde", "one.txt:2: coin: \"shape\" knows no \"rde\""},
        {"    coin 8x8 fill {mian}", "one.txt:2: nothing says what {mian} is"},
        {"    coin 8x8 drawing \"coyn\"", "one.txt:2: coin: there is no drawing \"coyn\""},
        {"    coin 8 shape", "one.txt:2: \"8\" is no size"},
        {"    coin 8x8 shape\n    coin 9x9 shape", "one.txt:3: \"coin\" is there already: one.txt:2"},
    };
    for (auto& [row, message] : cases) {
        table(std::string("atlas shipped a\n") + row + "\n");
        EXPECT_THAT(failure(), HasSubstr(message));
    }
    table("sounds shipped *\n    hit bel \"C4\"\n");
    EXPECT_THAT(failure(), HasSubstr("one.txt:2: hit: there is no instrument \"bel\""));
}

} // namespace
} // namespace art
