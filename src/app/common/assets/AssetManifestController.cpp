/*
 * Fills the asset registry in two steps, each set off by its own start-up event. The first sets
 * the base paths, has old caches deleted and adds the assets of the COMMON table. The second adds
 * two atlases for each room that the model holds at that moment, so the rooms must be known by
 * then.
 */
#include "src/app/common/assets/AssetManifestController.h"

#include "src/shared/event/app/AppEvents.h"

namespace bingo {

using namespace AssetEnum;

namespace {
// Copying the rows into plain Asset loses nothing: their types add constructors, but no fields.
constexpr Asset COMMON[] = {TEXTURE_CURTAINS,
                            CASH_COINS_SETTINGS_LOADING_ATLAS,
                            STARTUP_LIKE_ATLAS,
                            LOBBY_ATLAS,
                            REWARDS_ATLAS,
                            LOBBY_BACKGROUND_TEXTURE,
                            WELCOME,
                            STARTERPACK_MAILBOX_FBREWARD_ATLAS,
                            TEXTURE_ATLAS_GAMEGUIDE,
                            TEXTURE_ATLAS_DAILY_ZORVIK,
                            TEXTURE_ATLAS_DAILY_ZORVIK_SPECIAL,
                            TEXTURE_ZORVIK_BACKGROUND,
                            END_OF_ROUND_SALES_ATLAS,
                            ROUND_RESULT_LEVELUP_ATLAS,
                            ROOM_UNLOCKED_ATLAS,
                            FONT_GOTHAM,
                            STORE_MYSTERY_LOCK_ATLAS,
                            HEADER_COLLECTION_ATLAS,
                            TEXTURE_ATLAS_REWARDABLE,
                            TEXTURE_SPINDLEX};
}

void AssetManifestController::postConstruct() {
    on(MobileStartupEvent::REGISTER_COMMON_ASSETS_PATHS, &AssetManifestController::registerCommon);
    on(MobileStartupEvent::REGISTER_ROOM_ASSETS_PATHS, &AssetManifestController::registerRooms);
}

void AssetManifestController::registerCommon() {
    // With the app id "app" and version "1.2", files are cached under "app/assets/1.2/assets/".
    // deleteOldCaches() needs the part before the version, where the folders of the versions lie
    // side by side.
    const std::string cache = config->mobileAppId + "/assets/";
    const std::string resolution = "/" + screen->screenResolutionType + "/";
    files->assetCacheBasePath = cache + config->appVersion + "/assets/";
    files->distantBasePath = config->contentURL + "/zq/mobile/assets/" + config->appVersion + "/";
    files->relativeLayoutBasePath = std::string(idOf(screen->currentLayout())) + resolution;
    files->relativeCommonBasePath = "common" + resolution;

    writer->deleteOldCaches(cache, config->appVersion);

    for (const Asset& asset : COMMON) files->add(asset);
}

void AssetManifestController::registerRooms() {
    // A room with the id "x" gets "lobby_x" + "Atlas" and "collection_x" + "Atlas"; the second is
    // optional.
    for (const auto& room : rooms->rooms)
        for (const Asset& prefix : std::initializer_list<Asset>{LOBBY_PREFIX, COLLECTIONS_PREFIX})
            files->add(prefix, room->id, prefix + room->id + "Atlas");
}

} // namespace bingo
