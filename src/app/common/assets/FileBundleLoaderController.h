#pragma once

#include "src/app/common/assets/FileBundleToLoadEvent.h"
#include "src/app/common/assets/FileReader.h"

namespace bingo {

/// Loads bundles of assets: each file once, however many bundles want it. A bundle that is through while the
/// program is in the background is told when that is over.
class FileBundleLoaderController final : public BaseController {
public:
    void postConstruct() override;

private:
    struct FileBundleLoader;

    void load(const FileBundleToLoadEvent& request);
    void fetch(const FileBundleToLoadEvent& request);
    void forgo(const FileBundleToLoadEvent& request);
    /// Nobody waits for these.
    void goOnReading(const std::vector<std::shared_ptr<FileReader>>& readers);
    /// Who reads the file just now, or somebody new.
    std::shared_ptr<FileReader> readerOf(const std::shared_ptr<FileInfos>& file);
    void check(FileBundleLoader& bundle);
    bool isInMemory(const std::vector<std::string>& assets) const;
    /// Lets the bundle go, then answers its requester.
    void answer(const FileBundleToLoadEvent::Type& type, FileBundleLoader& bundle);
    void resume();

    Inject<FileInfoModel> files{this};
    Inject<FileBundleWriterController> writer{this};
    Inject<platform::Folders> folders{this};
    Inject<platform::Http> http{this};

    std::map<std::string, std::shared_ptr<FileBundleLoader>> bundles_;
    std::vector<std::shared_ptr<FileReader>> fetching_;
    bool isActive_ = true;
    std::vector<std::shared_ptr<FileBundleLoader>> held_;
};

} // namespace bingo
