/*
 * Turns painted sheets into files: single pictures, atlases with an XML description, and pages to
 * look at. For an atlas, writePictures() paints the rows, shrinks them, lets pack() place them and
 * draws them onto one canvas. writeSheet() lays pictures out in lines and cuts these into pages.
 * Both end in writePicture(), which takes the alpha out of Cairo's colours and writes a JPEG or,
 * through writePng(), a PNG. Rows, pictures and spots belong together by index, so their order
 * must be kept.
 */
#include "art/Output.h"

#include "art/Lighter.h"
#include "art/Work.h"
#include "art/paint/Shapes.h"

#include <algorithm>
#include <cmath>
#include <fstream>
#include <gdk-pixbuf/gdk-pixbuf.h>
#include <libdeflate.h>
#include <numeric>
#include <stdexcept>

#define STB_RECT_PACK_IMPLEMENTATION
#define STBRP_STATIC
#include <stb/stb_rect_pack.h>

namespace art {
namespace {

// The colours at a picture's edge go on this far round it, so that scaled neighbours never bleed in.
constexpr int border = 2;
constexpr int largest = 4096; // the game refuses a picture with a longer side

// Both sides count: a long thin sheet wastes what a graphics card can hold.
long cost(long width, long height) { return width * height + 64 * std::max(width, height); }

std::string bigEndian(uint32_t value) {
    // PNG wants the highest byte first: 258 becomes 0, 0, 1, 2.
    return {char(value >> 24), char(value >> 16), char(value >> 8), char(value)};
}

// Each row is told as its difference from the one above: the kind of PNG that the game reads fastest.
void writePng(const std::vector<unsigned char>& rgba, int width, int height,
              const std::filesystem::path& file) {
    const size_t bytes = size_t(width) * 4;
    // Each row starts with a byte that names its filter, and 2 means the difference from the row
    // above. Filling everything with 2 sets these bytes; the pixels are written over the rest.
    std::vector<unsigned char> rows((bytes + 1) * height, 2);
    // Above the first row PNG assumes zeros, so its differences are the pixels themselves.
    std::copy_n(rgba.data(), bytes, &rows[1]);
    for (size_t y = 1; y < size_t(height); y++) {
        const unsigned char* row = &rgba[y * bytes];
        // The differences wrap round at 256: 5 - 10 is stored as 251, and a reader's sum wraps
        // back to 5.
        std::transform(row, row + bytes, row - bytes, &rows[y * (bytes + 1) + 1],
                       std::minus<unsigned char>());
    }
    const std::unique_ptr<libdeflate_compressor, decltype(&libdeflate_free_compressor)> packer(
        libdeflate_alloc_compressor(4), libdeflate_free_compressor);
    // The buffer starts at the largest size the result can have and is then cut to the real one.
    std::string packed(libdeflate_zlib_compress_bound(packer.get(), rows.size()), 0);
    packed.resize(
        libdeflate_zlib_compress(packer.get(), rows.data(), rows.size(), packed.data(), packed.size()));
    std::ofstream stream(file, std::ios::binary);
    stream << "\x89PNG\r\n\x1a\n";
    // A chunk's length leaves out the four letters of its type, but its checksum covers them.
    for (const std::string& chunk :
         {"IHDR" + bigEndian(width) + bigEndian(height) + std::string{8, 6, 0, 0, 0}, "IDAT" + packed,
          std::string("IEND")})
        stream << bigEndian(chunk.size() - 4) << chunk
               << bigEndian(libdeflate_crc32(0, chunk.data(), chunk.size()));
    // The flush brings out late write errors, and it fails as well if the file never opened.
    if (!stream.flush()) throw std::runtime_error(file.string() + " can't be written");
}

std::string attribute(const std::string& text) {
    std::string result;
    for (char c : text)
        result += c == '&' ? "&amp;" : c == '"' ? "&quot;" : c == '<' ? "&lt;" : std::string(1, c);
    return result;
}

} // namespace

// Tries sheet widths from 64 to 4096 in steps of 64 and keeps the places from the cheapest one
// that holds all boxes.
std::vector<Spot> pack(std::vector<Spot> spots) {
    std::vector<stbrp_rect> boxes(spots.size());
    long area = 0, widest = 0;
    for (size_t i = 0; i < spots.size(); i++) {
        // Each box has room for a border on both sides, so neighbours' borders don't overlap. The
        // id leads back from a box to its spot.
        boxes[i] = {int(i), spots[i].width + 2 * border, spots[i].height + 2 * border, 0, 0, 0};
        area += long(boxes[i].w) * boxes[i].h;
        widest = std::max<long>(widest, boxes[i].w);
    }
    Spot best;
    std::vector<stbrp_node> nodes(largest);
    for (int width = 64; width <= largest; width += 64) {
        // Skips widths that are too small for the widest box, or for the total area even at full
        // height.
        if (width < widest || long(width) * largest < area) continue;
        stbrp_context context;
        // The packer may use the full height; what it really used is measured below. One node for
        // each pixel of width is enough for it to work exactly.
        stbrp_init_target(&context, width, largest, nodes.data(), width);
        if (!stbrp_pack_rects(&context, boxes.data(), boxes.size())) continue;
        int height = 0;
        for (auto& box : boxes) height = std::max(height, box.y + box.h);
        // A best width of 0 means that none was found yet. 1024 by 1024 costs 1114112, while 4096
        // by 256 has the same area but costs 1310720. On a tie the narrower sheet stays.
        if (best.width && cost(width, height) >= cost(best.width, best.height)) continue;
        best = {0, 0, width, height};
        // Spots give the place of the picture itself, inside its border.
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
    if (std::max(width, height) > largest)
        throw std::runtime_error("the game takes no picture with a side of more than "
                                 + std::to_string(largest) + " pixels");
    bool opaque = file.extension() == ".jpg";
    int channels = opaque ? 3 : 4;
    std::vector<unsigned char> data(size_t(width) * height * channels);
    for (int y = 0; y < height; y++) {
        const unsigned char* from = canvas.pixels() + size_t(y) * canvas.stride();
        unsigned char* to = &data[size_t(y) * width * channels];
        for (int x = 0; x < width; x++, from += 4, to += channels) {
            int a = from[3], half = a / 2;
            // Divides the alpha out again, rounded by half: 64 at alpha 128 gives (16320 + 64) /
            // 128 = 128. Index 2 - c turns Cairo's blue, green, red into red, green, blue. Alpha 0
            // would divide by zero, so such pixels become black.
            for (int c = 0; c < 3; c++) to[c] = a ? std::min(255, (from[2 - c] * 255 + half) / a) : 0;
            if (!opaque) to[3] = a;
        }
    }
    std::filesystem::create_directories(file.parent_path());
    if (!opaque) return writePng(data, width, height, file);
    // The pixbuf only borrows the data, which therefore has to live until the save is done.
    std::unique_ptr<GdkPixbuf, decltype(&g_object_unref)> pixels(
        gdk_pixbuf_new_from_data(data.data(), GDK_COLORSPACE_RGB, false, 8, width, height, width * channels,
                                 nullptr, nullptr),
        g_object_unref);
    GError* error = nullptr;
    if (!gdk_pixbuf_save(pixels.get(), file.c_str(), "jpeg", &error, "quality", "90", nullptr))
        throw std::runtime_error(file.string() + ": " + error->message);
}

void writePictures(const Sheet& sheet, Easel& easel, const std::filesystem::path& folder) {
    auto painted = easel.paint(sheet);
    // This kind has no atlas: its first picture is written as it is, under the path that the sheet
    // gives.
    if (sheet.kind == "pictures") {
        writePicture(painted[0], folder / sheet.path);
        return;
    }
    // The sizes are noted before lighter() replaces the pictures, as the description may need
    // both.
    std::vector<Box> drawn;
    for (auto& picture : painted) drawn.push_back(picture.box());
    // Each task touches only its own element, so the threads need no lock.
    inParallel(painted.size(), [&](size_t i) { painted[i] = lighter(painted[i]); });
    std::vector<Spot> spots;
    for (auto& picture : painted) spots.push_back({0, 0, picture.width(), picture.height()});
    spots = pack(spots);
    Canvas all(spots.back().width, spots.back().height);
    std::string name = std::filesystem::path(sheet.path).filename();
    std::string description =
        "<?xml version=\"1.0\" encoding=\"UTF-8\"?>\n<TextureAtlas imagePath=\"" + name + ".png\">\n";
    // spots has one entry more than painted, the sheet's own size, so the loop counts the
    // pictures.
    for (size_t i = 0; i < painted.size(); i++) {
        auto& [x, y, width, height] = spots[i];
        cairo_set_source_surface(all, cairo_get_target(painted[i]), x, y);
        // Padding repeats the edge pixels, and the rectangle below reaches into the border to
        // catch them. The setting belongs to the source just set, so it is made anew for each
        // picture.
        cairo_pattern_set_extend(cairo_get_source(all), CAIRO_EXTEND_PAD);
        cairo_rectangle(all, x - border, y - border, width + 2 * border, height + 2 * border);
        cairo_fill(all);
        const auto tell = [&](const std::string& what, int value) {
            description += " " + what + "=\"" + std::to_string(value) + "\"";
        };
        description += "    <SubTexture name=\"" + attribute(sheet.rows[i].name) + "\"";
        tell("x", x), tell("y", y), tell("width", width), tell("height", height);
        // A picture shrunk from 300 to 225 tells width 225 and drawnWidth 300; an unchanged one
        // leaves the drawn size out.
        if (width != drawn[i].w || height != drawn[i].h)
            tell("drawnWidth", drawn[i].w), tell("drawnHeight", drawn[i].h);
        description += "/>\n";
    }
    // The picture goes first because writePicture() creates the folders that the description needs
    // too.
    writePicture(all, folder / (sheet.path + ".png"));
    std::ofstream(folder / (sheet.path + ".xml")) << description << "</TextureAtlas>\n";
}

// Places all pictures on one endless page first, then cuts it up. The longest side allowed depends
// on the count: 100 named pictures get 3000 / 10 = 300 pixels, and 400 would get 150 but are held
// at 260.
void writeSheet(const Sheet& sheet, const std::filesystem::path& file) {
    const int width = 2000, pageHeight = 1800, gap = 24, caption = 21;
    const bool looks = sheet.kind == "sheet";
    // The more pictures there are, the more the large ones shrink.
    const double most =
        looks ? 1000 : std::clamp(3000 / std::sqrt(sheet.rows.size()), 260.0, width - 2.0 * gap);
    // This new Easel expects no sheets, so every row is painted for itself.
    const auto painted = Easel().paint(sheet);
    const Lettering small{"Lato", 0, 0, 0};
    std::vector<std::string> captions;
    std::vector<Box> places;
    double x = gap, y = gap, tallest = 0;
    for (size_t i = 0; i < painted.size(); i++) {
        // A line break in a caption is shown as the table writes it.
        std::string& text = captions.emplace_back(looks ? sheet.rows[i].text : sheet.rows[i].name);
        for (size_t at; (at = text.find('|')) != std::string::npos;) text.replace(at, 1, "¦");
        const Box all = painted[i].box();
        const double scale = std::min(1.0, most / std::max(all.w, all.h));
        // A cell is as wide as its picture or its caption, whichever is wider, so captions don't
        // run into each other.
        const double wide = std::max(all.w * scale, wordsWidth(text, caption * 0.7, small));
        if (x + wide + gap > width) x = gap, y += tallest + caption + gap, tallest = 0;
        tallest = std::max(tallest, all.h * scale);
        places.push_back({std::round(x), std::round(y), all.w * scale, all.h * scale});
        x += wide + gap;
    }
    int number = 1;
    for (size_t first = 0, end = 0; first < places.size(); first = end, number++) {
        const double top = places[first].y - gap;
        double bottom = 0;
        // A page takes places that start less than this far below its top. Pictures of one line
        // share their y, so a line is never split, and the first place always fits, so each page
        // moves on.
        for (; end < places.size() && places[end].y - top < pageHeight - most / 2; end++)
            bottom = std::max(bottom, places[end].bottom());
        Canvas page(width, bottom - top + caption + gap);
        page.fill(roundBox(page.box(), 0),
                  Paint::down(page.box(), {Colour::hex("#3a1676"), Colour::hex("#1d3f8f"),
                                           Colour::hex("#0f6d8c"), Colour::hex("#2a0f4e")}));
        for (size_t i = first; i < end; i++) {
            // Places count from the top of the endless page, so each is moved up to this one.
            const Box place = places[i].moved(0, -top);
            page.stroke(roundBox(place, 0), 1, white.fade(0.15));
            page.put(painted[i], place);
            page.fill(
                words(captions[i],
                      {place.x, place.bottom(), wordsWidth(captions[i], caption * 0.7, small), 2.0 * caption},
                      small),
                white.fade(0.85));
        }
        // The minus sign of the negated number serves as the dash: page 2 gets "-2".
        const std::string suffix = number == 1 ? "" : std::to_string(-number);
        writePicture(page, file.parent_path() / (file.stem().string() + suffix + ".png"));
    }
}

} // namespace art
