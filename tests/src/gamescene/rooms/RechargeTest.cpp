/*
 * Compares two films of the power-up meter: its first charge in a fresh round, and a charge after
 * the meter has been filled and used. A film is a list of stills, and a still lists the seen
 * pictures with place and opacity as text. Leftovers of an animation that was cut short therefore
 * show up as a difference in the text.
 */
#include "gallery/Round.h"
#include "platform/display/Container.h"
#include "tests/src/gamescene/rooms/CardsInPlay.h"

#include <cmath>

using namespace bingo;
using namespace platform;

namespace {

struct Recharge : CardsInPlay {
    /// Adds the name, the place and the opacity of each picture that is seen.
    static void note(const DisplayObject& object, std::vector<std::string>& still) {
        // A hidden group returns here too, so its children are not noted, whatever their own
        // opacity.
        if (!object.visible() || object.alpha() < 0.02) return;
        if (const auto* group = dynamic_cast<const Container*>(&object)) {
            for (const auto& child : group->children()) note(*child, still);
            return;
        }
        // Opacity is compared in tenths, the rest in whole units. The 0.013 moves values away from
        // the halves, where a tiny error would change the rounding: 12.4999 and 12.5 both become
        // 13.
        const auto [x, y, width, height] = object.bounds();
        still.emplace_back(object.name());
        for (const double number : {x, y, width, height, 10 * object.alpha()})
            still.back() += " " + std::to_string(std::lround(number + 0.013));
    }

    /// The meter, five times a second, while it is charged.
    std::vector<std::vector<std::string>> film(std::initializer_list<int> steps) {
        std::vector<std::vector<std::string>> stills;
        // Fourteen stills, 0.2 s apart, cover 2.8 s of each step. Four steps make 56 stills.
        for (const int percent : steps)
            for (int fifth = 0; fifth < 14; ++fifth) {
                charge(percent, 0.2);
                note(the("powerUpAnimation"), stills.emplace_back());
            }
        return stills;
    }
};

TEST_F(Recharge, LooksAsTheFirstChargeDidHoweverSoonThatWasUsed) {
    for (const char* room : {"praxle", "wintrel", "halloween", "christmas", "orvanta", "hobbanet"}) {
        game = &gallery::roundIn(open(PHONE), room);
        wait(2);
        const auto first = film({25, 50, 75, 100});
        // After 0.3 s the animation of the full charge may still be running when the meter is
        // used; 1.6 s gives it more time.
        for (const double untilUsed : {0.3, 1.6}) {
            game = &gallery::roundIn(open(PHONE), room);
            for (const int percent : {25, 50, 75}) charge(percent, 0.3);
            charge(100, untilUsed);
            charge(0, 3);
            const auto second = film({25, 50, 75, 100});
            // Both films have 56 stills, so reaching the end of the first means they are equal. A
            // reported still 30 is 2 * 14 + 2, the third one after the charge went to 75.
            const auto [expected, found] = std::ranges::mismatch(first, second);
            if (expected == first.end()) continue;
            EXPECT_EQ(*found, *expected)
                << room << ", used after " << untilUsed << " s, still " << expected - first.begin();
        }
    }
}

} // namespace
