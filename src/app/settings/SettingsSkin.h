#pragma once

#include "src/app/popup/framework/FramedPopup.h"

namespace bingo {

struct SettingsViewEvent {
    static constexpr EventType<Event> RESUME_BTN_CLICKED{"RESUME_BTN_CLICKED"},
        BACK_TO_LOBBY_CLICKED{"BACK_TO_LOBBY_CLICKED"}, MUSIC_BTN_CLICKED{"MUSIC_BTN_CLICKED"},
        SFX_BTN_CLICKED{"SFX_BTN_CLICKED"}, VOICE_BTN_CLICKED{"VOICE_BTN_CLICKED"},
        NOTIF_BTN_CLICKED{"NOTIF_BTN_CLICKED"}, GUIDE_BTN_CLICKED{"GUIDE_BTN_CLICKED"},
        FB_BTN_CLICKED{"FB_BTN_CLICKED"}, TERMS_CLICKED{"TERMS_CLICKED"}, PRIVACY_CLICKED{"PRIVACY_CLICKED"},
        SUPPORT_BTN_CLICKED{"HELP_BTN_CLICKED"}, CREDITS_BTN_CLICKED{"CREDITS_BTN_CLICKED"};
};

/// The look of a switch. A tap doesn't change it: the mediator does.
class SettingsButton {
public:
    SettingsButton() = default;
    SettingsButton(platform::DisplayObject& offBackground, platform::DisplayObject& offMark)
        : offBackground_(&offBackground), offMark_(&offMark) {}

    bool enabled() const { return !offMark_->visible(); }
    void setEnabled(bool enabled) {
        offBackground_->setVisible(!enabled);
        offMark_->setVisible(!enabled);
    }
    void flip() { setEnabled(!enabled()); }

private:
    platform::DisplayObject *offBackground_ = nullptr, *offMark_ = nullptr;
};

class SettingsSkin final : public FramedPopup {
public:
    enum Location { LOCATION_LOBBY, LOCATION_GAMESCENE };

    platform::Point design() const override { return {1800, 1040}; }
    platform::Rect placeOnCanvas() const override;
    void initialize() override;

    /// Only a room has a way back to the lobby.
    void setLocation(Location location);
    void setPlayerId(const std::string& id);
    void setAppVersion(const std::string& version);
    void setIsGuestAccount(bool isGuest);

    SettingsButton musicButton, sfxButton, voiceButton, notifButton;

private:
    std::shared_ptr<platform::Button> addInRow(int column, std::string_view picture, std::string_view label,
                                               const EventType<Event>& pressed);
    SettingsButton addSwitch(int column, std::string_view icon, std::string_view label,
                             const EventType<Event>& pressed);

    std::shared_ptr<platform::Container> pill_;
    std::shared_ptr<platform::TextField> playerId_, appVersion_;
};

} // namespace bingo
