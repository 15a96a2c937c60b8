/*
 * Checks how pattern grids become sets of cells: a pattern tagged translatable is repeated
 * wherever it fits on the 5 by 5 card, any other stays in one place.
 */
#include "src/shared/app/Patterns.h"

#include <gtest/gtest.h>

using namespace bingo;

namespace {

std::string cells(const Pattern& pattern) {
    std::string text;
    for (std::size_t i = 0; i < 25; ++i)
        if (pattern.columnByColumn()[i]) text += std::to_string(i) + " ";
    return text;
}

TEST(Patterns, AreInAllPlacesWhereTheyFit) {
    // A single cell fits in 25 places, a full row in 5 and a 2 by 2 square in 4 times 4. The
    // values 1, "1" and true mark a cell; 2, 1.5 and a bare 7 don't, and an empty shape has one
    // place.
    const struct {
        const char* grid;
        std::size_t places;
        std::string first, second, last;
    } rows[] = {
        {"[[], [0, 0, 1]]", 25, "0 ", "1 ", "24 "},
        {"[[], [], [], [1, 1, 1, 1, 1]]", 5, "0 5 10 15 20 ", "1 6 11 16 21 ", "4 9 14 19 24 "},
        {"[[], [0, 0, 0, 1, 1], [0, 0, 0, \"1\", true]]", 16, "0 1 5 6 ", "1 2 6 7 ", "18 19 23 24 "},
        {"[[2, \"\", 1.5, null], 7]", 1, "", "", ""},
    };
    for (const auto& row : rows) {
        const auto sets = extractPatternsFromData(Json::parse(
            R"([{"id": "moves", "tags": ["x", "translatable"], "pattern": )" + std::string(row.grid)
            + R"(}, {"id": "stays", "tags": [], "pattern": )" + row.grid + "}]"));
        const auto& places = sets.at(0).patterns;
        ASSERT_EQ(places.size(), row.places);
        EXPECT_EQ(cells(places.front()), row.first);
        // The comparison serves as index 0 or 1, so a single place is checked twice instead of
        // reading past the end.
        EXPECT_EQ(cells(places[row.places > 1]), row.second);
        EXPECT_EQ(cells(places.back()), row.last);
        EXPECT_EQ(sets.at(1).patterns.size(), 1u);
    }
}

} // namespace
