#pragma once

#include "app/CommandLine.h"

/// Opens what the command line asks for, such as the game, the level editor or a single template.
class Stage {
public:
    /// May throw std::runtime_error, such as for a scene that doesn't exist.
    static void Open(const CommandLine& line);

private:
    static void OpenGame(const CommandLine& line);
};
