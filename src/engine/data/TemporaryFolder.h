#pragma once

#include <string>

/// An empty folder that goes with its owner. While it lives it is also the persistent and the cache folder,
/// and what belongs to the device lies beside it.
class TemporaryFolder {
public:
    TemporaryFolder();
    ~TemporaryFolder();
    TemporaryFolder(const TemporaryFolder&) = delete;
    TemporaryFolder& operator=(const TemporaryFolder&) = delete;

    std::string operator/(const std::string& name) const { return path + "/" + name; }

    std::string path;

    /// Where the next ones are made; "": where the system has such things.
    static inline std::string Place;

private:
    std::string _persistent, _cache, _device;
};
