#include "src/app/settings/SettingsSkin.h"

namespace bingo {

using namespace platform;

namespace {

constexpr double MIDDLE = 900, BUTTON = 220;
constexpr Rect PLAYER_ID{100, 64, 1600, 68};
constexpr double RESUME_IN_LOBBY = 580, RESUME_IN_ROOM = 930;

constexpr struct {
    Part label;
    EventType<Event> pressed;
} LINKS[] = {
    {{"terms_label", {130, 900, 420, 96}}, SettingsViewEvent::TERMS_CLICKED},
    {{"privacy_label", {620, 900, 380, 96}}, SettingsViewEvent::PRIVACY_CLICKED},
    {{"support_label", {1070, 900, 270, 96}}, SettingsViewEvent::SUPPORT_BTN_CLICKED},
    {{"credits_label", {1410, 900, 260, 96}}, SettingsViewEvent::CREDITS_BTN_CLICKED},
};

} // namespace

Rect SettingsSkin::placeOnCanvas() const {
    return aLittleLow(screenModel->isPhone() ? design() : Point{1440, 832});
}

void SettingsSkin::initialize() {
    using View = SettingsViewEvent;
    view->setName("settings");
    addBackground(textureAtlas["settingsBackground"]);
    addFrame("yellow_border_corner", "yellow_border");
    pill_ = view->add<Container>();
    playerId_ = write(PLAYER_ID, 42);
    appVersion_ = write({100, 138, 1600, 50}, 38);

    addInRow(0, "btn_fb", "label_login", View::FB_BTN_CLICKED);
    musicButton = addSwitch(1, "icon_music", "label_music", View::MUSIC_BTN_CLICKED);
    sfxButton = addSwitch(2, "icon_sound", "label_sound", View::SFX_BTN_CLICKED);
    voiceButton = addSwitch(3, "icon_voice", "label_voice", View::VOICE_BTN_CLICKED);
    notifButton = addSwitch(4, "icon_notifications", "label_notification", View::NOTIF_BTN_CLICKED);
    addSwitch(5, "icon_guide", "label_guide", View::GUIDE_BTN_CLICKED).setEnabled(true);

    addButton({"lobbyBtn", {230, 640, 640, 190}}, View::BACK_TO_LOBBY_CLICKED);
    addButton({"resumeBtn", {RESUME_IN_ROOM, 640, 640, 190}}, View::RESUME_BTN_CLICKED);
    for (const auto& [label, pressed] : LINKS) addButton(label, pressed);
    addCloseButton(View::RESUME_BTN_CLICKED);
}

std::shared_ptr<Button> SettingsSkin::addInRow(int column, std::string_view picture, std::string_view label,
                                               const EventType<Event>& pressed) {
    const double x = 110 + 272 * column, y = 256;
    add({label, {x + BUTTON / 2, y + BUTTON * 1.15, 268, 52}, Pivot::CENTRE});
    return addButton({picture, {x, y, BUTTON, BUTTON}}, pressed);
}

SettingsButton SettingsSkin::addSwitch(int column, std::string_view icon, std::string_view label,
                                       const EventType<Event>& pressed) {
    const auto button = addInRow(column, "btn", label, pressed);
    button->setName(std::string(icon));
    const auto offBackground = add(*button, {"btn_deactivated", {0, 0, BUTTON, BUTTON}});
    add(*button, {icon, {BUTTON / 2, BUTTON * 0.46, 136, 136}, Pivot::CENTRE});
    const auto offMark = add(*button, {"deactivate", {BUTTON / 2, BUTTON * 0.46, 160, 160}, Pivot::CENTRE});
    return {*offBackground, *offMark};
}

void SettingsSkin::setLocation(Location location) {
    part("lobbyBtn").setVisible(location == LOCATION_GAMESCENE);
    part("resumeBtn").setX(location == LOCATION_GAMESCENE ? RESUME_IN_ROOM : RESUME_IN_LOBBY);
}

void SettingsSkin::setPlayerId(const std::string& id) {
    playerId_->setText("SUPPORT ID : " + id);
    const double width = playerId_->textWidth(), left = MIDDLE - width / 2;
    const double top = PLAYER_ID.y, height = PLAYER_ID.height, cap = height / 2;
    pill_->removeAll();
    add(*pill_, {"uidContainer_side", {left - cap, top, cap, height}});
    add(*pill_, {"uidContainer_interior", {left, top, width, height}});
    add(*pill_, {"uidContainer_side", {left + width + cap, top, -cap, height}});
}

void SettingsSkin::setAppVersion(const std::string& version) { appVersion_->setText("Version: " + version); }

void SettingsSkin::setIsGuestAccount(bool isGuest) {
    part<Image>("label_login").setTexture(textureAtlas[isGuest ? "label_login" : "label_logout"]);
}

} // namespace bingo
