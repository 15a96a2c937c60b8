#pragma once

#include "src/app/common/modulekit/PluginBoot.h"

namespace bingo {

/// The scene of the selected room, made anew for each stay. GameSceneController asks for it.
extern const Plugin GameSceneModule;

} // namespace bingo
