#include "practice/answers/Answers.h"

#include "practice/Pictures.h"

#include <fstream>

namespace practice {

namespace {

// A file below the folder, whatever the name asks for; nothing when it isn't there.
std::string readInside(const std::filesystem::path& folder, const std::string& name) {
    std::error_code error;
    const auto root = canonical(folder, error), file = canonical(folder / ("./" + name), error);
    const auto inside = file.lexically_relative(root);
    if (error || inside.empty() || *inside.begin() == "..") return {};
    std::ifstream in(file, std::ios::binary);
    return is_regular_file(file, error) ? std::string(std::istreambuf_iterator<char>(in), {}) : std::string();
}

} // namespace

// Assets lie in the content folder as they are addressed, a folder for each version.
Reply content(Call& call) {
    const auto assets = call.home.content / "zq/mobile/assets" / call.path["version"];
    std::string file = readInside(assets, call.path["*"]);
    if (file.empty()) throw Refusal{404};
    return {200, std::move(file), "application/octet-stream"};
}

// Pictures of people, ads and sales: the file of that name in the content folder's media, or one painted now.
Reply picture(Call& call) {
    std::string name = call.path["*"];
    std::string file = name.empty() ? "" : readInside(call.home.content / "media", name);
    if (!file.empty()) return {200, std::move(file), "image/png"};
    if (name.empty()) return {200, paintFace(call.path["id"]), "image/png"};
    if (name.starts_with("image/guest/")) return {200, paintFace(name), "image/png"};

    const bool button = name.starts_with("buttons/"), plain = name.starts_with("backgrounds/");
    name = name.substr(name.rfind('/') + 1);
    name = name.substr(0, name.rfind('.'));
    for (char& c : name)
        if (c == '-') c = ' ';
    if (!name.empty() && name[0] >= 'a' && name[0] <= 'z') name[0] += 'A' - 'a';
    if (plain) name.clear();
    return {200, button ? paintBanner(name, 391, 298) : paintBanner(name, 1816, 1128), "image/png"};
}

} // namespace practice
