#include "Budget.h"
#include "core/Game.h"
#include "devtools/hand/Hand.h"

/// All the work from the first frame to the menu, with the waits passed over. A player notices when it
/// takes a second.
static void StartToMenu(benchmark::State& state) {
    Budget::Milliseconds(state, 1000);
    Hand hand;
    hand.StartAt(40);
    for (auto _ : state) {
        state.PauseTiming();
        hand.Quit();
        state.ResumeTiming();
        hand.Start();
    }
}
BENCHMARK(StartToMenu)->Unit(benchmark::kMillisecond)->Iterations(5);

static void SoftReload(benchmark::State& state) {
    Hand hand;
    hand.StartAt(40);
    int first = 0;
    for (auto _ : state) {
        Game::Reload(false, true);
        Hand::WaitUntil("the reload", [] { return !Game::IsLoaded; });
        hand.WaitUntilEntered();
        if (!first) first = Counted::Living();
    }
    if (Counted::Living() > first) state.SkipWithError("more objects live than after the first reload");
}
BENCHMARK(SoftReload)->Unit(benchmark::kMillisecond)->Iterations(50);
