#include "src/lobby/dailyzorvik/ZorvikBoardMediator.h"

#include "src/app/busy/BehindBusyIcon.h"
#include "src/app/common/assets/AssetEnum.h"
#include "src/app/common/assets/LoadBundle.h"
#include "src/app/common/controllers/NativeDialogController.h"
#include "src/app/login/CheckMaintenanceEvent.h"
#include "src/app/popup/framework/FramedPopupMediator.h"
#include "src/lobby/dailyzorvik/DailyZorvikEvents.h"
#include "src/lobby/dailyzorvik/DailyZorvikSoundCtrl.h"
#include "src/lobby/dailyzorvik/ZorvikBoardController.h"
#include "src/lobby/dailyzorvik/ZorvikBoardSkin.h"
#include "src/lobby/dailyzorvik/ZorvikBoardViewEvent.h"
#include "src/shared/event/app/NavigationEvents.h"
#include "src/shared/event/app/RequestEvents.h"
#include "src/shared/service/rest/sd/PrizeRecords.h"

namespace bingo {

namespace {

constexpr struct {
    EventType<Event> moment, sound;
} CUES[] = {
    {ZorvikBoardViewEvent::BOUNCE, ZorvikBoardEvent::CHIP_BOUNCE},
    {ZorvikBoardViewEvent::WIN_PRIZE, ZorvikBoardEvent::WIN_PRIZE},
    {ZorvikBoardViewEvent::WIN_JACKPOT, ZorvikBoardEvent::WIN_JACKPOT},
    {ZorvikBoardViewEvent::REWARD_UPDATE, ZorvikBoardEvent::REWARD_UPDATE},
    {ZorvikBoardViewEvent::REWARD_FOCUS, ZorvikBoardEvent::REWARD_FOCUS},
};

class ZorvikBoardMediator final : public FramedPopupMediator {
    using Self = ZorvikBoardMediator;

public:
    void postConstruct() override {
        isOpening_ = false;
        // In either mode the player can't leave while the free chip is waiting.
        on(ZorvikBoardEvent::OPEN_DEFAULT, [this] { onOpen(true); });
        on(ZorvikBoardEvent::OPEN_NO_CLOSE, [this] { onOpen(false); });
        on(InventoryEvent::UPDATED, &Self::onInventory);

        on(*skin, ZorvikBoardViewEvent::ARROW_CLICKED, &Self::drop);
        on(*skin, ZorvikBoardViewEvent::ARROW_READY, [this] {
            skin->showCloseAndSkip(!board->hasChip);
            labelArrows();
        });
        on(*skin, ZorvikBoardViewEvent::CLOSE_CLICKED, &Self::leave);
        on(*skin, PopupViewEvent::POPUP_SHOWN, &Self::onShown);
        for (const auto& cue : CUES) on(*skin, cue.moment, [this, &cue] { dispatch(cue.sound); });
    }

    void preDestroy() override { skeleton->lobbyContainer->setVisible(true); }

private:
    void onOpen(bool isWanted) {
        if (std::exchange(isOpening_, true)) return;
        isWanted_ = isWanted;
        dispatch(CheckMaintenanceEvent(this, &Self::findEvent, &Self::stayClosed));
    }

    /// The look and the prizes depend on the special event, which may still be on its way.
    void findEvent() {
        if (!board->isEventPending) return loadArt();
        behindBusyIcon(flow(), *dispatcher)
            .dispatch(ZorvikBoardRequestEvent::REQUEST_SPECIAL_EVENT)
            .waitFor(ZorvikBoardEvent::SPECIAL_EVENT_SETTLED)
            .orGoOnAfter(OPTIONAL_ANSWER_SECONDS)
            .call([this] { after(0, &Self::onEventSettled); })
            .start();
    }

    void onEventSettled() {
        if (!board->isEventPending || !board->rewardPrefix.empty()) return loadArt();
        excuse();
    }

    void loadArt() {
        const std::string atlas = board->isSpecial() ? AssetEnum::TEXTURE_ATLAS_DAILY_ZORVIK_SPECIAL
                                                     : AssetEnum::TEXTURE_ATLAS_DAILY_ZORVIK;
        loadBundle(behindBusyIcon(flow(), *dispatcher), atlas, {atlas, AssetEnum::TEXTURE_ZORVIK_BACKGROUND},
                   [this, atlas](bool isLoaded) { isLoaded ? show(atlas) : excuse(); });
    }

    /// Who has asked for the board is told, if an alert hasn't done so.
    void excuse() {
        if (isWanted_ && !(alerts && alerts->isOpen())) dispatch(MobileErrorEvent::STILL_LOADING);
        stayClosed();
    }

