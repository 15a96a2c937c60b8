#pragma once

#include "src/app/common/modulekit/PluginBoot.h"

namespace bingo {

/// Asks whether the player really wants to give up the cards of a running round.
extern const Plugin quitGameWarningPlugin;

struct QuitGameWarningEnum {
    static constexpr std::string_view EXIT_TO_LOBBY = "QuitGameWarningEnum.EXIT_TO_LOBBY",
                                      EXIT_TO_LOGIN = "QuitGameWarningEnum.EXIT_TO_LOGIN";
};

/// Opens the warning and calls one of the two with the answer. Neither is called if the warning can't come,
/// if it goes with the room, or if it is asked for anew.
void askBeforeQuitting(
    platform::Flow& flow, std::string_view exitLocation, std::function<void()> quit,
    std::function<void()> stay = [] {});

} // namespace bingo
