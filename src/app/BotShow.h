#pragma once

#include <string>

/// What the game does on a machine without a display: the bot plays a level, tells how it went, and leaves
/// pictures of it.
class BotShow {
public:
    /// The level is on the stage already.
    static void Run(const std::string& pictureFile);
};
