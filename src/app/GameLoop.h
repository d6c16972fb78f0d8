#pragma once

#include <functional>

/// Runs the game until `Engine::Quit` is called. The game's speed doesn't depend on the display's refresh
/// rate: if necessary, `Run` computes several frames for one that it draws.
class GameLoop {
public:
    static void Run(const std::function<void()>& afterDrawing = {});
};
