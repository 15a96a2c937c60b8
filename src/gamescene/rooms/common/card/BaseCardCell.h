#pragma once

#include "src/app/common/ui/Figure.h"
#include "src/gamescene/rooms/common/CellPlace.h"

namespace bingo {

class CardAnimator;

inline constexpr double CELL_WIDTH = 192, CELL_HEIGHT = 168;
/// A part that fills a cell, and one that does so from its middle.
inline constexpr platform::Rect WHOLE_CELL{0, 0, CELL_WIDTH, CELL_HEIGHT},
    CENTRED_CELL{CELL_WIDTH / 2, CELL_HEIGHT / 2, CELL_WIDTH, CELL_HEIGHT};

/// One cell of a card. A tap shows a daub at once; until the server has confirmed it, another tap takes it
/// back. A theme's cell adds its own pictures before initialize() of this class (below the number) or after
/// it (above), and acts on a daub in onValidateDaub().
class BaseCardCell : public Figure {
public:
    /// The card calls this once.
    void build(const platform::TextureAtlas& atlas, CardAnimator& animator, CardItemPtr record);

    const CardItemVO& cellData() const { return *record_; }
    CellPlace place() const { return CellPlace::of(record_->gridPos); }
    bool isFree() const { return record_->number < 0; }
    /// It shows a daub, confirmed or not.
    bool isDaubed() const { return state_ != State::UNDAUB; }

    /// Reveals what lies on the square, unless it is daubed already.
    virtual void show();
    /// Only the cell in the middle is told so, after initialize().
    virtual void setCenterDaub();
    /// These two add a transparent `bingoAnimOverlay`.
    virtual void showValidBingoOverlay();
    virtual void showInvalidBingoOverlay();

    /// The pale picture of what lies on the square. onRewardDisplayed() puts it where it belongs.
    void displayRewardImage(std::shared_ptr<platform::Image> image);
    void hideRewardImage();
    /// Whether the mark of a power-up's free daub stays here, or fades when it has landed.
    virtual bool keepsFreeDaub() const { return true; }

    /// However far its effects reach, a cell is as large as a cell, and all of it takes taps.
    platform::Rect naturalBounds() const override { return WHOLE_CELL; }
    DisplayObject* hit(platform::Point point) override;

protected:
    virtual void initialize();
    virtual void onDaub();
    virtual void onUnDaub();
    virtual void onDaubAnimComplete();
    /// Once, when the daub is both shown and confirmed: says so, and collects a coin, a lock or a key.
    virtual void onValidateDaub();
    virtual void onRewardDisplayed() {}

    /// Says CELL_DAUB_VALIDATED, for cells that replace onValidateDaub().
    void dispatchValidated();

    CardAnimator* cardAnimator = nullptr;
    /// The number in dark digits, and in the white ones of a daubed cell. The free cell has neither.
    std::shared_ptr<platform::DisplayObject> digitsContainer, digitsContainerValid;
    std::shared_ptr<platform::Image> daubImage, reward, bingoAnimOverlay;
    platform::Timeline daubTimeLine{this};

private:
    enum class State { UNDAUB, DAUB_PLAYING, DAUB_COMPLETE };

    std::shared_ptr<platform::DisplayObject> addNumber(const std::string& digitsName);
    void onTap();
    void onConfirmed();

    CardItemPtr record_;
    State state_ = State::UNDAUB;
    bool isConfirmed_ = false;
};

/// The usual cell: a reward lies under all else, and the bingo's colours fade in.
class RegularCardCell : public BaseCardCell {
public:
    void showValidBingoOverlay() override;
    void showInvalidBingoOverlay() override;

protected:
    void onRewardDisplayed() override { add(reward, 0); }
};

} // namespace bingo
