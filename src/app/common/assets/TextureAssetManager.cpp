#include "src/app/common/assets/TextureAssetManager.h"

#include "platform/text/Font.h"

namespace bingo {

void TextureAssetManager::postConstruct() {
    const auto registerFonts = [this](const FileBundleToLoadEvent& bundle) {
        for (const auto& asset : bundle.fileIdList)
            for (const auto& file : files->getAssetFileInfos(asset))
                if (file->fileExtension == ".fnt") registerFont(asset);
    };
    on(FileBundleToLoadEvent::COMPLETE, registerFonts, Hears::EARLY); // before the requester draws with them
}

template <class Content>
const Content* TextureAssetManager::read(const std::string& asset, std::size_t file) const {
    const auto& all = files->getAssetFileInfos(asset);
    const auto* content = file < all.size() ? std::get_if<Content>(&all[file]->concreteCache) : nullptr;
    if (!content) logger().error("The asset {0} isn't loaded", asset);
    return content;
}

platform::Texture TextureAssetManager::getTexture(const std::string& asset) {
    if (const auto known = textures_.find(asset); known != textures_.end()) return known->second;
    const auto* picture = read<platform::Picture>(asset, 0);
    return picture ? textures_[asset] = platform::Texture(*picture) : platform::Texture();
}

platform::TextureAtlas TextureAssetManager::getTextureAtlas(const std::string& asset) {
    if (const auto known = atlases_.find(asset); known != atlases_.end()) return known->second;
    const auto* picture = read<platform::Picture>(asset, 0);
    const auto* text = read<std::string>(asset, 1);
    if (!picture || !text) return {};
    return atlases_[asset] = platform::TextureAtlas(platform::Texture(*picture), *text, asset);
}

void TextureAssetManager::registerFont(const std::string& asset) {
    if (platform::Fonts::has(asset)) return;
    const auto* picture = read<platform::Picture>(asset, 0);
    const auto* text = read<std::string>(asset, 1);
    if (picture && text) platform::Fonts::add(asset, platform::readBitmapFont(*picture, *text, asset));
}

void TextureAssetManager::disposeTexture(const std::string& asset, bool filesToo) {
    textures_.erase(asset);
    if (filesToo) disposeFiles(asset);
}

void TextureAssetManager::disposeTextureAtlas(const std::string& asset, bool filesToo) {
    atlases_.erase(asset);
    if (filesToo) disposeFiles(asset);
}

void TextureAssetManager::disposeFiles(const std::string& asset) {
    for (const auto& file : files->getAssetFileInfos(asset)) file->disposeCache();
}

} // namespace bingo
