#include "core/Game.h"
#include "devtools/moments/PlayerMoment.h"
#include "engine/draw/Renderer.h"
#include "engine/time/Engine.h"
#include "engine/ui/Moment.h"
#include "engine/ui/ScrollRect.h"
#include "ui/framework/windows/WindowsController.h"
#include "ui/hud/HUDContent.h"
#include "ui/hud/HUDController.h"
#include "ui/hud/menu/MenuSlider.h"

#include <benchmark/benchmark.h>
#include <chrono>

// The menu and every window, drawn at 720 x 1280. What the eye notices is the slowest frame.

namespace {
double FrameSeconds() {
    const auto start = std::chrono::steady_clock::now(); // the game's own clocks move with its frames
    Engine::Frame();
    return std::chrono::duration<double>(std::chrono::steady_clock::now() - start).count();
}

double SlowestOf(int frames) {
    double slowest = 0;
    for (int i = 0; i < frames; ++i) slowest = std::max(slowest, FrameSeconds());
    return slowest;
}

void Begin(const std::string& moment) {
    PlayerMoment::End();
    Engine::Reset();
    PlayerMoment::DrawsMenuFirst = true;
    Moment::Start(moment);
    Renderer::SetOn(true);
}

void OpenMenu(const char* moment) {
    Begin(moment);
    Engine::RunSeconds(2);
}

void MenuAtRest(benchmark::State& state) {
    OpenMenu("Places/1/After");
    for (auto _ : state) Engine::Frame();
    PlayerMoment::End();
}
BENCHMARK(MenuAtRest)->Iterations(480);

/// The logic alone, with the icons of all offers counting down.
void MenuWithAllIcons(benchmark::State& state) {
    OpenMenu("Menu/Offers");
    Renderer::SetOn(false);
    for (auto _ : state) Engine::Frame();
    PlayerMoment::End();
}
BENCHMARK(MenuWithAllIcons)->Iterations(480);

void SlowestFrameOfSlidingTabs(benchmark::State& state) {
    OpenMenu("Places/1/After");
    int turn = 0;
    for (auto _ : state) {
        constexpr int tabs[] = {3, 2, 0, 4, 1, 2};
        Game::HUD->Content->MenuPanel->SelectTab(tabs[turn++]);
        state.SetIterationTime(SlowestOf(40));
    }
    PlayerMoment::End();
}
BENCHMARK(SlowestFrameOfSlidingTabs)->UseManualTime()->Iterations(6);

void SlowestFrameOfARebuild(benchmark::State& state) {
    Begin("Menu/Upgrade");
    for (auto _ : state) state.SetIterationTime(SlowestOf(120));
    PlayerMoment::End();
}
BENCHMARK(SlowestFrameOfARebuild)->UseManualTime()->Iterations(1);

/// From its foot to its top; every frame draws the whole screen anew.
void ScrollingTheBank(benchmark::State& state) {
    OpenMenu("Windows/BankWindow/Coins");
    auto* list = Game::Windows->CurrentScreen.Get()->Owner()->FirstBelow<ScrollRect>();
    float place = 0;
    for (auto _ : state) {
        list->SetPosition({0, place += 1.f / 120});
        Engine::Frame();
    }
    PlayerMoment::End();
}
BENCHMARK(ScrollingTheBank)->Iterations(120);

/// Of all windows' moments, the one whose first frame, or whose slowest later frame, takes longest.
void SlowestWindow(benchmark::State& state, bool firstFrame) {
    struct Worst {
        double seconds = 0;
        std::string moment;
    };
    static Worst first, later;
    for (const std::string& name : first.seconds > 0 ? std::vector<std::string>() : Moment::Names()) {
        if (!name.starts_with("Windows/")) continue;
        Begin(name);
        if (const double seconds = FrameSeconds(); seconds > first.seconds) first = {seconds, name};
        if (const double seconds = SlowestOf(60); seconds > later.seconds) later = {seconds, name};
    }
    PlayerMoment::End();
    const Worst& worst = firstFrame ? first : later;
    for (auto _ : state) state.SetIterationTime(worst.seconds);
    state.SetLabel(worst.moment);
}
BENCHMARK_CAPTURE(SlowestWindow, first, true)->UseManualTime()->Iterations(1);
BENCHMARK_CAPTURE(SlowestWindow, later, false)->UseManualTime()->Iterations(1);
} // namespace
