#pragma once

#include "config/levels/LevelData.h"

/// A level, and the path of its JSON file.
struct LevelByFile {
    Keep<::LevelData> LevelData;
    std::string FullName;

    /// Reads the level from this file. Throws a FileError with the reason if the file contains no level.
    static LevelByFile Load(const std::string& path);
    void Save() const;
    /// The JSON text that `Save` writes into the file.
    std::string Text() const;
    /// Sets the level's number to the one that names the file. Does nothing if the file's name isn't a
    /// number.
    void UpdateIdByFileName() const;
};
