#pragma once

#include "config/store/StaticDataResponse.h"
#include "engine/core/Promise.h"

#include <functional>

struct FileWithVersion {
    std::string Name;
    std::int64_t Ver = 0;

    RECORD(FileWithVersion);
};

/// Reads the configuration files of a group, one after the other, and lets a frame pass whenever it has
/// worked for too long, so that the loading screen goes on moving. What the group doesn't have is taken from
/// group 1. Made for one load.
class StaticDataParser : public Counted {
public:
    static constexpr double NEX_TICK_DELTA_TIME = 0.2; ///< seconds without a frame

    StaticDataParser(const std::vector<std::string>& names, int group);

    /// `progress` hears the share of the files that are done, when there is time for it. Rejected when there
    /// are no texts at all; every other file may be missing.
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
