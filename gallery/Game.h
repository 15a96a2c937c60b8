#pragma once

#include "platform/core/Beans.h"
#include "platform/display/Stage.h"
#include "src/app/common/modulekit/PluginBoot.h"
#include "src/shared/event/app/AppEvents.h"

namespace gallery {

/// What the game's screens stand on, without servers: a bus, layers, assets. It lives as long as the stage.
///
///     void settings(Stage& stage) {
///         Game& game = Game::on(stage);
///         game.open(settingsPlugin);
///         game.say(AppEvent::OPEN_SETTINGS);
///     }
class Game final : public platform::Tie {
public:
    static Game& on(platform::Stage& stage);
    explicit Game(platform::Stage& stage);

    /// Adds a plug-in, has it load, and waits until it is ready.
    void open(const bingo::Plugin& plugin);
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