    /// Who waits for the board goes on as if it had come and gone.
    void stayClosed() {
        dispatch(LobbyNavigationEvent::DAILY_ZORVIK_SHOWN);
        onClosed();
    }

    void show(const std::string& atlas) {
        skeleton->lobbyContainer->setVisible(false);
        dispatch(HeaderEvent::HIDE_INVENTORY);
        dispatch(HeaderEvent::HIDE_SETTINGS_BUTTON);
        skin->rewardsAtlas = getTextureAtlas(AssetEnum::REWARDS_ATLAS);
        skin->backgroundTexture = getTexture(AssetEnum::TEXTURE_ZORVIK_BACKGROUND);
        skin->isSpecial = board->isSpecial();
        skin->hasChip = board->hasChip;
        skin->tierRewards = prizeTable();
        present(*skin, atlas);
        open();
    }

    void onShown() {
        off(skin->view->events(), PopupViewEvent::POPUP_SHOWN, &Self::onShown);
        dispatch(LobbyNavigationEvent::DAILY_ZORVIK_SHOWN);
    }

    TierRewards prizeTable() const {
        TierRewards prizes;
        for (int slot = 0; RewardPtr & prize : prizes)
            prize = rewards->getRewardById(board->rewardPrefix + std::to_string(board->tier) + "_"
                                           + std::to_string(++slot));
        return prizes;
    }

    void drop(const DataEvent<std::string>& position) {
        click();
        busy()
            .dispatch(ZorvikBoardRequestEvent::REQUEST_DROP_CHIP, position.data)
            .waitFor(ZorvikBoardRequestEvent::REQUEST_DROP_CHIP_SUCCESS, &Self::playDrop)
            .orElse(ZorvikBoardRequestEvent::REQUEST_DROP_CHIP_FAILED, &Self::onDropFailed)
            .start();
    }

    void playDrop(const DataEvent<Json>& reply) {
        const auto result = platform::deserialize<UserZorvikBoardSD>(reply.data).value();
        const int slot = slotOf(result.reward_id).value();
        skin->showCloseAndSkip(false);
        skin->tierRewards = prizeTable(); // the next tier's
        skin->playChip(result.position, slot, result.reified_payload);
        skin->hasChip = board->hasChip;
        if (slot == PegGrid::JACKPOT_SLOT)
            dispatch(SessionMEvent::LOG_ACTION, SessionMActions::DAILY_ZORVIK_GRAND_PRIZE);
    }

    void onDropFailed() {
        skin->showCloseAndSkip(true);
        labelArrows();
    }

    /// The day's free chip may come while the board is open. A chip that is being bought, or falls, keeps its
    /// label.
    void onInventory() {
        skin->hasChip = board->hasChip;
        if (skin->view->touchable()) labelArrows();
    }

    void labelArrows() { skin->labelArrows(board->hasChip || board->chipPaidBy == mainUser->userVO->id); }

    void leave() {
        skeleton->lobbyContainer->setVisible(true);
        dispatch(HeaderEvent::SHOW_INVENTORY);
        dispatch(HeaderEvent::SHOW_SETTINGS_BUTTON);
        clickAndClose();
        dispatch(UserGetDataEvent::INVENTORY, mainUser->userVO);
        dispatch(UserGetDataEvent::POWERUPS, mainUser->userVO);
    }

    void onClosed() override { dispatch(LobbyNavigationEvent::DAILY_ZORVIK_HIDDEN); }

    Inject<ZorvikBoardSkin> skin{this};
    Inject<ZorvikBoardModel> board{this};
    Inject<RewardModel> rewards{this};
    Inject<MainUserModel> mainUser{this};
    Inject<Skeleton> skeleton{this};
    Inject<NativeDialogController> alerts{this, Need::Optional};
    bool isOpening_ = false;
    bool isWanted_ = false; // by the player, or else it came by itself
};

constexpr auto DailyZorvikBeans =
    beansOf<ZorvikBoardController, DailyZorvikSoundCtrl, ZorvikBoardSkin, ZorvikBoardMediator>;

} // namespace

const Plugin dailyZorvikPlugin = {.init = DailyZorvikPluginEvent::INIT_DAILY_ZORVIK,
                                  .ready = DailyZorvikPluginEvent::DAILY_ZORVIK_INITIALIZED,
                                  .clear = DailyZorvikPluginEvent::CLEAR_DAILY_ZORVIK,
                                  .cleared = DailyZorvikPluginEvent::DAILY_ZORVIK_CLEARED,
                                  .assets = {AssetEnum::REWARDS_ATLAS},
                                  .beans = DailyZorvikBeans};

} // namespace bingo
