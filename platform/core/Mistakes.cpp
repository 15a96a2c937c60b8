/*
 * Keeps texts in one static list, which takes no duplicate and nothing more once it holds 50.
 */
#include "platform/core/Mistakes.h"

#include <algorithm>

namespace platform {

std::vector<std::string>& mistakes() {
    static std::vector<std::string> all;
    return all;
}

void noteMistake(std::string what) {
    auto& all = mistakes();
    if (all.size() < 50 && !std::ranges::count(all, what)) all.push_back(std::move(what));
}

} // namespace platform
