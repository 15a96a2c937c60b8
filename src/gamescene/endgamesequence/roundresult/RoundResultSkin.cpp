/*
 * Builds the round result from its parts and, while adding each, lays its motion on two timelines:
 * in_ for the entrance and out_ for the exit, which show() and hide() then play. The parts share
 * no other clock, so their times have to fit together across the methods. State, results and, for
 * the podium, four rankings must be set before initialize(), which reads them once. The entrance
 * ends by telling that the result is shown, the exit by telling that it is hidden.
 */
#include "src/gamescene/endgamesequence/roundresult/RoundResultSkin.h"

#include "src/app/common/ui/PictureLoader.h"

namespace bingo {

using namespace platform;

namespace {
// The band, from the top of its upper lamps.
constexpr double ROW_HEIGHT = 244, FIRST_ROW = 144, BETWEEN_ROWS = FIRST_ROW + ROW_HEIGHT,
                 BOTTOM_ROW = BETWEEN_ROWS + ROW_HEIGHT, FOOT = BOTTOM_ROW + 180, COLUMN_WIDTH = 640;
} // namespace

void RoundResultSkin::initialize() {
    // The podium plays first and is done at about 3.0, so everything after it waits 1.9 longer:
    // the items start at 3.2 instead of 1.3, and the bottom row at 5.5 instead of 3.6.
    const double podiumTime = state == BELLOMAR ? 1.9 : 0;
    addBackground();
    addTitle();
    addItems(1.3 + podiumTime);
    addBottomRow(3.6 + podiumTime);
    if (state == BELLOMAR) addPodium();
    if (state != ROUND_RESULT) in_.at(0.3).add(confetti({MIDDLE, top() - 180}));
}

void RoundResultSkin::addBackground() {
    const bool isPhone = screenModel->isPhone();
    const std::string colour = state == BELLOMAR ? "orange" : "green";
    // The height is that of the unrolled panel, and opening is how long it takes to get there.
    const struct {
        const char* picture;
        double height, opening;
    } panels[] = {{"Gradient1", 100, 0.1},
                  {"Gradient2", ROW_HEIGHT, 0.1},
                  {"Gradient2", ROW_HEIGHT, 0.1},
                  {"Gradient1", 180, isPhone ? 0.06 : 0.1}};
    const auto band = view->add<Container>();
    // The lower border starts hidden right beneath the upper one, appears about when the first
    // panel opens, and is then pushed down by the panels.
    const auto upper = addBorder(top()), lower = addBorder(top() + BORDER_HEIGHT);
    upper->setScaleX(0);
    lower->setVisible(false);
    in_.at(0.3).to(upper, 0.1, {.scaleX = 1}, cubicOut);
    in_.at(isPhone ? 0.78 : 0.68).set(lower, {.visible = true});
    out_.at(1.2).to(upper, 0.3, {.scaleX = 0}, cubicOut).at(1.32).set(lower, {.visible = false});

    double y = top() + BORDER_HEIGHT, time = 0;
    // The panels open from top to bottom at 0.7, 0.8, 0.9 and 1.0, and close from bottom to top at
    // 0.9, 1.0, 1.1 and 1.2. The lower border's goal is the foot of the panel, y + height, on the
    // way in and its head, y, on the way out. Both running values must therefore be raised after
    // the tweens are added.
    for (const auto& [picture, height, opening] : panels) {
        const auto panel = addBand(*band, colour + picture, y, 0);
        // The size is 1 just after the first panel was added, so the last panel, which uses the
        // same picture, stays as it is.
        if (band->size() == 1) panel->setCorners({{{0, 1}, {1, 1}, {1, 0}, {0, 0}}}); // upside down
        in_.at(0.7 + time).to(panel, opening, {.height = height}, linear);
        in_.to(lower, 0.1, {.y = y + height}, linear);
        out_.at(1.2 - time).to(panel, 0.1, {.height = 0}, linear).to(lower, 0.1, {.y = y}, linear);
        y += height, time += 0.1;
    }

    // The line is 6 high, so starting 3 above the boundary centres it between the two rows.
    const auto across = addBand(*view, "hr", top() + BETWEEN_ROWS - 3, 6);
    across->setWidth(0);
    in_.at(1.3).to(across, 0.1, {.width = wholeScreen().width});
    out_.at(0.4).to(across, 0.5, {.alpha = 0});
    for (const double x : {MIDDLE - COLUMN_WIDTH / 2, MIDDLE + COLUMN_WIDTH / 2}) {
        // The picture is turned by 90 degrees, so its width becomes its length: 2 * 244 = 488
        // covers both rows. The two lines stand 320 to either side of the middle, where the
        // columns meet.
        const auto down = add({"hr", {x, top() + BETWEEN_ROWS, 0, 6}, Pivot::CENTRE});
        down->setRotation(90);
        in_.at(1.36).to(down, 0.1, {.width = 2 * ROW_HEIGHT});
        out_.to(down, 0.5, {.alpha = 0});
    }
}

void RoundResultSkin::addTitle() {
    // Indexed by state, so the order has to follow the State enum.
    constexpr std::string_view titles[] = {"title_round_results", "titleBingo", "title_bellomar"};
    const bool isPhone = screenModel->isPhone();
    const auto title = addAt(*view, titles[state], {MIDDLE, wholeScreen().y - 160});
    in_.at(state == ROUND_RESULT ? 0.1 : 0)
        .to(title, 0.4, {.y = isPhone ? 240 : 288}, isPhone || state == ROUND_RESULT ? backOut : cubicOut);
    out_.at(1.0).to(title, 0.2, {.scale = 1.05}, cubicIn);
    out_.at(1.2).to(title, 0.3, {.scale = 0}, cubicOut);
    // The last tweens of the exit, those of the title and the upper border, end at 1.2 + 0.3 =
    // 1.5. A longer exit has to move this call too, or the end is told while parts still move.
    out_.at(1.5).call(telling(RoundResultViewEvent::ROUND_RESULT_HIDDEN));
}

void RoundResultSkin::addItems(double start) {
    const UserResultSD& won = resultsData;
    const struct GameResultItem {
        const char *name, *icon, *label;
        int value;
    } items[] = {{"xp", "starIcon", "label_xp", won.experience},
                 {"bingos", "bingoIcon", "label_bingos", static_cast<int>(won.bingos.size())},
                 {"tickets", "ticketsIcon", "label_tickets", won.energy},
                 {"keys", "keyIcon", "label_masterKey", won.keys},
                 {"coins", "coinsIcon", "label_coins", won.coins},
                 {"locks", "lockIcon", "label_mysteryLock", won.chests}};
    for (int i = 0; const GameResultItem& row : items) {
        const int column = i % 3 - 1, line = i / 3;
        const auto item = addGroup(
            *view, {MIDDLE + column * COLUMN_WIDTH, top() + FIRST_ROW + (line + 0.5) * ROW_HEIGHT}, row.name);
        const auto shadow = addAt(*item, "shadow", {-200, 82}), icon = addAt(*item, row.icon, {-200, -6});
        const auto label = addAt(*item, row.label, {110, -62});
        const auto value = addNumber(*item, "big_digits_", 4, row.value, 124, {110, 36});
        shadow->setAlpha(0), icon->setAlpha(0), label->setScale(0), value->setScale(0);

        // The index is raised here, after its last use for the place. The sixth item starts 5 *
        // 0.4 = 2.0 after the first.
        const double time = start + 0.4 * i++;
        in_.at(time).to({shadow, icon}, 0.1, {.alpha = 1}, cubicOut);
        in_.at(time + 0.1).to({label, value}, 0.3, {.scale = 1}, backOut);
        // The lower line fades first, as the band rolls up from below.
        out_.at(line == 0 ? 0.8 : 0.4).to(item, 0.4, {.alpha = 0});
    }
}

void RoundResultSkin::addBottomRow(double start) {
    const double y = top() + (BOTTOM_ROW + FOOT) / 2;
    const bool hasCash = resultsData.cash > 0;
    if (hasCash) {
        const auto cash = addGroup(*view, {MIDDLE - COLUMN_WIDTH, y}, "cash");
        addAt(*cash, "cash_badge");
        addAt(*cash, "label_cash", {70, -42});
        addNumber(*cash, "big_digits_", 2, resultsData.cash, 84, {70, 20});
        cash->setAlpha(0);
        in_.at(start).to(cash, 0.3, {.alpha = 1});
        out_.at(0.2).to(cash, 0.2, {.alpha = 0});
    }

    // A power-up that was not used is still shown, at half opacity.
    const auto addPowerup = [&](const char* picture, double fromMiddle, bool wasUsed) {
        const auto icon = addAt(*view, picture, {MIDDLE + fromMiddle, y});
        icon->setAlpha(0);
        in_.at(start + (screenModel->isPhone() ? 0.1 : 0)).to(icon, 0.3, {.alpha = wasUsed ? 1 : 0.5});
        out_.at(0.2).to(icon, 0.2, {.alpha = 0});
    };
    // Cash takes the left column, and then both icons share the right one, 540 and 740 from the
    // middle. Without cash they stand alone in the right and the left column.
    addPowerup("doubleXp", hasCash ? COLUMN_WIDTH - 100 : COLUMN_WIDTH, doubleXPEnabled);
    addPowerup("doubleCoins", hasCash ? COLUMN_WIDTH + 100 : -COLUMN_WIDTH, doubleCoinsEnabled);

    const auto collect = addButton({"collectBtn", {MIDDLE, top() + FOOT, 688, 224}, Pivot::CENTRE},
                                   RoundResultViewEvent::CLOSE);
    collect->setOnce();
    collect->setScale(0);
    in_.at(start + 0.3).to(collect, 0.5, {.scale = 1}, backOut);
    // The button starts at 0.3 and takes 0.5 to pop up, so this is told when it has reached full
    // size.
    in_.at(start + 0.8).call(telling(RoundResultViewEvent::ROUND_RESULT_SHOWN));
    out_.at(0).to(collect, 0.2, {.scale = 1.2}, cubicIn).at(0.2).to(collect, 0.2, {.scale = 0}, cubicOut);
}

void RoundResultSkin::addPodium() {
    // The highlight must wait for the last pop, which ends at 1.83 + 0.4 = 2.23, since both change
    // the scale of the player's own item.
    constexpr double popping[] = {0.9, 1.23, 1.53, 1.83}, highlight = 2.7;
    double settling = highlight + 0.2;
    for (std::size_t place = 0; place < std::size(popping); ++place) {
        const auto item = addPodiumItem(place);
        item->setScale(0);
        in_.at(popping[place]).to(item, 0.4, {.scale = 1}, backOut);
        out_.at(0.1 + 0.1 * static_cast<double>(place)).to(item, 0.4, {.scale = 0}, backIn);
        // The other places darken, while the player's own swells for 0.2 and then settles back to
        // full size.
        if (userRankings.at(place)->id != mainUserId) {
            in_.at(highlight).to(item, 0.2, {.tint = 0x666666});
        } else {
            in_.at(highlight).to(item, 0.2, {.scale = 1.15}).at(settling).to(item, 0.1, {.scale = 1});
            settling += 0.1;
        }
    }
}

// Expects a place from 0 to 3, for which there is a panel and a ranking. The centres lie 460 apart
// around the middle, at -690, -230, 230 and 690, and the number shown is one higher than the
// place.
std::shared_ptr<Container> RoundResultSkin::addPodiumItem(std::size_t place) {
    constexpr struct {
        const char *panel, *suffix;
    } places[] = {{"containerRedBackground", "ST"},
                  {"containerBlueBackground", "ND"},
                  {"containerOrangeBackground", "RD"},
                  {"containerGreenBackground", "TH"}};
    const std::string number = std::to_string(place + 1);
    const auto item =
        addGroup(*view, {MIDDLE + (static_cast<double>(place) - 1.5) * 460, top() + 40}, "place" + number);
    addAt(*item, "podium_stroke");
    addAt(*item, places[place].panel, {68, 0});
    write(*item, {-24, -66, 84, 124}, 100, number)->setShadow({3, 5});
    write(*item, {52, -48, 108, 70}, 58, places[place].suffix)->setShadow({2, 4});
    const auto picture = item->add<PictureLoader>();
    picture->setPlace({-184, -65, 130, 130});
    picture->setPicURL(userRankings.at(place)->picURL);
    return item;
}

} // namespace bingo
