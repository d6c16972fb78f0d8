#pragma once

#include "config/levels/LevelData.h"

/// A level and the JSON file that it lives in.
struct LevelByFile {
    Keep<::LevelData> LevelData;
    std::string FullName;

    /// Throws a FileError that names the file and what is wrong with it.
    static LevelByFile Load(const std::string& path);
    void Save() const;
    /// What Save writes.
    std::string Text() const;
    /// A file that is named by a number gives it to its level.
    void UpdateIdByFileName() const;
};
