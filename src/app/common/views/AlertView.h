#pragma once

#include "platform/display/Container.h"
#include "platform/display/TextureAtlas.h"
#include "src/shared/event/app/AppEvents.h"

namespace bingo {

/// An alert as the game draws it: a panel over a darkened stage, which takes no touches meanwhile. Each
/// button is named by its number.
class AlertView final : public platform::Container {
public:
    /// Tells which button was pressed.
    using Answered = std::function<void(int button)>;
    AlertView(const Alert& alert, const platform::TextureAtlas& art, double width, double height,
              Answered answered);
};

} // namespace bingo
