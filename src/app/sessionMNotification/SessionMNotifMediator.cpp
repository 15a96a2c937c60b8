#include "src/app/sessionMNotification/SessionMNotifMediator.h"

#include "src/app/common/assets/AssetEnum.h"
#include "src/app/common/modulekit/BaseMediator.h"
#include "src/app/common/ui/DigitsDisplay.h"
#include "src/shared/app/Extras.h"
#include "src/shared/event/app/NavigationEvents.h"
#include "src/shared/event/app/RequestEvents.h"

namespace bingo {

namespace {

enum class SessionMNotifState { LOBBY, GAMESCENE };

/// The badge, with the number of achievements that wait.
class SessionMNotifSkin final : public Skin {
public:
    platform::Point design() const override {
        return {CANVAS_WIDTH, screenModel->isPhone() ? 1366.0 : 1548.0};
    }

    void initialize() override {
        view->setVisible(false);
        view->setTouchable(false);
        group_ = view->add<platform::Container>();
        add(*group_, PICTURES);
        count_ = group_->add<DigitsDisplay>(digits(textureAtlas, "notif_"), 2, platform::HAlign::Center);
        count_->setFillDigits(true);
        count_->place(216, 16, 38);
        group_->setX(hiddenX());
        setState(SessionMNotifState::LOBBY);
    }
    /// In a room it comes in at the very bottom, below the coins that the mystery locks show.
    void setState(SessionMNotifState state) {
        group_->setY(state == SessionMNotifState::LOBBY ? 190 : design().y - 166);
    }
    void setRewards(int count) { count_->setValue(std::clamp(count, 0, 99)); }

    void show() override {
        view->setVisible(true);
        slide_.kill().to(group_, 0.3, {.x = wholeScreen().x}).play();
    }
    void hide() override {
        slide_.kill().to(group_, 0.3, {.x = hiddenX()}).then([this] { view->setVisible(false); }).play();
    }

private:
    static constexpr Part PICTURES[] = {{"badge_sessionM", {0, 20, 226, 140}},
                                        {"notif_background", {164, -16, 104, 104}}};
    double hiddenX() const { return wholeScreen().x - (group_->width() + 10); }

    std::shared_ptr<platform::Container> group_;
    std::shared_ptr<DigitsDisplay> count_;
    platform::Timeline slide_{this};
};

class SessionMNotifMediator final : public BaseMediator {
public:
    void postConstruct() override {
        present(*skin, AssetEnum::CASH_COINS_SETTINGS_LOADING_ATLAS, screenModel->canvasRect);
        hideTimer_ = after(5, &SessionMNotifMediator::hide);
        hideTimer_->stop();

        whileEnabled(AppEvent::LOBBY_READY, [this] {
            state_ = SessionMNotifState::LOBBY;
            isLocked_ = false;
        });
        whileEnabled(AppEvent::LOBBY_EXIT, [this] { state_ = SessionMNotifState::GAMESCENE; });
        whileEnabled(SessionMEvent::LOCK_NOTIFICATION, [this] { isLocked_ = true; });
        whileEnabled(SessionMEvent::UNLOCK_NOTIFICATION, [this] {
            isLocked_ = false;
            if (std::exchange(model->pendingAchievements, 0) > 0) show();
        });
        whileEnabled(SessionMEvent::SHOW_NOTIFICATION, [this] { show(); });
        on(SessionMEvent::HIDE_NOTIFICATION, &SessionMNotifMediator::hide);
    }

private:
    void whileEnabled(const EventType<Event>& type, std::function<void()> handler) {
        on(type, [this, handler] {
            if (model->isEnabled) handler();
        });
    }
    void show() {
        if (isLocked_) return void(++model->pendingAchievements);
        skin->setState(state_);
        skin->setRewards(model->unclaimedAchievementCount);
        skin->show();
        hideTimer_->start();
    }
    void hide() {
        hideTimer_->reset();
        skin->hide();
    }

    Inject<SessionMNotifSkin> skin{this};
    Inject<SessionMModel> model{this};

    std::shared_ptr<platform::Timer> hideTimer_;
    SessionMNotifState state_ = SessionMNotifState::LOBBY;
    bool isLocked_ = false;
};

} // namespace

const Plugin sessionMNotifPlugin = {.init = SessionMNotifPluginEvent::INIT_SESSION_M_NOTIF,
                                    .ready = SessionMNotifPluginEvent::SESSION_M_NOTIF_INITIALIZED,
                                    .clear = SessionMNotifPluginEvent::CLEAR_SESSION_M_NOTIF,
                                    .cleared = SessionMNotifPluginEvent::SESSION_M_NOTIF_CLEARED,
                                    .assets = {AssetEnum::CASH_COINS_SETTINGS_LOADING_ATLAS},
                                    .layer = &Skeleton::loadingContainer,
                                    .beans = beansOf<SessionMNotifSkin, SessionMNotifMediator>};

} // namespace bingo
