#pragma once

#include "config/levels/LevelData.h"

/// The folder from which tools/make_levels.py packs the game's levels. It has drawings of levels, such as
/// "41.txt", and levels that the editor has saved, such as "41.json". If a level has both files, the one from
/// the editor is packed.
class LevelSources {
public:
    static const std::string& Folder();
    static void SetFolder(std::string path);

    /// The path of the level's drawing; "" if it has none.
    static std::string DrawingOf(int levelId);
    /// Reads the level from its drawing. Throws a FileError if the drawing can't be read.
    static Keep<LevelData> Read(const std::string& drawing);
    /// True if `file` was changed more than five seconds after `other`. A smaller difference doesn't count,
    /// because a checkout by git writes all files within seconds.
    static bool IsNewer(const std::string& file, const std::string& other);
};
