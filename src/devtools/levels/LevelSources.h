#pragma once

#include "config/levels/LevelData.h"

/// The folder from which tools/make_levels.py packs the game's levels: drawings, "41.txt", and what the
/// editor has saved, "41.json", which goes before the drawing of its number.
class LevelSources {
public:
    static const std::string& Folder();
    static void SetFolder(std::string path);

    /// The drawing's file; "" for a level that has none.
    static std::string DrawingOf(int levelId);
    /// The drawing as it is now, packed or not. Throws a FileError when it can't be read.
    static Keep<LevelData> Read(const std::string& drawing);
    /// Was `file` changed after `other`? A checkout, which writes all files at once, changes none of them.
    static bool IsNewer(const std::string& file, const std::string& other);
};
