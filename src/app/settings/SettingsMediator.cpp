#include "src/app/settings/SettingsMediator.h"

#include "platform/device/Device.h"
#include "src/app/common/assets/AssetEnum.h"
#include "src/app/common/events/SoundEvent.h"
#include "src/app/common/models/NavigationModel.h"
#include "src/app/login/SavedDataEnum.h"
#include "src/app/popup/framework/FramedPopupMediator.h"
#include "src/app/popup/framework/PopupMediator.h"
#include "src/app/quitgamewarning/QuitGameWarningMediator.h"
#include "src/app/settings/SettingsSkin.h"
#include "src/shared/app/MobileAppConfigModel.h"
#include "src/shared/event/app/NavigationEvents.h"
#include "src/shared/event/app/RequestEvents.h"
#include "src/shared/event/app/RoundEvents.h"
#include "src/shared/event/multiplayer/InputEvents.h"
#include "src/shared/event/multiplayer/OutputEvents.h"
#include "src/shared/util/Patience.h"
#include "src/soundsystem/SoundStage.h"

namespace bingo {

namespace {

class SettingsMediator final : public FramedPopupMediator {
public:
    void postConstruct() override {
        using View = SettingsViewEvent;
        present(*skin, AssetEnum::CASH_COINS_SETTINGS_LOADING_ATLAS);
        on(AppEvent::OPEN_SETTINGS, &SettingsMediator::onOpen);

        // This click comes after the switch, so that it is heard when effects come on.
        on(*skin, View::SFX_BTN_CLICKED, [this] {
            toggle(skin->sfxButton, SoundEvent::SFX_TOGGLE_MUTE);
            click();
        });
        onTap(View::VOICE_BTN_CLICKED, [this] { toggle(skin->voiceButton, SoundEvent::VOICE_TOGGLE_MUTE); });
        onTap(View::MUSIC_BTN_CLICKED, [this] { toggle(skin->musicButton, SoundEvent::MUSIC_TOGGLE_MUTE); });
        onTap(View::NOTIF_BTN_CLICKED, [this] { skin->notifButton.flip(); });

        onTap(View::GUIDE_BTN_CLICKED, [this] { dispatch(AppEvent::OPEN_GAME_GUIDE); });
        onTap(View::TERMS_CLICKED, [this] { device->openLink(config->termsURL); });
        onTap(View::PRIVACY_CLICKED, [this] { device->openLink(config->privacyURL); });
        onTap(View::SUPPORT_BTN_CLICKED, [this] { device->openLink(config->supportURL); });
        onTap(View::CREDITS_BTN_CLICKED, [this] { device->openLink(config->creditsURL); });

        onTap(View::FB_BTN_CLICKED, [this] { logOut(); });
        onTap(View::BACK_TO_LOBBY_CLICKED, [this] { backToLobby(); });
        onTap(View::RESUME_BTN_CLICKED, [this] {
            registerButtonsStates();
            close();
        });
    }

private:
    void onTap(const EventType<Event>& pressed, std::function<void()> action) {
        on(*skin, pressed, [this, action] {
            click();
            action();
        });
    }

    void onOpen() {
        if (std::exchange(isOpen_, true)) return open(); // it was covered, and keeps what the player has set
        const auto isOn = [this](const char* channel) { return !sounds->getChannel(channel)->isMuted(); };
        skin->sfxButton.setEnabled(isOn(SoundChannelEnum::SFX_CHANNEL_ID));
        skin->voiceButton.setEnabled(isOn(SoundChannelEnum::VOICE_CHANNEL_ID));
        skin->musicButton.setEnabled(isOn(SoundChannelEnum::MUSIC_CHANNEL_ID));
        notifSettingEnableOnShow_ = !store->read(SavedDataEnum::BLOCK_LOCAL_NOTIFICATION).exists();
        skin->notifButton.setEnabled(notifSettingEnableOnShow_);
        skin->setLocation(navigation->currentState == GAMESCENE_STATE ? SettingsSkin::LOCATION_GAMESCENE
                                                                      : SettingsSkin::LOCATION_LOBBY);
        skin->setPlayerId(mainUser->userID());
        skin->setAppVersion(config->appVersion);
        skin->setIsGuestAccount(mainUser->isGuestAccount);
        open();
        flow()
            .waitFor(AppEvent::CLOSE_SETTINGS)
            .orElse(AppNavigationEvent::SCENE_LEFT, &SettingsMediator::vanish)
            // Nothing covers the round's results, which hide the button a little after its end.
            .orElse(ExitGameEvent::TYPE, &SettingsMediator::vanish)
            .orElse(HeaderEvent::HIDE_SETTINGS_BUTTON, &SettingsMediator::vanish)
            .start();
    }

