/*
 * Finds the picture for a name and paints it as large as its box allows. icon() asks the library's
 * drawings first, then a few shapes painted by code, and last the emoji set. usePackages() maps
 * that set into memory and registers the lettering font; emoji() reads from the mapping and keeps
 * each SVG it has built.
 */
#include "art/paint/Icons.h"

#include "art/paint/Drawing.h"
#include "art/paint/Parts.h"

#include <algorithm>
#include <cmath>
#include <fcntl.h>
#include <fontconfig/fontconfig.h>
#include <map>
#include <mutex>
#include <nlohmann/json.hpp>
#include <stdexcept>
#include <string_view>
#include <sys/mman.h>
#include <sys/stat.h>
#include <unistd.h>

namespace art {
namespace {

// The set is one file of a hundred megabytes with a line for each drawing, so it is searched, not parsed.
std::string_view emojiSet;

std::string search(const std::string& name) {
    // The line break and the tabs are part of the key, so a name matches only where it opens an
    // entry at this depth, not inside another name or a drawing. It depends on the file keeping
    // this exact layout.
    std::string key = "\n\t\t\"" + name + "\": {\n\t\t\t\"body\": ";
    size_t found = emojiSet.find(key);
    if (found == std::string_view::npos) throw std::runtime_error("there is no emoji \"" + name + "\"");
    std::string_view rest = emojiSet.substr(found + key.size());
    std::string_view line = rest.substr(0, rest.find('\n'));
    // The comma that separates members isn't part of the JSON string and would make the parser
    // fail.
    if (line.ends_with(',')) line.remove_suffix(1);
    // A few gradients of the set lean by a right angle, which nothing can paint.
    std::string body = nlohmann::json::parse(line).get<std::string>();
    for (const std::string_view endless : {"skewX(90)", "skewX(-90)", "skewY(90)", "skewY(-90)"})
        for (size_t at; (at = body.find(endless)) != std::string::npos;) body.erase(at, endless.size());
    return "<svg xmlns=\"http://www.w3.org/2000/svg\" xmlns:xlink=\"http://www.w3.org/1999/xlink\" "
           "viewBox=\"0 0 32 32\">"
           + body + "</svg>";
}

// The search takes a while, so what was found is kept.
std::string emoji(const std::string& name) {
    static std::mutex mutex;
    static Values found;
    // Held during the search as well, so two threads never search for the same name at once. If
    // the search throws, nothing is stored, and the copy returned is made before the lock is
    // released.
    std::lock_guard lock(mutex);
    if (!found.contains(name)) found.emplace(name, search(name));
    return found.at(name);
}

} // namespace

void usePackages(const std::string& folder) {
    std::string set = folder + "/@iconify-json/fluent-emoji/icons.json";
    int file = open(set.c_str(), O_RDONLY);
    struct stat info {};
    if (file < 0 || fstat(file, &info) < 0)
        throw std::runtime_error(set + " is missing: run npm ci --prefix art");
    void* data = mmap(nullptr, info.st_size, PROT_READ, MAP_PRIVATE, file, 0);
    // A mapping outlives its descriptor. It is not unmapped here, so the view stays usable after
    // this function returns.
    close(file);
    emojiSet = {static_cast<const char*>(data), size_t(info.st_size)};
    std::string font = folder + "/@expo-google-fonts/lilita-one/400Regular/LilitaOne_400Regular.ttf";
    // Null means the current configuration: the font is added for this process alone and needn't
    // be installed.
    if (!FcConfigAppFontAddFile(nullptr, reinterpret_cast<const FcChar8*>(font.c_str())))
        throw std::runtime_error(font + " is missing: run npm ci --prefix art");
}

Canvas icon(const Recipe& row, const std::string& name, const Box& box) {
    // At least one pixel, so that a tiny box still gives a canvas: 0.3 becomes 1.
    auto pixels = [](double length) { return std::max(1, static_cast<int>(std::lround(length))); };
    for (const std::string& path : {"icons/" + name, name})
        if (row.library->drawings().contains(path)) {
            const Drawing drawing(Recipe({"drawing", '"' + path}, row.library, row.around), box);
            const Box place = box.fit(drawing.view().w, drawing.view().h);
            // The canvas takes the drawing's proportions and not the box's, so whoever asks for
            // the icon has to centre it.
            Canvas canvas(pixels(place.w), pixels(place.h));
            drawing.paint(canvas);
            return canvas;
        }
    Canvas canvas(pixels(box.less()), pixels(box.less()));
    if (name == "bingo-ball")
        ball(canvas, canvas.box(), "B", "7", Colour::hex("#2f7df6"));
    else if (name == "coin" || name == "gold-coin")
        coin(canvas, canvas.box());
    else if (name == "star" || name == "gold-star")
        goldStar(canvas, canvas.box());
    else if (name == "chip")
        chip(canvas, canvas.box(), Colour::hex("#e8336d"));
    else
        paintSvg(canvas, emoji(name));
    return canvas;
}

} // namespace art
