#include "gallery/Gallery.h"
#include "platform/controls/Button.h"
#include "platform/controls/ScrollContainer.h"
#include "platform/controls/TextInput.h"

using namespace platform;

namespace gallery {

namespace {

constexpr std::uint32_t white = 0xFFFFFF, green = 0x2F9E35, night = 0x17254A;

std::shared_ptr<TextField> write(Container& in, const Rect& box, std::string text, double size,
                                 HAlign align = HAlign::Center, std::uint32_t rgb = white) {
    auto field = in.add<TextField>(box.width, box.height, std::move(text),
                                   TextStyle{.size = size, .color = rgb, .bold = true, .hAlign = align});
    field->setPosition(box.x, box.y);
    field->setTouchable(false);
    return field;
}

std::shared_ptr<Button> button(Container& in, const Rect& place, const std::string& label) {
    auto made = in.add<Button>(Texture::ofColor(place.width, place.height, green));
    made->setPosition(place.x, place.y);
    made->setName(label);
    write(*made, {0, 0, place.width, place.height}, label, place.height / 2)->setShadow({0, 4}, 0x114411);
    return made;
}

} // namespace

/// A list, buttons, an entry, and texts as the game sets them.
void controls(Stage& stage) {
    stage.setColor(0x2A3F6F);
    const auto page = stage.add<Container>();
    page->setScale(stage.width() / 2048, stage.height() / 1366);

    page->add<Quad>(960, 1240, night)->setPosition(60, 60);
    const auto list = page->add<ScrollContainer>(960, 1240);
    list->setPosition(60, 60);
    list->setName("list");
    list->setGaps(4, 20, 20);
    list->setBar(make<Quad>(12, 12, white));
    for (int i = 1; i <= 300; ++i) {
        const auto row = list->items().add<Container>();
        row->setX(20);
        row->add<Quad>(900, 180, i % 2 ? 0x3A5AA0 : 0x34508F);
        const auto text = write(*row, {24, 16, 520, 148}, "", 40, HAlign::Left);
        text->setText("Player " + std::to_string(i) + " sent you a gift, collect it to see what it is!");
        const auto collect = button(*row, {580, 40, 290, 100}, "COLLECT");
        collect->setName("collect" + std::to_string(i));
        collect->on(collect->events(), Button::TRIGGERED,
                    [text = text.get()] { text->setText("Collected. Thank you!"); });
    }

    page->add<Quad>(880, 100, white)->setPosition(1090, 60);
    const auto entry = page->add<TextInput>(840, 100, TextStyle{.size = 48, .hAlign = HAlign::Left});
    entry->setPosition(1110, 60);
    entry->setName("entry");
    entry->setPrompt("TYPE TO CHAT", 0x999999);
    const auto said = write(*page, {1090, 180, 880, 60}, "Nothing said yet", 40, HAlign::Left, 0xFFE030);
    said->setGrow(TextField::Grow::Height);
    entry->on(entry->events(), TextInput::SUBMITTED, [said = said.get(), entry = entry.get()] {
        said->setText(entry->text());
        entry->setText("");
    });

    button(*page, {1090, 400, 420, 140}, "PLAY")->setPressedScale(1.1);
    button(*page, {1550, 400, 420, 140}, "SOLD OUT")->setEnabled(false);

    const auto price = write(*page, {1090, 580, 880, 180}, "€1,999.00", 150, HAlign::Center, 0xFFE030);
    price->setOutline(6, 0x7A2A00);
    price->setShadow({0, 8}, 0x401000);
    write(*page, {1090, 780, 880, 120}, "Zoë, Łukasz, Борис, Ωmega, 漢字", 48);
    write(*page, {1090, 900, 880, 120}, "Turned by 4 degrees", 64)->setRotation(4);
    double y = 1060;
    for (const double size : {18, 24, 32, 44}) {
        write(*page, {1090, y, 880, size * 1.3}, "Play with more cards to earn more rewards!", size,
              HAlign::Left);
        y += size * 1.5;
    }
}

} // namespace gallery