    void toggle(SettingsButton& button, const EventType<Event>& mute) {
        button.flip();
        dispatch(mute);
    }

    /// Every way out of the popup does this, once.
    void registerButtonsStates() {
        isOpen_ = false;
        if (const bool isOn = skin->notifButton.enabled(); isOn != notifSettingEnableOnShow_)
            dispatch(isOn ? LocalNotificationEvent::ALLOW_LOCAL_NOTIFICATION
                          : LocalNotificationEvent::BLOCK_LOCAL_NOTIFICATION);
        dispatch(AppEvent::CLOSE_SETTINGS);
    }

    /// At once, and without coming back when what covers it has gone.
    void vanish() {
        dispatch(PopupEvent::REMOVE_POPUP_IN_STACK, *skin);
        registerButtonsStates();
    }

    void backToLobby() {
        if (navigation->isPlayingGame)
            return askBeforeQuitting(flow(), QuitGameWarningEnum::EXIT_TO_LOBBY, [this] {
                vanish();
                leaveRoom();
            });
        registerButtonsStates();
        leaveRoom();
        dispatch(PopupStackEvent::CLEAR_ALL_STACKS);
    }

    /// The game server confirms it. Its silence holds nobody back, nor does a broken link.
    void leaveRoom() {
        const auto leave = [this] { dispatch(AppNavigationEvent::GAMESCENE_TO_LOBBY); };
        if (!dispatcher->isIn(GAME_TAG)) return leave(); // the server hasn't let the player in yet
        flow()
            .dispatch(BackToLobbyEvent())
            .waitFor(BackToLobbyConfirmEvent::TYPE)
            .orElse(AppNavigationEvent::SCENE_LEFT, [] {})
            .orElse(DisconnectionEvent::TYPE, leave)
            .orElseAfter(OPTIONAL_ANSWER_SECONDS, leave)
            .start();
    }

    /// For a guest, this leads to the social network's log-in.
    void logOut() {
        const auto leave = [this] {
            registerButtonsStates();
            dispatch(PopupStackEvent::CLEAR_ALL_STACKS);
            dispatch(AppEvent::LOG_OUT_FB);
        };
        if (navigation->isPlayingGame)
            return askBeforeQuitting(flow(), QuitGameWarningEnum::EXIT_TO_LOGIN, leave);
        leave();
    }

    Inject<SettingsSkin> skin{this};
    Inject<NavigationModel> navigation{this};
    Inject<MainUserModel> mainUser{this};
    Inject<SoundStage> sounds{this};
    Inject<platform::Store> store{this};
    Inject<MobileAppConfigModel> config{this};
    Inject<platform::Device> device{this};

    bool isOpen_ = false, notifSettingEnableOnShow_ = true;
};

} // namespace

const Plugin settingsPlugin = {
    .init = AppEvent::INIT_SETTINGS,
    .ready = AppEvent::SETTINGS_INITIALIZED,
    .clear = AppEvent::CLEAR_SETTINGS,
    .cleared = AppEvent::SETTINGS_CLEARED,
    .assets = {AssetEnum::CASH_COINS_SETTINGS_LOADING_ATLAS, AssetEnum::FONT_GOTHAM},
    .beans = beansOf<SettingsSkin, SettingsMediator>};

} // namespace bingo
