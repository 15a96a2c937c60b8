/*
 * Keeps a token waiting above a bingo card and readies its fall at a bingo. DropMediator works out
 * the path and hands it to the DropCard before the call. startDrop() then ends the intro, rests
 * the token and lights the path, while moves() cuts the same path into timed stretches for a
 * derived card to animate. The derived card has to set the token before show() or startDrop()
 * runs, as both dereference it.
 */
#include "src/gamescene/rooms/zorvik/DropCard.h"

namespace bingo {

using namespace platform;

DropToken::DropToken(const TextureAtlas& atlas, std::string_view body, std::string_view flashName)
    : Scenery(atlas) {
    constexpr Rect place{0, 0, 164, 164};
    picture(body, place, Pivot::CENTRE);
    flash = effect(flashName, place);
    setName("token");
    setPosition(534, -12);
    setAlpha(0);
}

Timeline DropToken::intro() {
    // x and y are offsets from REST: the fourth bounce goes to 528 + 28 = 556 and 128 - 18 = 110.
    static constexpr struct {
        double seconds, x, y, rotation;
    } bounces[] = {{0.1, -4, -32, -7}, {0.1, -12, -30, -15}, {0.1, 4, -18, -10}, {0.1, 28, -18, -6},
                   {0.1, 4, -2, 6},    {0.1, 4, -6, 20},     {0.15, 10, -4, 6}};
    Timeline way(this);
    way.to(this, 0.2, {.y = REST.y - 24, .alpha = 1});
    for (const auto& [seconds, x, y, rotation] : bounces)
        way.then().to(this, seconds, {.x = REST.x + x, .y = REST.y + y, .rotation = rotation});
    return way.then().to(this, 0.2, {.x = REST.x, .y = REST.y, .rotation = 0}, cubicOut).add(blink(flash));
}

void DropToken::putToRest() {
    setPosition(REST.x, REST.y);
    setRotation(0);
    setAlpha(1);
    flash->setAlpha(0);
}

Timeline playWhiteGlow(Figure& cell, std::string_view picture) {
    const auto glow = cell.addPart({picture, WHOLE_CELL, Part::TRANSPARENT});
    return Timeline(&cell).to(glow, 0.1, {.alpha = 1}).at(0.2).to(glow, 0.2, {.alpha = 0});
}

void DropCard::show() {
    BaseCard::show();
    intro_.kill().add(token->intro()).play();
}

Timeline& DropCard::startDrop(const std::string& cardName, std::string_view glow) {
    if (validPath_.empty())
        throw std::logic_error(cardName + ".showValidBingo : a validPath should have be found. Check flow.");
    // An intro still running would go on moving the token after it is put to rest.
    intro_.kill();
    token->putToRest();
    Timeline& bingo = startBingo();
    for (int turn = 0; const ZorvikPoint& point : std::views::reverse(validPath_))
        bingo.at(0.1 * turn++).call([&lit = cell(point.position), glow] { playWhiteGlow(lit, glow).play(); });
    return bingo;
}

std::vector<DropCard::Move> DropCard::moves() const {
    std::vector<Move> all;
    // The row -1 counts the fall into the card. A fall to {2, 1}, a roll to {1, 1} and a fall to
    // {1, 4} take 0.1 * 2, 0.15 * 1 and 0.1 * 3 seconds.
    for (CellPlace from{TOP_CENTRE.column, -1}; const auto& [to, isTurn] : validPath_) {
        if (!isTurn) continue;
        const int columns = std::abs(to.column - from.column);
        all.push_back({to, columns, columns > 0 ? 0.15 * columns : 0.1 * (to.row - from.row)});
        from = to;
    }
    return all;
}

void DropMediator::postConstruct() {
    SelfCallingMediator::postConstruct();
    // hasShape() and beforeCall() dereference the validator, so neither may run before this.
    validator_.emplace(roomModel->currentSelectedRoom()->patternsId, *patternModel);
}

void DropMediator::beforeCall(const CardVO& card) {
    if (auto* shown = skin->card<DropCard>(card.id)) shown->setValidPath(findDropPath(card, *validator_));
}

} // namespace bingo
