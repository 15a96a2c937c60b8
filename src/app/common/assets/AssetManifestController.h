#pragma once

#include "src/app/common/assets/FileBundleWriterController.h"
#include "src/app/common/assets/FileInfoModel.h"
#include "src/app/common/models/ScreenModel.h"
#include "src/shared/app/MobileAppConfigModel.h"
#include "src/shared/app/Rooms.h"

namespace bingo {

/// Tells the registry where assets lie and which there are: at start-up those that all screens share, later
/// those of the rooms.
class AssetManifestController final : public BaseController {
public:
    void postConstruct() override;

private:
    void registerCommon();
    void registerRooms();

    Inject<FileInfoModel> files{this};
    Inject<FileBundleWriterController> writer{this};
    Inject<ScreenModel> screen{this};
    Inject<RoomModel> rooms{this};
    Inject<MobileAppConfigModel> config{this};
};

} // namespace bingo
