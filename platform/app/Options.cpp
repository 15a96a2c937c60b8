#include "platform/app/Options.h"

#include <algorithm>
#include <charconv>

namespace platform {

namespace {
template <class T> bool number(std::string_view text, T& value, T least, T most) {
    T read{};
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), read);
    if (error != std::errc{} || end != text.data() + text.size() || !(read >= least && read <= most))
        return false;
    value = read;
    return true;
}
} // namespace

std::optional<Options::Answer> Options::read(const std::vector<std::string>& arguments,
                                             std::vector<Option> more) {
    using Text = const std::string&;
    const auto set = [](bool& flag) { return [&flag](Text) { return flag = true; }; };
    std::vector<Option> all = {
        {"--offscreen", "", "draw without a screen", set(offscreen)},
        {"--fullscreen", "", "fill the screen", set(fullScreen)},
        {"--size", "WxH", "the stage in pixels, 1280x800 by default",
         [this](Text given) {
             const auto cross = given.find('x');
             return cross != std::string::npos && number(given.substr(0, cross), width, 1, 8192)
                    && number(given.substr(cross + 1), height, 1, 8192);
         }},
        {"--dpi", "N", "the screen's density, 160 by default",
         [this](Text given) { return number(given, dpi, 1.0, 2000.0); }},
        {"--drive", "FILE", "play the driver's commands in a file, or - for standard input",
         [this](Text given) { return !(drive = given).empty(); }},
        {"--clock", "fast|real", "run the game's time as fast as frames can be made",
         [this](Text given) {
             fastClock = given == "fast";
             return fastClock || given == "real";
         }},
        {"--gallery", "NAME", "open a test scene instead of the game",
         [this](Text given) { return !(gallery = given).empty(); }},
        {"--log", "", "print every log line", set(log)},
        {"--seed", "N", "fix what is left to chance",
         [this](Text given) { return number<std::uint64_t>(given, seed.emplace(), 0, UINT64_MAX); }},
    };
    std::move(more.begin(), more.end(), std::back_inserter(all));

    std::string list = "Options:\n";
    for (const auto& [name, value, help, take] : all) {
        const std::string usage = "  " + name + " " + value;
        list += usage + std::string(usage.size() < 24 ? 24 - usage.size() : 1, ' ') + help + "\n";
    }

    for (auto argument = arguments.begin(); argument != arguments.end(); ++argument) {
        if (*argument == "--help") return Answer{list};
        const auto option =
            std::find_if(all.begin(), all.end(), [&](const Option& one) { return one.name == *argument; });
        if (option == all.end()) return Answer{"There is no option " + *argument + "\n" + list, 2};
        if (option->value.empty()) {
            option->take({});
            continue;
        }
        if (++argument == arguments.end()) return Answer{option->name + " needs " + option->value + "\n", 2};
        if (!option->take(*argument))
            return Answer{option->name + " can't be " + *argument + ", but " + option->value + "\n", 2};
    }
    return std::nullopt;
}

} // namespace platform
