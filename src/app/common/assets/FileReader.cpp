#include "src/app/common/assets/FileReader.h"

#include <pugixml.hpp>

#include <fstream>
#include <sstream>

namespace bingo {

using platform::Picture;
using platform::Sound;

namespace {
const platform::Logger logger(logCategory(typeid(FileReader), __FILE__));

/// A picture's description: an XML text with this outermost element.
bool describes(const std::string& text, const char* element) {
    pugi::xml_document document;
    return document.load_buffer(text.data(), text.size()) && document.child(element);
}
} // namespace

void FileReader::start() {
    if (std::exchange(hasStarted_, true)) return;
    const std::pair<const platform::Folder&, std::string> places[] = {
        {from_.folders.application, "assets/" + file_->name}, {from_.folders.cache, cacheFile()}};
    for (const auto& [folder, name] : places) {
        if (file_->name.empty() || !folder.has(name)) continue;
        if (isWanted()) return read(folder.path(name));
        isReady_ = true; // on the device
        return file_->reader.reset();
    }
    fetch();
}

void FileReader::read(const std::string& place) {
    platform::Loop::current().work([this, alive = weak_from_this(), place] {
        std::ostringstream whole;
        whole << std::ifstream(place, std::ios::binary).rdbuf();
        return [this, alive, place, bytes = std::move(whole).str()] {
            if (!alive.expired()) take(bytes, place);
        };
    });
}

void FileReader::fetch() {
    isFetched_ = true;
    const std::string& address = file_->distantPath;
    if (address.find("://") == address.npos) {
        after(0, [this] { fail(MobileErrorEvent::ASSET_LOADING_ERROR, "it is missing and has no address"); });
        return;
    }
    keep(from_.http.download(
        address,
        [this](const platform::HttpAnswer& answer) {
            if (answer.ok()) return keepAndTake(answer.body);
            fail(MobileErrorEvent::ASSET_LOADING_ERROR,
                 answer.error.empty() ? "status " + std::to_string(answer.status) : answer.error);
        },
        [this](double part) {
            progress_ = part;
            changed.tell();
        }));
}

void FileReader::keepAndTake(const std::string& bytes) {
    const std::string place =
        file_->name.empty() ? file_->distantPath : from_.folders.cache.path(cacheFile());
    const bool isKept = !file_->name.empty() && from_.writer.write(cacheFile(), bytes);
    if (isKept && !isWanted()) return finish({});
    if (isKept || file_->fileExtension != ".mp3") return take(bytes, place);
    // A sound is played from its file. One that finds no room there stays in memory.
    const Sound sound(place, bytes);
    sound.length() > 0 ? finish(sound) : refuse();
}

void FileReader::take(const std::string& bytes, const std::string& place) {
    const auto finishIf = [this](bool isGood, auto content) {
        isGood ? finish(std::move(content)) : refuse();
    };
    const std::string& extension = file_->fileExtension;
    if (extension == ".mp3") return finishIf(Sound(place).length() > 0, Sound(place));
    if (extension == ".xml") return finishIf(describes(bytes, "TextureAtlas"), bytes);
    if (extension == ".fnt") return finishIf(describes(bytes, "font"), bytes);
    Picture::decodeLater({bytes.begin(), bytes.end()}, place,
                         [alive = weak_from_this(), finishIf](const Picture& picture) {
                             if (!alive.expired()) finishIf(static_cast<bool>(picture), picture);
                         });
}

void FileReader::finish(decltype(FileInfos::concreteCache) content) {
    file_->concreteCache = std::move(content);
    isReady_ = true;
    file_->reader.reset(); // who wants it after it was disposed needs a new one
    progress_ = 1;
    logger.info("[FileBundleLoder] file loaded : {0}", isFetched_ ? file_->distantPath : file_->name);
    changed.tell();
}

void FileReader::refuse() {
    if (!file_->name.empty()) from_.folders.cache.remove(cacheFile());
    if (isFetched_) return fail(MobileErrorEvent::ASSET_CORRUPT_ERROR, {});
    logger.warn("{0} can't be read, so it is fetched anew", file_->name);
    fetch();
}

void FileReader::fail(const MobileErrorEvent::Type& type, const std::string& why) {
    if (file_->isOptional)
        logger.warn("The game goes on without {0}: {1}", file_->distantPath,
                    why.empty() ? "unreadable" : why);
    else
        error_ = std::make_unique<MobileErrorEvent>(type, file_->distantPath, why);
    hasFailed_ = true;
    file_->reader.reset();
    changed.tell();
}

} // namespace bingo
