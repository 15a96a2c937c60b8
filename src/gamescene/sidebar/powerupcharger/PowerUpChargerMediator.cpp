#include "src/app/common/events/SoundEvent.h"
#include "src/gamescene/events/GameSceneEvents.h"
#include "src/gamescene/sidebar/SideBarBeans.h"
#include "src/gamescene/sidebar/powerupcharger/PowerUpChargerSkin.h"
#include "src/shared/engine/CircleModel.h"
#include "src/shared/engine/GamePowerupModel.h"
#include "src/shared/engine/RoomInfoModel.h"
#include "src/shared/event/app/RequestEvents.h"
#include "src/shared/event/app/RoundEvents.h"
#include "src/shared/event/multiplayer/OutputEvents.h"

namespace bingo {

namespace {

constexpr unsigned BALLS_UNTIL_HINT = 4;

class PowerUpChargerMediator final : public SceneMediator {
public:
    void postConstruct() override {
        using Self = PowerUpChargerMediator;
        present(*skin);
        bind(model->currentPowerup, &Self::showOffer);
        watch(model->isFree, &Self::showOffer);
        bind(model->powerupBarPercent, &Self::showCharge);
        watch(balls->circles, &Self::countBall);
        on(*skin, PowerUpChargerViewEvent::USE_POWER_UP, &Self::use);

        on(GameSceneEvent::SHOW_POWERUP_CHARGER, &Self::show);
        on(GameSceneEvent::HIDE_POWERUP_CHARGER, &Self::hide);
        if (!screenModel->isPhone()) return show();
        // The payout table takes its place until the player has cards.
        hide();
        on(ShowBuycardEvent::TYPE, &Self::hide);
        on(EnterGameEvent::TYPE, &Self::show);
    }

    void preDestroy() override {
        unwatch(model->powerupBarPercent, &PowerUpChargerMediator::showCharge);
        model->updatePowerupMeter(0);
    }

private:
    void show() { roomInfo->roomVO->powerupChargeDaubs != 0 ? skin->show() : skin->hide(); }
    void hide() { skin->hide(); }

    void showOffer() { skin->setCurrentPowerup(model->currentPowerup, model->isFree); }

    void showCharge(int percent) {
        if (percent == 0) skin->hideClickHere();
        skin->setPercentage(percent);
    }

    void countBall() {
        if (skin->clickHerePlaying() || model->powerupBarPercent != 100) return;
        if (++ballsWhileFull_ < BALLS_UNTIL_HINT) return;
        ballsWhileFull_ = 0;
        skin->showClickHere();
    }

    void use() {
        dispatch(SoundEvent::BUTTON_CLICK_SOUND);
        if (!model->usePowerup()) {
            skin->showCantAfford();
            return logger().warn("[POWERUP] Not enough coins, call Facebook coin buy panel");
        }
        dispatch(SessionMEvent::LOG_ACTION, SessionMActions::POWER_UP);
        dispatch(PowerupEvent(std::string(idOf(*model->currentPowerup->id))));
    }

    Inject<PowerUpChargerSkin> skin{this};
    Inject<GamePowerupModel> model{this};
    Inject<RoomInfoModel> roomInfo{this};
    Inject<CircleModel> balls{this};

    unsigned ballsWhileFull_ = 0;
};

} // namespace

PanelBeans powerUpChargerBeans() { return {make<PowerUpChargerSkin>(), make<PowerUpChargerMediator>()}; }

} // namespace bingo
