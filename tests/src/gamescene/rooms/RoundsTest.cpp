/*
 * Plays a whole round in each listed room, from the lobby to the bingos of two cards, by a script
 * of touches and waits. A command of the test's own, watch, is put into that script; it records
 * the power-up meter and counts the server's answers. When the script has ended, the test judges
 * what was recorded.
 */
#include "src/shared/app/Rooms.h"
#include "src/shared/engine/CardModel.h"
#include "src/shared/engine/GamePowerupModel.h"
#include "src/shared/event/multiplayer/InputEvents.h"
#include "tests/src/app/Play.h"

using namespace bingo;
using platform::Beans;

namespace {

struct Visit {
    std::string room;
    enum { PHONE, TABLET } device;
    /// The picture with which a card's bingo ends.
    std::string bingo = "bingo_ex";
};

// clang-format off
const Visit VISITS[] = {
    // With a button.
    {"classic_bingo", Visit::TABLET},
    {"crovane", Visit::PHONE},
    {"thrask", Visit::TABLET},
    {"dravel", Visit::PHONE},
    {"quazzle", Visit::TABLET},
    {"tullix", Visit::PHONE},
    {"pemmock", Visit::TABLET},
    {"vessamors", Visit::PHONE},
    {"glimber", Visit::TABLET},

    // Won by a shape.
    {"sollavy", Visit::PHONE},
    {"ystrel", Visit::TABLET},
    {"zorvik", Visit::PHONE, "zorvik"},
    {"easter", Visit::TABLET, "happy_easter_02"},
    {"ombrith", Visit::PHONE},

    // Won by a race.
    {"praxle", Visit::PHONE},
    {"wintrel", Visit::TABLET},
    {"super_vessamors", Visit::PHONE, "bingo_txt"},
    {"halloween", Visit::TABLET, "zombingo"},

    // Won by what is hidden.
    {"christmas", Visit::PHONE, "christmas_txt"},
    {"orvanta", Visit::TABLET, "beeingo"},
    {"hobbanet", Visit::PHONE, "bingo_label"},

};
// clang-format on

struct Round : Play, testing::WithParamInterface<Visit> {};

TEST_P(Round, IsPlayedByTouchesToABingoThatTheServerConfirms) {
    const Visit& visit = GetParam();
    isPhone = visit.device == Visit::PHONE;
    std::vector<int> meter{0};
    int confirmed = 0, refused = 0;
    // Runs when the script comes to "watch", after loading has ended and before the first tap, so
    // the round's models can be found and no answer is missed.
    commands["watch"] = [&](Beans& beans, auto) {
        auto& charge = beans.find<GamePowerupModel>()->powerupBarPercent;
        const auto& cards = *beans.find<CardModel>();
        beans.find<GamePowerupModel>()->watch(charge, [&](int percent) {
            // Values that come once the cards are over are left out, so a meter emptied at the end
            // of the round doesn't pass for a used power-up.
            if (!cards.isOver()) meter.push_back(percent);
        });
        beans.events().listen(BingoCallConfirmEvent::TYPE, [&](const BingoCallConfirmEvent& answer) {
            // Whatever isn't OK counts as refused.
            ++(answer->success == ConfirmTypeEnum::OK ? confirmed : refused);
        });
    };
    play({R"(servers {"lucky": true, "speed": 3, "player": {"level": 60, "energy": 50}})", TO_LOBBY,
          "room " + visit.room, "until AppEvent.LOADING_HIDDEN", "watch", "dismiss popup_btn",
          "until btn_2 90", "tap btn_2", "autoplay daubs bingos powerups", "until play_state 90",
          "until card_0/" + visit.bingo + " 120", "until card_1/" + visit.bingo + " 120"});

    // One for each of card_0 and card_1, whose closing pictures the script waited for.
    EXPECT_EQ(confirmed, 2);
    EXPECT_EQ(refused, 0);
    // Searches for a 0 after the first 100. The meter 0, 50, 100, 0 passes; 0, 50, 0 has no 100,
    // so the second search starts at the end and fails as well.
    const auto full = std::ranges::find(meter, 100);
    EXPECT_NE(std::find(full, meter.end(), 0), meter.end()) << "the power-up was never charged and used";
}

// The room becomes part of the test's name, so a room may stand in the list once and its name
// needs to be letters, digits and underscores.
INSTANTIATE_TEST_SUITE_P(In, Round, testing::ValuesIn(VISITS),
                         [](const auto& visit) { return visit.param.room; });

} // namespace
