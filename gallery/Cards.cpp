#include "gallery/Cards.h"

#include "gallery/Gallery.h"

namespace gallery {

using namespace bingo;
using namespace platform;

namespace {

struct Presenter final : SceneMediator {
    void postConstruct() override { present(*skin); }
    Inject<BaseCardContainerSkin> skin{this};
};

SpecialSquarePtr squareOf(const std::string& type) {
    return std::make_shared<SpecialSquareVO>(SpecialSquareVO{type, nullptr});
}

} // namespace

Cards::Cards(Game& game) : skin(cardContainerSkin(game.beans.find<ScreenModel>()->isPhone())) {
    game.beans.find<Skeleton>()->gameSceneContainer->add(skin->view);
    game.beans.addAll({make<CardAnimator>(), skin, make<Presenter>()});
}

void Cards::deal(int count, const std::map<int, std::string>& squares) const {
    std::vector<CardPtr> cards;
    for (int id = 0; id < count; ++id) {
        cards.push_back(std::make_shared<CardVO>(CardVO{id, {}}));
        for (int slot = 0; CardItemPtr & cell : cards.back()->cells) {
            const int column = slot / 5, number = column * 15 + (slot * 7 + id * 4) % 15 + 1;
            cell = std::make_shared<CardItemVO>(
                id, slot == BaseCard::CENTRE_SLOT ? -1 : number, PositionSD{column, slot % 5},
                squares.contains(slot) ? squareOf(squares.at(slot)) : nullptr);
            ++slot;
        }
    }
    skin->createCards(cards);
}

CardItemVO& Cards::record(int card, int slot) const {
    return *skin->card(card)->cardVO().cells.at(static_cast<std::size_t>(slot));
}

void Cards::put(int card, int slot, const std::string& square) const {
    record(card, slot).specialSquare = squareOf(square);
}

namespace {

/// All that can happen to cards, one thing after another.
void cards(Stage& stage) {
    const Cards board(Game::inRoom(stage, "classic_bingo"));
    board.deal(2, {{1, "coins"}, {8, "chest"}, {10, "keys"}, {18, "energy"}, {21, "cash"}});
    board.skin->showCards();
    Timeline story(board.skin.get());
    story.at(4).call([board] {
        for (const int slot : {0, 1, 6, 8, 10, 18, 21, 24}) board.record(0, slot).daubValid = true;
        board.skin->createXPAnim(5);
        board.skin->displayRewardXP(0, {4, 4});
    });
    story.at(6).call([board] {
        board.record(1, 4).daubValid = true;
        board.put(1, 4, "friends_daub");
        board.put(1, 6, "coins_square");
        board.put(1, 14, "chest_square");
        board.put(1, 16, "instant_bingo_square");
    });
    story.at(9).call([board] { board.skin->showDoubleCoinsAnimation(); });
    story.at(11).call([board] { board.skin->showDoubleXPAnimation(); });
    story.at(13).call([board] {
        board.skin->showValidBingoCalled(0);
        board.skin->showInvalidBingoCalled(1);
    });
    story.play();
}
const Scene cardsScene{"cards", cards};

} // namespace

} // namespace gallery
