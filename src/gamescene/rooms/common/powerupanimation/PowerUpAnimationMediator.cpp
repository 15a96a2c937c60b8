#include "src/gamescene/rooms/common/powerupanimation/PowerUpAnimationMediator.h"

#include "src/gamescene/events/GameSceneEvents.h"
#include "src/gamescene/rooms/common/powerupanimation/BasePowerUpAnimationSkin.h"
#include "src/shared/engine/GamePowerupModel.h"
#include "src/shared/event/app/RoundEvents.h"

namespace bingo {

namespace {

class PowerUpAnimationTabletMediator : public SceneMediator {
public:
    void postConstruct() override {
        present(*skin);
        bind(powerup->powerupBarPercent, [this](int percent) { skin->setPercent(percent); });
        showAndHideOn(*skin, GameSceneEvent::SHOW_POWERUP_ANIMATION, GameSceneEvent::HIDE_POWERUP_ANIMATION);
    }

protected:
    Inject<BasePowerUpAnimationSkin> skin{this};
    Inject<GamePowerupModel> powerup{this};
};

/// A phone needs the corner for the payouts until the player has cards.
class PowerUpAnimationPhoneMediator final : public PowerUpAnimationTabletMediator {
public:
    void postConstruct() override {
        PowerUpAnimationTabletMediator::postConstruct();
        skin->hide();
        showAndHideOn(*skin, EnterGameEvent::TYPE, ShowBuycardEvent::TYPE);
    }
};

} // namespace

PanelBeans powerUpAnimationBeans(bool isPhone) {
    if (isPhone) return {nullptr, make<PowerUpAnimationPhoneMediator>()};
    return {nullptr, make<PowerUpAnimationTabletMediator>()};
}

} // namespace bingo
