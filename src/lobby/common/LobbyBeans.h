#pragma once

#include "src/app/common/modulekit/PluginBoot.h"

namespace bingo {

/// The lobby as a scene: its art, and all that is there exactly while it is up. The same beans serve every
/// stay.
extern const Plugin LobbyModule;

// The lobby's views, each a skin and its mediator.
BeanList lobbyBackgroundBeans(const platform::Beans& beans);
BeanList menuBeans(const platform::Beans& beans);
BeanList carouselBeans(const platform::Beans& beans);
BeanList rightAnnouncementBeans(const platform::Beans& beans);
BeanList leftAnnouncementBeans(const platform::Beans& beans);
BeanList bingoClubBeans(const platform::Beans& beans);

} // namespace bingo
