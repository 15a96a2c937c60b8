#pragma once

#include "src/app/common/models/ScreenModel.h"
#include "src/app/common/modulekit/PluginBoot.h"

namespace bingo {

/// A room's theme: what it puts into the slots of the scene. A theme is one folder that offers one such
/// record, and one row in Themes.cpp. A slot that it leaves out gets what most rooms have.
///
///     const RoomBeansFactory HarbourBeans = {
///         .sounds = beansOf<HarbourRoomSoundController>,
///         .powerupMeter = beansOf<PowerUpHarbourAnimationSkin>,
///         .ballDrawer = beansOf<HarbourBallDrawerSkin>,
///     };
struct RoomBeansFactory {
    using Slot = BeanList (*)(const platform::Beans&);

    /// A GameSceneSoundCtrl.
    Slot sounds = nullptr;
    /// A GameSceneBackgroundSkin.
    Slot background = nullptr;
    /// The picture that grows with the power-up's charge.
    Slot powerupMeter = nullptr;
    /// The ball drawer, and other skins that lie at its depth.
    Slot ballDrawer = nullptr;
    /// How to play, if the room needs telling: a BaseEnterRoomPopupSkin. Its mediator comes by itself.
    Slot enterRoomPopup = nullptr;
    /// The card board's mediator first; by default that of the rooms with a bingo button.
    Slot cardMediator = nullptr;
};

/// Each room of RoomEnum has one. Any other id throws; the scene refuses such a room before it asks.
const RoomBeansFactory& themeOf(std::string_view roomId);

} // namespace bingo
