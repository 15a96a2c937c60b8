#pragma once

#include "platform/core/Beans.h"
#include "platform/display/Stage.h"
#include "src/app/common/modulekit/PluginBoot.h"
#include "src/shared/event/app/AppEvents.h"

namespace gallery {

/// What the game's screens stand on, without servers: a bus, layers, assets. It lives as long as the stage.
/// A file that it can't load makes the scene fail.
///
///     void settings(Stage& stage) {
///         Game& game = Game::on(stage);
///         game.open(settingsPlugin);
///         game.say(AppEvent::OPEN_SETTINGS);
///     }
class Game final : public platform::Tie {
public:
    static Game& on(platform::Stage& stage);
    /// The same in a room: it is selected, its "cardAtlas" is loaded, its background is shown, and the
    /// scene's layer stands at the canvas's corner.
    static Game& inRoom(platform::Stage& stage, const std::string& room);
    explicit Game(platform::Stage& stage);

    /// Adds a plug-in, has it load, and waits until it is ready.
    void open(const bingo::Plugin& plugin);
    /// A model, which is made if it isn't there yet.
    template <class Model> Model& need() {
        if (!beans.find<Model>()) beans.add(platform::make<Model>());
        return *beans.find<Model>();
    }
    /// The rows of one of the local servers' catalogues: "rooms".
    static platform::Json::List catalogue(const std::string& name);
    /// Gives the room model all of their rooms.
    void addRooms();
    /// Loads assets, and waits for them.
    void load(const std::vector<std::string>& assets);
    template <class E, class... Args> void say(const platform::EventType<E>& type, Args&&... args) {
        beans.events().dispatch(E(type, std::forward<Args>(args)...));
    }

    platform::Beans beans;

    void end() override {}
    bool ended() const override { return false; }

private:
    platform::Observable<bool> active_{true};
};

} // namespace gallery
