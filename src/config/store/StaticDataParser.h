#pragma once

#include "config/store/StaticDataResponse.h"
#include "engine/core/Promise.h"

#include <functional>

struct FileWithVersion {
    std::string Name;
    std::int64_t Ver = 0;

    RECORD(FileWithVersion);
};

/// Reads the configuration files of a group of players. When that takes long, waits for a frame now and then,
/// so that the loading screen keeps moving. Files that the group lacks are read from group 1.
class StaticDataParser : public Counted {
public:
    /// Seconds of work, after which `Parse` waits for a frame.
    static constexpr double NEX_TICK_DELTA_TIME = 0.2;

    StaticDataParser(const std::vector<std::string>& names, int group);

    /// Reads all files. Now and then calls `progress` with the share that is done, from 0 to 1. Rejected if
    /// there are texts neither in the player's language nor in English.
    Promise<std::shared_ptr<StaticDataResponse>> Parse(std::function<void(float)> progress = {});

    const std::vector<FileWithVersion>& Files() const { return _files; }

private:
    void LoadFile(const std::string& name, StaticDataFiles& files) const;
    void LoadLocalization(const std::string& name, StaticDataFiles& files) const;
    std::vector<std::string> LoadLevels(const std::string& name) const;
    /// Loads from the group's files and, if they have nothing, from those of group 1.
    template <class F>
    bool FromGroupOrFirst(const std::string& name, F load) const;
    bool IsTimeForFrame() const;

    int _group;
    std::vector<FileWithVersion> _files;
    double _startTime = 0;
};
