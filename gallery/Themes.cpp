#include "gallery/Gallery.h"
#include "gallery/Game.h"
#include "platform/core/Random.h"
#include "src/gamescene/rooms/RoomBeansFactory.h"
#include "src/gamescene/rooms/common/balldrawer/BaseBallDrawerSkin.h"
#include "src/gamescene/rooms/common/enterroompopup/EnterRoomPopup.h"
#include "src/gamescene/rooms/common/powerupanimation/BasePowerUpAnimationSkin.h"
#include "src/shared/app/Rooms.h"

namespace gallery {

using namespace bingo;
using namespace platform;

namespace {

/// A room's ball drawer, and its meter six times. Every two seconds a ball comes and the charge rises, but
/// each meter stays at a step of its own: 0, 25, 50, 75 and 100. The last closes after ten seconds.
/// A dark band stands for the charger. Or, in their place, the popup with which the room greets.
class Showcase final : public Container {
public:
    Showcase(Game& game, const Stage& stage, const std::string& room, bool isPopup) : game_(game) {
        const bool isPhone = game.beans.find<ScreenModel>()->isPhone();
        atlas_ = TextureAtlas::load(buildFolder() / "content" / contentAssets()
                                    / (isPhone ? "phone" : "tablet") / "highRes" / room / "cardAtlas");
        const RoomBeansFactory& theme = themeOf(room);
        const double width = stage.width() * 0.85, height = stage.height();
        if (isPopup) {
            if (theme.enterRoomPopup) build<BaseEnterRoomPopupSkin>(theme.enterRoomPopup, {}, height).show();
            return;
        }

        build<BaseBallDrawerSkin>(theme.ballDrawer, {20, 10}, height * (isPhone ? 0.2 : 0.14))
            .setCircles(balls_.circles);
        every(2, [this] { balls_.addCircle({static_cast<unsigned>(Random::get().whole(1, 75))}); });

        for (int last = 0; last < 6; ++last) {
            const Point corner{20 + last % 3 * width / 3, height * (last < 3 ? 0.22 : 0.6)};
            auto& meter = build<BasePowerUpAnimationSkin>(theme.powerupMeter, corner, height * 0.4);
            const auto charger = meter.view->add<Quad>(meter.design().x, 140, 0);
            charger->setY(isPhone ? 270 : 285);
            charger->setAlpha(0.6);
            meter.setPercent(0);
            for (int step = 1; step <= last; ++step)
                after(2 * step, [&meter, step] { meter.setPercent(step % 5 * 25); });
        }
    }

private:
    template <class T> T& build(RoomBeansFactory::Slot slot, Point corner, double height) {
        const auto skin = std::dynamic_pointer_cast<T>(slot(game_.beans).front());
        game_.beans.add(skin);
        skin->textureAtlas = atlas_;
        skin->initialize();
        skin->resize(height * skin->design().x / skin->design().y, height);
        add(skin->view)->setPosition(corner.x, corner.y);
        return *skin;
    }

    Game& game_;
    TextureAtlas atlas_;
    CircleModel balls_;
};

/// A tap on a room's id, `tap thrask`, shows that room from the start.
void themes(Stage& stage, bool isPopup) {
    Game& game = Game::on(stage);
    stage.add<Quad>(stage.width(), stage.height(), 0x2A1052);
    const auto shown = stage.add<Container>();
    const auto show = [&game, &stage, isPopup, shown = shown.get()](const std::string& room) {
        shown->removeAll();
        shown->add<Showcase>(game, stage, room, isPopup);
    };
    const double width = stage.width() * 0.13, height = stage.height() / getValues<RoomEnum>().size();
    for (int row = 0; const RoomEnum room : getValues<RoomEnum>()) {
        const std::string id(idOf(room));
        const auto label = stage.add<TextField>(width, height, id, TextStyle{.size = 18, .color = 0xFFFFFF});
        label->setName(id);
        label->setPosition(stage.width() - width, height * row++);
        label->on(label->events(), Tap::TYPE, [show, id] { show(id); });
    }
    show(isPopup ? "sollavy" : "crovane");
}

const Scene meters{"themes", [](Stage& stage) { themes(stage, false); }};
const Scene popups{"popups", [](Stage& stage) { themes(stage, true); }};

} // namespace

} // namespace gallery
