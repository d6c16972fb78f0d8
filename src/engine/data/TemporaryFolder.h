#pragma once

#include "engine/data/Folders.h"

#include <cstdlib>
#include <filesystem>
#include <string>

/// An empty folder that goes with its owner. While it lives it is also the persistent and the cache folder,
/// and what belongs to the device lies beside it.
class TemporaryFolder {
public:
    TemporaryFolder()
        : _persistent(Folders::Persistent())
        , _cache(Folders::Cache())
        , _device(Folders::Device()) {
        std::string pattern = (std::filesystem::temp_directory_path() / "throw-away-XXXXXX").string();
        path = mkdtemp(pattern.data());
        Folders::SetPersistent(path);
        Folders::SetCache(path + "/cache");
        Folders::SetDevice(path + ".device");
    }
    ~TemporaryFolder() {
        Folders::SetPersistent(_persistent);
        Folders::SetCache(_cache);
        Folders::SetDevice(_device);
        std::error_code error;
        std::filesystem::remove_all(path, error);
        std::filesystem::remove_all(path + ".device", error);
    }
    TemporaryFolder(const TemporaryFolder&) = delete;
    TemporaryFolder& operator=(const TemporaryFolder&) = delete;

    std::string operator/(const std::string& name) const { return path + "/" + name; }

    std::string path;

private:
    std::string _persistent, _cache, _device;
};
