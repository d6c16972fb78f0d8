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
constexpr int Frames = 60 * 6;

/// Plays a moment of the board and measures its frames one by one. Every run is the same, so the best time of
/// each frame is its own, and not that of whatever else the machine does. Budgets: 1 ms without drawing, 16
/// ms with it.
void BusyBoard(benchmark::State& state, const char* moment, bool drawn) {
    using Clock = std::chrono::steady_clock;
    Folders::SetAssets(Folders::Packaged());
    std::vector<double> frames(Frames, 1e9);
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
    state.counters["median_ms"] = frames[Frames / 2];
    state.counters["99%_ms"] = frames[Frames * 99 / 100];
    state.counters["worst_ms"] = frames.back();
}

const bool known = [] {
    for (const char* moment :
         {"Board/Match", "Board/TwoTnt", "Board/LightBall", "Board/LightBallAndTnt", "Board/TwoLightBalls"})
        for (const bool drawn : {false, true})
            benchmark::RegisterBenchmark((std::string(moment) + (drawn ? "/drawn" : "/unseen")).c_str(),
                                         [=](benchmark::State& state) { BusyBoard(state, moment, drawn); })
                ->Unit(benchmark::kMillisecond)
                ->Iterations(5);
    return true;
}();
} // namespace
