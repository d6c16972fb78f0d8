#include "engine/data/Folders.h"
#include "net/operations/LogOperations.h"
#include "service/Journal.h"

#include <benchmark/benchmark.h>

#include <filesystem>

namespace {
/// What one more record costs while so many wait, alone and with a save after it.
void JournalRecord(benchmark::State& state) {
    const std::string persistent = Folders::Persistent();
    const auto folder = std::filesystem::temp_directory_path() / "journal-benchmark";
    std::filesystem::create_directories(folder);
    Folders::SetPersistent(folder);

    const LogOperation event("winOpen", Json::Map{{"win", "StartLevelWindow"}, {"val", 12}});
    const BaseApiResponse answer;
    Journal journal;
    for (int i = 0; i < state.range(0); ++i) journal.Add(Journal::Record(event, answer));
    for (auto _ : state) {
        journal.Add(Journal::Record(event, answer));
        if (state.range(1)) journal.Save();
    }

    Folders::SetPersistent(persistent);
    std::filesystem::remove_all(folder);
}
BENCHMARK(JournalRecord)
    ->ArgNames({"waiting", "saved"})
    ->ArgsProduct({{0, 10000}, {0, 1}})
    ->Iterations(200)
    ->Unit(benchmark::kMicrosecond);
} // namespace
