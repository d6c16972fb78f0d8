#include "engine/data/Folders.h"
#include "engine/draw/Renderer.h"
#include "engine/scene/Scene.h"
#include "engine/time/Engine.h"
#include "engine/ui/Moment.h"
#include "gameplay/level/PlayfieldView.h"

#include <benchmark/benchmark.h>

#include <algorithm>
#include <chrono>
#include <vector>

namespace {
constexpr double BeforeSeconds = 0.6; ///< the move begins then

/// Plays a moment of the board and measures its frames one by one. Every run is the same, so the best time of
/// each frame is its own, and not that of whatever else the machine does. Budgets: 1 ms without drawing, 16
/// ms with it.
void BusyBoard(benchmark::State& state, const char* moment, int seconds, bool drawn) {
    using Clock = std::chrono::steady_clock;
    Folders::SetAssets(Folders::Packaged());
    std::vector<double> frames(static_cast<std::size_t>(60 * seconds), 1e9);
    for (auto _ : state) {
        Engine::Reset();
        Moment::Start(moment);
        Renderer::SetOn(drawn);
        Engine::RunSeconds(BeforeSeconds);
        for (double& best : frames) {
            const auto start = Clock::now();
            Engine::Frame();
            best = std::min(best, std::chrono::duration<double, std::milli>(Clock::now() - start).count());
        }
        Renderer::SetOn(false);
    }
    Engine::Reset();
    std::sort(frames.begin(), frames.end());
    state.counters["median_ms"] = frames[frames.size() / 2];
    state.counters["99%_ms"] = frames[frames.size() * 99 / 100];
    state.counters["worst_ms"] = frames.back();
}

const bool known = [] {
    constexpr std::pair<const char*, int> moments[] = {
        {"Board/Match", 6},           {"Board/TwoTnt", 6},        {"Board/LightBall", 6},
        {"Board/LightBallAndTnt", 6}, {"Board/TwoLightBalls", 6}, {"Level/Finale", 18}};
    for (const auto& [moment, seconds] : moments)
        for (const bool drawn : {false, true})
            benchmark::RegisterBenchmark(
                (std::string(moment) + (drawn ? "/drawn" : "/unseen")).c_str(),
                [=](benchmark::State& state) { BusyBoard(state, moment, seconds, drawn); })
                ->Unit(benchmark::kMillisecond)
                ->Iterations(5);
    return true;
}();
} // namespace
