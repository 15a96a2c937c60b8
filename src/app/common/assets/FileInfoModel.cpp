#include "src/app/common/assets/FileInfoModel.h"

#include "platform/files/Folders.h"

namespace bingo {

namespace {
/// How a kind is called in the log, how loudly a second registration is told there, and its files' endings.
struct KindRow {
    std::string name;
    Level again;
    std::vector<std::string> extensions;
};
const KindRow& rowOf(AssetKind kind) {
    static const std::map<AssetKind, KindRow> rows = {
        {AssetKind::TEXTURE, {"Texture", Level::Warn, {".jpg"}}},
        {AssetKind::ATLAS, {"TextureAtlas", Level::Info, {".png", ".xml"}}},
        {AssetKind::FONT, {"Font", Level::Warn, {".png", ".fnt"}}},
        {AssetKind::SOUND, {"Sound", Level::Warn, {".mp3"}}},
    };
    return rows.at(kind);
}

std::string replaced(std::string text, std::string_view what, std::string_view by) {
    for (auto at = text.find(what); !what.empty() && at != text.npos; at = text.find(what, at + by.size()))
        text.replace(at, what.size(), by);
    return text;
}
} // namespace

bool FileInfoModel::isNew(const std::string& id, AssetKind kind) const {
    const KindRow& row = rowOf(kind);
    const bool isNew = !map_.contains(id);
    logger().log(isNew ? Level::Debug : row.again,
                 row.name + (isNew ? " with id = '{0} added" : " with id = '{0}' already used"), id);
    return isNew;
}

void FileInfoModel::add(AssetKind kind, const std::string& id, const std::string& folder,
                        const std::string& remoteBase, bool isOptional) {
    if (!isNew(id, kind)) return;
    for (const auto& extension : rowOf(kind).extensions)
        map_[id].push_back(
            std::make_shared<FileInfos>(FileInfos{extension, folder + platform::fileNameFor(id) + extension,
                                                  remoteBase + id + extension, isOptional}));
}

void FileInfoModel::add(const Asset& asset, const std::string& room, const std::string& id) {
    std::string folder = replaced(std::string(asset.folder), "{room}", platform::fileNameFor(room));
    folder = replaced(folder, "common/", relativeCommonBasePath);
    folder = replaced(folder, "layout/", relativeLayoutBasePath);
    add(asset.kind, id.empty() ? asset : id, folder, asset.isRemote ? distantBasePath + folder : "",
        asset.isOptional);
}

void FileInfoModel::addMedium(const std::string& hash, const std::string& address,
                              const std::string& folder) {
    // Whoever shows it registers it, each time.
    if (!map_.contains(hash) && isNew(hash, AssetKind::TEXTURE))
        map_[hash] = {std::make_shared<FileInfos>(
            FileInfos{"", folder + platform::fileNameFor(hash), replaced(address, hash, "") + hash, true})};
}

void FileInfoModel::addTextureFromURL(const std::string& id, const std::string& address) {
    map_[id] = {std::make_shared<FileInfos>(FileInfos{"", "", address, true})};
}

const FileInfoModel::Files& FileInfoModel::getAssetFileInfos(const std::string& id) const {
    static const Files none;
    const auto found = map_.find(id);
    return found == map_.end() ? none : found->second;
}

const platform::Sound* FileInfoModel::getSound(const std::string& id) const {
    const Files& all = getAssetFileInfos(id);
    return all.empty() ? nullptr : std::get_if<platform::Sound>(&all.front()->concreteCache);
}

} // namespace bingo
