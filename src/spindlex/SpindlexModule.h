#pragma once

#include "src/app/common/assets/FileBundleToLoadEvent.h"
#include "src/app/common/assets/ITextureAssetManager.h"
#include "src/shared/framework/BaseController.h"

namespace bingo {

class SpindlexAssets;

/// One stay on the wheel. It brings the wheel's data beans with it; at INIT_SPINDLEX_MODULE it loads the art
/// and builds the wheel, and when it is removed, all of that goes too.
class SpindlexModule final : public BaseController {
public:
    explicit SpindlexModule(std::string roomId) : roomId_(std::move(roomId)) {}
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
    const std::string roomId_;
    std::shared_ptr<SpindlexAssets> assets_;
    std::vector<std::shared_ptr<Bean>> parts_;
    /// The share of the loading that was done before the present step.
    double progress_ = 0;
};

} // namespace bingo
