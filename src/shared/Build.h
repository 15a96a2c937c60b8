#pragma once

#include <string_view>

namespace bingo {

/// What is fixed when the program is built.
struct Build {
    static constexpr std::string_view PLATFORM = "android", STORE = "gplay";
    /// "release", or "debug" and "test", which offer to clear the stored data at the start.
    static constexpr std::string_view KIND = "release";
    static constexpr std::string_view APPLICATION_ID = "com.varno.bingo";
    /// Raise it whenever art has changed: the game keeps what it has fetched as long as the version stays,
    /// and the painter puts what is to be fetched into a folder of that name.
    static constexpr std::string_view VERSION = "1.0.0";
    /// What the game runs on, as the user agent names it.
    static constexpr std::string_view RUNTIME = "VarnoPlatform", RUNTIME_VERSION = "1.0";
    /// The pages about the game lie here on the content server, each under its own ending.
    static constexpr std::string_view PAGES = "/pages/kuvo";
};

/// The stores and platforms that the game is made for.
struct StoreEnum {
    static constexpr std::string_view GPLAY = "gplay", AMAZON = "amazon", APPLE = "apple";
};
struct PlatformEnum {
    static constexpr std::string_view ANDROID = "android", IOS = "ios";
};

} // namespace bingo
