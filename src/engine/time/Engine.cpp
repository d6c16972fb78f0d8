/*
 * Runs the frames: each one advances the clock and then takes scene, streams, routines and
 * registered steps through a fixed order. Other code adds its steps to a phase or to the reset
 * list, and both are kept in one shared `Steps` object. An error thrown by a phase step is logged,
 * and the next step still runs.
 */
#include "engine/time/Engine.h"

#include "engine/core/Log.h"
#include "engine/core/MainThread.h"
#include "engine/core/Promise.h"
#include "engine/scene/Scene.h"
#include "engine/time/Clock.h"
#include "engine/time/Routine.h"
#include "engine/time/Streams.h"

#include <array>
#include <vector>

namespace {
constexpr double FixedStepSeconds = 0.02;

struct Steps {
    std::array<std::vector<Engine::Step>, static_cast<std::size_t>(Engine::Phase::Count)> phases;
    std::vector<Engine::Step> resets;
};
Steps& All() {
    // Created on the first call, so static variables in other source files can register steps
    // whatever the order of initialisation.
    static Steps steps;
    return steps;
}

double fixedTime = 0;
bool quitting = false;

/// Calls `step`. If it throws, logs the error, so that the frame goes on.
void Guarded(const char* what, Engine::Step step) {
    try {
        step();
    } catch (...) {
        LogException(what, Failure::Current());
    }
}

void Run(Engine::Phase phase) {
    for (const Engine::Step step : All().phases[static_cast<std::size_t>(phase)])
        Guarded("A step of the frame", step);
}

void RunFixedSteps() {
    // Catches up with the unscaled clock. From 0, a frame of 0.05 seconds runs two steps and
    // leaves 0.01 for the next frame. The tiny tolerance keeps rounding from delaying a step that
    // is just due.
    for (; fixedTime + FixedStepSeconds <= Clock::UnscaledTime() + 1e-9; fixedTime += FixedStepSeconds) {
        Guarded("Work handed over by another thread", &DrainMainThreadQueue);
        Scene::RunFixedSteps();
    }
}
} // namespace

void Engine::Frame() {
    Clock::Advance();
    Scene::BeginFrame();
    Scene::RunStarts();
    RunFixedSteps();
    Run(Phase::Input);
    // Repeated between the stages, so that components added by the stage before have started when
    // the next one runs.
    Scene::RunStarts();
    Scene::RunUpdates();
    Streams::TickFrames();
    Routines::Run();
    Run(Phase::Tweens);
    Streams::TickIntervals();
    Scene::RunStarts();
    Scene::RunLateUpdates();
    Scene::RunStarts();
    Run(Phase::Layout);
    // If components were added during the layout, they have to start before they are drawn, and may need a
    // layout of their own.
    if (Scene::RunStarts()) Run(Phase::Layout);
    Run(Phase::Draw);
    Routines::RunEndOfFrame();
    Scene::Sweep();
    PromiseState::OpenRings();
    PromiseState::ReportUnheard();
}

void Engine::RunFrames(int count) {
    for (int i = 0; i < count; ++i) Frame();
}

void Engine::RunSeconds(double seconds) {
    // The tolerance of a microsecond keeps rounding in the summed frame times from costing an
    // extra frame.
    const double end = Clock::UnscaledTime() + seconds - 1e-6;
    while (Clock::UnscaledTime() < end) Frame();
}

void Engine::Quit() {
    // Only sets a flag, so the frame in progress still runs to its end.
    quitting = true;
}
bool Engine::Quitting() {
    return quitting;
}

void Engine::Reset() {
    PromiseState::ReportUnheard(true);
    PromiseState::HaltAll();
    Scene::DestroyAll();
    Streams::Reset();
    Routines::Reset();
    for (const Step reset : All().resets) reset();
    PromiseState::DropAllPending();
    // Runs a second time to remove objects that were created during the clean-up above.
    Scene::DestroyAll();
    Clock::Reset();
    fixedTime = 0;
    quitting = false;
}

bool RegisterStep(Engine::Phase phase, Engine::Step step) {
    // The stored function pointer converts to true, which gives the caller a value to initialise a
    // static variable with.
    return All().phases[static_cast<std::size_t>(phase)].emplace_back(step);
}

bool RegisterReset(Engine::Step step) {
    return All().resets.emplace_back(step);
}
