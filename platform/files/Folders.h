#pragma once

#include "platform/core/Bean.h"

#include <optional>

namespace platform {

/// A folder that files are read from. Names may hold folders ("sounds/ball.mp3") but never lead out of this
/// one: such a name is like that of a missing file.
class Folder {
public:
    explicit Folder(std::string path) : path_(std::move(path)) {}

    const std::string& path() const { return path_; }
    /// Where a file is or would be; empty if the name leads out of the folder.
    std::string path(std::string_view name) const;

    bool has(std::string_view name) const;
    std::optional<std::string> read(std::string_view name) const;
    /// The names of the files and folders in it, or in a folder of it, in order.
    std::vector<std::string> list(std::string_view name = {}) const;

private:
    std::string path_;
};

/// A folder that the program may write to. What goes wrong is logged.
class WritableFolder final : public Folder {
public:
    /// What is written to a lasting folder outlives a power cut, at a few milliseconds a file.
    explicit WritableFolder(std::string path, bool lasting = true);

    /// Replaces the file whole or not at all. Missing folders are made; only this user can read the file.
    bool write(std::string_view name, std::string_view bytes) const;
    /// Deletes a file, or a folder with all that is in it. A missing one is as good as deleted.
    bool remove(std::string_view name) const;
    /// Bytes that can still be written.
    std::uint64_t freeSpace() const;

private:
    bool lasting_;
};

/// A file name for any text: equal texts give equal names, different ones different names.
std::string fileNameFor(std::string_view text);

/// The program's three folders. None is or holds another, so that clearing one never harms the next.
class Folders final : public Bean {
public:
    struct Places {
        std::string application, storage, cache;
        /// Beside the program's own file, and where the system wants a user's data and caches.
        static Places standard(const std::string& programName);
    };
    explicit Folders(const Places& places);

    /// What came with the program.
    const Folder application;
    /// What must last.
    const WritableFolder storage;
    /// What can be fetched again.
    const WritableFolder cache;
};

} // namespace platform
