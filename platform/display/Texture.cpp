/*
 * Turns PNG and JPEG bytes into pictures whose colours are multiplied by alpha, and describes
 * textures as regions of shared surfaces. A file is told by its first bytes, checked for size and
 * excess before its pixels are decoded, and ends as a picture or as an error text inside one. A
 * texture made from a picture puts it on a surface; parts and stretched versions only describe
 * that surface anew, without copying pixels. Where a picture failed, a chequered texture takes its
 * place.
 */
#include "platform/display/Texture.h"

#include "platform/core/Log.h"
#include "platform/core/Loop.h"
#include "platform/display/Pixels.h"
#include "platform/display/Surface.h"

#include <SDL_image.h>
#include <libdeflate.h>
#include <png.h>

#include <cmath>
#include <cstring>
#include <fstream>
#include <mutex>

namespace platform {

namespace {
const Logger logger("platform::Texture");

/// The colours are multiplied by alpha.
struct Pixels {
    int width, height;
    std::shared_ptr<std::uint8_t[]> rgba;
};

/// A few bytes may promise gigabytes, so this is asked before anything is decoded.
void requireSize(std::uint32_t width, std::uint32_t height) {
    constexpr std::uint32_t largestTexture = 4096;
    if (width > largestTexture || height > largestTexture)
        throw std::runtime_error("no texture holds " + std::to_string(width) + " x "
                                 + std::to_string(height));
}

/// Reads the kind of PNG that our own art is, several times as fast as libpng: four bytes a pixel, one chunk
/// of data, each row told by the one above. Gives nothing for any other.
std::shared_ptr<std::uint8_t[]> readPlainPng(std::span<const std::uint8_t> file, std::size_t width,
                                             std::size_t height) {
    // A PNG starts with 8 bytes of signature and a header chunk whose width and height end at byte
    // 24. The five bytes there ask for 8 bits a channel, colour with alpha, and no interlacing.
    // The header's checksum ends at 33, so if the data chunk comes next, its length and kind end
    // at 41.
    constexpr std::size_t kindAt = 24, dataAt = 41;
    if (file.size() < dataAt || std::memcmp(&file[kindAt], "\x08\x06\0\0\0", 5) != 0
        || std::memcmp(&file[dataAt - 4], "IDAT", 4) != 0)
        return nullptr;
    // Each row has one byte before its pixels that tells how it was filtered: 4 x 2 pixels unpack
    // to (16 + 1) * 2 = 34 bytes.
    const std::size_t size = (width * 4 + 1) * height;
    const auto rows = pixels::roomFor(size);
    const std::unique_ptr<libdeflate_decompressor, decltype(&libdeflate_free_decompressor)> unpacker(
        libdeflate_alloc_decompressor(), libdeflate_free_decompressor);
    const auto data = file.subspan(dataAt);
    // Without a place for the unpacked size, libdeflate succeeds only if the data fills `size`
    // exactly. What follows the packed stream, such as the checksum and the end chunk, is left
    // unread.
    const auto result =
        libdeflate_zlib_decompress(unpacker.get(), data.data(), data.size(), rows.get(), size, nullptr);
    return result == LIBDEFLATE_SUCCESS && pixels::sumRows(rows.get(), width, height) ? rows : nullptr;
}

/// Each of the packed texts that may stand beside the picture can fill 8 MB, and the decoder keeps them all.
void requireFewTexts(std::span<const std::uint8_t> png) {
    constexpr int mostTexts = 10; // real pictures have one or two
    int texts = 0;
    // A chunk is a length, a kind, the data and a checksum, four bytes each but for the data, so
    // one with 100 bytes of data is 112 long. The condition keeps length and kind within the file.
    for (std::size_t at = 8; at + 8 <= png.size(); at += std::size_t{12} + png_get_uint_32(&png[at])) {
        const std::string_view kind(reinterpret_cast<const char*>(&png[at + 4]), 4);
        texts += kind == "zTXt" || kind == "iTXt";
    }
    if (texts > mostTexts) throw std::runtime_error("it has too many texts");
}

Pixels readPng(std::span<const std::uint8_t> file) {
    requireFewTexts(file);
    png_image png{.version = PNG_IMAGE_VERSION};
    const std::unique_ptr<png_image, decltype(&png_image_free)> reading(&png, png_image_free);
    if (!png_image_begin_read_from_memory(&png, file.data(), file.size()))
        throw std::runtime_error(png.message);
    // Only the header has been read so far, so a size that is too large is refused before room is
    // made for the pixels.
    requireSize(png.width, png.height);
    const int width = static_cast<int>(png.width), height = static_cast<int>(png.height);
    // These pixels skip the multiplication below, so `readPlainPng` has to give them with alpha
    // already worked in.
    if (const auto plain = readPlainPng(file, png.width, png.height)) return {width, height, plain};
    png.format = PNG_FORMAT_RGBA;
    // Takes 16-bit pictures that don't tell their gamma as sRGB; libpng would otherwise take them
    // as linear and change their brightness.
    png.flags |= PNG_IMAGE_FLAG_16BIT_sRGB;
    const auto rgba = pixels::roomFor(PNG_IMAGE_SIZE(png));
    if (!png_image_finish_read(&png, nullptr, rgba.get(), 0, nullptr)) throw std::runtime_error(png.message);
    pixels::multiply(rgba.get(), std::size_t{png.width} * png.height);
    return {width, height, rgba};
}

// Reads just the header. For anything but a PNG of at most 4096 a side it gives nothing, and the
// caller then decodes the file as usual, so a JPEG stays visible.
std::optional<Pixels> blankFor(std::span<const std::uint8_t> file) {
    constexpr std::size_t side = 4096;
    // One zeroed block of 4096 * 4096 * 4 bytes, 64 MB, serves all blank pictures, whatever their
    // size. As this pointer keeps holding it, a surface that is changed always finds it shared and
    // copies it first.
    static const std::shared_ptr<std::uint8_t[]> nothing(
        static_cast<std::uint8_t*>(std::calloc(side * side, 4)), std::free);
    png_image png{.version = PNG_IMAGE_VERSION};
    const std::unique_ptr<png_image, decltype(&png_image_free)> reading(&png, png_image_free);
    if (!png_image_begin_read_from_memory(&png, file.data(), file.size())
        || std::max(png.width, png.height) > side)
        return std::nullopt;
    return Pixels{static_cast<int>(png.width), static_cast<int>(png.height), nothing};
}

/// Goes from mark to mark. The decoder itself would fill what is missing with grey, without a word, and go
/// over the whole picture for each of thousands of empty scans.
void requireSoundJpeg(std::span<const std::uint8_t> jpeg) {
    constexpr int mostScans = 100; // real pictures have about ten
    const auto word = [&](std::size_t at) {
        return static_cast<std::uint32_t>(jpeg[at] << 8 | jpeg[at + 1]);
    };
    int scans = 0;
    // Starts behind the two bytes of the start mark. Packed picture data has no length, so the
    // loop goes through it byte by byte until a real mark comes.
    for (std::size_t at = 2; at + 1 < jpeg.size();) {
        const std::uint8_t kind = jpeg[at + 1];
        // Not a mark with a length: plain data, an 0xFF that is followed by 0 because it is data
        // itself, filling, or a restart mark. One step at a time, so that of FF FF D9 the last two
        // are still seen as the end.
        if (jpeg[at] != 0xFF || kind <= 1 || kind == 0xFF || (kind >= 0xD0 && kind <= 0xD8)) {
            ++at;
            continue;
        }
        if (kind == 0xD9) return;
        // The kinds 0xC0 to 0xCF start a frame and tell its size, except three: C4 and CC bring
        // tables for the decoder, and C8 is reserved.
        const bool tellsSize = kind >> 4 == 0xC && kind != 0xC4 && kind != 0xC8 && kind != 0xCC;
        // The mark and its length take 4 bytes. In a frame header one byte of precision follows,
        // then the height at 5 and the width at 7, so 9 bytes have to be there.
        if (at + (tellsSize ? 9 : 4) > jpeg.size()) break;
        if (tellsSize) requireSize(word(at + 7), word(at + 5));
        if (kind == 0xDA && ++scans > mostScans) throw std::runtime_error("it has too many scans");
        // The length counts its own two bytes but not the mark's. For a scan it covers just the
        // header, not the packed data after it.
        at += 2 + word(at + 2);
    }
    throw std::runtime_error("it is cut short");
}

Pixels readJpeg(std::span<const std::uint8_t> file) {
    // Pictures are decoded on workers too, so several threads may come here first at once.
    static std::once_flag once;
    std::call_once(once, [] { IMG_Init(IMG_INIT_JPG); });
    requireSoundJpeg(file);
    // The stream reads straight from `file` without a copy, so the bytes have to stay until the
    // decoder is done.
    const std::unique_ptr<SDL_RWops, decltype(&SDL_RWclose)> stream(
        SDL_RWFromConstMem(file.data(), static_cast<int>(file.size())), SDL_RWclose);
    const std::shared_ptr<SDL_Surface> read(IMG_LoadJPG_RW(stream.get()), SDL_FreeSurface);
    const std::shared_ptr<SDL_Surface> rgba(
        read ? SDL_ConvertSurfaceFormat(read.get(), SDL_PIXELFORMAT_RGBA32, 0) : nullptr, SDL_FreeSurface);
    if (!rgba) throw std::runtime_error(SDL_GetError());
    // The pointer leads to the pixels but keeps the whole SDL surface alive, which frees them when
    // the last picture goes. A JPEG is opaque, so there is nothing to multiply.
    return {rgba->w, rgba->h, {rgba, static_cast<std::uint8_t*>(rgba->pixels)}};
}

/// Throws std::runtime_error with the reason why it can't.
Pixels readPixels(std::span<const std::uint8_t> file) {
    if (file.empty()) throw std::runtime_error("it is missing or empty");
    if (png_sig_cmp(file.data(), 0, file.size()) == 0) return readPng(file);
    if (file.size() > 2 && file[0] == 0xFF && file[1] == 0xD8) return readJpeg(file);
    throw std::runtime_error("it is neither PNG nor JPEG");
}

} // namespace

Picture::Picture(int width, int height, std::span<const std::uint8_t> rgba, std::string name)
    : width_(width), height_(height), name_(std::move(name)) {
    // The colours come in not yet multiplied. That is done on the picture's own copy, so the
    // caller's bytes stay as they are.
    if (rgba.size() != static_cast<std::size_t>(width) * height * 4)
        throw std::logic_error("a picture needs four bytes for each pixel");
    const auto pixels = std::make_shared_for_overwrite<std::uint8_t[]>(rgba.size());
    std::copy(rgba.begin(), rgba.end(), pixels.get());
    pixels::multiply(pixels.get(), rgba.size() / 4);
    pixels_ = pixels;
}

std::span<const std::uint8_t> Picture::pixels() const {
    return {pixels_.get(), static_cast<std::size_t>(width_) * height_ * 4};
}

// Reports a file that can't be read through `error_` and leaves `pixels_` null, which makes the
// picture false. It doesn't log, since it also runs on workers; `logged` does that afterwards.
Picture Picture::read(std::span<const std::uint8_t> file, std::string name) {
    Picture picture;
    picture.name_ = std::move(name);
    if (const auto blank = areBlank ? blankFor(file) : std::nullopt) {
        picture.width_ = blank->width, picture.height_ = blank->height, picture.pixels_ = blank->rgba;
        return picture;
    }
    try {
        const auto [width, height, rgba] = readPixels(file);
        picture.width_ = width;
        picture.height_ = height;
        picture.pixels_ = rgba;
    } catch (const std::runtime_error& why) {
        picture.error_ = "The picture \"" + picture.name_ + "\" can't be read: " + why.what();
    }
    return picture;
}

const Picture& Picture::logged() const {
    if (!*this) logger.error("{0}", error_);
    return *this;
}

Picture Picture::decode(std::span<const std::uint8_t> file, std::string name) {
    return read(file, std::move(name)).logged();
}

Picture Picture::load(const std::string& path) {
    std::ifstream file(path, std::ios::binary);
    std::ostringstream all;
    // A file that can't be opened gives no bytes, and `readPixels` then reports it as missing or
    // empty.
    all << file.rdbuf();
    return decode({reinterpret_cast<const std::uint8_t*>(all.view().data()), all.view().size()}, path);
}

void Picture::decodeLater(std::vector<std::uint8_t> file, std::string name,
                          std::function<void(Picture)> done) {
    // The work owns the bytes, so the caller needn't keep them. The worker only reads the picture;
    // the function it returns logs a failure and calls `done`.
    Loop::current().work(
        [file = std::move(file), name = std::move(name), done = std::move(done)]() -> std::function<void()> {
            auto picture = read(file, name);
            SDL_TLSCleanup(); // what SDL keeps of errors for this thread
            return [done, picture = std::move(picture)] { done(picture.logged()); };
        });
}

Texture::Texture(const Picture& picture) {
    if (!picture) {
        *this = missing();
        return;
    }
    const Rect all{0, 0, static_cast<double>(picture.width()), static_cast<double>(picture.height())};
    *this = Texture({std::make_shared<Surface>(picture), all, all.width, all.height, all, picture.name()});
}

Texture Texture::ofColor(double width, double height, std::uint32_t rgb, double alpha) {
    // One pixel is enough for any size, because `place` spreads it over the whole. For 0xFF8000 at
    // alpha 0.5 it is 255, 128, 0, 128 before `Picture` multiplies the colours. Alpha has to lie
    // between 0 and 1 to fit a byte.
    const std::array<std::uint8_t, 4> pixel{
        static_cast<std::uint8_t>(rgb >> 16), static_cast<std::uint8_t>(rgb >> 8),
        static_cast<std::uint8_t>(rgb), static_cast<std::uint8_t>(std::lround(alpha * 255))};
    return Texture({std::make_shared<Surface>(Picture(1, 1, pixel)),
                    {0, 0, 1, 1},
                    width,
                    height,
                    {0, 0, width, height},
                    {}});
}

const Texture& Texture::white() {
    static const Texture texture = ofColor(1, 1, 0xFFFFFF);
    return texture;
}

const Texture& Texture::missing() {
    static const Texture texture = [] {
        constexpr int size = 32;
        std::vector<std::uint8_t> pixels;
        for (int i = 0; i < size * size; ++i) {
            // Squares of 8 pixels: number 40 is row 1, column 8, so 0 + 1 is odd and it is dark.
            const bool dark = (i / size / 8 + i % size / 8) % 2;
            for (int value : {dark ? 90 : 255, dark ? 0 : 80, dark ? 90 : 255, 255})
                pixels.push_back(static_cast<std::uint8_t>(value));
        }
        return Texture(Picture(size, size, pixels, "missing"));
    }();
    return texture;
}

Texture Texture::part(const Rect& region, std::string name, const Rect& frame) const {
    if (!part_) return *this;
    // Shows the whole pattern at the size of the part, since a region meant for the real picture
    // may lie far outside these 32 pixels.
    if (*this == missing())
        return Texture({part_->surface,
                        part_->region,
                        region.width,
                        region.height,
                        {0, 0, region.width, region.height},
                        std::move(name)});
    const Rect &place = part_->place, &all = part_->region;
    const Rect seen = region.common(place);
    // Pixels of the surface for each unit of this texture. If 100 x 100 pixels are shown as 200 x
    // 200, both are 0.5, and the region 20, 40, 60, 80 becomes 10, 20, 30, 40 on the surface. An
    // empty place gives 1, to avoid a division by zero.
    const double across = place.empty() ? 1 : all.width / place.width,
                 down = place.empty() ? 1 : all.height / place.height;
    const Rect inside{all.x + (seen.x - place.x) * across, all.y + (seen.y - place.y) * down,
                      seen.width * across, seen.height * down};
    // With a frame of -2, -3, 64, 86 around 60 x 80 of content, the texture is 64 x 86 for others
    // and its pixels lie at 2, 3 within that.
    const Rect whole = frame.empty() ? Rect{0, 0, seen.width, seen.height} : frame;
    return Texture({part_->surface,
                    inside,
                    whole.width,
                    whole.height,
                    {-whole.x, -whole.y, seen.width, seen.height},
                    std::move(name)});
}

Texture Texture::stretched(double width, double height) const {
    if (!part_) return *this;
    // Scales the place along with the size, so an empty margin keeps its share: half the size
    // turns a margin of 2 into 1.
    const Matrix stretch{width / part_->width, 0, 0, height / part_->height};
    return Texture({part_->surface, part_->region, width, height, stretch.apply(part_->place), part_->name});
}

// Counts x and y in pixels of the surface from this part's corner. Other textures on the same
// surface show the change too. The texture must not be an empty one.
void Texture::write(int x, int y, const Picture& picture) const {
    part_->surface->write(x + static_cast<int>(part_->region.x), y + static_cast<int>(part_->region.y),
                          picture);
}

} // namespace platform
