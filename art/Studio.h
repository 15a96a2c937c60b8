#pragma once

#include <filesystem>
#include <string>

namespace art {

// Where the painter reads and writes.
struct Studio {
    std::filesystem::path source = "art";   // tables, painter and packages
    std::filesystem::path result = "build"; // "app" is shipped, "content" is what the content server gives
    std::string version = "1.0.0";          // of the assets: a folder on the content server
};

// Makes every file whose rows, colours or painter changed since the last time, removes those that no table
// names any more, and gives the number made.
int makeAll(const Studio& studio);

} // namespace art
