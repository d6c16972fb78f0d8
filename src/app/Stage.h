#pragma once

#include "app/CommandLine.h"

/// Opens what the command line asks for: the game, the level editor, a single template, or a prepared moment
/// of the game.
class Stage {
public:
    /// Throws std::runtime_error if there is no such scene, or if another copy of the game uses the same
    /// folder.
    static void Open(const CommandLine& line);

private:
    static void OpenGame(const CommandLine& line);
};
