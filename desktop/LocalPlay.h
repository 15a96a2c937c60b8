#pragma once

#include "practice/Practice.h"
#include "practice/phone/Phone.h"
#include "src/app/AppBeans.h"

namespace desktop {

/// What stands in for the world when the game is played on one machine, on the game's own clock. Whatever
/// else stands in, for the device as for the servers, is started here too. The program
/// and the tests start it before the game, and it enters itself into the game's surroundings.
class LocalPlay final : public platform::Owner {
public:
    /// Whether the game's configuration asks for it, by naming the local servers' host.
    static bool isAskedFor(const bingo::Surroundings& surroundings);

    /// The game meets these servers, whatever its configuration names. The options say where their files
    /// lie. Scripts get the commands `servers` and `phone`.
    LocalPlay(platform::Application& application, bingo::Surroundings& surroundings,
              practice::Practice::Options options);

    practice::Practice servers;
    practice::phone::Phone phone;
};

} // namespace desktop
