/*
 * Plays scripts of commands against a small program, and compares what the program noted in did,
 * what was printed and the exit status. A script is played in two ways: as the drive option of an
 * Application, whose run() takes it to its end, or by a Driver that the test steps frame by frame.
 * The clock is fast, so that long waits cost little real time. The last test reads command line
 * options and needs no application.
 */
#include "platform/app/Driver.h"
#include "platform/display/Image.h"
#include "platform/display/TextureAtlas.h"
#include "platform/text/Keyboard.h"

#include <gmock/gmock.h>

#include <filesystem>
#include <fstream>

using namespace platform;
using testing::HasSubstr;

namespace {

// The text of the type is the name a script waits for, as in "until popup/opened".
struct Opened final : Event {
    static constexpr EventType<Opened> TYPE{"popup/opened"};
    Opened() : Event(TYPE) {}
};

/// A program of a few buttons: "door" shows the popup for half a second, two seconds after it was tapped.
struct Program final : Owner, Typist {
    Application& application;
    Stage& stage = application.stage();
    Dispatcher bus;
    std::string did;

    explicit Program(Application& application) : application(application) {
        button("door", 10, [this] {
            after(2, [this] {
                bus.dispatch(Opened());
                const auto popup = stage.add<Quad>(30, 30, 0xFF0000);
                popup->setName("popup");
                after(0.5, [popup] { popup->removeFromParent(); });
            });
        });
        // It has the same place as the lid, which is added after it and so covers it; a tap on it
        // has to fail.
        button("covered", 60, [] {});
        button("lid", 60, [this] { did += "lid "; });
        // Three of one name, told apart by a number that counts from 1: #1 is at 110 and #2 at
        // 160, while the bare name takes the last, at 210.
        for (const int x : {110, 160, 210}) button("cell", x, [this, x] { did += std::to_string(x) + " "; });
        stage.setName("room");
        stage.find("door")->setAlpha(0.5);
        watch(application.active, [this](bool active) { did += active ? "back " : "away "; });
        on(stage.events(), Swipe::HORIZONTAL, [this] { did += "swipe "; });
        application.states = [] { return std::vector<std::string>{"lobby_state"}; };
        // Written before the script starts: the log command looks through the lines there have
        // been so far.
        Logger("game.Door").info("the door is {0}", "shut");
    }
    void button(const char* name, double x, std::function<void()> tapped) {
        const auto button = stage.add<Quad>(40, 40, 0x00FF00);
        button->setName(name);
        button->setPosition(x, 10);
        on(button->events(), Tap::TYPE, [tapped] { tapped(); });
    }
    void type(std::string_view text) override { did += text; }
    void focused(bool) override {}
    // The \n at the end of a type command arrives here as Enter, so "hello you\n" leaves "hello
    // you! " in did.
    void press(Key key) override { did += key == Key::Enter ? "! " : "?"; }
};

std::string fileOf(const std::string& script) {
    const std::string file = testing::TempDir() + "script";
    std::ofstream(file) << script;
    return file;
}

TEST(Driver, PlaysAllCommands) {
    const std::string shot = testing::TempDir() + "shot.png";
    // Otherwise a picture left by an earlier run could pass for the new one.
    std::filesystem::remove(shot);
    // The popup shows from 2 s to 2.5 s after the tap, within the wait that runs from 2 to 3. What
    // follows quit is not played: a tap on a name that isn't there would spoil the status of 0.
    const std::string file = fileOf(R"(# a comment

until lobby_state
tap door
until popup/opened 3
wait 1
# It has gone, but was seen during the wait.
until popup
tap cell
tap room/cell#1
tap cell#2
tap 75,15
swipe 20,100 120,110
type hello you\n
log info game.*shut
background
wait 10
sleep 3600
foreground
tree
shot )" + shot + R"(
quit
tap nothing)");
    Application application(
        {.width = 300, .height = 200, .offscreen = true, .fastClock = true, .drive = file});
    const auto program = make<Program>(application);
    Keyboard::get().focus(program);
    testing::internal::CaptureStdout();
    EXPECT_EQ(application.run(), 0);
    const std::string done = testing::internal::GetCapturedStdout();
    EXPECT_EQ(program->did, "210 110 160 lid swipe hello you! away back ");
    // The 2 s until the popup opens and the waits of 1 and 10 make 13; the other commands take the
    // rest. The sleep of 3600 moves only the wall clock.
    EXPECT_NEAR(Loop::current().now(), 15, 1);
    EXPECT_NEAR(Loop::current().wallClock(), 3615, 1);
    EXPECT_THAT(done, HasSubstr("  until popup/opened 3\n"));
    EXPECT_THAT(done, HasSubstr("  Quad \"door\"  10,10 40x40  alpha 0.50\n"));
    EXPECT_THAT(done, HasSubstr("  quit\n"));
    EXPECT_EQ(Picture::load(shot).width(), 300);
}

TEST(Driver, TellsWhatFails) {
    // In the second script the popup goes during the first wait, so after another wait it no
    // longer counts as seen. The lid can't be dismissed because a tap on it doesn't take it away.
    const struct {
        const char *script, *message;
    } cases[] = {
        {"wait 1\nuntil popup 2", "line 2: until popup 2: nothing of that name happened or was seen for 2 s"},
        {"tap door\nuntil popup\nwait 1\nwait 1\nuntil popup 0.1", "line 5: "},
        {"tap window", "nothing on the stage has that name"},
        {"tap cell#4", "nothing on the stage has that name"},
        {"tap cell#2/lid", "nothing on the stage has that name"},
        {"tap covered", "it can't be touched"},
        {"swipe 1,1", "a swipe needs two places"},
        {"log open", "no log line so far holds that"},
        {"wait long", "\"long\" is no number"},
        {"shot /nowhere/shot.png", "can't be written"},
        {"play /nowhere/script", "can't read the script"},
        {"dismiss lid", "they come again and again"},
        {"mistake oops", "no such mistake"},
        {"jump", "the commands are\n  wait SECONDS"},
        {"tap", "the commands are"},
    };
    {
        // The block ends this application before the next one is built. It has no script of its
        // own, and all cases share it and its program.
        Application application({.width = 300, .height = 200, .offscreen = true, .fastClock = true});
        const auto program = make<Program>(application);
        for (const auto& [script, message] : cases) {
            Driver driver(application, fileOf(script));
            // Captured anew for each script, so that a message can't satisfy the case after it.
            testing::internal::CaptureStderr();
            while (driver.frame()) Loop::current().step(0.1);
            EXPECT_THAT(testing::internal::GetCapturedStderr(), HasSubstr(message)) << script;
        }
        // The drivers have gone by now, yet their failures still decide the status.
        EXPECT_EQ(application.run(), 1);
    }
    EXPECT_THROW(Application({.offscreen = true, .drive = "/nowhere/script"}), std::runtime_error);
}

/// Plays a script, and gives the status with what the program did.
std::string played(const std::string& script) {
    Application application(
        {.width = 300, .height = 200, .offscreen = true, .fastClock = true, .drive = fileOf(script)});
    const auto program = make<Program>(application);
    program->button("bomb", 260, [] { throw std::logic_error("a bomb"); });
    // The stage hears the end of a touch before the button hears its tap, so "double " comes ahead
    // of the second "lid ".
    program->on(program->stage.events(), Touch::TYPE, [&](const Touch& touch) {
        if (touch.phase == Touch::Ended && touch.taps == 2) program->did += "double ";
    });
    application.commands["say"] = [&](const std::string& words) { program->did += words + " "; };
    application.commands["draw"] = [](const std::string& name) { TextureAtlas()[name]; };
    // The second ad comes 2 s after the first, so dismiss must go on watching after it has closed
    // one. Each ad removes itself when tapped, which keeps it from coming again and again.
    application.commands["ads"] = [&](const std::string&) {
        for (const double seconds : {0.5, 2.5})
            program->after(seconds, [&] {
                program->button("ad", 10, [&] {
                    program->did += "closed ";
                    program->stage.find("ad")->removeFromParent();
                });
            });
    };
    const int status = application.run();
    return program->did + std::to_string(status);
}

TEST(Driver, FailsByMistakesThatItWasNotToldOf) {
    // The script goes on after the exception; only the status tells of it.
    EXPECT_EQ(played("tap bomb\nsay on"), "on 1");
    EXPECT_EQ(played("draw unicorn"), "1");
    EXPECT_EQ(played("tap bomb\nmistake a bomb"), "0");
}

TEST(Driver, FindsItsWay) {
    const std::string part = testing::TempDir() + "part";
    std::ofstream(part) << "say two\nwait 1";
    EXPECT_EQ(played("say one\nplay " + part + "\nsay three"), "one two three 0");
    // Two tap commands in a row are two single taps; only "twice" makes the second touch count as
    // a double.
    EXPECT_EQ(played("tap lid\ntap lid twice"), "lid lid double lid 0");
    // There is no window, which is no error here; the door gets tapped and brings the popup within
    // the 5 s.
    EXPECT_EQ(played("until popup 5 by window door"), "0");
    EXPECT_EQ(played("ads\ndismiss window ad\nsay clear"), "closed closed clear 0");
}

TEST(Options, AreReadOrRefused) {
    std::string server;
    const auto read = [&](Options& options, std::vector<std::string> arguments) {
        // An option that the caller adds: its function gets the value and answers whether it will
        // do.
        const auto answer = options.read(arguments, {{"--server", "HOST", "where to play", [&](auto& given) {
                                                          server = given;
                                                          return true;
                                                      }}});
        // No answer means that all was read; otherwise the text is the help or the complaint.
        return answer ? answer->text : "";
    };
    Options options;
    EXPECT_EQ(read(options, {"--offscreen", "--size", "1280x720", "--dpi", "320", "--clock", "fast",
                             "--drive", "-", "--seed", "7", "--server", "here"}),
              "");
    EXPECT_TRUE(options.offscreen && options.fastClock);
    // Checks both numbers at once: 1280 * 10000 + 720.
    EXPECT_EQ(options.width * 10000 + options.height, 12800720);
    EXPECT_EQ(options.dpi, 320);
    EXPECT_EQ(options.drive + server, "-here");
    EXPECT_EQ(options.seed, 7);
    EXPECT_THAT(read(options, {"--help"}), HasSubstr("--server HOST"));
    EXPECT_THAT(read(options, {"--sise", "3x3"}), HasSubstr("There is no option --sise"));
    EXPECT_THAT(read(options, {"--size", "1280x"}), HasSubstr("--size can't be 1280x"));
    EXPECT_THAT(read(options, {"--size", "-5x5"}), HasSubstr("--size can't be"));
    EXPECT_THAT(read(options, {"--dpi"}), HasSubstr("--dpi needs N"));
}

} // namespace
