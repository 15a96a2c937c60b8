/*
 * Brings the result folder up to date with the tables: finds what is due by comparing stamps,
 * removes what is stale and makes the rest in parallel. makeAll holds one lock for the whole run
 * and gives each sheet a stamp from its rows and from the code that makes it. Where the last run's
 * stamp differs or a file is gone, makeOnce copies the file from a shared folder or has write()
 * hand the sheet to the maker for its kind. The stamps are saved after each file, so a run that
 * stops halfway loses little.
 */
#include "art/Studio.h"

#include "art/Output.h"
#include "art/Work.h"
#include "art/model/Wheel.h"
#include "art/paint/Icons.h"
#include "art/sound/Sounds.h"
#include "src/shared/Build.h"

#include <algorithm>
#include <fcntl.h>
#include <fstream>
#include <map>
#include <mutex>
#include <sys/file.h>
#include <unistd.h>

namespace art {
namespace {

namespace fs = std::filesystem;

// All code of one craft: what it made is made again when it changes.
std::string code(const fs::path& folder) {
    // The map sorts the files by path, because a directory iterator promises no order and another
    // order would give another hash. Folders below this one are not read, so callers add them by
    // name.
    std::map<fs::path, std::string> files;
    for (auto& entry : fs::directory_iterator(folder))
        if (entry.is_regular_file()) files[entry.path()] = contents(entry.path());
    std::string all;
    for (auto& [path, text] : files) all += text;
    return all;
}

// Two runs at once would write the same files.
class Lock {
public:
    explicit Lock(const fs::path& file) : file_(open(file.c_str(), O_RDWR | O_CREAT, 0644)) {
        // Waits until another holder is done. Closing the descriptor lets the lock go, also when
        // an exception unwinds.
        flock(file_, LOCK_EX);
    }
    ~Lock() { close(file_); }

private:
    int file_;
};

using Stamps = std::map<std::string, std::string>; // file, and what it was made from

Stamps readStamps(const fs::path& file) {
    Stamps stamps;
    std::ifstream stream(file);
    // The stamp stands first because the rest of the line is the path, which may hold spaces.
    // Without the file there are no stamps, and no sheet counts as made.
    for (std::string stamp, path; stream >> stamp && std::getline(stream >> std::ws, path);)
        stamps[path] = stamp;
    return stamps;
}

void writeStamps(const fs::path& file, const Stamps& stamps) {
    // Written beside the old list and then renamed over it, so that a run killed here leaves the
    // old list whole.
    std::ofstream stream(file.string() + ".new");
    for (auto& [path, stamp] : stamps) stream << stamp << " " << path << "\n";
    stream.close();
    fs::rename(file.string() + ".new", file);
}

// The path is no part of this, so two sheets with equal rows share a stamp; makeAll therefore adds
// a hash of the path to the name of a kept copy.
std::string stampOf(const Sheet& sheet, size_t craft) {
    std::string all = std::to_string(craft);
    for (auto& row : sheet.rows) all += " " + row.name + " " + std::to_string(row.stamp);
    return std::to_string(std::hash<std::string>{}(all));
}

std::vector<std::string> endings(const Sheet& sheet) {
    if (sheet.kind == "atlas") return {".png", ".xml"};
    if (sheet.kind == "font") return {".png", ".fnt"};
    return {""};
}

void write(const Sheet& sheet, Easel& easel, const fs::path& folder) try {
    if (sheet.kind == "sounds")
        writeSound(sheet, folder);
    else if (sheet.kind == "model")
        writeWheel(sheet, easel, folder);
    else if (sheet.kind == "font")
        writeFont(sheet, folder);
    else
        writePictures(sheet, easel, folder);
} catch (const std::exception& error) {
    throw std::runtime_error(std::string(error.what()) + " (in " + sheet.path + ")");
}

// Makes a file, unless another checkout has made the same and left it in the folder that they share.
void makeOnce(const fs::path& file, const std::vector<std::string>& endings, const fs::path& kept,
              const std::function<void()>& make) {
    if (!fs::is_directory(kept.parent_path())) return make();
    const auto copy = [&](const fs::path& from, const fs::path& to) {
        for (auto& ending : endings)
            fs::copy_file(from.string() + ending, to.string() + ending, fs::copy_options::overwrite_existing);
    };
    // This mark is made after the copy, so that a copy which broke off is not taken for a whole
    // one.
    const std::string done = kept.string() + ".done";
    const Lock lock(kept.string() + ".lock");
    fs::create_directories(file.parent_path());
    if (fs::exists(done)) return copy(kept, file);
    make();
    copy(file, kept);
    std::ofstream{done};
}

} // namespace

int makeAll(const Studio& studio) {
    fs::create_directories(studio.result);
    Lock lock(studio.result / "art.lock");
    auto sheets = readTables(studio.source);
    const std::hash<std::string> hash;
    // Models count the painter's code as well as their own, while sounds depend on their own
    // folder alone.
    const size_t painter = hash(code(studio.source) + code(studio.source / "paint")),
                 musician = hash(code(studio.source / "sound")),
                 sculptor = painter + hash(code(studio.source / "model"));
    std::map<std::string, std::string> places{
        {"shipped", "app/assets/"},
        {"remote", "content/zq/mobile/assets/" + std::string(bingo::Build::VERSION) + "/"},
        {"web", "content/"}};

    Stamps before = readStamps(studio.result / "art.stamps"), after;
    std::vector<std::pair<const Sheet*, std::string>> due;
    for (auto& sheet : sheets) {
        if (sheet.kind == "sheet") continue;
        std::string path = places.at(sheet.place) + sheet.path;
        std::string stamp = stampOf(sheet, sheet.kind == "sounds"  ? musician
                                           : sheet.kind == "model" ? sculptor
                                                                   : painter);
        bool there = before[path] == stamp;
        for (auto& ending : endings(sheet)) there = there && fs::exists(studio.result / (path + ending));
        if (there || path.find(studio.only) == std::string::npos) {
            // A changed file that the filter leaves out keeps its old stamp, so a later run still
            // finds it due.
            if (!before[path].empty()) after[path] = before[path];
        } else
            due.emplace_back(&sheet, stamp);
    }
    // This takes the due files too, so none stays in its old form if making it fails. The stamps
    // don't tell the kind, hence all endings are tried.
    for (auto& [path, stamp] : before)
        if (!after.contains(path))
            for (const char* ending : {"", ".png", ".xml", ".fnt"})
                fs::remove(studio.result / (path + ending));

    if (!due.empty()) usePackages(studio.source / "node_modules");
    // The largest first, so that no core waits long for the last one.
    std::stable_sort(due.begin(), due.end(),
                     [](auto& a, auto& b) { return a.first->rows.size() > b.first->rows.size(); });
    Easel easel;
    for (auto& [sheet, stamp] : due) easel.expect(*sheet);
    std::mutex mutex;
    size_t made = 0;
    // The due files are gone by now, so the list must stop naming them before the work starts.
    writeStamps(studio.result / "art.stamps", after);
    inParallel(due.size(), [&](size_t i) {
        auto& [sheet, stamp] = due[i];
        std::string place = places.at(sheet->place);
        const auto kept = studio.result / "art.cache" / (stamp + "-" + std::to_string(hash(sheet->path)));
        makeOnce(studio.result / (place + sheet->path), endings(*sheet), kept,
                 [&] { write(*sheet, easel, studio.result / place); });
        // Guards the stamps, the count and the one ".new" file; progress is thus called by one
        // thread at a time.
        std::lock_guard lock(mutex);
        after[place + sheet->path] = stamp;
        writeStamps(studio.result / "art.stamps", after);
        studio.progress(++made, due.size());
    });
    return due.size();
}

} // namespace art
