#pragma once

#include "src/app/popup/framework/FramedPopup.h"
#include "src/lobby/dailyzorvik/Board.h"

namespace bingo {

class Arrow;
class ClassicDailyReward;
class OverlayReward;
struct GlobalPuchasedPayloadSD;

/// The daily board's screen. It runs the two long shows, the board's entrance and a drop, and ends each with
/// ZorvikBoardViewEvent::ARROW_READY. Its `textureAtlas` is the board's, ordinary or special.
class ZorvikBoardSkin final : public FramedPopup {
public:
    // To be given before it is built.
    platform::TextureAtlas rewardsAtlas;
    platform::Texture backgroundTexture;
    bool isSpecial = false;
    // These two are read again by each show.
    bool hasChip = false;
    TierRewards tierRewards;

    platform::Point design() const override;
    platform::Rect placeOnCanvas() const override;
    void initialize() override;
    void preDestroy() override;

    /// They are hidden at first.
    void showCloseAndSkip(bool areShown);
    /// Whether the arrows say that a tap costs nothing.
    void labelArrows(bool isFree);
    /// It takes no touches until the show is over.
    void playChip(std::string_view position, int slot, const GlobalPuchasedPayloadSD& resultPayload);

private:
    void addBackdrop();
    void showDailyReward();
    void playIntro();
    void addArrows();
    platform::Timeline arrowsAppear();
    platform::Timeline arrowsDisappear() const;
    platform::Timeline textsAppear() const;
    platform::Timeline textsDisappear() const;
    void tell(const EventKind& kind) { view->bubble(Event(kind)); }
    void onReady();

    /// What one opening is made of.
    struct Elements {
        std::shared_ptr<platform::Container> content, arrowLayer, controls;
        std::shared_ptr<Board> board;
        std::vector<std::shared_ptr<Arrow>> arrows;
        std::shared_ptr<platform::Image> dropAnother, returnTomorrow;
        std::shared_ptr<OverlayReward> overlay;
        std::string tapped;
        std::shared_ptr<platform::Tie> lock;
    } now_;
};

} // namespace bingo
