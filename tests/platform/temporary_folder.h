/*
 * Makes a uniquely named folder and removes it with its contents in the destructor; copying is
 * barred, since two owners would delete the same path.
 */
#pragma once

#include <stdlib.h>

#include <filesystem>
#include <string>

/// An empty folder that goes away with the test.
struct TemporaryFolder {
    TemporaryFolder() {
        std::string name = std::filesystem::temp_directory_path() / "platform-test-XXXXXX";
        path = ::mkdtemp(name.data());
    }
    ~TemporaryFolder() { std::filesystem::remove_all(path); }
    TemporaryFolder(const TemporaryFolder&) = delete;
    TemporaryFolder& operator=(const TemporaryFolder&) = delete;

    std::string path;
};
