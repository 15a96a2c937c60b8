/*
 * Starts the game once the stage is wide enough and takes the splash away when the startup asks
 * for it. The constructor only waits; start() shows the logo, adds the beans, connects the
 * application to them and dispatches INIT last, so that all listeners are in place by then.
 */
#include "src/app/Main.h"

#include "platform/motion/Timeline.h"
#include "src/app/login/MobileAppLauncher.h"
#include "src/shared/app/NativeApplication.h"
#include "src/shared/event/app/AppEvents.h"

namespace bingo {

Main::Main(platform::Application& application, Surroundings surroundings)
    : application_(application), surroundings_(std::move(surroundings)) {
    keep(waiting_ = platform::Loop::current().onFrame([this](double) {
        // A square stage, say 800 by 800, still waits.
        if (application_.stage().width() <= application_.stage().height()) return;
        // Ended first, so that later frames can't start the game again.
        waiting_->end();
        start();
    }));
}

void Main::start() {
    showSplash();
    beans.addAll(appBeans(application_, surroundings_));
    on(beans.events(), MobileStartupEvent::HIDE_SPLASH_SCREEN, &Main::hideSplash);
    application_.states = [this] {
        const auto tags = beans.find<AppEventDispatcher>()->getCurrentStateTags();
        return std::vector<std::string>(tags.begin(), tags.end());
    };
    const auto invoke = [this](const std::string& link) { beans.find<NativeApplication>()->invoke(link); };
    application_.commands["link"] = invoke;
    // The link is handed over before INIT, so the launch can already find it.
    if (!surroundings_.link.empty()) invoke(surroundings_.link);
    beans.events().dispatch(Event(MobileAppLauncher::INIT));
}

void Main::showSplash() {
    auto& stage = application_.stage();
    splash_ = stage.overlay().add<platform::Image>(
        platform::Texture(platform::Picture::load(surroundings_.places.application + "/assets/logo.png")));
    splash_->setName("splash");
    splash_->setWidth(0.6 * stage.width());
    // The same scale both ways keeps the logo's proportions.
    splash_->setScaleY(splash_->scaleX());
    splash_->setPosition((stage.width() - splash_->width()) / 2, (stage.height() - splash_->height()) / 2);
}

void Main::hideSplash() {
    // Unhooked at once, so a repeated event can't start a second fade.
    off(beans.events(), MobileStartupEvent::HIDE_SPLASH_SCREEN, &Main::hideSplash);
    after(1, [this] {
        platform::tween(this, splash_, 0.3, {.alpha = 0}).then([this] {
            splash_->removeFromParent();
            beans.events().dispatch(Event(MobileStartupEvent::SPLASH_SCREEN_HIDDEN));
        });
    });
}

} // namespace bingo
