#include "app/GameLoop.h"

#include "engine/draw/Renderer.h"
#include "engine/draw/Window.h"
#include "engine/scene/Scene.h"
#include "engine/time/Clock.h"
#include "engine/time/Engine.h"
#include "engine/ui/WindowInput.h"

#include <algorithm>
#include <chrono>
#include <cmath>

namespace {
/// After a halt, the game catches up on at most this many seconds, and skips the rest.
constexpr double MostOwedSeconds = 0.25;

/// Seconds on the computer's clock. `Clock` isn't used here, because it can be a simulated one.
double Now() {
    return std::chrono::duration<double>(std::chrono::steady_clock::now().time_since_epoch()).count();
}
} // namespace

void GameLoop::Run(const std::function<void()>& afterDrawing) {
    double last = Now();
    double owed = 0;
    while (!Engine::Quitting()) {
        const double now = Now();
        owed = std::min(owed + now - last, MostOwedSeconds);
        last = now;
        // Rounds to the nearest number of frames, so that movements don't jerk on a display whose rate
        // differs a little from the game's.
        const double frame = 1.0 / Clock::FrameRate();
        const int frames = static_cast<int>(std::lround(owed / frame));
        if (frames == 0) {
            WindowInput::Wait(frame / 2 - owed + 0.0002);
            continue;
        }
        owed -= frames * frame;
        WindowInput::Poll();
        if (Window::IsMinimized()) continue; // a minimized game stands still, as on a phone
        Window::Update();
        for (int i = 1; i <= frames; ++i) {
            Renderer::SetOn(i == frames);
            Engine::Frame();
        }
        Window::Present();
        if (afterDrawing) afterDrawing();
    }
    Scene::ApplicationQuit();
}
