/*
 * Opens gallery scenes in an offscreen Application and judges them by their pictures, the recorded
 * mistakes, the exit status and the printed tree. The loop has to run between opening a scene and
 * judging it. Pictures and scripts go to fixed names in the temporary directory, so a later one
 * replaces an earlier one.
 */
#include "gallery/Gallery.h"
#include "gallery/Game.h"
#include "platform/app/Application.h"
#include "platform/controls/ScrollContainer.h"
#include "platform/core/Mistakes.h"
#include "src/app/common/assets/FileInfoModel.h"
#include "tests/platform/core/Lines.h"

#include <SDL.h>
#include <gtest/gtest.h>

#include <fstream>

using namespace platform;

namespace {

using EveryScene = testing::TestWithParam<std::string>;

TEST_P(EveryScene, ShowsInBothLayoutsWithoutAProblem) {
    Lines problems(Level::Warn);
    for (const auto& [width, height, dpi] : {std::tuple{1280, 800, 160.0}, {1280, 720, 320.0}}) {
        Application application({.width = width, .height = height, .dpi = dpi, .offscreen = true});
        gallery::open(GetParam(), application.stage());
        Loop::current().run(1);
        EXPECT_TRUE(application.savePicture(testing::TempDir() + "scene.png"));
        EXPECT_EQ(problems.text, "");
        EXPECT_EQ(mistakes(), std::vector<std::string>{});
    }
}

// gtest asks for these names while it registers the tests, before a test body has built an
// Application, so scenes() has to answer without one.
std::vector<std::string> sceneNames() {
    std::vector<std::string> names;
    for (const auto& [name, fill] : gallery::scenes()) names.push_back(name);
    return names;
}
INSTANTIATE_TEST_SUITE_P(Gallery, EveryScene, testing::ValuesIn(sceneNames()));

TEST(Gallery, LooksTheSameAfterTheSystemHasTakenTheGraphics) {
    Application application({.offscreen = true});
    gallery::open("wheel", application.stage());
    Loop::current().run(1);
    const auto picture = [&] {
        const std::string file = testing::TempDir() + "scene.png";
        application.savePicture(file);
        const Picture read = Picture::load(file);
        // The pixels are copied, since the Picture they are read from ends with the lambda.
        return std::vector(read.pixels().begin(), read.pixels().end());
    };
    const auto before = picture();
    // Takes the GL context from this thread. The second picture() has to work all the same, and to
    // give the very same pixels.
    SDL_GL_MakeCurrent(nullptr, nullptr);
    EXPECT_TRUE(picture() == before);
}

TEST(Gallery, FailsByArtThatIsMissing) {
    Application application({.offscreen = true, .gallery = "lost"});
    auto& game = gallery::Game::inRoom(application.stage(), "tullix");
    game.beans.find<bingo::FileInfoModel>()->addTexture("lost", "common/");
    game.load({"lost"});
    Loop::current().run(0.1);
    EXPECT_EQ(mistakes(), std::vector<std::string>{"The art has no file common/lost.jpg"});
    // quit comes before run, so run ends by itself; its status of 1 stems from the mistake about
    // the art.
    application.quit();
    EXPECT_EQ(application.run(), 1);
    EXPECT_THROW(gallery::atlas("lost"), std::runtime_error);
    EXPECT_THROW(gallery::open("nothing", application.stage()), std::runtime_error);
}

/// The whole program, played by a script as a person would.
TEST(Gallery, IsPlayedByAScript) {
    const std::string script = testing::TempDir() + "script";
    // The stream is a temporary that ends with this statement, so the script is written out and
    // closed before the Application reads it.
    std::ofstream(script) << "tap press\n"
                             "tap press\n"
                             "tap input\n"
                             "type Bingo!\n"
                             "swipe 620,400 620,300\n"
                             "wait 1\n"
                             "tree\n";
    Application application({.offscreen = true, .fastClock = true, .drive = script});
    gallery::open("everything", application.stage());
    testing::internal::CaptureStdout();
    EXPECT_EQ(application.run(), 0);
    const std::string tree = testing::internal::GetCapturedStdout();
    EXPECT_NE(tree.find("text \"Pressed 2\""), std::string::npos) << tree;
    EXPECT_NE(tree.find("text \"Bingo!\""), std::string::npos) << tree;
    const auto* list = dynamic_cast<ScrollContainer*>(application.stage().find("list"));
    // The swipe goes 100 up, which brings 30 to 130; a greater number proves that the list ran on
    // after the finger had lifted.
    EXPECT_GT(list->position(), 130); // it began at 30
}

} // namespace
