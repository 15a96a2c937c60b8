#include "src/gamescene/rooms/common/enterroompopup/EnterRoomPopup.h"

#include "platform/touch/Touch.h"
#include "src/app/common/assets/AssetEnum.h"
#include "src/app/common/events/SoundEvent.h"
#include "src/app/common/ui/SpriteUtils.h"
#include "src/app/popup/framework/PopupMediator.h"
#include "src/shared/event/app/RoundEvents.h"

namespace bingo {

using namespace platform;

void BaseEnterRoomPopupSkin::initialize() {
    view->setName("enterRoomPopup");
    mainContainer = view->add<Figure>(textureAtlas);
    mainContainer->setAlpha(0.99);
    mainContainer->add<PopupBackground>(1760, 1080, textureAtlas["border_popup"],
                                        textureAtlas["border_corner_popup"],
                                        textureAtlas["popup_background"]);
    createContent();
    mainContainer->addPart({"popup_title", {168, -64, 1424, 208}});
    addCloser({"popup_btn", {880, 1032, 640, 168}, Pivot::CENTRE});
    addCloser({"closeBtn", {1736, 24, 120, 120}, Pivot::CENTRE});
}

void BaseEnterRoomPopupSkin::addCloser(const Part& part) {
    on(add(*mainContainer, part)->events(), Touch::TYPE, [this](const Touch& touch) {
        if (touch.pressed()) view->bubble(Event(EnterRoomPopupViewEvent::CLOSE));
    });
}

void BaseEnterRoomPopupSkin::resize(double width, double height) {
    BasePopupView::resize(width, height);
    const double yOffset = screenModel->isPhone() ? 254 : 126; // the header's band
    mainContainer->setPosition((design().x - mainContainer->width()) / 2,
                               (yOffset + design().y - mainContainer->height()) / 2);
}

void EnterRoomPopupMediator::postConstruct() {
    present(*skin, AssetEnum::CARD_ATLAS, screenModel->canvasRect);
    on(EnterRoomEvent::TYPE, [this] { dispatch(PopupEvent::ADD_POPUP, *skin); });
    on(*skin, EnterRoomPopupViewEvent::CLOSE, [this] {
        dispatch(SoundEvent::BUTTON_CLICK_SOUND);
        dispatch(PopupEvent::CLOSE_POPUP, *skin);
    });
}

} // namespace bingo
