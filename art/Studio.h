#pragma once

#include <filesystem>
#include <functional>

namespace art {

// Where the painter reads and writes.
struct Studio {
    std::filesystem::path source = "art";   // tables, painter and packages
    std::filesystem::path result = "build"; // "app" is shipped, "content" is what the content server gives
    std::string only = {};                  // files whose paths lack this are left as they are
    std::function<void(size_t made, size_t due)> progress = [](size_t, size_t) {};
};

// Makes every file whose rows, drawings, colours or painter changed since the last time, removes those that
// no table names any more, and gives the number made.
int makeAll(const Studio& studio);

} // namespace art
