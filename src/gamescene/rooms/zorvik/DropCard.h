#pragma once

#include "src/gamescene/rooms/common/Scenery.h"
#include "src/gamescene/rooms/common/card/SelfCallingMediator.h"
#include "src/gamescene/rooms/zorvik/DropPath.h"

// What the rooms have in common in which something waits above the card, and drops through it at a bingo.

namespace bingo {

/// The chip, or the egg, with a flash over it. It is transparent until its intro.
class DropToken final : public Scenery {
public:
    /// Over the middle column, where a row -1 would be.
    static constexpr platform::Point REST{528, 128};

    DropToken(const platform::TextureAtlas& atlas, std::string_view body, std::string_view flash);

    /// It bounces to its rest from wherever it is, in 1.35 s.
    platform::Timeline intro();
    void putToRest();

    Picture flash;
};

/// A glow that runs over a cell of the way.
platform::Timeline playWhiteGlow(Figure& cell, std::string_view picture);

class DropCard : public BaseCard {
public:
    void setValidPath(DropPath path) { validPath_ = std::move(path); }
    void show() override;

protected:
    /// A straight stretch of the way down.
    struct Move {
        CellPlace to;
        int columns;
        double seconds;
    };

    /// Begins the bingo: the token rests, and the path glows from its end back to the top. The timeline
    /// stands at the last glow. Throws in the card's name if it has no path.
    platform::Timeline& startDrop(const std::string& cardName, std::string_view glow);
    std::vector<Move> moves() const;

    std::shared_ptr<DropToken> token;

private:
    DropPath validPath_;
    platform::Timeline intro_{this};
};

/// Calls bingo on a card that has a way down, and tells the card which.
class DropMediator : public SelfCallingMediator {
public:
    explicit DropMediator(std::source_location where = std::source_location::current())
        : SelfCallingMediator(where) {}
    void postConstruct() override;

private:
    bool hasShape(const CardVO& card) const override { return !findDropPath(card, *validator_).empty(); }
    void beforeCall(const CardVO& card) override;

    Inject<RoomModel> roomModel{this};
    Inject<BingoPatternModel> patternModel{this};
    std::optional<AutoBingoValidator> validator_;
};

} // namespace bingo
