#pragma once

#include <functional>

/// Runs the game in its window until the player quits. The game computes its frames at a fixed rate, whatever
/// the display's rate is. If drawing takes too long, not all of them are drawn.
class GameLoop {
public:
    static void Run(const std::function<void()>& afterDrawing = {});
};
