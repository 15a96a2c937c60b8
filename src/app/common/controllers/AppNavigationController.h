#pragma once

#include "platform/core/Flow.h"
#include "src/app/common/controllers/NativeDialogController.h"
#include "src/app/common/models/NavigationModel.h"
#include "src/shared/app/Players.h"
#include "src/shared/event/multiplayer/InputEvents.h"

namespace bingo {

/// Takes the player from scene to scene. One change runs at a time: a new one, or a restart, ends the one
/// before. If it can't be finished, the player is told, and the answer tries that step again, or leads
/// back to the lobby.
class AppNavigationController final : public BaseController {
public:
    void postConstruct() override;

private:
    void startupToLobby();
    void loadLobby();
    void prepareLobby(std::size_t from);
    void welcome();
    void activateLobby();
    void lobbyToGameScene();
    void gameSceneToLobby();
    void gameSceneToSpindlex();
    void spindlexToGameScene(const ExitSpindlexEvent& event);
    void restart();
    void backToLogin();

    template <class E> void addPanel(const EventType<E>& open, const EventType<Event>& init,
                                     const EventType<Event>& ready, const EventType<E>& show,
                                     const EventType<Event>& close, const EventType<Event>& clear);
    void onBackToLobby();

    /// Begins a scene change.
    platform::Flow& move();
    /// Goes on with the same one.
    platform::Flow& moveOn();
    /// Raises a request and waits for its answer. What to do if it won't come is done when the player has
    /// read why.
    platform::Flow& ask(platform::Flow& flow, const EventType<Event>& request, const EventType<Event>& answer,
                        std::function<void()> otherwise = {});
    platform::Flow& cover(platform::Flow& flow);
    /// Begins the way out of a room. Its link is closed first, or it could break behind the curtain.
    platform::Flow& coverRoom();
    /// Clears a scene. With it go the busy icon and the panels, also those that are still opening.
    platform::Flow& leave(platform::Flow& flow, const EventType<Event>& clear,
                          const EventType<Event>& cleared);
    platform::Flow& uncover(platform::Flow& flow);
    void arrive(NavigationState scene, const char* line);
    void onAlertClosed();

    Inject<MainUserModel> mainUser{this};
    Inject<NavigationModel> navigation{this};
    Inject<NativeDialogController> alerts{this};

    std::weak_ptr<platform::Owner> move_;
    double began_ = 0;
    std::function<void()> wayBack_;
    /// A room that is chosen on the way from the log-in waits until that is through.
    bool isArriving_ = false, isRoomChosen_ = false;
    /// A room has been asked for, and not been cleared since.
    bool hasRoom_ = false;
};

} // namespace bingo
