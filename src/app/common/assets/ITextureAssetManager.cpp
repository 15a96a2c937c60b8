#include "src/app/common/assets/ITextureAssetManager.h"

#include "src/shared/util/AtEnd.h"

namespace bingo {

std::shared_ptr<platform::Tie> ITextureAssetManager::use(const std::string& asset) {
    ++users_[asset];
    return atEnd([this, asset] {
        if (--users_[asset] > 0) return;
        users_.erase(asset);
        disposeTexture(asset);
        disposeTextureAtlas(asset);
    });
}

} // namespace bingo
