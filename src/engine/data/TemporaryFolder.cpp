#include "engine/data/TemporaryFolder.h"

#include "engine/data/Folders.h"

#include <cstdlib>
#include <filesystem>

TemporaryFolder::TemporaryFolder()
    : _persistent(Folders::Persistent())
    , _cache(Folders::Cache())
    , _device(Folders::Device()) {
    const std::filesystem::path place =
        Place.empty() ? std::filesystem::temp_directory_path() : std::filesystem::path(Place);
    std::string pattern = (place / "throw-away-XXXXXX").string();
    path = mkdtemp(pattern.data());
    Folders::SetPersistent(path);
    Folders::SetCache(path + "/cache");
    Folders::SetDevice(path + ".device");
}

TemporaryFolder::~TemporaryFolder() {
    Folders::SetPersistent(_persistent);
    Folders::SetCache(_cache);
    Folders::SetDevice(_device);
    std::error_code error;
    std::filesystem::remove_all(path, error);
    std::filesystem::remove_all(path + ".device", error);
}
