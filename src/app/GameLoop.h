#pragma once

#include <functional>

/// Runs the game in its window. The game's own frames come at their fixed rate whatever the display does;
/// where drawing takes too long, several of them pass for one picture.
class GameLoop {
public:
    static void Run(const std::function<void()>& afterDrawing = {});
};
