#include "art/paint/Icons.h"

#include "art/paint/Parts.h"

#include <algorithm>
#include <fcntl.h>
#include <fontconfig/fontconfig.h>
#include <librsvg/rsvg.h>
#include <map>
#include <memory>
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

std::string drawing(const std::string& name) {
    std::string key = "\n\t\t\"" + name + "\": {\n\t\t\t\"body\": ";
    size_t found = emojiSet.find(key);
    if (found == std::string_view::npos) throw std::runtime_error("there is no emoji \"" + name + "\"");
    std::string_view rest = emojiSet.substr(found + key.size());
    std::string_view line = rest.substr(0, rest.find('\n'));
    if (line.ends_with(',')) line.remove_suffix(1);
    return "<svg xmlns=\"http://www.w3.org/2000/svg\" xmlns:xlink=\"http://www.w3.org/1999/xlink\" "
           "viewBox=\"0 0 32 32\">"
           + nlohmann::json::parse(line).get<std::string>() + "</svg>";
}

Canvas emoji(const std::string& name, int size) {
    std::string svg = drawing(name);
    GError* error = nullptr;
    std::unique_ptr<RsvgHandle, decltype(&g_object_unref)> handle(
        rsvg_handle_new_from_data(reinterpret_cast<const guint8*>(svg.data()), svg.size(), &error),
        g_object_unref);
    if (!handle) throw std::runtime_error("emoji \"" + name + "\": " + error->message);
    Canvas canvas(size, size);
    RsvgRectangle all{0, 0, double(size), double(size)};
    rsvg_handle_render_document(handle.get(), canvas, &all, &error);
    if (error) throw std::runtime_error("emoji \"" + name + "\": " + error->message);
    return canvas;
}

} // namespace

void usePackages(const std::string& folder) {
    std::string set = folder + "/@iconify-json/fluent-emoji/icons.json";
    int file = open(set.c_str(), O_RDONLY);
    struct stat info {};
    if (file < 0 || fstat(file, &info) < 0)
        throw std::runtime_error(set + " is missing: run npm ci --prefix art");
    void* data = mmap(nullptr, info.st_size, PROT_READ, MAP_PRIVATE, file, 0);
    close(file);
    emojiSet = {static_cast<const char*>(data), size_t(info.st_size)};
    std::string font = folder + "/@expo-google-fonts/lilita-one/400Regular/LilitaOne_400Regular.ttf";
    if (!FcConfigAppFontAddFile(nullptr, reinterpret_cast<const FcChar8*>(font.c_str())))
        throw std::runtime_error(font + " is missing: run npm ci --prefix art");
}

Canvas icon(const std::string& name, int size) {
    // Each thread keeps its own: Cairo's pictures can't be read by two at once.
    static thread_local std::map<std::pair<std::string, int>, Canvas> painted;
    if (auto known = painted.find({name, size}); known != painted.end()) return known->second;
    Canvas canvas(size, size);
    if (name == "bingo-ball")
        ball(canvas, canvas.box(), "B", "7", Colour::hex("#2f7df6"));
    else if (name == "gold-coin")
        coin(canvas, canvas.box());
    else if (name == "gold-star")
        goldStar(canvas, canvas.box());
    else if (name == "chip")
        chip(canvas, canvas.box(), Colour::hex("#e8336d"));
    else
        canvas = emoji(name, size);
    return painted.emplace(std::pair{name, size}, canvas).first->second;
}

} // namespace art
