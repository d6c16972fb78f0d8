/*
 * Points the game's folders to a fresh temporary one while an object lives, then restores the
 * former paths and deletes the files, so nested objects must end in reverse order.
 */
#include "engine/data/TemporaryFolder.h"

#include "engine/data/Files.h"
#include "engine/data/Folders.h"

#include <cerrno>
#include <cstdlib>
#include <cstring>
#include <filesystem>

TemporaryFolder::TemporaryFolder()
    : _persistent(Folders::Persistent())
    , _cache(Folders::Cache())
    , _device(Folders::Device()) {
    const std::filesystem::path place =
        Place.empty() ? std::filesystem::temp_directory_path() : std::filesystem::path(Place);
    path = (place / "throw-away-XXXXXX").string();
    // mkdtemp writes the unique name into `path` itself. If it fails, no folder has been changed
    // yet.
    if (!mkdtemp(path.data()))
        throw FileError("Can't make a folder in " + place.string() + ": " + std::strerror(errno));
    Folders::SetPersistent(path);
    Folders::SetCache(path + "/cache");
    Folders::SetDevice(path + ".device");
}

TemporaryFolder::~TemporaryFolder() {
    Folders::SetPersistent(_persistent);
    Folders::SetCache(_cache);
    Folders::SetDevice(_device);
    // Failed deletions are ignored, since a destructor must not throw.
    std::error_code error;
    std::filesystem::remove_all(path, error);
    std::filesystem::remove_all(path + ".device", error);
}
