#pragma once

#include <string>

/// Gives the game empty folders for its files, and deletes them with this object. `path` becomes the result
/// of Folders::Persistent.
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
