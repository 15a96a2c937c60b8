#pragma once

#include <cstdint>
#include <functional>
#include <optional>
#include <string>
#include <vector>

namespace platform {

/// One option of the command line. `value` says what follows its name ("" for nothing).
struct Option {
    std::string name, value, help;
    /// Takes what was given; false refuses it.
    std::function<bool(const std::string& given)> take;
};

/// What the program was started with: the platform's own options, and those that the game adds to them.
struct Options {
    int width = 1280, height = 800;
    double dpi = 160;
    bool offscreen = false, fullScreen = false, fastClock = false, log = false;
    std::string drive, gallery;
    std::optional<std::uint64_t> seed;

    /// Reads the arguments. Gives a text to print when the program should end there: the list of options that
    /// was asked for, or what is wrong.
    struct Answer {
        std::string text;
        int status = 0;
    };
    std::optional<Answer> read(const std::vector<std::string>& arguments, std::vector<Option> more = {});
};

} // namespace platform
