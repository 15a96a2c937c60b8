#pragma once

#include <filesystem>

#include <unistd.h>

/// An empty folder for what a test writes. It goes with the test.
struct TemporaryFolder : std::filesystem::path {
    TemporaryFolder() : path(std::filesystem::temp_directory_path() / ("test" + std::to_string(getpid()))) {
        std::filesystem::remove_all(*this);
        std::filesystem::create_directories(*this);
    }
    ~TemporaryFolder() { std::filesystem::remove_all(*this); }
    TemporaryFolder(const TemporaryFolder&) = delete;
};
