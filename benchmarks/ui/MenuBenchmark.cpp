#include "Budget.h"
#include "FrameWatch.h"
#include "core/Game.h"
#include "devtools/moments/PlayerMoment.h"
#include "engine/data/Regex.h"
#include "engine/draw/Renderer.h"
#include "engine/time/Engine.h"
#include "engine/ui/Moment.h"
#include "engine/ui/ScrollRect.h"
#include "ui/framework/windows/WindowsController.h"
#include "ui/hud/HUDContent.h"
#include "ui/hud/HUDController.h"
#include "ui/hud/menu/MenuSlider.h"

#include <ranges>

// The menu and every window, drawn at 720 x 1280. What the eye notices is the slowest frame.

namespace {
void MenuAtRest(benchmark::State& state) {
    Budget::Milliseconds(state, 1);
    FrameWatch::Show("Places/1/After", 2);
    for (auto _ : state) Engine::Frame();
    PlayerMoment::End();
}
BENCHMARK(MenuAtRest)->Iterations(480);

/// The logic alone, with the icons of all offers counting down.
void MenuWithAllIcons(benchmark::State& state) {
    Budget::Milliseconds(state, 1);
    FrameWatch::Show("Menu/Offers", 2);
    Renderer::SetOn(false);
    for (auto _ : state) Engine::Frame();
    PlayerMoment::End();
}
BENCHMARK(MenuWithAllIcons)->Iterations(480);

/// To every tab, each for the first time.
void SlowestFrameOfSlidingTabs(benchmark::State& state) {
    static const Moment sliding("Sliding", [] {
        PlayerMoment::AtLevel(40);
        for (const int tab : {3, 2, 0, 4, 1, 2}) {
            Game::HUD->Content->MenuPanel->SelectTab(tab);
            Engine::RunFrames(40);
        }
    });
    FrameWatch::Slowest slowest;
    for (auto _ : state) slowest = FrameWatch::Measure("Sliding", 0);
    Budget::Milliseconds(state, FrameWatch::Budget.later, std::max(slowest.first, slowest.later));
}
BENCHMARK(SlowestFrameOfSlidingTabs)->Iterations(1);

/// From its foot to its top; every frame draws the whole screen anew.
void ScrollingTheBank(benchmark::State& state) {
    Budget::Milliseconds(state, 8);
    FrameWatch::Show("Windows/BankWindow/Coins", 2);
    auto* list = Game::Windows->CurrentScreen.Get()->Owner()->FirstBelow<ScrollRect>();
    float place = 0;
    for (auto _ : state) {
        list->SetPosition({0, place += 1.f / 120});
        Engine::Frame();
    }
    PlayerMoment::End();
}
BENCHMARK(ScrollingTheBank)->Iterations(120);

struct Measured {
    std::string moment;
    FrameWatch::Slowest slowest;
};

/// All that the player gets to see, but for the board's own, which have benchmarks of their own; or those
/// that the variable MOMENTS matches.
std::vector<Measured> MeasureMoments() {
    const char* wanted = std::getenv("MOMENTS");
    const Regex chosen(wanted ? wanted : "^(?!Board/|Chips/|Gallery|Start/|Tools/|Sliding)");
    std::vector<Measured> all;
    for (const std::string& name : Moment::Names()) {
        if (!chosen.Matches(name)) continue;
        try {
            all.push_back({name, FrameWatch::Measure(name, 2)});
        } catch (const std::exception& failure) {
            throw std::runtime_error(name + ": " + failure.what());
        }
    }
    return all;
}

/// Names the slowest moment, and all that are over the budget.
void SlowestWindow(benchmark::State& state, double FrameWatch::Slowest::* kind) {
    static std::vector<Measured> all;
    try {
        for (auto _ : state)
            if (all.empty()) all = MeasureMoments();
    } catch (const std::exception& failure) {
        return state.SkipWithError(failure.what());
    }
    if (all.empty()) return state.SkipWithError("there is no such moment");
    std::ranges::sort(all, std::greater(), [kind](const Measured& one) { return one.slowest.*kind; });
    std::string names = all[0].moment + ", of " + std::to_string(all.size());
    for (const auto& [moment, slowest] : all | std::views::drop(1))
        if (slowest.*kind > FrameWatch::Budget.*kind)
            names += "\n    " + moment + ": " + std::to_string(std::lround(slowest.*kind)) + " ms";
    Budget::Milliseconds(state, FrameWatch::Budget.*kind, all[0].slowest.*kind);
    state.SetLabel(names);
}
BENCHMARK_CAPTURE(SlowestWindow, first, &FrameWatch::Slowest::first)->Iterations(1);
BENCHMARK_CAPTURE(SlowestWindow, later, &FrameWatch::Slowest::later)->Iterations(1);
} // namespace
