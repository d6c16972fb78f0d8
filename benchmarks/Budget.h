#pragma once

#include <benchmark/benchmark.h>

/// What a benchmark may take, said in the benchmark itself. The table holds the figure against it; a
/// benchmark without a budget is only watched.
struct Budget {
    /// The counters by which the table is told.
    static constexpr const char* Limit = "budget";
    static constexpr const char* Time = "figure, ms";
    static constexpr const char* Memory = "figure, MB";
    static constexpr const char* Percent = "figure, %";

    /// For the mean time of an iteration.
    static void Milliseconds(benchmark::State& state, double budget) { state.counters[Limit] = budget; }

    /// For a figure of the benchmark's own, such as its slowest frame.
    static void Milliseconds(benchmark::State& state, double budget, double figure) {
        state.counters[Limit] = budget;
        state.counters[Time] = figure;
    }

    static void Megabytes(benchmark::State& state, double budget, double figure) {
        state.counters[Limit] = budget;
        state.counters[Memory] = figure;
    }

    /// A share that must be reached.
    static void Share(benchmark::State& state, double goal, double figure) {
        state.counters[Limit] = goal;
        state.counters[Percent] = figure;
    }
};
