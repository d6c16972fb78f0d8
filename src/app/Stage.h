#pragma once

#include "app/CommandLine.h"

/// Puts up what is to be seen: the game itself, a single template on a canvas of its own, or a moment.
class Stage {
public:
    /// Throws when there is no such scene, and when another copy of the game plays in the same folder.
    static void Open(const CommandLine& line);

private:
    static void OpenGame(const CommandLine& line);
};
