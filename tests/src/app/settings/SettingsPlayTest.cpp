#include "src/app/header/HeaderSkin.h"
#include "tests/src/app/Play.h"

using namespace bingo;

namespace {

using SettingsPlay = Play;

TEST_F(SettingsPlay, ARunningRoundIsLeftThroughTheWarningAndTheSwitchesLast) {
    std::vector<std::string> script{TO_LOBBY};
    const auto warn = [&](const char* change, std::vector<std::string> next) {
        for (const char* step :
             {"room classic_bingo", "until btn_1", "wait 2", "tap btn_1", "until play_state 200", "wait 2",
              "until settings", "tap settings", "wait 1", change, "tap lobbyBtn", "until quit_btn", "wait 1"})
            script.emplace_back(step);
        script.insert(script.end(), next.begin(), next.end());
    };
    // A lost link takes the question along, and a server that doesn't answer holds nobody.
    warn("tap icon_music",
         {R"(servers {"cut_links": true})", "until alert", "tap alert/0", "until AppEvent.ACTIVE_LOBBY"});
    // Who has asked to leave is told of no lost link: nothing covers the lobby.
    warn("tap icon_notifications", {R"(servers {"unheard": "BACK_TO_LOBBY"})", "tap quit_btn", "wait 1",
                                    R"(servers {"cut_links": true})", "until AppEvent.ACTIVE_LOBBY 4",
                                    "wait 1", "tap gear", "wait 1", "tap resumeBtn"});
    warn("wait 1", {"tap quit_btn", "until lobby_state"});
    play(script);
    play({TO_LOBBY, "tap gear", "wait 1", "tap icon_music/deactivate", "tap icon_notifications/deactivate",
          "tap credits_label", "until log would open http://127.0.0.1:*/pages/kuvo_credits"});
}

TEST_F(SettingsPlay, AGuestConnectsChatsLogsOutAndComesBack) {
    // A second finger still reaches it for a moment; a script's only finger doesn't.
    commands["touch-leaving-header"] = [](platform::Beans& beans, const std::string&) {
        beans.find<HeaderSkin>()->view->dispatch(Event(HeaderViewEvent::CLICK_TICKET_BUTTON));
    };
    play({TO_LOBBY,
          "person 900000000000001",
          "tap gear",
          "wait 1",
          "tap btn_fb",
          "until init_state",
          TO_LOBBY,
          "room classic_bingo",
          "until btn_1",
          "wait 2",
          "tap chatLines",
          "type Hello all!\\n",
          "until log Received chat message by Nora*Hello all!",
          R"(servers {"fault": {"route": "/maintenance", "delay": 4}})",
          "tap CashBar/slot_right",
          "tap settings",
          "wait 1",
          "tap btn_fb",
          "until AppEvent.LOG_IN_OUT",
          "touch-leaving-header",
          "until guest_btn",
          "person 900000000000002",
          "wait 4", // no store comes any more
          "tap btn_connect",
          "until lobby_state",
          "dismiss closeBtn",
          "tap gear",
          "until resumeBtn"});
}

} // namespace
