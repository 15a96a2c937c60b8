#pragma once

#include "platform/display/Texture.h"
#include "platform/sound/Sound.h"
#include "src/app/common/assets/AssetEnum.h"
#include "src/shared/framework/BaseController.h"

#include <variant>

namespace bingo {

class FileReader;

/// One file of an asset.
struct FileInfos {
    /// Its ending tells how it is read.
    std::string fileExtension;
    /// Where it lies below the asset folders. Without a name it has only an address, and is never kept.
    std::string name;
    std::string distantPath;
    /// The game can go on without it, so the player isn't told if it can't be had.
    bool isOptional = false;

    /// What was read of it: a picture, the text of a description, or a sound.
    std::variant<std::monostate, platform::Picture, std::string, platform::Sound> concreteCache = {};
    bool isLoaded() const { return concreteCache.index() > 0; }
    void disposeCache() { concreteCache = {}; }

    /// Who brings it into memory just now.
    std::weak_ptr<FileReader> reader = {};
};

/// The registry: which files belong to an asset's id, and where they lie. A picture comes before its
/// description.
class FileInfoModel final : public BaseController {
public:
    using Files = std::vector<std::shared_ptr<FileInfos>>;

    /// Registers an asset that the game knows by name. The room is for those that lie in a folder of its own,
    /// the id for those whose names go on with something.
    void add(const Asset& asset, const std::string& room = {}, const std::string& id = {});

    /// The folder is one below the asset folders, the remote base the address of the same folder on a server.
    /// The first registration of an id stays.
    void addTexture(const std::string& id, const std::string& folder, const std::string& remoteBase = {}) {
        add(AssetKind::TEXTURE, id, folder, remoteBase);
    }
    void addAtlas(const std::string& id, const std::string& folder, const std::string& remoteBase = {}) {
        add(AssetKind::ATLAS, id, folder, remoteBase);
    }
    void addFont(const std::string& id, const std::string& folder, const std::string& remoteBase = {}) {
        add(AssetKind::FONT, id, folder, remoteBase);
    }
    void addSound(const std::string& id, const std::string& folder, const std::string& remoteBase) {
        add(AssetKind::SOUND, id, folder, remoteBase);
    }
    /// A picture that a server names by its hash, which ends its address too. It is kept in a folder of its
    /// kind: storeRelativePath or adsRelativePath. It is optional.
    void addMedium(const std::string& hash, const std::string& address, const std::string& folder);
    /// A picture that is never kept on the device. It replaces what was registered, and is optional too.
    void addTextureFromURL(const std::string& id, const std::string& address);
    /// Forgets the files. What was read of them goes when nobody uses it any more.
    void removeAsset(const std::string& id) { map_.erase(id); }

    /// Empty for an id that isn't registered.
    const Files& getAssetFileInfos(const std::string& id) const;
    /// For the mixer: `soundSystem->addSound(id, *files->getSound(id), channel)`. None if it isn't loaded.
    const platform::Sound* getSound(const std::string& id) const;

    std::string adsRelativePath = "ads/", storeRelativePath = "store/", soundRelativePath = "sounds/";
    /// Where the cache and the content server keep the assets, and what lies below that.
    std::string relativeLayoutBasePath, relativeCommonBasePath, assetCacheBasePath, distantBasePath;

private:
    void add(AssetKind kind, const std::string& id, const std::string& folder, const std::string& remoteBase,
             bool isOptional = false);
    bool isNew(const std::string& id, AssetKind kind) const;

    std::map<std::string, Files, std::less<>> map_;
};

} // namespace bingo
