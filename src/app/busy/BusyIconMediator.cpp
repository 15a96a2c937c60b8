/*
 * Shows and hides a panel with a turning logo over the whole screen. The mediator presents the
 * skin and turns the open and close events into show() and hide(); the skin runs one timeline for
 * fading and one for the logo. The plugin description at the end ties both to their events, atlas
 * and layer.
 */
#include "src/app/busy/BusyIconMediator.h"

#include "src/app/common/assets/AssetEnum.h"
#include "src/app/common/modulekit/BaseMediator.h"
#include "src/shared/event/app/NavigationEvents.h"

namespace bingo {

namespace {

class BusyIconSkin final : public Skin {
public:
    // Builds everything hidden; the view must be invisible at first, or its overlay would take
    // touches before anything is busy.
    void initialize() override {
        view->setVisible(false);
        // Nothing to be seen, but it takes all touches.
        const auto overlay = add({"overlay", wholeScreen()});
        overlay->setAlpha(0);

        panel_ = view->add<platform::Container>();
        add(*panel_, PANEL);
        panel_->alignPivot(0.5, 0.5);
        panel_->setPosition(design().x / 2, design().y / 2);
        panel_->setAlpha(0);

        // The logo's width goes from 264 to 1 and back in 0.8 seconds, which looks like a turn. It
        // is only set up here; show() plays it.
        flip_.kill()
            .to(&part("loading_logo"), 0.4, {.width = 1}, platform::quadIn)
            .then()
            .to(&part("loading_logo"), 0.4, {.width = 264}, platform::quadOut)
            .repeat();
    }
    void show() override {
        view->setVisible(true);
        // Killing the running fade also drops the last step of a hide() under way, which would
        // otherwise make the view invisible just after it was asked for.
        fade_.kill().to(panel_, 0.2, {.alpha = 1}).play();
        flip_.play();
    }
    void hide() override {
        fade_.kill()
            .to(panel_, 0.2, {.alpha = 0})
            .then([this] {
                // Only after the fade does the view vanish, and with it the overlay that blocks
                // touches.
                view->setVisible(false);
                flip_.pause();
            })
            .play();
    }

    platform::Point design() const override {
        return {CANVAS_WIDTH, screenModel->isPhone() ? 1366.0 : 1548.0};
    }

private:
    // The second border has a width of -48 from x 476, so it covers 428 to 476 as a mirror image
    // of the first.
    static constexpr Part PANEL[] = {
        {"loading_border", {0, 0, 48, 428}},    {"loading_container", {48, 0, 380, 428}},
        {"loading_border", {476, 0, -48, 428}}, {"loading_logo", {236, 186, 264, 296}, Pivot::CENTRE},
        {"loading_label", {134, 341, 208, 42}},
    };

    std::shared_ptr<platform::Container> panel_;
    platform::Timeline fade_{this}, flip_{this};
};

class BusyIconMediator final : public BaseMediator {
public:
    void postConstruct() override {
        present(*skin, AssetEnum::CASH_COINS_SETTINGS_LOADING_ATLAS, screenModel->canvasRect);
        on(AppEvent::OPEN_BUSY_ICON, [this] { skin->show(); });
        // Opens aren't counted: a single close hides the panel, however many opens came before.
        on(AppEvent::CLOSE_BUSY_ICON, [this] { skin->hide(); });
    }

private:
    Inject<BusyIconSkin> skin{this};
};

} // namespace

const Plugin busyIconPlugin = {.init = BusyIconPluginEvent::INIT_BUSY_ICON,
                               .ready = BusyIconPluginEvent::BUSY_ICON_INITIALIZED,
                               .clear = BusyIconPluginEvent::CLEAR_BUSY_ICON,
                               .cleared = BusyIconPluginEvent::BUSY_ICON_CLEARED,
                               .assets = {AssetEnum::CASH_COINS_SETTINGS_LOADING_ATLAS},
                               .layer = &Skeleton::loadingContainer,
                               .isAtBottom = true,
                               .beans = beansOf<BusyIconSkin, BusyIconMediator>};

} // namespace bingo
