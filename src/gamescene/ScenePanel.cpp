/*
 * Fits a room's panel into its zone, given in percent of the canvas, and ties its showing and
 * hiding to two events.
 */
#include "src/gamescene/ScenePanel.h"

#include "src/app/common/assets/AssetEnum.h"

namespace bingo {

void SceneMediator::present(ScenePanel& panel) {
    present(panel, AssetEnum::CARD_ATLAS, getBounds(panel.zone().percent));
}

// The handlers keep a reference to the skin, so it has to live as long as they do.
void SceneMediator::showAndHideOn(Skin& skin, const EventType<Event>& show, const EventType<Event>& hide) {
    on(show, [&skin] { skin.show(); });
    on(hide, [&skin] { skin.hide(); });
}

} // namespace bingo
