#include "gallery/Gallery.h"
#include "gallery/Game.h"
#include "platform/controls/Button.h"
#include "src/app/common/assets/AssetEnum.h"
#include "src/app/common/events/SoundEvent.h"
#include "src/app/common/ui/BingoPatternViewer.h"
#include "src/app/common/ui/CountDownDisplay.h"
#include "src/app/common/ui/DigitsDisplay.h"
#include "src/app/common/ui/Plate.h"
#include "src/app/common/ui/Scroller.h"
#include "src/app/common/ui/ShadowTextField.h"
#include "src/app/common/ui/SpriteUtils.h"
#include "src/app/common/ui/TextInputOverlay.h"
#include "src/soundsystem/SoundStage.h"

using namespace platform;
using namespace bingo;

namespace gallery {

namespace {

constexpr std::uint32_t white = 0xFFFFFF, gold = 0xFFC02E, dark = 0x2A1052;
constexpr const char* gotham = "gotham-black";

std::shared_ptr<TextField> write(Container& in, const Rect& place, std::string text, double size,
                                 HAlign align = HAlign::Center, std::uint32_t rgb = white) {
    const TextStyle style{.font = gotham, .size = size, .color = rgb, .hAlign = align, .shrink = true};
    const auto field = in.add<ShadowTextField>(place.width, place.height, std::move(text), style);
    field->setPosition(place.x, place.y);
    return field;
}

void addRow(Container& rows, const TextureAtlas& art, int place, const std::string& name,
            std::int64_t score) {
    const Digits numbers = digits(art, "number_");
    const auto row = rows.add<Container>();
    row->add(plate({0, 0, 880, 116}, place <= 3 ? white : dark, 28))->setAlpha(0.3);
    row->add<DigitsDisplay>(numbers, 2, HAlign::Center, place)->place(64, 30, 56);
    row->add<Image>(art["loading_logo"])->setPlace({124, 12, 82, 92});
    write(*row, {230, 20, 380, 76}, name, 44, HAlign::Left);
    row->add<DigitsDisplay>(numbers, 5, HAlign::Right, score)->place(852, 30, 56);
}

std::vector<Pattern::Cells> patterns() {
    std::vector<Pattern::Cells> all(12);
    for (std::size_t i = 0; i < 25; ++i) {
        const std::size_t row = i / 5, column = i % 5;
        all[row][i] = all[5 + column][i] = true;
        all[10][i] = row == column;
        all[11][i] = row + column == 4;
    }
    return all;
}

} // namespace

/// The game's own widgets, as a popup would use them, with music.
void widgets(Stage& stage) {
    Game& game = Game::on(stage);
    auto& sounds = *game.beans.find<SoundStage>();
    sounds.addEmbedded({AssetEnum::MUSIC_LOBBY}, SoundChannelEnum::MUSIC_CHANNEL_ID);
    sounds.getSound(AssetEnum::MUSIC_LOBBY)->play(-1).fadeFromTo(0, 0.6, 3000);

    useFont(gotham);
    const TextureAtlas art = atlas("common/highRes/rivavazaz_settings_loadingbarAtlas");
    stage.setColor(dark);
    const auto page = stage.add<Container>();
    page->setScale(stage.height() / 1366);
    page->setX((stage.width() - 2048 * page->scaleX()) / 2);

    const auto popup = page->add<Container>();
    popup->setPosition(84, 140);
    popup->add<PopupBackground>(1880, 1160, art["yellow_border"], art["yellow_border_corner"],
                                art["pop_up_background"]);
    write(*page, {300, 20, 1448, 120}, "Best players tonight", 84, HAlign::Center, gold);

    const auto list = popup->add<Scroller>(920, 1010);
    list->setName("list");
    list->setPosition(90, 75);
    list->setGaps(12);
    list->setBar(plate({0, 0, 14, 28}, white, 7), true);
    const std::string names[] = {"Amelia", "Zoë", "Łukasz", "Noah", "Charlotte-Josephine", "Борис"};
    for (int i = 0; i < 24; ++i) addRow(list->items(), art, i + 1, names[i % 6], 1250300 / (i * i + 1));

    const double left = 1090, width = 700;
    write(*popup, {left, 90, width, 60}, "Next round in", 48);
    const auto time = popup->add<CountDownDisplay>(84, gotham, 120, 10);
    time->setPosition(left + (width - time->width()) / 2, 150);
    time->every(1, [time = time.get(), seconds = 3603]() mutable { time->setTime(std::max(0, --seconds)); });
    time->setTime(3603);

    const auto viewer = popup->add<BingoPatternViewer>(art, BingoPatternViewer::Look{.seconds = 1});
    viewer->setActiveBingoPatterns(patterns());
    viewer->setPosition(left + (width - 360) / 2, 340);

    write(*popup, {left, 730, width, 60}, "Jackpot", 48);
    const auto jackpot = popup->add<DigitsDisplay>(digits(art, "number_"), 6, HAlign::Center, 99990);
    jackpot->place(left + width / 2, 800, 130);
    jackpot->setLetterSpacing(-10);
    jackpot->every(0.1, [jackpot = jackpot.get()] { jackpot->setValue(jackpot->value() + 12345); });

    const auto entry = stage.overlay().add<TextInputOverlay>();
    entry->overlayAlpha = 0.85;
    entry->on(entry->events(), TextInputOverlay::ENTER, [entry = entry.get(), list = list.get(), art] {
        if (entry->text().empty()) return;
        addRow(list->items(), art, static_cast<int>(list->items().size()) + 1, entry->text(), 0);
        entry->setText("");
        list->scrollToBottom();
    });
    const auto join = popup->add<Button>(art["alert_button"]);
    join->setName("join");
    join->setPosition(left + (width - 360) / 2, 970);
    write(*join, {0, 0, 360, 108}, "Join in", 52)->setTouchable(false);
    join->on(join->events(), Button::TRIGGERED, [&game, entry = entry.get()] {
        game.say(SoundEvent::BUTTON_CLICK_SOUND);
        entry->open();
    });
}

const Scene widgetsScene{"widgets", widgets};

} // namespace gallery
