#include "src/shared/logging/CustomLogger.h"

#include <algorithm>

namespace bingo {

std::string logCategory(const std::type_info& type, std::string_view file) {
    const auto root = file.rfind("src/");
    std::string folder(file.substr(root == std::string_view::npos ? 0 : root + 4));
    folder.erase(std::min(folder.size(), folder.rfind('/')));
    std::replace(folder.begin(), folder.end(), '/', '.');

    const std::string name = platform::nameOf(type);
    return "com.varno.bingo." + folder
           + "::" + name.substr(name.rfind("::") == std::string::npos ? 0 : name.rfind("::") + 2);
}

} // namespace bingo
