/*
 * Times two loads of tweens: a frame in which ten thousand of them run, and the start of a tween
 * that is killed at once. Both reset the engine before they make their objects and again after the
 * loop.
 */
#include "Budget.h"
#include "engine/time/Engine.h"
#include "engine/time/ObjectTweens.h"

namespace {
/// A frame with 10,000 tweens, each moving an object of its own. Budget: 1 ms.
void RunsTenThousandTweens(benchmark::State& state) {
    Budget::Milliseconds(state, 1);
    Engine::Reset();
    Object* parent = Object::New("Parent");
    for (int i = 0; i < 10'000; ++i) {
        const auto x = static_cast<float>(i);
        LocalMoveTween(Object::New("Thing", parent), {x, 1}, 1).BackAndForth(Tween::Endless);
    }
    // The first frame after the start runs untimed, so that work done only once isn't counted.
    Engine::Frame();
    for (auto _ : state) Engine::Frame();
    Engine::Reset();
}
BENCHMARK(RunsTenThousandTweens)->Unit(benchmark::kMicrosecond);

void StartsAndKillsATween(benchmark::State& state) {
    Engine::Reset();
    Object* object = Object::New("Thing");
    int count = 0;
    for (auto _ : state) {
        LocalMoveTween(object, {1, 1}, 1).Ease(Easing::OutBack).Kill();
        if (++count % 1000 == 0) Engine::Frame(); // lets go of them
    }
    Engine::Reset();
}
BENCHMARK(StartsAndKillsATween);
} // namespace
