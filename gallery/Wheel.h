#pragma once

#include "gallery/Game.h"

#include <deque>
#include <set>

namespace gallery {

/// The classic room's prize wheel, with servers that answer at once. It lives as long as the stage.
class Wheel final : public platform::Tie {
public:
    /// The values are those of the turns to come, two for each; the last two stay.
    static Wheel& on(platform::Stage& stage, std::deque<int> values);
    Wheel(platform::Stage& stage, std::deque<int> values);

    /// Builds the wheel and shows it.
    void enter();

    Game& game;
    std::deque<int> values;
    /// The next request of each of these types fails.
    std::set<std::string_view> failing;
    /// The forms of the claims that were granted.
    std::vector<std::map<std::string, std::string>> claims;

    void end() override {}
    bool ended() const override { return false; }

private:
    template <class Request, class F> void answer(F reply);
};

} // namespace gallery
