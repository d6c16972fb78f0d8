#pragma once

#include <string>

/// What the program does by default on a machine without a display: a bot plays a level. The program prints
/// how that goes, and writes pictures of it into one file.
class BotShow {
public:
    /// Plays this level with a temporary saved game, which is deleted afterwards.
    static void Run(int level, const std::string& pictureFile);
};
