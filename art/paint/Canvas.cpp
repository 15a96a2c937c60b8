/*
 * Draws with cairo on images in memory. Paints wrap cairo patterns; paths are functions that a
 * Canvas calls to lay down an outline before it fills, strokes or clips. Each Canvas knows where
 * its left top corner lies, so a layer cut from another is drawn in the same coordinates and put
 * back without sums. Lighting and silhouettes work on the bytes themselves, and so flush cairo
 * before they touch them and mark the surface dirty after they write.
 */
#include "art/paint/Canvas.h"

#include <algorithm>
#include <cmath>
#include <limits>
#include <stdexcept>

namespace art {
namespace {

void addStops(cairo_pattern_t* pattern, const Stops& stops) {
    // Between two stops the colours are mixed as a person sees them, not as the numbers run.
    for (size_t i = 0; i < stops.size(); i++) {
        auto& [at, colour] = stops[i];
        cairo_pattern_add_color_stop_rgba(pattern, at, colour.r, colour.g, colour.b, colour.a);
        if (i + 1 == stops.size()) break;
        // Cairo itself mixes the plain numbers, so three stops in between, at each quarter, hold
        // it close to the curve of mix.
        for (double t : {0.25, 0.5, 0.75}) {
            Colour between = mix(colour, stops[i + 1].second, t);
            cairo_pattern_add_color_stop_rgba(pattern, at + (stops[i + 1].first - at) * t, between.r,
                                              between.g, between.b, between.a);
        }
    }
}

Stops evenly(std::initializer_list<Colour> colours) {
    Stops stops;
    // The size before the insertion is the index: three colours land at 0, 0.5 and 1. It takes at
    // least two, since the step divides by their count less one.
    for (auto& colour : colours) stops.emplace_back(double(stops.size()) / (colours.size() - 1), colour);
    return stops;
}

// One pass of squared distances along a line (Felzenszwalb and Huttenlocher).
void distances(std::vector<float>& f, int n, std::vector<int>& v, std::vector<float>& z,
               std::vector<float>& d) {
    // Each cell q raises a parabola of height f[q], and the result is their lower envelope. v
    // lists the cells whose parabolas take part, z the borders between them, so z needs one place
    // more than the line has cells.
    const float inf = 1e20f;
    v[0] = 0, z[0] = -inf, z[1] = inf;
    for (int q = 1, k = 0; q < n; q++) {
        float s;
        do {
            int r = v[k];
            // Where the new parabola crosses the last one kept: for cells 0 and 4 of height 0 that
            // is 16 / 8 = 2, midway. If the crossing is not after the last one's own start, that
            // one is hidden and dropped.
            s = (f[q] - f[r] + float(q) * q - float(r) * r) / (2.f * (q - r));
        } while (s <= z[k] && --k > -1);
        k++;
        v[k] = q, z[k] = s, z[k + 1] = inf;
    }
    for (int q = 0, k = 0; q < n; q++) {
        while (z[k + 1] < q) k++;
        // Written to d, not back to f, because later cells still read the old heights.
        d[q] = f[v[k]] + float(q - v[k]) * (q - v[k]);
    }
}

void grow(std::vector<float>& mask, int w, int h, double by) {
    std::vector<float> far(mask.size());
    for (size_t i = 0; i < mask.size(); i++) {
        // A pixel covered by half or more has distance 0, and one covered by 0.2 has 0.3, so soft
        // edges keep their place between pixels.
        float d = std::max(0.f, 0.5f - mask[i]);
        // Large but finite: the crossings subtract such values from each other, which infinity
        // would not survive, and they stay far above the -1e20 that guards the first border.
        far[i] = mask[i] <= 0 ? 1e10f : d * d;
    }
    int longest = std::max(w, h);
    std::vector<float> f(longest), z(longest + 1), d(longest);
    std::vector<int> v(longest);
    // Squared distances may be taken along one axis after the other: the columns first, then the
    // rows over their result.
    for (int x = 0; x < w; x++) {
        for (int y = 0; y < h; y++) f[y] = far[y * w + x];
        distances(f, h, v, z, d);
        for (int y = 0; y < h; y++) far[y * w + x] = d[y];
    }
    for (int y = 0; y < h; y++) {
        std::copy_n(&far[y * w], w, f.begin());
        distances(f, w, v, z, d);
        // With by = 3 a pixel at distance 2.5 is full, one at 3 is half covered and one at 3.5 is
        // empty. The maximum keeps what the mask had already.
        for (int x = 0; x < w; x++)
            mask[y * w + x] =
                std::max(mask[y * w + x], std::clamp(float(by) + 0.5f - std::sqrt(d[x]), 0.f, 1.f));
    }
}

// Three box blurs one after another come close to a soft lens.
void blur(std::vector<float>& mask, int w, int h, double by) {
    int r = std::max(1, int(std::lround(by / 2)));
    std::vector<float> line(std::max(w, h));
    auto pass = [&](float* start, int n, int step) {
        // The sum covers r cells on either side and moves along with i, so the cost does not grow
        // with the radius. The scale stays the same at the borders, where cells outside count as
        // 0.
        float sum = 0, scale = 1.f / (2 * r + 1);
        // The pass writes over its own input, so it needs a copy to subtract from.
        for (int i = 0; i < n; i++) line[i] = start[i * step];
        for (int i = 0; i <= std::min(r, n - 1); i++) sum += line[i];
        for (int i = 0; i < n; i++) {
            start[i * step] = sum * scale;
            if (i + r + 1 < n) sum += line[i + r + 1];
            if (i - r >= 0) sum -= line[i - r];
        }
    };
    for (int times = 0; times < 3; times++) {
        // A step of 1 walks along a row, a step of w down a column.
        for (int y = 0; y < h; y++) pass(&mask[y * w], w, 1);
        for (int x = 0; x < w; x++) pass(&mask[x], h, w);
    }
}

} // namespace

Box Box::fit(double width, double height) const {
    // The smaller scale is the one at which both sides fit: a square in a box of 100 by 50 becomes
    // 50 by 50, in the middle.
    double scale = std::min(w / width, h / height);
    return {cx() - width * scale / 2, cy() - height * scale / 2, width * scale, height * scale};
}

// Takes over the caller's reference, so the caller must not destroy the pattern.
Paint::Paint(cairo_pattern_t* pattern) : pattern_(pattern, cairo_pattern_destroy) {}
Paint::Paint(const Colour& c) : Paint(cairo_pattern_create_rgba(c.r, c.g, c.b, c.a)) {}

// Only the box's top and bottom matter. Beyond them the end colours carry on, as cairo pads
// gradients by default.
Paint Paint::down(const Box& box, std::initializer_list<Colour> colours) {
    Paint paint(cairo_pattern_create_linear(0, box.y, 0, box.bottom()));
    addStops(paint.get(), evenly(colours));
    return paint;
}

Paint Paint::round(double x, double y, double radius, const Stops& stops) {
    // Both circles share the centre and the inner one has no size, so stop 0 is the centre and
    // stop 1 the radius.
    Paint paint(cairo_pattern_create_radial(x, y, 0, x, y, radius));
    addStops(paint.get(), stops);
    return paint;
}

Paint Paint::round(double x, double y, double radius, std::initializer_list<Colour> colours) {
    return round(x, y, radius, evenly(colours));
}

Canvas::Canvas(int width, int height) : Canvas(width, height, 0, 0) {}

Canvas::Canvas(int width, int height, double left, double top)
    : surface_(cairo_image_surface_create(CAIRO_FORMAT_ARGB32, width, height), cairo_surface_destroy),
      left_(left),
      top_(top) {
    // Brings the point left, top to the first pixel. Cairo heeds this offset also when the surface
    // is a source, which is what returns a layer to its place.
    cairo_surface_set_device_offset(surface_.get(), -left, -top);
    context_.reset(cairo_create(surface_.get()), cairo_destroy);
    // A context made on a failed surface carries that failure, so this one check covers both, such
    // as a size that cairo refuses.
    if (auto status = cairo_status(context_.get())) throw std::runtime_error(cairo_status_to_string(status));
    cairo_set_line_join(context_.get(), CAIRO_LINE_JOIN_ROUND);
    cairo_set_line_cap(context_.get(), CAIRO_LINE_CAP_ROUND);
}

int Canvas::width() const { return cairo_image_surface_get_width(surface_.get()); }
int Canvas::height() const { return cairo_image_surface_get_height(surface_.get()); }
int Canvas::stride() const { return cairo_image_surface_get_stride(surface_.get()); }
unsigned char* Canvas::pixels() const {
    // Finishes what cairo still holds back, so the bytes are up to date. Whoever writes to them
    // has to mark the surface dirty afterwards.
    cairo_surface_flush(surface_.get());
    return cairo_image_surface_get_data(surface_.get());
}

std::string Canvas::png() const {
    std::string png;
    cairo_surface_write_to_png_stream(
        surface_.get(),
        [](void* to, const unsigned char* data, unsigned length) {
            static_cast<std::string*>(to)->append(reinterpret_cast<const char*>(data), length);
            return CAIRO_STATUS_SUCCESS;
        },
        &png);
    return png;
}

void Canvas::fill(const Path& path, const Paint& paint) {
    // Drops any outline left from before, which would be filled along with this one.
    cairo_new_path(*this);
    path(*this);
    cairo_set_source(*this, paint.get());
    cairo_fill(*this);
}

void Canvas::stroke(const Path& path, double width, const Paint& paint) {
    cairo_new_path(*this);
    path(*this);
    cairo_set_source(*this, paint.get());
    cairo_set_line_width(*this, width);
    cairo_stroke(*this);
}

void Canvas::inside(const Path& path, const std::function<void()>& draw) {
    // Cairo can only narrow a clip, so the wider one comes back by restoring the saved state.
    cairo_save(*this);
    cairo_new_path(*this);
    path(*this);
    cairo_clip(*this);
    draw();
    cairo_restore(*this);
}

void Canvas::light(const Box& box, const Stops& ramp, const std::function<double(double, double)>& light) {
    std::vector<uint32_t> colours;
    // The ramp is worked out once for 513 steps, and the pixels only look it up. t only rises, so
    // i never has to go back; it stops at the last pair, so the ramp needs at least two stops.
    for (size_t i = 0, step = 0; step <= 512; step++) {
        double t = step / 512.0;
        while (i + 2 < ramp.size() && t > ramp[i + 1].first) i++;
        Colour c = mix(ramp[i].second, ramp[i + 1].second,
                       (t - ramp[i].first) / (ramp[i + 1].first - ramp[i].first));
        auto part = [](double value) { return uint32_t(std::lround(std::clamp(value, 0.0, 1.0) * 255)); };
        // Full alpha: these pixels replace what was there instead of blending with it.
        colours.push_back(255u << 24 | part(c.r) << 16 | part(c.g) << 8 | part(c.b));
    }
    unsigned char* data = pixels();
    for (int y = std::max(0.0, box.y); y < std::min<double>(height(), box.bottom()); y++)
        for (int x = std::max(0.0, box.x); x < std::min<double>(width(), box.right()); x++)
            reinterpret_cast<uint32_t*>(data + y * stride())[x] =
                colours[std::clamp(light(x, y), 0.0, 1.0) * 512];
    cairo_surface_mark_dirty(surface_.get());
}

void Canvas::edge(const Path& path, double x, double y, const Paint& paint) {
    cairo_push_group(*this);
    fill(path, paint);
    cairo_save(*this);
    cairo_translate(*this, x, y);
    cairo_set_operator(*this, CAIRO_OPERATOR_DEST_OUT);
    fill(path, black);
    cairo_restore(*this);
    cairo_pop_group_to_source(*this);
    cairo_paint(*this);
}

void Canvas::put(const Canvas& other, double x, double y, double opacity) {
    cairo_set_source_surface(*this, other.surface_.get(), x, y);
    cairo_paint_with_alpha(*this, opacity);
}

void Canvas::put(const Canvas& other, const Box& box, double opacity) {
    cairo_save(*this);
    cairo_translate(*this, box.x, box.y);
    cairo_scale(*this, box.w / other.width(), box.h / other.height());
    cairo_set_source_surface(*this, other.surface_.get(), 0, 0);
    // The filter belongs to the source just set, so it cannot be chosen any earlier.
    cairo_pattern_set_filter(cairo_get_source(*this), CAIRO_FILTER_GOOD);
    cairo_paint_with_alpha(*this, opacity);
    cairo_restore(*this);
}

Canvas Canvas::silhouette(const Colour& colour, double growBy, double blurBy) const {
    // Keeps only the alpha, the fourth byte of a pixel. The result is as large as this canvas, so
    // a shape needs room around it for the growth and the blur, or they are cut off at the border.
    int w = width(), h = height();
    std::vector<float> mask(size_t(w) * h);
    const unsigned char* from = pixels();
    for (int y = 0; y < h; y++)
        for (int x = 0; x < w; x++) mask[y * w + x] = from[y * stride() + x * 4 + 3] / 255.f;
    // Growing reads the edge from the coverage, so it has to come before the blur softens it.
    if (growBy > 0) grow(mask, w, h, growBy);
    if (blurBy > 0) blur(mask, w, h, blurBy);
    Canvas result(w, h, left_, top_);
    unsigned char* to = result.pixels();
    for (int y = 0; y < h; y++)
        for (int x = 0; x < w; x++) {
            // Cairo wants colours already multiplied by their alpha: half coverage of an opaque
            // colour makes a 127.5, and a red of 0.5 is then stored as 64.
            double a = mask[y * w + x] * colour.a * 255;
            unsigned char* pixel = to + y * result.stride() + x * 4;
            pixel[0] = std::lround(colour.b * a), pixel[1] = std::lround(colour.g * a);
            pixel[2] = std::lround(colour.r * a), pixel[3] = std::lround(a);
        }
    cairo_surface_mark_dirty(result.surface_.get());
    return result;
}

Canvas Canvas::twin() const {
    Canvas result(width(), height(), left_, top_);
    // Same width and format mean the same stride, so the rows can be copied in one piece.
    std::copy_n(pixels(), static_cast<size_t>(stride()) * height(), result.pixels());
    cairo_surface_mark_dirty(result.surface_.get());
    return result;
}

Canvas Canvas::layer(const Box& wanted) const {
    // Rounds outwards to whole pixels and stays within this canvas: from 10.3 to 20.2 becomes 10
    // to 21, 11 wide. A box wholly outside still gives one pixel, as the sizes never fall below 1.
    double left = std::max(left_, std::floor(wanted.x)), top = std::max(top_, std::floor(wanted.y));
    double right = std::min(left_ + width(), std::ceil(wanted.right())),
           bottom = std::min(top_ + height(), std::ceil(wanted.bottom()));
    return {std::max(1, int(right - left)), std::max(1, int(bottom - top)), left, top};
}

} // namespace art
