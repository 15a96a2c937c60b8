#pragma once

#include "src/app/common/assets/FileBundleToLoadEvent.h"
#include "src/app/common/assets/FileInfoModel.h"
#include "src/app/common/assets/ITextureAssetManager.h"

namespace bingo {

/// Turns what bundles have loaded into textures and atlases on first use. Fonts are known by their names as
/// soon as they are loaded.
class TextureAssetManager final : public BaseController, public ITextureAssetManager {
public:
    void postConstruct() override;

    platform::Texture getTexture(const std::string& asset) override;
    platform::TextureAtlas getTextureAtlas(const std::string& asset) override;
    void registerFont(const std::string& asset) override;
    void disposeTexture(const std::string& asset, bool filesToo = true) override;
    void disposeTextureAtlas(const std::string& asset, bool filesToo = true) override;

private:
    /// What was read of an asset's file, or none.
    template <class Content> const Content* read(const std::string& asset, std::size_t file) const;
    void disposeFiles(const std::string& asset);

    Inject<FileInfoModel> files{this};
    std::map<std::string, platform::Texture> textures_;
    std::map<std::string, platform::TextureAtlas> atlases_;
};

} // namespace bingo
