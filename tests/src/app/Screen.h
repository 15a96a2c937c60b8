#pragma once

#include "gallery/Game.h"
#include "platform/app/Application.h"

#include <gmock/gmock.h>

namespace bingo {

/// Screens of the gallery's game, looked at and touched from a test. Objects are named as in a script.
struct Screen : testing::Test {
    enum Device { PHONE, TABLET };
    platform::Stage& open(Device device);

    bool sees(std::string_view name) const;
    /// All of that name in drawing order, "x" for one that is seen and "." for one that isn't: "xx..".
    std::string marks(std::string_view name) const;
    /// Whether a finger would get to its middle.
    bool reaches(std::string_view name) const;
    /// After half a second, in which things fade and pop in.
    bool soonSees(std::string_view name) const;
    /// The first of that name, seen or not.
    template <class T = platform::DisplayObject> T& the(std::string_view name) const {
        return dynamic_cast<T&>(object(name));
    }
    /// All texts in an object, in drawing order.
    std::vector<std::string> texts(std::string_view name) const;
    template <class M> M& model() const { return *game->beans.find<M>(); }

    /// Once, or several times in quick succession; then half a second passes.
    void tap(std::string_view name, int times = 1);
    void drag(platform::Point from, platform::Point way);

    /// Notes events of these types; since() gives those that have come since it was last asked.
    void hear(const auto&... types) {
        (game->beans.events().listen(types, [this, type = types] { heard_.emplace_back(type.text()); }), ...);
    }
    std::vector<std::string> since() { return std::exchange(heard_, {}); }

    gallery::Game* game = nullptr;

private:
    platform::DisplayObject& object(std::string_view name) const;

    std::vector<std::string> heard_;
    std::unique_ptr<platform::Application> application_;
};

} // namespace bingo
