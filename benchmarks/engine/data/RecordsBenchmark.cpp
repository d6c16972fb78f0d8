/*
 * Times reading and writing about five megabytes of levels as typed records, and reading the same
 * text as plain Json for comparison. MakeLevels builds the text from a fixed seed, and Levels
 * keeps it for all three benchmarks, so their figures are about the same data.
 */
#include "Budget.h"
#include "engine/data/ArrayData.h"
#include "engine/data/Records.h"

#include <random>

namespace {
/// Records shaped like the game's levels: a cell is a list of up to 12 numbers, or null for a hole.
struct Cell : ArrayData<int> {};

// MakeLevels fills it by position as {id, chips, probability}, so the order of the fields matters.
struct Group {
    int id = 0;
    std::vector<int> chips;
    int probability = 0;
    RECORD(Group);
};
struct Level {
    int id = 0;
    int moves = 0;
    int width = 0;
    int height = 0;
    std::vector<std::vector<std::optional<Cell>>> grid;
    std::vector<Cell> goals;
    std::vector<Group> groups;
    std::string hash;
    std::int64_t version = 0;
    RECORD(Level);
};
// KEY gives the name in the text where it differs from the field's: chips are written as "c".
RECORD_FIELDS(Group, FIELD(id), KEY("c", chips), KEY("prc", probability));
RECORD_FIELDS(Level, FIELD(id), KEY("m", moves), KEY("w", width), KEY("h", height), KEY("g", grid),
              KEY("t", goals), KEY("r", groups), KEY("chs", hash), KEY("ver", version));

std::string MakeLevels(std::size_t size) {
    // The standard fixes what this generator yields for a seed, but not what its distributions do.
    // Plain remainders therefore keep the text the same with other standard libraries.
    std::mt19937 random(7);
    const auto upTo = [&](int end) { return static_cast<int>(random() % static_cast<unsigned>(end)); };
    std::string text = "{";
    // Stops after the level that reaches the size, so the text is a little longer than asked for.
    for (int id = 1; text.size() < size; ++id) {
        Level level{.id = id, .moves = 20 + upTo(20), .width = 9, .height = 9};
        level.grid.resize(9);
        for (auto& column : level.grid)
            for (int row = 0; row < 11; ++row) {
                auto& cell = column.emplace_back();
                // One cell in ten, roughly, stays without a value: a hole.
                if (upTo(10) == 0) continue;
                cell.emplace();
                // Three cells in four get one to three numbers, the fourth gets twelve.
                const int length = upTo(4) ? 1 + upTo(3) : 12;
                for (int i = 0; i < length; ++i) cell->emplace_back() = upTo(2) ? upTo(120) : 0;
            }
        level.goals = {Cell{{8, 40}}, Cell{{21, 12, 3}}};
        level.groups = {{1, {1, 2, 3, 4, 5}, 100}, {2, {61}, 3}};
        level.hash = "0123456789abcdef0123456789abcdef";
        // Too big for 32 bits, so the reading of long numbers is measured too.
        level.version = 1700000000000 + id;
        if (id > 1) text += ',';
        text += "\"" + std::to_string(id) + "\":" + WriteJson(level);
    }
    return text + "}";
}

const std::string& Levels() {
    static const std::string text = MakeLevels(5'000'000);
    return text;
}
} // namespace

/// More than the game reads at a start, where no player notices a tenth of a second.
static void ReadFiveMegabytesOfLevels(benchmark::State& state) {
    Budget::Milliseconds(state, 100);
    const std::string& text = Levels();
    for (auto _ : state) {
        auto levels = ReadJson<OrderedMap<std::string, Level>>(text);
        benchmark::DoNotOptimize(levels);
        // Freeing the records is left out of the time.
        state.PauseTiming();
        levels.Clear();
        state.ResumeTiming();
    }
    // Lets the library show bytes per second beside the time.
    state.SetBytesProcessed(static_cast<std::int64_t>(text.size()) * state.iterations());
}
BENCHMARK(ReadFiveMegabytesOfLevels)->Unit(benchmark::kMillisecond);

static void ReadFiveMegabytesOfAnyJson(benchmark::State& state) {
    // Unlike the records above, the parsed value is also freed within the time.
    for (auto _ : state) benchmark::DoNotOptimize(Json::Parse(Levels()));
}
BENCHMARK(ReadFiveMegabytesOfAnyJson)->Unit(benchmark::kMillisecond);

static void WriteFiveMegabytesOfLevels(benchmark::State& state) {
    const auto levels = ReadJson<OrderedMap<std::string, Level>>(Levels());
    for (auto _ : state) benchmark::DoNotOptimize(WriteJson(levels));
}
BENCHMARK(WriteFiveMegabytesOfLevels)->Unit(benchmark::kMillisecond);
