/*
 * Paints a sheet's rows in parallel, finding each row's entry by its stamp. Lookups take no lock,
 * so expect() must have filled the map before any painting starts.
 */
#include "art/Easel.h"

#include "art/Work.h"
#include "art/paint/Looks.h"

#include <stdexcept>
#include <utility>

namespace art {

void Easel::expect(const Sheet& sheet) {
    for (auto& row : sheet.rows) shared_[row.stamp].wanted++;
}

std::vector<Canvas> Easel::paint(const Sheet& sheet) {
    std::vector<Canvas> painted(sheet.rows.size(), Canvas(1, 1));
    inParallel(sheet.rows.size(), [&](size_t i) {
        const Row& row = sheet.rows[i];
        try {
            painted[i] = pictureOf(row);
        } catch (const std::exception& error) {
            throw std::runtime_error(row.where + ": " + row.name + ": " + error.what());
        }
    });
    return painted;
}

Canvas Easel::pictureOf(const Row& row) {
    const auto found = shared_.find(row.stamp);
    if (found == shared_.end()) return art::paint(row);
    auto& [mutex, wanted, picture] = found->second;
    std::lock_guard lock(mutex);
    if (!picture) picture = art::paint(row);
    // Cairo's pictures can't be read by two at once.
    return --wanted > 0 ? picture->twin() : *std::exchange(picture, {});
}

} // namespace art
