/*
 * Starts the built game as a process of its own and judges it by its printed output alone. Running
 * hands it a script, until() reads what it answers, and the destructor kills it, which is also how
 * the first test checks that progress survives a sudden end.
 */
#include "tests/TemporaryFolder.h"

#include <gmock/gmock.h>

#include <csignal>

using testing::HasSubstr;

namespace {

/// The program itself, as a process that plays a script until it is killed.
class Running {
public:
    Running(const std::filesystem::path& home, const std::string& script, const std::string& options = "") {
        const auto game = std::filesystem::read_symlink("/proc/self/exe").parent_path() / "game";
        // The shell prints its process number and then becomes the game through exec, so the
        // number is the game's own and the kill reaches it.
        const std::string command = "echo $$; exec " + game.string()
                                    + " --servers {} --offscreen --clock fast --home " + home.string() + " "
                                    + options + " --drive - 2>&1 <<END\n" + script + "\nEND";
        output_ = popen(command.c_str(), "r");
        id_ = std::stoi(until("\n"));
    }
    ~Running() {
        // The kill comes first because pclose() waits for the process to end.
        kill(id_, SIGKILL);
        pclose(output_);
    }

    /// What it prints up to some words, or to its end.
    std::string until(std::string_view words) {
        std::string said;
        // Nothing is read beyond the words, so the next call goes on right behind them.
        for (int letter; !said.ends_with(words) && (letter = std::fgetc(output_)) != EOF;)
            said += static_cast<char>(letter);
        return said;
    }

private:
    FILE* output_;
    int id_;
};

TEST(Program, LosesNothingWhenItIsKilledAndSharesItsHomeWithNobody) {
    const TemporaryFolder home;
    {
        Running first(home, "play tests/scripts/lobby.txt\ntap KeyBar/slot_right\nuntil KeyBar/10 by "
                            "keys_5\nwait 1\nwait 99999999");
        const std::string said = first.until("wait 1\n");
        ASSERT_THAT(said, testing::EndsWith("wait 1\n"));
        EXPECT_THAT(said, testing::Not(HasSubstr("error")));
        // The first copy is still alive here and holds the home; it ends with this block.
        EXPECT_THAT(Running(home, "wait 1").until("wait"), HasSubstr("Another copy of the game is running"));
    }
    EXPECT_THAT(Running(home, "until KeyBar/10\nquit").until("quit\n"), testing::EndsWith("  quit\n"));
}

TEST(Program, SaysOnWhichStageItCantBePlayed) {
    EXPECT_THAT(Running(TemporaryFolder(), "wait 1", "--size 800x1280").until("wait"),
                HasSubstr("wider than high"));
}

} // namespace
