#pragma once

#include "src/shared/app/Catalogues.h"
#include "src/shared/app/Goods.h"
#include "src/spindlex/view/screens/WheelScreen.h"

namespace bingo {

class SpindlexAssets;

struct SpinResult {
    int score = 0;
    RewardVO reward;
    /// The item that is won if the reward holds one.
    std::string collectionID;
    /// The player may give the prize up for a second spin.
    bool isOpen = false;
    /// Else another turn costs this, if it can be bought at all.
    GoodBundlePtr goodBundleVO;
};

/// Shows a score and its prize, and asks: collect, or play on?
class WheelSpinResultScreen final : public WheelScreen {
public:
    WheelSpinResultScreen(const SpindlexAssets& assets, const platform::Rect& stage,
                          const SpinResult& result);

private:
    void addRays();
    void addPrize(const SpindlexAssets& assets, const SpinResult& result);
    void addScoreBoard(int score);
    void addButtons(const SpinResult& result);
    std::shared_ptr<platform::Button> addChoice(const char* name, const char* face, const char* line,
                                                double x, double time,
                                                const platform::EventType<platform::Event>& pressed);
    /// An icon, and "x" with a number in glyphs of a colour.
    std::shared_ptr<platform::Container> amountOf(const char* icon, double iconHeight, int amount,
                                                  const std::string& colour, double glyphHeight) const;
    void slideIn(platform::DisplayObject& object, double time, double from);

    platform::Timeline show_{this};
};

} // namespace bingo
