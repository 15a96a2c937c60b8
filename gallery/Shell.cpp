/*
 * Shows the screens that lie over the rest of the app: the loading curtain, the busy icon, the
 * login choice and a popup. A scene opens the plugin first and then says the event that its
 * mediator must already be there to hear. The popup differs: its sample mediator asks to be shown
 * as soon as it is constructed.
 */
#include "gallery/Gallery.h"
#include "gallery/Game.h"
#include "platform/device/Device.h"
#include "src/app/busy/BusyIconMediator.h"
#include "src/app/common/assets/AssetEnum.h"
#include "src/app/common/modulekit/BaseMediator.h"
#include "src/app/common/ui/SpriteUtils.h"
#include "src/app/loading/LoadingMediator.h"
#include "src/app/login/LoginMediator.h"
#include "src/app/popup/framework/PopupMediator.h"
#include "src/shared/event/app/NavigationEvents.h"

using namespace bingo;
using namespace platform;

namespace gallery {

namespace {

/// A popup as most are: a frame, words, two buttons and a cross.
class SampleSkin final : public BasePopupView {
public:
    // Both buttons and the cross send this one event, so each of them closes the popup.
    static constexpr EventType<Event> CLOSE{"sample/close"};

    // All positions in initialize are in these units. The cross, for example, spans 1270 to 1390
    // across and starts at -30, so it juts out 30 beyond the right and top edges.
    Point design() const override { return {1360, 800}; }
    void initialize() override {
        view->add<PopupBackground>(1360, 800, textureAtlas["yellow_border"],
                                   textureAtlas["yellow_border_corner"], textureAtlas["pop_up_background"]);
        write({100, 90, 1160, 130}, 96, "LEAVE THE ROUND?", 0xFFD84A)->setOutline(8, 0x2A1052);
        write({140, 250, 1080, 200}, 56, "Your cards are still in play. If you leave now, you lose them.");
        const char* const words[] = {"STAY", "LEAVE"};
        // The buttons start at 220 and 720 and are 420 wide, which leaves 80 between them and 220
        // on either side.
        for (int i = 0; i < 2; ++i) {
            const auto button = addButton({"alert_button", {220 + i * 500.0, 540, 420, 140}}, CLOSE);
            write(*button, {0, 0, 360, 104}, 54, words[i])->setOutline(5, 0x145A1E);
        }
        addButton({"closeBtn", {1270, -30, 120, 120}}, CLOSE);
    }
};

class SampleMediator final : public BaseMediator {
public:
    void postConstruct() override {
        present(*skin, AssetEnum::CASH_COINS_SETTINGS_LOADING_ATLAS);
        // Closing names the same skin that was added, and the listener is in place before the
        // popup is asked for.
        on(*skin, SampleSkin::CLOSE, [this] { dispatch(PopupEvent::CLOSE_POPUP, *skin); });
        dispatch(PopupEvent::ADD_POPUP, *skin);
    }

private:
    Inject<SampleSkin> skin{this};
};

// The atlas that the mediator presents must be among these assets, as initialize takes its
// textures from it.
const Plugin samplePlugin = {.init = EventKind("sample/init"),
                             .assets = {AssetEnum::CASH_COINS_SETTINGS_LOADING_ATLAS, AssetEnum::FONT_GOTHAM},
                             .beans = beansOf<SampleSkin, SampleMediator>};

} // namespace

/// The curtain, three quarters through.
void curtain(Stage& stage) {
    Game& game = Game::inRoom(stage, "pemmock");
    game.open(loadingPlugin);
    game.say(AppEvent::SHOW_LOADING);
    // No further progress is said, so the curtain stays at this point.
    game.say(AppEvent::DATA_LOADING_PROGRESS, 0.75);
}

/// The busy icon over a scene that can't be touched.
void busy(Stage& stage) {
    Game& game = Game::inRoom(stage, "pemmock");
    game.open(busyIconPlugin);
    game.say(AppEvent::OPEN_BUSY_ICON);
}

/// What a newcomer sees first.
void login(Stage& stage) {
    // Static, so that it outlives this call as the plugins at file level do.
    static const Plugin screen = {.init = LoginPluginEvent::INIT_LOGIN,
                                  .assets = {AssetEnum::TEXTURE_CURTAINS, AssetEnum::STARTUP_LIKE_ATLAS},
                                  .beans = loginScreenBeans};
    Game& game = Game::on(stage);
    game.beans.add(make<Device>());
    game.open(screen);
    game.say(MobileStartupEvent::SHOW_LOGIN_CHOICE);
}

/// A popup over its veil.
void popup(Stage& stage) {
    Game& game = Game::inRoom(stage, "pemmock");
    // The popup plugin must be open first: the sample's mediator dispatches ADD_POPUP while it is
    // being set up, and nobody would hear it otherwise.
    game.open(popupPlugin);
    game.open(samplePlugin);
}

const Scene curtainScene{"curtain", curtain}, busyScene{"busy", busy}, loginScene{"login", login},
    popupScene{"popup", popup};

} // namespace gallery
