/*
 * Draws the log-in screen and turns touches into events. A button tells LoginSkin's view, where
 * the mediator hears it and either dispatches LOGIN_TYPE_SELECTED or opens a link; the other way
 * round, startup events show and hide the choice and the wheel. The parts start transparent, and
 * the mediator puts the views into the startup container when the wheel or the choice is first
 * asked for. Showing and hiding can follow each other quickly, so LoginSkin keeps a timeline for
 * each thing it fades, and a new fade ends the old one.
 */
#include "src/app/login/LoginMediator.h"

#include "platform/device/Device.h"
#include "src/app/common/assets/AssetEnum.h"
#include "src/app/common/events/SoundEvent.h"
#include "src/app/common/modulekit/BaseMediator.h"
#include "src/shared/app/MobileAppConfigModel.h"
#include "src/shared/event/app/NavigationEvents.h"

namespace bingo {

namespace {

/// What the player touched, told on the view.
struct LoginViewEvent {
    using Type = EventType<Event>;
    static constexpr Type CLICK_GUEST{"LoginViewEvent.CLICK_GUEST"},
        CLICK_FB_LOGIN{"LoginViewEvent.CLICK_FB_LOGIN"}, TERMS_CLICKED{"LoginViewEvent.TERMS_CLICKED"},
        PRIVACY_CLICKED{"LoginViewEvent.PRIVACY_CLICKED"};
};

/// The picture behind the log-in, as wide as the screen.
class BackgroundSkin final : public Skin {
public:
    // Has to be set before initialize, which builds the image from it.
    platform::Texture texture;

    void initialize() override {
        curtain_ = view->add<platform::Image>(texture);
        curtain_->setBlend(platform::Blend::Opaque);
        curtain_->setAlpha(0);
    }
    void resize(double width, double height) override {
        // The width decides the scale, and what is missing or too much in height is split evenly.
        // A picture 900 high on a screen of 768 gets a y of -66, so 66 are cut off at the top and
        // at the bottom.
        curtain_->setScale(width / texture.width());
        curtain_->setY((height - curtain_->height()) / 2);
    }
    void show() override { tween(this, curtain_, 0.3, {.alpha = 1}); }

private:
    std::shared_ptr<platform::Image> curtain_;
};

/// The ways in, and a wheel that turns while the game is on one of them.
class LoginSkin final : public Skin {
public:
    // Has to be set before initialize, which writes it into the label once.
    std::string version;

    void initialize() override {
        const auto screen = wholeScreen();
        const double right = screen.x + screen.width, bottom = screen.y + screen.height;

        choice_ = addLayer();
        for (const auto& [part, tells, isWayIn] : BUTTONS) {
            const auto button = add<platform::Button>(*choice_, part);
            // The links hang on the bottom edge of the real screen. With bottom at 1536, a link
            // standing at y 4 lands at 1450.
            if (!isWayIn) button->setY(bottom - 90 + button->y());
            on(button->events(), platform::Button::TRIGGERED, [this, tells, isWayIn] {
                if (!isWayIn) return view->dispatch(Event(tells));
                // The choice stops taking touches at once, so a second touch can't start another
                // log-in, and the event waits out the 0.3 seconds of the fade. A link skips both
                // and leaves the choice as it is.
                hideLoginChoice();
                after(0.3, [this, tells] { view->dispatch(Event(tells)); });
            });
        }
        add(*choice_, {"connect_label", {1200, 564, 800, 48}});

        spinner_ = addLayer();
        // The pivot lies in the middle so that the wheel turns on the spot.
        wheel_ = add(*spinner_, {"preloader", {1586, design().y / 2, 284, 284}, Pivot::CENTRE});

        version_ = view->add<platform::TextField>(0, 0, "Version: " + version,
                                                  platform::TextStyle{.size = 32, .color = 0xFFFFFF});
        version_->setGrow(platform::TextField::Grow::Both);
        version_->setOutline(3, 0x2A1052);
        // Measured only after the text has its style and outline, to stand 12 from the right edge
        // and 4 from the bottom.
        version_->setPosition(right - version_->width() - 12, bottom - version_->height() - 4);
        version_->setTouchable(false);
        version_->setAlpha(0);
    }

    void show() override { fade(versionFade_, version_, 1, 0.5).play(); }

    void showLoginChoice() {
        isChoiceKnown_ = true;
        choice_->setTouchable(true);
        fade(choiceFade_, choice_, 1, 0.5).play();
    }
    void hideLoginChoice() {
        // A log-in from the saved record sends HIDE_LOGIN_CHOICE though the choice was never
        // shown; the version label then stays visible.
        if (!isChoiceKnown_) return;
        choice_->setTouchable(false);
        fade(choiceFade_, choice_, 0, 0.3).play();
        fade(versionFade_, version_, 0, 0.3).play();
    }

