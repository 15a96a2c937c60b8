#include "platform/app/Survey.h"

#include "platform/display/Image.h"

#include <charconv>

namespace platform {

namespace {
struct Looking {
    std::vector<Found>& all;
    bool hiddenToo;

    void at(DisplayObject& object, const Matrix& around, const Rect& clip, bool shown, int depth) {
        if (!object.visible() && !hiddenToo) return;
        const std::size_t index = all.size();
        all.push_back({&object, depth, {}, false});
        const Matrix matrix = around * object.matrix();
        shown &= object.visible() && object.alpha() > 0;
        // Most are images, and a cast takes long to fail.
        auto* const container = typeid(object) == typeid(Image) ? nullptr : dynamic_cast<Container*>(&object);
        if (!container) {
            const Rect place = matrix.apply(object.naturalBounds()).common(clip);
            all[index].place = place;
            all[index].seen = shown && !place.empty();
            return;
        }
        const Rect inner = container->clip() ? matrix.apply(*container->clip()).common(clip) : clip;
        const auto look = [&](DisplayObject& child) {
            const std::size_t next = all.size();
            at(child, matrix, inner, shown, depth + 1);
            if (next == all.size()) return;
            if (!all[next].place.empty())
                all[index].place =
                    all[index].place.empty() ? all[next].place : all[index].place.united(all[next].place);
            all[index].seen |= all[next].seen;
        };
        for (const auto& child : container->children()) look(*child);
        if (depth == 0) look(static_cast<Stage&>(object).overlay());
        // A list or an entry takes touches also where nothing is in it.
        if (all[index].place.empty()) all[index].place = matrix.apply(object.naturalBounds()).common(clip);
    }
};

bool answers(const DisplayObject& object, std::string_view name) {
    if (object.name() == name) return true;
    const auto slash = name.rfind('/');
    if (slash == std::string_view::npos || object.name() != name.substr(slash + 1)) return false;
    for (const DisplayObject* above = object.parent(); above; above = above->parent())
        if (answers(*above, name.substr(0, slash))) return true;
    return false;
}
} // namespace

std::vector<Found> survey(Stage& stage, bool hiddenToo) {
    std::vector<Found> all;
    Looking{all, hiddenToo}.at(stage, {}, {0, 0, stage.width(), stage.height()}, true, 0);
    return all;
}

std::vector<Found> named(const std::vector<Found>& all, std::string_view name) {
    std::vector<Found> result;
    const auto add = [&](std::string_view wanted) {
        std::copy_if(all.begin(), all.end(), std::back_inserter(result),
                     [&](const Found& found) { return answers(*found.object, wanted); });
    };
    add(name);
    std::size_t number = 0;
    const auto hash = name.rfind('#');
    if (!result.empty() || hash == std::string_view::npos) return result;
    const char* const end = name.data() + name.size();
    const auto read = std::from_chars(name.data() + hash + 1, end, number);
    if (read.ec != std::errc{} || read.ptr != end) return result;
    add(name.substr(0, hash));
    if (number < 1 || number > result.size()) return {};
    return {result[number - 1]};
}

std::optional<Point> reach(Stage& stage, const Found& found) {
    // The middle first, then points around it.
    for (const double y : {0.5, 0.25, 0.75, 0.05, 0.95})
        for (const double x : {0.5, 0.25, 0.75, 0.05, 0.95}) {
            const Point point{found.place.x + x * found.place.width, found.place.y + y * found.place.height};
            const DisplayObject* const hit = stage.hit(point);
            // A picture in a button is reached by touching the button.
            if (hit && (hit->isIn(*found.object) || found.object->isIn(*hit))) return point;
        }
    return std::nullopt;
}

} // namespace platform
