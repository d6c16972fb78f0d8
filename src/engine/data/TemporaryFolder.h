#pragma once

#include <string>

/// Makes an empty folder, and deletes it with this object. Until then, the game's persistent folder is this
/// one, its cache folder lies in it, and its device folder beside it.
class TemporaryFolder {
public:
    TemporaryFolder();
    ~TemporaryFolder();
    TemporaryFolder(const TemporaryFolder&) = delete;
    TemporaryFolder& operator=(const TemporaryFolder&) = delete;

    std::string operator/(const std::string& name) const { return path + "/" + name; }

    std::string path;

    /// The folder in which later temporary folders are made; "" for the system's usual one.
    static inline std::string Place;

private:
    std::string _persistent, _cache, _device;
};