    void showSpin() {
        fade(spinnerFade_, spinner_, 1, 0.3).play();
        // A second timer would turn the wheel twice as fast. At 30 every 0.05 seconds, 360 takes
        // 12 steps, or 0.6 seconds.
        if (turning_ && turning_->running()) return;
        turning_ = every(0.05, [this] { wheel_->setRotation(wheel_->rotation() + 30); });
    }
    void hideSpin() {
        // The timer stops only when the wheel has faded out. If showSpin comes in between, its
        // fade kills this one with the pending stop, and the running timer is used again.
        if (turning_) fade(spinnerFade_, spinner_, 0, 0.3).then([this] { turning_->stop(); }).play();
    }

private:
    // One row for each button: its picture and place, the event it tells, and whether it leads
    // into the game. The y of the links counts from the line near the bottom that initialize sets.
    static constexpr struct {
        Part part;
        LoginViewEvent::Type tells;
        bool isWayIn;
    } BUTTONS[] = {
        {{"btn_connect", {1204, 640, 792, 288}}, LoginViewEvent::CLICK_FB_LOGIN, true},
        {{"guest_btn", {1250, 960, 696, 160}}, LoginViewEvent::CLICK_GUEST, true},
        {{"terms_label", {560, 0, 482, 64}}, LoginViewEvent::TERMS_CLICKED, false},
        {{"privacy_label", {1160, 4, 328, 64}}, LoginViewEvent::PRIVACY_CLICKED, false},
    };

    // A layer begins invisible and deaf to touch. Only showLoginChoice makes one touchable, and
    // the wheel's layer stays as it is here.
    std::shared_ptr<platform::Container> addLayer() {
        auto layer = view->add<platform::Container>();
        layer->setTouchable(false);
        layer->setAlpha(0);
        return layer;
    }
    static platform::Timeline& fade(platform::Timeline& fading, const platform::Targets& what, double alpha,
                                    double seconds) {
        // Comes back unplayed, so that the caller can still add a step, as hideSpin does, before
        // play.
        return fading.kill().to(what, seconds, {.alpha = alpha});
    }

    std::shared_ptr<platform::Container> choice_, spinner_;
    std::shared_ptr<platform::DisplayObject> wheel_;
    std::shared_ptr<platform::TextField> version_;
    platform::Timeline choiceFade_{this}, spinnerFade_{this}, versionFade_{this};
    std::shared_ptr<platform::Timer> turning_;
    bool isChoiceKnown_ = false;
};

class LoginMediator final : public BaseMediator {
public:
    void postConstruct() override {
        // The order matters: initialize and resize both use the texture.
        background->texture = getTexture(AssetEnum::TEXTURE_CURTAINS);
        background->initialize();
        background->resize(screenModel->screenWidth, screenModel->screenHeight);
        skin->version = config->appVersion;
        present(*skin, AssetEnum::STARTUP_LIKE_ATLAS, screenModel->canvasRect);

        auto& view = skin->view->events();
        on(view, LoginViewEvent::CLICK_FB_LOGIN, [this] { choose("FB"); });
        on(view, LoginViewEvent::CLICK_GUEST, [this] { choose("guest"); });
        on(view, LoginViewEvent::TERMS_CLICKED, [this] { openLink(config->termsURL); });
        on(view, LoginViewEvent::PRIVACY_CLICKED, [this] { openLink(config->privacyURL); });

        on(MobileStartupEvent::SHOW_SPIN, [this] {
            show();
            skin->showSpin();
        });
        on(MobileStartupEvent::SHOW_LOGIN_CHOICE, [this] {
            skin->hideSpin();
            show();
            skin->showLoginChoice();
        });
        on(MobileStartupEvent::HIDE_LOGIN_CHOICE, [this] {
            // The choice goes but the log-in isn't over, so the wheel turns until STARTUP_TO_LOBBY
            // or a new choice hides it.
            skin->showSpin();
            skin->hideLoginChoice();
        });
        on(AppNavigationEvent::STARTUP_TO_LOBBY, [this] { skin->hideSpin(); });
    }

private:
    void show() {
        // Adds the views only while they have no parent, the background first so that it lies
        // behind. Otherwise a call just runs the fades again.
        if (!skin->view->parent()) {
            skeleton->startupContainer->add(background->view);
            skeleton->startupContainer->add(skin->view);
        }
        background->show();
        skin->show();
    }
    void choose(const char* way) {
        skin->showSpin();
        dispatch(SoundEvent::BUTTON_CLICK_SOUND);
        // LoginController::onLoginTypeSelected compares this word as text, so both places have to
        // use the same ones.
        dispatch(MobileStartupEvent::LOGIN_TYPE_SELECTED, way);
    }
    void openLink(const std::string& url) {
        dispatch(SoundEvent::BUTTON_CLICK_SOUND);
        device->openLink(url);
    }

    Inject<BackgroundSkin> background{this};
    Inject<LoginSkin> skin{this};
    Inject<Skeleton> skeleton{this};
    Inject<MobileAppConfigModel> config{this};
    Inject<platform::Device> device{this};
};

} // namespace

BeanList loginScreenBeans(const platform::Beans& beans) {
    return beansOf<BackgroundSkin, LoginSkin, LoginMediator>(beans);
}

} // namespace bingo
