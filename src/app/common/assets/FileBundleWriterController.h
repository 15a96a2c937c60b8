#pragma once

#include "platform/files/Folders.h"
#include "src/shared/framework/BaseController.h"

namespace bingo {

/// Keeps fetched files in the cache, a folder for each version of the program.
class FileBundleWriterController final : public BaseController {
public:
    /// Tells the player if room is short, and tries all the same.
    bool write(const std::string& file, std::string_view bytes);

    /// Deletes, on a worker, what other versions have left in a folder of the cache.
    void deleteOldCaches(const std::string& root, const std::string& version);

private:
    Inject<platform::Folders> folders{this};
};

} // namespace bingo
