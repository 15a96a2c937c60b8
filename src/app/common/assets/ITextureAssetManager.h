#pragma once

#include "platform/core/Tie.h"
#include "platform/display/TextureAtlas.h"

namespace bingo {

/// Gives the pictures and fonts of loaded bundles by their asset ids.
class ITextureAssetManager {
public:
    virtual ~ITextureAssetManager() = default;
    virtual platform::Texture getTexture(const std::string& asset) = 0;
    virtual platform::TextureAtlas getTextureAtlas(const std::string& asset) = 0;
    virtual void registerFont(const std::string& asset) = 0;
    /// What is drawn stays. With its files freed, the asset needs to be loaded again before its next use.
    virtual void disposeTexture(const std::string& asset, bool filesToo = true) = 0;
    virtual void disposeTextureAtlas(const std::string& asset, bool filesToo = true) = 0;

    /// Counts a user of a texture or an atlas: `keep(textureManager->use(asset))`. It is disposed when the
    /// last one has gone.
    std::shared_ptr<platform::Tie> use(const std::string& asset);

private:
    std::map<std::string, int> users_;
};

} // namespace bingo
