#pragma once

#include <string>

/// Puts up what is to be seen: the game itself, a single template on a canvas of its own, or a moment.
class Stage {
public:
    /// False when there is nothing of this name. The game begins with the given level, or at 0 where the
    /// player left it.
    static bool Open(const std::string& scene, int level = 0);
};
