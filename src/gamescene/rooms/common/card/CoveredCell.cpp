#include "src/gamescene/rooms/common/card/CoveredCell.h"

namespace bingo {

using platform::Timeline;

void CoveredCell::initialize() {
    cover = add<Scenery>(textureAtlas);
    opening_.add(createCover(*cover));
    RegularCardCell::initialize();
}

void CoveredCell::onValidateDaub() {
    RegularCardCell::onValidateDaub();
    hideRewardImage();
    open();
}

void CoveredCell::playCenterCell() { after(0.5, &CoveredCell::open); }

void CoveredCell::open() {
    fadeMarks(opening_.at(0));
    opening_.play();
}

void CoveredCell::fadeMarks(Timeline& opening) {
    if (isFree()) {
        opening.to(daubImage, 0.2, {.alpha = 0});
        return;
    }
    opening.to({daubImage, digitsContainerValid}, 0.1, {.alpha = 0});
    opening.at(0.05).to(digitsContainer, 0.35, {.alpha = 0});
}

void CoveredCell::showValidBingoOverlay() {
    if (takesOverlays()) RegularCardCell::showValidBingoOverlay();
}

void CoveredCell::showInvalidBingoOverlay() {
    if (takesOverlays()) RegularCardCell::showInvalidBingoOverlay();
}

} // namespace bingo
