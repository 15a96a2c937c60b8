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
    mainContainer = view->add<Scenery>(textureAtlas);
    mainContainer->setAlpha(0.99);
    mainContainer->add<PopupBackground>(1760, 1080, textureAtlas["border_popup"],
                                        textureAtlas["border_corner_popup"],
                                        textureAtlas["popup_background"]);
    createContent();
    mainContainer->addPart({"popup_title", {168, -64, 1424, 208}});
    addCloser({"popup_btn", {880, 1032, 640, 168}, Pivot::CENTRE});
    addCloser({"closeBtn", {1736, 24, 120, 120}, Pivot::CENTRE});
}

void BaseEnterRoomPopupSkin::show() {
    BasePopupView::show();
    demo.play();
}

void BaseEnterRoomPopupSkin::addBody(const Rect& place) {
    constexpr double edge = 24;
    const auto [x, y, width, height] = place;
    mainContainer->picture("popup_body_corner", {x, y, edge, height});
    mainContainer->picture("popup_body", {x + edge, y, width - 2 * edge, height})->setSmoothing(false);
    mainContainer->picture("popup_body_corner", {x + width, y, -edge, height});
}

void BaseEnterRoomPopupSkin::addTexts(int pictures) {
    mainContainer->picture("popup_s1", {830, 194, 820, 96});
    const double height = std::floor(560.0 / (pictures - 1));
    for (int i = 2; i <= pictures; ++i)
        mainContainer->picture("popup_s" + std::to_string(i), {830, 300 + (i - 2) * height, 820, height});
}

void BaseEnterRoomPopupSkin::addBurst() {
    mainContainer->picture("popup_burst", {1620, 940, 220, 220}, Pivot::CENTRE);
}

DemoCard& BaseEnterRoomPopupSkin::addDemoCard(double scale, Point corner) {
    const auto card = mainContainer->add<DemoCard>(textureAtlas);
    card->setPosition(corner.x, corner.y);
    card->setScale(scale);
    return *card;
}

void BaseEnterRoomPopupSkin::repeatDemo(double seconds) { demo.repeat(0, seconds - demo.length()); }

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
