#pragma once

#include "platform/core/Bean.h"

namespace bingo {

/// What one part of a room hands to the scene's list. Either may be missing: the payout table is on phones
/// only, and the ball drawer's skin is the theme's.
///
///     PanelBeans chatBeans() { return {make<ChatSkin>(), make<ChatMediator>()}; }
struct PanelBeans {
    std::shared_ptr<platform::Bean> skin, mediator;
};

} // namespace bingo
