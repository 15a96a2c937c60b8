/*
 * Writes files into the cache folder and has the asset folders of other versions removed.
 */
#include "src/app/common/assets/FileBundleWriterController.h"

#include "src/shared/event/app/AppEvents.h"

#include <filesystem>

namespace bingo {

// Too little space is reported, but the write is tried all the same, and its result is what the
// caller gets.
bool FileBundleWriterController::write(const std::string& file, std::string_view bytes) {
    const auto& cache = folders->cache;
    if (const auto free = cache.freeSpace(); free < bytes.size()) {
        logger().warn(
            "not enough memory to write file : {0}bytes available vs {1} bytes needed to be written", free,
            bytes.size());
        dispatch(MobileErrorEvent::DISK_SPACE_ERROR);
    }
    logger().debug("Writing File: {0}", file);
    return cache.write(file, bytes);
}

void FileBundleWriterController::deleteOldCaches(const std::string& root, const std::string& version) {
    const auto deleteLater = [this](const platform::WritableFolder& from, const std::string& name) {
        logger().debug("deleting old assets : {0}", from.path(name));
        // The path is captured by value, since the job may outlast this function.
        platform::Loop::current().work([place = from.path(name)] {
            std::filesystem::remove_all(place);
            return nullptr;
        });
    };
    // Where earlier versions kept them. A folder that the player chose may hold other assets.
    if (!folders->storage.list("assets/common/highRes").empty()) deleteLater(folders->storage, "assets");
    const auto versions = folders->cache.list(root);
    // With "1.1" and "1.2" on the device and "1.2" running, "1.1" goes. A lone folder stays,
    // whatever its name. root must end in a slash, as the name is simply appended.
    for (const auto& name : versions)
        if (versions.size() > 1 && name != version) deleteLater(folders->cache, root + name);
}

} // namespace bingo
