#include "art/Output.h"

#include "art/Work.h"
#include "art/paint/Looks.h"
#include "art/paint/Shapes.h"

#include <algorithm>
#include <fstream>
#include <gdk-pixbuf/gdk-pixbuf.h>
#include <numeric>
#include <stdexcept>

#define STB_RECT_PACK_IMPLEMENTATION
#define STBRP_STATIC
#include <stb/stb_rect_pack.h>

namespace art {
namespace {

// The colours at a picture's edge go on this far round it, so that scaled neighbours never bleed in.
constexpr int border = 2;
constexpr int largest = 4096;

std::string attribute(const std::string& text) {
    std::string result;
    for (char c : text)
        result += c == '&' ? "&amp;" : c == '"' ? "&quot;" : c == '<' ? "&lt;" : std::string(1, c);
    return result;
}

std::vector<std::unique_ptr<Canvas>> paintAll(const Sheet& sheet) {
    std::vector<std::unique_ptr<Canvas>> painted(sheet.rows.size());
    inParallel(sheet.rows.size(), [&](size_t i) {
        try {
            painted[i] = std::make_unique<Canvas>(paint(sheet.rows[i]));
        } catch (const std::exception& error) {
            throw std::runtime_error(sheet.rows[i].where + ": " + sheet.rows[i].name + ": " + error.what());
        }
    });
    return painted;
}

} // namespace

std::vector<Spot> pack(std::vector<Spot> spots) {
    std::vector<stbrp_rect> boxes(spots.size());
    long area = 0, widest = 0;
    for (size_t i = 0; i < spots.size(); i++) {
        boxes[i] = {int(i), spots[i].width + 2 * border, spots[i].height + 2 * border, 0, 0, 0};
        area += long(boxes[i].w) * boxes[i].h;
        widest = std::max<long>(widest, boxes[i].w);
    }
    Spot best;
    std::vector<stbrp_node> nodes(largest);
    for (int width = 64; width <= largest; width += width < 1024 ? 64 : 256) {
        if (width < widest || long(width) * largest < area) continue;
        stbrp_context context;
        stbrp_init_target(&context, width, largest, nodes.data(), width);
        if (!stbrp_pack_rects(&context, boxes.data(), boxes.size())) continue;
        int height = 0;
        for (auto& box : boxes) height = std::max(height, box.y + box.h);
        // Both sides count: a long thin sheet wastes what a graphics card can hold.
        if (best.width
            && long(width) * height + 64L * std::max(width, height)
                   >= long(best.width) * best.height + 64L * std::max(best.width, best.height))
            continue;
        best = {0, 0, width, height};
        for (auto& box : boxes) spots[box.id].x = box.x + border, spots[box.id].y = box.y + border;
    }
    if (!best.width)
        throw std::runtime_error("the pictures don't fit into one sheet of " + std::to_string(largest)
                                 + " pixels");
    spots.push_back(best);
    return spots;
}

void writePicture(const Canvas& canvas, const std::filesystem::path& file) {
    int width = canvas.width(), height = canvas.height();
    bool opaque = file.extension() == ".jpg";
    int channels = opaque ? 3 : 4;
    std::vector<unsigned char> data(size_t(width) * height * channels);
    for (int y = 0; y < height; y++) {
        const unsigned char* from = canvas.pixels() + size_t(y) * canvas.stride();
        unsigned char* to = &data[size_t(y) * width * channels];
        for (int x = 0; x < width; x++, from += 4, to += channels) {
            int a = from[3], half = a / 2;
            for (int c = 0; c < 3; c++) to[c] = a ? std::min(255, (from[2 - c] * 255 + half) / a) : 0;
            if (!opaque) to[3] = a;
        }
    }
    std::filesystem::create_directories(file.parent_path());
    std::unique_ptr<GdkPixbuf, decltype(&g_object_unref)> pixels(
        gdk_pixbuf_new_from_data(data.data(), GDK_COLORSPACE_RGB, !opaque, 8, width, height, width * channels,
                                 nullptr, nullptr),
        g_object_unref);
    GError* error = nullptr;
    bool done = opaque
                    ? gdk_pixbuf_save(pixels.get(), file.c_str(), "jpeg", &error, "quality", "90", nullptr)
                    : gdk_pixbuf_save(pixels.get(), file.c_str(), "png", &error, "compression", "2", nullptr);
    if (!done) throw std::runtime_error(file.string() + ": " + error->message);
}

void writePictures(const Sheet& sheet, const std::filesystem::path& folder) {
    auto painted = paintAll(sheet);
    if (sheet.kind == "pictures") {
        writePicture(*painted[0], folder / sheet.path);
        return;
    }
    std::vector<Spot> spots;
    for (auto& picture : painted) spots.push_back({0, 0, picture->width(), picture->height()});
    spots = pack(spots);
    Canvas all(spots.back().width, spots.back().height);
    std::string name = std::filesystem::path(sheet.path).filename();
    std::string description =
        "<?xml version=\"1.0\" encoding=\"UTF-8\"?>\n<TextureAtlas imagePath=\"" + name + ".png\">\n";
    for (size_t i = 0; i < painted.size(); i++) {
        auto& [x, y, width, height] = spots[i];
        cairo_set_source_surface(all, cairo_get_target(*painted[i]), x, y);
        cairo_pattern_set_extend(cairo_get_source(all), CAIRO_EXTEND_PAD);
        cairo_rectangle(all, x - border, y - border, width + 2 * border, height + 2 * border);
        cairo_fill(all);
        description += "    <SubTexture name=\"" + attribute(sheet.rows[i].name) + "\" x=\""
                       + std::to_string(x) + "\" y=\"" + std::to_string(y) + "\" width=\""
                       + std::to_string(width) + "\" height=\"" + std::to_string(height) + "\"/>\n";
    }
    writePicture(all, folder / (sheet.path + ".png"));
    std::ofstream(folder / (sheet.path + ".xml")) << description << "</TextureAtlas>\n";
}

void writeSheet(const Sheet& sheet, const std::filesystem::path& file) {
    const int width = 2400, gap = 30, caption = 21;
    auto painted = paintAll(sheet);
    // A line break in a caption is shown as the table writes it.
    std::vector<std::string> captions;
    for (auto& row : sheet.rows) {
        captions.push_back(row.text);
        for (size_t at; (at = captions.back().find('|')) != std::string::npos;)
            captions.back().replace(at, 1, "¦");
    }
    const Lettering small{"Lato", 0, 0, 0};
    std::vector<Box> places;
    double x = gap, y = gap, tallest = 0;
    for (size_t i = 0; i < painted.size(); i++) {
        double wide =
            std::max<double>(painted[i]->width(), wordsWidth(sheet.rows[i].text, caption * 0.7, {"Lato"}));
        if (x + wide + gap > width) x = gap, y += tallest + 2 * caption + gap, tallest = 0;
        tallest = std::max<double>(tallest, painted[i]->height());
        places.push_back({x, y, wide, double(painted[i]->height())});
        x += wide + gap;
    }
    Canvas page(width, y + tallest + 2 * caption + gap);
    page.fill(roundBox(page.box(), 0),
              Paint::down(page.box(), {Colour::hex("#3a1676"), Colour::hex("#1d3f8f"), Colour::hex("#0f6d8c"),
                                       Colour::hex("#2a0f4e")}));
    for (size_t i = 0; i < painted.size(); i++) {
        auto& place = places[i];
        page.put(*painted[i], place.x, place.y);
        page.fill(words(captions[i],
                        {place.x, place.bottom() + caption * 0.4,
                         wordsWidth(captions[i], caption * 0.7, small), 2.0 * caption},
                        small),
                  white.fade(0.85));
    }
    writePicture(page, file);
}

} // namespace art
