#pragma once

#include "platform/net/Http.h"
#include "src/app/common/assets/FileBundleWriterController.h"
#include "src/app/common/assets/FileInfoModel.h"
#include "src/shared/event/app/AppEvents.h"

namespace bingo {

/// Brings one file into memory, for all bundles that want it: from the program, else from the cache, else
/// from the content server. A file on the device that can't be read is fetched anew.
class FileReader final : public platform::Owner {
public:
    struct Sources {
        const platform::Folders& folders;
        platform::Http& http;
        FileBundleWriterController& writer;
        std::string cacheBasePath;
    };
    FileReader(std::shared_ptr<FileInfos> file, Sources sources)
        : file_(std::move(file)), from_(std::move(sources)) {}
    /// Once, whoever else wants it later.
    void start();

    /// Told at each progress, and when it is ready or has failed; never inside start(). If nobody listens,
    /// the file is only brought onto the device.
    platform::Handlers<> changed;
    double progress() const { return progress_; }
    bool isReady() const { return isReady_; }
    bool hasFailed() const { return hasFailed_; }
    /// What went wrong, for the first who asks, since the player is told once.
    std::unique_ptr<MobileErrorEvent> takeError() { return std::move(error_); }

private:
    bool isWanted() const { return !changed.empty(); }
    std::string cacheFile() const { return from_.cacheBasePath + file_->name; }
    void read(const std::string& place);
    void fetch();
    void keepAndTake(const std::string& bytes);
    void take(const std::string& bytes, const std::string& place);
    void finish(decltype(FileInfos::concreteCache) content);
    void refuse();
    void fail(const MobileErrorEvent::Type& type, const std::string& why);

    const std::shared_ptr<FileInfos> file_;
    const Sources from_;
    double progress_ = 0;
    bool hasStarted_ = false, isFetched_ = false, isReady_ = false, hasFailed_ = false;
    std::unique_ptr<MobileErrorEvent> error_;
};

} // namespace bingo
