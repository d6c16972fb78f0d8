#pragma once

#include <string>

/// Lets a bot play a level, prints the bot's progress, and writes pictures of the level into one file. The
/// program does this by default on a machine without a display.
class BotShow {
public:
    /// Plays this level with a temporary saved game, which is deleted afterwards.
    static void Run(int level, const std::string& pictureFile);
};
