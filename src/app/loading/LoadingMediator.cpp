/*
 * Shows a curtain with a progress bar while the app loads. The mediator turns app events into
 * calls on the skin: a loading opens at 0, moves with the shares of data and assets, and ends at 1
 * with a fade out. When a fade is over, the skin tells so on its view, and the mediator passes
 * this on as LOADING_SHOWN or LOADING_HIDDEN. The skin remembers the last progress, from which it
 * derives how long the next move takes.
 */
#include "src/app/loading/LoadingMediator.h"

#include "src/app/common/assets/AssetEnum.h"
#include "src/app/common/modulekit/BaseMediator.h"
#include "src/shared/event/app/AppEvents.h"

namespace bingo {

namespace {

/// Told on the view when a fade has ended.
struct LoadingViewEvent {
    static constexpr EventType<Event> LOADER_SHOWN{"LoaderViewEvent.LOADER_SHOWN"},
        LOADER_HIDDEN{"LoaderViewEvent.LOADER_HIDDEN"};
};

class LoadingViewSkin final : public Skin {
public:
    // initialize builds the curtain from it, so it has to be set beforehand.
    platform::Texture backgroundTexture;

    void initialize() override {
        view->setTouchable(false);
        view->setVisible(false);
        view->setAlpha(0);

        const auto curtain = view->add<platform::Image>(backgroundTexture);
        const auto screen = wholeScreen();
        // Fills the width, and the height follows by the same factor. This comes before the
        // position, which is reckoned from the scaled height.
        curtain->setScale(screen.width / curtain->width());
        curtain->setPosition(screen.x, (design().y - curtain->height()) / 2);

        add(PROGRESS);
        fill_ = add({"preloader_pattern", {FILL, 858, 0, 72}});
        // Mirrored by its negative width. At 0 it meets the left corner and the two form a strip
        // of 80; at 1 its outer edge is at 1264 + 40 + 668 = 1972.
        end_ = add({"preloader_corner", {FILL + 40, 858, -40, 72}});
        // Matches the empty bar just built.
        current_ = 0;
    }
    void show() override {
        // A fade in changes visible only at its end, so the view has to be made visible first.
        view->setVisible(true);
        fade(1, LoadingViewEvent::LOADER_SHOWN);
    }
    void hide() override { fade(0, LoadingViewEvent::LOADER_HIDDEN); }

    void setCurrentLoadingProgress(double progress) {
        // Only the top is limited, so progress must not be below 0.
        progress = std::min(progress, 1.0);
        // exchange stores the new progress and gives back the last. From 0.25 to 0.75 the way is
        // 0.5, which takes 0.05 seconds, and the fill grows to 501. abs keeps the time positive
        // when the bar goes back, as it does to 0 at a new loading.
        const double way = std::abs(progress - std::exchange(current_, progress));
        // The last step is nearly instant, as HIDE_LOADING starts the fade out right after it.
        const double seconds = progress == 1 ? 0.01 : way / 10;
        tween(this, fill_, seconds, {.width = progress * LENGTH});
        tween(this, end_, seconds, {.x = FILL + 40 + progress * LENGTH});
    }

private:
    // The callback holds a copy of then, since the reference may be gone when the fade ends.
    void fade(double alpha, const EventType<Event>& then) {
        fade_.kill()
            .to(view, 0.3, {.alpha = alpha})
            .then([this, alpha, then] {
                // Set before the event goes out, so listeners meet the final state.
                view->setVisible(alpha > 0);
                view->dispatch(Event(then));
            })
            .play();
    }

    static constexpr double FILL = 1264, LENGTH = 668;
    // clang-format off
    static constexpr Part PROGRESS[] = {
        {"connecting_label", {1240, 720, 708, 80}},
        {"barContainer_corner", {1192, 824, 72, 140}},
        {"barContainer_pattern", {FILL, 824, LENGTH, 140}},
        {"barContainer_corner", {2004, 824, -72, 140}},
        {"preloader_corner", {FILL - 40, 858, 40, 72}},
    };
    // clang-format on

    std::shared_ptr<platform::Image> fill_, end_;
    double current_ = 0;
    platform::Timeline fade_{this};
};

class LoadingMediator final : public BaseMediator {
public:
    void postConstruct() override {
        skin->backgroundTexture = getTexture(AssetEnum::TEXTURE_CURTAINS);
        present(*skin, AssetEnum::CASH_COINS_SETTINGS_LOADING_ATLAS);
        on(*skin, LoadingViewEvent::LOADER_SHOWN, [this] { dispatch(AppEvent::LOADING_SHOWN); });
        on(*skin, LoadingViewEvent::LOADER_HIDDEN, [this] { dispatch(AppEvent::LOADING_HIDDEN); });

        on(AppEvent::SHOW_LOADING, [this] {
            skin->setCurrentLoadingProgress(0);
            skin->show();
        });
        on(AppEvent::HIDE_LOADING, [this] {
            skin->setCurrentLoadingProgress(1);
            skin->hide();
        });
        on(AppEvent::DATA_LOADING_PROGRESS, [this](const DataEvent<double>& progress) {
            dataProgress_ = progress.data;
            skin->setCurrentLoadingProgress(dataProgress_);
        });
        on(AppEvent::ASSET_LOADING_PROGRESS, [this](const DataEvent<double>& progress) {
            // Data count for a third and assets for two: data at 1 and assets at 0.5 give 1/3 +
            // 1/3, two thirds.
            skin->setCurrentLoadingProgress(dataProgress_ / 3 + progress.data * 2 / 3);
        });
    }

private:
    Inject<LoadingViewSkin> skin{this};
    // Kept from one loading to the next, so asset progress without new data progress builds on the
    // last value.
    double dataProgress_ = 0;
};

} // namespace

const Plugin loadingPlugin = {
    .init = AppEvent::INIT_LOADING,
    .ready = AppEvent::LOADING_INITIALIZED,
    .clear = AppEvent::CLEAR_LOADING,
    .cleared = AppEvent::LOADING_CLEARED,
    .assets = {AssetEnum::TEXTURE_CURTAINS, AssetEnum::CASH_COINS_SETTINGS_LOADING_ATLAS},
    .layer = &Skeleton::loadingContainer,
    .beans = beansOf<LoadingViewSkin, LoadingMediator>};

} // namespace bingo
