#pragma once

#include <string>

/// What the game does on a machine without a display: the hand plays a level, tells how it went, and leaves
/// pictures of it.
class BotShow {
public:
    /// On a device that is thrown away.
    static void Run(int level, const std::string& pictureFile);
};
