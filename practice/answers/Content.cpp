#include "practice/answers/Answers.h"

#include "practice/Pictures.h"

namespace practice {

// Assets lie in the content folder as they are addressed, a folder for each version.
Reply content(Call& call) {
    const platform::Folder assets(call.home.content.path() + "/zq/mobile/assets/"
                                  + platform::fileNameFor(call.path["version"]));
    auto file = assets.read(call.path["*"]);
    if (!file) throw Refusal{404};
    return {200, std::move(*file), "application/octet-stream"};
}

// Pictures of people, ads and sales: the file of that name in the content folder's media, or one painted now.
Reply picture(Call& call) {
    std::string name = call.path["*"];
    if (name.empty()) return {200, paintFace(call.path["id"]), "image/png"};
    if (auto file = call.home.content.read("media/" + name)) return {200, std::move(*file), "image/png"};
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

Reply webPage(Call& call) {
    for (const Json& row : call.home.rows("pages")) {
        if (row["id"] != call.path["id"]) continue;
        const std::string title = row["title"];
        std::string page = "<!doctype html><meta charset=utf-8><title>" + title
                           + "</title><style>body{font:20px/1.5 sans-serif;max-width:34em;margin:2em auto}"
                             "</style><h1>"
                           + title + "</h1>";
        for (const Json& paragraph : row["paragraphs"]) page += "<p>" + paragraph.get<std::string>();
        return {200, page, "text/html"};
    }
    throw Refusal{404};
}

} // namespace practice
