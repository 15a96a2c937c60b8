/*
 * Gathers the files of a requested bundle and reports progress, completion or failure under its
 * id. load() finds a reader for each file that isn't in memory, check() judges the bundle whenever
 * one of them changes, and answer() ends it. Files know their readers weakly, so bundles that want
 * the same file can share one, while bundles_ and fetching_ keep readers alive. Bundles that get
 * ready while rendering is paused wait in held_ for resume().
 */
#include "src/app/common/assets/FileBundleLoaderController.h"

namespace bingo {

struct FileBundleLoaderController::FileBundleLoader final : platform::Owner {
    explicit FileBundleLoader(const FileBundleToLoadEvent& request)
        : id(request.id), fileIdList(request.fileIdList) {}
    const std::string id;
    const std::vector<std::string> fileIdList;
    std::vector<std::shared_ptr<FileReader>> readers;
};

void FileBundleLoaderController::postConstruct() {
    on(FileBundleToLoadEvent::LOAD, &FileBundleLoaderController::load);
    on(FileBundleToLoadEvent::FETCH, &FileBundleLoaderController::fetch);
    on(FileBundleToLoadEvent::FORGO, &FileBundleLoaderController::forgo);
    on(RendererEvent::PAUSE_RENDERING, [this] { isActive_ = false; });
    on(RendererEvent::RESUME_RENDERING, &FileBundleLoaderController::resume);
}

void FileBundleLoaderController::load(const FileBundleToLoadEvent& request) {
    logger().info("[BundleLoader] Loading file bundle: {0}", request.id);
    const auto bundle = make<FileBundleLoader>(request);
    for (const auto& asset : request.fileIdList)
        for (const auto& file : files->getAssetFileInfos(asset)) {
            if (file->isLoaded()) continue;
            const auto reader = readerOf(file);
            // The listener belongs to the bundle and so takes a plain reference; a shared pointer
            // here would make the bundle own itself.
            bundle->keep(reader->changed.add([this, &bundle = *bundle] { check(bundle); }));
            bundle->readers.push_back(reader);
            reader->start();
        }
    // A further request under the same id takes the place of the first.
    bundles_[request.id] = bundle;
    // With nothing to read, no reader will ever report, so this call brings the answer. It must
    // follow the entry in bundles_, which check() looks up.
    check(*bundle);
}

void FileBundleLoaderController::fetch(const FileBundleToLoadEvent& request) {
    std::vector<std::shared_ptr<FileReader>> readers;
    for (const auto& asset : request.fileIdList)
        for (const auto& file : files->getAssetFileInfos(asset))
            if (!file->isLoaded()) readers.emplace_back(readerOf(file))->start();
    goOnReading(readers);
}

void FileBundleLoaderController::forgo(const FileBundleToLoadEvent& request) {
    const auto bundle = bundles_.find(request.id);
    if (bundle == bundles_.end()) return dispatch(FileBundleToLoadEvent::FAILED, request.id);
    // The readers are handed over before answer() lets the bundle go, or they could vanish with
    // their last owner in the middle of a file.
    goOnReading(bundle->second->readers);
    answer(FileBundleToLoadEvent::FAILED, *bundle->second);
}

void FileBundleLoaderController::goOnReading(const std::vector<std::shared_ptr<FileReader>>& readers) {
    fetching_.insert(fetching_.end(), readers.begin(), readers.end());
    // Finished readers are cleared out at the next call, not at the moment they finish.
    std::erase_if(fetching_, [](const auto& reader) { return reader->isReady() || reader->hasFailed(); });
}

// The file doesn't keep its reader alive, so the caller has to hold on to the result.
std::shared_ptr<FileReader> FileBundleLoaderController::readerOf(const std::shared_ptr<FileInfos>& file) {
    auto reader = file->reader.lock();
    if (!reader)
        file->reader = reader =
            make<FileReader>(file, FileReader::Sources{*folders, *http, *writer, files->assetCacheBasePath});
    return reader;
}

// Each reader counts for an equal share: with four, one done and one halfway, progress is (1 +
// 0.5) / 4 = 0.375. No readers at all means 1. One failure ends the whole bundle.
void FileBundleLoaderController::check(FileBundleLoader& bundle) {
    const auto& readers = bundle.readers;
    double progress = readers.empty() ? 1 : 0;
    for (const auto& reader : readers) {
        if (reader->hasFailed()) {
            if (const auto error = reader->takeError()) dispatch(*error);
            return answer(FileBundleToLoadEvent::FAILED, bundle);
        }
        progress += reader->progress() / static_cast<double>(readers.size());
    }
    // A listener to PROGRESS may ask for the same id again. This pointer keeps the bundle alive
    // meanwhile, and the comparison below tells whether it has been replaced.
    const auto kept = bundles_.at(bundle.id);
    dispatch(FileBundleToLoadEvent::PROGRESS, bundle.id, bundle.fileIdList, progress);
    if (!std::ranges::all_of(readers, &FileReader::isReady) || bundles_[bundle.id] != kept) return;
    if (!isActive_)
        held_.push_back(kept);
    else if (isInMemory(bundle.fileIdList))
        answer(FileBundleToLoadEvent::COMPLETE, bundle);
    else // somebody has disposed a part of it meanwhile
        load({FileBundleToLoadEvent::LOAD, bundle.id, bundle.fileIdList});
}

bool FileBundleLoaderController::isInMemory(const std::vector<std::string>& assets) const {
    return std::ranges::all_of(assets, [&](const auto& asset) {
        return std::ranges::all_of(files->getAssetFileInfos(asset), &FileInfos::isLoaded);
    });
}

void FileBundleLoaderController::answer(const FileBundleToLoadEvent::Type& type, FileBundleLoader& bundle) {
    // Taken out and untied before the dispatch, so that a listener can request the same id at
    // once. gone keeps the bundle, and with it the reference, valid until the end.
    const auto gone = bundles_.extract(bundle.id);
    bundle.endTies();
    logger().info(type == FileBundleToLoadEvent::COMPLETE ? "[BundleLoader] File bundle loading complete: {0}"
                                                          : "[BundleLoader] File bundle loading failed: {0}",
                  bundle.id);
    dispatch(type, bundle.id, bundle.fileIdList, 1.0);
}

void FileBundleLoaderController::resume() {
    isActive_ = true;
    // held_ is emptied first, because check() may add to it again if rendering pauses during the
    // loop. Bundles given up or replaced in the meantime are skipped.
    for (const auto& bundle : std::exchange(held_, {}))
        if (const auto known = bundles_.find(bundle->id); known != bundles_.end() && known->second == bundle)
            check(*bundle);
}

} // namespace bingo
