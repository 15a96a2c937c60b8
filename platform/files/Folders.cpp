/*
 * Gives a program its folders and reads, writes, lists and deletes files in them by relative
 * names. Names pass through `path`, which answers with an empty string for one that would lead
 * out, and the other methods then fail in their usual way. Files are written under a draft name
 * and renamed when complete, so a reader finds the old content or the new, not a half. `Folders`
 * sets up the places and refuses any that lie in one another.
 */
#include "platform/files/Folders.h"

#include "platform/core/Log.h"

#include <cerrno>
#include <cstring>
#include <filesystem>
#include <fstream>
#include <stdexcept>

#include <pwd.h>
#include <unistd.h>

namespace platform {

namespace fs = std::filesystem;

namespace {
const Logger logger("platform::Folder");

// The system may take fewer bytes than it is given, or be interrupted by a signal; both go on with
// the rest. After a failure `errno` still tells the reason, which `write` logs.
bool writeAll(int file, std::string_view bytes) {
    while (!bytes.empty()) {
        const auto count = ::write(file, bytes.data(), bytes.size());
        if (count > 0)
            bytes.remove_prefix(static_cast<std::size_t>(count));
        else if (errno != EINTR)
            return false;
    }
    return true;
}

/// The end of its name while a file is written. Nobody else's files have it.
constexpr const char* draftEnding = ".half-written";

bool holds(const fs::path& outer, const fs::path& inner) {
    // Compares whole path elements, so "/a/b" holds "/a/b/c" but not "/a/bc". A folder also holds
    // itself.
    return std::mismatch(outer.begin(), outer.end(), inner.begin(), inner.end()).first == outer.end();
}
} // namespace

std::string Folder::path(std::string_view name) const {
    // Normalizing moves any ".." that leads out to the front, so the first element is enough to
    // check: "a/../b" becomes "b", while "a/../../b" becomes "../b" and is refused.
    const fs::path place = fs::path(name).lexically_normal();
    const bool inside = !place.empty() && place.is_relative() && place != "." && *place.begin() != "..";
    // A zero byte would end the name early for the system, which would then open another file than
    // the one named.
    if (inside && name.find('\0') == name.npos) return path_ + "/" + place.string();
    logger.warn("{0} is no name in {1}", name, path_);
    return "";
}

bool Folder::has(std::string_view name) const {
    std::error_code ignored;
    return fs::is_regular_file(path(name), ignored);
}

std::optional<std::string> Folder::read(std::string_view name) const {
    const std::string place = path(name);
    std::error_code missing;
    const auto size = fs::file_size(place, missing);
    if (missing) return std::nullopt;
    std::ifstream file(place, std::ios::binary);
    std::string bytes(size, '\0');
    // Fails if the file has become shorter since it was measured. An empty file gives an empty
    // text, not nothing.
    return file.read(bytes.data(), static_cast<std::streamsize>(bytes.size()))
               ? std::optional(std::move(bytes))
               : std::nullopt;
}

std::vector<std::string> Folder::list(std::string_view name) const {
    std::vector<std::string> names;
    std::error_code missing;
    // An empty name means the folder itself, which `path` would refuse. A folder that can't be
    // opened gives an empty list.
    for (const auto& entry : fs::directory_iterator(name.empty() ? path_ : path(name), missing))
        names.push_back(entry.path().filename());
    std::sort(names.begin(), names.end());
    return names;
}

WritableFolder::WritableFolder(std::string path, bool lasting) : Folder(std::move(path)), lasting_(lasting) {
    // What a killed program left. Younger ones may be another copy's, which still writes them.
    const auto old = fs::file_time_type::clock::now() - std::chrono::minutes(1);
    // `error` ends the walk. `gone` takes the trouble with single drafts, which another copy may
    // rename or delete meanwhile, and the walk goes on.
    std::error_code error, gone;
    for (fs::recursive_directory_iterator at(this->path(), error), end; !error && at != end;
         at.increment(error))
        if (at->path().extension() == draftEnding && at->last_write_time(gone) < old)
            fs::remove(at->path(), gone);
}

bool WritableFolder::write(std::string_view name, std::string_view bytes) const {
    const std::string place = path(name);
    if (place.empty()) return false;
    std::error_code ignored;
    fs::create_directories(fs::path(place).parent_path(), ignored);

    // The draft lies beside its target because a rename can't cross file systems. `mkstemps`
    // replaces the six X with letters that make the name unique, so two writers of the same file
    // don't share a draft.
    std::string draft = place + ".XXXXXX" + draftEnding;
    const int file = mkstemps(draft.data(), std::strlen(draftEnding));
    // The order matters: the bytes have to be on the disk before the rename, or a power cut could
    // leave the new name with incomplete content. Folders that aren't lasting skip that wait.
    const bool done = file >= 0 && writeAll(file, bytes) && (!lasting_ || fsync(file) == 0)
                      && rename(draft.c_str(), place.c_str()) == 0;
    if (!done) {
        logger.warn("Can't write {0}: {1}", place, std::strerror(errno));
        unlink(draft.c_str());
    }
    if (file >= 0) close(file);
    return done;
}

// Deletes a folder with all that is in it. A name that doesn't exist counts as deleted. The folder
// itself can't be named, as `path` refuses "." and an empty name.
bool WritableFolder::remove(std::string_view name) const {
    const std::string place = path(name);
    if (place.empty()) return false;
    std::error_code error;
    fs::remove_all(place, error);
    if (error) logger.warn("Can't delete {0}: {1}", place, error.message());
    return !error;
}

std::uint64_t WritableFolder::freeSpace() const {
    std::error_code error;
    const auto space = fs::space(path(), error);
    return error ? 0 : space.available;
}

// Makes a file name of any text, a different one for each: "a/b" becomes "a%2Fb", and "%" is
// itself written as "%25". A dot at the start is changed too, so neither ".." nor a hidden file
// comes out. Empty text gives a lone "%", which no other text can.
std::string fileNameFor(std::string_view text) {
    std::string name;
    for (const unsigned char letter : text) {
        const bool plain =
            std::isalnum(letter) || letter == '-' || letter == '_' || (letter == '.' && !name.empty());
        if (plain) {
            name += static_cast<char>(letter);
            continue;
        }
        name += '%';
        for (const int half : {letter >> 4, letter & 15}) name += "0123456789ABCDEF"[half];
    }
    return name.empty() ? "%" : name;
}

Folders::Places Folders::Places::standard(const std::string& programName) {
    const auto place = [&](const char* variable, const char* usual) {
        // Only an absolute path counts. With XDG_DATA_HOME as "/data", the program "game" gets
        // "/data/game"; without it, ".local/share/game" in the home folder, which the user
        // database tells if HOME isn't set.
        if (const char* named = std::getenv(variable); named && *named == '/')
            return named + ("/" + programName);
        const char* home = std::getenv("HOME");
        return std::string(home ? home : getpwuid(getuid())->pw_dir) + usual + programName;
    };
    return {.application = fs::read_symlink("/proc/self/exe").parent_path(),
            .storage = place("XDG_DATA_HOME", "/.local/share/"),
            .cache = place("XDG_CACHE_HOME", "/.cache/")};
}

Folders::Folders(const Places& places)
    : application(places.application), storage(places.storage), cache(places.cache, false) {
    // The folders needn't exist yet, but links in the part that does are followed, so two
    // spellings of one place are found to be the same.
    const fs::path all[] = {fs::weakly_canonical(places.application), fs::weakly_canonical(places.storage),
                            fs::weakly_canonical(places.cache)};
    for (const auto& outer : all)
        for (const auto& inner : all)
            if (&outer != &inner && holds(outer, inner))
                throw std::logic_error(inner.string() + " is a folder inside " + outer.string());
    std::error_code later;
    fs::create_directories(places.storage, later);
    fs::create_directories(places.cache, later);
}

} // namespace platform
