#pragma once

#include <functional>

/// Runs the game until `Engine::Quit` is called. The game computes `Clock::FrameRate` frames a second,
/// whatever the display's rate is, but may draw fewer.
class GameLoop {
public:
    static void Run(const std::function<void()>& afterDrawing = {});
};
