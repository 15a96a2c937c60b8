#include "src/app/quitgamewarning/QuitGameWarningMediator.h"

#include "src/app/common/assets/AssetEnum.h"
#include "src/app/common/ui/SpriteUtils.h"
#include "src/app/popup/framework/FramedPopupMediator.h"
#include "src/shared/event/app/NavigationEvents.h"
#include "src/shared/event/app/RoundEvents.h"

namespace bingo {

namespace {

struct QuitGameWarningViewEvent {
    static constexpr EventType<Event> CONFIRM{"QuitGameWarningViewEvent.CONFIRM"},
        CANCEL{"QuitGameWarningViewEvent.CANCEL"};
};

/// None for a place that nobody can go to.
const EventType<Event>* confirmationOf(std::string_view exitLocation) {
    if (exitLocation == QuitGameWarningEnum::EXIT_TO_LOBBY)
        return &QuitGameWarningEvent::CONFIRM_QUIT_GAME_TO_LOBBY;
    if (exitLocation == QuitGameWarningEnum::EXIT_TO_LOGIN)
        return &QuitGameWarningEvent::CONFIRM_QUIT_GAME_TO_LOGIN;
    return nullptr;
}

class QuitGameWarningSkin final : public FramedPopup {
public:
    platform::Point design() const override { return {1800, 1040}; }

    void initialize() override {
        view->add<PopupBackground>(design().x, design().y, textureAtlas["redBorder"],
                                   textureAtlas["redBorderCorner"], textureAtlas["quitBackground"]);
        add(PICTURES);
        buttons_ = {addButton({"quit_btn", {220, 800, 560, 176}}, QuitGameWarningViewEvent::CONFIRM),
                    addButton({"keepPlaying_button", {860, 800, 720, 176}}, QuitGameWarningViewEvent::CANCEL),
                    addCloseButton(QuitGameWarningViewEvent::CANCEL)};
        // One opening, one answer.
        on(view->events(), platform::Button::TRIGGERED, [this] { enableButtons(false); });
    }

    void show() override {
        enableButtons(true);
        FramedPopup::show();
    }

private:
    void enableButtons(bool enabled) {
        for (const auto& button : buttons_) button->setEnabled(enabled);
    }

    static constexpr Part PICTURES[] = {
        {"bingo_ilustration", {900, 490, 900, 440}, Pivot::CENTRE},
        {"quitTitle", {900, 120, 1200, 120}, Pivot::CENTRE},
        {"label_game_progress", {900, 234, 1200, 68}, Pivot::CENTRE},
        {"label_forfeit", {900, 736, 1400, 68}, Pivot::CENTRE},
    };

    std::array<std::shared_ptr<platform::Button>, 3> buttons_;
};

class QuitGameWarningMediator final : public FramedPopupMediator {
public:
    void postConstruct() override {
        present(*skin, AssetEnum::CASH_COINS_SETTINGS_LOADING_ATLAS);
        on(QuitGameWarningEvent::OPEN, [this](const DataEvent<std::string>& asked) {
            exitLocation_ = asked.data;
            open();
        });
        on(*skin, QuitGameWarningViewEvent::CONFIRM, [this] {
            click();
            if (const auto* confirmation = confirmationOf(exitLocation_)) dispatch(*confirmation);
            close();
        });
        on(*skin, QuitGameWarningViewEvent::CANCEL, [this] {
            click();
            cancel();
        });
        on(ExitGameEvent::TYPE,
           &QuitGameWarningMediator::cancel); // the round is over, and so is the question
    }

private:
    void cancel() {
        close();
        dispatch(QuitGameWarningEvent::CANCEL);
    }
    void onClosed() override { dispatch(AppEvent::CLOSE_QUIT_GAME_WARNING); }

    Inject<QuitGameWarningSkin> skin{this};
    std::string exitLocation_;
};

} // namespace

const Plugin quitGameWarningPlugin = {.init = QuitGameWarningPluginEvent::INIT_QUIT_GAME_WARNING,
                                      .ready = QuitGameWarningPluginEvent::QUIT_GAME_WARNING_INITIALIZED,
                                      .clear = QuitGameWarningPluginEvent::CLEAR_QUIT_GAME_WARNING,
                                      .cleared = QuitGameWarningPluginEvent::QUIT_GAME_WARNING_CLEARED,
                                      .assets = {AssetEnum::CASH_COINS_SETTINGS_LOADING_ATLAS},
                                      .beans = beansOf<QuitGameWarningSkin, QuitGameWarningMediator>};

void askBeforeQuitting(platform::Flow& flow, std::string_view exitLocation, std::function<void()> quit,
                       std::function<void()> stay) {
    flow.dispatch(AppEvent::OPEN_QUIT_GAME_WARNING, std::string(exitLocation))
        .call([] {}) // the wait listens from here on, and so doesn't hear its own question
        .waitFor(*confirmationOf(exitLocation))
        .orElse(QuitGameWarningEvent::CANCEL, std::move(stay))
        .orElse(InitErrorFor(quitGameWarningPlugin.init), [] {})
        .orElse(AppEvent::OPEN_QUIT_GAME_WARNING, [] {})
        .orElse(AppNavigationEvent::SCENE_LEFT, [] {})
        .call(std::move(quit))
        .start();
}

} // namespace bingo
