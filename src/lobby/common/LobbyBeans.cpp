/*
 * Describes the lobby as a plugin: the events that start and clear it, the art it needs and the
 * beans that live with it. A table of functions yields the beans group by group, and getBeans()
 * joins the groups in the table's order. The rooms' atlases aren't fixed but follow from the room
 * model.
 */
#include "src/lobby/common/LobbyBeans.h"

#include "src/app/common/assets/AssetEnum.h"
#include "src/lobby/ads/AdsBeans.h"
#include "src/lobby/common/EnterLobbyOnceController.h"
#include "src/lobby/common/InvocationController.h"
#include "src/lobby/common/LobbyNavigationController.h"
#include "src/lobby/common/LobbyParts.h"
#include "src/lobby/common/LobbySoundCtrl.h"
#include "src/lobby/dailyzorvik/ZorvikBoardMediator.h"
#include "src/lobby/mailbox/MailboxController.h"
#include "src/lobby/mailbox/MailboxMediator.h"
#include "src/lobby/offers/OffersMediator.h"
#include "src/lobby/starterpack/StarterPackMediator.h"
#include "src/lobby/welcome/WelcomeMediator.h"
#include "src/shared/app/Rooms.h"

namespace bingo {

namespace {

/// The panels that load when they are opened: `make<PluginBoot>(offersPlugin),`. They go with the lobby.
BeanList boots(const platform::Beans&) {
    // clang-format off
    return {
        make<PluginBoot>(offersPlugin),
        make<PluginBoot>(starterPackPlugin),
        make<PluginBoot>(dailyZorvikPlugin),
        make<PluginBoot>(mailboxPlugin),
        make<PluginBoot>(welcomePlugin),
    };
    // clang-format on
}

/// In the order in which they come. Views lie on each other in it too.
// clang-format off
constexpr BeanList (*LobbyBeans[])(const platform::Beans&) = {
    beansOf<MailboxModel, BingoMessageModel>,
    beansOf<LobbyNavigationController, LobbySoundCtrl, InvocationController>,
    lobbyBackgroundBeans,
    menuBeans,
    carouselBeans,
    rightAnnouncementBeans,
    leftAnnouncementBeans,
    bingoClubBeans,
    boots,
    beansOf<MailboxController, BingoMessageController>,
    adsBeans,
    beansOf<EnterLobbyOnceController>,
};
// clang-format on

BeanList getBeans(const platform::Beans& beans) {
    // A new list at each call. Appending keeps the table's order, on which the layering of the
    // views rests.
    BeanList all;
    for (const auto some : LobbyBeans) std::ranges::copy(some(beans), std::back_inserter(all));
    return all;
}

// Gives one name for each room that the model holds at the time of the call, so the rooms have to
// be known by then. LobbyController::keepArt() calls it as well, once the startup services have
// answered.
std::vector<std::string> roomAtlases(const platform::Beans& beans) {
    std::vector<std::string> atlases;
    for (const RoomPtr& room : beans.find<RoomModel>()->rooms) atlases.push_back(lobbyAtlasOf(room->id));
    return atlases;
}

} // namespace

// LobbyController sends the init and clear events and waits for the other two. Progress starts
// from 0.5 here because both of its entry chains report 0.5 before they ask for this module.
const Plugin LobbyModule = {.init = ModuleEvent::INIT_LOBBY_MODULE,
                            .ready = ModuleEvent::LOBBY_MODULE_INITIALIZED,
                            .clear = ModuleEvent::CLEAR_LOBBY_MODULE,
                            .cleared = ModuleEvent::LOBBY_MODULE_CLEARED,
                            .assets = {AssetEnum::STARTERPACK_MAILBOX_FBREWARD_ATLAS, AssetEnum::LOBBY_ATLAS,
                                       AssetEnum::REWARDS_ATLAS, AssetEnum::LOBBY_BACKGROUND_TEXTURE,
                                       AssetEnum::FONT_GOTHAM},
                            .moreAssets = roomAtlases,
                            .progressFrom = 0.5,
                            .layer = &Skeleton::lobbyContainer,
                            .beans = getBeans,
                            .isScene = true};

} // namespace bingo
