#include "Budget.h"
#include "core/Game.h"
#include "engine/data/Folders.h"
#include "engine/device/Screen.h"
#include "engine/draw/Renderer.h"
#include "engine/time/Engine.h"
#include "engine/ui/Moment.h"
#include "net/IServiceProvider.h"
#include "ui/FrameWatch.h"

#include <algorithm>
#include <ctime>
#include <vector>

namespace {
constexpr double BeforeSeconds = 0.6; ///< the move begins then
constexpr int Runs = 3;

struct Busy {
    const char* moment;
    int seconds;
};
constexpr Busy Cascades[] = {{"Board/TwoTnt", 4},
                             {"Board/LightBall", 5},
                             {"Board/LightBallAndTnt", 5},
                             {"Board/TwoLightBalls", 4},
                             {"Level/Finale", 12}};

/// Drawn frames are timed by the clock on the wall. Unseen ones tell what the logic costs, so a wait for the
/// disk is left out of them.
double Milliseconds(bool isDrawn) {
    timespec now;
    clock_gettime(isDrawn ? CLOCK_MONOTONIC : CLOCK_THREAD_CPUTIME_ID, &now);
    return static_cast<double>(now.tv_sec) * 1e3 + static_cast<double>(now.tv_nsec) / 1e6;
}

/// Plays a moment of the board several times, each as if it had never been seen, and gives the milliseconds
/// of its frames. Every run is the same, so the best time of each frame is its own, and not that of whatever
/// else the machine does. Nothing is drawn where the screen has no size.
std::vector<double> TimeFrames(const Busy& busy, Vector2Int screen) {
    const bool isDrawn = screen.x > 0;
    Folders::SetAssets(Folders::Packaged());
    std::vector<double> frames(static_cast<std::size_t>(60 * busy.seconds), 1e9);
    for (int run = 0; run < Runs; ++run) {
        FrameWatch::ForgetAll();
        if (isDrawn) Screen::SetSize(screen.x, screen.y);
        Moment::Start(busy.moment);
        Renderer::SetOn(isDrawn);
        // What the start has noted goes to the server now. Later, the stand-in's work on it would fall into
        // the cascade; on a phone, the server works elsewhere.
        Game::ServiceProvider->ForceLog();
        Engine::RunSeconds(BeforeSeconds);
        for (double& best : frames) {
            const double start = Milliseconds(isDrawn);
            Engine::Frame();
            best = std::min(best, Milliseconds(isDrawn) - start);
        }
    }
    FrameWatch::ForgetAll();
    return frames;
}

/// The slowest frame of all cascades, drawn by the painter.
void SlowestFrameOfACascade(benchmark::State& state, Vector2Int screen) {
    std::vector<double> all;
    double slowest = 0;
    for (auto _ : state) {
        for (const Busy& busy : Cascades) {
            const std::vector<double> frames = TimeFrames(busy, screen);
            all.insert(all.end(), frames.begin(), frames.end());
            const double worst = std::ranges::max(frames);
            if (worst > slowest) state.SetLabel(busy.moment);
            slowest = std::max(slowest, worst);
        }
    }
    Budget::Milliseconds(state, screen.x > 0 ? 16 : 1, slowest);
    std::ranges::sort(all);
    state.counters["median_ms"] = all[all.size() / 2];
    state.counters["99%_ms"] = all[all.size() * 99 / 100];
}

const bool KNOWN = [] {
    constexpr std::pair<const char*, Vector2Int> screens[] = {
        {"unseen", {}}, {"720x1280", {720, 1280}}, {"1080x1920", {1080, 1920}}, {"1440x2560", {1440, 2560}}};
    for (const auto& [name, screen] : screens)
        benchmark::RegisterBenchmark((std::string("SlowestFrameOfACascade/") + name).c_str(),
                                     &SlowestFrameOfACascade, screen)
            ->Unit(benchmark::kMillisecond)
            ->Iterations(1);
    return true;
}();
} // namespace
