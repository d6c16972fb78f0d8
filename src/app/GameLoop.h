#pragma once

#include <functional>

/// Runs the game until `Engine::Quit` is called, for example because the player has closed the window. The
/// game computes `Clock::FrameRate` frames a second, whatever the display's rate is. If drawing takes too
/// long, not all of them are drawn.
class GameLoop {
public:
    static void Run(const std::function<void()>& afterDrawing = {});
};
