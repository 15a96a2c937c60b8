#pragma once

#include "src/app/common/assets/FileBundleToLoadEvent.h"
#include "src/app/common/assets/ITextureAssetManager.h"
#include "src/shared/app/Players.h"
#include "src/shared/app/Rooms.h"
#include "src/shared/framework/BaseController.h"

namespace bingo {

class SpindlexAssets;

/// One stay on the wheel. It asks the servers for the first turn, since the wheel never shows without its
/// values; then it loads the art and builds the wheel. When it is removed, all of that goes too.
class SpindlexModule final : public BaseController {
public:
    void postConstruct() override;
    void preDestroy() override;

private:
    void init();
    void onFileBundleLoaded();
    void spindlexAssetsLoadComplete();
    void fail();
    void report(double share);
    void add(std::shared_ptr<Bean> bean);

    Inject<ITextureAssetManager> textureManager{this};
    Inject<RoomModel> rooms{this};
    Inject<MainUserModel> mainUser{this};
    std::shared_ptr<SpindlexAssets> assets_;
    std::vector<std::shared_ptr<Bean>> parts_;
    /// The share of the loading that was done before the present step.
    double progress_ = 0;
};

} // namespace bingo
